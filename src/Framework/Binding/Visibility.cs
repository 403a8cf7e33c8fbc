using System.Globalization;
using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>
/// Shows and hides its node by conditions. What is below starts anew when it is shown. Several of them on one node are joined
/// by "and" or "or"; then only the first showing restarts what is below.
/// </summary>
public class Visibility : DatabindingWithLogic
{
    public const int OPERATOR_AND = 0;
    public const int OPERATOR_OR = 1;
    public const int OPERATOR_USE_NEW_SYSTEM = 2;

    // What is below a node that is just being shown must not hide or reset that node.
    private static Node? isCurrentlyActivatingChildren;

    private object? compareTo = 0;
    private bool didStartVisibility;
    private bool originalVisible;
    private bool firstVisible;
    private Visibility[]? allVisibilityComponents;

    /// <summary>After this component switched its node, with the new state.</summary>
    public event Action<bool>? VisibilityChanged;

    [Stored] public int boolOperator { get; set; } = OPERATOR_USE_NEW_SYSTEM;

    [Stored] public VisibilitySlave[] slaves { get; set; } = [];

    /// <summary>This component's own answer.</summary>
    public bool visible { get; private set; }

    private bool IsCombining => boolOperator != OPERATOR_USE_NEW_SYSTEM;

    private Visibility[] OnThisNode => allVisibilityComponents ??= [.. Node.GetAll<Visibility>()];

    public override void Start()
    {
        if (alreadyStartedViaRestartDatabindings && !BindingPass.IsRunning)
            return;

        RememberNode();
        originalVisible = Node.ActiveSelf;
        base.Start();
        UpdateSlaves();
    }

    /// <summary>Back to how the node was before the first answer.</summary>
    public override void Reset()
    {
        if (isCurrentlyActivatingChildren is not null && ReferenceEquals(Node, isCurrentlyActivatingChildren))
            return;
        if (didStartVisibility)
        {
            Node.SetActive(originalVisible);
            firstVisible = false;
        }

        base.Reset();
    }

    /// <summary>A row's template: the component starts when its row does, not by itself.</summary>
    public void DisableForRepeat() => alreadyStartedViaRestartDatabindings = true;

    /// <summary>True once the first path is resolved.</summary>
    public virtual bool IsInitialized() => GetBoundObject(1) is not null;

    public virtual void UpdateCompareTo(object? newVal) => compareTo = newVal switch
    {
        null => null,
        Enum or int or float or double => Convert.ToDouble(newVal, CultureInfo.InvariantCulture),
        string text => double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : 0,
        _ => newVal,
    };

    public virtual void UpdateValue(object? newVal, bool changeVisibilityIfNecessary = true)
    {
        if (IsDestroyed || Node.IsDestroyed)
        {
            Log.Info("Visibility broken. No scenenode anymore. ", this);
            return;
        }

        if (ReferenceEquals(Node, isCurrentlyActivatingChildren))
            return;

        RememberNode();
        visible = IsCombining && operations.IsEmpty ? DatabindingHelper.CompareValues(newVal, operation, compareTo) : EvaluateLogics();
        if (!TryCombine(out var combinedActive) || !changeVisibilityIfNecessary)
            return;

        var isSwitched = Node.ActiveSelf != combinedActive;
        if (isSwitched)
        {
            Node.SetActive(combinedActive);
            UpdateSlaves();
        }

        if (combinedActive && !firstVisible)
            RestartBelow(wasHidden: isSwitched);
        if (isSwitched && VisibilityChanged is not null)
            Guard.Run(VisibilityChanged, combinedActive, this);
    }

    public void UpdateSlaves()
    {
        foreach (var slave in slaves)
        {
            if (!EngineObject.IsMissing(slave))
                slave.MasterChanged();
        }
    }

    protected override void UpdateTarget()
    {
        if (GetNextBoundObject(0) is not { } first)
            return;
        var value = first.GetValue();
        if (IsCombining && GetNextBoundObject() is { } second)
            UpdateCompareTo(second.GetValue());
        UpdateValue(value);
    }

    private void RememberNode()
    {
        if (didStartVisibility)
            return;
        didStartVisibility = true;
        originalVisible = Node.ActiveSelf;
    }

    // False while one of the node's visibilities does not know its answer yet.
    private bool TryCombine(out bool combinedActive)
    {
        combinedActive = visible;
        if (!IsCombining || OnThisNode.Length < 2)
            return true;

        combinedActive = boolOperator == OPERATOR_AND
            ? Array.TrueForAll(OnThisNode, static other => other.visible)
            : Array.Exists(OnThisNode, static other => other.visible);
        return Array.TrueForAll(OnThisNode, static other => other.IsInitialized());
    }

    private void RestartBelow(bool wasHidden)
    {
        if (IsCombining)
        {
            foreach (var other in OnThisNode)
                other.firstVisible = true;
            // What was never hidden starts by itself.
            if (!wasHidden)
                return;
        }

        var outer = isCurrentlyActivatingChildren;
        isCurrentlyActivatingChildren = Node;
        try
        {
            ReInitializeAllUnder(Node, ignoreOwnVisibilities: true);
        }
        finally
        {
            isCurrentlyActivatingChildren = outer;
        }
    }
}

/// <summary>Shows its node together with the node of a visibility, or just when that one is hidden.</summary>
public sealed class VisibilitySlave : Component
{
    [Stored] public Visibility? master { get; set; }

    [Stored] public bool invertOriginalVisibility { get; set; }

    public void MasterChanged()
    {
        if (!EngineObject.IsMissing(master))
            Node.SetActive(master.Node.ActiveSelf != invertOriginalVisibility);
    }
}
