namespace Velmora.Screens.Kit;

/// <summary>One entry of a list, from start to end: seal or picture, name over second line, number, chevron or button.</summary>
public sealed class ListRow : PressableCard
{
    protected override void OnAdding()
    {
        base.OnAdding();
        var row = Node.GetOrAdd<Row>();
        (row.Padding, row.Gap) = (new(12, 9, 14, 9), 13);
        Node.GetOrAdd<LayoutElement>().MinHeight = 66;
    }
}
