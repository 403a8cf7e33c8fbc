using RADadedudev;

namespace Velmora.Framework;

/// <summary>Properties whose observers are to be told in this frame's late update, each once.</summary>
internal static class LateNotifications
{
    private static readonly HashSet<(IVXObservable Owner, string Name)> Waiting = [];

    static LateNotifications()
    {
        GameHelper.AddOnNewFrameCallback(Deliver, timing: 1);
        ProcessState.OnReset(Waiting.Clear);
    }

    public static void Request(IVXObservable owner, string name)
    {
        if (!VXObservable.dontRegisterAfterFrameCallbacks)
            Waiting.Add((owner, name));
    }

    // What observers ask for meanwhile is dropped, or two of them could keep each other busy for ever.
    private static void Deliver()
    {
        if (Waiting.Count == 0)
            return;

        var due = Waiting.ToArray();
        Waiting.Clear();
        var before = VXObservable.dontRegisterAfterFrameCallbacks;
        VXObservable.dontRegisterAfterFrameCallbacks = true;
        try
        {
            foreach (var (owner, name) in due)
                owner.NotifyObservers(name);
        }
        finally
        {
            VXObservable.dontRegisterAfterFrameCallbacks = before;
        }
    }
}
