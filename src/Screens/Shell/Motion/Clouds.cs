/*
 * Draws a bank of clouds over its area and gives the node's Animator the three triggers that drive
 * it. Each trigger runs Show for 0.9 seconds, which sets Closed and Nearness; Draw turns these two
 * numbers into a veil, twelve clouds and a tint for the night. The single cloud picture comes from
 * Paint by way of Baked and is only moved and scaled for each place.
 */
using DODezade.VillageView;
using SkiaSharp;

namespace Velmora.Screens.Shell;

/// <summary>Clouds that come in from both sides until nothing else can be seen, and part again.</summary>
public sealed class Clouds : Graphic
{
    private const float Seconds = 0.9f;
    private const float Length = 420;
    private static readonly SKColor Sky = new(0xFFBFD3DA);
    private static readonly SKColor Night = new(0xFF7A8CA8);

    // Where each stands when the sky is closed: shares of the screen, and how large it is.
    private static readonly (float X, float Y, float Scale)[] Places =
    [
        (0.10f, 0.04f, 1.3f), (0.85f, 0.10f, 1.5f), (0.30f, 0.20f, 1.1f), (0.95f, 0.31f, 1.2f), (0.04f, 0.36f, 1.5f), (0.60f, 0.42f, 1.3f),
        (0.24f, 0.55f, 1.2f), (0.90f, 0.58f, 1.4f), (0.08f, 0.72f, 1.3f), (0.66f, 0.75f, 1.5f), (0.32f, 0.90f, 1.4f), (0.94f, 0.93f, 1.2f),
    ];

    public Clouds() => IsTarget = false;

    /// <summary>0 is a clear sky, 1 a closed one.</summary>
    public float Closed { get; set => Set(ref field, value); }

    /// <summary>How much nearer the clouds are than at first.</summary>
    private float Nearness { get; set; }

    protected override float Overhang => 0;

    protected override void OnAdding()
    {
        base.OnAdding();
        // CloudsController looks for these three names by default, so both sides must change
        // together. Clearing counts down from 1 and so begins with a closed sky, whatever Closed
        // was before. It passes the present Nearness on: clouds that grew during the scaled
        // closing keep their size while they part.
        Node.GetOrAdd<Animator>()
            .Add("startClouding", Seconds, share => Show(share, nearness: 0))
            .Add("startCloudingScaled", Seconds, share => Show(share, nearness: share))
            .Add("startClearing", Seconds, share => Show(1 - share, Nearness));
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (Closed <= 0)
            return;
        canvas.ClipRect(area);
        // Without a DayNightController it counts as full day: night is 0 and the tint at the end
        // is left out.
        var night = 1 - (ViewModel.GetInstanceOf<DayNightController>()?.dayPercent ?? 1);
        // The veil fills the gaps between the clouds late: it is invisible up to 0.35, opaque from
        // 0.95, and at 0.65 its alpha is 127.
        using var veil = new SKPaint { Color = Sky.WithAlpha((byte)(255 * Math.Clamp((Closed - 0.35f) / 0.6f, 0, 1))) };
        canvas.DrawRect(area, veil);
        var cloud = Baked.Get("clouds", new(Length, Length * 0.5f), static (target, size, _) => Paint(target, size));
        foreach (var (x, y, scale) in Places)
        {
            // Places left of the middle come in from the left, the others from the right. On an
            // area 1000 wide a cloud is 920 away from its place at 0, 460 at 0.5 and there at 1.
            var way = (1 - Closed) * (area.Width * 0.5f + Length) * (x < 0.5f ? -1 : 1);
            canvas.Save();
            canvas.Translate(x * area.Width + way, y * area.Height);
            canvas.Scale(scale * (1 + Nearness * 0.5f));
            Baked.Draw(canvas, cloud, new(-Length / 2, -Length / 4));
            canvas.Restore();
        }

        if (night > 0)
        {
            // Multiplying by white changes nothing, so the tint grows with the night and with the
            // closing, and clears together with the clouds.
            using var dark = new SKPaint { Color = SKColors.White.Mix(Night, night * Closed), BlendMode = SKBlendMode.Multiply };
            canvas.DrawRect(area, dark);
        }
    }

    private static void Paint(SKCanvas canvas, SKSize size)
    {
        // Light above and shade below: so one sees each cloud before the next.
        Puffs(new(0xFF9FBAC5), new(0xFF9FBAC5), lower: 10);
        Puffs(new(0xFFF1F6F7), new(0xFFB4CBD4), lower: 0);

        // Places are shares of width and height, but radii are shares of the height alone, which
        // keeps the puffs round. The first pass lies 10 units lower and shows as a rim beneath the
        // second.
        void Puffs(SKColor above, SKColor below, float lower)
        {
            var (w, h) = (size.Width, size.Height);
            using var shader = SKShader.CreateLinearGradient(default, new(0, h), [above, above.Mix(below, 0.35f), below], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = shader, IsAntialias = true, IsDither = true };
            foreach (var (x, y, radius) in new[] { (0.16f, 0.62f, 0.2f), (0.34f, 0.42f, 0.3f), (0.56f, 0.36f, 0.33f), (0.76f, 0.52f, 0.26f), (0.88f, 0.66f, 0.16f) })
                canvas.DrawCircle(x * w, y * h + lower, radius * h, paint);
            canvas.DrawRoundRect(0.08f * w, 0.58f * h + lower, 0.86f * w, 0.25f * h, 0.12f * h, 0.12f * h, paint);
        }
    }

    private void Show(float share, float nearness)
    {
        // Nearness follows the plain share; only the closing is eased.
        Nearness = nearness;
        Closed = Ease.InOutSine(share);
    }
}
