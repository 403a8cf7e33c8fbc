using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>The frame round the rows of a table of troops; their labels stand before it.</summary>
public sealed class TroopTable : Graphic
{
    private const float BorderWidth = 1.5f;

    [Stored] public float LabelWidth { get; set => Set(ref field, value); } = 70;

    protected override float Overhang => 0;

    protected override void OnAdding()
    {
        base.OnAdding();
        Node.GetOrAdd<Column>().Padding = BorderWidth;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        var frame = Screen.IsRightToLeft ? area with { Right = area.Right - LabelWidth } : area with { Left = area.Left + LabelWidth };
        new PanelLook { Radius = 10, Fill = Palette.CardTop, Border = Palette.Line, BorderWidth = BorderWidth }.Draw(canvas, frame);
    }
}
