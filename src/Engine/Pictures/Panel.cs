using SkiaSharp;

namespace Velmora.Engine;

/// <summary>A rounded panel behind other things. What it looks like is one value, so that many panels share it.</summary>
public class Panel : Graphic
{
    [Stored] public PanelLook Look { get; set => Set(ref field, value); } = new() { Fill = SKColors.White };

    protected internal override float Overhang => Look.Overhang;

    protected override void Draw(SKCanvas canvas, SKRect area) => Look.Draw(canvas, area);
}
