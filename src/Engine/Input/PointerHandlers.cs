namespace Velmora.Engine;

// Components that implement these hear of the pointer. Enter and exit reach the whole chain of nodes;
// all others the nearest node from the hit one upwards that has such a component, there every one of them.

public interface IPointerEnter
{
    void OnPointerEnter(PointerEvent pointer);
}

public interface IPointerExit
{
    void OnPointerExit(PointerEvent pointer);
}

public interface IPointerDown
{
    void OnPointerDown(PointerEvent pointer);
}

/// <summary>Goes to the node that took the press, wherever the pointer is by then.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerEvent pointer);
}

/// <summary>Pressed and released on the same node, without a drag between.</summary>
public interface IPointerClick
{
    void OnPointerClick(PointerEvent pointer);
}

/// <summary>Where nothing is drawn on its own node, the whole box can be clicked, also between what stands in it.</summary>
public interface IFillsBox
{
    bool FillsBox { get; }
}

/// <summary>The right mouse button. All other presses are those of the left one.</summary>
public interface IRightClick
{
    void OnRightClick(PointerEvent pointer);
}

/// <summary>Held still for 400 ms. No click follows, unless the handler sets <see cref="PointerEvent.EligibleForClick"/> again.</summary>
public interface ILongPress
{
    void OnLongPress(PointerEvent pointer);
}

/// <summary>Beside <see cref="IDrag"/>: a press began that may become its drag. Others may still take it as a click.</summary>
public interface IDragReady
{
    void OnDragReady(PointerEvent pointer);
}

public interface IBeginDrag
{
    void OnBeginDrag(PointerEvent pointer);
}

/// <summary>Whoever has this gets the drags that start on its node or below it.</summary>
public interface IDrag
{
    void OnDrag(PointerEvent pointer);
}

public interface IEndDrag
{
    void OnEndDrag(PointerEvent pointer);
}

/// <summary>Beside <see cref="IDrag"/>: lets drags in a direction that means nothing here go to somebody above.</summary>
public interface IDragFilter
{
    bool TakesDrag(PointerEvent pointer);
}

/// <summary>Something was let go over this node; <see cref="PointerEvent.Dragged"/> tells what.</summary>
public interface IDrop
{
    void OnDrop(PointerEvent pointer);
}

/// <summary>Goes on upwards until somebody sets <see cref="PointerEvent.Used"/>.</summary>
public interface IWheel
{
    void OnWheel(PointerEvent pointer);
}
