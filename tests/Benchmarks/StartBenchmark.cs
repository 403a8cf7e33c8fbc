using System.Diagnostics;
using System.IO;
using DODezade.MainUI;
using Velmora.Game.Session;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;

namespace Velmora.Tests.Benchmarks;

/// <summary>The way of the published program from the start of its process to the village, for a player who stayed logged in.</summary>
internal static class StartBenchmark
{
    private const int Rounds = 5;

    /// <summary>What is reached, and the line of the log that says so.</summary>
    private static readonly (string Name, string Line)[] Steps =
    [
        ("the first picture", "first picture"),
        ("the login", "last tokens were good"),
        ("the data of player and villages", "Loading main scene:"),
        ("the village, ready to be touched", "The player sees the main scene"),
    ];

    public static void Run()
    {
        var data = Directory.CreateTempSubdirectory("velmora").FullName;
        StayLoggedIn(data);
        // Logs in, and keeps what later starts find.
        Walk(data);

        var rounds = Enumerable.Range(0, Rounds).Select(_ => Walk(data)).ToArray();
        Measure.Tell("start: a process that only says what is wrong", $"{Measure.Median(Refuse):0.00} s");
        for (var step = 0; step < Steps.Length; step++)
            Measure.Tell($"start: {Steps[step].Name}", $"{rounds.Select(round => round[step]).Order().ElementAt(Rounds / 2):0.00} s");
        Directory.Delete(data, recursive: true);
    }

    /// <summary>As after a login whose session has run out: name and password are still known. The tour was on the first day.</summary>
    public static void StayLoggedIn(string data)
    {
        using (var world = WorldServer.Start(new() { File = Path.Combine(data, "world.json") }))
            world.With(static it => it.State.IsUntouched = false);
        using var worlds = new DeviceWorlds(data, new());
        using var host = new Host(new MachineTime(), data);
        (StoredSession.StaysLoggedIn, StoredSession.Address, StoredSession.WorldName) = (true, "127.0.0.1:8470", new WorldSettings().Name);
        (StoredSession.WorldId, StoredSession.Cookie) = (worlds.LastPlayed, "old");
        TutorialOnRailsController.IsDone = true;
    }

    private static double[] Walk(string data)
    {
        var start = Stopwatch.GetTimestamp();
        using var program = new DesktopProcess(seconds: 3, data: data);
        return [.. Steps.Select(step =>
        {
            program.WaitFor(step.Line);
            return Stopwatch.GetElapsedTime(start).TotalSeconds;
        })];
    }

    private static double Refuse()
    {
        var start = Stopwatch.GetTimestamp();
        using var program = Process.Start(new ProcessStartInfo(DesktopProcess.Path, "--wrong") { RedirectStandardError = true })!;
        program.WaitForExit();
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }
}
