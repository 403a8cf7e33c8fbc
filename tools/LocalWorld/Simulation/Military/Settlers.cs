using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>Three settlers and some resources make a village where nobody lives yet.</summary>
public sealed class Settlers(GameWorld world)
{
    /// <summary>What they take with them.</summary>
    public static readonly Goods Baggage = Goods.All(Settling.Baggage);

    /// <summary>Whether a player's culture holds one village more.</summary>
    public bool HasCultureFor(Player player) => world.VillagesOf(player).Count() < world.VillagesAllowed(player);

    internal void Settle(Village home, March march)
    {
        var place = world.PlaceAt(march.ToCell);
        var owner = world.Owner(home);
        if (place.Village is not null || place.Cell.Kind != Land.CellKind.Valley || !HasCultureFor(owner) || home.FreeExpansions < 1)
        {
            world.Archive.Add(owner, ReportKind.SettlingFailed, ReportIcons.NotFounded, $"{home.Name} found no place for a village",
                report => report.VillageId = home.Id);
            world.GiveBack(home, Baggage);
            world.Marches.Return(home, march.ToCell, march.Units);
            return;
        }

        world.SettleCulture(owner);
        // Lists and rankings tell villages apart by their names, so none is given twice.
        var name = Names.FreshVillage(owner.Tribe, owner.Id, name => world.State.Villages.Exists(village => village.Name == name));
        var village = Settlement.Build(world.NextId(), owner, place.Cell, name, strength: 0, world.Now);
        village.Stock = [Baggage.Wood, Baggage.Clay, Baggage.Iron, Baggage.Crop];
        village.SortIndex = world.VillagesOf(owner).Count() + 1;
        (village.FoundedFrom, village.FoundedAt) = (home.Id, world.Now);
        home.Daughters++;
        world.Add(village);
        world.Archive.Add(owner, ReportKind.Settling, ReportIcons.Founded, $"{home.Name} founded a village", report =>
            (report.VillageId, report.CellId) = (home.Id, place.Cell.Id));
        world.Bulletin.Tell(News.VillageFounded, owner, other: null, village);
        world.Gossip.Tell(HappeningKind.Founded, place.Cell.Id, owner, happening => happening.VillageId = village.Id);
    }
}
