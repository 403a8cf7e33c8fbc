/*
 * Paints the upright things of a village onto ground that is already rendered, on a canvas shifted
 * to the part of the land. Above and below the screen there are only woods; the whole screen also
 * gets plants in the gaps, people, a cart and the bridge. Places are kept in canvas units and
 * multiplied by the scale just before drawing. Things are sorted by their foot's Y, so nearer ones
 * cover those behind.
 */
namespace Velmora.Pictures;

/// <summary>What stands on the land around the plots, back to front.</summary>
internal static class VillageScenery
{
    /// <summary>So many different ones.</summary>
    private const int People = 5;

    /// <summary>People on the road and, as columns and rows, where four plots meet.</summary>
    private static readonly Vector2[] OnTheRoad = [new(5, 236), new(-5, 278), new(4, 316), new(-7, 352)];
    /// <summary>
    /// Gaps leaves these places out, so that no plant grows where somebody stands.
    /// </summary>
    private static readonly (int Column, int Row)[] InTheVillage = [(0, -3), (0, -1), (0, 1), (-1, 0), (1, 0), (2, 1), (-2, -1), (1, -2), (-1, 2)];

    public static void Draw(SKCanvas canvas, Tribe tribe, Lighting light, LandPart land, float scale)
    {
        var unit = VillageLayout.UnitSize * scale;
        using var plants = new Plants(tribe, light, unit);
        if (land != LandPart.Whole)
        {
            foreach (var (place, kind) in Woods(land).OrderBy(static plant => plant.Place.Y))
                plants.Put(canvas, kind, place * scale);
            return;
        }

        var things = new List<(Vector2 Place, Action<Vector2> Put)>();
        things.AddRange(Woods(land).Concat(Gaps()).Select(plant => (plant.Place, (Action<Vector2>)(place => plants.Put(canvas, plant.Kind, place)))));
        var places = OnTheRoad.Select(static place => VillageLayout.Middle + place)
            .Concat(InTheVillage.Select(static gap => VillageLayout.PlaceOf(gap.Column, gap.Row) + new Vector2(Chance(gap.Column, gap.Row) * 16 - 8, 6)));
        // Five stamps serve thirteen places in turn. The array makes sure that each is rendered
        // once and can be disposed after the loop below, whose actions still use them.
        var people = Enumerable.Range(0, People).Select(i => Stamp.Of(Person(tribe, i), light, unit * 1.25f)).ToArray();
        things.AddRange(places.Select((place, i) => (place, (Action<Vector2>)(at => people[i % People].Put(canvas, at)))));

        var bridge = tribe.MakeBuilder(3);
        Bridge(bridge, 8.6f, 2.3f);
        var river = VillageLayout.RiverAt(VillageLayout.Middle.X) + 12;
        // Drawn at once and not sorted with the rest, so people, cart and trees always come on top
        // of the bridge.
        Put(bridge, new Vector2(VillageLayout.Middle.X + 1, river) * scale);
        var cart = tribe.MakeBuilder(4);
        using (cart.At(0, 0, 0, -55, 1.1f))
            cart.Cart(Stock.Hay);
        things.Add((new(VillageLayout.Middle.X - 11, VillageLayout.Middle.Y + 380), place => Put(cart, place)));

        foreach (var (place, put) in things.OrderBy(static thing => thing.Place.Y))
            put(place * scale);
        foreach (var person in people)
            person.Dispose();

        void Put(Builder builder, Vector2 place)
        {
            using var stamp = Stamp.Of(builder, light, unit);
            stamp.Put(canvas, place);
        }
    }

    /// <summary>Outside the wall, trees stand together in woods and leave the road and the river free.</summary>
    private static IEnumerable<(Vector2 Place, int Kind)> Woods(LandPart land)
    {
        // Seed and height must be the same for every part: each goes through the same 900 places
        // of the whole land first, so a tree near a border appears in both pictures.
        foreach (var (place, chance) in land.Places(seed: 4, height: 1000))
        {
            // Drawn before any place is skipped, because the next place comes from the same
            // Random. So a change to the conditions below does not move the other trees.
            var (kind, other, isBroad) = (chance.Next(3), chance.Next(Plants.Count), chance.Next(3) == 0);
            // An oval around the wall: 1.14 times 282 by 272 keeps trees about 321 units away
            // sideways and 310 up or down.
            var away = (place - VillageLayout.Middle) / new Vector2(282, 272);
            var density = Clouds(place.X * 0.012f, place.Y * 0.012f, 5, 3);
            var isRoad = MathF.Abs(place.X - VillageLayout.Middle.X + 8) < 34 && place.Y > VillageLayout.Middle.Y;
            if (away.Length() < 1.14f || density < 0.47f || isRoad || MathF.Abs(place.Y - VillageLayout.RiverAt(place.X)) < 53)
                continue;
            // In dense woods one tree in three is of kinds 0 to 2 and the others of 3 to 5; at the
            // thinner edge, up to 0.54, any kind may stand, bush and stones too.
            yield return (place, density > 0.54f ? isBroad ? kind : 3 + kind : other);
        }
    }

    /// <summary>Inside, something green grows where four plots meet.</summary>
    private static IEnumerable<(Vector2 Place, int Kind)> Gaps()
    {
        for (var row = -3; row <= 3; row++)
        {
            for (var column = -3; column <= 3; column++)
            {
                var chance = Chance(column, row, 12);
                // Four plots meet where column and row add up to an odd number; the last condition
                // cuts off the corners of the grid.
                if ((column + row) % 2 == 0 || InTheVillage.Contains((column, row)) || chance > 0.75f || Math.Abs(column) + Math.Abs(row) > 5)
                    continue;
                // A chance below 0.34 gives trees of kind 0 to 3. Above that it is bush or stones
                // by turns: 0.50 gives 10, even, so 6; 0.56 gives 11, odd, so 7.
                yield return (VillageLayout.PlaceOf(column, row) + new Vector2(Chance(row, column, 13) * 10 - 5, 18), chance < 0.34f ? (int)(chance * 9) : 6 + (int)(chance * 20) % 2);
            }
        }
    }

    private static Builder Person(Tribe tribe, int number)
    {
        var builder = tribe.MakeBuilder(50 + number).After(number);
        // Steps of 72° turn the five people in different directions around the full circle.
        using (builder.At(0, 0, 0, number * 72))
            builder.Man(hasSpear: number == 3);
        return builder;
    }

    /// <summary>Over the river, in the direction of the road: of stone where people build with stone.</summary>
    private static void Bridge(Builder b, float length, float width)
    {
        const int pieces = 14;
        var isStone = b is Roadwrights or ShieldKin or RiverPeople;
        var (floor, rail, cap) = isStone ? (b.Look.Base, b.Look.Base, b.Look.Trim) : (Stock.Plank, Stock.Log, Stock.Log);
        // Holds until the method ends, so the posts at the corners are turned along with the deck.
        using var _ = b.At(0, 0, 0, 45);
        // An arch from 0.12 at both ends to 0.54 in the middle. Each piece ends at the height
        // where the next begins, so the deck has no steps.
        static float Rise(float t) => 0.12f + 1.68f * t * (1 - t);
        for (var i = 0; i < pieces; i++)
        {
            var (from, to) = (i / (float)pieces, (i + 1) / (float)pieces);
            var (front, back, low, high) = (length * (from - 0.5f), length * (to - 0.5f), Rise(from), Rise(to));
            b.Quad(V(-width / 2, front, low), V(width / 2, front, low), V(width / 2, back, high), V(-width / 2, back, high), floor, isStone ? 3 : i, 0, front);
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                var (outer, inner) = (side * (width / 2 + 0.12f), side * (width / 2 - 0.12f));
                // The outer face reaches down to -0.1, below the ground, and so closes the side
                // under the arch; the next two are the inner face and the top of the rail.
                b.Quad(V(outer, front, -0.1f), V(outer, back, -0.1f), V(outer, back, high + 0.26f), V(outer, front, low + 0.26f), rail, 4, front);
                b.Quad(V(inner, back, high), V(inner, front, low), V(inner, front, low + 0.26f), V(inner, back, high + 0.26f), rail, 4, front);
                b.Quad(V(inner, front, low + 0.26f), V(outer, front, low + 0.26f), V(outer, back, high + 0.26f), V(inner, back, high + 0.26f), cap, 4, front);
            }
        }
        foreach (var (x, y) in Model.Corners(width, length))
            b.Block(V(x, y, 0), 0.4f, 0.4f, 0.72f, cap);
    }
}
