using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>What free and taken oases have in common.</summary>
internal abstract class OasisInterfaceView(Oasis oasis)
{
    public int id => oasis.Id;
    public int x => oasis.Cell.X;
    public int y => oasis.Cell.Y;
    public int type => oasis.Type;
    public IEnumerable<ResourceAmountView> bonus => ResourceAmountView.All(oasis.Bonus);
    public ResourcesAmountView bonusResources => new(new Goods(oasis.Bonus[0], oasis.Bonus[1], oasis.Bonus[2], oasis.Bonus[3]));

    public static OasisInterfaceView Of(Viewer viewer, Oasis oasis) =>
        oasis.VillageId is null ? new FreeOasisView(viewer, oasis) : new OccupiedOasisView(viewer, oasis);
}

internal sealed class FreeOasisView(Viewer viewer, Oasis oasis) : OasisInterfaceView(oasis)
{
    private readonly Oasis oasis = oasis;

    public UnitsAmountView troops => new(viewer.World.Wilderness.Animals(oasis));
}

internal sealed class OccupiedOasisView(Viewer viewer, Oasis oasis) : OasisInterfaceView(oasis)
{
    private readonly Oasis oasis = oasis;

    public VillageView belongsTo => new(viewer, viewer.World.FindVillage(oasis.VillageId!.Value)!);
    public int loyalty => (int)Taken.Loyalty;
    public long? finishedAt => Taken.EndsAt;
    private TakenOasis Taken => viewer.World.State.Oases.Find(taken => taken.CellId == oasis.Cell.Id)!;
    public long conquered => oasis.TakenAt;
}
