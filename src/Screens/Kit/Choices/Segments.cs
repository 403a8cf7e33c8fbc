/*
 * Lays its choices out in a row and paints one recessed track behind them all, or none while each
 * has a box of its own.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>Two to four choices inside a page.</summary>
public sealed class Segments : Choices
{
    [Stored] private bool isApart;

    private static readonly PanelLook Track = new() { Radius = 14, Fill = Palette.Recess, Border = new(0xFFD3BF98), BorderWidth = 1.5f };

    /// <summary>Each choice in a box of its own, for resources and tools.</summary>
    public bool Apart
    {
        get => isApart;
        set
        {
            isApart = value;
            Box.Height = value ? 48 : 56;
            // The row is the one that OnAdding made, with the spacing for the track: 5 around and
            // 4 between. Apart changes it to 0 and 8, as no border is left to keep clear of.
            var row = Sibling<Row>();
            (row.Padding, row.Gap) = value ? (0, 8) : (5, 4);
            Changed();
        }
    }

    protected override float Overhang => 0;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = 56;
        var row = Node.GetOrAdd<Row>();
        (row.Padding, row.Gap, row.AlignY) = (5, 4, Align.Stretch);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (!isApart)
            Track.Draw(canvas, area);
    }
}
