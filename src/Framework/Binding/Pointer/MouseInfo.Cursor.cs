using Velmora.Engine;

namespace RADadedudev.PointerExtension;

/// <summary>What the pointer looks like where there is one to see.</summary>
public enum Cursor
{
    Default,
    Pointer,
    Draggable,
    Dragging,
}

public sealed partial class MouseInfo
{
    private readonly HashSet<object> hoveredClickables = [];

    [ObservableValue]
    public Cursor CurrentCursor
    {
        get;
        private set
        {
            Set(ref field, value);
            Device.Pointer = value switch
            {
                Cursor.Pointer => PointerShape.Hand,
                Cursor.Draggable or Cursor.Dragging => PointerShape.Push,
                _ => PointerShape.Arrow,
            };
        }
    }

    public void SetCursor(Cursor cursor) => CurrentCursor = cursor;

    /// <summary>
    /// The pointer came onto something that can be clicked, or left it. One may lie in another: the pointer stays a hand until
    /// the last of them is left.
    /// </summary>
    public void HoverClickable(object what, bool isOver)
    {
        if (isOver ? hoveredClickables.Add(what) : hoveredClickables.Remove(what))
            ShowHoveredClickables();
    }

    public bool CursorIsDragging() => CurrentCursor == Cursor.Dragging;

    public bool CursorIsPointer() => CurrentCursor == Cursor.Pointer;

    public bool CursorIsDraggable() => CurrentCursor == Cursor.Draggable;

    public bool IsUsingCustomCursor() => CurrentCursor is Cursor.Draggable or Cursor.Dragging;

    // Whoever drags something keeps the shape that he began with.
    private void ShowHoveredClickables()
    {
        if (!mouseDragging)
            SetCursor(hoveredClickables.Count > 0 ? Cursor.Pointer : Cursor.Default);
    }
}
