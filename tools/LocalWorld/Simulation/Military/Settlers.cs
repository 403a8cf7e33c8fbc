/*
 * Founds a village when settlers arrive, or sends them home with a report. Settle repeats the
 * checks that TroopOrders made at departure, because the cell, the culture or the free places may
 * have changed on the way. HasCultureFor is the shared test for settling and for conquest.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>Three settlers and some resources make a village where nobody lives yet.</summary>
public sealed class Settlers(GameWorld world)
{
    /// <summary>What they take with them.</summary>
    public static readonly Goods Baggage = Goods.All(Settling.Baggage);

    /// <summary>Whether a player's culture holds one village more.</summary>
    public bool HasCultureFor(Player player) => world.VillagesOf(player).Count() < world.VillagesAllowed(player);

    /// <summary>
    /// On failure the baggage goes back to the home village at once, while the settlers still have
    /// to march. On success no return march is made: the settlers are used up.
    /// </summary>
    internal void Settle(Village home, March march)
    {
        var place = world.PlaceAt(march.ToCell);
        var owner = world.Owner(home);
        if (WhyNot(home, place) is { } reason)
        {
            TellOfFailure(home, place.Cell, reason);
            world.GiveBack(home, Baggage);
            world.Marches.Return(home, march.ToCell, march.Units);
            return;
        }

        // Culture is settled while the owner still has his old number of villages, so this must
        // stay ahead of world.Add.
        world.SettleCulture(owner);
        // Lists and rankings tell villages apart by their names, so none is given twice.
        var name = Names.FreshVillage(owner.Tribe, owner.Id, name => world.State.Villages.Exists(village => village.Name == name));
        var village = Settlement.Build(world.NextId(), owner, place.Cell, name, strength: 0, world.Now);
        // Replaces whatever stock the builder gave: the village starts with exactly what the
        // settlers carried, in the order wood, clay, iron, crop.
        village.Stock = [Baggage.Wood, Baggage.Clay, Baggage.Iron, Baggage.Crop];
        // The new village is not in the world yet, hence the one: an owner of two gets index 3.
        village.SortIndex = world.VillagesOf(owner).Count() + 1;
        (village.FoundedFrom, village.FoundedAt) = (home.Id, world.Now);
        home.Daughters++;
        world.Add(village);
        world.Archive.Add(owner, ReportKind.Settling, ReportIcons.Founded, $"{home.Name} founded a village", report =>
            (report.VillageId, report.CellId) = (home.Id, place.Cell.Id));
        world.Bulletin.Tell(News.VillageFounded, owner, other: null, village);
        world.Gossip.Tell(HappeningKind.Founded, place.Cell.Id, owner, happening => happening.VillageId = village.Id);
    }

    /// <summary>
    /// Only writes the report. Its text promises that settlers and resources come back, so the
    /// caller has to see to both.
    /// </summary>
    internal void TellOfFailure(Village home, Land.Cell cell, string reason) => world.Archive.Add(
        world.Owner(home), ReportKind.SettlingFailed, ReportIcons.NotFounded,
        $"No village was founded at {cell.Place}. {reason} The settlers come home, and the resources that they took along are back.",
        report => (report.VillageId, report.CellId) = (home.Id, cell.Id));

    /// <summary>
    /// The first reason that applies is the one reported; null means that the village can be
    /// founded.
    /// </summary>
    private string? WhyNot(Village home, Place place)
    {
        if (place.Village is not null)
            return "Somebody lives there already.";
        if (place.Cell.Kind != Land.CellKind.Valley)
            return "Nobody can live there.";
        // With three villages allowed, an owner of two passes and an owner of three does not.
        if (!HasCultureFor(world.Owner(home)))
            return "There were too few culture points.";
        return home.FreeExpansions < 1 ? "There was no free place for another village." : null;
    }
}
