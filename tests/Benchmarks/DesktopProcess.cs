using System.Diagnostics;
using System.IO;

namespace Velmora.Tests.Benchmarks;

/// <summary>The real program in its window, with a data folder of its own.</summary>
internal sealed class DesktopProcess : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory("velmora").FullName;

    /// <summary>With the game, or with one screen.</summary>
    public DesktopProcess(double seconds, string? screen = null)
    {
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Velmora.Desktop")) { RedirectStandardError = true };
        string[] arguments = ["--data", data, "--seconds", FormattableString.Invariant($"{seconds}")];
        foreach (var argument in screen is null ? arguments : [.. arguments, "--screen", screen])
            start.ArgumentList.Add(argument);
        Process = Process.Start(start)!;
    }

    public Process Process { get; }

    /// <summary>Until the program says that the player sees something.</summary>
    public void WaitForPicture() => WaitFor("first picture");

    /// <summary>Until a line of its log says so.</summary>
    public void WaitFor(string text)
    {
        while (Process.StandardError.ReadLine() is { } line)
        {
            if (line.Contains(text, StringComparison.Ordinal))
                return;
            if (!line.StartsWith("Info", StringComparison.Ordinal))
                Console.Error.WriteLine(line);
        }
        throw new InvalidOperationException("The program showed nothing. It needs a display: xvfb-run gives it one.");
    }

    public void Dispose()
    {
        Process.WaitForExit();
        Process.Dispose();
        Directory.Delete(data, recursive: true);
    }
}
