using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>
/// Much of a client is process-wide. Whoever keeps such state registers here how to begin anew, so that another client, or the
/// next test, finds the process as the first one did.
/// </summary>
public static class ProcessState
{
    private static readonly List<Action> Steps = [];

    static ProcessState() => Stage.Ended += Reset;

    public static void OnReset(Action step) => Steps.Add(step);

    public static void Reset() => Steps.ForEach(static step => step());
}
