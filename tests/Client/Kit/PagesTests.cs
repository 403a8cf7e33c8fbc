/*
 * Drives a row of tabs and its pages through the view model they share, and a sheet through finger
 * drags. Time is run in short steps, so that a change can be looked at, or interrupted, while it
 * is still under way.
 */
using Velmora.Engine;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Kit;

public sealed class PagesTests : IDisposable
{
    private readonly KitStand stand = new();

    public void Dispose() => stand.Dispose();

    [Fact]
    public void Quick_changes_between_tabs_end_on_the_last_one_alone()
    {
        // Tabs and pages are both bound to the model's tab, so setting it in the test acts like
        // choosing a tab.
        stand.Open("""
            <Tabs chosen="{both:tab}"> <Tab text="A" /> <Tab text="B" /> <Tab text="C" /> </Tabs>
            <Pages name="pages" shown="{tab}" height="300"> <Page name="a" /> <Page name="b" /> <Page name="c" /> </Pages>
            """);
        Assert.Equal(["a"], Shown());
        stand.Model.tab = 1;
        stand.Client.Run(0.1);
        // After 0.1 seconds the change is unfinished: the old page is still active beside the new
        // one.
        Assert.Equal(["a", "b"], Shown());
        stand.Model.tab = 2;
        stand.Client.Run(0.1);
        // Returns to the first page while the earlier changes are still running.
        stand.Model.tab = 0;
        stand.Client.Run(0.5);
        Assert.Equal(["a"], Shown());
        var page = stand.View.Find("a")!;
        // The page had begun to leave before it was chosen again, so its size and opacity must be
        // back at full.
        Assert.Equal((1f, 1f), (page.Scale.X, page.Get<OpacityGroup>()!.Alpha));

        string[] Shown() => [.. stand.View.Find("pages")!.Children.Where(static page => page.Active).Select(static page => page.Name)];
    }

    [Fact]
    public void A_sheet_comes_up_and_a_finger_pushes_it_out()
    {
        var canvas = stand.Canvas;
        var sheet = Velmora.Framework.ViewLibrary.MakeFrom("""<Sheet title="Saltmere"> <Page /> </Sheet>""", canvas);
        var drawer = sheet.Get<Drawer>()!;
        var closed = 0;
        drawer.IsOpenChanged += _ => closed++;
        stand.Client.Run(0.4);
        Assert.Equal((true, 520f), (drawer.IsOpen, sheet.Get<Box>()!.WorldRect.Top));

        stand.Client.Drag(new(250, 500), new(250, 440), frames: 30);
        stand.Client.Run(0.4);
        Assert.Equal((true, 0), (drawer.IsOpen, closed));
        // This drag covers 480 instead of 60, and the drawer reports its closing exactly once.
        stand.Client.Drag(new(250, 500), new(250, 20));
        stand.Client.Run(0.4);
        Assert.Equal((false, 1), (drawer.IsOpen, closed));
    }
}
