using System.Diagnostics;
using System.IO;

namespace Velmora.Tests.Benchmarks;

/// <summary>The published program in its window, with a data folder of its own unless it is given one.</summary>
internal sealed class DesktopProcess : IDisposable
{
    private readonly string? ownData;

    /// <summary>With the game, or with one screen.</summary>
    public DesktopProcess(double seconds, string? screen = null, string? data = null)
    {
        ownData = data is null ? Directory.CreateTempSubdirectory("velmora").FullName : null;
        var start = new ProcessStartInfo(Path) { RedirectStandardError = true };
        string[] arguments = ["--data", data ?? ownData!, "--seconds", FormattableString.Invariant($"{seconds}")];
        foreach (var argument in screen is null ? arguments : [.. arguments, "--screen", screen])
            start.ArgumentList.Add(argument);
        Process = Process.Start(start)!;
    }

    /// <summary>Where <c>dotnet publish</c> puts it.</summary>
    public static string Path { get; } = FindProgram();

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
        throw new InvalidOperationException($"The program ended and never said \"{text}\". It needs a display: xvfb-run gives it one.");
    }

    public void Dispose()
    {
        Process.WaitForExit();
        Process.Dispose();
        if (ownData is not null)
            Directory.Delete(ownData, recursive: true);
    }

    private static string FindProgram()
    {
        for (var place = new DirectoryInfo(AppContext.BaseDirectory); place is not null; place = place.Parent)
        {
            var program = System.IO.Path.Combine(place.FullName, "out", "velmora", "Velmora");
            if (File.Exists(program))
                return program;
        }
        throw new InvalidOperationException("The program is not published yet: dotnet publish src/Desktop");
    }
}
