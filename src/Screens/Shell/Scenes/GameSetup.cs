using System.Globalization;
using System.IO;

namespace Velmora.Screens.Shell;

/// <summary>What the game needs to know before it starts.</summary>
public sealed record GameSetup
{
    /// <summary>Where the list of game worlds is.</summary>
    public required Uri WorldList { get; init; }

    /// <summary>Settled when the worlds can be asked; for one that starts together with the game.</summary>
    public Promise WorldsAreUp { get; init; } = Promise.Resolved();

    /// <summary>How this build was made, as JSON.</summary>
    public string BuildSettings { get; init; } = $$"""{ "isDevelopBuild": false, "buildVersion": "{{BuildNumber}}", "deviceLogsDisabled": false }""";

    /// <summary>When the newest part of the program was built. What a world's rules are kept under must change with each update.</summary>
    private static string BuildNumber { get; } = Directory.EnumerateFiles(AppContext.BaseDirectory, "Velmora.*.dll")
        .Select(File.GetLastWriteTimeUtc)
        .DefaultIfEmpty(DateTime.UnixEpoch)
        .Max()
        .ToString("yyMMddHHmm", CultureInfo.InvariantCulture);
}
