using System.Collections;
using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>
/// Shows a copy of a template for every element of a list or map. A row belongs to its element: when the source changes, the
/// rows of elements that are still there stay, new elements get new rows, and the others go.
/// The slots hold the source, then an order, an element filter and a key filter, where they are wanted.
/// </summary>
public partial class Repeat : Databinding
{
    private readonly Dictionary<RowKey, Row> renderedObjects = [];
    private readonly HashSet<RowKey> currentlyInList = [];
    private readonly FrameBudget budget = new();
    private readonly Action reRender;
    private IList? list;
    private IDictionary? dict;
    private int currentSiblingIndex;
    private int currentElementCount;
    private int firstMissingKey;
    private int nextMissingKey;
    private int isPausedWithUpdates = -1;
    private bool didStopRenderingLastFrame;
    private bool didRenderAtLeastOne;
    private bool isRendering;
    private bool reRenderOnEnable;
    private Repeatable? lastRenderedElement;
    private Repeatable? lastInPass;

    public Repeat() => reRender = ReRender;

    private readonly record struct Row(Node Node, Repeatable Repeatable);

    /// <summary>After every completed pass.</summary>
    public event Action? OnReRender;

    /// <summary>What is copied for each element; by default the first child.</summary>
    [Stored] public Node? rowTemplate { get; set; }

    [Stored] public bool ascending { get; set; } = true;

    /// <summary>Rows to keep prepared; 0 for none.</summary>
    [Stored] public int poolInstanceAmount { get; set; }

    /// <summary>How many of them are prepared in one frame at most.</summary>
    [Stored] public int poolInstanceRate { get; set; } = 10;

    /// <summary>Milliseconds after which a pass goes on in the next frame; 0 for no limit.</summary>
    [Stored] public int maxMsPerFrame { get; set; }

    [Stored] public int skipAmountOfElements { get; set; }

    /// <summary>0 for all.</summary>
    [Stored] public int limitAmountOfElements { get; set; }

    /// <summary>Rows move to the place of their element.</summary>
    [Stored] public bool orderOfElementsMatter { get; set; } = true;

    /// <summary>The first row, once set up, takes the template's place.</summary>
    [Stored] public bool takeFirstInstanceAsNewTemplate { get; set; }

    /// <summary>The bindings of a new row are started at once, hidden ones included.</summary>
    [Stored] public bool containsVisibilityComponents { get; set; } = true;

    public int amountOfElements
    {
        get => limitAmountOfElements;
        set
        {
            limitAmountOfElements = value;
            ReRender();
        }
    }

    public int skipElements
    {
        get => skipAmountOfElements;
        set
        {
            skipAmountOfElements = value;
            ReRender();
        }
    }

    /// <summary>While paused, updates are only counted; ending the pause makes up for them with one.</summary>
    public bool PauseUpdates
    {
        get => isPausedWithUpdates >= 0;
        set
        {
            if (value == PauseUpdates)
                return;
            var missed = isPausedWithUpdates > 0;
            isPausedWithUpdates = value ? 0 : -1;
            if (missed)
                UpdateTarget();
        }
    }

    public int RowCount => renderedObjects.Count;

    /// <summary>The name by which paths inside the rows call the list.</summary>
    internal string ListName => FirstPath is { } path ? BindingPath.Of(path).Parts[^1] : "";

    /// <summary>What the elements are, as far as the source's member says it.</summary>
    internal Type ElementType => GetBoundObject(1) is { ValueType: { } type } source
        ? ElementTypes.Of(source.TakesIndex ? ElementTypes.Of(type) : type)
        : typeof(object);

    public static void ReRenderAllUnder(Node? parent)
    {
        foreach (var repeat in parent?.GetInChildren<Repeat>() ?? [])
            repeat.ReRender();
    }

    public static void CleanAllUnder(Node? parent)
    {
        foreach (var repeat in parent?.GetInChildren<Repeat>(includeInactive: true) ?? [])
            repeat.Clear(true);
    }

    public override void Start()
    {
        if (EngineObject.IsMissing(rowTemplate))
            rowTemplate = Node.Children.Count > 0 ? Node.Children[0] : throw new InvalidOperationException($"{this} has no row to repeat.");
        rowTemplate.SetActive(false);
        rowTemplate.GetOrAdd<Repeatable>();
        foreach (var binding in rowTemplate.GetInChildren<Databinding>(includeInactive: true))
        {
            binding.Reset();
            (binding as Visibility)?.DisableForRepeat();
        }

        base.Start();
        StartPool();
    }

    /// <summary>Removes all rows, at once or at the end of the frame.</summary>
    public void Clear(bool immediate = false)
    {
        foreach (var row in renderedObjects.Values)
        {
            if (immediate)
                row.Node.DestroyNow();
            else
                row.Node.Destroy();
        }

        renderedObjects.Clear();
        lastRenderedElement = null;
    }

    /// <summary>Brings the rows in line with the source now; while the node is hidden, as soon as it is shown.</summary>
    public void ReRender()
    {
        if ((list is null && dict is null) || EngineObject.IsMissing(rowTemplate))
            return;
        Node.ActiveChanged -= OnShown;
        if (!Node.Active)
        {
            reRenderOnEnable = true;
            Node.ActiveChanged += OnShown;
            return;
        }

        if (TryPostpone())
            return;

        // A row that changes the list while it comes to life gets its turn when this pass is over.
        if (isRendering)
        {
            GameHelper.PleaseCallNextFrame(reRender);
            return;
        }

        isRendering = true;
        try
        {
            didStopRenderingLastFrame = !RenderAll(rowTemplate);
        }
        finally
        {
            isRendering = false;
        }

        if (didStopRenderingLastFrame)
        {
            GameHelper.PleaseCallNextFrame(reRender);
            return;
        }

        RemoveRowsOfMissingElements();
        if (OnReRender is not null)
            Guard.Run(OnReRender, this);
    }

    /// <summary>Shows a list that no path leads to.</summary>
    protected void Render(IList source)
    {
        list = source;
        dict = null;
        ReRender();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (reRenderOnEnable)
            ReRender();
    }

    protected override void OnDestroyed()
    {
        Node.ActiveChanged -= OnShown;
        EndPool();
        base.OnDestroyed();
    }

    protected override void UpdateTarget()
    {
        if (PauseUpdates)
        {
            isPausedWithUpdates++;
            return;
        }

        if (GetNextBoundObject(0) is not { } source)
            return;
        switch (source.GetValue())
        {
            case null:
                list = null;
                dict = null;
                Clear();
                return;
            case IList found:
                list = found;
                dict = null;
                break;
            case IDictionary found:
                dict = found;
                list = null;
                break;
        }

        ReRender();
    }

    private void OnShown(bool isActive)
    {
        if (isActive)
            ReRender();
    }
}
