using System.Text;
using DODezade.Services;
using Velmora.Contract;
using Velmora.Game.Backend.GraphQL;

namespace RADadedudev.GraphQL;

/// <summary>The base of all generated classes. They say what they have; everything that is done with it is done here.</summary>
public abstract class GraphQLServerObject : ServerObject
{
    /// <summary>The objects that are being written, from the outermost to the innermost.</summary>
    [ThreadStatic]
    private static List<GraphQLServerObject>? written;

    /// <summary>Most objects belong to another one and have no key, so they need no more than this of <see cref="ServerObject.objectInfos"/>.</summary>
    public override bool isFilled { get; set; }

    protected internal abstract QueryVariants Variants { get; }

    protected internal abstract ServerRecord NewRecord(string? typeName = null);

    /// <summary>Shows the walk every field, in the order of the class, beside its place in a record.</summary>
    protected internal abstract void VisitFields(ref FieldPass pass, ServerRecord record);

    /// <summary>A new object of this class or, for an interface, of the kind that the server names.</summary>
    protected internal virtual GraphQLServerObject NewObject(string? typeName) => (GraphQLServerObject)Activator.CreateInstance(GetType())!;

    /// <summary>Reads a list of such objects on a worker and hands over the records in a later frame.</summary>
    public virtual void ParseDtoObjectsList(string rawDtoObj, Action<List<ServerRecord?>> resultCallback, Action<Exception>? failed = null) =>
        JsonThreadService.Add(() => ServerRecord.ReadList(rawDtoObj, NewRecord, Variants.Kinds is not null), resultCallback, failed);

    /// <summary>Takes over the fields of a variant. True when that changed anything, or filled the object or the variant for the first time.</summary>
    /// <param name="newValues">What an answer said.</param>
    /// <param name="queryType">What was asked for.</param>
    /// <param name="beSilent">Observers of the whole object are not told.</param>
    /// <param name="fields">Those of the variant that count, when some are known better.</param>
    public virtual bool CopyValuesFromDTO(ServerRecord newValues, int queryType, bool beSilent, sbyte[]? fields = null)
    {
        // Only what no kind stands for is an object of the interface itself.
        if (Variants.Kinds is not null && newValues.TypeName != GetType().Name)
            LogsHelper.LogWarning($"Unknown type {GetType().Name}", GetType().Name);
        var isNew = !isFilled;
        var pass = FieldPass.Copy(this, fields ?? Variants[queryType], beSilent);
        notifyWholeObjectObservers = false;
        try
        {
            VisitFields(ref pass, newValues);
            isFilled = true;
            isNew |= Stamp(queryType);
        }
        finally
        {
            notifyWholeObjectObservers = true;
        }

        try
        {
            AfterServerDataCallback();
        }
        catch (Exception exception)
        {
            LogsHelper.LogException(exception);
        }

        var isChanged = isNew || pass.IsDifferent;
        if (isChanged && !beSilent)
            NotifyObservers(onlyPropertyChanged: false);
        return isChanged;
    }

    /// <summary>Whether the object already holds what the record says for a variant.</summary>
    public virtual bool EqualToDTO(ServerRecord? dtoValue, int queryType)
    {
        if (dtoValue is null || (dtoValue.TypeName is { } kind && kind != GetType().Name))
            return false;
        var pass = FieldPass.Compare(this, queryType);
        VisitFields(ref pass, dtoValue);
        return !pass.IsDifferent;
    }

    /// <summary>What a query asks for: the fields of a variant, each followed by a comma.</summary>
    public virtual string GetGraphQLBody(int queryType) => Variants.Body(queryType, () =>
    {
        var text = new StringBuilder();
        Select(text, queryType, skip: 0);
        if (Variants.Kinds is null)
            return text.ToString();

        // After what all kinds have comes the name of the kind, then what each has of its own.
        text.Append("__typename,");
        foreach (var kind in Variants.Kinds())
        {
            var own = new StringBuilder();
            kind.Select(own, queryType: 0, skip: Variants[queryType].Length);
            if (own.Length > 0)
                text.Append("... on ").Append(kind.GetType().Name).Append(" {").Append(own).Append("},");
        }

        return text.ToString();
    });

    /// <summary>
    /// All fields with their values. Whoever holds the object as something more general gets its key instead, so that no log repeats
    /// an answer. So does an object that turns up inside itself: a village can be its own owner.
    /// </summary>
    public new string ToString()
    {
        written ??= [];
        if (written.Exists(outer => ReferenceEquals(outer, this)))
            return base.ToString();

        written.Add(this);
        try
        {
            var text = new StringBuilder("{");
            var pass = FieldPass.Describe(this, text);
            VisitFields(ref pass, NewRecord());
            return text.Append('}').ToString();
        }
        finally
        {
            written.RemoveAt(written.Count - 1);
        }
    }

    protected static T UnknownKind<T>(string? typeName, T plain) where T : GraphQLServerObject
    {
        LogsHelper.LogWarning($"Unknown type {typeName}", typeof(T).Name);
        return plain;
    }

    /// <summary>Remembers when a variant was filled, where that matters; true for the first time.</summary>
    protected virtual bool Stamp(int queryType) => false;

    private void Select(StringBuilder text, int queryType, int skip)
    {
        var pass = FieldPass.Select(this, queryType, text, skip);
        VisitFields(ref pass, NewRecord());
    }
}
