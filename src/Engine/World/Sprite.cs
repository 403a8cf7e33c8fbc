using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>A picture in the world.</summary>
public sealed class Sprite : WorldGraphic, IHasMaterial
{
    private readonly PictureChoice choice = new();

    /// <summary>The name of the picture; empty for none.</summary>
    [Stored]
    public string Source
    {
        get => choice.Source;
        set
        {
            if (choice.Choose(value))
                Changed();
        }
    }

    /// <summary>What is shown; set it for pictures that have no name.</summary>
    public Picture? Picture
    {
        get => choice.Shown;
        set
        {
            if (choice.Choose(value))
                Changed();
        }
    }

    /// <summary>How it is drawn; none for as it is.</summary>
    [Stored] public Material? Material { get; set => Set(ref field, value); }

    /// <summary>These edges keep their size, in the picture's own units, whatever the size of the whole.</summary>
    [Stored] public Borders? Borders { get; set => Set(ref field, value); }

    /// <summary>Nothing here calls it: copies of a node take it over with all that is <see cref="StoredAttribute"/>, for a picture that no name leads to.</summary>
    [Stored]
    private Picture? Unnamed
    {
        get => choice.Given;
        set => Picture = value;
    }

    /// <summary>In units of its node. What is 0 follows from the picture's proportions; if both are, one canvas unit of it is one here.</summary>
    [Stored] public Vector2 Size { get; set => Set(ref field, value); }

    public override Vector2 Extent
    {
        get
        {
            if ((Size.X > 0 && Size.Y > 0) || Picture is not { } shown)
                return Size;
            var own = new Vector2(shown.Size.Width, shown.Size.Height);
            return own * (Size.X > 0 ? Size.X / own.X : Size.Y > 0 ? Size.Y / own.Y : 1);
        }
    }

    protected internal override void Draw(SKCanvas canvas, SKRect area)
    {
        if (Picture is not { } shown)
            return;
        if (Material is not null)
            canvas.SaveLayer(area, Material.Layer);
        if (Borders is { } borders)
        {
            // The area is as large as it appears; the borders are meant in units of the world.
            var scale = area.Width / Extent.X;
            canvas.Save();
            canvas.Translate(area.Left, area.Top);
            canvas.Scale(scale);
            borders.Draw(canvas, shown, SKRect.Create(Extent.X, Extent.Y), Color);
            canvas.Restore();
        }
        else
            shown.Draw(canvas, area, Color);
        if (Material is not null)
            canvas.Restore();
    }
}
