/*
 * Encodes a picture as PNG in memory, then writes it to disk, replacing any file already there.
 */
using System.IO;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Pictures of screens, as PNG.</summary>
internal static class PictureFile
{
    public static void Save(SKImage picture, string path)
    {
        // A bare "a.png" names no folder, which CreateDirectory would reject; its full path yields
        // the current one.
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(path);
        data.SaveTo(file);
    }
}
