using System.Diagnostics;
using System.IO;

namespace Velmora.Tests.Benchmarks;

/// <summary>
/// Not a measurement: plays the game and notes which methods it uses. Those, and nothing else, are compiled when the program is published,
/// so that it is small and starts without a compiler. What the notes miss is compiled while the player waits.
/// </summary>
internal static class MethodRecording
{
    /// <summary>Without it, .NET's own methods come compiled, and nobody hears of them.</summary>
    private const string Setting = "DOTNET_ReadyToRun";

    public static void Run()
    {
        if (Environment.GetEnvironmentVariable(Setting) != "0")
        {
            var certificate = Path.GetTempFileName();
            using var server = new SafeServer(certificate);
            using var again = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, "methods")
            {
                Environment = { [Setting] = "0", [EarlyMethods.Setting] = "3", [SafeServer.Setting] = server.Address, ["SSL_CERT_FILE"] = certificate },
            })!;
            again.WaitForExit();
            File.Delete(certificate);
            return;
        }
        using var recorder = new MethodRecorder();
        // As in the program.
        Log.Output = Log.ErrorOutput;
        // The worlds of this device need no safe line, those of others do.
        SafeServer.Ask(new(Environment.GetEnvironmentVariable(SafeServer.Setting)!));
        var folder = Directory.CreateTempSubdirectory("velmora").FullName;
        StartBenchmark.StayLoggedIn(folder);
        Desktop.Program.Main(["--data", folder, "--seconds", "40"]);
        // This time the world and the player's settings are there.
        Desktop.Program.Main(["--data", folder, "--seconds", "15"]);
        Desktop.Program.Main(["--gallery", folder]);
        Directory.Delete(folder, recursive: true);
        UsedMethodsFile.Write([.. recorder.Stop().Union(OwnMethods.Find()).Union(EarlyMethods.Find())], FindFile());
    }

    private static string FindFile()
    {
        for (var place = new DirectoryInfo(AppContext.BaseDirectory); place is not null; place = place.Parent)
        {
            var file = Path.Combine(place.FullName, "src", "Desktop", "UsedMethods.mibc");
            if (Directory.Exists(Path.GetDirectoryName(file)))
                return file;
        }
        throw new DirectoryNotFoundException("The sources are not above this program.");
    }
}
