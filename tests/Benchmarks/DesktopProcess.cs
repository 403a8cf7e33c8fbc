using System.Diagnostics;
using System.IO;

namespace Velmora.Tests.Benchmarks;

/// <summary>The real program in its window, with a data folder of its own.</summary>
internal sealed class DesktopProcess : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory("velmora").FullName;

    public DesktopProcess(double seconds)
    {
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Velmora.Desktop")) { RedirectStandardError = true };
        foreach (var argument in (string[])["--data", data, "--seconds", FormattableString.Invariant($"{seconds}")])
            start.ArgumentList.Add(argument);
        Process = Process.Start(start)!;
    }

    public Process Process { get; }

    /// <summary>Until the program says that the player sees something.</summary>
    public void WaitForPicture()
    {
        while (Process.StandardError.ReadLine() is { } line)
        {
            if (line.Contains("first picture", StringComparison.Ordinal))
                return;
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
