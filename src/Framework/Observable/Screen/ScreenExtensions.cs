using System.Numerics;
using Velmora.Engine;

namespace RADadedudev;

/// <summary>How many corners of a box lie in an area, and the box's rectangle on the screen.</summary>
public readonly record struct RectIntersectionInfo(int IntersectingCorners, Rect OwnScreenRect);

/// <summary>Where boxes are on the screen.</summary>
public static class ScreenExtensions
{
    /// <summary>The upright rectangle round a box, in canvas units from the lower left corner of the screen.</summary>
    public static Rect GetScreenSpaceRect(this Box box)
    {
        var rect = box.WorldRect;
        if (CameraOf(box) is not { } camera)
            return rect;

        var (low, high) = (camera.ToScreen(new(rect.X, rect.Y)), camera.ToScreen(new(rect.Right, rect.Top)));
        return new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }

    /// <summary>How much of a box can be seen in an area. One that reaches from below it to above it counts as seen whole.</summary>
    public static RectIntersectionInfo GetScreenSpaceIntersection(this Box box, Rect intersectWith)
    {
        var own = box.GetScreenSpaceRect();
        ReadOnlySpan<Vector2> corners = [new(own.X, own.Y), new(own.Right, own.Y), new(own.X, own.Top), new(own.Right, own.Top)];
        var inside = 0;
        foreach (var corner in corners)
            inside += intersectWith.Contains(corner) ? 1 : 0;
        if (inside == 0 && own.Y < intersectWith.Y && own.Top > intersectWith.Top)
            inside = corners.Length;
        return new(inside, own);
    }

    /// <summary>
    /// Moves a box back onto the screen. The padding to keep free and the answer, 1 for each edge that it was pushed away from,
    /// have the order left, right, bottom, top.
    /// </summary>
    public static Vector4 ClampInScreen(this Box box, Vector4 padding = default)
    {
        var own = box.GetScreenSpaceRect();
        var left = padding.X - own.X;
        var right = own.Right - (Screen.Width - padding.Y);
        var bottom = padding.Z - own.Y;
        var top = own.Top - (Screen.Height - padding.W);
        var shift = new Vector2(MathF.Max(left, 0) - MathF.Max(right, 0), MathF.Max(bottom, 0) - MathF.Max(top, 0));
        if (shift != Vector2.Zero)
            box.Node.WorldPosition += new Vector3(shift / (CameraOf(box)?.Zoom ?? 1), 0);
        return new(left > 0 ? 1 : 0, right > 0 ? 1 : 0, bottom > 0 ? 1 : 0, top > 0 ? 1 : 0);
    }
    /// <summary>The camera that shows the canvas of a box; none when the canvas lies on the screen itself.</summary>
    private static Camera? CameraOf(Box box) =>
        box.Node.GetInParents<Canvas>() is { Root.IsInWorld: true } ? GameHelper.instance?.currentSceneCam ?? Camera.Main : null;
}
