/*
 * Gives an oasis the members of a village, so that a client can read either as a target; figures
 * that an oasis lacks, such as population, are 0.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>An oasis where a village was asked for: both are places that troops can go to.</summary>
internal sealed class OasisAsVillageView(Viewer viewer, Oasis oasis)
{
    /// <summary>
    /// A free oasis is looked up under id 0, which must belong to no village. The members below
    /// read null as free.
    /// </summary>
    private readonly Village? holder = viewer.World.FindVillage(oasis.VillageId ?? 0);

    public int id => oasis.Id;
    public int tribeId => holder?.Tribe ?? Tribes.Nature;
    public int mapId => oasis.Cell.Id;
    public int x => oasis.Cell.X;
    public int y => oasis.Cell.Y;
    public string name => Data.Names.Oasis(oasis.Resource);
    /// <summary>
    /// 3 is a free oasis and 2 a taken one; villages use 0 and 1 for the same member.
    /// </summary>
    public int type => holder is null ? 3 : 2;
    public int population => 0;
    public int landDistribution => 0;
    public int victoryPoints => 0;
    public double victoryPointsPerDay => 0;
    public RegionView? region => RegionView.Of(oasis.Cell);
    public string typeText => name;
    public string typeTitle => name;
    public PlayerView? player => holder is null ? null : new PlayerView(viewer, viewer.World.Owner(holder));
}
