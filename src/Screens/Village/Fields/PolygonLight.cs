/*
 * Fills a polygon with one colour. Setting Points computes the box round them, from which Extent
 * and Pivot follow, and Draw scales the polygon from that box to the area it is given.
 */
using System.Numerics;
using SkiaSharp;

namespace Velmora.Screens.VillageViews;

/// <summary>A colour laid over a part of the world.</summary>
public sealed class PolygonLight : WorldGraphic
{
    /// <summary>
    /// Both corners stay zero until Points is first assigned, because a property initializer does
    /// not run the setter.
    /// </summary>
    private Vector2 lowest;
    private Vector2 highest;

    /// <summary>Relative to the node, y up.</summary>
    public Vector2[] Points
    {
        get;
        set
        {
            // Needs at least one point, as Aggregate throws on an empty array, and some width and
            // height, as the pivot is divided by both.
            field = value;
            (lowest, highest) = (value.Aggregate(Vector2.Min), value.Aggregate(Vector2.Max));
            // The node's own place as a share of the box: corners from (-20, -10) to (60, 30) give
            // (0.25, 0.25).
            Pivot = -lowest / (highest - lowest);
        }
    } = [Vector2.Zero, Vector2.One];

    public override Vector2 Extent => highest - lowest;

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        var scale = area.Width / Extent.X;
        using var builder = new SKPathBuilder();
        // Measuring y from the highest point turns y up into y down, so the top corner lands on 0.
        builder.AddPoly([.. Points.Select(point => new SKPoint((point.X - lowest.X) * scale, (highest.Y - point.Y) * scale))], true);
        using var path = builder.Detach();
        using var paint = new SKPaint { Color = Color, IsAntialias = true };
        canvas.DrawPath(path, paint);
    }
}
