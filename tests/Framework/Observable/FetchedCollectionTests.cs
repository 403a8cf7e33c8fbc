/*
 * Covers the Collection of server objects: which elements it observes, how it pauses
 * announcements, where it inserts and how it keeps a subset current. The constructor subscribes a
 * counter to the list, and announced adds up until a test resets it, which it does wherever
 * earlier steps have announced something themselves.
 */
using RADadedudev;

namespace Velmora.Tests.Framework.Observable;

public sealed class FetchedCollectionTests : TestFrames
{
    private readonly Collection<TestVillage> villages = [];
    private readonly TestVillage oak = new() { name = "Oak" };
    private int announced;

    public FetchedCollectionTests() => villages.PropertyChanged += (_, _) => announced++;

    [Fact]
    public void Elements_are_observed_as_long_as_they_belong_to_the_list()
    {
        villages.Add(oak);
        announced = 0;
        oak.NotifyObservers();
        Assert.Equal(1, announced);

        villages.Remove(oak);
        announced = 0;
        oak.NotifyObservers();
        // A second removal finds nothing, returns false and is silent, so the zero below covers it
        // as well as the element's own notification.
        Assert.False(villages.Remove(oak));
        Assert.Equal(0, announced);
    }

    [Fact]
    public void Elements_that_close_up_after_a_removal_stay_observed()
    {
        TestVillage[] all = [new(), oak, new()];
        foreach (var village in all)
            villages.Add(village);

        // The list goes from first, oak, last to first, oak, then first, last, and finally oak,
        // last. Only the first element is out at the end, hence 0, 1, 1.
        villages.RemoveAt(2);
        (villages[1], villages[0]) = (all[2], oak);

        var heard = all.Select(village =>
        {
            announced = 0;
            village.NotifyObservers();
            return announced;
        });
        Assert.Equal([0, 1, 1], heard);
    }

    [Fact]
    public void A_silent_list_tells_once_when_it_may_speak_again()
    {
        villages.StopNotifying();
        villages.Add(oak);
        villages.Add(new());
        // Resuming this way stays silent but does not forget the change: the next resume announces
        // both additions as one.
        villages.ResumeNotifying(notifySilentChanges: false);
        Assert.Equal(0, announced);
        villages.ResumeNotifying();
        Assert.Equal(1, announced);
        Frame();
        Assert.Equal(1, announced);
    }

    [Fact]
    public void An_element_is_put_one_place_past_the_end_at_most()
    {
        // Index 1 in an empty list is one past the end and accepted, landing at 0. Index 3 with
        // one entry is refused, logged and not announced.
        villages.Insert(1, oak);
        villages.Insert(3, new());
        Assert.Equal([oak], villages);
        Assert.Equal(1, announced);
        Assert.Equal("List List of 1*TestVillage only has 1 entries. Wanted to put an item to index 3 ()", Assert.Single(Failures).Text);
    }

    [Fact]
    public void A_subset_follows_the_list_without_moving_what_it_has()
    {
        TestVillage[] all = [new() { id = 3 }, new() { id = 1 }, new() { id = 2 }];
        foreach (var village in all)
            villages.Add(village);
        // Oak is not in villages and leaves the subset. Id 2 keeps its place, id 3 is appended
        // after it although it comes first in villages, and id 1 fails the condition.
        ObservableList<TestVillage> subset = [all[2], oak];

        villages.UpdateSubset(subset, static village => village.id > 1);

        Assert.Equal([all[2], all[0]], subset);
    }
}
