using System.Globalization;
using System.IO;
using System.Reflection;

namespace Velmora.Screens.Shell;

/// <summary>What the game needs to know before it starts.</summary>
public sealed record GameSetup
{
    /// <summary>Where the list of game worlds is.</summary>
    public required Uri WorldList { get; init; }

    /// <summary>Settled when the worlds can be asked; for one that starts together with the game.</summary>
    public Promise WorldsAreUp { get; init; } = Promise.Resolved();

    /// <summary>Testers see what players don't: a menu of their own, worlds that are not open yet.</summary>
    public bool IsForTesters { get; init; }

    /// <summary>Where whoever runs the game keeps settings for all players, such as "player_survey", the address of a survey.</summary>
    public Uri? Settings { get; init; }

    /// <summary>How this build was made, as JSON.</summary>
    public string BuildSettings
    {
        get => field ?? $$"""{ "isDevelopBuild": {{(IsForTesters ? "true" : "false")}}, "buildVersion": "{{BuildNumber}}", "deviceLogsDisabled": false }""";
        init;
    }

    /// <summary>Whether it runs from the folder that players get: nobody changes its views there.</summary>
    public static bool IsPublished => AppContext.TryGetSwitch("Velmora.IsPublished", out var isSet) && isSet;

    /// <summary>
    /// What a world's rules are kept under must change with each update. In the folder for players it is the commit, which copies keep.
    /// Developers make many builds of one: there it is when the newest part of the program was built.
    /// </summary>
    private static string BuildNumber { get; } =
        IsPublished && typeof(GameSetup).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion.Split('+') is [_, { Length: >= 8 } commit]
            ? commit[..8]
            : Directory.EnumerateFiles(AppContext.BaseDirectory, "Velmora.*.dll")
                .Select(File.GetLastWriteTimeUtc)
                .DefaultIfEmpty(DateTime.UnixEpoch)
                .Max()
                .ToString("yyMMddHHmm", CultureInfo.InvariantCulture);
}
