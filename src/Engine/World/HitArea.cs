using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>A part of the world that the pointer can hit. It lies as far in front as the graphic on its node or the nearest one above.</summary>
public abstract class HitArea : Behaviour
{
    private static readonly List<HitArea> Running = [];

    protected internal override void OnEnabled() => Running.Add(this);

    protected internal override void OnDisabled() => Running.Remove(this);

    /// <summary>In units of the node, y up.</summary>
    public abstract bool Covers(Vector2 point);

    internal static HitArea? Top(Vector2 world, int layers)
    {
        HitArea? top = null;
        var (order, depth) = (0, 0f);
        foreach (var area in Running)
        {
            if ((layers >> area.Node.Layer & 1) == 0 || !Matrix3x2.Invert(Painter.WorldPlaceOf(area.Node), out var inverse))
                continue;
            var local = Vector2.Transform(new(world.X, -world.Y), inverse);
            if (!area.Covers(new(local.X, -local.Y)))
                continue;
            var own = area.Node.GetInParents<WorldGraphic>()?.Order ?? 0;
            var away = area.Node.WorldPosition.Z;
            if (top is not null && (own < order || (own == order && away > depth)))
                continue;
            (top, order, depth) = (area, own, away);
        }
        return top;
    }

    internal static void Clear() => Running.Clear();
}

public sealed class BoxArea : HitArea
{
    [Stored] public Vector2 Size { get; set; } = Vector2.One;

    /// <summary>From the place of the node to the middle of the box.</summary>
    [Stored] public Vector2 Offset { get; set; }

    public override bool Covers(Vector2 point)
    {
        var away = Vector2.Abs(point - Offset);
        return away.X <= Size.X / 2 && away.Y <= Size.Y / 2;
    }
}

public sealed class PolygonArea : HitArea
{
    /// <summary>The corners of its outline in their order; it may bend inwards.</summary>
    [Stored] public Vector2[] Points { get; set; } = [];

    public override bool Covers(Vector2 point)
    {
        var inside = false;
        for (int i = 0, before = Points.Length - 1; i < Points.Length; before = i++)
        {
            var (a, b) = (Points[i], Points[before]);
            if (a.Y > point.Y != b.Y > point.Y && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X)
                inside = !inside;
        }
        return inside;
    }
}

/// <summary>What is seen of the sprite on its node. Soft shadows let the pointer through.</summary>
public sealed class PictureArea : HitArea
{
    private const byte LeastSolid = 128;

    /// <summary>The picture is painted into it whenever somebody asks, so nothing has to be kept of its shape.</summary>
    private static readonly SKBitmap Pixel = new(new SKImageInfo(1, 1, SKColorType.Alpha8));
    private static readonly SKCanvas Canvas = new(Pixel);

    public override bool Covers(Vector2 point)
    {
        if (Node.Get<Sprite>() is not { Color.Alpha: > 0, DrawnStep: > 0 } sprite || !sprite.LocalArea.Contains(point.X, -point.Y))
            return false;
        // In the size in which it was drawn the picture is at hand.
        var (area, scale) = (sprite.LocalArea, sprite.DrawnStep * Screen.Scale);
        var corner = new Vector2(area.Left - point.X, area.Top + point.Y) * scale + new Vector2(0.5f);
        Canvas.Clear();
        sprite.Picture?.Paint(Canvas, SKRect.Create(corner.X, corner.Y, area.Width * scale, area.Height * scale), SKColors.White);
        return Pixel.GetPixelSpan()[0] >= LeastSolid;
    }
}
