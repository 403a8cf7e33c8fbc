/*
 * Lists the oases that a village holds and, from a scan of the cells around it, those in reach
 * that it does not hold.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>The oases that a village holds, and those that it could reach.</summary>
internal sealed class HeroMansionView(Viewer viewer, Village village)
{
    public IEnumerable<OccupiedOasisView> annexedOases => viewer.World.OasesOf(village).Select(oasis => new OccupiedOasisView(viewer, oasis));

    /// <summary>
    /// The square scanned has 2 * Reach + 1 cells a side, so a Reach of 3 would give 49; IsInReach
    /// then has the last word.
    /// </summary>
    public IEnumerable<OasisInterfaceView> withinReachOases => Enumerable.Range(village.Y - Oases.Reach, 2 * Oases.Reach + 1)
        .SelectMany(y => Enumerable.Range(village.X - Oases.Reach, 2 * Oases.Reach + 1).Select(x => viewer.World.Terrain[x, y]))
        .Where(cell => Oases.IsInReach((village.X, village.Y), (cell.X, cell.Y)))
        .Select(viewer.World.OasisAt).OfType<Oasis>()
        .Where(oasis => oasis.VillageId != village.Id)
        .Select(oasis => OasisInterfaceView.Of(viewer, oasis));
}
