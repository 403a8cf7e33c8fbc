/*
 * Finds valleys with at least nine crop fields and lists them by distance, a page at a time. Page
 * walks over the whole map, drops cells that miss the filter, sorts the rest and makes a
 * CroplandView for the entries shown. The view and the filter share TypeOf and BonusOf, so a
 * client can send back the strings it was given.
 */
using Velmora.LocalWorld.Land;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>A place for a village with many crop fields.</summary>
internal sealed class CroplandView(Viewer viewer, Cell cell, float cells)
{
    private const int Reach = 3;
    private const int Rich = 9;
    private const int Quarter = 25;
    private const int Most = 6;

    public double distance => cells;
    public int x => cell.X;
    public int y => cell.Y;
    public RegionView? region => RegionView.Of(cell);
    public string type => TypeOf(FieldLayout.Of(cell.Layout).Crop);
    public string? bonus => BonusOf(viewer.World, cell) is > 0 and var percent ? $"BONUS_{percent}" : null;
    public PlayerView? occupiedBy => viewer.World.VillageAt(cell.Id) is { } village ? new PlayerView(viewer, viewer.World.Owner(village)) : null;

    /// <summary>The nearest first.</summary>
    public static object Page(Viewer viewer, int first, string? after, CroplandsFilter? filter)
    {
        // Distances count from the filter's position or, without one, from the village the player
        // has open. Cell ids run from 1 to size * size. The bonus test comes last since it looks
        // at 49 cells per valley. A minBonus must have the form BONUS_25, whose digits after the
        // prefix are parsed.
        var (world, home) = (viewer.World, viewer.World.FindVillage(viewer.Player.CurrentVillageId)!);
        var start = filter?.startPosition is { } place ? world.Terrain[place.x, place.y] : world.CellOf(home);
        var size = world.Settings.Size;
        var found = Enumerable.Range(1, size * size).Select(world.Terrain.ById)
            .Where(cell => cell.Kind == CellKind.Valley && FieldLayout.Of(cell.Layout).Crop is var crop and >= Rich
                && (filter?.type is null || filter.type == TypeOf(crop))
                && (filter?.onlyFree != true || world.VillageAt(cell.Id) is null)
                && (filter?.minBonus is not { } least || BonusOf(world, cell) >= int.Parse(least["BONUS_".Length..], System.Globalization.CultureInfo.InvariantCulture)))
            .Select(cell => (cell, distance: world.Distance(start, cell))).OrderBy(entry => entry.distance);
        // Cells at equal distance stay in id order because OrderBy is stable, and the cell id
        // serves as the cursor for the next page.
        return Answers.Page.After(found, first, after, entry => entry.cell.Id, entry => new CroplandView(viewer, entry.cell, entry.distance));
    }

    /// <summary>
    /// Builds both the answer's type and the text that the filter is compared with.
    /// </summary>
    private static string TypeOf(int crop) => $"TYPE_{crop}";

    /// <summary>What the three best oases in reach add to the crop, in per cent.</summary>
    private static int BonusOf(GameWorld world, Cell cell) => Math.Min(Most * Quarter, Enumerable.Range(-Reach, 2 * Reach + 1)
        .SelectMany(dx => Enumerable.Range(-Reach, 2 * Reach + 1).Select(dy => world.Terrain[cell.X + dx, cell.Y + dy]))
        .Select(near => Oasis.At(near)?.Bonus[3] ?? 0).OrderDescending().Take(3).Sum());
}

internal sealed record CroplandsFilter(Coordinate? startPosition, string? type, string? minBonus, bool? onlyFree);
