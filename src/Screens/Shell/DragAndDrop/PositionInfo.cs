/*
 * Records the parent, sibling index, anchors and scale of a box before DraggableObject hangs it on
 * its drag parent, so that Reset can write them back.
 */
using System.Numerics;

namespace Velmora.Screens.Shell;

/// <summary>Where an element was, to put it back.</summary>
internal sealed record PositionInfo(Node? Parent, int SiblingIndex, Vector2 AnchorMin, Vector2 AnchorMax, Vector2 Pivot, Vector2 Offset, Vector2 SizeDelta, Vector3 Scale)
{
    public static PositionInfo Of(Box box) =>
        new(box.Node.Parent, box.Node.SiblingIndex, box.AnchorMin, box.AnchorMax, box.Pivot, box.Offset, box.SizeDelta, box.Node.Scale);

    public void Reset(Box box)
    {
        box.Node.SetParent(Parent);
        // Comes after SetParent, because the index counts among the children of the restored
        // parent.
        box.Node.SiblingIndex = SiblingIndex;
        (box.AnchorMin, box.AnchorMax, box.Pivot, box.Offset, box.SizeDelta) = (AnchorMin, AnchorMax, Pivot, Offset, SizeDelta);
        box.Node.Scale = Scale;
    }
}
