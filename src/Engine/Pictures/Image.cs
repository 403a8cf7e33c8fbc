using SkiaSharp;

namespace Velmora.Engine;

public enum PictureFit
{
    /// <summary>All of it, in its own proportions.</summary>
    Contain,

    /// <summary>Fills the box in its own proportions; what stands over is cut.</summary>
    Cover,
    Stretch,

    /// <summary>Repeated from side to side, as high as the box.</summary>
    Tile,
}

/// <summary>A picture on a canvas.</summary>
public class Image : Graphic, ISized
{
    [Stored] private Picture? given;
    private Picture? found;

    /// <summary>The name of the picture, see <see cref="Velmora.Engine.Picture"/>; it is looked up when it is first shown. Empty for none.</summary>
    [Stored]
    public string Source
    {
        get;
        set
        {
            value ??= "";
            if (field == value)
                return;
            field = value;
            given = found = null;
            SizeChanged();
        }
    } = "";

    /// <summary>What is shown; set it for pictures that have no name.</summary>
    public Picture? Picture
    {
        get => given ?? (found ??= Source.Length > 0 ? Picture.Get(Source) : null);
        set
        {
            if (given == value)
                return;
            given = value;
            SizeChanged();
        }
    }

    [Stored] public PictureFit Fit { get; set => Set(ref field, value); }

    /// <summary>Cuts the corners of the box; half its size makes a disk.</summary>
    [Stored] public float Radius { get; set => Set(ref field, value); }

    /// <summary>Without colours, for what is not available.</summary>
    [Stored] public bool IsGrey { get; set => Set(ref field, value); }

    /// <summary>Left and right exchanged: arrows where the language runs from right to left.</summary>
    [Stored] public bool IsMirrored { get; set => Set(ref field, value); }

    public SKSize Measure(float widthLimit)
    {
        var size = Picture?.Size ?? default;
        return size.Width > widthLimit && Fit != PictureFit.Tile ? new(widthLimit, size.Height * widthLimit / size.Width) : size;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (Picture is not { } shown || area.Width <= 0 || area.Height <= 0)
            return;
        if (Radius > 0 || Fit is PictureFit.Cover or PictureFit.Tile)
        {
            using var corners = new SKRoundRect(area, MathF.Min(Radius, MathF.Min(area.Width, area.Height) / 2));
            canvas.ClipRoundRect(corners, antialias: true);
        }
        if (IsMirrored)
            canvas.Scale(-1, 1, area.MidX, 0);
        if (IsGrey)
        {
            using var grey = new SKPaint { ColorFilter = SKColorFilter.CreateColorMatrix(GreyMatrix) };
            canvas.SaveLayer(area, grey);
        }
        if (Fit == PictureFit.Tile)
        {
            var width = shown.Size.Width * area.Height / shown.Size.Height;
            for (var x = area.Left; x < area.Right; x += width)
                shown.Draw(canvas, SKRect.Create(x, area.Top, width, area.Height), Color);
        }
        else
            shown.Draw(canvas, Place(shown.Size, area), Color);
        if (IsGrey)
            canvas.Restore();
    }

    private static readonly float[] GreyMatrix =
    [
        0.30f, 0.59f, 0.11f, 0, 0,
        0.30f, 0.59f, 0.11f, 0, 0,
        0.30f, 0.59f, 0.11f, 0, 0,
        0, 0, 0, 1, 0,
    ];

    private SKRect Place(SKSize size, SKRect area)
    {
        if (Fit == PictureFit.Stretch || size.Width <= 0 || size.Height <= 0)
            return area;
        var (across, up) = (area.Width / size.Width, area.Height / size.Height);
        var scale = Fit == PictureFit.Cover ? MathF.Max(across, up) : MathF.Min(across, up);
        var (width, height) = (size.Width * scale, size.Height * scale);
        return SKRect.Create(area.MidX - width / 2, area.MidY - height / 2, width, height);
    }
}
