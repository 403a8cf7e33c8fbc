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

    /// <summary>Fills the box; <see cref="Image.Borders"/> keep their size.</summary>
    Sliced,
}

/// <summary>A picture on a canvas.</summary>
public class Image : Graphic, ISized, IHasMaterial
{
    private readonly PictureChoice choice = new();

    /// <summary>The name of the picture, see <see cref="Velmora.Engine.Picture"/>; it is looked up when it is first shown. Empty for none.</summary>
    [Stored]
    public string Source
    {
        get => choice.Source;
        set
        {
            if (choice.Choose(value))
                SizeChanged();
        }
    }

    /// <summary>What is shown; set it for pictures that have no name.</summary>
    public Picture? Picture
    {
        get => choice.Shown;
        set
        {
            if (choice.Choose(value))
                SizeChanged();
        }
    }

    [Stored] public PictureFit Fit { get; set => Set(ref field, value); }

    /// <summary>Cuts the corners of the box; half its size makes a disk.</summary>
    [Stored] public float Radius { get; set => Set(ref field, value); }

    /// <summary>Of a picture that is <see cref="PictureFit.Sliced"/>.</summary>
    [Stored] public Borders Borders { get; set => Set(ref field, value); }

    /// <summary>How it is drawn; none for as it is.</summary>
    [Stored] public Material? Material { get; set => Set(ref field, value); }

    /// <summary>Nothing here calls it: copies of a node take it over with all that is <see cref="StoredAttribute"/>, for a picture that no name leads to.</summary>
    [Stored]
    private Picture? Unnamed
    {
        get => choice.Given;
        set => Picture = value;
    }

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
        if (Material is not null)
            canvas.SaveLayer(area, Material.Layer);
        if (Fit == PictureFit.Tile)
        {
            var width = shown.Size.Width * area.Height / shown.Size.Height;
            for (var x = area.Left; x < area.Right; x += width)
                shown.Draw(canvas, SKRect.Create(x, area.Top, width, area.Height), Color);
        }
        else if (Fit == PictureFit.Sliced)
            Borders.Draw(canvas, shown, area, Color);
        else
            shown.Draw(canvas, Place(shown.Size, area), Color);
        if (Material is not null)
            canvas.Restore();
    }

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
