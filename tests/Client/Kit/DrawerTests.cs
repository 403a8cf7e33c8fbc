/*
 * Checks that a sheet opens by itself, survives a short slow drag and closes after a long one,
 * counting the drawer's change events along the way.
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

        // Heights grow upwards, so the finger starts 20 below the sheet's top edge and moves down
        // 60 over 30 frames, too little to close it.
        stand.Client.Drag(new(250, 500), new(250, 440), frames: 30);
        stand.Client.Run(0.4);
        Assert.Equal((true, 0), (drawer.IsOpen, closed));
        stand.Client.Drag(new(250, 500), new(250, 20));
        stand.Client.Run(0.4);
        Assert.Equal((false, 1), (drawer.IsOpen, closed));
    }
}
