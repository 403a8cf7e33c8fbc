using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Walks a tree of boxes from back to front and draws what can be seen. All drawing is with y down.</summary>
internal static class Painter
{
    /// <summary>Added to the places where things are seen, while something else than the screen is drawn.</summary>
    public static SKPoint Corner { get; set; }

    public static SKRect Seen(SKRect place) => SKRect.Create(place.Left + Corner.X, place.Top + Corner.Y, place.Width, place.Height);

    /// <summary>
    /// Draws the node with all below it. The matrix leads from the parent's pivot to the surface.
    /// Of what is visible only the damaged part is drawn.
    /// </summary>
    public static void Paint(SKCanvas surface, Node node, in Matrix3x2 parent, SKRect visible, SKRect damage)
    {
        if (!node.Active || node.Get<Box>() is not { } box)
            return;
        var own = PlaceOf(node) * parent;
        var bounds = Cover(box.Reach, own);
        bounds.Intersect(visible);
        if (bounds.IsEmpty)
        {
            box.Seen = default;
            return;
        }
        if (!bounds.IntersectsWith(damage))
            return;
        box.Seen = Seen(bounds);

        var (alpha, clip, scroll) = LimitsOf(node);
        if (alpha <= 0)
            return;

        if (alpha < 1)
        {
            bounds.Intersect(damage);
            var area = SKRectI.Ceiling(bounds, outwards: true);
            var layer = Layers.Begin(surface, area, alpha);
            PaintContent(layer, node, box, own, clip, scroll, visible, damage);
            Layers.End(surface, layer, area, alpha);
        }
        else
            PaintContent(surface, node, box, own, clip, scroll, visible, damage);
    }

    private static void PaintContent(SKCanvas surface, Node node, Box box, in Matrix3x2 own, Clip? clip, ScrollView? scroll, SKRect visible, SKRect damage)
    {
        var restore = surface.SaveCount;
        var size = box.Size;
        var corner = Matrix3x2.CreateTranslation(-box.Pivot.X * size.X, (box.Pivot.Y - 1) * size.Y) * own;
        if (clip is not null || scroll is not null)
        {
            var area = new SKRect(0, 0, size.X, size.Y);
            surface.Save();
            surface.SetMatrix(ToSkia(corner));
            ClipTo(surface, area, clip?.Radius ?? 0);
            visible.Intersect(Cover(area, corner));
        }
        var matrix = ToSkia(OnWholePixels(corner));
        foreach (var component in node.ComponentList)
        {
            if (component is Graphic { IsRunning: true } graphic)
            {
                surface.SetMatrix(matrix);
                graphic.Paint(surface, size);
            }
        }
        var children = node.ChildList;
        Node? inFront = null;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i].Get<Box>() is { InFront: true })
                inFront = children[i];
            else
                Paint(surface, children[i], own, visible, damage);
        }
        if (inFront is not null)
            Paint(surface, inFront, own, visible, damage);
        if (scroll is not null)
        {
            surface.SetMatrix(matrix);
            scroll.PaintMark(surface, size);
        }
        surface.RestoreToCount(restore);
    }

    private static (float Alpha, Clip? Clip, ScrollView? Scroll) LimitsOf(Node node)
    {
        var alpha = 1f;
        Clip? clip = null;
        ScrollView? scroll = null;
        foreach (var component in node.ComponentList)
        {
            switch (component)
            {
                case OpacityGroup { IsRunning: true } group:
                    alpha *= Math.Clamp(group.Alpha, 0, 1);
                    break;
                case Clip { IsRunning: true } found:
                    clip = found;
                    break;
                case ScrollView { IsRunning: true } found:
                    scroll = found;
                    break;
            }
        }
        return (alpha, clip, scroll);
    }

    private static void ClipTo(SKCanvas surface, SKRect area, float radius)
    {
        if (radius > 0)
        {
            using var shape = new SKRoundRect(area, radius);
            surface.ClipRoundRect(shape, SKClipOperation.Intersect, true);
        }
        else
            surface.ClipRect(area);
    }

    /// <summary>From the node's pivot to its parent's, both with y down. What is turned out of the plane is seen from straight ahead.</summary>
    public static Matrix3x2 PlaceOf(Node node)
    {
        if (node.Angles == Vector3.Zero)
            return new(node.Scale.X, 0, 0, node.Scale.Y, node.Position.X, -node.Position.Y);
        return Flatten(node.LocalMatrix);
    }

    public static Matrix3x2 WorldPlaceOf(Node? node) => node is null ? Matrix3x2.Identity : Flatten(node.WorldMatrix);

    internal static Matrix3x2 Flatten(in Matrix4x4 matrix) =>
        new(matrix.M11, -matrix.M12, -matrix.M21, matrix.M22, matrix.M41, -matrix.M42);

    /// <summary>What is neither turned nor scaled begins on a whole pixel: kept pixels stay sharp, and copying them costs a third of mixing them.</summary>
    private static Matrix3x2 OnWholePixels(Matrix3x2 matrix)
    {
        if (matrix is { M12: 0, M21: 0 } && matrix.M11 == Screen.Scale)
            (matrix.M31, matrix.M32) = (MathF.Round(matrix.M31), MathF.Round(matrix.M32));
        return matrix;
    }

    /// <summary>The upright rectangle round a rectangle that a matrix has moved.</summary>
    public static SKRect Cover(SKRect rect, in Matrix3x2 matrix)
    {
        var center = Vector2.Transform(new(rect.MidX, rect.MidY), matrix);
        var (halfWidth, halfHeight) = (rect.Width / 2, rect.Height / 2);
        var x = MathF.Abs(matrix.M11) * halfWidth + MathF.Abs(matrix.M21) * halfHeight;
        var y = MathF.Abs(matrix.M12) * halfWidth + MathF.Abs(matrix.M22) * halfHeight;
        return new(center.X - x, center.Y - y, center.X + x, center.Y + y);
    }

    public static SKMatrix ToSkia(in Matrix3x2 matrix) =>
        new(matrix.M11, matrix.M21, matrix.M31, matrix.M12, matrix.M22, matrix.M32, 0, 0, 1);
}
