using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>
/// The base of every binding. What tells of its changes is listened to; what does not is looked at once a frame. When one of
/// the values changed, <see cref="UpdateTarget"/> writes the target. A binding that only listens costs a frame nothing.
/// </summary>
public abstract partial class Databinding : DatabindingSelectableObjectsBase
{
    public enum Operation
    {
        LessThan = 0,
        LessOrEqual = 1,
        Equal = 2,
        NotEqual = 3,
        GreaterOrEqual = 4,
        GreaterThan = 5,
        Null = 6,
        NotNull = 7,
        True = 8,
        False = 9,
        Bit = 10,
        NotBit = 11,
        ListContains = 12,
    }

    private const int RunsBeforeComplaint = 3;

    private Action? doUpdateLoop;
    private int retryCount;
    private bool didStart;
    private bool firstUpdateCall = true;
    private bool needsUpdateLoop = true;
    private bool pollFailed;
    private bool isBehind;

    /// <summary>After every attempt to write the target.</summary>
    public event Action? OnUpdateTarget;

    /// <summary>A pass over this part of the scene started the binding, so its own start does nothing more. Rows copied from a template know it too.</summary>
    [Stored] public bool alreadyStartedViaRestartDatabindings { get; set; }

    /// <summary>A subclass has work of its own every frame, so the component stays switched on.</summary>
    public bool thisComponentReallyNeedsUpdateLoop { get; set; }

    /// <summary>Back to the state before the first resolution; being switched on again, the binding starts anew.</summary>
    public virtual void Reset()
    {
        ForgetSlots();
        retryCount = 0;
        RemoveAllWatches();
        needsUpdateLoop = firstUpdateCall = true;
        Enabled = true;
    }

    /// <summary>Resolves the paths and updates for the first time.</summary>
    public virtual void Start()
    {
        didStart = true;
        if (!BindingPass.Started(this) && alreadyStartedViaRestartDatabindings)
            return;
        Init(false);
        DoUpdateLoop();
    }

    public void CallUpdateTarget()
    {
        // What told it may have been on its way when it ended.
        if (IsDestroyed)
        {
            RemoveAllWatches();
            return;
        }

        try
        {
            UpdateTarget();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, $"Error in {GameHelper.GetAbsoluteName(this)} update target");
        }

        CallOnUpdateTargetListeners();
    }

    public void CallOnUpdateTargetListeners()
    {
        if (OnUpdateTarget is not null)
            Guard.Run(OnUpdateTarget, this);
    }

    /// <summary>Resets and restarts all bindings on a node and below it, so that content that was put there finds its view models.</summary>
    public static void ReInitializeAllUnder(
        Node? sceneObject, bool ignoreOwnVisibilities = false, bool reinitialiseOnlyVisibilitiesOnDisabledObjects = false)
    {
        if (!EngineObject.IsMissing(sceneObject))
            BindingPass.Run(sceneObject, ignoreOwnVisibilities, reinitialiseOnlyVisibilitiesOnDisabledObjects);
    }

    /// <summary>Writes the target from the slots.</summary>
    protected virtual void UpdateTarget()
    {
    }

    protected virtual bool BindingSuccessful() => !HasPaths || boundObjects is [{ hasToBeChecked: false }, ..];

    protected sealed override void OnStarted() => Start();

    protected override void OnEnabled()
    {
        if (!didStart || BindingPass.WillStart(this))
            return;
        Init(false);
        DoUpdateLoop();
    }

    protected override bool WorksAsleep => true;

    protected override void OnDestroyed() => RemoveAllWatches();

    /// <summary>Looks at everything that does not tell of its changes, and comes back next frame if there is any.</summary>
    protected virtual void DoUpdateLoop()
    {
        if (!isInitialized || IsDestroyed || Node.IsDestroyed)
            return;

        if (!HasPaths && (needsUpdateLoop || !thisComponentReallyNeedsUpdateLoop))
        {
            Rest();
            CallUpdateTarget();
        }
        else if (!needsUpdateLoop)
            Rest();
        else if (!BindingSuccessful())
            Retry();
        else if (isMethodCaller)
            Rest();
        else
            Poll();
    }

    private void Rest()
    {
        firstUpdateCall = needsUpdateLoop = false;
        if (!thisComponentReallyNeedsUpdateLoop)
            Enabled = false;
    }

    // Another run comes with the next start, enabling or pass: a view model may yet appear above.
    private void Retry()
    {
        if (++retryCount != RunsBeforeComplaint)
            return;
        Init(true);
        if (BindingSuccessful() || this is DatabindingReceiverFeeder || !Node.Active)
            return;
        Log.Error($"Databinding failed for {FirstPath} on {this}", Node);
        Init(true);
    }

    private void Poll()
    {
        var polls = false;
        var changed = false;
        var isReadable = true;
        foreach (var step in boundObjects)
        {
            if (step is null or { isObservable: true })
                continue;
            polls = true;
            changed |= HasChanged(step, ref isReadable);
        }

        if (!polls)
        {
            Rest();
            AddAllWatches();
            CallUpdateTarget();
            return;
        }

        // While one value cannot be read, the changes of the others wait.
        isBehind |= changed;
        if (isReadable && (isBehind || firstUpdateCall))
        {
            isBehind = false;
            if (firstUpdateCall)
                AddAllWatches();
            firstUpdateCall = false;
            CallUpdateTarget();
        }

        // A hidden node can only be shown again by a visibility that goes on looking.
        if (changed || Node.Active || this is Visibility)
            GameHelper.PleaseCallNextFrame(doUpdateLoop ??= DoUpdateLoop);
    }

    private bool HasChanged(BindableObject step, ref bool isReadable)
    {
        try
        {
            var value = step.GetValue();
            if (!step.parentChanged && Equals(value, step.oldValue))
                return false;
            step.oldValue = value;
            return true;
        }
        catch (Exception exception)
        {
            if (!pollFailed)
                Log.Exception(exception, $"{this} reading {step.identifier}");
            pollFailed = true;
            return isReadable = false;
        }
    }
}
