/*
 * Checks orders for troops and turns them into marches, or refuses with a reason for the player.
 * Plan handles troops at home, PlanLeaving those that stand elsewhere as guests or captives.
 * Neither takes units away from where they stand: they only return the march, and the caller has
 * to carry it out. In unit arrays the last entry is the hero. GiveUp is the exception that changes
 * state, when captives are left to die.
 */
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>Says whether troops may go where their player wants them, before anything happens.</summary>
public sealed class TroopOrders(GameWorld world)
{
    /// <summary>A march of own troops that are at home.</summary>
    internal March Plan(Village home, MarchKind kind, Place target, int[] units)
    {
        if (home.LevelOf(BuildingTypes.RallyPoint) == 0)
            throw new RefusedException("Without a rally point nobody can leave.");
        CheckAmounts(home.Troops, units);
        switch (kind)
        {
            case MarchKind.Attack or MarchKind.Raid:
                CheckEnemy(home, target);
                // Only after the enemy check does an army of scouts become a scouting march, so
                // scouts keep to the same rules of protection.
                if (new Army(home.Tribe, units).IsScouting)
                    kind = MarchKind.Scouting;
                break;
            case MarchKind.Reinforcement:
                // Open land and wild oases have no guest list; a held oasis has one, even the
                // player's own.
                if (target.Guests is null || target.Village == home)
                    throw new RefusedException("There is nobody to reinforce.");
                break;
            case MarchKind.Settling:
                CheckSettlers(home, target, units);
                break;
            case MarchKind.Adventure:
                // Exactly one hero, none of units 1 to 10, and an adventure of this player at that
                // cell.
                if (units[^1] != 1 || units.Take(10).Any(amount => amount > 0) || !world.Owner(home).Adventures.Exists(spot => spot.CellId == target.Cell.Id))
                    throw new RefusedException("Only your hero can go there, and only as long as something waits for him.");
                break;
            default:
                throw new RefusedException("Your troops do not know this order.");
        }
        return new March { Kind = kind, FromCell = world.CellOf(home).Id, ToCell = target.Cell.Id, Units = units };
    }

    /// <summary>Troops that stand in one place go home, or to another one.</summary>
    /// <param name="isGivenUp">Nobody leaves: their owner lets these captives die.</param>
    internal (Garrison Troop, March March) PlanLeaving(Player player, Place place, Village home, int[] units, Place? next, bool isCaptive, bool isGivenUp = false)
    {
        // One home can have both free guests and captives in the same place, so the flag decides
        // which garrison is meant.
        var troop = place.Guests?.Find(guest => guest.HomeId == home.Id && guest.IsCaptive == isCaptive)
            ?? throw new RefusedException("These troops are not there.");
        // The owner of the place may send foreign troops away, but only the owner of the troops
        // may let them die.
        if (home.PlayerId != player.Id && (place.Owner != player || isGivenUp))
            throw new RefusedException("These troops do not listen to you.");
        if (next is not null && !world.AreFriends(player, world.Owner(home)))
            throw new RefusedException("Only troops of your own alliance can be forwarded.");
        // The owner of captives gets past this only by giving them up; setting them free is up to
        // the holder of the place.
        if (isCaptive && !isGivenUp && place.Owner != player)
            throw new RefusedException("Only the trapper can open his traps.");
        // Compared with the garrison in that place, not with the troops at home.
        CheckAmounts(troop.Units, units);
        if (next is null)
            return (troop, new March { Kind = MarchKind.Return, FromCell = place.Cell.Id, ToCell = world.CellOf(home).Id, Units = units });
        if (next.Village == home || next.Cell.Id == place.Cell.Id)
            throw new RefusedException("There is nobody to reinforce.");
        // The alliance is checked twice: above for the owner of the troops, here for the owner of
        // the destination. Wild oases and open land fail for want of guests.
        if (next.Guests is null || next.Owner is not { } owner || !world.AreFriends(player, owner))
            throw new RefusedException("Troops can only be forwarded to your own villages and to allies.");
        return (troop, new March { Kind = MarchKind.Forwarding, FromCell = place.Cell.Id, ToCell = next.Cell.Id, Units = units });
    }

    /// <summary>Captives die, and their traps are free again.</summary>
    internal void GiveUp(Village home, int[] captives, int[] units)
    {
        // Settled before the captives are fewer, so that the time until now counts with all of
        // them. The array passed in is changed directly.
        world.Settle(home);
        for (var i = 0; i < units.Length; i++)
            captives[i] -= units[i];
        if (units[^1] > 0)
            world.Owner(home).Hero.IsDead = true;
    }

    private static void CheckAmounts(int[] standing, int[] units)
    {
        // Negative amounts must be refused here, since they would pass the comparison with the
        // standing troops below.
        if (units.All(amount => amount == 0) || units.Any(amount => amount < 0))
            throw new RefusedException("Choose at least one unit.");
        // Asked before the general comparison, so that a missing hero gets his own message.
        if (units[^1] > standing[^1])
            throw new RefusedException("Your hero is somewhere else.");
        if (units.Zip(standing, (wanted, there) => wanted > there).Any(missing => missing))
            throw new RefusedException("There are not so many troops.");
    }

    private void CheckEnemy(Village home, Place target)
    {
        if (target.Village is null && target.Oasis is null)
            throw new RefusedException("Nobody lives there.");
        // A wild oasis has no owner, so the protection rules below do not apply and even a
        // protected player may attack the animals.
        if (target.Owner is not { } owner)
            return;
        if (owner.Id == home.PlayerId)
            throw new RefusedException("You cannot attack yourself.");
        if (owner.ProtectedUntil > world.Now)
            throw new RefusedException($"{owner.Name} is still under protection.");
        if (world.Owner(home).ProtectedUntil > world.Now)
            throw new RefusedException("As long as you are protected, you cannot attack others.");
    }

    private void CheckSettlers(Village home, Place target, int[] units)
    {
        // Negative amounts are already ruled out, so a sum equal to the settlers proves that
        // nobody else comes along.
        if (units[Units.Settler - 1] != Settling.Settlers || units.Sum() != Settling.Settlers)
            throw new RefusedException("Three settlers found a village, and nobody else.");
        if (target.Village is not null || target.Cell.Kind != CellKind.Valley)
            throw new RefusedException("Nobody can settle there.");
        if (!world.Settlers.HasCultureFor(world.Owner(home)))
            throw new RefusedException("Your culture does not hold another village yet.");
        if (home.FreeExpansions < 1)
            throw new RefusedException("This village has no free place for another village.");
        // The stock must be brought up to now before it is compared with the baggage. Nothing is
        // paid here.
        world.Settle(home);
        if (!home.Has(Settlers.Baggage))
            throw new RefusedException($"Settlers need {Settling.Baggage} of every resource.");
    }
}
