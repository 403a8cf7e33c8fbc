/*
 * Checks where a window opens on a given display, which size is remembered afterwards, and which
 * stored texts count as a place. FitInto fits an area into the free room, ToKeep decides what to
 * store, and Store and Stored pass it through the preferences.
 */
using Velmora.Engine;

namespace Velmora.Tests.Engine.Hosting;

public sealed class WindowAreaTests
{
    // The area is 600 x 960 with a title bar of 24; the display has so much room from 0|30 on.
    [Theory]
    [InlineData(100, 200, 1920, 1200, 1, "100 200 600 960")]
    [InlineData(100, 200, 1366, 738, 1, "100 54 446 714")]
    [InlineData(1800, -500, 1920, 1200, 1, "1320 54 600 960")]
    [InlineData(-300, 900, 400, 1200, 1, "0 590 400 640")]
    [InlineData(100, 100, 3840, 2100, 2, "100 100 1200 1920")]
    [InlineData(100, 100, 1920, 1050, 2, "100 78 626 1002")]
    public void A_window_opens_as_large_as_it_was_if_there_is_room_and_never_outside(int x, int y, int width, int height, float density, string opened)
    {
        // The shape is kept: 738 less the rim of 24 leaves a height of 714, and 714 x 600 / 960
        // gives a width of 446. At density 2 sizes and rim double, so 1050 - 48 = 1002 and the top
        // lies at 30 + 48 = 78.
        var area = new WindowArea(x, y, 600, 960, Rim: 24, Density: 1).FitInto(0, 30, width, height, density);
        Assert.Equal(opened, $"{area.X} {area.Y} {area.Width} {area.Height}");
    }

    [Fact]
    public void What_only_a_small_display_has_made_smaller_is_large_again_on_the_next()
    {
        var chosen = new WindowArea(100, 200, 600, 960, Rim: 24, Density: 1);
        var small = chosen.FitInto(0, 30, 1366, 738, density: 1);
        // Moved but still as large as it was opened, the window keeps its new place and the chosen
        // 600 x 960. Once its width has been changed by hand, its own size counts.
        Assert.Equal(chosen with { X = 5, Y = 60 }, (small with { X = 5, Y = 60 }).ToKeep(small, chosen));
        Assert.Equal(small with { Width = 400 }, (small with { Width = 400 }).ToKeep(small, chosen));
        var dense = chosen.FitInto(0, 30, 3840, 2100, density: 2);
        Assert.Equal(dense, dense.ToKeep(dense, chosen));
    }

    [Theory]
    [InlineData("12 34 600 960 1", true)]
    [InlineData("-12 34 600 960 2 24 150", true)]
    [InlineData("12 34 20 960 0", false)]
    [InlineData("12 34 600 960 7", false)]
    [InlineData("12 34", false)]
    [InlineData("", false)]
    public void What_makes_no_sense_is_no_place_for_a_window(string stored, bool isKnown)
    {
        using var program = new Headless();
        Preferences.Plain.SetText("window", stored);
        Assert.Equal(isKnown, WindowArea.Stored is not null);
        // Null does not match the pattern, so the refused texts end here; the others must come
        // back unchanged after storing.
        if (WindowArea.Stored is not var (area, state))
            return;
        area.Store(state);
        Assert.Equal((area, state), WindowArea.Stored);
    }
}
