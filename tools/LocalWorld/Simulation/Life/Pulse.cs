namespace Velmora.LocalWorld.Simulation.Life;

/// <summary>What goes on all the time, seen every ten minutes.</summary>
internal sealed class Pulse(GameWorld world)
{
    private const int Beat = 600;
    private readonly Neighbours neighbours = new(world);
    private readonly Hunger hunger = new(world);

    public WorldEvent NextEvent() => new(world.Now / Beat * Beat + Beat, Happen);

    /// <summary>Lets somebody nearby set out against the player now.</summary>
    public void Threaten() => neighbours.RaidHuman((int)(world.Now / Beat));

    private void Happen()
    {
        foreach (var village in world.State.Villages)
            village.CalmDown(Beat / 3600.0);
        foreach (var village in world.VillagesOf(world.Human))
            hunger.Check(village);
        world.Adventures.Appear(world.Human);
        neighbours.Act();
    }
}
