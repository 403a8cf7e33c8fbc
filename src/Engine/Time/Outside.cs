using System.Threading;

namespace Velmora.Engine;

/// <summary>
/// Counts the work that runs beside the main thread and whose results the game waits for: requests, decoding.
/// A clock that is turned by hand stands still meanwhile, so the same test sees the same seconds on every machine.
/// </summary>
public static class Outside
{
    private static readonly object Door = new();
    private static int count;
    private static int heldBack;

    /// <summary>Hand the result to <see cref="Later"/> before <see cref="Leave"/>.</summary>
    public static void Enter() => Change(ref count, 1);

    public static void Leave() => Change(ref count, -1);

    /// <summary>The other side lets one answer wait on purpose: time goes on for it.</summary>
    public static void HoldBack() => Change(ref heldBack, 1);

    public static void LetGo() => Change(ref heldBack, -1);

    /// <summary>Until nothing is under way but what is held back; false when that took longer than the limit.</summary>
    public static bool Wait(TimeSpan limit)
    {
        lock (Door)
        {
            while (count > heldBack)
            {
                if (!Monitor.Wait(Door, limit))
                    return false;
            }
            return true;
        }
    }

    private static void Change(ref int number, int by)
    {
        lock (Door)
        {
            number += by;
            Monitor.PulseAll(Door);
        }
    }
}
