/*
 * Describes oases to clients, with position, type and bonus in a common base. Of picks the derived
 * view: a free oasis tells of its animals, a taken one of its holder, loyalty and times.
 */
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
    /// <summary>
    /// The bonus array is ordered wood, clay, iron, crop, which is also the order that Goods takes.
    /// </summary>
    public ResourcesAmountView bonusResources => new(new Goods(oasis.Bonus[0], oasis.Bonus[1], oasis.Bonus[2], oasis.Bonus[3]));

    /// <summary>
    /// Since VillageId decides, an oasis without a holder never becomes an OccupiedOasisView here,
    /// which has no lordThen to fall back on.
    /// </summary>
    public static OasisInterfaceView Of(Viewer viewer, Oasis oasis) =>
        oasis.VillageId is null ? new FreeOasisView(viewer, oasis) : new OccupiedOasisView(viewer, oasis);
}

internal sealed class FreeOasisView(Viewer viewer, Oasis oasis) : OasisInterfaceView(oasis)
{
    private readonly Oasis oasis = oasis;

    public UnitsAmountView troops => new(viewer.World.Wilderness.Animals(oasis));
}

/// <param name="lordThen">Whose it was, for something older that tells of it: he may have lost it since.</param>
internal sealed class OccupiedOasisView(Viewer viewer, Oasis oasis, int? lordThen = null) : OasisInterfaceView(oasis)
{
    /// <summary>None if he has lost it.</summary>
    private readonly TakenOasis? taken = viewer.World.PlaceAt(oasis.Cell.Id) is { Taken: { } taken, Owner: { } lord } && (lordThen ?? lord.Id) == lord.Id ? taken : null;

    /// <summary>
    /// While the oasis is still held, this is the holding village. Once it is lost, the first
    /// village of the former lord stands in, so lordThen must then be given and that player must
    /// still have a village.
    /// </summary>
    public VillageView belongsTo => new(viewer, taken is null ? viewer.World.VillagesOf(viewer.World.FindPlayer(lordThen!.Value)!).First() : viewer.World.FindVillage(taken.VillageId)!);
    /// <summary>
    /// The cast cuts off the fraction, so 87.9 is told as 87; null if the oasis was lost.
    /// </summary>
    public int? loyalty => (int?)taken?.Loyalty;
    public long? finishedAt => taken?.EndsAt;
    public long? conquered => taken?.TakenAt;
}
