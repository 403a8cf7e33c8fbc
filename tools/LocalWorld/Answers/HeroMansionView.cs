/*
 * Lists the oases that a village holds and the others around it, found by looking at each cell of
 * a square with the village in the middle.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>The oases that a village holds, and those that it could reach.</summary>
internal sealed class HeroMansionView(Viewer viewer, Village village)
{
    private const int Reach = OasisLords.Reach;

    public IEnumerable<OccupiedOasisView> annexedOases => viewer.World.OasesOf(village).Select(oasis => new OccupiedOasisView(viewer, oasis));

    /// <summary>
    /// Range takes a count, hence 2 * Reach + 1 for -Reach to Reach. Oases held by other villages
    /// stay in.
    /// </summary>
    public IEnumerable<OasisInterfaceView> withinReachOases => Enumerable.Range(-Reach, 2 * Reach + 1)
        .SelectMany(dx => Enumerable.Range(-Reach, 2 * Reach + 1).Select(dy => viewer.World.Terrain[village.X + dx, village.Y + dy]))
        .Select(viewer.World.OasisAt).OfType<Oasis>()
        .Where(oasis => oasis.VillageId != village.Id)
        .Select(oasis => OasisInterfaceView.Of(viewer, oasis));
}
