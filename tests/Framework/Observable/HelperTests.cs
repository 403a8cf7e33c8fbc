/*
 * Checks small helpers: bit arithmetic, readable paths of components, corners of a box and the
 * statistics on who observes what. The two tests are independent, and each builds the nodes or
 * objects it needs.
 */
using RADadedudev;
using RADadedudev.Shared;
using Velmora.Engine;

namespace Velmora.Tests.Framework.Observable;

public sealed class HelperTests : TestFrames
{
    [Fact]
    public void Bits_names_and_corners()
    {
        // Bits are counted from 0: setting bit 3 in 4 gives 4 + 8 = 12. A shift of an int uses
        // only the low five bits, so 35 acts as 3 and turns 12 back into 4.
        Assert.Equal((true, false, 12, 4, true), (GameHelper.HasBit(4, 2), GameHelper.HasBit(4, 1), GameHelper.SetBit(4, 3), GameHelper.UnsetBit(12, 35), GameHelper.HasBitmask(5, 4)));
        Assert.Equal((true, 4), (FlagSet<ConsoleModifiers>.IsPowerOfTwo(16, out var potency), potency));
        Assert.Equal((false, -1), (FlagSet<ConsoleModifiers>.IsPowerOfTwo(12, out potency), potency));

        var label = new Node("Label", new Node("Panel", NewNode("Window")));
        var box = label.Add<Box>();
        Assert.Equal("/Window/Panel/Label/Box", GameHelper.GetAbsoluteName(box));
        Assert.Equal("/Label/Box", GameHelper.GetAbsoluteName(box, maxDepth: 0));
        Assert.Equal("?", GameHelper.GetAbsoluteName((Component?)null));
        box.Pin(default, new(30, 20));
        // The two left corners come first, then the two right ones.
        Assert.Equal([0, 0, 30, 30], GameHelper.Get2DCorners(box).Select(static corner => corner.X));
    }

    [Fact]
    public void Observers_are_counted_by_class_and_property()
    {
        var village = new TestVillage();
        for (var i = 0; i < 12; i++)
        {
            // Capturing a local of the loop body makes each pass create its own delegate, so there
            // are twelve distinct observers.
            var number = i;
            village.ObservePropertyByName("name", () => _ = number);
        }

        var counts = new Dictionary<string, int>();
        village.AnalyzeObserverStats(counts);
        // A village without observers leaves the count at 12.
        new TestVillage().AnalyzeObserverStats(counts);
        Assert.Equal(12, counts["TestVillage/name"]);
        village.GetObserverStats();
        Assert.Contains(Lines, static line => line.StartsWith("name in ", StringComparison.Ordinal) && line.EndsWith("has 12 observers", StringComparison.Ordinal));
    }
}
