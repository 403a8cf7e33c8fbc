/*
 * Opens a headless client on the map, moves its camera and tells how long frames take and how
 * memory grows. Run makes one world and shows it to two clients in turn, first at double scale for
 * Move alone, then at single scale for all movements. Move and MoveInTargetStep hand a camera step
 * to Tell, which times it together with the frame and the drawing; Travel measures memory instead.
 * The movements share one camera, so each sets the zoom it needs before it begins.
 */
using System.Numerics;
using DODezade.UIComponents.Windows.RallyPoint;
using SkiaSharp;

namespace Velmora.Tests.Benchmarks;

/// <summary>The map of a small and of the largest world while fingers move it, drawn by the processor.</summary>
internal sealed class MapViewBenchmark : IDisposable
{
    private const int Frames = 240;
    private const float Near = 8.4f;
    private const float Widest = 50;

    private readonly SKSurface surface;
    private readonly HeadlessClient client;
    private readonly ICameraService cameras;
    private readonly int size;
    private readonly string name;

    private MapViewBenchmark(int size, LocalWorld.WorldServer world, int scale)
    {
        (this.size, name) = (size, $"map of {size} at {600 * scale} × {960 * scale}");
        surface = SKSurface.Create(new SKImageInfo(600 * scale, 960 * scale));
        client = new(drawsWorld: true, world: world, scale: scale);
        var village = OwnVillage.GetCurrent()!;
        StageServiceProvider.Get<ISceneService>().SwitchToMapView(village.x, village.y);
        client.Run(seconds: 2);
        cameras = StageServiceProvider.Get<ICameraService>();
    }

    public static void Run(int size)
    {
        using var world = HeadlessGame.MakeWorld(new() { Size = size });
        // The braceless using ends with this one statement, so the large client and its surface
        // are gone before the second client is made.
        using (var large = new MapViewBenchmark(size, world, scale: 2))
            large.Move();
        using var map = new MapViewBenchmark(size, world, scale: 1);
        map.Move();
        map.MoveInTargetStep();
        map.Travel();
    }

    public void Dispose()
    {
        client.Dispose();
        surface.Dispose();
    }

    private static (double Objects, double All) Megabytes()
    {
        // Finalizers may release further objects, so the collection that GetTotalMemory forces
        // afterwards counts only what is still held.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        var objects = GC.GetTotalMemory(forceFullCollection: true);
        return (objects / 1024.0 / 1024, Environment.WorkingSet / 1024.0 / 1024);
    }

    /// <summary>Across the whole world, in screens as wide as they get, and back to where it began.</summary>
    private void Travel()
    {
        cameras.SafeSetNewOrthoSize(Widest);
        Look();
        var begin = Megabytes();
        var screens = 0;
        // Rows are 100 cells apart and stops 60. A size of 201 gives 3 rows of 4 stops, thus 12
        // screens; 801 gives 9 rows of 14, thus 126.
        for (var y = 0; y < size; y += 100)
        {
            for (var x = 0; x < size; x += 60, screens++)
            {
                cameras.SafeTranslateCamera(new(60, 0, 0));
                Look();
            }

            cameras.SafeTranslateCamera(new(0, 100, 0));
        }

        var end = Megabytes();
        Measure.Tell($"map of {size}: objects before and after {screens} screens", $"{begin.Objects:0}, {end.Objects:0} MB");
        Measure.Tell($"map of {size}: the process, with the world's server", $"{begin.All:0}, {end.All:0} MB");

        void Look()
        {
            // Half a second of client time comes before the drawing at each stop, the first
            // included, so that the memory at the beginning already holds one drawn screen.
            client.Run(seconds: 0.5);
            for (var i = 0; i < 4; i++)
                Screen.Draw(surface.Canvas);
        }
    }

    private void Move()
    {
        client.Program.FeelsTime = true;
        client.Program.WaitsForAnswers = false;
        foreach (var zoom in (ReadOnlySpan<float>)[Near, 20, Widest])
        {
            cameras.SafeSetNewOrthoSize(zoom);
            // Until all pictures are there.
            for (var i = 0; i < 12; i++)
                client.Program.Picture().Dispose();
            // Steps grow with the zoom, so the picture shifts by the same share of the screen at
            // each width. The label takes the width from twice the zoom times 600 / 960: a zoom of
            // 20 shows 25 cells. A fling is ten times as fast as a pan.
            Tell($"pan with {2 * zoom * 0.625f:0} cells side by side", _ => cameras.SafeTranslateCamera(new Vector3(0.004f, 0.002f, 0) * zoom));
            Tell($"fling with {2 * zoom * 0.625f:0} cells side by side", _ => cameras.SafeTranslateCamera(new Vector3(0.04f, 0.02f, 0) * zoom));
        }

        // The exponent climbs from 0 to 1 and falls again: frame 0 gives 8.4, frame 120 gives 8.4
        // × 6 = 50.4, and frame 239 is almost back at 8.4. A power changes the zoom by the same
        // factor from frame to frame.
        Tell("pinch or wheel from 10 to 62 cells and back", frame => cameras.SafeSetNewOrthoSize(Near * MathF.Pow(6, 1 - MathF.Abs((2f * frame / Frames) - 1))));
    }

    /// <summary>The same land in the page where troops get their target.</summary>
    private void MoveInTargetStep()
    {
        cameras.SafeSetNewOrthoSize(Near);
        client.Run(seconds: 1);
        // Measured first without the window, at the same zoom and with the same step, as the
        // figure to compare the target step with.
        Tell("pan", Pan);
        client.Opener.ShowRallyPoint(RallyPointWindowController.RallyPointTabs.SendTroops, suggestConstruction: false);
        client.Program.WaitsForAnswers = true;
        client.Run(seconds: 4);
        client.Program.WaitsForAnswers = false;
        // Set again after the window has opened, so that both pans begin at the same zoom.
        cameras.SafeSetNewOrthoSize(Near);
        client.Run(seconds: 1);
        Tell("pan in the target step", Pan);
        client.Windows.HideAll();

        void Pan(int frame) => cameras.SafeTranslateCamera(new Vector3(0.004f, 0.002f, 0) * Near);
    }

    /// <summary>
    /// The camera moves before the frame runs, so each measured frame has a change to work on. The
    /// frame number starts again at 0 in each round of Measure.Frames.
    /// </summary>
    private void Tell(string what, Action<int> move) => Measure.Frames($"{name}: {what}", Frames, frame =>
    {
        move(frame);
        client.Program.Frame();
        Screen.DrawChanges(surface.Canvas);
    });
}
