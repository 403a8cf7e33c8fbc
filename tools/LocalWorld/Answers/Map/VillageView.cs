/*
 * Tells clients about villages. VillageFacts holds what the owner's view and the public one have
 * in common and keeps viewer, village and world for its derived classes; VillageView adds the
 * owner and the victory points for everybody. RegionView and PlaceTexts supply the region and the
 * words for the kind of place.
 */
using Velmora.LocalWorld.Land;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>What its owner and everybody else are told of a village.</summary>
internal abstract class VillageFacts(Viewer viewer, Village village)
{
    protected readonly Viewer viewer = viewer;
    protected readonly Village village = village;
    protected readonly GameWorld world = viewer.World;

    public int id => village.Id;
    public int landDistribution => village.Layout;
    public int tribeId => village.Tribe;
    /// <summary>
    /// The cell's id on the map, found through the coordinates; it is not the village's own id.
    /// </summary>
    public int mapId => world.Terrain[village.X, village.Y].Id;
    public int x => village.X;
    public int y => village.Y;
    /// <summary>
    /// Player-chosen text goes through Wire.Encode before it leaves, as the names of raid lists do.
    /// </summary>
    public string name => Wire.Encode(village.Name);
    public int type => village.IsCapital ? 1 : 0;
    public int population => village.People;
    public bool isWW => village.HasWonderSite;
    public RegionView? region => RegionView.Of(world.Terrain[village.X, village.Y]);
    public string typeText => PlaceTexts.Village;
    public string typeTitle => village.IsCapital ? PlaceTexts.Capital : PlaceTexts.Village;
    public bool isShore => world.Terrain.IsShore(village.X, village.Y);
    /// <summary>
    /// The views are made without a former lord, which works because these oases are held by this
    /// village at the time of asking.
    /// </summary>
    public IEnumerable<OccupiedOasisView> occupiedOases => world.OasesOf(village).Select(oasis => new OccupiedOasisView(viewer, oasis));
}

/// <summary>A village as everybody sees it.</summary>
internal sealed class VillageView(Viewer viewer, Village village) : VillageFacts(viewer, village)
{
    public PlayerView player => new(viewer, world.Owner(village));

    /// <summary>In this world the wonder decides, not regions.</summary>
    public int victoryPoints => 0;
    public double victoryPointsPerDay => 0;
}

/// <summary>
/// Numbers start at 1, so region 1 has the name at index 0. A 0 would reach outside the list, which
/// is why Of answers null for it.
/// </summary>
internal sealed class RegionView(int number)
{
    public int id => number;
    public string name => Data.Names.Regions[number - 1];

    /// <summary>The core belongs to no region.</summary>
    public static RegionView? Of(Cell cell) => cell.Region == 0 ? null : new RegionView(cell.Region);
}

internal static class PlaceTexts
{
    public const string Village = "Village";
    public const string Capital = "Capital";
}
