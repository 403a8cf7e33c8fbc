using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Screens.Kit;

/// <summary>Two to four choices inside a page.</summary>
public sealed class Segments : Choices
{
    private static readonly PanelLook Track = new() { Radius = 14, Fill = Palette.Recess, Border = new(0xFFD3BF98), BorderWidth = 1.5f };

    protected override float Overhang => 0;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = 56;
        var row = Node.GetOrAdd<Row>();
        (row.Padding, row.Gap, row.AlignY) = (5, 4, Align.Stretch);
    }

    protected override void Draw(SKCanvas canvas, SKRect area) => Track.Draw(canvas, area);
}
