/*
 * Finds a hero by looking for a count in the last slot of the unit arrays, village by village:
 * first troops at home, then marches, then garrisons; the first hit decides.
 */
namespace Velmora.LocalWorld.Simulation.Heroes;

/// <summary>What a hero is doing, and where.</summary>
/// <param name="Status">The number that clients know it by.</param>
internal sealed record Whereabouts(int Status, Place? Place = null, March? March = null)
{
    public const int Idle = 100;
    private const int Dead = 101;
    private const int Captured = 102;
    private const int Defending = 103;

    public static Whereabouts Of(GameWorld world, Player player)
    {
        // Comes before the search, so a dead hero has neither place nor march.
        if (player.Hero.IsDead)
            return new Whereabouts(Dead);

        foreach (var village in world.VillagesOf(player))
        {
            if (village.Troops[^1] > 0)
                return new Whereabouts(Idle, world.PlaceAt(world.CellOf(village).Id));
            // On the road the march kind's own number is the status, with forwarding reported as
            // reinforcement, and Place stays null.
            if (village.Marches.Find(march => march.Units[^1] > 0) is { } march)
                return new Whereabouts((int)(march.Kind == MarchKind.Forwarding ? MarchKind.Reinforcement : march.Kind), March: march);
            // Without a match the default entry has a null Garrison, so the pattern fails and the
            // next village is tried.
            if (world.GarrisonsOf(village).FirstOrDefault(entry => entry.Garrison.Units[^1] > 0) is { Garrison: { } garrison } entry)
                return new Whereabouts(garrison.IsCaptive ? Captured : Defending, world.PlaceAt(entry.CellId));
        }
        // Found nowhere, he still counts as idle, at the home that Adventures names.
        return new Whereabouts(Idle, world.PlaceAt(world.CellOf(world.Adventures.HomeOf(player)).Id));
    }
}
