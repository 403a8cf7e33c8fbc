/*
 * Paints a building before hills and sky, and makes more of it the higher the screen is.
 * FollowScreen sets the height of the box when this is enabled and whenever the screen is resized,
 * then places Beside. Growth is derived from that height, and Draw uses it too, so the building
 * and what stands next to it keep in step. The hills are baked and stretched to the height, while
 * the building is drawn apart from them and keeps its proportions.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>The head of a building's window: its picture on hills under the sky, dark where the name stands.</summary>
public sealed class PictureHead : Graphic
{
    private const float LeastHeight = 196;
    private const float LowScreen = 960;
    private const float PlaceBeside = 252;

    /// <summary>The building: "buildings/1019-2".</summary>
    [Stored] public string Picture { get; set => Set(ref field, value ?? ""); } = "";

    /// <summary>What stands beside the building; it moves as that grows.</summary>
    [Stored] public Box? Beside { get; set; }

    protected override float Overhang => 0;

    /// <summary>
    /// The building grows by 0.6 of what the head gains: at twice the least height, 392, this is
    /// 1.6.
    /// </summary>
    private float Growth => 1 + (Box.Height / LeastHeight - 1) * 0.6f;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = LeastHeight;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Resizes are not heard while this is disabled, so the size is also taken once at the
        // start. OnDisabled has to remove the same handler, or they would pile up each time it is
        // enabled.
        Screen.Resized += FollowScreen;
        FollowScreen();
    }

    protected override void OnDisabled()
    {
        Screen.Resized -= FollowScreen;
        base.OnDisabled();
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        canvas.ClipRect(area);
        if (Screen.IsRightToLeft)
            canvas.Scale(-1, 1, area.MidX, 0);
        // The canvas is mirrored before this, not the baked image, so one image for each size
        // serves both directions. It doesn't depend on the building either.
        Baked.Draw(canvas, Baked.Get("picture head", area.Size, static (canvas, size, _) => PaintHills(canvas, SKRect.Create(size))), default);
        if (Picture.Length > 0)
        {
            // The building itself is never mirrored.
            var picture = Engine.Picture.Get(Picture);
            // A picture has air around it; a silhouette that stands in for one has none.
            var growth = Growth;
            var place = picture.IsTinted
                ? SKRect.Create(54, area.Bottom - 38 - 124 * growth, 148 * growth, 124 * growth)
                : SKRect.Create(-9 * growth, area.Bottom - 230 * growth, 259 * growth, 230 * growth);
            // Mirrored again about the middle of its own place, the building faces the usual way
            // but stays on the side to which the first mirroring took it.
            canvas.Scale(Screen.IsRightToLeft ? -1 : 1, 1, place.MidX, 0);
            // The smaller scale lets all of the picture fit, and it stands on the bottom of its
            // place. One of 200 by 100 in 259 by 230 becomes 259 by 129.5, with 100.5 free above.
            var scale = MathF.Min(place.Width / picture.Size.Width, place.Height / picture.Size.Height);
            var (width, height) = (picture.Size.Width * scale, picture.Size.Height * scale);
            picture.Draw(canvas, SKRect.Create(place.MidX - width / 2, place.Bottom - height, width, height), picture.IsTinted ? new(0xFF2A150C) : SKColors.White);
        }
    }

    // On a high screen the page would be half empty, while the building is what players like to see.
    private void FollowScreen()
    {
        // Up to a height of 960 this stays 196; a screen of 1450 gives 196 + 0.4 * 490 = 392. It
        // has to come first, as Growth reads it below.
        Box.Height = LeastHeight + 0.4f * MathF.Max(0, Screen.Height - LowScreen);
        if (Beside is null)
            return;
        // A fifth of the distance is fixed and the rest grows with the building: at a Growth of
        // 1.6 it is 252 * 1.48, about 373.
        var place = PlaceBeside * (0.2f + Growth * 0.8f);
        Beside.Offset = new(place, -64 - (Box.Height - LeastHeight) / 2);
        Beside.Width = Screen.Width - place - 14;
    }

    private static void PaintHills(SKCanvas canvas, SKRect area)
    {
        // Drawn for the lowest one.
        canvas.Scale(1, area.Height / LeastHeight);
        // The scale above already stretches to the full height, so from here on the area is 196
        // high, as the hills are; otherwise the sky's gradient would end far below the head.
        area = area with { Bottom = area.Top + LeastHeight };
        using var paint = new SKPaint { IsAntialias = true, IsDither = true };
        Fill(area, new(0, area.Top), new(0, area.Bottom), new(0xFF3F7FA9), new(0xFFB9D8DD));
        paint.Shader = null;
        paint.Color = SKColors.White.WithAlpha(120);
        Cloud(60, 44, 1);
        Cloud(252, 36, 0.85f);
        Hill("M0 110C90 84 170 92 250 108S420 66 600 100V196H0Z", new(0xFF7FA98F));
        Hill("M0 138C120 104 230 132 330 128S500 112 600 122V196H0Z", new(0xFF7EA861));
        Hill("M0 160C140 140 260 152 380 148S520 142 600 150V196H0Z", new(0xFF6F9B3C));
        // Behind the name it is dark enough to read.
        Fill(area, new(area.Width * 0.3f, 0), new(area.Width * 0.9f, 0), new(0x001E293B), new(0x141E293B), new(0x6E1E293B), new(0xC81E293B), new(0xE01E293B));

        void Fill(SKRect room, SKPoint from, SKPoint to, params SKColor[] colors)
        {
            // The shader is gone when this method ends but the paint is shared, so it is taken off
            // again below. The opaque white matters as well: the paint's alpha would thin the
            // gradient.
            using var shader = SKShader.CreateLinearGradient(from, to, colors, SKShaderTileMode.Clamp);
            (paint.Shader, paint.Color) = (shader, SKColors.White);
            canvas.DrawRect(room, paint);
            paint.Shader = null;
        }

        void Cloud(float x, float y, float scale)
        {
            // All three shapes go into one path, as the paint is half transparent and overlaps
            // drawn one by one would show brighter.
            using var cloud = new SKPathBuilder();
            cloud.AddRoundRect(new(new(x - 36 * scale, y, x + 36 * scale, y + 20 * scale), 10 * scale));
            cloud.AddCircle(x - 10 * scale, y, 14 * scale);
            cloud.AddCircle(x + 12 * scale, y + 4 * scale, 11 * scale);
            using var path = cloud.Detach();
            canvas.DrawPath(path, paint);
        }

        void Hill(string data, SKColor color)
        {
            using var hill = SKPath.ParseSvgPathData(data);
            paint.Color = color;
            canvas.DrawPath(hill, paint);
        }
    }
}
