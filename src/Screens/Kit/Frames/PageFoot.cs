using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>
/// A land painted on the linen, as on a pot, where a page has room left below what stands on it.
/// It keeps clear of the content: with less room the far hills are missing, with little room all of it.
/// </summary>
public sealed class PageFoot : Graphic
{
    private const float Width = 600;
    private const float Height = 250;
    private const float NearHeight = 186;

    /// <summary>Between the last line of the page and what stands highest.</summary>
    private const float Air = 16;

    /// <summary>What says that there is nothing stands in the middle of the room that is left, with so much free below its words.</summary>
    private const float EmptyPadding = 26;

    private static readonly SKColor Paint = new(0xFFB08E5A);

    public PageFoot() => IsTarget = false;

    [Stored] public ScrollView? Page { get; set; }

    protected override float Overhang => 0;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = Height;
    }

    // The content grows and shrinks by itself.
    protected override void OnLateFrame()
    {
        var room = (Page!.Content is { FlexibleHeight: > 0 } ? Page.Spare / 2 + EmptyPadding : Page.Spare) - Air;
        Box.Height = room >= Height ? Height : room >= NearHeight ? NearHeight : 0;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (area.Height <= 0)
            return;
        canvas.ClipRect(area);
        // The farmer goes the way that one reads.
        if (Screen.IsRightToLeft)
            canvas.Scale(-1, 1, area.MidX, 0);
        var land = Baked.Get(("page foot", area.Height == Height), new(Width, Height), static (canvas, _, look) => PaintLand(canvas, withFarHills: look.Item2));
        Baked.Draw(canvas, land, new(area.MidX - Width / 2, area.Bottom - Height));
    }

    private static void PaintLand(SKCanvas canvas, bool withFarHills)
    {
        using var paint = new SKPaint { IsAntialias = true };
        if (withFarHills)
        {
            Hill("M0 118C60 84 110 60 170 74S260 126 320 112S410 44 470 54S560 100 600 88V250H0Z", 20);
            Stand("watchtower", 452, 62, 44, 40);
            Stand("pine-tree", 120, 78, 34, 40);
            Stand("pine-tree", 142, 77, 44, 40);
            Stand("pine-tree", 174, 82, 32, 40);
        }

        Hill("M0 172C80 138 150 146 220 158S370 152 440 140S560 140 600 150V250H0Z", 30);
        Stand("pine-tree", -8, 172, 66, 58);
        Stand("pine-tree", 34, 162, 88, 58);
        Stand("pine-tree", 96, 156, 58, 58);
        Stand("windmill", 306, 160, 76, 60);
        Stand("hut", 392, 156, 48, 66);
        Stand("viking-longhouse", 436, 156, 78, 66);
        Stand("hut", 514, 152, 40, 66);
        Stand("oak", 548, 158, 62, 58);

        Hill("M0 204C120 178 240 196 340 198S520 186 600 194V250H0Z", 44);
        Stand("cow", 168, 207, 44, 92);
        Stand("sheep", 226, 208, 30, 92);
        Stand("sheep", 258, 214, 26, 92);
        Stand("farmer", 300, 216, 50, 92);
        Stand("old-wagon", 462, 214, 54, 92);

        void Hill(string data, byte strength)
        {
            using var hill = SKPath.ParseSvgPathData(data);
            paint.Color = Paint.WithAlpha(strength);
            canvas.DrawPath(hill, paint);
        }

        void Stand(string symbol, float x, float ground, float size, byte strength) =>
            Picture.Get("symbols/" + symbol).Draw(canvas, SKRect.Create(x, ground - size * 0.96f, size, size), Paint.WithAlpha(strength));
    }
}
