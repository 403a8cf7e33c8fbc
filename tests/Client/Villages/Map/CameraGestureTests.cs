/*
 * Drives the map camera of a headless client with finger, mouse, wheel and keys, and checks where
 * the map, the side panels and the cell sheet end up. The constructor opens the map at the
 * player's own village, so each test starts from there. Input goes in through client.Program, then
 * client.Run lets time pass, because glides, windows and panels need it before their state can be
 * read. Most checks compare the world point under a fixed screen place before and after.
 */
using System.Numerics;
using DODezade.CameraManagement;
using DODezade.UIComponents.Windows;
using static DODezade.MainUI.MainUIStateController;

namespace Velmora.Tests.Client.Map;

public sealed class CameraGestureTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance for each test, so no test sees the camera or windows of another;
    /// Dispose ends this client.
    /// </summary>
    private readonly HeadlessClient client = new();

    public CameraGestureTests()
    {
        var village = OwnVillage.GetCurrent()!;
        StageServiceProvider.Get<ISceneService>().SwitchToMapView(village.x, village.y);
        // The map gets a second to come up before a test reads the camera.
        client.Run(seconds: 1);
    }

    /// <summary>
    /// Asked anew at each use, so it follows the service when the current camera changes.
    /// </summary>
    private static Camera Camera => StageServiceProvider.Get<ICameraService>().CurrentCamera!;

    public void Dispose() => client.Dispose();

    [Fact]
    public void The_world_follows_the_finger_and_glides_on()
    {
        var (from, to) = (new Vector2(300, 500), new Vector2(420, 560));
        // A map that follows the finger exactly would have this same world point under the finger
        // at the end, so the distance to it is the lag. Times Zoom, it is in screen units.
        var held = Camera.ToWorld(from);
        client.Program.Drag(from, to, frames: 30);
        var let = Camera.ToWorld(to);
        // The first units only tell that it is a drag.
        Assert.InRange(Vector2.Distance(held, let) * Camera.Zoom, 0, 25);

        client.Run(seconds: 2);
        var rest = Camera.ToWorld(to);
        // The finger moved right and up. A map that glides on the same way brings smaller world
        // coordinates under the fixed place.
        Assert.True(rest.X < let.X && rest.Y < let.Y);
        client.Run(seconds: 1);
        // Exact equality after another second shows that the glide has ended, not just slowed.
        Assert.Equal(rest, Camera.ToWorld(to));
    }

    [Fact]
    public void What_is_under_the_mouse_stays_there_when_its_wheel_turns()
    {
        var (place, size) = (new Vector2(200, 400), Camera.Size);
        var before = Camera.ToWorld(place);
        // Negative notches zoom out, which makes Size grow; positive ones zoom in, and below they
        // stop at a Size of 5.
        client.Program.Wheel(place, notches: -3);
        Assert.True(Camera.Size > size * 1.3f);
        Assert.Equal(0, Vector2.Distance(before, Camera.ToWorld(place)), 3);

        client.Program.Wheel(place, notches: 100);
        Assert.Equal(5, Camera.Size);
    }

    [Fact]
    public void The_keyboard_looks_round_the_map()
    {
        var (home, size) = (OwnVillage.GetCurrent()!, Camera.Size);
        foreach (var key in new[] { Key.Right, Key.Right, Key.Right, Key.Down })
            client.Program.Press(key);
        client.Program.Press(Key.Enter);
        client.Run(seconds: 1);
        var sheet = (MapCellInfoWindowController)client.Windows.OpenWindows.Single();
        // Three presses of Right lead only two cells on, so the first one does not count as a
        // step. Down lowers y.
        Assert.Equal((home.x + 2, home.y - 1), (sheet.mapCellData!.x, sheet.mapCellData.y));
        client.Program.Press(Key.Escape);
        client.Run(seconds: 1);
        client.Program.Press(Key.Enter);
        client.Run(seconds: 1);
        // The same controller runs again, so Escape closed the sheet but kept the chosen cell.
        Assert.True(sheet.IsRunning);
        client.Program.Press(Key.Escape);
        client.Run(seconds: 1);

        // As far as one likes: the map goes along.
        for (var i = 0; i < 20; i++)
            client.Program.Press(Key.Up);
        client.Run(seconds: 1);
        // Twenty steps up from home.y - 1 end at home.y + 19; the halves point to the middle of
        // that cell.
        Assert.True(Camera.View.Contains(new(home.x + 2.5f, home.y + 19.5f)));

        client.Program.Type("-");
        Assert.True(Camera.Size > size);
        client.Program.Type("+");
        Assert.Equal(size, Camera.Size, 0.01f);
    }

    /// <summary>A mouse hits the very edge; a finger needs more room there, which is no room for the map.</summary>
    [Theory]
    [InlineData(false, 540, 500, 240, 500, VisibleSidePanel.None)]
    [InlineData(false, 595, 700, 590, 500, VisibleSidePanel.None)]
    [InlineData(false, 5, 300, 200, 450, VisibleSidePanel.None)]
    [InlineData(false, 595, 500, 240, 520, VisibleSidePanel.Right)]
    [InlineData(false, 5, 500, 360, 480, VisibleSidePanel.Left)]
    [InlineData(true, 540, 500, 240, 500, VisibleSidePanel.Right)]
    [InlineData(true, 60, 500, 360, 480, VisibleSidePanel.Left)]
    [InlineData(true, 540, 700, 535, 500, VisibleSidePanel.None, false)]
    [InlineData(true, 490, 500, 240, 500, VisibleSidePanel.None)]
    public void Straight_pushes_from_the_edge_pull_panels_in(bool isFinger, float fromX, float fromY, float toX, float toY, VisibleSidePanel pulled, bool movesMap = true)
    {
        // The rows differ in start and slope: at 540 a finger pulls the panel but a mouse moves
        // the map, and from 5 a slanting push of 195 by 150 pulls nothing.
        var before = Camera.Node.WorldPosition;
        if (isFinger)
            client.Program.Drag(new(fromX, fromY), new(toX, toY), frames: 30);
        else
            DragWithMouse(new(fromX, fromY), new(toX, toY));
        client.Run(seconds: 1);
        Assert.Equal(pulled, StageServiceProvider.Get<ISharedUIService>().MainUIStateController!.currentVisibleSidePanel);
        // A drag does one thing or the other: a pulled panel leaves the camera where it was. With
        // movesMap false, a finger's upright drag near the edge does neither.
        Assert.Equal(pulled == VisibleSidePanel.None && movesMap, before != Camera.Node.WorldPosition);
    }

    [Fact]
    public void Settings_keep_to_their_limits()
    {
        // Each value lies outside its range: 100 is raised to 300, -3 to 0, and 300 is lowered to
        // 100.
        var listener = new CameraMobileGesturesListener { MaxSpeed = 100, Inertia = -3, EasingToZero = 300 };
        Assert.Equal((300, 0, 100), (listener.MaxSpeed, listener.Inertia, listener.EasingToZero));
    }

    private void DragWithMouse(Vector2 from, Vector2 to)
    {
        const int frames = 30;
        // Buttons are reported with y from the opposite edge to the one Hover and the tests use,
        // hence the subtraction. The press gets a frame at the start point before the mouse moves.
        InputState.ReportMouseButton(right: false, down: true, from.X, Screen.Height - from.Y);
        client.Program.Frame();
        // Starting at 1 skips the point already pressed, and i = frames lands exactly on the
        // target, where the button is let go.
        for (var i = 1; i <= frames; i++)
            client.Program.Hover(Vector2.Lerp(from, to, i / (float)frames));
        InputState.ReportMouseButton(right: false, down: false, to.X, Screen.Height - to.Y);
        client.Program.Frame();
    }
}
