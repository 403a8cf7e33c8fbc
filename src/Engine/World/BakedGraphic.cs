using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// A piece of land with hundreds of pictures on it. It is drawn into pixels once, in parts, and copied from then on. While the
/// camera comes nearer or goes away the old pixels are stretched. Its node is neither turned nor scaled, and its pivot is the middle.
/// </summary>
public abstract class BakedGraphic : WorldGraphic
{
    /// <summary>Units of the world. Larger pieces are split, so that none takes a whole frame.</summary>
    private const float LargestPart = 5;
    private const double SecondsPerFrame = 0.003;

    /// <summary>Holes are worse than a late frame, but not than a standing one.</summary>
    private const double SecondsForHoles = 0.007;
    private const double SecondsBetweenRepairs = 0.25;

    private static double spent, deadline;
    private static int frame, made;
    private static Action? prepareNext;

    private Part?[] parts = [];
    private SKColor light = SKColors.White;
    private bool isLightDrawn;

    private sealed class Part
    {
        public SKImage? Image { get; set; }

        public double Scale { get; set; }

        public double BakedAt { get; set; }

        public bool IsStale { get; set; }

        /// <summary>It was drawn in the light that is on it.</summary>
        public bool IsLit { get; set; }

        /// <summary>It shows pictures that were not ready, and waits until several have come.</summary>
        public bool IsUnfinished { get; set; }
    }

    /// <summary>
    /// Draws the piece in canvas units, y down. Its upper left corner lies at <paramref name="corner"/>, and a unit of the world
    /// is <paramref name="zoom"/> long.
    /// </summary>
    /// <param name="area">The part that is needed, in units of the world from the upper left corner.</param>
    /// <returns>False when <see cref="MayGoOn"/> said no: the rest follows in the next frame.</returns>
    protected abstract bool Bake(SKCanvas canvas, SKRect area, SKPoint corner, float zoom);

    /// <summary>What is seen where nothing has been drawn yet.</summary>
    protected virtual SKColor Ground => SKColors.Transparent;

    /// <summary>
    /// To be asked after each picture. In a new size each takes its time once, so after such a one the answer can be no; what was
    /// drawn until then is quickly there again.
    /// </summary>
    protected static bool MayGoOn()
    {
        var isNew = made != Baked.Made;
        made = Baked.Made;
        return !isNew || Clock.Precise < deadline;
    }

    /// <summary>Everything is multiplied with this light.</summary>
    /// <param name="color">White for none.</param>
    /// <param name="isDrawn">The light stays: from now on <see cref="Bake(SKCanvas, SKRect, SKPoint, float)"/> draws everything as it looks in it.</param>
    protected void Shine(SKColor color, bool isDrawn)
    {
        if (light == color && isLightDrawn == isDrawn)
            return;
        if (isLightDrawn != isDrawn)
            BakeAgain();
        (light, isLightDrawn) = (color, isDrawn);
        Changed();
    }

    /// <summary>It looks different now. What is seen of it is drawn again within the next frames.</summary>
    protected void BakeAgain()
    {
        foreach (var part in parts)
            part?.IsStale = true;
        Changed();
    }

    protected override void OnPictureCame()
    {
        foreach (var part in parts)
            part?.IsUnfinished = true;
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Forget();
    }

    protected internal override void Draw(SKCanvas canvas, SKRect area)
    {
    }

    /// <summary>
    /// Whole pixels are counted from the middle of the world, not from the screen: so neighbours meet without a seam, and a piece
    /// keeps its size in pixels wherever the camera stands.
    /// </summary>
    /// <param name="near">What will come into view next is drawn, too, if there is time left.</param>
    internal void Copy(SKCanvas surface, WorldPlace place, SKRect damage, SKRect near)
    {
        if (frame != Clock.FrameCount)
            (frame, spent) = (Clock.FrameCount, 0);
        var (scale, left, top) = (place.Scale, place.Left, place.Top);
        var (west, north) = (Node.WorldPosition.X - Extent.X / 2, -Node.WorldPosition.Y - Extent.Y / 2);
        var (columns, rows) = ((int)MathF.Ceiling(Extent.X / LargestPart), (int)MathF.Ceiling(Extent.Y / LargestPart));
        if (parts.Length != columns * rows)
        {
            Forget();
            parts = new Part?[columns * rows];
        }

        surface.Save();
        surface.ResetMatrix();
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++)
            {
                var area = new SKRect(Extent.X * column / columns, Extent.Y * row / rows, Extent.X * (column + 1) / columns, Extent.Y * (row + 1) / rows);
                var pixels = new SKRectI(
                    (int)(Math.Round((west + area.Left) * scale) - left), (int)(Math.Round((north + area.Top) * scale) - top),
                    (int)(Math.Round((west + area.Right) * scale) - left), (int)(Math.Round((north + area.Bottom) * scale) - top));
                if (pixels.IsEmpty)
                    continue;
                var part = parts[row * columns + column] ??= new();
                if (damage.IntersectsWith(pixels))
                    Copy(surface, part, area, pixels, scale);
                else if (part.Image is null && near.IntersectsWith(pixels))
                    prepareNext = () => Bake(part, area, scale);
            }
        }
        surface.Restore();
    }

    internal static void Clear() => (spent, frame, prepareNext) = (0, 0, null);

    /// <summary>What will come into view next, if there is time left.</summary>
    internal static SKRect Near(SKRect view) => SKRect.Inflate(view, view.Width / 4, view.Height / 4);

    /// <summary>Draws one part that cannot be seen yet, unless others took the time.</summary>
    internal static void Prepare()
    {
        if (spent == 0)
            prepareNext?.Invoke();
        prepareNext = null;
    }

    private void Copy(SKCanvas surface, Part part, SKRect area, SKRectI pixels, double scale)
    {
        if (!IsRight(part, scale) && IsTimeFor(part, scale))
            Bake(part, area, scale);
        if (!IsRight(part, scale))
        {
            LatePicture.Misses++;
            Changed();
        }
        if (part.Image is not { } image)
        {
            using var paint = new SKPaint { Color = Ground };
            surface.DrawRect(pixels, paint);
        }
        else if (image.Width == pixels.Width && image.Height == pixels.Height)
            surface.DrawImage(image, pixels.Left, pixels.Top, SKSamplingOptions.Default);
        else
            surface.DrawImage(image, pixels, new SKSamplingOptions(SKFilterMode.Linear));
        if (light != SKColors.White && !part.IsLit)
        {
            using var paint = new SKPaint { Color = light, BlendMode = SKBlendMode.Multiply };
            surface.DrawRect(pixels, paint);
        }
    }

    private static bool IsRight(Part part, double scale) => part is { Image: not null, IsStale: false, IsUnfinished: false } && part.Scale == scale;

    private static bool IsTimeFor(Part part, double scale)
    {
        if (part.Image is null)
            return spent < SecondsForHoles;
        if (spent >= SecondsPerFrame)
            return false;
        if (part.Scale != scale && KeptWorld.IsZooming)
            return part.Scale < scale / 2 || part.Scale > scale * 2;
        return part.IsStale || part.Scale != scale || Clock.RealTime >= part.BakedAt + SecondsBetweenRepairs;
    }

    private void Bake(Part part, SKRect area, double scale)
    {
        // While the zoom changes, a few sizes must do: the pictures in them are soon there.
        if (KeptWorld.IsZooming)
            scale = Math.Pow(2, Math.Round(Math.Log2(scale) * 2) / 2);
        var start = Clock.Precise;
        (deadline, made) = (start + (part.Image is null ? SecondsForHoles : SecondsPerFrame) - spent, Baked.Made);
        var (west, north) = (Node.WorldPosition.X - Extent.X / 2, -Node.WorldPosition.Y - Extent.Y / 2);
        var pixels = new SKRectI(
            (int)Math.Round((west + area.Left) * scale), (int)Math.Round((north + area.Top) * scale),
            (int)Math.Round((west + area.Right) * scale), (int)Math.Round((north + area.Bottom) * scale));
        var corner = new SKPoint((float)(west * scale - pixels.Left) / Screen.Scale, (float)(north * scale - pixels.Top) / Screen.Scale);
        using var target = SKSurface.Create(new SKImageInfo(pixels.Width, pixels.Height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque));
        target.Canvas.Scale(Screen.Scale);
        LatePicture.Viewer = this;
        var isWhole = true;
        try
        {
            isWhole = Bake(target.Canvas, area, corner, (float)scale / Screen.Scale);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
        }
        LatePicture.Viewer = null;
        part.IsUnfinished = !isWhole;
        if (isWhole)
        {
            (part.IsStale, part.IsLit, part.Scale, part.BakedAt) = (false, isLightDrawn, scale, Clock.RealTime);
            part.Image?.Dispose();
            part.Image = target.Snapshot();
        }
        spent += Clock.Precise - start;
    }

    private void Forget()
    {
        foreach (var part in parts)
            part?.Image?.Dispose();
        parts = [];
    }
}
