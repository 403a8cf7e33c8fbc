using System.IO;
using Velmora.Engine;

namespace Velmora.Pictures;

/// <summary>
/// Gives the client the pictures of all that exists in the game's world, by name. They are drawn by workers when they are first
/// shown and kept as files.
/// </summary>
public static class GamePictures
{
    /// <summary>To be called after the host has started; everything ends with it.</summary>
    /// <param name="areDrawn">False for tests that only care that each name leads somewhere: the pictures stay empty, and nobody waits for them.</param>
    /// <param name="folder">Where finished pictures are kept instead of <see cref="UserFolder"/>.</param>
    public static void Install(bool areDrawn = true, string? folder = null)
    {
        var baker = areDrawn ? new Baker(new(folder ?? UserFolder)) : null;
        Stage.Ended += End;
        Shown.Clear();
        Picture.AddSource(Make);

        Picture? Make(string name)
        {
            if (Catalogue.Find(name) is not { } recipe)
                return null;
            Shown.Add(name);
            return new BakedPicture(name, recipe, baker);
        }

        void End()
        {
            Stage.Ended -= End;
            baker?.Stop();
        }
    }

    /// <summary>What somebody wanted to show since the start.</summary>
    public static HashSet<string> Shown { get; } = [];

    /// <summary>One for everything that the user runs: a game, a copy of the sources, a test. What one has drawn is there for all.</summary>
    public static string UserFolder { get; } = Path.Combine(CacheFolder, "velmora", "pictures");

    private static string CacheFolder
    {
        get
        {
            if (OperatingSystem.IsWindows())
                return Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData);
            var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile, Environment.SpecialFolderOption.DoNotVerify);
            if (OperatingSystem.IsMacOS())
                return Path.Combine(home, "Library", "Caches");
            return Environment.GetEnvironmentVariable("XDG_CACHE_HOME") is { Length: > 0 } chosen ? chosen : Path.Combine(home, ".cache");
        }
    }
}
