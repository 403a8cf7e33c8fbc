using System.Numerics;
using DODezade.CameraManagement;
using DODezade.UIComponents.Windows;
using static DODezade.MainUI.MainUIStateController;

namespace Velmora.Tests.Client.Map;

public sealed class CameraGestureTests : IDisposable
{
    private readonly HeadlessClient client = new();

    public CameraGestureTests()
    {
        var village = OwnVillage.GetCurrent()!;
        StageServiceProvider.Get<ISceneService>().SwitchToMapView(village.x, village.y);
        client.Run(seconds: 1);
    }

    private static Camera Camera => StageServiceProvider.Get<ICameraService>().CurrentCamera!;

    public void Dispose() => client.Dispose();

    [Fact]
    public void The_world_follows_the_finger_and_glides_on()
    {
        var (from, to) = (new Vector2(300, 500), new Vector2(420, 560));
        var held = Camera.ToWorld(from);
        client.Program.Drag(from, to, frames: 30);
        var let = Camera.ToWorld(to);
        // The first units only tell that it is a drag.
        Assert.InRange(Vector2.Distance(held, let) * Camera.Zoom, 0, 25);

        client.Run(seconds: 2);
        var rest = Camera.ToWorld(to);
        Assert.True(rest.X < let.X && rest.Y < let.Y);
        client.Run(seconds: 1);
        Assert.Equal(rest, Camera.ToWorld(to));
    }

    [Fact]
    public void What_is_under_the_mouse_stays_there_when_its_wheel_turns()
    {
        var (place, size) = (new Vector2(200, 400), Camera.Size);
        var before = Camera.ToWorld(place);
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
        Assert.Equal((home.x + 2, home.y - 1), (sheet.mapCellData!.x, sheet.mapCellData.y));
        client.Program.Press(Key.Escape);
        client.Run(seconds: 1);

        // As far as one likes: the map goes along.
        for (var i = 0; i < 20; i++)
            client.Program.Press(Key.Up);
        client.Run(seconds: 1);
        Assert.True(Camera.View.Contains(new(home.x + 2.5f, home.y + 19.5f)));

        client.Program.Type("-");
        Assert.True(Camera.Size > size);
        client.Program.Type("+");
        Assert.Equal(size, Camera.Size, 0.01f);
    }

    [Theory]
    [InlineData(540, 500, 240, 500, VisibleSidePanel.None)]
    [InlineData(595, 700, 590, 500, VisibleSidePanel.None)]
    [InlineData(5, 300, 200, 450, VisibleSidePanel.None)]
    [InlineData(595, 500, 240, 520, VisibleSidePanel.Right)]
    [InlineData(5, 500, 360, 480, VisibleSidePanel.Left)]
    public void Only_straight_pushes_from_the_very_edge_pull_panels_in(float fromX, float fromY, float toX, float toY, VisibleSidePanel pulled)
    {
        var before = Camera.Node.WorldPosition;
        client.Program.Drag(new(fromX, fromY), new(toX, toY), frames: 30);
        client.Run(seconds: 1);
        Assert.Equal(pulled, StageServiceProvider.Get<ISharedUIService>().MainUIStateController!.currentVisibleSidePanel);
        Assert.Equal(pulled != VisibleSidePanel.None, before == Camera.Node.WorldPosition);
    }

    [Fact]
    public void Settings_keep_to_their_limits()
    {
        var listener = new CameraMobileGesturesListener { MaxSpeed = 100, Inertia = -3, EasingToZero = 300 };
        Assert.Equal((300, 0, 100), (listener.MaxSpeed, listener.Inertia, listener.EasingToZero));
    }
}
