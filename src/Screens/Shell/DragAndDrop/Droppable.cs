namespace DODezade.Utilities;

/// <summary>Where things can be let go. Its view shows what it says of the thing over it.</summary>
public abstract class Droppable : InjectableViewModel
{
    [ObservableValue] public DraggableObject.DropStatus dropTargetHighlight { get; set => Set(ref field, value); }

    /// <summary>While something hangs over it.</summary>
    [ObservableValue] public DraggableObject.DropStatus activeDropStatus { get; set => Set(ref field, value); }

    [ObservableValue] public DraggableObject.DropStatusReason currentDropReason { get; set => Set(ref field, value); } = DraggableObject.DropStatusReason.Valid;

    /// <summary>Something was picked up, somewhere on the screen.</summary>
    public virtual void ReactToDragStart(DraggableObject draggedObj)
    {
    }

    public abstract bool IsDroppable(DraggableObject draggedObj);

    /// <param name="cleanupDraggedElement">Takes away what the pointer carried; to be called when it is no longer needed.</param>
    public abstract void OnDropped(DraggableObject draggedObj, Action cleanupDraggedElement);
}
