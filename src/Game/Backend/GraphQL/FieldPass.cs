using System.Text;
using RADadedudev.GraphQL;
using Velmora.Contract;

namespace Velmora.Game.Backend.GraphQL;

/// <summary>
/// One walk over the fields of a server object. A class names its fields once; the walk copies a record into them, compares them
/// with one, writes them as text, or writes what a query asks for.
/// </summary>
public ref struct FieldPass
{
    private readonly GraphQLServerObject owner;
    private readonly sbyte[]? asked;
    private readonly StringBuilder? text;
    private readonly Aim aim;
    private readonly bool beSilent;
    private int next;

    private FieldPass(GraphQLServerObject owner, Aim aim, sbyte[]? asked, bool beSilent = false, StringBuilder? text = null) =>
        (this.owner, this.aim, this.asked, this.beSilent, this.text) = (owner, aim, asked, beSilent, text);

    private enum Aim
    {
        Copy,
        Compare,
        Describe,
        Select,
    }

    /// <summary>The copy changed something; or the comparison found a difference.</summary>
    public bool IsDifferent { get; private set; }

    public static FieldPass Copy(GraphQLServerObject into, sbyte[] fields, bool beSilent) => new(into, Aim.Copy, fields, beSilent);

    public static FieldPass Compare(GraphQLServerObject with, int query) => new(with, Aim.Compare, with.Variants[query]);

    public static FieldPass Describe(GraphQLServerObject what, StringBuilder text) => new(what, Aim.Describe, null, text: text);

    /// <param name="skip">How many fields at the beginning are asked for already.</param>
    public static FieldPass Select(GraphQLServerObject of, int query, StringBuilder text, int skip = 0)
    {
        var fields = of.Variants[query];
        if (skip > 0)
            fields = [.. fields.Select((field, place) => place < skip ? (sbyte)-1 : field)];
        return new(of, Aim.Select, fields, text: text);
    }

    /// <summary>A number, flag or member that reads as 0 when it is missing.</summary>
    public void Value<T>(ref T field, T? answer, string name, string? wire = null) where T : struct
    {
        if (!Takes(out _) || Writes(wire ?? name, field))
            return;
        var value = answer.GetValueOrDefault();
        if (!EqualityComparer<T>.Default.Equals(field, value))
            Store(ref field, value, name);
    }

    /// <summary>One for which missing is not 0.</summary>
    public void Optional<T>(ref T? field, T? answer, string name, string? wire = null) where T : struct
    {
        if (!Takes(out _) || Writes(wire ?? name, field))
            return;
        if (!EqualityComparer<T?>.Default.Equals(field, answer))
            Store(ref field, answer, name);
    }

    public void Text(ref string? field, string? answer, string name, string? wire = null)
    {
        if (!Takes(out _) || Writes(wire ?? name, field ?? "null"))
            return;
        if (!string.Equals(field, answer, StringComparison.Ordinal))
            Store(ref field, answer, name);
    }

    /// <summary>An object that belongs to this one alone.</summary>
    public void Own<T>(ref T? field, ServerRecord? answer, string name, bool keep = false, string? wire = null) where T : GraphQLServerObject, new()
    {
        if (!Takes(out var variant) || WritesObject(wire ?? name, field, variant) || Compares(field, answer, variant))
            return;
        if (answer is null)
            Clear(ref field, name, keep);
        else if (field is null)
            Store(ref field, Filled(new T(), answer, variant), name);
        else if (field.CopyValuesFromDTO(answer, variant, beSilent))
            ChangedInside(name);
    }

    /// <summary>An object that others refer to as well: the one of the record's identity.</summary>
    public void Share<T, TRecord>(ref T? field, TRecord? answer, string name, Func<TRecord, T?> find, bool keep = false, string? wire = null)
        where T : GraphQLServerObject, new() where TRecord : ServerRecord
    {
        if (!Takes(out var variant) || WritesObject(wire ?? name, field, variant) || Compares(field, answer, variant))
            return;
        if (answer is null || find(answer) is not { } found)
        {
            Clear(ref field, name, keep);
            return;
        }

        var isChanged = found.CopyValuesFromDTO(answer, variant, beSilent);
        if (!ReferenceEquals(field, found))
            Store(ref field, found, name);
        else if (isChanged)
            ChangedInside(name);
    }

    /// <summary>An object whose class the server names.</summary>
    public void Kind<T>(ref T? field, ServerRecord? answer, string name, Func<string?, T> make, bool keep = false, string? wire = null)
        where T : GraphQLServerObject, new()
    {
        if (!Takes(out var variant) || WritesObject(wire ?? name, field, variant) || Compares(field, answer, variant))
            return;
        if (answer is null)
            Clear(ref field, name, keep);
        else if (field is null || field.GetType().Name != answer.TypeName)
            Store(ref field, Filled(make(answer.TypeName), answer, variant), name);
        else if (field.CopyValuesFromDTO(answer, variant, beSilent))
            ChangedInside(name);
    }

    public void Values<T>(ref GraphQLObservableList<T>? field, List<T?>? answer, string name, string? wire = null) where T : struct
    {
        if (Takes(out _) && !Writes(wire ?? name, field))
            Merge(ref field, answer, name, default(ValueRule<T>));
    }

    public void Values(ref GraphQLObservableList<string>? field, List<string?>? answer, string name, string? wire = null)
    {
        if (Takes(out _) && !Writes(wire ?? name, field))
            Merge(ref field, answer, name, default(TextRule));
    }

    /// <param name="make">The object that a record becomes: a new one, or one that others refer to as well.</param>
    public void List<T, TRecord>(ref GraphQLObservableList<T>? field, List<TRecord?>? answer, string name, Func<TRecord, T?> make, string? wire = null)
        where T : GraphQLServerObject, new() where TRecord : ServerRecord
    {
        if (Takes(out var variant) && !WritesObject<T>(wire ?? name, field, variant))
            Merge(ref field, answer, name, new ObjectRule<T, TRecord>(variant, make));
    }

    /// <summary>A list of lists: every answer builds it anew and counts as a change.</summary>
    public void Lists<T, TRecord>(ref GraphQLObservableList<GraphQLObservableList<T>>? field, List<List<TRecord?>?>? answer, string name, Func<TRecord, T?> make, string? wire = null)
        where T : GraphQLServerObject, new() where TRecord : ServerRecord
    {
        if (Takes(out var variant) && !WritesObject<T>(wire ?? name, field, variant))
            Merge(ref field, answer, name, new InnerListRule<T, TRecord>(new(variant, make)));
    }

    private readonly T Filled<T>(T made, ServerRecord answer, int variant) where T : GraphQLServerObject
    {
        made.CopyValuesFromDTO(answer, variant, beSilent);
        return made;
    }

    /// <summary>Goes on to the next field of the class; false when this walk leaves it out.</summary>
    private bool Takes(out int variant)
    {
        variant = asked is null ? 0 : asked[next];
        next++;
        return variant >= 0 && !(IsDifferent && aim == Aim.Compare);
    }

    private void Store<T>(ref T field, T value, string name)
    {
        IsDifferent = true;
        if (aim == Aim.Compare)
            return;
        field = value;
        owner.NotifyObservers(name);
    }

    private void Clear<T>(ref T? field, string name, bool keep) where T : class
    {
        if (field is not null && !keep)
            Store(ref field, null, name);
    }

    /// <summary>The object is the same, but not what it says.</summary>
    private void ChangedInside(string name)
    {
        IsDifferent = true;
        if (!beSilent)
            owner.NotifyObservers(name);
    }

    private bool Compares(GraphQLServerObject? field, ServerRecord? answer, int variant)
    {
        if (aim != Aim.Compare)
            return false;
        IsDifferent = field is null ? answer is not null : !field.EqualToDTO(answer, variant);
        return true;
    }

    private void Merge<T, TAnswer, TRule>(ref GraphQLObservableList<T>? field, List<TAnswer>? answer, string name, TRule rule)
        where TRule : struct, IListRule<T, TAnswer>
    {
        if (aim == Aim.Compare)
        {
            IsDifferent = field is null || answer is null ? field is not null || answer is not null : !field.Holds(answer, rule);
        }
        else if (answer is null)
        {
            // Observers are told, but by itself this is no change of the object.
            if (field is null)
                return;
            field = null;
            owner.NotifyObservers(name);
        }
        else if (field is null)
        {
            var list = new GraphQLObservableList<T>();
            IsDifferent |= list.Merge(answer, rule);
            field = list;
            owner.NotifyObservers(name);
        }
        else
        {
            field.StopNotifying();
            try
            {
                IsDifferent |= field.Merge(answer, rule);
            }
            finally
            {
                field.ResumeNotifying();
            }
        }
    }

    private readonly bool Writes<T>(string name, T value)
    {
        if (text is null)
            return false;
        text.Append(name);
        if (aim == Aim.Describe)
            text.Append(':').Append(WireText.Of(value));
        text.Append(',');
        return true;
    }

    private readonly bool WritesObject<T>(string name, T? value, int variant) where T : GraphQLServerObject, new() => WritesObject<T>(name, (object?)value, variant);

    private readonly bool WritesObject<T>(string name, object? value, int variant) where T : GraphQLServerObject, new()
    {
        if (aim != Aim.Select)
            return Writes(name, value);
        text!.Append(name).Append('{').Append(Sample<T>.Of.GetGraphQLBody(variant)).Append("},");
        return true;
    }

    /// <summary>One object of a class, to ask it what concerns them all.</summary>
    private static class Sample<T> where T : new()
    {
        public static readonly T Of = new();
    }
}
