using Velmora.Engine;

namespace Velmora.Screens.Kit;

/// <summary>One of several cards side by side: a picture over a name.</summary>
public sealed class Tile : PressableCard
{
    protected override float Radius => 16;

    protected override void OnAdding()
    {
        base.OnAdding();
        var column = Node.GetOrAdd<Column>();
        (column.Padding, column.Gap, column.AlignX, column.AlignY) = (new(6, 10, 6, 8), 4, Align.Centre, Align.Centre);
    }
}
