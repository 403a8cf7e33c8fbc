using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>One of several cards side by side: a picture over a name.</summary>
public sealed class Tile : PressableCard
{
    /// <summary>New things behind it, as <see cref="Kit.Badge"/> shows them.</summary>
    [Stored] public int Badge { get; set => Set(ref field, value); }

    protected override float Radius => 16;

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        base.Draw(canvas, area);
        Kit.Badge.Draw(canvas, new(Screen.IsRightToLeft ? 20 : area.Right - 20, 18), Badge);
    }

    protected override void OnAdding()
    {
        base.OnAdding();
        var column = Node.GetOrAdd<Column>();
        (column.Padding, column.Gap, column.AlignX, column.AlignY) = (new(6, 10, 6, 8), 4, Align.Centre, Align.Centre);
    }
}
