using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>The pages of a window, at most five: the chosen tab stands on the page below.</summary>
public sealed class Tabs : Choices, ISideKeys
{
    protected override float Overhang => 0;

    void ISideKeys.OnSideKey(KeyEvent key) => OnKey(key);

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = 66;
        var row = Node.GetOrAdd<Row>();
        (row.Padding, row.Gap, row.AlignY) = (new(8, 6, 8, 0), 5, Align.Stretch);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        using var paint = new SKPaint { Color = Palette.Ink };
        canvas.DrawRect(area, paint);
    }
}
