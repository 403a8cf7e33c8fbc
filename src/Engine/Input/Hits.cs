/*
 * Walks the node trees of the canvases from the front to the back and collects the nodes that a
 * screen point hits. Top and All share Find, which asks the screen's canvases first and then,
 * camera by camera, those in the world. Visit carries the point down into each node's own space
 * and adds children before their parent, so the list runs from topmost to lowest. With onlyTop the
 * search stops at the first hit.
 */
using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Finds what lies under a point of the screen.</summary>
public static class Hits
{
    /// <summary>
    /// Only Top uses this list, and clears it at each call; All fills the list of its caller.
    /// </summary>
    private static readonly List<Node> Found = [];

    /// <summary>The topmost thing on a canvas that the pointer can hit there; none over the open world.</summary>
    public static Node? Top(Vector2 point)
    {
        Found.Clear();
        Find(point, Found, onlyTop: true);
        return Found.Count > 0 ? Found[0] : null;
    }

    /// <summary>Everything there on all canvases, topmost first.</summary>
    public static void All(Vector2 point, List<Node> into)
    {
        into.Clear();
        Find(point, into, onlyTop: false);
    }

    private static void Find(Vector2 point, List<Node> found, bool onlyTop)
    {
        // Sizes and places are read below, so the layout has to be done before.
        Screen.Layout();
        for (var i = Canvas.Roots.Count - 1; i >= 0 && !(onlyTop && found.Count > 0); i--)
        {
            var canvas = Canvas.Roots[i];
            // A place that can't be inverted, as with a scale of zero, covers no area, and its
            // canvas is passed over. The y is negated because Visit counts downwards.
            if (!canvas.IsInWorld && Matrix3x2.Invert(Painter.WorldPlaceOf(canvas.Node.Parent), out var inverse))
                Visit(canvas.Node, Vector2.Transform(new(point.X, -point.Y), inverse), found, onlyTop);
        }
        for (var i = Camera.Running.Count - 1; i >= 0 && !(onlyTop && found.Count > 0); i--)
            FindInWorld(Camera.Running[i], point, found, onlyTop);
    }

    private static void FindInWorld(Camera camera, Vector2 point, List<Node> found, bool onlyTop)
    {
        // Each camera sees the same screen point at another place in the world, so it is worked
        // out anew for each.
        var world = camera.ToWorld(point);
        for (var i = Canvas.Roots.Count - 1; i >= 0 && !(onlyTop && found.Count > 0); i--)
        {
            var canvas = Canvas.Roots[i];
            if (canvas.IsInWorld && camera.Sees(canvas.Node) && Matrix3x2.Invert(Painter.WorldPlaceOf(canvas.Node.Parent), out var inverse))
                Visit(canvas.Node, Vector2.Transform(new(world.X, -world.Y), inverse), found, onlyTop);
        }
    }

    // The point is relative to the parent's pivot, y down. What is drawn last is asked first.
    private static bool Visit(Node node, Vector2 point, List<Node> found, bool onlyTop)
    {
        if (!node.Active || node.Get<Box>() is not { } box || !Matrix3x2.Invert(Painter.PlaceOf(node), out var inverse))
            return false;
        var local = Vector2.Transform(point, inverse);
        // Outside the reach the children aren't asked either, so the reach decides for the whole
        // branch.
        if (!box.Reach.Contains(local.X, local.Y))
            return false;
        var size = box.Size;
        // From the pivot to the top left corner, with the pivot's y counted from below: in a box
        // of 100 by 40 with its pivot at (0.5, 0.5), the point (0, 0) becomes (50, 20).
        var own = new SKPoint(local.X + box.Pivot.X * size.X, local.Y + (1 - box.Pivot.Y) * size.Y);
        var area = new SKRect(0, 0, size.X, size.Y);
        var (isTarget, isDrawn, isFilled) = (false, false, false);
        foreach (var component in node.ComponentList)
        {
            switch (component)
            {
                // Both cases shut out the node with all its children, whatever was found on it
                // before. A ScrollView gets to the next case only when the point is inside its
                // area.
                case OpacityGroup { IsRunning: true } group when group.Alpha <= 0 || !group.BlocksHits:
                case Clip { IsRunning: true } or ScrollView { IsRunning: true } when !area.Contains(own):
                    return false;
                // The wheel moves it between its cards, too.
                case ScrollView { IsRunning: true, HasMore: true }:
                    isTarget = true;
                    break;
                case Graphic { IsRunning: true } graphic:
                    isDrawn = true;
                    isTarget |= graphic.IsTarget && graphic.Covers(own, area);
                    break;
                case IFillsBox { FillsBox: true }:
                    isFilled = true;
                    break;
            }
        }
        // Decided after the loop, because the components may come in any order: a running Graphic
        // has the say over its own shape, and the filled box counts only without one.
        isTarget |= isFilled && !isDrawn && area.Contains(own);
        var children = node.ChildList;
        for (var i = children.Count - 1; i >= 0; i--)
        {
            // When everything is wanted, a hit child hides neither its siblings nor its parent.
            if (Visit(children[i], local, found, onlyTop) && onlyTop)
                return true;
        }
        if (isTarget)
            found.Add(node);
        return isTarget;
    }
}
