using System.IO;
using System.Runtime.InteropServices;
using Velmora.Engine;

namespace Velmora.Pictures;

/// <summary>Finished pictures as files, each in one or more widths.</summary>
internal sealed class PictureFolder(string place)
{
    private const double DaysKept = 60;

    /// <summary>What covers its whole frame is large, and opens many times faster from a JPEG.</summary>
    private const string Opaque = ".jpg";
    private const string Clear = ".png";

    private static readonly SKJpegEncoderOptions Finest = new(95, SKJpegEncoderDownsample.Downsample444, SKJpegEncoderAlphaOption.Ignore);

    private static readonly SKSamplingOptions Shrinking = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    /// <summary>Files live by the clock of the machine, whatever clock the game is given.</summary>
    private static DateTime Now => TimeProvider.System.GetUtcNow().UtcDateTime;

    /// <summary>The picture in this width, shrunk if there is only a larger one.</summary>
    public SKImage? Find(string key, int width)
    {
        for (var size = width; size <= Sizes.Largest; size = Sizes.Next(size))
        {
            if (Read(key, size, width) is not { } bitmap)
                continue;
            if (bitmap.Width == width)
                return ToImage(bitmap);
            using (bitmap)
                return ToImage(bitmap.Resize(new SKSizeI(width, (int)MathF.Round(bitmap.Height * width / (float)bitmap.Width)), Shrinking));
        }
        return null;
    }

    /// <summary>The largest one below this width: better than nothing.</summary>
    public SKImage? FindSmaller(string key, int width)
    {
        while ((width = Sizes.Before(width)) > 0)
        {
            if (Read(key, width, width) is { } bitmap)
                return ToImage(bitmap);
        }
        return null;
    }

    /// <summary>A folder that is full or cannot be written costs time when the picture is needed again, and nothing else.</summary>
    public void Keep(string key, int width, SKBitmap picture)
    {
        var isOpaque = CoversAll(picture);
        var file = PlaceOf(key, width) + (isOpaque ? Opaque : Clear);
        var draft = $"{file}.{Environment.ProcessId}-{Environment.CurrentManagedThreadId}.new";
        // In memory first: an exception of a full disk would not get past Skia, and ends the program.
        using var encoded = (isOpaque ? picture.PeekPixels()!.Encode(Finest) : picture.Encode(SKEncodedImageFormat.Png, 100))!;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            using (var stream = File.Create(draft))
                stream.Write(encoded.AsSpan());
            File.Move(draft, file, overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"A picture cannot be kept: {exception.Message}");
            ThrowAway(draft);
        }
    }

    /// <summary>Half a picture helps nobody, and takes the last room that is free.</summary>
    private static void ThrowAway(string draft)
    {
        try
        {
            File.Delete(draft);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Half a picture stays: {exception.Message}");
        }
    }

    /// <summary>Throws away what nobody has looked at for long.</summary>
    public void Tidy()
    {
        try
        {
            foreach (var file in Directory.Exists(place) ? Directory.EnumerateFiles(place) : [])
            {
                if (File.GetLastWriteTimeUtc(file) < Now.AddDays(-DaysKept))
                    File.Delete(file);
            }
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Old pictures cannot be thrown away: {exception.Message}");
        }
    }

    /// <summary>The file with this picture in just this width, if there is one.</summary>
    public string? FileOf(string key, int width) => new[] { Opaque, Clear }.Select(ending => PlaceOf(key, width) + ending).FirstOrDefault(File.Exists);

    /// <summary>Takes over a finished file.</summary>
    public void Keep(string key, int width, string file)
    {
        var copy = PlaceOf(key, width) + Path.GetExtension(file);
        Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
        File.Copy(file, copy);
        // A build passes over what is older than its last copy, and this picture may have been drawn long before.
        File.SetLastWriteTimeUtc(copy, Now);
    }

    private string PlaceOf(string key, int width) => Path.Combine(place, $"{key}.{width}");

    /// <summary>Opens a file, in a smaller size if that is quicker; never smaller than wanted.</summary>
    private SKBitmap? Read(string key, int width, int wanted)
    {
        if (FileOf(key, width) is not { } file)
            return null;
        using var codec = SKCodec.Create(file);
        if (codec is null)
            return null;
        var half = codec.GetScaledDimensions(0.5f);
        var size = half.Width >= wanted ? half : codec.Info.Size;
        var bitmap = new SKBitmap(new(size.Width, size.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        if (codec.GetPixels(bitmap.Info, bitmap.GetPixels()) != SKCodecResult.Success)
        {
            // Cut off, by a full disk or a power cut: the rest would stay empty for good.
            bitmap.Dispose();
            return null;
        }
        try
        {
            // So that it is not taken for an old one.
            if (File.GetLastWriteTimeUtc(file) < Now.AddDays(-1))
                File.SetLastWriteTimeUtc(file, Now);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // Beside the program there may be nothing to write.
        }
        return bitmap;
    }

    private static bool CoversAll(SKBitmap picture)
    {
        const int alphaBits = 24;
        foreach (var pixel in MemoryMarshal.Cast<byte, uint>(picture.GetPixelSpan()))
        {
            if (pixel >> alphaBits < byte.MaxValue)
                return false;
        }
        return true;
    }

    /// <summary>Takes over the pixels.</summary>
    public static SKImage ToImage(SKBitmap bitmap)
    {
        using var emptied = bitmap;
        bitmap.SetImmutable();
        return SKImage.FromBitmap(bitmap);
    }
}
