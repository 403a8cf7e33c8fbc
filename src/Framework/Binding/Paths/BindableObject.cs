using System.Reflection;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>
/// One step of a resolved path: it reads a member of the object that the step above it produced. The last step of a chain
/// stands for the whole path. Every binding has steps of its own.
/// </summary>
public sealed partial class BindableObject
{
    public enum ModifierType
    {
        None = 0,
        ListCount = 1,
        ListElement = 2,
        Constant = 3,
        DictElement = 4,
        ClassName = 5,
        Repeatable = 6,
        RepeatObject = 7,
        RepeatIndex = 8,
        EnumName = 9,
    }

    // Equal to no value, so that the first comparison always reports a change.
    private static readonly object Unseen = new();

    /// <summary>A constant.</summary>
    public BindableObject(string identifier, object? value, ModifierType modifier = ModifierType.Constant)
    {
        this.identifier = identifier;
        parentObject = value;
        this.modifier = modifier;
        isObservable = true;
    }

    public BindableObject(MemberInfoWrapper member, ModifierType modifier, BindableObject? above)
    {
        identifier = member.name + BindingPath.SuffixOf(modifier);
        memberInfo = member;
        this.modifier = modifier;
        parentBindableObject = above;
        isObservable = member.isObservable;
    }

    /// <summary>A method; whoever binds it calls it.</summary>
    public BindableObject(MethodInfo method, BindableObject? above)
    {
        identifier = method.Name + "()";
        methodInfo = method;
        parentBindableObject = above;
        isObservable = true;
        methodParameterType = method.GetParameters() is { Length: > 0 } parameters
            ? Array.ConvertAll(parameters, static parameter => parameter.ParameterType)
            : null;
    }

    private BindableObject(BindableObject original, BindableObject? above)
    {
        identifier = original.identifier;
        memberInfo = original.memberInfo;
        methodInfo = original.methodInfo;
        methodParameterType = original.methodParameterType;
        modifier = original.modifier;
        isObservable = original.isObservable;
        parentBindableObject = above;
    }

    /// <summary>The member's name with the path's suffix.</summary>
    public string identifier { get; }

    /// <summary>The object whose member this step reads; the value itself for a constant.</summary>
    public object? parentObject { get; private set; }

    public MemberInfoWrapper? memberInfo { get; }

    public MethodInfo? methodInfo { get; }

    /// <summary>None when the method takes nothing.</summary>
    public IReadOnlyList<Type>? methodParameterType { get; }

    public ModifierType modifier { get; }

    public BindableObject? parentBindableObject { get; }

    /// <summary>The view model, or the row, on which the path was found.</summary>
    public ViewModel? parentComponent { get; private set; }

    /// <summary>The member tells of its changes, so that nobody has to look at it every frame.</summary>
    public bool isObservable { get; }

    /// <summary>The last read found another object higher up.</summary>
    public bool parentChanged { get; private set; }

    /// <summary>Its binding was reset and has to confirm that the chain still belongs to its place.</summary>
    public bool hasToBeChecked { get; set; }

    public object? lastFetchedValue { get; private set; }

    /// <summary>What stands in the binding's next slot: the index or key of an element.</summary>
    public BindableObject? nextBindableObject { get; set; }

    public bool IsConstant => modifier is ModifierType.Constant or ModifierType.ClassName or ModifierType.Repeatable;

    public bool TakesIndex => modifier is ModifierType.ListElement or ModifierType.DictElement;

    /// <summary>What the binding saw when it last polled.</summary>
    internal object? oldValue { get; set; } = Unseen;

    /// <summary>What the path leads to, if that is known: the type of the member, of a method's first parameter, or of the constant.</summary>
    internal Type? ValueType => memberInfo?.memberType ?? methodParameterType?[0] ?? (methodInfo is null ? parentObject?.GetType() : null);

    /// <summary>A chain of its own for one binding, starting at the given object.</summary>
    public BindableObject DeepCopy(object? parentObjectToSet, ViewModel? source)
    {
        var copy = new BindableObject(this, parentBindableObject?.DeepCopy(parentObjectToSet, source)) { parentComponent = source };
        if (parentBindableObject is null)
            copy.parentObject = parentObjectToSet;
        return copy;
    }

    /// <summary>The next comparison reports a change again, and the next initialisation looks whether the chain is still valid.</summary>
    internal void Forget()
    {
        oldValue = Unseen;
        hasToBeChecked = true;
    }

    public override string ToString() => $"{identifier} of {parentObject}";
}
