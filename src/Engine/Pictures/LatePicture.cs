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

    private readonly HashSet<Behaviour> viewers = [];
    private SKImage? large;
    private bool isAwaited, wasSeen;
    private float presence = 1;

    /// <summary>Counts up whenever one is shown before it is ready.</summary>
    internal static int Misses { get; set; }

    /// <summary>Who is being drawn at the moment.</summary>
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
        if ((presence < 1 ? null : Baked.Find(new Look(this, Final), target.Size)) is not { } pixels)
        {
            var image = Find((int)MathF.Ceiling(target.Width * Screen.Scale), (int)MathF.Ceiling(target.Height * Screen.Scale), out var isRight);
            if (!isRight || presence < 1)
            {
                Misses++;
                isAwaited |= image is null && !wasSeen;
                if (Viewer is { } viewer)
                    viewers.Add(viewer);
            }
            if (image is null || presence < 1)
                StandIn?.Draw(canvas, target, color);
            if (image is null)
                return;
            // Shrunk once; from then on its pixels are copied, and nobody needs the large one.
            (large, wasSeen) = (image, true);
            pixels = Baked.Get(new Look(this, isRight ? Final : image.Width), target.Size, static (canvas, size, look) => canvas.DrawImage(look.Picture.large, SKRect.Create(size), Shrinking), isTrimmed: true);
            large = null;
        }

        using var paint = new SKPaint { Color = SKColors.White.WithAlpha((byte)(color.Alpha * presence)) };
        if (color.WithAlpha(255) != SKColors.White)
            paint.ColorFilter = SKColorFilter.CreateBlendMode(color.WithAlpha(255), SKBlendMode.Modulate);
        Baked.Draw(canvas, pixels, target.Location, paint);
    }

    public override void Paint(SKCanvas canvas, SKRect target, SKColor color)
    {
        if (Find((int)MathF.Ceiling(target.Width), (int)MathF.Ceiling(target.Height), out _) is not { } image)
            return;
        using var paint = Tint.Paint(color);
        canvas.DrawImage(image, target, Shrinking, paint);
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

    private static readonly SKSamplingOptions Shrinking = new(SKFilterMode.Linear, SKMipmapMode.Linear);
}
