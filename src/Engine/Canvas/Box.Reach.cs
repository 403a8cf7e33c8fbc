using SkiaSharp;

namespace Velmora.Engine;

// How far a box with all below it can be seen or hit: what lies outside the window is never looked at.
public sealed partial class Box
{
    private SKRect reach;
    private bool isReachKnown;

    /// <summary>Where it was when it was drawn last, in pixels of the surface.</summary>
    internal SKRect Seen { get; set; }

    internal bool IsDamaged { get; set; }

    /// <summary>Relative to the pivot, y down.</summary>
    internal SKRect Reach
    {
        get
        {
            if (!isReachKnown)
            {
                isReachKnown = true;
                reach = FindReach();
            }
            return reach;
        }
    }

    internal void ForgetReach()
    {
        for (var box = this; box is { isReachKnown: true }; box = Above(box.Node))
            box.isReachKnown = false;
    }

    private SKRect FindReach()
    {
        var own = new SKRect(-pivot.X * size.X, (pivot.Y - 1) * size.Y, (1 - pivot.X) * size.X, pivot.Y * size.Y);
        var far = own;
        foreach (var component in Node.ComponentList)
        {
            if (component is Clip { Enabled: true } or ScrollView { Enabled: true })
                return own;
            if (component is Graphic { Enabled: true } graphic)
            {
                var overhang = MathF.Max(graphic.Overhang, graphic.HitMargin);
                far.Union(SKRect.Inflate(own, overhang, overhang));
            }
        }
        foreach (var child in Node.ChildList)
        {
            if (child.ActiveSelf && child.Get<Box>() is { } box)
                far.Union(Painter.Cover(box.Reach, Painter.PlaceOf(child)));
        }
        return far;
    }
}
