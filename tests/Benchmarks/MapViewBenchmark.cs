using System.Diagnostics;
using System.Numerics;
using DODezade.Generated.GraphQL;
using DODezade.Interfaces.Services;
using DODezade.Services;
using SkiaSharp;
using Velmora.Desktop;
using Velmora.Engine;

namespace Velmora.Tests.Benchmarks;

/// <summary>The map while fingers move it, drawn by the processor at 600 × 960.</summary>
internal static class MapViewBenchmark
{
    private const int Frames = 240;

    public static void Run()
    {
        Log.Output = null;
        using var client = new HeadlessClient(drawsWorld: true);
        var village = OwnVillage.GetCurrent()!;
        StageServiceProvider.Get<ISceneService>().SwitchToMapView(village.x, village.y);
        client.Run(seconds: 2);
        var cameras = StageServiceProvider.Get<ICameraService>();
        using var surface = SKSurface.Create(new SKImageInfo(600, 960));

        // By the clock of the machine the map gives up what would make a frame late.
        Clock.Use(new SameDay(Clock.Now));
        foreach (var size in (ReadOnlySpan<float>)[8.4f, 20, 50])
        {
            cameras.SafeSetNewOrthoSize(size);
            // Until all pictures are there.
            for (var i = 0; i < 12; i++)
                client.Program.Picture().Dispose();
            Tell($"pan with {2 * size * 0.625f:0} cells side by side", _ => cameras.SafeTranslateCamera(new Vector3(0.004f, 0.002f, 0) * size));
        }

        cameras.SafeSetNewOrthoSize(8.4f);
        Tell("pinch or wheel from 10 to 62 cells and back", frame => cameras.SafeSetNewOrthoSize(8.4f * MathF.Pow(6, 1 - MathF.Abs((2f * frame / Frames) - 1))));

        void Tell(string what, Action<int> move)
        {
            var rounds = Enumerable.Range(0, 5).Select(_ => Measure(move)).OrderBy(static round => round.Usual).ToArray();
            Benchmarks.Measure.Tell($"map: {what}", $"{rounds[2].Usual:0.0} ms a frame, slowest of a hundred {rounds[2].Slow:0.0} ms");
        }

        (double Usual, double Slow) Measure(Action<int> move)
        {
            var times = new List<double>();
            for (var frame = 0; frame < Frames; frame++)
            {
                var start = Stopwatch.GetTimestamp();
                move(frame);
                client.Program.Frame();
                Screen.DrawChanges(surface.Canvas);
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }

            times.Sort();
            return (times[Frames / 2], times[Frames * 99 / 100]);
        }
    }

    /// <summary>Runs on, but the world's date stands, or the session would end.</summary>
    private sealed class SameDay(DateTimeOffset now) : ITimeSource
    {
        public double Seconds => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

        public DateTimeOffset Now => now;
    }
}
