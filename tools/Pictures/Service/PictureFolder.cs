using System.IO;
using System.Security.Cryptography;
using System.Text;
using Velmora.Engine;

namespace Velmora.Pictures;

/// <summary>Finished pictures as files. Each version of the recipes has its own folder; those of older ones are thrown away.</summary>
internal sealed class PictureFolder
{
    private readonly string place;

    public PictureFolder(string folder)
    {
        // Changes with every change of this assembly, and only then.
        var version = typeof(PictureFolder).Module.ModuleVersionId.ToString("N");
        place = Path.Combine(folder, version);
        try
        {
            Directory.CreateDirectory(place);
            foreach (var old in Directory.GetDirectories(folder).Where(old => old != place && Directory.GetLastWriteTimeUtc(old) < Clock.UtcNow.AddDays(-1)))
                Directory.Delete(old, recursive: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Pictures cannot be kept in {folder}: {exception.Message}");
        }
    }

    public SKImage? Find(string name, int width)
    {
        var file = FileOf(name, width);
        if (!File.Exists(file) || SKBitmap.Decode(file) is not { } bitmap)
            return null;
        bitmap.SetImmutable();
        return SKImage.FromBitmap(bitmap);
    }

    /// <summary>A folder that is full or cannot be written costs time at the next start, and nothing else.</summary>
    public void Keep(string name, int width, SKBitmap picture)
    {
        var file = FileOf(name, width);
        var draft = $"{file}.{Environment.CurrentManagedThreadId}.new";
        try
        {
            using (var stream = File.Create(draft))
                picture.Encode(stream, SKEncodedImageFormat.Png, 100);
            File.Move(draft, file, overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Picture \"{name}\" cannot be kept: {exception.Message}");
        }
    }

    private string FileOf(string name, int width) =>
        Path.Combine(place, Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{name} {width}")))[..32] + ".png");
}
