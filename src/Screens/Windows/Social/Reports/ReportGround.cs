/*
 * Paints the coloured panel behind a report's verdict or behind the head of a side. Kind picks the
 * colours and IsHead the shape, and Draw puts both into a PanelLook that does the painting.
 */
using SkiaSharp;

namespace Velmora.Screens.Social.Reports;

public enum ReportGroundKind
{
    Plain,
    Won,
    Lost,
    Attacker,
    Defender,
}

/// <summary>The coloured grounds of a report: how it ended, and the heads of both sides.</summary>
public sealed class ReportGround : Graphic
{
    [Stored] public ReportGroundKind Kind { get; set => Set(ref field, value); }

    /// <summary>It is the upper part of a card.</summary>
    [Stored] public bool IsHead { get; set => Set(ref field, value); }

    protected override float Overhang => 4;

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        // The colours are written as alpha, red, green, blue, with FF for fully opaque. Plain and
        // any value without an arm of its own take the last one.
        var (above, below, edge) = Kind switch
        {
            ReportGroundKind.Won => (0xFF4F9B4A, 0xFF2F7036, 0xFF1E4E25),
            ReportGroundKind.Lost => (0xFFB8473C, 0xFF86231B, 0xFF5A130E),
            ReportGroundKind.Attacker => (0xFFA43A31, 0xFF7C211B, 0xFF7C211B),
            ReportGroundKind.Defender => (0xFF3E7995, 0xFF275468, 0xFF275468),
            _ => (0xFF46587A, 0xFF2C3A52, 0xFF101825),
        };
        new PanelLook
        {
            // A head is open below, so that the rest of the card can join on, and has neither
            // border nor lip; the edge colour then has no width to show in.
            Radius = IsHead ? 15 : 16,
            IsOpenBelow = IsHead,
            Fill = new(above),
            FillBelow = new SKColor(below),
            Border = new(edge),
            BorderWidth = IsHead ? 0 : 1.5f,
            LipHeight = IsHead ? 0 : 3,
            Lip = new(edge),
            Light = SKColors.White.WithAlpha(46),
            LightWidth = 1.5f,
        }.Draw(canvas, area);
    }
}
