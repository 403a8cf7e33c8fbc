using System.Globalization;
using DODezade.Utilities;
using SkiaSharp;
using Velmora.Screens.Kit;

namespace DODezade.Map;

/// <summary>The labels of one axis, on a dark strip along the edge of the map.</summary>
public sealed class MapAxisLabelRenderer : Graphic
{
    private static readonly TextFormat Format = new() { Size = 14, Weight = 600, MaxLines = 1 };
    private static readonly SKSize LabelSize = new(44, 18);

    private const float HandleWidth = 24;
    private const float HalfOfHandle = 46;
    private const float WayAround = 20;

    [Stored] public bool IsVertical { get; set => Set(ref field, value); }

    [Stored] public int Count { get; set => Set(ref field, value); }

    /// <summary>The first coordinate, in steps of <see cref="Multiply"/>.</summary>
    [Stored] public int First { get; set => Set(ref field, value); }

    [Stored] public int Multiply { get; set => Set(ref field, value); }

    /// <summary>Where the first label begins, in cells from the left or upper edge.</summary>
    [Stored] public float Start { get; set => Set(ref field, value); }

    /// <summary>How many cells the width of the screen shows.</summary>
    [Stored] public float VisibleCells { get; set => Set(ref field, value); } = 2;

    /// <summary>So much at the upper edge belongs to others.</summary>
    [Stored] public float Free { get; set => Set(ref field, value); }

    /// <summary>In the middle of the side hangs the handle of a panel: labels give way to it.</summary>
    [Stored] public bool HasHandle { get; set => Set(ref field, value); }

    protected override float Overhang => 0;

    /// <summary>Beyond the world's edge the coordinates of the other side begin.</summary>
    public static string GetText(int coordinate, int multiply)
    {
        var inWorld = MapIdUtility.SanitizeCoordinateToWorld((float)multiply * coordinate, 0);
        return ((int)MathF.Round(inWorld / multiply) * multiply).ToString(CultureInfo.CurrentCulture).Replace('-', '−');
    }

    /// <summary>How far along the strip a label has its middle: at that of its cell.</summary>
    public float GetMiddle(int label) => (Start + ((IsVertical ? -label : label) * Multiply) + (IsVertical ? -0.5f : 0.5f)) * Screen.Width / VisibleCells;

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (Multiply == 0)
            return;
        var isAtRight = IsVertical && Screen.IsRightToLeft;
        var (edge, inside) = isAtRight ? (area.Right, area.Left) : (area.Left, area.Right);
        using var shade = SKShader.CreateLinearGradient(
            new(edge, area.Top), IsVertical ? new(inside, area.Top) : new(edge, area.Bottom), [new(0xA0101825), new(0x00101825)], SKShaderTileMode.Clamp);
        using (var strip = new SKPaint { Shader = shade })
            canvas.DrawRect(area, strip);

        for (var i = 0; i < Count; i++)
        {
            var along = GetMiddle(i);
            var way = 2 + (HasHandle ? Math.Clamp((HalfOfHandle + WayAround - MathF.Abs(along - area.MidY)) / WayAround, 0, 1) * HandleWidth : 0);
            var place = IsVertical
                ? new SKPoint(isAtRight ? area.Right - LabelSize.Width - way : way, along - (LabelSize.Height / 2))
                : new SKPoint(along - (LabelSize.Width / 2), 1);
            if (place.Y >= Free && place.Y < area.Bottom)
                Baked.Draw(canvas, Baked.Get(GetText(First + i, Multiply), LabelSize, DrawText), place);
        }
    }

    private static void DrawText(SKCanvas canvas, SKSize size, string text) =>
        TextLayout.Of(text, Format).Draw(canvas, SKRect.Create(size), Palette.TextOnInk, HorizontalAlign.Center, VerticalAlign.Middle);
}
