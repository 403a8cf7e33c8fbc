using System.Numerics;

namespace Velmora.Engine;

/// <summary>One pointer, from its press to its release: the mouse or a finger. All steps of a press get the same record.</summary>
public sealed class PointerEvent
{
    /// <summary>0 is the left mouse button or the first finger.</summary>
    public int Id { get; init; }

    /// <summary>Canvas units, from the lower left corner of the screen.</summary>
    public Vector2 Position { get; set; }

    /// <summary>Since the frame before.</summary>
    public Vector2 Delta { get; set; }

    public Vector2 PressPosition { get; set; }

    /// <summary>Where the drag was taken up.</summary>
    public Vector2 DragPosition { get; set; }

    /// <summary>Game time.</summary>
    public double PressTime { get; set; }

    public double LastMoveTime { get; set; }

    public bool IsPressed { get; set; }

    public bool IsDragging { get; set; }

    /// <summary>Notches since the frame before; up and right are positive.</summary>
    public Vector2 Wheel { get; set; }

    /// <summary>Somebody has dealt with this step; nobody further up gets it.</summary>
    public bool Used { get; set; }

    /// <summary>Cleared by whoever made something else of the press: a drag, a long press.</summary>
    public bool EligibleForClick { get; set; }

    /// <summary>What is under the pointer now, topmost; none over the world.</summary>
    public Node? Hovered { get; set; }

    /// <summary>What lay topmost when it was pressed.</summary>
    public Node? Pressed { get; set; }

    /// <summary>Who took the press and gets the release.</summary>
    public Node? Taker { get; internal set; }

    public Node? Dragged { get; internal set; }

    internal Node? ClickTarget { get; set; }

    /// <summary>It was held still for a while, so a drag that follows means something else than a quick one.</summary>
    public bool WasHeld { get; internal set; }
}
