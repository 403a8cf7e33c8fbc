using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>Where troops can go: a village, an oasis, or open land.</summary>
internal sealed class Place(GameWorld world, Cell cell)
{
    public Cell Cell { get; } = cell;
    public Village? Village { get; } = world.VillageAt(cell.Id);
    public Oasis? Oasis { get; } = world.OasisAt(cell);
    public TakenOasis? Taken { get; } = world.State.Oases.Find(taken => taken.CellId == cell.Id);

    /// <summary>The village, or the one that holds the oasis.</summary>
    public Village? Lord => Village ?? (Taken is null ? null : world.FindVillage(Taken.VillageId));

    public Player? Owner => Lord is { } lord ? world.Owner(lord) : null;

    /// <summary>Troops from elsewhere; nobody can stay in the wild.</summary>
    public List<Garrison>? Guests => Village?.Guests ?? Taken?.Guests;

    public bool IsWild => Oasis is not null && Taken is null;

    public string Name => Village?.Name ?? (Oasis is { } oasis ? Names.Oasis(oasis.Resource) : "Open land");
}
