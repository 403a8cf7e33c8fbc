using System.Threading;
using System.Threading.Tasks;

namespace Velmora.LocalWorld;

/// <summary>
/// The time that a world lives by: the machine's, or one that somebody turns by hand.
/// A clock turned by hand stands still in between, however long an answer takes.
/// </summary>
public sealed class WorldClock
{
    private readonly Lock gate = new();
    private readonly List<(DateTimeOffset Moment, TaskCompletionSource Reached)> waiting = [];
    private DateTimeOffset? byHand;

    private WorldClock(DateTimeOffset? byHand) => this.byHand = byHand;

    public DateTimeOffset Now
    {
        get
        {
            lock (gate)
                return byHand ?? TimeProvider.System.GetUtcNow();
        }
    }

    public static WorldClock Machine() => new(null);

    public static WorldClock ByHand(DateTimeOffset start) => new(start);

    public void Advance(double seconds) => TurnTo(Now.AddSeconds(seconds));

    /// <summary>Turns the clock forward; a moment that has passed changes nothing.</summary>
    public void TurnTo(DateTimeOffset moment)
    {
        List<TaskCompletionSource> reached;
        lock (gate)
        {
            if (byHand is not { } now)
                throw new InvalidOperationException("This clock follows the machine. Start the world with WorldClock.ByHand to turn it.");

            byHand = moment > now ? moment : now;
            reached = [.. waiting.Where(waiter => waiter.Moment <= byHand).Select(waiter => waiter.Reached)];
            waiting.RemoveAll(waiter => waiter.Moment <= byHand);
        }
        reached.ForEach(waiter => waiter.SetResult());
    }

    /// <summary>Waits until the clock shows a moment.</summary>
    internal Task Reach(DateTimeOffset moment, CancellationToken cancelled)
    {
        lock (gate)
        {
            if (moment <= Now)
                return Task.CompletedTask;
            if (byHand is null)
                return Task.Delay(moment - Now, cancelled);

            var reached = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            waiting.Add((moment, reached));
            return reached.Task.WaitAsync(cancelled);
        }
    }
}
