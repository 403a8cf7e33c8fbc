using System.Numerics;
using Velmora.Engine;

namespace RADadedudev;

/// <summary>How a box lies in its parent, to be given to another one, or to the same one under another parent.</summary>
public readonly struct RectTransformHelper(Box box)
{
    private readonly (Vector2 Min, Vector2 Max) anchors = (box.AnchorMin, box.AnchorMax);
    private readonly Vector2 pivot = box.Pivot;
    private readonly Vector2 offset = box.Offset;
    private readonly Vector2 sizeDelta = box.SizeDelta;
    private readonly Vector3 scale = box.Node.Scale;
    private readonly Vector3 angles = box.Node.Angles;

    public void CopyTo(Box other)
    {
        (other.AnchorMin, other.AnchorMax) = anchors;
        (other.Pivot, other.Offset, other.SizeDelta) = (pivot, offset, sizeDelta);
        (other.Node.Scale, other.Node.Angles) = (scale, angles);
    }
}

public static class RectTransformExtensions
{
    /// <summary>Fills the parent.</summary>
    public static void StretchInParent(this Box box) => box.Stretch();
}
