/*
 * Checks how a sheet slides in and follows a finger. Both tests make a Sheet on the stand's canvas
 * and let 0.4 seconds pass after each step, so that its movement is over before the position is
 * read. Y grows upwards: dragging to a smaller Y pushes the sheet down and out.
 */
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Kit;

public sealed class DrawerTests : IDisposable
{
    private readonly KitStand stand = new();

    public void Dispose() => stand.Dispose();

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

        // 60 units, spread over 30 frames, are too little to close it. The 480 below are enough,
        // and the event comes once.
        stand.Client.Drag(new(250, 500), new(250, 440), frames: 30);
        stand.Client.Run(0.4);
        Assert.Equal((true, 0), (drawer.IsOpen, closed));
        stand.Client.Drag(new(250, 500), new(250, 20));
        stand.Client.Run(0.4);
        Assert.Equal((false, 1), (drawer.IsOpen, closed));
    }

    [Fact]
    public void A_sheet_is_pulled_up_until_its_whole_list_is_seen()
    {
        var sheet = Velmora.Framework.ViewLibrary.MakeFrom("""<Sheet title="Orders" size="400"> <Page padding="0" gap="0"> <Box height="450" /> </Page> </Sheet>""", stand.Canvas);
        stand.Client.Run(0.4);
        var (list, grip) = (sheet.GetInChildren<ScrollView>().Single(), new System.Numerics.Vector2(300, 380));
        var hidden = list.Below;
        Assert.InRange(hidden, 100, 250);

        // The finger goes up by 560, further than needed; the sheet stops once nothing is hidden.
        // With 150 hidden, its top would rest at 550.
        stand.Client.Drag(grip, grip with { Y = 940 });
        stand.Client.Run(0.4);
        Assert.Equal((400 + hidden, 0f), (sheet.Get<Box>()!.WorldRect.Top, list.Below));

        // Down again, and only from there out.
        grip.Y = 380 + hidden;
        // Sixty frames make the way back slow, so the sheet returns to its first height and stays
        // open.
        stand.Client.Drag(grip, grip with { Y = 380 }, frames: 60);
        stand.Client.Run(0.4);
        Assert.InRange(sheet.Get<Box>()!.WorldRect.Top, 400, 412);
        Assert.True(sheet.Get<Drawer>()!.IsOpen);
    }
}
