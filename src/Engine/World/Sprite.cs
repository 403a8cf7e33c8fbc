using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>A picture in the world.</summary>
public sealed class Sprite : WorldGraphic
{
    [Stored] private Picture? given;
    private Picture? found;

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
            given = found = null;
            Changed();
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
