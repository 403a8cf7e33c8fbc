namespace Velmora.Engine;

/// <summary>
/// What both kinds of promise share. Callbacks run at once, inside the call that settles it, in order of registration;
/// settling a second time does nothing.
/// </summary>
public abstract class PromiseCore : IPromise
{
    private List<Action>? callbacks;
    private bool isLookedAfter;

    /// <summary>Told of each rejection that nobody looked after by the end of its frame, or that reached <see cref="Done"/>.</summary>
    public static event Action<Exception>? Unhandled;

    public bool IsPending { get; private set; } = true;

    public bool IsResolved => !IsPending && Error is null;

    public Exception? Error { get; private set; }

    public void WhenSettled(Action callback)
    {
        isLookedAfter = true;
        if (IsPending)
            (callbacks ??= []).Add(callback);
        else
            Guard.Run(callback);
    }

    /// <summary>Ends a chain: from here a rejection goes to the one place that shows errors.</summary>
    public void Done() => WhenSettled(() =>
    {
        if (Error is not null)
            Report(Error);
    });

    public void Reject(Exception error)
    {
        if (!IsPending)
            return;
        Error = error;
        Settle();
        if (!isLookedAfter)
        {
            Later.NextFrame(() =>
            {
                if (!isLookedAfter)
                    Report(error);
            });
        }
    }

    /// <summary>Whoever reads the outcome looks after it.</summary>
    internal void LookAfter() => isLookedAfter = true;

    internal static void Forget() => Unhandled = null;

    protected void Settle()
    {
        IsPending = false;
        var waiting = callbacks;
        callbacks = null;
        if (waiting is null)
            return;
        foreach (var callback in waiting)
            Guard.Run(callback);
    }

    /// <summary>Settles a follower with the outcome of a step; what the step throws rejects it.</summary>
    protected static void Follow(PromiseCore follower, Action step)
    {
        try
        {
            step();
        }
        catch (Exception exception)
        {
            follower.Reject(exception);
        }
    }

    protected void ThrowIfRejected()
    {
        if (IsPending)
            throw new InvalidOperationException("The promise is not settled yet; await it.");
        if (Error is not null)
            System.Runtime.ExceptionServices.ExceptionDispatchInfo.Throw(Error);
    }

    private static void Report(Exception error)
    {
        if (Unhandled is null)
            Log.Exception(error, "a promise that nobody looked after");
        else
            Guard.Run(Unhandled, error);
    }
}
