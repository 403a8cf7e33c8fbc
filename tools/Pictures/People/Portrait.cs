namespace Velmora.Pictures;

/// <summary>Small pictures of people and things, without ground, with a dark outline that keeps them apart from any background.</summary>
internal static class Portrait
{
    private static readonly SKColor Ink = new(0x34, 0x20, 0x14);
    private static readonly Quality Quality = new() { CastsShadow = false, Ink = 0.6f, Edge = 0.4f };

    public static SKBitmap Draw(Model model, Viewpoint view)
    {
        // Below the size of a thumb the outline has to be a little bolder.
        var width = view.Width / 128f * (view.Width <= 64 ? 1.5f : 1);
        using var picture = new Shot(model, view) { Quality = Quality.For(view.Width) }.Draw(Lighting.Studio);
        var outlined = new SKBitmap(picture.Info);
        outlined.Erase(SKColors.Transparent);
        using var canvas = new SKCanvas(outlined);
        using var wider = SKImageFilter.CreateDilate(width, width);
        using var ink = SKColorFilter.CreateBlendMode(Ink, SKBlendMode.SrcIn);
        using var paint = new SKPaint { ImageFilter = wider, ColorFilter = ink };
        canvas.DrawBitmap(picture, 0, 0, SKSamplingOptions.Default, paint);
        canvas.DrawBitmap(picture, 0, 0, SKSamplingOptions.Default);
        return outlined;
    }

    /// <summary>The whole model, as large as fits.</summary>
    public static SKBitmap Draw(Model model, int size, float turn, float height) =>
        Draw(model, Viewpoint.Portrait(size, size, 1, 0, 0, turn, height).Fit(model));
}
