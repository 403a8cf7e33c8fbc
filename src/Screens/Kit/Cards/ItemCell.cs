/*
 * A square cell that paints itself in one pass, without child parts. Draw takes one of two ways:
 * without a Picture it paints the recess of a free place and perhaps a Sign, otherwise the item
 * with ground, picture, quality dots and amount. The properties go through Set, and Quality is
 * clamped there because Draw uses it directly as an index.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>An item, or the free place for one. Border and dots tell its quality.</summary>
public sealed class ItemCell : Control
{
    private static readonly SKColor ChosenBorder = new(0xFF2B70A8);
    /// <summary>
    /// This table and the two below are indexed by Quality, so each needs an entry for every value
    /// from 0 to 3.
    /// </summary>
    private static readonly SKColor[] Borders = [new(0xFFD8C6A3), new(0xFF8FBF7C), new(0xFF7FAED3), new(0xFFE0AE45)];
    private static readonly SKColor[] Grounds = [Palette.Card, new(0xFFE6F1DF), new(0xFFE0EBF5), new(0xFFFBEFCB)];
    /// <summary>
    /// The first entry only keeps the indexes in step: at quality 0 the loop in Draw paints no dot.
    /// </summary>
    private static readonly SKColor[] Dots = [SKColors.Empty, new(0xFF2F6B35), new(0xFF1D5485), new(0xFF8A5200)];

    /// <summary>Empty for a free place.</summary>
    [Stored] public string Picture { get; set => Set(ref field, value ?? ""); } = "";

    /// <summary>A picture of one colour that tells what belongs into the free place.</summary>
    [Stored] public string Sign { get; set => Set(ref field, value ?? ""); } = "";

    /// <summary>0 to 3.</summary>
    [Stored] public int Quality { get; set => Set(ref field, Math.Clamp(value, 0, 3)); }

    /// <summary>0 and 1 are not written.</summary>
    [Stored] public int Amount { get; set => Set(ref field, value); }

    [Stored] public bool Chosen { get; set => Set(ref field, value); }

    /// <summary>
    /// The focus ring, 3 wide at a distance of 3, reaches 6 beyond the area, and the amount is
    /// placed past the right edge as well.
    /// </summary>
    protected override float Overhang => 8;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Size = new(74);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (Picture.Length == 0)
        {
            new PanelLook { Radius = 13, Fill = new(0xFFEADFC8), Border = Chosen ? ChosenBorder : Palette.Line, BorderWidth = Chosen ? 3 : 1.5f }.Draw(canvas, area);
            if (Sign.Length > 0)
                Engine.Picture.Get(Sign).Draw(canvas, SKRect.Inflate(area, -17, -17), new(0xFFC9B68F));
            // Quality and Amount have no meaning for a free place, so nothing below applies to it.
            return;
        }

        // Being chosen takes over border and lip, so then only the ground and the dots still tell
        // the quality.
        var border = Chosen ? ChosenBorder : Borders[Quality];
        new PanelLook
        {
            Radius = 13,
            Fill = Palette.CardTop,
            FillBelow = Grounds[Quality],
            Border = border,
            BorderWidth = Chosen ? 3 : 2,
            LipHeight = 2,
            Lip = border,
            Ring = IsFocusShown ? Palette.Focus : default,
            RingWidth = 3,
            RingDistance = 3,
        }.Draw(canvas, area);
        var inner = SKRect.Inflate(area, -9, -9);
        Engine.Picture.Get(Picture).Draw(canvas, inner, Engine.Picture.Get(Picture).IsTinted ? Palette.Text : SKColors.White);
        using var dot = new SKPaint { Color = Dots[Quality], IsAntialias = true };
        // One dot for each step of quality, 8 apart: at quality 3 their centres lie 9.5, 17.5 and
        // 25.5 from the left edge.
        for (var i = 0; i < Quality; i++)
            canvas.DrawCircle(area.Left + 9.5f + i * 8, area.Top + 9.5f, 3, dot);
        if (Amount > 1)
            LevelBadge.Draw(canvas, new(area.Right + 2, area.Bottom - 11), Kit.Amount.Write(Amount));
    }
}
