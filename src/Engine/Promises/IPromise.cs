namespace Velmora.Engine;

public interface IPromise
{
    bool IsPending { get; }

    bool IsResolved { get; }

    /// <summary>Why it was rejected.</summary>
    Exception? Error { get; }

    /// <summary>Runs when the promise is settled, at once if it is already. This counts as looking after a rejection.</summary>
    void WhenSettled(Action callback);
}
