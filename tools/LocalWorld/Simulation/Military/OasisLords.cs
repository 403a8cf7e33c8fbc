/*
 * Moves oases between villages. Take handles a won attack with a hero: WhyNot may stop it, a held
 * oasis loses loyalty first, and only at zero does it pass to the attacker. GiveUp merely sets an
 * end time, and NextEvent turns the earliest of those into an event that releases the oasis. Both
 * ways of losing an oasis run through Release, and all of them work on the shared list
 * world.State.Oases.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>Who holds which oasis, and how that changes.</summary>
public sealed class OasisLords(GameWorld world)
{
    /// <summary>Three won attacks with a hero take a held oasis.</summary>
    private const double LossOfLoyalty = 34;

    /// <summary>
    /// In seconds: six hours between giving up and release.
    /// </summary>
    private const int GivingUp = 3600 * 6;

    /// <summary>Places for oases that a village has left.</summary>
    public int FreePlaces(Village village) =>
        (int)Catalogue.Building(BuildingTypes.HeroMansion).Effect(village.LevelOf(BuildingTypes.HeroMansion)) - world.State.Oases.Count(taken => taken.VillageId == village.Id);

    /// <summary>A hero who comes through wins the oasis for his village, or reads why not.</summary>
    internal void Take(Clash clash)
    {
        var (home, place) = (clash.Home, clash.Place);
        // The last entry counts the hero; without him nothing happens, not even a loss of loyalty.
        if (clash.Survivors[^1] == 0)
            return;
        if (WhyNot(clash) is { } reason)
        {
            clash.NotesForAttacker.Add(reason);
            return;
        }

        if (place.Taken is { } taken)
        {
            // An oasis at 100 falls to 66, 32 and then -2, so the third attack releases it. The
            // value may stay negative, and only the note stops at 0.
            taken.Loyalty -= LossOfLoyalty;
            clash.Notes.Add($"The loyalty of the oasis fell to {Math.Max(0, (int)taken.Loyalty)}%.");
            if (taken.Loyalty > 0)
                return;
            // The old entry must go before the new one is added, or the cell would stand in the
            // list twice.
            Release(taken);
        }
        world.Settle(home);
        world.State.Oases.Add(new TakenOasis(place.Cell.Id, home.Id, world.Now));
        // Raid lists of the new owner drop this cell, since nobody may attack his own places.
        world.Owner(home).RaidLists.ForEach(list => list.Targets.RemoveAll(target => target.CellId == place.Cell.Id));
        clash.Notes.Add($"The oasis now belongs to {home.Name}.");
        world.Gossip.Tell(HappeningKind.TookOasis, place.Cell.Id, world.Owner(home));
    }

    private string? WhyNot(Clash clash)
    {
        var (home, cell) = (clash.Home, clash.Place.Cell);
        if (!clash.IsPlaceEmpty)
            return clash.Place.IsWild ? "The oasis was not taken: there are animals left." : "The oasis was not taken: there are troops left.";
        if (!Oases.IsInReach((home.X, home.Y), (cell.X, cell.Y)))
            return $"The oasis was not taken: it is more than {Oases.Reach} fields away from {home.Name}.";
        return FreePlaces(home) < 1 ? $"The oasis was not taken: {home.Name} has no free place for an oasis. A hero's hall makes room as it grows." : null;
    }

    /// <summary>
    /// A second call keeps the first end time, so asking again does not prolong the wait.
    /// </summary>
    public void GiveUp(TakenOasis taken) => taken.EndsAt ??= world.Now + GivingUp;

    /// <summary>
    /// The second action only drops the entry, without settling the lord or sending guests home, so
    /// that a due oasis does not come up again.
    /// </summary>
    internal WorldEvent? NextEvent() => world.State.Oases.Where(taken => taken.EndsAt is not null).MinBy(taken => taken.EndsAt) is { } next
        ? new WorldEvent(next.EndsAt!.Value, () => Release(next), () => world.State.Oases.Remove(next))
        : null;

    /// <summary>
    /// The entry leaves the list first; then every guest garrison marches home from the oasis cell.
    /// </summary>
    private void Release(TakenOasis taken)
    {
        var lord = world.FindVillage(taken.VillageId)!;
        world.Settle(lord);
        world.State.Oases.Remove(taken);
        foreach (var guest in taken.Guests)
            world.Marches.Return(world.FindVillage(guest.HomeId)!, taken.CellId, guest.Units);
    }
}
