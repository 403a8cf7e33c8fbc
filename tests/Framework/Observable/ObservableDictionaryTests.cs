/*
 * Tests when an ObservableDictionary announces a change, through its typed and its untyped
 * interface and around a pause. Each test subscribes a counter to its own map and runs single
 * steps through Announced, which returns how many announcements that step caused.
 */
using System.Collections;
using RADadedudev;

namespace Velmora.Tests.Framework.Observable;

public sealed class ObservableDictionaryTests
{
    private int announced;

    private int Announced(Action action)
    {
        // Starting from zero keeps one step's count free of those before it.
        announced = 0;
        action();
        return announced;
    }

    [Fact]
    public void Only_a_real_change_of_a_known_key_is_announced()
    {
        var map = new ObservableDictionary<int, string?>();
        map.PropertyChanged += (_, _) => announced++;

        Assert.Equal(1, Announced(() => map.Add(1, "a")));
        Assert.Equal(0, Announced(() => Assert.Throws<ArgumentException>(() => map.Add(1, "b"))));
        // The new string is another object with the same text, so the comparison goes by value.
        Assert.Equal(0, Announced(() => map[1] = new string('a', 1)));
        Assert.Equal(1, Announced(() => map[1] = "b"));
        // Unlike an ordinary dictionary, the indexer does not add a missing key but throws.
        Assert.Equal(0, Announced(() => Assert.Throws<KeyNotFoundException>(() => map[2] = "new")));
        // Removing an unknown key is announced although the map stays as it was.
        Assert.Equal(1, Announced(() => map.Remove(7)));
        Assert.Single(map);
    }

    [Fact]
    public void An_empty_value_written_over_an_empty_one_counts_as_a_change_unless_it_comes_untyped()
    {
        var map = new ObservableDictionary<int, float?> { { 1, null } };
        map.PropertyChanged += (_, _) => announced++;
        // Null over null is announced through the typed indexer, but not through the untyped one
        // in the next step.
        Assert.Equal(1, Announced(() => map[1] = null));
        Assert.Equal(0, Announced(() => ((IDictionary)map)[1] = null));
    }

    [Fact]
    public void Untyped_reads_never_fail_and_untyped_removal_is_silent()
    {
        var map = new ObservableDictionary<int, int> { { 1, 10 } };
        map.PropertyChanged += (_, _) => announced++;
        var untyped = (IDictionary)map;
        // Both a missing key and a key of the wrong type read as null instead of throwing.
        Assert.Equal((10, null, null), (untyped[1], untyped[2], untyped["1"]));
        Assert.Equal(0, Announced(() => untyped.Remove(1)));
        Assert.Empty(map);
    }

    [Fact]
    public void A_pause_announces_once_or_when_forced()
    {
        var map = new ObservableDictionary<int, int>();
        map.PropertyChanged += (_, _) => announced++;
        map.StopNotifying();
        // A pause without changes ends silently unless forced; one with a change ends with a
        // single announcement.
        Assert.Equal(0, Announced(() => map.ResumeNotifying()));
        map.StopNotifying();
        Assert.Equal(1, Announced(() => map.ResumeNotifying(forceNotify: true)));
        map.StopNotifying();
        Assert.Equal(0, Announced(() => map.Add(1, 1)));
        Assert.Equal(1, Announced(() => map.ResumeNotifying()));
    }
}
