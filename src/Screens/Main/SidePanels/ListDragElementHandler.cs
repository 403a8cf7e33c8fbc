using Velmora.Screens.Kit;

namespace DODezade.UIComponents.ListDragAndDrop;

/// <summary>A row that the player holds, or pulls by its grip, to another place; the rows between make room for it.</summary>
public class ListDragElementHandler : InjectableViewModel, ILongPress, IBeginDrag, IDrag, IEndDrag, IDragFilter
{
    /// <summary>Near both ends of what is seen of the list, it scrolls: within a second from one end to the other.</summary>
    private const float Edge = 40;

    /// <summary>From the middle of the grip to both sides.</summary>
    private const float GripReach = 26;

    private ListDragElementHandler[] rows = [];
    private PointerEvent? pointer;
    private ScrollView? list;
    private Node? carrying;
    private float scrolledBefore;
    private int firstIndex;
    private int currentSiblingIndex;
    private float pitch;

    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public int groupId { get; set => Set(ref field, value); }

    /// <summary>Reported when it is dropped.</summary>
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public int elementId { get; set => Set(ref field, value); }

    [ObservableValue] public bool isDragged { get; private set => Set(ref field, value); }

    /// <summary>Other rows may take its place.</summary>
    [Stored] public bool DropEnabled { get; set; } = true;

    private Box Place => Sibling<Box>();

    private ListDragAndDropController? Controller => Node.GetInParents<ListDragAndDropController>();

    public void OnLongPress(PointerEvent holding)
    {
        pointer = holding;
        list = Node.GetInParents<ScrollView>();
        scrolledBefore = list?.Scrolled ?? 0;
        rows = [.. Node.Parent!.Children.Where(static row => row.Active).Select(static row => row.Get<ListDragElementHandler>()).OfType<ListDragElementHandler>()];
        firstIndex = currentSiblingIndex = Array.IndexOf(rows, this);
        pitch = rows.Length > 1 ? MathF.Abs(rows[0].Place.WorldRect.Center.Y - rows[1].Place.WorldRect.Center.Y) : Place.Height;
        isDragged = Place.InFront = true;
        Node.GetOrAdd<OpacityGroup>().Alpha = 0.85f;
        carrying = new("carried row", Node.GetInParents<Canvas>()!.Root.Node);
        Carried.On(carrying, LetGo);
        Controller?.ElementSelected(groupId);
    }

    public bool TakesDrag(PointerEvent pointer) => isDragged
        || Node.GetInChildren<Icon>().Any(icon => icon.Source == "glyphs/drag" && MathF.Abs(icon.Box.WorldRect.Center.X - pointer.PressPosition.X) < GripReach);

    public void OnBeginDrag(PointerEvent pointer)
    {
        if (!isDragged)
            OnLongPress(pointer);
    }

    public void OnDrag(PointerEvent moved)
    {
    }

    public void OnEndDrag(PointerEvent released) => Drop();

    /// <summary>A row that was held but never moved ends here, too.</summary>
    protected override void OnFrame()
    {
        if (!isDragged)
            return;
        if (rows.Any(EngineObject.IsMissing))
        {
            // The places are no longer those that he saw when he took it.
            LetGo();
            return;
        }

        if (InputState.Touches.Count == 0)
        {
            Drop();
            return;
        }

        Scroll();
        Follow();
    }

    /// <summary>The list may close, or lose this very row, with the row still in the air.</summary>
    protected override void OnDisabled()
    {
        if (isDragged)
            LetGo();
        base.OnDisabled();
    }

    private void Scroll()
    {
        if (list?.Sibling<Box>().WorldRect is not { } view)
            return;
        var place = pointer!.Position.Y;
        if (place > view.Top - Edge)
            list.Position = MathF.Min(1, list.Position + Clock.DeltaTime);
        else if (place < view.Y + Edge)
            list.Position = MathF.Max(0, list.Position - Clock.DeltaTime);
    }

    private void Follow()
    {
        var way = pointer!.Position.Y - pointer.PressPosition.Y - ((list?.Scrolled ?? 0) - scrolledBefore);
        way = Math.Clamp(way, (firstIndex - rows.Length + 1) * pitch, firstIndex * pitch);
        var reached = Math.Clamp(firstIndex - (int)MathF.Round(way / pitch), 0, rows.Length - 1);
        if (reached == firstIndex || rows[reached].DropEnabled)
            currentSiblingIndex = reached;
        for (var index = 0; index < rows.Length; index++)
            rows[index].Place.Offset = new(0, index == firstIndex ? way : pitch * MakesRoom(index));
    }

    private int MakesRoom(int index) =>
        index > firstIndex && index <= currentSiblingIndex ? 1 : index < firstIndex && index >= currentSiblingIndex ? -1 : 0;

    private void Drop()
    {
        if (!isDragged)
            return;
        LetGo();
        // Whoever left for another program in the middle of it has chosen no place.
        if (!InputState.WasInterrupted)
            Controller?.DropElement(elementId, currentSiblingIndex);
    }

    private void LetGo()
    {
        carrying?.Destroy();
        isDragged = Place.InFront = false;
        Node.GetOrAdd<OpacityGroup>().Alpha = 1;
        foreach (var row in rows.Where(static row => !EngineObject.IsMissing(row)))
            row.Place.Offset = default;
        Controller?.Init();
    }
}
