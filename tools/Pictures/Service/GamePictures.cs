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
    /// <param name="folder">Where finished pictures are kept; null keeps none.</param>
    /// <param name="areDrawn">False for tests that only care that each name leads somewhere: the pictures stay empty, and nobody waits for them.</param>
    public static void Install(string? folder, bool areDrawn = true)
    {
        var baker = areDrawn ? new Baker(folder is null ? null : new PictureFolder(folder)) : null;
        Stage.Ended += End;
        Picture.AddSource(name => Catalogue.Find(name) is { } recipe ? new BakedPicture(name, recipe, baker) : null);

        void End()
        {
            Stage.Ended -= End;
            baker?.Stop();
        }
    }

    /// <summary>For pictures of screens, whose data folder is empty each time.</summary>
    public static string SharedFolder => Path.Combine(Path.GetTempPath(), "velmora-pictures");
}
