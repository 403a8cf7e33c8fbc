/*
 * Measures how long frames of the village and the fields take while the camera moves, at two
 * window sizes. Each instance owns a headless client and a surface of matching size. Move lets the
 * game settle, then times pushes and pinches in both views; Stay compares memory, drawn frames and
 * pushing before and after an hour of game time. Both go through Tell, which runs a movement, a
 * game frame and the drawing of the changes as one measured step.
 */
using System.Numerics;
using SkiaSharp;

namespace Velmora.Tests.Benchmarks;

/// <summary>Village and fields while fingers move them, and what an hour of play leaves behind; drawn by the processor.</summary>
internal sealed class VillageViewBenchmark : IDisposable
{
    private const int Frames = 120;

    private readonly HeadlessClient client;
    private readonly SKSurface surface;
    private readonly string size;

    private VillageViewBenchmark(int scale)
    {
        client = new(drawsWorld: true, scale: scale);
        surface = SKSurface.Create(new SKImageInfo(600 * scale, 960 * scale));
        size = $"{600 * scale} × {960 * scale}";
        client.Program.FeelsTime = true;
    }

    private static ICameraService Cameras => StageServiceProvider.Get<ICameraService>();

    public static void Run()
    {
        // The published program comes compiled. Here the small window pays for the compiler, so that it doesn't count in the large one.
        using (var small = new VillageViewBenchmark(scale: 1))
        {
            small.Move();
            small.Stay();
        }
        using var large = new VillageViewBenchmark(scale: 2);
        large.Move();
    }

    public void Dispose()
    {
        client.Dispose();
        surface.Dispose();
    }

    private void Move()
    {
        var views = StageServiceProvider.Get<ISharedUIService>().MainUIStateController!;
        // Until all pictures are there.
        Pass(minutes: 1);
        // Measured once and before the other pinches, since a repetition would no longer be the
        // first.
        Tell("village: the first pinch", Pinch, rounds: 1);
        Tell("village: push", Push);
        Tell("village: pinch or wheel", Pinch);
        views.SwitchToResourcesView();
        Pass(minutes: 1);
        Tell("fields: push", Push);
        // Stay runs after Move on the same client and expects the village.
        views.SwitchToVillageView();
    }

    private void Stay()
    {
        Pass(minutes: 1);
        // Memory is read before the ten seconds are played, as the parts of a tuple are evaluated
        // from left to right.
        var (memory, drawn) = (Measure.Megabytes(), DrawnInTenSeconds());
        Pass(minutes: 60);
        Measure.Tell("village: memory after a minute and an hour", $"{memory:0}, {Measure.Megabytes():0} MB, the world included");
        Measure.Tell("village: frames drawn in ten seconds, before and after", $"{drawn}, {DrawnInTenSeconds()}");
        Tell("village: push after an hour", Push);
    }

    private void Pass(int minutes)
    {
        client.Run(seconds: 60 * minutes);
        // Draws everything, so that the DrawChanges calls after it start from a complete picture.
        Screen.Draw(surface.Canvas);
    }

    private int DrawnInTenSeconds()
    {
        var drawn = 0;
        for (var frame = 0; frame < 600; frame++)
        {
            client.Program.Frame();
            // The frame is played either way; only those that ask for drawing are counted and
            // drawn.
            if (!Screen.NeedsDrawing)
                continue;
            drawn++;
            Screen.DrawChanges(surface.Canvas);
        }

        return drawn;
    }

    /// <summary>
    /// Up for frames 0 to 29, down for 30 to 89, up for 90 to 119: 60 - 120 + 60 = 0, so the shifts
    /// of one round cancel out.
    /// </summary>
    private void Push(int frame) => Cameras.SafeTranslateCamera(new Vector3(0, frame is < Frames / 4 or >= Frames * 3 / 4 ? 2 : -2, 0));

    /// <summary>
    /// Goes from 480 at frame 0 to 240 at frame 60 and back to about 468 at frame 119.
    /// </summary>
    private void Pinch(int frame) => Cameras.SafeSetNewOrthoSize(480 / (1 + MathF.Sin(MathF.PI * frame / Frames)));

    private void Tell(string what, Action<int> move, int rounds = Measure.Rounds)
    {
        // Off only for the measured frames, so that the next Pass runs with it on again.
        client.Program.WaitsForAnswers = false;
        Measure.Frames($"{what} at {size}", Frames, frame =>
        {
            move(frame);
            client.Program.Frame();
            Screen.DrawChanges(surface.Canvas);
        }, rounds);
        client.Program.WaitsForAnswers = true;
    }
}
