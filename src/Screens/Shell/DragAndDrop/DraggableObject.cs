using System.Numerics;
using DODezade.UIComponents;
using RADadedudev.PointerExtension;
using Velmora.Framework;

namespace DODezade.Utilities;

/// <summary>
/// Something that the player picks up by holding it, carries over the screen and lets go over a <see cref="Droppable"/>.
/// Where nobody takes it, it goes back.
/// </summary>
public class DraggableObject : InjectableViewModel, ILongPress, IDrag, IDragFilter
{
    private const float EdgeZone = 0.1f;
    private const float ScrollDelay = 0.5f;
    private const float LongestPush = 2;

    private readonly List<Node> hits = [];
    private PositionInfo? originalPositionInfo;
    private Node? temporaryDragParent;
    private Droppable? oldDropTarget;
    private ScrollView? autoScrollRect;
    private double autoScrollStart;
    private float autoScrollDirection;

    static DraggableObject() => ProcessState.OnReset(static () => GloballyDisable = false);

    public enum DropStatus
    {
        Neutral = 0,
        Impossible = 1,
        Possible = 2,
        Add = 3,
    }

    public enum DropStatusReason
    {
        NoDropReceiver = 0,
        Valid = 1,
        WrongDropReceiver = 2,
        NotDroppable = 3,
        TemporarilyNotDroppable = 4,
    }

    /// <summary>Nothing can be picked up: the last thing is still being dealt with.</summary>
    public static bool GloballyDisable { get; set; }

    /// <summary>What the element stands for.</summary>
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public object? draggable
    {
        get;
        set
        {
            if (Set(ref field, value))
                OnInjectedValueChanged();
        }
    }

    [ObservableValue] public DropStatus droppableStatus { get; set => Set(ref field, value); }

    [ObservableValue] public DropStatusReason lastDroppableReason { get; set => Set(ref field, value); } = DropStatusReason.Valid;

    /// <summary>What moves; without a choice, this node.</summary>
    [Stored] public Node? objectToDrag { get; set; }

    public bool currentlyDragging { get; private set; }

    /// <summary>Where it stood before it was picked up, in the world.</summary>
    public Vector3 StartPosition { get; private set; }

    private Box DraggedBox => (objectToDrag ??= Node).Get<Box>()!;

    // Until it is picked up, a list around it scrolls.
    public bool TakesDrag(PointerEvent pointer) => currentlyDragging;

    public void OnDrag(PointerEvent pointer)
    {
    }

    public void OnLongPress(PointerEvent pointer)
    {
        if (GloballyDisable || currentlyDragging || (objectToDrag ??= Node) is not { Active: true } || Node.GetInParents<Canvas>()?.Root is not { } canvas)
            return;
        var size = DraggedBox.Size;
        StartPosition = objectToDrag.WorldPosition;
        originalPositionInfo = PositionInfo.Of(DraggedBox);
        temporaryDragParent = new("DragParent", canvas.Node);
        temporaryDragParent.Add<Box>();
        // The pointer looks for what lies below.
        temporaryDragParent.Add<OpacityGroup>().BlocksHits = false;
        Carried.On(temporaryDragParent, PutBack);
        objectToDrag.SetParent(temporaryDragParent);
        DraggedBox.Size = size;
        (currentlyDragging, MouseInfo.instance.mouseDragging) = (true, true);
        MouseInfo.instance.SetCursor(Cursor.Dragging);
        Move(InputState.PointerPosition);
        foreach (var target in Targets(canvas))
            target.ReactToDragStart(this);
    }

    /// <summary>Puts it back to where it was picked up; with a place that is gone, it goes too.</summary>
    public void ResetDraggedObject()
    {
        if (originalPositionInfo is { Parent.IsDestroyed: false })
            originalPositionInfo.Reset(DraggedBox);
        else
            objectToDrag?.Destroy();
    }

    protected override void OnFrame()
    {
        if (!currentlyDragging)
            return;
        Move(InputState.PointerPosition);
        AutoScroll();
        if (!InputState.Touches.Any(static touch => !touch.Ended))
            StopDragging();
    }

    protected override void OnDisabled()
    {
        // A window may close with the thing still in the air.
        if (currentlyDragging)
            PutBack();
    }

    private void Move(Vector2 pointer)
    {
        objectToDrag!.WorldPosition = new(pointer, 0);
        Hits.All(pointer, hits);
        var target = TargetUnderPointer();
        autoScrollRect = (target?.Node ?? hits.FirstOrDefault())?.GetInParents<ScrollView>() ?? autoScrollRect;
        FindEdge(pointer);
        if (oldDropTarget is not null && oldDropTarget != target)
            oldDropTarget.activeDropStatus = DropStatus.Neutral;
        oldDropTarget = target;
        if (target is null)
        {
            (droppableStatus, lastDroppableReason) = (DropStatus.Neutral, DropStatusReason.NoDropReceiver);
            return;
        }

        droppableStatus = target.activeDropStatus = target.IsDroppable(this) ? DropStatus.Possible : DropStatus.Impossible;
    }

    private Droppable? TargetUnderPointer() => hits.Select(static node => node.GetInParents<Droppable>()).FirstOrDefault(static target => target is not null);

    private void FindEdge(Vector2 pointer)
    {
        var height = autoScrollRect is { IsDestroyed: false } view && view.Sibling<Box>().WorldRect is { Height: > 0 } area ? (pointer.Y - area.Y) / area.Height : 0.5f;
        autoScrollDirection = height < EdgeZone ? -1 : height > 1 - EdgeZone ? 1 : 0;
        autoScrollStart = autoScrollDirection == 0 ? 0 : autoScrollStart > 0 ? autoScrollStart : Clock.RealTime;
    }

    // It begins slowly and gets faster the longer the pointer stays at the edge.
    private void AutoScroll()
    {
        var push = (float)(Clock.RealTime - autoScrollStart) - ScrollDelay;
        if (autoScrollStart > 0 && push > 0 && autoScrollRect is { IsDestroyed: false } view)
            view.Position = Math.Clamp(view.Position + (Clock.DeltaTime * view.Sensitivity * autoScrollDirection * Math.Min(push, LongestPush)), 0, 1);
    }

    private void StopDragging()
    {
        var target = TargetUnderPointer();
        EndDrag();
        var canvas = temporaryDragParent!.Parent?.Get<Canvas>();
        // Whoever left for another program in the middle of it has let go of it nowhere.
        if (!InputState.WasInterrupted && target is not null && target.IsDroppable(this))
        {
            droppableStatus = DropStatus.Possible;
            var carrier = temporaryDragParent;
            target.OnDropped(this, carrier.Destroy);
        }
        else
            PutBack();

        foreach (var other in canvas is null ? [] : Targets(canvas))
            other.dropTargetHighlight = DropStatus.Neutral;
    }

    private void PutBack()
    {
        EndDrag();
        droppableStatus = DropStatus.Impossible;
        ResetDraggedObject();
        temporaryDragParent?.Destroy();
    }

    private void EndDrag()
    {
        (currentlyDragging, MouseInfo.instance.mouseDragging, autoScrollRect, autoScrollStart) = (false, false, null, 0);
        oldDropTarget?.activeDropStatus = DropStatus.Neutral;
        oldDropTarget = null;
    }

    private static IEnumerable<Droppable> Targets(Canvas canvas) => canvas.Node.GetInChildren<Droppable>();
}
