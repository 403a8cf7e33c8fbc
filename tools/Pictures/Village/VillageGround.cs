/*
 * Renders the land of a village in two steps: Shot asks Look for the colour and height of each
 * ground point, then VillageScenery paints plants, people and bridge on the finished picture. Look
 * layers meadow, worn earth, lanes and river, in that order. Lanes, river and inner area are
 * static masks in canvas units, drawn once and shared by all tribes and scales. They cover the
 * whole screen only; beyond it Mask.At holds the edge value, so the road runs straight on into the
 * land below.
 */
namespace Velmora.Pictures;

/// <summary>The land under a village: meadow, lanes between the plots, river, bridge, trees and a few people.</summary>
public sealed class VillageGround
{
    private static readonly Vector3 Trodden = Light("#b0a263"), Worn = Light("#1a1508");
    private static readonly Vector3 Bank = Light("#c7b07a"), Foam = Light("#e2f2ea"), Shallow = Light("#6bb8b4"), Deep = Light("#2f7c93"), Gleam = Light("#a9d6d4");

    private static readonly Mask Lanes = new(VillageLayout.Width, VillageLayout.Height, 4.5f, DrawLanes);
    private static readonly Mask River = new(VillageLayout.Width, VillageLayout.Height, 13, DrawRiver);
    private static readonly Mask Inside = new(VillageLayout.Width, VillageLayout.Height, 13, static (canvas, paint) =>
        canvas.DrawOval(VillageLayout.Middle.X, VillageLayout.Middle.Y, 272, 262, paint));

    private readonly Tribe tribe;
    private readonly Material lane;

    private VillageGround(Tribe tribe)
    {
        this.tribe = tribe;
        lane = tribe.MakeBuilder(0).Look.Plot;
    }

    public static SKBitmap Draw(Tribe tribe, Lighting light, LandPart land, float scale)
    {
        var ground = new VillageGround(tribe);
        // The builder is left empty, so that only the ground is seen.
        var picture = new Shot(new(seed: 1), VillageLayout.View(land, scale)) { Ground = new(ground.Look) { Relief = 0.55f, Grain = 0.03f }, Quality = Quality.Ground }.Draw(light);
        using var canvas = new SKCanvas(picture);
        // The scenery counts from the top of the whole screen, so the canvas is shifted by the
        // part's top, as VillageLayout.View shifts the camera.
        canvas.Translate(0, -land.Top * scale);
        VillageScenery.Draw(canvas, tribe, light, land, scale);
        return picture;
    }

    private void Look(Material material, ref Surface point)
    {
        var (x, y) = (point.Place.X, point.Place.Y);
        // The noise follows the ground, but the masks are drawn as the screen sees them, so they
        // need the projected place.
        var screen = VillageLayout.OnScreen(point.Place);
        var (broad, fine) = (Clouds(x * 0.7f, y * 0.7f, 81, 3) - 0.5f, Spots(x * 6, y * 6, 83) - 0.5f);
        var color = Meadow.Color(tribe, x, y, out var height);

        var inside = Inside.At(screen);
        color = Mix(color, color * V(1.12f, 0.99f, 0.95f) + Worn, inside * 0.55f);
        color = Mix(color, Trodden * (0.9f + 0.25f * fine), inside * Step(0.02f, 0.22f, broad) * 0.55f);

        var road = Lanes.At(screen);
        // Saves the lane's look where it would hardly show: at 0.05 the noise adds at most about
        // 0.275 + 0.08, which only just reaches the lower edge 0.40.
        if (road > 0.05f)
        {
            var paved = point;
            lane.Look(ref paved);
            var share = Step(0.40f, 0.62f, road + broad * 0.55f + fine * 0.16f);
            // The last factor darkens the border of the lane: 14% at a share of 0.5, nothing at 0
            // or 1.
            color = Mix(color, paved.Color * Mix(0.86f, 1, Step(0.5f, 0.95f, road)), share) * (1 - 0.56f * share * (1 - share));
            height = Mix(height, 0.10f + paved.Height * 0.8f, share);
        }

        var river = River.At(screen) + broad * 0.16f;
        // Water leaves the land as it is up to 0.22, where the bank begins, so this limit makes no
        // visible edge.
        if (river > 0.18f)
            color = Water(color, river, broad, fine, point.Place, ref height);
        (point.Color, point.Height, point.Alpha) = (color, height, 1);
    }

    private static Vector3 Water(Vector3 land, float river, float broad, float fine, Vector3 place, ref float height)
    {
        // Turns the ground axes into right and back as seen on the screen. Back is scaled more
        // than right below, which stretches the ripples sideways.
        var (right, back) = ((place.X + place.Y) * Diagonal, (place.Y - place.X) * Diagonal);
        var share = Step(0.46f, 0.50f, river);
        var water = Mix(Shallow, Deep, Step(0.48f, 0.95f, river)) * (0.94f + 0.12f * Spots(right * 1.1f + broad * 3, back * 2.3f, 91));
        // One step rises and the other falls, which leaves a thin band of foam, full from 0.50 to
        // 0.52 and gone at 0.56.
        water = Mix(water, Foam, Step(0.47f, 0.50f, river) * Step(0.56f, 0.52f, river) * 0.75f);
        water = Mix(water, Gleam, Step(0.80f, 0.92f, Spots(right * 1.1f, back * 4, 93)) * 0.38f);
        height = Mix(height, -0.1f, share);
        return Mix(Mix(land, Bank * (0.92f + 0.3f * fine), Step(0.22f, 0.40f, river) * 0.9f), water, share);
    }

    private static void DrawLanes(SKCanvas canvas, SKPaint paint)
    {
        var middle = VillageLayout.Middle;
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 20;
        foreach (var from in VillageLayout.Slots)
        {
            foreach (var to in VillageLayout.Slots)
            {
                // Between diagonal neighbours, but not everywhere: it is a village, no chess board.
                if (from.Slot >= to.Slot || Math.Abs(from.Column - to.Column) != 1 || Math.Abs(from.Row - to.Row) != 1)
                    continue;
                // Leaves out some lanes, but never one that begins or ends in column 0.
                if (Chance(from.Slot, to.Slot, 3) < 0.30f && from.Column != 0 && to.Column != 0)
                    continue;
                var (a, b) = (VillageLayout.PlaceOf(from.Column, from.Row), VillageLayout.PlaceOf(to.Column, to.Row));
                // The control point moves up to 15 units sideways and half of that up or down, as
                // the view flattens depth by half.
                var bend = (a + b) / 2 + new Vector2(Chance(from.Slot, to.Slot) - 0.5f, (Chance(to.Slot, from.Slot) - 0.5f) / 2) * 30;
                using var lane = new SKPathBuilder();
                lane.MoveTo(a.X, a.Y);
                lane.QuadTo(bend.X, bend.Y, b.X, b.Y);
                using var path = lane.Detach();
                canvas.DrawPath(path, paint);
            }
        }
        paint.StrokeWidth = 27;
        // The loop above joins only neighbouring rows, so these two links within a row are drawn
        // separately.
        foreach (var row in (ReadOnlySpan<int>)[-3, 3])
        {
            var (left, right) = (VillageLayout.PlaceOf(-1, row), VillageLayout.PlaceOf(1, row));
            canvas.DrawLine(left.X, left.Y, right.X, right.Y, paint);
        }
        paint.StrokeWidth = 42;
        using (var road = new SKPathBuilder())
        {
            road.MoveTo(middle.X, middle.Y + 207);
            road.LineTo(middle.X, middle.Y + 320);
            // Ends 20 units below the screen, so that neither the round cap nor the blur thins the
            // road at the border.
            road.CubicTo(middle.X, middle.Y + 380, middle.X - 35, middle.Y + 420, middle.X - 20, VillageLayout.Height + 20);
            using var path = road.Detach();
            canvas.DrawPath(path, paint);
        }
        paint.Style = SKPaintStyle.Fill;
        canvas.DrawOval(middle.X, middle.Y, 85, 46, paint);
    }

    private static void DrawRiver(SKCanvas canvas, SKPaint paint)
    {
        (paint.Style, paint.StrokeWidth) = (SKPaintStyle.Stroke, 64);
        using var river = new SKPathBuilder();
        // Starts and ends 40 units outside the screen for the same reason as the road. The scenery
        // uses RiverAt too, for the bridge and for trees that keep clear of the water.
        river.MoveTo(-40, VillageLayout.RiverAt(-40));
        for (var x = -30; x <= VillageLayout.Width + 40; x += 10)
            river.LineTo(x, VillageLayout.RiverAt(x));
        using var path = river.Detach();
        canvas.DrawPath(path, paint);
    }
}
