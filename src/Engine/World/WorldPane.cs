using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// A pane in a canvas through which the world is seen. What the camera looks at appears in its middle, and drags and the wheel
/// push and pull the world there.
/// </summary>
public sealed class WorldPane : Graphic, IDrag
{
    private static readonly List<WorldPane> Running = [];

    private Camera? shifted;

    protected internal override float Overhang => 0;

    /// <summary>Of a canvas whose pixels were kept all is still right but what is seen through its panes.</summary>
    internal static void Renew(SKCanvas surface, Canvas canvas)
    {
        // A graphics card keeps no pixels of it.
        if (surface.Context is not null)
            return;
        foreach (var pane in Running)
        {
            if (pane.Node.GetInParents<Canvas>()?.Root != canvas)
                continue;
            var place = pane.Box.WorldRect;
            var (left, top, scale) = (Screen.Area.Left, Screen.Area.Top, Screen.Scale);
            SKRect seen = SKRectI.Ceiling(new(
                left + (place.X * scale), top + ((Screen.Height - place.Top) * scale), left + (place.Right * scale), top + ((Screen.Height - place.Y) * scale)), true);
            surface.Save();
            surface.ResetMatrix();
            surface.ClipRect(seen);
            Screen.DrawWorld(surface, seen);
            Painter.Paint(surface, canvas.Node, Painter.WorldPlaceOf(canvas.Node.Parent) * Screen.View, Screen.Area, seen);
            surface.Restore();
        }
    }

    internal static void Clear() => Running.Clear();

    /// <summary>Only takes the drag away from what would scroll; <see cref="Gestures"/> tells whoever moves the camera.</summary>
    public void OnDrag(PointerEvent pointer)
    {
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        Running.Add(this);
    }

    protected internal override void OnLateFrame()
    {
        shifted = Camera.Main;
        shifted?.Shift = Box.WorldRect.Center - new System.Numerics.Vector2(Screen.Width, Screen.Height) / 2;
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Running.Remove(this);
        shifted?.Shift = default;
        shifted = null;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
    }

    internal override void Paint(SKCanvas canvas, System.Numerics.Vector2 size)
    {
        var area = new SKRect(0, 0, size.X, size.Y);
        var seen = SKRect.Intersect(canvas.TotalMatrix.MapRect(area), Screen.Area);
        if (seen.IsEmpty)
            return;
        canvas.Save();
        canvas.ClipRect(area);
        Screen.DrawWorld(canvas, seen);
        canvas.Restore();
    }
}
