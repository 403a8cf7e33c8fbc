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
    private readonly List<(DateTimeOffset Moment, TaskCompletionSource Reached, Action AtOnce)> waiting = [];
    private DateTimeOffset? byHand;
    private TimeSpan turned;

    private WorldClock(DateTimeOffset? byHand) => this.byHand = byHand;

    public DateTimeOffset Now
    {
        get
        {
            lock (gate)
                return byHand ?? TimeProvider.System.GetUtcNow();
        }
    }

    /// <summary>Turned by hand it stands still all the same, so that two looks at the world see the same.</summary>
    public bool IsStopped { get; set; }

    /// <summary>What has really gone by since some moment or other, also when somebody sets the clock meanwhile.</summary>
    internal TimeSpan Passed
    {
        get
        {
            lock (gate)
                return byHand is null ? TimeProvider.System.GetElapsedTime(0) : turned;
        }
    }

    /// <summary>The machine's own place, so the player's world and his device agree on when a day ends. A clock turned by hand shows universal time everywhere.</summary>
#pragma warning disable RS0030 // The one place of a world that asks the machine.
    internal TimeZoneInfo Zone => byHand is null ? TimeZoneInfo.Local : TimeZoneInfo.Utc;
#pragma warning restore RS0030

    public static WorldClock Machine() => new(null);

    public static WorldClock ByHand(DateTimeOffset start) => new(start);

    public void Advance(double seconds) => TurnTo(Now.AddSeconds(seconds));

    /// <summary>Turns the clock forward; a moment that has passed changes nothing.</summary>
    public void TurnTo(DateTimeOffset moment)
    {
        List<(DateTimeOffset Moment, TaskCompletionSource Reached, Action AtOnce)> reached;
        lock (gate)
        {
            var now = ReadByHand();
            byHand = moment > now && !IsStopped ? moment : now;
            turned += byHand.Value - now;
            reached = waiting.FindAll(waiter => waiter.Moment <= byHand);
            waiting.RemoveAll(waiter => waiter.Moment <= byHand);
        }
        foreach (var waiter in reached)
        {
            waiter.AtOnce();
            waiter.Reached.SetResult();
        }
    }

    /// <summary>Somebody sets the clock, forward or back: no time goes by.</summary>
    public void Set(DateTimeOffset moment)
    {
        lock (gate)
        {
            ReadByHand();
            byHand = moment;
        }
    }

    /// <summary>Waits until the clock shows a moment. What must happen before a clock turned by hand can be turned on is done at once.</summary>
    internal Task Reach(DateTimeOffset moment, Action atOnce, CancellationToken cancelled)
    {
        lock (gate)
        {
            if (moment <= Now)
                return Task.CompletedTask;
            if (byHand is null)
                return Task.Delay(moment - Now, cancelled);

            var reached = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            waiting.Add((moment, reached, atOnce));
            return reached.Task.WaitAsync(cancelled);
        }
    }

    private DateTimeOffset ReadByHand() =>
        byHand ?? throw new InvalidOperationException("This clock follows the machine. Start the world with WorldClock.ByHand to turn it.");
}
