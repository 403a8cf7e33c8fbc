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

    public bool CursorIsDragging() => CurrentCursor == Cursor.Dragging;

    public bool CursorIsPointer() => CurrentCursor == Cursor.Pointer;

    public bool CursorIsDraggable() => CurrentCursor == Cursor.Draggable;

    public bool IsUsingCustomCursor() => CurrentCursor is Cursor.Draggable or Cursor.Dragging;
}
