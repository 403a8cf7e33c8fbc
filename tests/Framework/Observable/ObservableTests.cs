/*
 * Checks how an observable model tells its observers of changed properties: at once, as a batch,
 * after the frame, or from a queue with a time budget. Each test registers callbacks on thing by
 * property name, causes a change or a request, and compares told, which the callbacks append to,
 * with the expected entries. What observers or getters throw is expected in the inherited Failures
 * and not at the caller. xUnit creates a new instance for each test, so thing and told start
 * fresh, while the batch switch on VXObservable is static and shared.
 */
using RADadedudev;

namespace Velmora.Tests.Framework.Observable;

public sealed class ObservableTests : TestFrames
{
    private readonly Thing thing = new();
    private readonly List<string> told = [];

    private void First() => told.Add("first");

    private void Second() => told.Add("second");

    private void Fail() => throw new InvalidOperationException("no");

    [Fact]
    public void Observers_hear_of_a_changed_property_in_order_each_once()
    {
        thing.ObservePropertyByName("amount", First);
        thing.ObservePropertyByName("amount", Second);
        // First is registered already, so this adds no second entry: the change to 5 gives one
        // "first".
        thing.ObservePropertyByName("amount", First);

        thing.amount = 5;
        // An equal value is no change. If Set told of it, the list would hold four entries here
        // instead of two.
        thing.amount = 5;
        Assert.Equal(["first", "second"], told);

        thing.StopObserving("amount", First);
        thing.amount = 6;
        Assert.Equal(["first", "second", "second"], told);
    }

    [Fact]
    public void A_throwing_observer_stops_no_other_and_is_logged_with_its_place()
    {
        // Fail goes in ahead of First, so an exception that escaped the round would keep First
        // from being called.
        thing.ObservePropertyByName("amount", Fail);
        thing.ObservePropertyByName("amount", First);

        thing.amount = 5;

        Assert.Equal(["first"], told);
        var failure = Assert.Single(Failures);
        Assert.StartsWith("Exception while updating amount in Thing", failure.Where);
        Assert.EndsWith("ObservableTests/Fail", failure.Where);
    }

    [Fact]
    public void Observers_may_come_and_go_while_others_are_told()
    {
        void Leave()
        {
            // Leave has to go before it changes the amount, or amount++ (5 to 6) would call it
            // again from within itself.
            thing.StopObserving("amount", Leave);
            thing.StopObserving("amount", First);
            thing.ObservePropertyByName("amount", Second);
            thing.amount++;
        }

        thing.ObservePropertyByName("amount", Leave);
        thing.ObservePropertyByName("amount", First);

        thing.amount = 5;

        // The change made inside is told to those who observe by then, the outer one to those who did when it began.
        Assert.Equal(["second", "first"], told);
    }

    /// <summary>
    /// With true the list is in place before anyone observes, so the registration itself has to
    /// start listening to it; with false the later assignment has to do so.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_changes_inside_a_collection_is_a_change_of_the_property_that_holds_it(bool setBeforeObserved)
    {
        var old = new ObservableList<int>();
        if (setBeforeObserved)
            thing.numbers = old;
        thing.ObservePropertyByName("numbers", First);
        thing.numbers = old;
        // The assignment tells First only where it was a change, so clearing lets both cases count
        // from zero.
        told.Clear();

        old.Add(1);
        Assert.Single(told);

        var next = new ObservableList<int>();
        thing.numbers = next;
        // The replaced list must no longer be listened to: one entry came from old.Add(1), one
        // from the new assignment, and this adds none.
        old.Add(2);
        Assert.Equal(2, told.Count);
        next.Add(1);
        Assert.Equal(3, told.Count);

        thing.StopObserving("numbers", First);
        // Leaving and returning must listen to the current list again, and only once, so the next
        // Add moves the count from 3 to 4.
        thing.ObservePropertyByName("numbers", First);
        next.Add(2);
        Assert.Equal(4, told.Count);
    }

    [Fact]
    public void A_batch_tells_of_each_observed_property_once_at_its_end()
    {
        thing.ObservePropertyByName("amount", First);
        thing.ObservePropertyByName("numbers", Second);
        VXObservable.manuallyTriggerNotifications = true;
        thing.amount = 5;
        thing.amount = 6;
        Assert.Empty(told);

        VXObservable.TriggerAllNotifications();

        Assert.Equal(["first", "second"], told);
        // The switch is not set back here: TriggerAllNotifications has ended the batch, so this
        // change is told at once as the third entry.
        thing.amount = 7;
        Assert.Equal(3, told.Count);
    }

    [Fact]
    public void Late_notifications_come_once_after_the_frame_and_cause_no_further_ones()
    {
        void AskAgain()
        {
            First();
            // Asks from inside the late round. If that request counted, each further frame would
            // add another "first", which is why three frames are run.
            thing.AskLate("amount");
        }

        thing.ObservePropertyByName("amount", AskAgain);
        thing.AskLate("amount");
        thing.AskLate("amount");
        Assert.Empty(told);

        Frame(count: 3);

        Assert.Single(told);
    }

    [Fact]
    public void Scheduled_observers_run_one_by_one_when_there_is_no_time_and_wait_only_once()
    {
        thing.ObservePropertyByName("amount", First);
        thing.ObservePropertyByName("amount", Fail);
        thing.ObservePropertyByName("numbers", First);
        thing.ObservePropertyByName("numbers", Second);
        thing.Schedule("amount", "numbers");
        Assert.Empty(told);

        // Even a budget of zero lets one observer run, so the queue moves on with each call.
        Assert.Equal(0, thing.RunScheduled(0));
        Assert.Equal(["first"], told);
        // Fail and Second are what is left. First observes numbers too, but it was already waiting
        // for amount and so does not run again.
        Assert.Equal(14, thing.RunScheduled(14));
        Assert.Equal(["first", "second"], told);
        Assert.EndsWith("/ Fail (SceneNode )", Assert.Single(Failures).Where);
        Assert.Equal(14, thing.RunScheduled(14));
    }

    [Fact]
    public void A_getter_that_fails_harms_neither_the_observers_nor_the_one_who_registers_them()
    {
        thing.ObservePropertyByName("broken", First);
        thing.NotifyObservers("broken");
        Assert.Equal(["first"], told);
        // Holds for no failure as well as for several: how often the getter is read stays open,
        // only the logged place counts.
        Assert.All(Failures, static failure => Assert.Equal("Thing/broken", failure.Where));
    }

    private sealed class Thing : ObservableModel
    {
        [ObservableValue] public ObservableList<int> broken => throw new InvalidOperationException("no");

        public void Schedule(params string[] names) => Array.ForEach(names, NotifyObserversScheduled);

        public double RunScheduled(double milliseconds) => ExecuteScheduledNotifications(milliseconds);

        [ObservableValue] public int amount { get; set => Set(ref field, value); }

        [ObservableValue] public ObservableList<int>? numbers { get; set => Set(ref field, value); }

        public void AskLate(string name) => RequestLateNotifyObservers(name);

        public override string ToString() => "Thing";
    }
}
