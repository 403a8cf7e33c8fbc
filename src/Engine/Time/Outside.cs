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
    private static int givenUp;

    /// <summary>Hand the result to <see cref="Later"/> before <see cref="Leave"/>.</summary>
    public static void Enter()
    {
        lock (Door)
            count++;
    }

    public static void Leave()
    {
        lock (Door)
        {
            count--;
            // The game gave up a request whose answer is still held back; the other side hears of it later.
            if (heldBack > count)
            {
                givenUp += heldBack - count;
                heldBack = count;
            }
            Monitor.PulseAll(Door);
        }
    }

    /// <summary>The other side lets one answer wait on purpose: time goes on for it.</summary>
    public static void HoldBack()
    {
        lock (Door)
        {
            heldBack++;
            Monitor.PulseAll(Door);
        }
    }

    public static void LetGo()
    {
        lock (Door)
        {
            if (givenUp > 0)
                givenUp--;
            else
                heldBack--;
            Monitor.PulseAll(Door);
        }
    }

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
}
