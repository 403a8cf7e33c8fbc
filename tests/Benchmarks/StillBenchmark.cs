/*
 * Measures what an idle screen costs, in two ways. First it drives the program in this process
 * with a clock turned by hand and separates frames that drew from those that did not; then it
 * starts the real window as a process of its own and reads its processor time.
 */
using Task = System.Threading.Tasks.Task;

namespace Velmora.Tests.Benchmarks;

/// <summary>A screen on which nothing happens but the clock in its head.</summary>
internal static class StillBenchmark
{
    // The run-time goes on compiling for a while.
    private const int Warming = 20;
    private const int Seconds = 5;

    public static void Run()
    {
        using (var program = new OpenProgram(EngineScreen.Build))
        {
            var (drawn, still, allocated) = (0, 0, 0L);
            // Each frame turns the clock by a sixtieth of a second, so 600 make the ten seconds
            // named below.
            for (var i = 0; i < 600; i++)
            {
                var before = GC.GetAllocatedBytesForCurrentThread();
                if (program.Frame())
                    drawn++;
                else
                {
                    still++;
                    allocated += GC.GetAllocatedBytesForCurrentThread() - before;
                }
            }
            Measure.Tell("still: memory allocated by a frame without a change", $"{allocated / (double)still:0.0} bytes");
            Measure.Tell("still: a frame without a change", $"{Measure.Milliseconds(50, () => program.Frame()) * 1000:0} µs");
            Measure.Tell("still: frames drawn in ten seconds", $"{drawn}");
        }
        // Long enough for warming up and five rounds: 20 + 5 × 5 + 2 = 47 seconds.
        using var window = new DesktopProcess(Warming + 5 * Seconds + 2, "engine");
        window.WaitForPicture();
        Task.Delay(TimeSpan.FromSeconds(Warming)).Wait();
        var share = Measure.Median(() =>
        {
            // Process keeps the figures it has read until Refresh, so without it the difference
            // would be zero.
            window.Process.Refresh();
            var before = window.Process.TotalProcessorTime;
            Task.Delay(TimeSpan.FromSeconds(Seconds)).Wait();
            window.Process.Refresh();
            return (window.Process.TotalProcessorTime - before).TotalSeconds / Seconds;
        });
        Measure.Tell("still: processor time of the window", $"{share * 100:0.0} % of a core");
    }
}
