using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// A picture that is made beside the game and may come later than it is first shown.
/// Whoever showed it is drawn again by itself when it is there; it then fades in.
/// </summary>
public abstract class LatePicture : Picture
{
    private const float FadeSeconds = 0.2f;

    /// <summary>In a <see cref="Look"/>, instead of a number of pixels: no better one will come.</summary>
    private const int Final = 0;

    /// <summary>Larger ones are drawn from the picture itself: keeping them for each size takes longer than it saves, and much room.</summary>
    private const int MostKept = 1 << 18;

    private readonly HashSet<Behaviour> viewers = [];
    private Look? final;
    private SKImage? large;
    private bool isAwaited, wasSeen;
    private float presence = 1;

    /// <summary>Counts up whenever one is shown before it is ready.</summary>
    internal static int Misses { get; set; }

    /// <summary>The graphic that is being drawn at the moment.</summary>
    internal static Behaviour? Viewer { get; set; }

    /// <summary>Somebody has seen it already; until then whoever shows it can keep what was there before.</summary>
    public bool WasSeen => wasSeen;

    /// <summary>What stands there until the picture comes: one that is at hand, or null.</summary>
    public virtual Picture? StandIn => null;

    public override void Prepare() => Find((int)MathF.Ceiling(Size.Width * Screen.Scale), (int)MathF.Ceiling(Size.Height * Screen.Scale), out _);

    public override void Draw(SKCanvas canvas, SKRect target, SKColor color)
    {
        if (target.Width <= 0 || target.Height <= 0)
            return;
        var (width, height) = ((int)MathF.Ceiling(target.Width * Screen.Scale), (int)MathF.Ceiling(target.Height * Screen.Scale));
        if ((long)width * height > MostKept)
        {
            if (FindOrStandIn(canvas, target, color, width, height, out _) is { } whole)
                Baked.Draw(canvas, whole, target, Tint.Brush(color, presence));
            return;
        }
        if ((presence < 1 ? null : Baked.Find(final ??= new(this, Final), target.Size)) is not { } pixels)
        {
            if (FindOrStandIn(canvas, target, color, width, height, out var isRight) is not { } image)
                return;
            // Shrunk once; from then on its pixels are copied, and nobody needs the large one.
            large = image;
            pixels = Baked.Get(isRight ? final ??= new(this, Final) : new(this, image.Width), target.Size, static (canvas, size, look) => look.Picture.Shrink(canvas, size), isTrimmed: true);
            large = null;
        }
        Baked.Draw(canvas, pixels, target.Location, Tint.Brush(color, presence));
    }

    public override void Paint(SKCanvas canvas, SKRect target, SKColor color)
    {
        if (Find((int)MathF.Ceiling(target.Width), (int)MathF.Ceiling(target.Height), out _) is not { } image)
            return;
        using var paint = Tint.Paint(color);
        canvas.DrawImage(image, target, Baked.Scaling(image, target.Width), paint);
    }

    private void Shrink(SKCanvas canvas, SKSize size) => canvas.DrawImage(large, SKRect.Create(size), Baked.Scaling(large!, size.Width * Screen.Scale));

    private SKImage? FindOrStandIn(SKCanvas canvas, SKRect target, SKColor color, int width, int height, out bool isRight)
    {
        var image = Find(width, height, out isRight);
        if (!isRight || presence < 1)
        {
            Misses++;
            isAwaited |= image is null && !wasSeen;
            if (Viewer is { } viewer)
                viewers.Add(viewer);
        }
        if (image is null || presence < 1)
            StandIn?.Draw(canvas, target, color);
        wasSeen |= image is not null;
        return image;
    }

    /// <summary>
    /// The picture with at least so many pixels, if it is there. If not, it is begun now, and whatever there is of another size
    /// will do until then. <see cref="Came"/> tells when it is done.
    /// </summary>
    protected abstract SKImage? Find(int width, int height, out bool isRight);

    /// <summary>A size that was missing is there now; to be called on the main thread.</summary>
    protected void Came()
    {
        if (isAwaited)
        {
            isAwaited = false;
            presence = 0;
            Tween.Run(FadeSeconds, share =>
            {
                presence = share;
                Redraw();
            });
        }
        Redraw();
    }

    /// <summary>Whoever wanted to show it draws anew; to be called on the main thread.</summary>
    protected void Redraw()
    {
        if (viewers.Count == 0)
            return;
        var all = viewers.ToArray();
        viewers.Clear();
        foreach (var viewer in all)
        {
            if (viewer is Graphic graphic)
                graphic.PictureCame();
            else if (viewer is WorldGraphic sprite)
                sprite.PictureCame();
        }
    }

    /// <summary>What is kept for a size: the picture as it was made with so many pixels.</summary>
    private sealed record Look(LatePicture Picture, int Pixels);
}
