/*
 * Draws a village in layers: the ground, the back of the wall, the buildings and the front of the
 * wall, so that the buildings stand inside it. The buildings go on in the order of
 * VillageLayout.Slots without being sorted here, so that order decides which covers which. The
 * bitmap of the ground takes all the others and belongs to the caller.
 */
namespace Velmora.Pictures;

/// <summary>A whole village as the player sees it, to judge how everything goes together.</summary>
internal static class VillageSheet
{
    private const float Scale = 2;
    private const int Empty = 0;

    /// <summary>
    /// From slot to type of building. Each slot in VillageLayout.Slots needs an entry, even if it
    /// is Empty, or the lookup in Draw throws.
    /// </summary>
    private static readonly Dictionary<int, int> Types = new()
    {
        [19] = 22,
        [20] = 24,
        [22] = 11,
        [23] = 26,
        [24] = 10,
        [25] = 20,
        [21] = 15,
        [29] = 37,
        [26] = 7,
        [27] = 13,
        [35] = 17,
        [28] = 18,
        [30] = 6,
        [31] = 19,
        [32] = 27,
        [33] = 8,
        [34] = Buildings.Site,
        [36] = 21,
        [37] = Empty,
        [38] = 9,
        [39] = 16,
    };

    public static SKBitmap Draw(Tribe tribe, Lighting light)
    {
        var village = VillageGround.Draw(tribe, light, LandPart.Whole, Scale);
        using var canvas = new SKCanvas(village);
        using (var back = VillageWall.Draw(tribe, 2, isFront: false, light, Scale))
            canvas.DrawBitmap(back, 0, 0, SKSamplingOptions.Default);
        foreach (var (slot, column, row) in VillageLayout.Slots)
        {
            const float size = BuildingPictures.Size * Scale;
            // Gives stages from 1 to 3, mixed over the village: slot 19 gets 2, slot 20 gets 1,
            // slot 21 gets 3.
            var stage = 3 - slot % 3;
            using var building = Buildings.Draw(tribe, Types[slot], Buildings.PartsOf(Types[slot], stage), stage, (int)size, light);
            var place = VillageLayout.PlaceOf(column, row) * Scale;
            // The middle of the picture stands on the place, and Ground tells how far down the
            // picture its foot is, as a fraction of the height.
            canvas.DrawBitmap(building, MathF.Round(place.X - size / 2), MathF.Round(place.Y - size * BuildingPictures.Ground), SKSamplingOptions.Default);
        }
        using (var front = VillageWall.Draw(tribe, 2, isFront: true, light, Scale))
            canvas.DrawBitmap(front, 0, 0, SKSamplingOptions.Default);
        return village;
    }
}
