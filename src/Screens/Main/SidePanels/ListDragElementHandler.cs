using RADadedudev;
using Velmora.Engine;

namespace DODezade.UIComponents.ListDragAndDrop;

/// <summary>A row that the player holds and moves to another place; the rows between make room for it.</summary>
public class ListDragElementHandler : InjectableViewModel, ILongPress, IBeginDrag, IDrag, IEndDrag, IDragFilter
{
    private ListDragElementHandler[] rows = [];
    private int firstIndex;
    private int currentSiblingIndex;
    private float pitch;

    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public int groupId { get; set => Set(ref field, value); }

    /// <summary>Reported when it is dropped.</summary>
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public int elementId { get; set => Set(ref field, value); }

    [ObservableValue] public bool isDragged { get; private set => Set(ref field, value); }

    private Box Place => Sibling<Box>();

    private ListDragAndDropController? Controller => Node.GetInParents<ListDragAndDropController>();

    public void OnLongPress(PointerEvent pointer)
    {
        rows = [.. Node.Parent!.Children.Where(static row => row.Active).Select(static row => row.Get<ListDragElementHandler>()).OfType<ListDragElementHandler>()];
        firstIndex = currentSiblingIndex = Array.IndexOf(rows, this);
        pitch = rows.Length > 1 ? MathF.Abs(rows[0].Place.WorldRect.Center.Y - rows[1].Place.WorldRect.Center.Y) : Place.Height;
        isDragged = true;
        Node.GetOrAdd<OpacityGroup>().Alpha = 0.85f;
        Controller?.ElementSelected(groupId);
    }

    public bool TakesDrag(PointerEvent pointer) => isDragged;

    public void OnBeginDrag(PointerEvent pointer)
    {
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!isDragged)
            return;
        var way = pointer.Position.Y - pointer.PressPosition.Y;
        currentSiblingIndex = Math.Clamp(firstIndex - (int)MathF.Round(way / pitch), 0, rows.Length - 1);
        for (var index = 0; index < rows.Length; index++)
            rows[index].Place.Offset = new(0, index == firstIndex ? way : pitch * MakesRoom(index));
    }

    public void OnEndDrag(PointerEvent pointer) => Drop();

    /// <summary>A row that was held but never moved ends here.</summary>
    protected override void OnFrame()
    {
        if (isDragged && InputState.Touches.Count == 0)
            Drop();
    }

    private int MakesRoom(int index) =>
        index > firstIndex && index <= currentSiblingIndex ? 1 : index < firstIndex && index >= currentSiblingIndex ? -1 : 0;

    private void Drop()
    {
        if (!isDragged)
            return;
        isDragged = false;
        Node.GetOrAdd<OpacityGroup>().Alpha = 1;
        foreach (var row in rows)
            row.Place.Offset = default;
        Controller?.DropElement(elementId, currentSiblingIndex);
    }
}
