using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>What happens when attackers arrive.</summary>
internal sealed class Assaults(GameWorld world)
{
    private const double WoundedAtHome = 0.3;
    private const double WoundedOnTheWay = 0.15;

    private readonly Muster muster = new(world);
    private readonly Siege siege = new(world);
    private readonly Remedies remedies = new(world);

    public void Strike(Village home, March march)
    {
        var place = world.PlaceAt(march.ToCell);
        if ((place.Village is null && place.Oasis is null) || place.Owner is { } owner && (owner.ProtectedUntil > world.Now || owner.Id == home.PlayerId))
        {
            world.Marches.Return(home, march.ToCell, march.Units);
            return;
        }

        if (remedies.Catch(home, march, place))
            return;
        if (place.Village is { } village)
        {
            world.CatchUp(village);
            world.Settle(village);
            world.Evasion.Hide(village);
        }
        var defenders = muster.Defenders(place);
        var battle = Battle.Fight(
            muster.Attackers(home, march.Units), [.. defenders.Select(defender => defender.Army)], GroundOf(place, home), march.Kind == MarchKind.Raid);
        var clash = new Clash(home, march, place, battle, defenders);
        BuryAttackers(clash);
        BuryDefenders(clash);
        if (battle.IsWon)
            Win(clash);

        Count(clash);
        world.Heralds.Battle(clash);
        world.Pulse.Learn(clash);
        world.Marches.Return(home, march.ToCell, clash.Survivors, clash.Loot);
    }

    /// <summary>How it would go if everybody who is at home attacked.</summary>
    public Battle Foretell(Village home, Village target)
    {
        var place = world.PlaceAt(world.CellOf(target).Id);
        return Battle.Fight(muster.Attackers(home, home.Troops), [.. muster.Defenders(place).Select(defender => defender.Army)], GroundOf(place, home), isRaid: false);
    }

    private Ground GroundOf(Place place, Village home) => place.Village is { } village
        ? new Ground
        {
            Wall = village.OnSlot(Village.WallSlot)?.Type ?? 0,
            WallLevel = village.OnSlot(Village.WallSlot)?.Level ?? 0,
            Hardness = Catalogue.Tribe(village.Tribe).WallHardness * world.Relics.FactorIn(village, Relics.Power.Durability),
            Guard = village.Guard,
            FreeTraps = village.FreeTraps,
            AttackingPeople = home.People,
            DefendingPeople = village.People,
        }
        : new Ground();

    private void BuryAttackers(Clash clash)
    {
        if (clash.Battle.IsWon)
            clash.Wounded = Admit(clash.Home, clash.Dead, WoundedOnTheWay);
        for (var i = 0; i < 10; i++)
            clash.Survivors[i] -= clash.Dead[i] + clash.Wounded[i];

        var owner = world.Owner(clash.Home);
        if (clash.Survivors[^1] > 0)
        {
            var lost = world.Heroes.Fight(owner, clash.Battle.AttackerLoss, clash.Killed);
            if (lost > 0)
                clash.NotesForAttacker.Add($"{owner.Name}'s hero lost {lost}% health.");
            if (owner.Hero.IsDead)
                (clash.Survivors[^1], clash.Dead[^1]) = (0, 1);
            else
                Remedies.Revive(owner, clash.Dead, clash.Survivors);
            remedies.Treat(owner);
        }
        if (clash.Place.Guests is { } guests)
            Marches.Join(guests, clash.Home, clash.Battle.Trapped, world.Now, isCaptive: true);
    }

    private void BuryDefenders(Clash clash)
    {
        for (var i = 0; i < clash.Defenders.Count; i++)
        {
            var (defender, dead) = (clash.Defenders[i], clash.DefendersDead[i]);
            for (var unit = 0; unit < 10; unit++)
                defender.Standing[unit] -= dead[unit];
            if (defender.Home is { } home && home == clash.Place.Village)
                clash.DefendersWounded = Admit(home, dead, WoundedAtHome);
            if (defender.Army.Units[^1] > 0 && defender.Home is { } origin && world.Owner(origin) is var owner)
            {
                world.Heroes.Fight(owner, clash.Battle.DefenderLoss, clash.Fallen);
                if (owner.Hero.IsDead)
                    (defender.Standing[^1], dead[^1]) = (0, 1);
            }
        }
        clash.Place.Guests?.RemoveAll(guest => guest.Units.All(amount => amount == 0));
        if (clash.Place.IsWild)
            world.Wilderness.Disturb(clash.Place.Oasis!, clash.Defenders[^1].Standing);
    }

    /// <summary>Some of those who seem dead are only wounded, as long as their village has beds.</summary>
    private static int[] Admit(Village home, int[] dead, double share)
    {
        var beds = (int)Catalogue.Building(BuildingTypes.Hospital).Effect(home.LevelOf(BuildingTypes.Hospital)) - home.Wounded.Sum();
        var wounded = Share.Evenly(Math.Max(0, beds), [.. dead[..6].Select(amount => (int)(amount * share))]);
        for (var i = 0; i < wounded.Length; i++)
        {
            home.Wounded[i] += wounded[i];
            dead[i] -= wounded[i];
        }
        return [.. wounded, 0, 0, 0, 0, 0];
    }

    private void Win(Clash clash)
    {
        FreeCaptives(clash);
        if (clash.Place.Village is { } village)
        {
            if (clash.March.Kind == MarchKind.Attack)
                siege.Lay(clash, village);
        }
        else
        {
            world.Oases.Take(clash);
        }
        Rob(clash);
    }

    private void FreeCaptives(Clash clash)
    {
        var attacker = world.Owner(clash.Home);
        foreach (var captive in clash.Place.Guests?.Where(guest => guest.IsCaptive).ToList() ?? [])
        {
            var home = world.FindVillage(captive.HomeId)!;
            if (!world.AreFriends(attacker, world.Owner(home)))
                continue;
            clash.Place.Guests!.Remove(captive);
            world.Marches.Return(home, clash.Place.Cell.Id, captive.Units);
        }
    }

    /// <summary>The winner takes what his troops can carry and cellars do not hide.</summary>
    private void Rob(Clash clash)
    {
        clash.CarryMax = new Army(clash.Home.Tribe, clash.Survivors).Carry();
        if (clash.Place.Village is { } village)
        {
            var hidden = (int)(village.Hidden * world.Relics.FactorIn(village, Relics.Power.Confusion)) * (100 - HeroBook.Worn(world.Owner(clash.Home),
                "LESS_ENEMY_CRANNY")) / 100;
            clash.Loot = Goods.Of(Share.Evenly(clash.CarryMax, [.. village.Stock.Select(amount => Math.Max(0, (int)amount - hidden))]));
            village.Pay(clash.Loot);
        }
        else if (clash.Place.IsWild)
        {
            var stock = world.Wilderness.Stock(clash.Place.Oasis!);
            clash.Loot = Goods.Of(Share.Evenly(clash.CarryMax, stock.Amounts));
        }
    }

    private void Count(Clash clash)
    {
        var attacker = world.Owner(clash.Home).Deeds;
        attacker.LostAttacking += clash.Fallen;
        foreach (var (defender, dead) in clash.Defenders.Zip(clash.DefendersDead))
        {
            if (defender.Home is { } home)
                (home == clash.Place.Village ? clash.Owner! : world.Owner(home)).Deeds.LostDefending += Strength.Upkeep(home.Tribe, dead);
        }
        if (clash.Owner is { } owner)
        {
            attacker.Attack += clash.Killed;
            owner.Deeds.Defence += clash.Fallen;
            owner.Deeds.RobbedFrom += clash.Loot.Sum;
            world.Gossip.Tell(HappeningKind.Attacked, clash.Place.Cell.Id, world.Owner(clash.Home), happening => happening.PassiveId = owner.Id);
        }
        else
        {
            attacker.Hunted += clash.Killed;
        }
        attacker.Robbed += clash.Loot.Sum;
        if (clash.Loot.Sum > 0 && clash.March.Kind == MarchKind.Raid)
            world.Quests.Count(world.Owner(clash.Home), QuestBook.Raid);
        if (clash.Place.IsWild && clash.Battle.IsWon && clash.IsPlaceEmpty)
            world.Quests.Count(world.Owner(clash.Home), QuestBook.ClearOasis);
    }
}
