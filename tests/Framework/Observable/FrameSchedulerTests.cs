/*
 * Tests what runs by frame or by time: callbacks for the next frame, lasting subscriptions, the
 * game clock and repeated or delayed timers. Tell notes the current frame number in told, so the
 * expected lists say in which frame each call came. Frame moves the simulated time and the frame
 * count, and most steps depend on how many frames have gone by before them.
 */
using RADadedudev;
using Velmora.Engine;

namespace Velmora.Tests.Framework.Observable;

public sealed class FrameSchedulerTests : TestFrames
{
    private readonly List<string> told = [];

    private void Tell() => told.Add($"{Clock.FrameCount}");

    /// <summary>
    /// Notes the frame before it throws, so a failed call still shows up in told.
    /// </summary>
    private void Fail()
    {
        Tell();
        throw new InvalidOperationException("no");
    }

    [Fact]
    public void A_callback_for_the_next_frame_runs_once_and_may_ask_for_the_frame_after()
    {
        void Again()
        {
            Tell();
            GameHelper.PleaseCallNextFrame(Tell);
        }

        GameHelper.PleaseCallNextFrame(Again);
        // Asking twice gives one call, in frame 2. The Tell queued from there runs in frame 3, and
        // frame 4 stays empty.
        GameHelper.PleaseCallNextFrame(Again);
        Frame(count: 4);

        // The first frame's late update takes the queue over.
        Assert.Equal(["2", "3"], told);
    }

    [Fact]
    public void A_failing_callback_stops_no_other_and_is_logged_once_however_often_it_fails()
    {
        GameHelper.PleaseCallNextFrame(Fail);
        GameHelper.PleaseCallNextFrame(Tell);
        Scheduler.OnNewFrame += Fail;
        Scheduler.OnAfterFrame += Tell;
        Frame();
        told.Clear();

        Frame();

        // Two queued callbacks and two subscriptions all ran in frame 2. The two log entries
        // belong to the two places where Fail was registered; the subscribed one fails in each
        // frame without adding more.
        Assert.Equal(["2", "2", "2", "2"], told);
        Assert.Equal(2, Failures.Count);
        Frame(count: 5);
        Assert.Equal(2, Failures.Count);
    }

    [Fact]
    public void The_first_scheduler_wins_and_its_successor_takes_over_all_lasting_subscriptions()
    {
        GameHelper.AddOnNewFrameCallback(Tell);
        // The same callback is subscribed twice but called once a frame.
        GameHelper.AddOnNewFrameCallback(Tell);
        var second = NewNode("second").Add<GameHelper>();
        Frame();
        Assert.True(second.IsDestroyed);
        Assert.Equal(["1"], told);

        // The second round replaces a scheduler that is itself a successor, so subscriptions must
        // survive being handed on repeatedly, neither lost nor doubled.
        for (var i = 0; i < 2; i++)
        {
            GameHelper.instance!.Node.DestroyNow();
            Assert.Null(GameHelper.instance);
            NewNode("next").Add<GameHelper>();
            told.Clear();
            Frame();
            Assert.Single(told);
        }
    }

    [Fact]
    public void The_clock_stands_still_within_a_frame_and_follows_the_server()
    {
        Frame(seconds: 1.5);
        var start = GameHelper.GetTimestamp();
        Assert.Equal(new DateTimeOffset(2026, 5, 4, 12, 0, 1, TimeSpan.Zero).ToUnixTimeSeconds(), start);

        GameHelper.serverTimeDiff = 100;
        // Time moves on without a frame, so the ordinary timestamp stays as it was. Forcing a new
        // reading gives 1.5 + 0.7 = 2.2 seconds, which is 1.2 past the whole second in start, plus
        // 100 for the server. The next ordinary reading uses that and drops the fraction.
        Time.Advance(0.7);
        Assert.Equal(start, GameHelper.GetTimestamp());
        Assert.Equal(start + 101.2, GameHelper.GetExactTimestamp(forceGetNew: true), 3);
        Assert.Equal(start + 101, GameHelper.GetTimestamp());
    }

    [Fact]
    public void Timers_call_after_their_interval_and_do_not_make_up_for_late_frames()
    {
        RepeatedCallHelper.RepeatedCalling(Tell, 1.0);
        Frame(seconds: 0.5);
        Assert.Empty(told);
        // The frames end at 2.0, 3.5 and 5.0 seconds. Each brings one call, although more than
        // three intervals have passed.
        Frame(seconds: 1.5, count: 3);
        Assert.Equal(["2", "3", "4"], told);

        RepeatedCallHelper.StopRepeatedCalling(Tell);
        Frame(seconds: 1.5);
        Assert.Equal(3, told.Count);
    }

    [Fact]
    public void Timers_in_frames_keep_to_their_seed()
    {
        Frame();
        // Whole numbers count frames here. With interval 10 and seed 3 the calls fall on 13 and
        // 23; frame 3 is passed over because a full interval has not gone by.
        RepeatedCallHelper.RepeatedCalling(Tell, 10, 3);
        Frame(count: 30);
        Assert.Equal(["13", "23"], told);
        RepeatedCallHelper.StopRepeatedCalling(Tell);

        told.Clear();
        // Frame 31 has been reached, so a delay of 2 means frame 33. The request with 0 adds no
        // call of its own.
        RepeatedCallHelper.CallDelayed(Tell, 2);
        RepeatedCallHelper.CallDelayed(Tell, 0);
        Frame(count: 5);
        Assert.Equal(["33"], told);
    }

    [Fact]
    public void A_failing_timer_is_logged_once_goes_on_and_holds_up_no_other()
    {
        RepeatedCallHelper.RepeatedCalling(Fail, 1.0);
        RepeatedCallHelper.RepeatedCalling(Tell, 1.0);
        Frame(seconds: 1, count: 3);
        Assert.Equal(["1", "1", "2", "2", "3", "3"], told);
        Assert.EndsWith("/Fail", Assert.Single(Failures).Where);
    }

    [Fact]
    public void A_timer_ends_with_the_node_it_is_tied_to_and_a_unique_one_replaces_its_like()
    {
        var node = NewNode("tied");
        RepeatedCallHelper.RepeatedCalling(Tell, 1.0, node);
        RepeatedCallHelper.RepeatedCallingUnique(Tell, 1.0, node);
        Frame(seconds: 1);
        Assert.Single(told);

        node.DestroyNow();
        // The list was not cleared, so a single entry means that no call came after the node was
        // destroyed.
        Frame(seconds: 1);
        Assert.Single(told);
    }

    [Fact]
    public void A_timer_may_stop_itself_and_start_anew()
    {
        // A delay of 0.0 seconds is due within the same frame, which is why all three calls carry
        // the number 1. The count in told ends the chain.
        void Restart()
        {
            Tell();
            RepeatedCallHelper.StopRepeatedCalling(Restart);
            if (told.Count < 3)
                RepeatedCallHelper.CallDelayed(Restart, 0.0);
        }

        RepeatedCallHelper.RepeatedCalling(Restart, 1.0);
        Frame(seconds: 1, count: 3);
        Assert.Equal(["1", "1", "1"], told);
    }
}
