/*
 * Gives a row its content when part of it is seen and takes it away when it is not. An enabled row
 * registers with the nearest LazyRenderingParent above it, which calls UpdateVisibleCorners with
 * the number of corners in sight, and only a change leads on to SetVisible or SetInvisible.
 * SetInvisible puts the copy into instancePool, a static table with a list of free copies for each
 * blueprint. SetVisible takes the row's own copy back if it is still free, or else has Chosen name
 * a blueprint and Create find or make a copy.
 */
using Velmora.Framework;

namespace DODezade.Utilities;

/// <summary>
/// A row whose content is made when it is first seen, and lent to another row when it has gone out of view. The row keeps its
/// height. All rows that show the same view share its copies.
/// </summary>
public sealed class LazyRenderingObject : InjectableViewModel
{
    /// <summary>
    /// Holds free copies alone: one that a row is showing has been taken out, so no two rows get
    /// the same one.
    /// </summary>
    private static readonly Dictionary<Blueprint, List<Node>> instancePool = [];

    private LazyRenderingParent? scrollParent;
    private LayoutElement? layoutElement;
    private Blueprint? taken;
    private bool didSetHeightOnDisable;
    private (Blueprint Blueprint, Node Instance)? instantiatedBlueprint;

    static LazyRenderingObject() => ProcessState.OnReset(instancePool.Clear);

    public enum InstantiationType
    {
        /// <summary>Its first child, as it stands in the view.</summary>
        TakeChild = 0,
        SingleBlueprint = 1,
        MultipleChoice = 2,

        /// <summary>The row only tells whether it is seen.</summary>
        Nothing = 3,
    }

    [ObservableValue, InjectableValue]
    public int chosenBlueprintNumber
    {
        get;
        set
        {
            if (Set(ref field, value))
                OnInjectedValueChanged();
        }
    }

    /// <summary>
    /// Stays true after the first sight, while isVisible falls back.
    /// </summary>
    [ObservableValue] public bool isOrWasVisible { get; private set => Set(ref field, value); }

    [ObservableValue] public bool isVisible { get; private set => Set(ref field, value); }

    [ObservableValue] public bool fullyVisible { get; private set => Set(ref field, value); }

    [Stored] public InstantiationType instantiationType { get; set; }

    [Stored] public ViewBlueprint? singleBlueprint { get; set; }

    [Stored] public List<ViewBlueprint> blueprints { get; set; } = [];

    /// <summary>It keeps its content, wherever it goes: somebody carries it.</summary>
    [Stored] public bool preventCleanup { get; set; }

    /// <summary>Whether that made it seen or unseen.</summary>
    public bool UpdateVisibleCorners(int visibleCorners)
    {
        // With 0 corners a row that is shown changes, unless it is carried; with 1 to 4 corners
        // one that is hidden does. Going from 2 corners to 4 changes only fullyVisible.
        var changes = visibleCorners < 1 ? isVisible && !preventCleanup : !isVisible;
        if (changes && isVisible)
            SetInvisible();
        else if (changes)
            SetVisible();
        fullyVisible = visibleCorners == 4;
        return changes;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        layoutElement = Node.Get<LayoutElement>();
        if (instantiationType != InstantiationType.TakeChild || Node.Children.Count == 0)
            return;
        // The first child becomes the pattern and every child leaves, so the row starts empty. The
        // loop runs over a copy because SetParent alters the list of children. A row without
        // children stays at TakeChild, for which Chosen finds nothing.
        var child = Node.Children[0];
        foreach (var other in Node.Children.ToList())
            other.SetParent(null);
        (taken, instantiationType) = (new(child), InstantiationType.SingleBlueprint);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Looked up once and then kept, even if the row is moved below another scroll view.
        scrollParent ??= Node.GetInParents<LazyRenderingParent>();
        scrollParent?.Register(this);
    }

    protected override void OnDisabled()
    {
        scrollParent?.Unregister(this);
        base.OnDisabled();
    }

    private void SetVisible()
    {
        if (didSetHeightOnDisable)
            layoutElement!.PreferredHeight = -1;
        (isVisible, isOrWasVisible) = (true, true);
        // Remove fails when another row has borrowed the copy meanwhile; then this row needs
        // another one.
        if (instantiatedBlueprint is var (blueprint, instance) && !Node.IsMissing(instance) && instancePool[blueprint].Remove(instance))
        {
            Take(instance);
            return;
        }

        instantiatedBlueprint = null;
        if (Chosen() is { } chosen)
            Create(chosen);
    }

    private void SetInvisible()
    {
        layoutElement ??= Node.Add<LayoutElement>();
        // Measured while the content is still there, since the empty row would collapse. A row of
        // 120 is held at 120 until SetVisible sets -1; a height that was given before is left
        // alone.
        if (layoutElement.PreferredHeight <= 0)
            (layoutElement.PreferredHeight, didSetHeightOnDisable) = (Node.Get<Box>()!.Height, true);
        isVisible = false;
        if (instantiatedBlueprint is not var (blueprint, instance))
            return;
        instancePool[blueprint].Add(instance);
        instance.SetParent(null);
    }

    private Blueprint? Chosen() => instantiationType switch
    {
        InstantiationType.SingleBlueprint => taken ?? (singleBlueprint is null ? null : ViewLibrary.Get(singleBlueprint.View)),
        InstantiationType.MultipleChoice when (uint)chosenBlueprintNumber < (uint)blueprints.Count => ViewLibrary.Get(blueprints[chosenBlueprintNumber].View),
        _ => null,
    };

    private void Create(Blueprint blueprint)
    {
        if (!instancePool.TryGetValue(blueprint, out var free))
            instancePool.Add(blueprint, free = []);
        free.RemoveAll(static instance => Node.IsMissing(instance));
        var instance = free.Count > 0 ? free[0] : null;
        if (instance is null)
            instance = blueprint.Make(Node);
        else
            free.RemoveAt(0);
        instantiatedBlueprint = (blueprint, instance);
        Take(instance);
    }

    private void Take(Node instance)
    {
        instance.SetParent(Node);
        // A borrowed copy was last bound in another row, so its bindings have to start anew here.
        Databinding.ReInitializeAllUnder(instance);
    }
}
