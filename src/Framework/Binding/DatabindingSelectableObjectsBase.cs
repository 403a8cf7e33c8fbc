using System.Collections.Immutable;
using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>
/// Holds the slots of a binding: each is a constant or a path. A path is looked for on the view models around the component,
/// the nearest first, or on the rows around it, and becomes a <see cref="BindableObject"/>.
/// </summary>
public abstract class DatabindingSelectableObjectsBase : Behaviour
{
    private int nextBoundObjectIndexToGet = -1;
    private bool freshlyResetted;

    /// <summary>The path of each slot; null or empty for none.</summary>
    [Stored] public ImmutableArray<string?> bindedFieldNames { get; set; } = [];

    /// <summary>The constant of each slot; one that is not empty wins over the path.</summary>
    [Stored] public ImmutableArray<string?> bindedFieldDefaultValue { get; set; } = [];

    /// <summary>
    /// View models around this component that its paths do not mean: those of the parts that a view uses, while the view speaks
    /// of its own.
    /// </summary>
    [Stored] public ViewModel[]? ignoredSources { get; set; }

    /// <summary>The resolved slots; null where nothing was found.</summary>
    public List<BindableObject?> boundObjects { get; } = [];

    public bool isInitialized { get; protected set; }

    /// <summary>Calls a method instead of showing a value.</summary>
    public virtual bool isMethodCaller => false;

    protected bool HasPaths => bindedFieldNames.Any(static path => !string.IsNullOrEmpty(path));

    /// <summary>The first path, for messages.</summary>
    protected string? FirstPath => bindedFieldNames.Length > 0 ? bindedFieldNames[0] : null;

    /// <summary>Resolves the slots; once initialised, only when forced.</summary>
    public virtual void Init(bool forceInit = false)
    {
        if (IsDestroyed || (isInitialized && !forceInit))
            return;

        isInitialized = true;
        freshlyResetted = false;
        if (forceInit)
            boundObjects.Clear();
        var count = Math.Max(bindedFieldNames.Length, bindedFieldDefaultValue.Length);
        boundObjects.EnsureCapacity(count);
        while (boundObjects.Count < count)
            boundObjects.Add(null);

        List<ViewModel>? sources = null;
        for (var i = 0; i < count; i++)
        {
            if (At(bindedFieldDefaultValue, i) is { Length: > 0 } constant)
                boundObjects[i] = new("constant", constant);
            else if (At(bindedFieldNames, i) is { Length: > 0 } path)
                boundObjects[i] = Keep(boundObjects[i], ref sources) ?? Resolve(path, sources ??= FindSources());
        }

        FillEnumConstants();
        LinkIndexes();
    }

    /// <summary>
    /// Hands out the slots in order: a negative index means the one after the last. The index slot of an element is taken
    /// along with it.
    /// </summary>
    public BindableObject? GetNextBoundObject(int indexToGet = -1)
    {
        if (freshlyResetted)
            Init(false);
        var index = nextBoundObjectIndexToGet = indexToGet < 0 ? nextBoundObjectIndexToGet + 1 : indexToGet;
        if (index >= boundObjects.Count || boundObjects[index] is not { } step)
            return null;

        // An index may itself be an element, with its own index in the slot behind it.
        while (index + 1 < boundObjects.Count && boundObjects[index] is { TakesIndex: true })
            index++;
        nextBoundObjectIndexToGet = index;
        return step;
    }

    public void ResetNextBoundObjectIndexTo(int index) => nextBoundObjectIndexToGet = index;

    /// <summary>Slots are counted from 1 here.</summary>
    public BindableObject? GetBoundObject(int nr) => nr > 0 && nr <= boundObjects.Count ? boundObjects[nr - 1] : null;

    /// <summary>Puts a step into a slot, counted from 1.</summary>
    public void SetBindableObject(int nr, BindableObject? step)
    {
        while (boundObjects.Count < nr)
            boundObjects.Add(null);
        boundObjects[nr - 1] = step;
        LinkIndexes();
    }

    /// <summary>Makes a slot, counted from 0, a constant from its next initialisation on.</summary>
    public void SetDefaultValue(int index, string text)
    {
        var constants = bindedFieldDefaultValue.ToList();
        while (constants.Count <= index)
            constants.Add(null);
        constants[index] = text;
        bindedFieldDefaultValue = [.. constants];
    }

    protected void ForgetSlots()
    {
        isInitialized = false;
        freshlyResetted = true;
        foreach (var step in boundObjects)
            step?.Forget();
    }

    /// <summary>Whether this binding's paths may start at the given view model.</summary>
    protected virtual bool IsSource(ViewModel model) => ignoredSources is null || !ignoredSources.Contains(model);

    /// <summary>A path that starts at a row of this component itself.</summary>
    private protected virtual BindableObject? ResolveOwnRow(RowPath path) => null;

    private static string? At(ImmutableArray<string?> texts, int index) => index < texts.Length ? texts[index] : null;

    // After a reset a chain stays as long as the view model or row that it was found on is still around the component.
    private BindableObject? Keep(BindableObject? step, ref List<ViewModel>? sources)
    {
        if (step is { hasToBeChecked: true, parentComponent: { } source } && !(sources ??= FindSources()).Contains(source))
            return null;
        if (step is not null)
            step.hasToBeChecked = false;
        return step;
    }

    // Nearest first; behind a linker comes what it links to.
    private List<ViewModel> FindSources()
    {
        var sources = new List<ViewModel>();
        for (var node = Node; node is not null; node = node.Parent)
        {
            for (var i = 0; i < node.Components.Count; i++)
            {
                if (node.Components[i] is not ViewModel model || !IsSource(model))
                    continue;
                sources.Add(model);
                if (model is ViewModelLinker linker && (linker.linkedViewModel ?? linker.disableThisAndTakeGlobalOne) is { IsDestroyed: false } linked)
                    sources.Add(linked);
            }
        }

        return sources;
    }

    private BindableObject? Resolve(string text, List<ViewModel> sources)
    {
        if (RowPath.Of(text) is { } row)
            return ResolveOwnRow(row) ?? ResolveRow(row, sources);

        var path = BindingPath.Of(text);
        foreach (var source in sources)
        {
            if (PathTemplates.Find(source.GetType(), path) is { } template)
                return template.DeepCopy(source, source);
        }

        return null;
    }

    private static BindableObject? ResolveRow(RowPath path, List<ViewModel> sources)
    {
        foreach (var source in sources)
        {
            if (source is not Repeatable { parentRepeater: { } repeater } row || repeater.ListName != path.List)
                continue;
            if (path.Value == RowValue.Row)
                return new(path.List, row, BindableObject.ModifierType.Repeatable);
            var template = path.Members is null
                ? PathTemplates.RowStep(path.Value)
                : PathTemplates.FindInRow(row.repeatObject?.GetType() ?? repeater.ElementType, path.Members);
            return template?.DeepCopy(row, row);
        }

        return null;
    }

    private void LinkIndexes()
    {
        for (var i = 0; i < boundObjects.Count; i++)
        {
            if (boundObjects[i] is { TakesIndex: true } element)
                element.nextBindableObject = i + 1 < boundObjects.Count ? boundObjects[i + 1] : null;
        }
    }

    // "(Enum)Type.Value" stands for a value of an enumeration that another slot of this binding yields.
    private void FillEnumConstants()
    {
        if (!bindedFieldNames.Any(static path => path?.StartsWith(EnumConstant.Start, StringComparison.Ordinal) == true)
            || boundObjects[0] is null)
            return;

        for (var i = 0; i < boundObjects.Count; i++)
        {
            if (EnumConstant.EnumIn(boundObjects[i]?.ValueType) is not { } type)
                continue;
            for (var k = 0; k < bindedFieldNames.Length; k++)
                boundObjects[k] ??= EnumConstant.Find(type, bindedFieldNames[k]);
        }
    }
}
