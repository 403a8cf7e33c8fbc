/*
 * Applies the aftermath of a won attack to a village, in a fixed order: wall, catapults, relics,
 * chiefs. Each step depends on who survived in the clash and leaves its result as notes there.
 * Rams and catapults both end in Lower, which keeps building, culture and building orders in step.
 * Persuade comes last and may hand the village over, so everything before it still deals with the
 * old owner.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>What rams, catapults and chiefs do to a village after a won attack.</summary>
internal sealed class Siege(GameWorld world)
{
    /// <summary>
    /// Loyalty points that one surviving chief takes away before any halving.
    /// </summary>
    private const int Persuasion = 25;

    /// <summary>
    /// Chiefs speak after the catapults have fired, so they meet the village as the shots left it.
    /// </summary>
    public void Lay(Clash clash, Village village)
    {
        // The battle has already worked out the wall's new level; here it is only carried over,
        // and only if it is lower.
        if (village.OnSlot(Village.WallSlot) is { Level: > 0 } wall && clash.Battle.WallLevel < wall.Level)
            Lower(clash, village, wall, clash.Battle.WallLevel);
        if (clash.Survivors[Units.Catapult - 1] > 0)
            Shoot(clash, village);
        world.Relics.Take(clash, village);
        if (clash.Survivors[Units.Chief - 1] > 0)
            Persuade(clash, village);
    }

    private void Shoot(Clash clash, Village village)
    {
        // Drunken attackers and a confusion relic in the village have the same effect on the aims.
        var isBlind = IsDrunk(clash) || world.Relics.StrengthIn(village, Relics.Power.Confusion) > 0;
        var aims = Battle.Aims(clash.March.Targets, isBlind);
        var durability = Battle.Durability(village.LevelOf(BuildingTypes.StonemasonsLodge), world.Relics.FactorIn(village, Relics.Power.Durability));
        for (var i = 0; i < aims.Length; i++)
        {
            // Gathered anew for each aim, since the shot before may have razed a building, and one
            // at level 0 can no longer be hit.
            var targets = village.Buildings.Where(building => building.Level > 0
                && CatapultTargets.CanBeHit(building.Type, village.Tribe, isOasis: false, village.IsCapital, village.HasWonderSite)).ToList();
            if (targets.Count == 0)
                return;

            // An aim that names no known building gives no note; it simply falls through to the
            // pick below.
            if (Catalogue.FindBuilding(aims[i]) is { } sought && village.LevelOf(aims[i]) == 0)
                Miss(clash, sought);
            // If the wanted building cannot be found, a hash of march, aim and number of targets
            // picks one. The same march in the same state thus hits the same building again.
            var target = targets.Find(building => building.Type == aims[i]) ?? targets[(int)(Chance.Hash(clash.March.Id, i, targets.Count) % (uint)targets.Count)];
            // Surviving catapults are split evenly over the aims. The division keeps fractions: 25
            // catapults with two aims shoot as 12.5 each.
            Lower(clash, village, target, Battle.AfterCatapults(target.Level, (double)clash.Survivors[Units.Catapult - 1] / aims.Length, durability));
        }
    }

    /// <summary>Of two aims at the same building it is said once.</summary>
    private static void Miss(Clash clash, BuildingType building)
    {
        var note = $"Not found: {building.Wording.English}. The catapults hit something else.";
        if (!clash.Notes.Contains(note))
            clash.Notes.Add(note);
    }

    /// <summary>Whoever comes from a festival fights better, but neither aims nor speaks well.</summary>
    private bool IsDrunk(Clash clash) => world.FestivalBonus(world.Owner(clash.Home)) > 0;

    /// <summary>
    /// The level is what the building falls to, not what it loses.
    /// </summary>
    private void Lower(Clash clash, Village village, Building building, int level)
    {
        var name = Catalogue.Building(building.Type).Wording.English;
        if (level == building.Level)
        {
            clash.Notes.Add($"{name} was not damaged.");
            return;
        }

        clash.Notes.Add(level == 0 ? $"{name} was destroyed." : $"{name} fell from level {building.Level} to {level}.");
        // Culture is settled before the level changes, so that the time until now counts with the
        // old one.
        world.SettleCulture(world.Owner(village));
        // Waiting orders in this slot sink by the same number of levels. If a building falls from
        // 10 to 7, an order for level 11 becomes one for level 8.
        village.Orders.ForEach(order => order.Level -= order.Slot == building.Slot ? building.Level - level : 0);
        (building.Level, building.ChangedAt) = (level, world.Now);
        // A razed building frees its slot only beyond the resource fields and only if no order
        // waits there; otherwise the type stays, at level 0.
        if (level == 0 && building.Slot > Village.LastFieldSlot && !village.Orders.Exists(order => order.Slot == building.Slot))
            building.Type = 0;
    }

    /// <summary>Each chief takes loyalty away; a village without any follows whoever can rule it.</summary>
    private void Persuade(Clash clash, Village village)
    {
        if (village.IsCapital)
        {
            clash.Notes.Add("Nobody in a capital listens to foreign chieftains.");
            return;
        }
        // Neighbours have no such switch.
        if (village.PlayerId == world.Human.Id && !village.AllowsLoyaltyDecrease)
        {
            clash.Notes.Add($"Nobody in {village.Name} listens to foreign chieftains.");
            return;
        }

        // Two chiefs take 50 points, 25 against a lord's house, and 12.5 if they also come from a
        // festival. The 2.0 keeps the halves.
        var words = clash.Survivors[Units.Chief - 1] * Persuasion / (village.HasLordsHouse ? 2.0 : 1) / (IsDrunk(clash) ? 2 : 1);
        village.Loyalty = Math.Max(0, village.Loyalty - words);
        clash.Notes.Add($"The loyalty of {village.Name} fell to {(int)village.Loyalty}%.");
        if (village.Loyalty > 0)
            return;

        var winner = world.Owner(clash.Home);
        // Even if the village cannot be taken, its loyalty stays at 0.
        if (WhyNot(clash.Home, winner, village) is { } reason)
        {
            clash.Notes.Add(reason);
            return;
        }

        // Gossip, notes and bulletins all come before HandOver, because they still read the loser
        // as the owner of the village.
        world.Gossip.Tell(HappeningKind.Conquered, clash.Place.Cell.Id, winner,
            happening => (happening.PassiveId, happening.VillageId) = (village.PlayerId, village.Id));
        clash.Notes.Add($"{village.Name} now belongs to {winner.Name}.");
        clash.Notes.Add($"One chieftain stays in {village.Name} for good.");
        world.Bulletin.Tell(village.HasWonderSite ? News.WonderConquered : News.VillageConquered, winner, world.Owner(village), village);
        world.Bulletin.Tell(village.HasWonderSite ? News.WonderLost : News.VillageLost, world.Owner(village), winner, village);
        // The chief who stays is taken from the survivors, so he is not among those left to go
        // home.
        clash.Survivors[Units.Chief - 1]--;
        world.HandOver(village, winner, clash.Home);
    }

    /// <summary>What keeps a village that would follow anybody from following the winner.</summary>
    private string? WhyNot(Village home, Player winner, Village village)
    {
        if (village.HasLordsHouse)
            return $"{village.Name} follows its lord as long as he has a residence, a palace or a command centre there.";
        if (world.VillagesOf(world.Owner(village)).Count() == 1)
            return "Nobody loses his last village.";
        // The place is needed in the village that sent the attack, while culture below is counted
        // for the whole player.
        if (home.FreeExpansions < 1)
            return $"{home.Name} has no free place for another village.";
        return world.Settlers.HasCultureFor(winner) ? null : $"The culture of {winner.Name} does not hold another village yet.";
    }
}
