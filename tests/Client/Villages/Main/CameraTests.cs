/*
 * Checks how a camera is fitted to a scene, with one table row for each limit that can decide its
 * size or position.
 */
using System.Drawing;
using DODezade.CameraManagement;

namespace Velmora.Tests.Client.Main;

public sealed class CameraTests : IDisposable
{
    private readonly Headless program = new();

    public void Dispose() => program.Dispose();

    [Theory]
    [InlineData(0.5f, 40, 0, 10, 0)]
    [InlineData(0.5f, 12, 0, 6, 0)]
    [InlineData(0.5f, 24, 5, 10, 2)]
    [InlineData(0.5f, 24, -5, 10, -2)]
    [InlineData(2, 40, 0, 5, 0)]
    public void A_view_is_as_wide_as_its_scene_wants_and_stays_inside(float aspect, float height, float centre, float size, float y)
    {
        var camera = new Node("camera").Add<Camera>();
        // Size is half the visible height: a width of 10 at aspect 0.5 needs a height of 20, so
        // 10. A scene 12 high caps it at 6, and aspect 2 would give 2.5, raised to 5. A scene 24
        // high leaves the centre 2 either way.
        CameraToSceneFitter.SetOptimalConfiguration(
            camera, new PlainScreenConfiguration(new(0, centre), new RectangleF(-10, -height / 2, 20, height), targetScreenWidth: 10, minScreenWidth: 5, minimumOrtho: 5, maximumOrtho: 20), aspect);
        Assert.Equal((size, y), (camera.Size, camera.Node.WorldPosition.Y));
    }
}
