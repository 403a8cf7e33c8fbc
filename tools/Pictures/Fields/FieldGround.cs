/*
 * Paints the land between the fields in two passes. First an empty scene is rendered whose ground
 * material colours meadow and lanes, the lanes being read from a mask that DrawLanes fills. Then
 * hedges and trees are put on the finished picture through a canvas. Random sources get fixed
 * seeds, so the plants stand in the same places whatever the tribe and the light.
 */
namespace Velmora.Pictures;

/// <summary>The land around and between the fields: meadow, lanes, hedges and woods.</summary>
public static class FieldGround
{
    private static readonly Vector3 Path = Light("#b8975f"), DarkPath = Light("#9c7c4a");
    private static readonly Mask Lanes = new(VillageLayout.Width, VillageLayout.Height, 2.5f, DrawLanes);

    public static SKBitmap Draw(Tribe tribe, Lighting light, LandPart land, float scale)
    {
        void Look(Material _, ref Surface point)
        {
            var (x, y) = (point.Place.X, point.Place.Y);
            var color = Meadow.Color(tribe, x, y, out var height);
            var lane = Lanes.At(VillageLayout.OnScreen(point.Place));
            if (lane > 0.05f)
            {
                var (broad, fine) = (Clouds(x * 0.7f, y * 0.7f, 81, 3) - 0.5f, Spots(x * 6, y * 6, 83) - 0.5f);
                // Noise frays the edge of the lane: with both noises at their middle the path
                // begins at a mask value of 0.42 and hides the meadow fully at 0.66.
                var share = Step(0.42f, 0.66f, lane + broad * 0.45f + fine * 0.2f);
                // The last factor darkens the seam, where share is one half: 1 - 0.6 * 0.5 * 0.5 =
                // 0.85. At 0 and 1 it changes nothing.
                color = Mix(color, Mix(Path, DarkPath, 0.5f + fine) * (0.95f + 0.3f * broad), share) * (1 - 0.6f * share * (1 - share));
            }
            (point.Color, point.Height, point.Alpha) = (color, height, 1);
        }

        var picture = new Shot(new(seed: 1), VillageLayout.View(land, scale)) { Ground = new(Look) { Relief = 0.55f, Grain = 0.03f }, Quality = Quality.Ground }.Draw(light);
        using var canvas = new SKCanvas(picture);
        canvas.Translate(0, -land.Top * scale);
        using var plants = new Plants(tribe, light, VillageLayout.UnitSize * scale);
        // Sorted by their height on the screen, so that nearer plants cover those behind them.
        foreach (var (place, kind) in Hedges().Concat(Woods(land)).OrderBy(static plant => plant.Place.Y))
            plants.Put(canvas, kind, place * scale);
        return picture;
    }

    /// <summary>Bushes and stones along the borders.</summary>
    private static IEnumerable<(Vector2 Place, int Kind)> Hedges()
    {
        var chance = new Random(8);
        for (var slot = 1; slot <= FieldPlan.Count; slot++)
        {
            var outline = FieldPlan.Outline(slot);
            for (var i = 0; i < outline.Length; i++)
            {
                // Neighbouring outlines that run the same way round walk a shared border in
                // opposite directions, so the test below keeps one of them: from (0, 0) to (10, 0)
                // it stays, on the way back 10 > 0 skips it.
                var (a, b) = (outline[i], outline[(i + 1) % outline.Length]);
                // Each border belongs to two fields.
                if (a.X + a.Y * 1.3f > b.X + b.Y * 1.3f)
                    continue;
                // A border of 50 gives 3 places and so plants at 1/3 and 2/3; corners stay free,
                // and a border under 30 gets none.
                var places = (int)((a - b).Length() / 15);
                for (var j = 1; j < places; j++)
                {
                    var place = Vector2.Lerp(a, b, j / (float)places);
                    if (chance.Next(5) <= 1 && place.Length() > 100)
                        yield return (VillageLayout.Middle + place, Plants.Bush + chance.Next(2));
                }
            }
        }
    }

    private static IEnumerable<(Vector2 Place, int Kind)> Woods(LandPart land)
    {
        foreach (var (place, chance) in land.Places(seed: 9, height: 1020))
        {
            var kind = chance.Next(Plants.Bush);
            var away = (place - VillageLayout.Middle) / new Vector2(314, 385);
            // Keeps trees off the road from DrawLanes: 48 to the left of the middle but 28 to the
            // right, as the road bends left.
            var isRoad = MathF.Abs(place.X - VillageLayout.Middle.X + 10) < 38 && place.Y > VillageLayout.Middle.Y;
            if (away.Length() > 1.03f && !isRoad && Clouds(place.X * 0.012f, place.Y * 0.012f, 5, 3) > 0.42f)
                yield return (place, kind);
        }
    }

    private static void DrawLanes(SKCanvas canvas, SKPaint paint)
    {
        var (x, y) = (VillageLayout.Middle.X, VillageLayout.Middle.Y);
        (paint.Style, paint.StrokeWidth) = (SKPaintStyle.Stroke, 7.5f);
        for (var slot = 1; slot <= FieldPlan.Count; slot++)
        {
            using var outline = new SKPathBuilder();
            outline.AddPoly([.. FieldPlan.Outline(slot).Select(corner => new SKPoint(x + corner.X, y + corner.Y))], true);
            using var path = outline.Detach();
            canvas.DrawPath(path, paint);
        }
        canvas.DrawOval(x, y, 86, 89, paint);
        paint.StrokeWidth = 23;
        canvas.DrawLine(x, y, x, y + 90, paint);
        using (var road = new SKPathBuilder())
        {
            road.MoveTo(x, y + 350);
            road.CubicTo(x, y + 400, x - 35, y + 420, x - 20, VillageLayout.Height + 20);
            using var path = road.Detach();
            canvas.DrawPath(path, paint);
        }
        paint.Style = SKPaintStyle.Fill;
        canvas.DrawOval(x, y, 75, 48, paint);
    }
}
