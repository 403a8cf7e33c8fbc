/*
 * Checks the camera flight through the clouds, zooming in and out. Handlers note the order of the
 * three events, and the camera's size is taken at the start, at the change of view and after the
 * end. The clouds must be closed at the change and open again afterwards.
 */
using DODezade.UIComponents;
using Velmora.Screens.Shell;

namespace Velmora.Tests.Client.Shell;

public sealed class TransitionTests
{
    /// <summary>The sizes of the camera at the start, when the view changes, and at the end.</summary>
    [Theory]
    [InlineData(10, 6, CameraThroughCloudsTransition.Direction.ZoomIn, new[] { 10f, 5, 6 })]
    [InlineData(6, 10, CameraThroughCloudsTransition.Direction.ZoomOut, new[] { 6f, 9, 10 })]
    public void The_camera_flies_through_closed_clouds(float from, float to, CameraThroughCloudsTransition.Direction direction, float[] expected)
    {
        using var client = new HeadlessClient();
        var camera = StageServiceProvider.Get<ICameraService>().CurrentCamera!;
        var (steps, sizes) = ("", new List<float>());
        var transition = new CameraThroughCloudsTransition(from, to, direction);
        transition.TransitionStart += () => steps += "start ";
        transition.ViewChange += () =>
        {
            steps += "change ";
            sizes.Add(camera.Size);
            Assert.True(Sky().Closed > 0.95f);
        };
        transition.TransitionEnd += () => steps += "end";

        // The handlers are attached before this call, and the first size is read right after it,
        // before any frame has run.
        transition.BeginTransition(scaled: true);
        sizes.Add(camera.Size);
        // Stops between the change of view and the end, so "end" must still be missing from the
        // steps.
        client.Run(0.92);
        Assert.Equal("start change ", steps);
        client.Run(1);

        Assert.Equal("start change end", steps);
        sizes.Add(camera.Size);
        // At the change of view the size is one below the target both ways: 5 on the way to 6, and
        // 9 on the way to 10.
        Assert.Equal(expected, sizes.Select(static size => MathF.Round(size, 1)));
        Assert.True(Sky().Closed < 0.05f);
        Assert.Empty(client.Program.Errors);
    }

    private static Clouds Sky() => Scenes.Lasting.Roots.SelectMany(static root => root.GetInChildren<Clouds>()).Single();
}
