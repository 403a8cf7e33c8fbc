namespace Velmora.Pictures;

/// <summary>Soft shapes, drawn with ordinary paths and read back as numbers from 0 to 1. A bit of noise makes ragged edges of them.</summary>
public sealed class Mask
{
    private readonly byte[] values;
    private readonly int width, height;

    /// <param name="blur">How soft, in the units of the drawing.</param>
    public Mask(float width, float height, float blur, Action<SKCanvas, SKPaint> draw)
    {
        (this.width, this.height) = ((int)width, (int)height);
        using var bitmap = new SKBitmap(new SKImageInfo(this.width, this.height, SKColorType.Alpha8, SKAlphaType.Premul));
        bitmap.Erase(SKColors.Transparent);
        using (var canvas = new SKCanvas(bitmap))
        using (var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur))
        using (var paint = new SKPaint { IsAntialias = true, MaskFilter = soft, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round })
            draw(canvas, paint);
        values = new byte[this.width * this.height];
        for (var row = 0; row < this.height; row++)
            bitmap.GetPixelSpan().Slice(row * bitmap.RowBytes, this.width).CopyTo(values.AsSpan(row * this.width));
    }

    public float At(Vector2 place)
    {
        var (x, y) = (Clamp(place.X - 0.5f, 0, width - 2), Clamp(place.Y - 0.5f, 0, height - 2));
        var at = (int)y * width + (int)x;
        return Mix(Mix(values[at], values[at + 1], Part(x)), Mix(values[at + width], values[at + width + 1], Part(x)), Part(y)) / 255;
    }
}
