using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// Something that can be drawn at any size, found by its name: a file of the folder "pictures" without its ending
/// ("buildings/1019"), "symbols/wheat" of the symbol package, a line glyph ("glyphs/close") or a flat sign ("signs/wood").
/// </summary>
public abstract class Picture
{
    private static readonly Dictionary<string, Picture?> Known = [];
    private static readonly List<Func<string, Picture?>> Sources = [FindFile, ShapeFiles.Find, Symbols.Find];
    private static readonly int OwnSources = Sources.Count;
    private static readonly HashSet<string> Missed = [];

    public string Name { get; internal set; } = "";

    /// <summary>In canvas units.</summary>
    public abstract SKSize Size { get; }

    /// <summary>The point that stands on the place where it is put in the world, from 0 to 1 and y up.</summary>
    public virtual Vector2 Pivot => new(0.5f);

    /// <summary>It is one colour and takes that of whoever shows it; others are multiplied with it.</summary>
    public virtual bool IsTinted => false;

    /// <summary>The picture of this name. A missing one is logged once and shows as a crossed frame.</summary>
    public static Picture Get(string name)
    {
        if (Find(name) is { } picture)
            return picture;
        if (Missed.Add(name))
            Log.Error($"There is no picture \"{name}\".");
        return MissingPicture.Instance;
    }

    /// <summary>The picture of this name, or null where none is normal.</summary>
    public static Picture? Find(string name)
    {
        if (Known.TryGetValue(name, out var picture))
            return picture;
        foreach (var source in Sources)
        {
            try
            {
                picture = source(name);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, $"Picture \"{name}\"");
            }
            if (picture is null)
                continue;
            picture.Name = name;
            break;
        }
        return Known[name] = picture;
    }

    /// <summary>Adds a place to look for names that no file has, such as numbered tables.</summary>
    public static void AddSource(Func<string, Picture?> source)
    {
        Sources.Add(source);
        Known.Clear();
    }

    /// <summary>A picture that came as bytes, PNG or JPEG; null if they are none.</summary>
    public static Picture? FromBytes(byte[] bytes) => SKImage.FromEncodedData(bytes) is { } image ? new BitmapPicture(image) : null;

    /// <summary>It will be shown soon, in its natural size: whatever takes time begins now.</summary>
    public virtual void Prepare()
    {
    }

    /// <summary>Draws the picture as it is kept for this size; only the first time costs more than a copy.</summary>
    public virtual void Draw(SKCanvas canvas, SKRect target, SKColor color)
    {
        if (target.Width <= 0 || target.Height <= 0)
            return;
        // The stand-in must catch the eye, whatever colour the real picture would have had.
        if (this is MissingPicture)
            color = SKColors.White;
        // Colours are no part of what is kept, so a sign that fades from one to another costs nothing more.
        var image = Baked.Get(this, target.Size, static (canvas, size, picture) => picture.Paint(canvas, SKRect.Create(size), SKColors.White), IsTinted);
        if (!IsTinted)
        {
            Baked.Draw(canvas, image, target.Location, Tint.Brush(color));
            return;
        }
        // A stencil takes its colour from the paint.
        using var paint = new SKPaint { Color = color };
        Baked.Draw(canvas, image, target.Location, paint);
    }

    /// <summary>Draws every line anew, for one-time use and for tools.</summary>
    public abstract void Paint(SKCanvas canvas, SKRect target, SKColor color);

    internal static void Clear()
    {
        Sources.RemoveRange(OwnSources, Sources.Count - OwnSources);
        Known.Clear();
        Missed.Clear();
        Baked.Clear();
    }

    private static Picture? FindFile(string name)
    {
        if (Assets.Find($"pictures/{name}.svg") is { } vector)
            return new SvgPicture(vector);
        return Assets.Find($"pictures/{name}.png") is { } bitmap && SKImage.FromEncodedData(bitmap) is { } image ? new BitmapPicture(image) : null;
    }
}
