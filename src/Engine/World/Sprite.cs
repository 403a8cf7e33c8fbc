using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>A picture in the world.</summary>
public sealed class Sprite : WorldGraphic
{
    private Picture? picture;

    /// <summary>The name of the picture; empty for none.</summary>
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
            picture = null;
            Changed();
        }
    } = "";

    /// <summary>For pictures that have no name.</summary>
    [Stored]
    public Picture? Picture
    {
        get => picture ??= Source.Length > 0 ? Picture.Get(Source) : null;
        set
        {
            if (ReferenceEquals(picture, value))
                return;
            Source = value?.Name ?? "";
            picture = value;
            Changed();
        }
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

    protected internal override void Draw(SKCanvas canvas, SKRect area) => Picture?.Draw(canvas, area, Color);
}
