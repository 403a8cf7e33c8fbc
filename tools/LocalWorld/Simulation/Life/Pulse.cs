using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Life;

/// <summary>What goes on all the time, seen every twenty minutes.</summary>
internal sealed class Pulse(GameWorld world)
{
    /// <summary>Seconds between two looks.</summary>
    public const int Beat = 1200;

    private const int Occasions = 97;
    private readonly Neighbours neighbours = new(world);
    private readonly Bazaar bazaar = new(world);
    private readonly Hunger hunger = new(world);
    private readonly Chronicle chronicle = new(world);

    public WorldEvent NextEvent() => new(world.Now / Beat * Beat + Beat, Happen);

    /// <summary>Lets somebody nearby set out against the player now.</summary>
    public void Threaten(Village target) => neighbours.RaidHuman((int)(world.Now / Beat), target);

    private void Happen()
    {
        foreach (var village in world.State.Villages)
            village.CalmDown(Beat / 3600.0);
        foreach (var village in world.VillagesOf(world.Human))
            hunger.Check(village);
        world.Adventures.Appear(world.Human);
        world.Diplomacy.Think();
        world.Relics.Appear();
        chronicle.Write();
        if (world.Settings.IsQuiet)
            return;

        neighbours.Act();
        bazaar.Trade();
        world.Auctions.Trade();
        world.Post.Chat();
        Chatter();
    }

    /// <summary>Now and then somebody writes, and allies give to the common good.</summary>
    private void Chatter()
    {
        var luck = Chance.Hash(world.Settings.Seed, (int)(world.Now / Beat), 17);
        var somebody = world.State.Players[1 + (int)(luck % (uint)(world.State.Players.Count - 1))];
        if (luck % Occasions == 0)
            world.Post.WriteAs(somebody, world.AreFriends(somebody, world.Human) ? "ally" : "trade");
        var allies = world.AllianceOf(world.Human) is { } alliance ? world.MembersOf(alliance).Where(ally => ally != world.Human).ToList() : [];
        if (luck % 3 == 0 && allies.Count > 0)
            world.Gifts.Count(world.AllianceOf(world.Human)!, allies[(int)(luck / 5 % (uint)allies.Count)], (BonusKind)(luck / 3 % 4),
                400 + (int)(luck / 12 % 12) * 100);
    }
}
