using System.Numerics;
using DODezade.CameraManagement;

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
    public void The_sides_belong_to_the_panels()
    {
        var before = Camera.Node.WorldPosition;
        client.Program.Drag(new(60, 500), new(400, 500));
        client.Run(seconds: 1);
        Assert.Equal(before, Camera.Node.WorldPosition);
    }

    [Fact]
    public void Settings_keep_to_their_limits()
    {
        var listener = new CameraMobileGesturesListener { MaxSpeed = 100, Inertia = -3, EasingToZero = 300 };
        Assert.Equal((300, 0, 100), (listener.MaxSpeed, listener.Inertia, listener.EasingToZero));
    }
}
