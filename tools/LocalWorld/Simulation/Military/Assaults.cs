/*
 * Carries out a raid or attack from the moment the troops arrive until the survivors leave, and
 * can forecast one without applying its losses. Strike gathers both armies, lets Battle work out
 * the losses from them alone, and hands one Clash through the steps that follow. Each step leaves
 * in it what later ones read: burials settle dead, wounded and survivors, a win sets the loot, and
 * only then come statistics, reports and the march home. Changing that order changes the numbers.
 */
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

    /// <summary>
    /// Marches.Arrive has already taken this march off the home village's list, so whoever is left
    /// needs a new one through Return, or he is lost.
    /// </summary>
    public void Strike(Village home, March march)
    {
        var place = world.PlaceAt(march.ToCell);
        // Nobody fights over empty land, a protected player or the attacker's own place; the
        // troops turn back whole.
        if ((place.Village is null && place.Oasis is null) || place.Owner is { } owner && (owner.ProtectedUntil > world.Now || owner.Id == home.PlayerId))
        {
            world.Marches.Return(home, march.ToCell, march.Units);
            return;
        }

        // Cages come before the muster, which reads the animals of the oasis afresh.
        var caught = remedies.Cage(world.Owner(home), march, place);
        if (place.Village is { } village)
        {
            // Evasion must come before the muster too: it takes the troops out of the village, and
            // Defenders copies whoever is still there.
            world.CatchUp(village);
            world.Evasion.Hide(village);
        }
        if (place.Lord is { } lord)
            world.Settle(lord);
        // For villages and guests, Standing is the very array the world keeps, so losses taken
        // from it are real. For a wild oasis it is a fresh array, which Leave has to hand back.
        var defenders = muster.Defenders(place);
        var battle = Battle.Fight(
            muster.Attackers(home, march.Units, place), [.. defenders.Select(defender => defender.Army)], GroundOf(place, home), march.Kind == MarchKind.Raid);
        var clash = new Clash(home, march, place, battle, defenders);
        BuryAttackers(clash);
        BuryDefenders(clash);
        Teach(clash);
        if (battle.IsWon)
            Win(clash);
        if (place.Oasis is not null)
            world.Oases.Take(clash);
        if (place.IsWild)
            Leave(clash, caught);

        Count(clash);
        world.Heralds.Battle(clash);
        world.Pulse.Learn(clash);
        // Return gives null when there are no survivors, and then nobody carries the cages.
        if (world.Marches.Return(home, march.ToCell, clash.Survivors, clash.Loot) is { } back && caught.Sum() > 0)
        {
            back.Animals = caught;
            world.Heralds.Caught(home, place, caught);
        }
    }

    /// <summary>Animals in cages are free again when nobody is left to carry them.</summary>
    private void Leave(Clash clash, int[] caught)
    {
        // Muster adds the animals of a wild oasis last, with an empty hero's slot that Take(10)
        // cuts off. The length check below matters because Zip stops at the shorter list: an empty
        // one would leave no animals.
        var animals = clash.Defenders[^1].Standing.Take(10);
        if (caught.Length > 0 && clash.Survivors.Sum() == 0)
            animals = animals.Zip(caught, (left, caged) => left + caged);
        world.Wilderness.Disturb(clash.Place.Oasis!, animals, clash.Loot);
    }

    /// <summary>How it would go if everybody who is at home attacked.</summary>
    public Battle Foretell(Village home, Village target)
    {
        // Works on the troops as they stand now, with no cages or evasion, and always as a full
        // attack.
        var place = world.PlaceAt(world.CellOf(target).Id);
        return Battle.Fight(muster.Attackers(home, home.Troops, place), [.. muster.Defenders(place).Select(defender => defender.Army)], GroundOf(place, home), isRaid: false);
    }

    /// <summary>
    /// The head counts decide the defender's courage in Battle: 1000 people against 200 give 5 * (5
    /// - 2) = 15% more defence, at most 25%. An oasis keeps the defaults, so it has no wall, guard
    /// or traps.
    /// </summary>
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
        : new Ground { IsWild = place.IsWild };

    private void BuryAttackers(Clash clash)
    {
        // Only the ten kinds of troops; the hero loses health instead, and Hurt strikes him off if
        // he dies.
        for (var i = 0; i < 10; i++)
            clash.Survivors[i] -= clash.Dead[i];
        var owner = world.Owner(clash.Home);
        if (clash.Survivors[^1] > 0)
        {
            var (lost, salves) = Hurt(owner, clash.Battle.AttackerLoss, clash.Dead, clash.Survivors);
            if (lost > 0)
                clash.NotesForAttacker.Add(owner.Hero.IsDead ? $"{owner.Name}'s hero fell in this battle." : $"{owner.Name}'s hero lost {lost}% health.");
            if (salves > 0)
                clash.NotesForAttacker.Add($"Herb salves used: {salves}. They gave {owner.Name}'s hero {salves}% health back.");
        }
        // Beaten attackers bring back no wounded. This follows Hurt, so beds go only to those
        // still dead after Revive.
        if (clash.Battle.IsWon)
            clash.Wounded = Admit(clash.Home, clash.Dead, WoundedOnTheWay);
        // Survivors never contained the trapped, so they are only added here, apart from any
        // helpers of the same village.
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
            // HasHero asks the army that fought, so a hero in hiding is not hurt.
            if (defender is { Home: { } origin, Army.HasHero: true })
                Hurt(world.Owner(origin), clash.Battle.DefenderLoss, dead, defender.Standing);
            // Only the attacked village's own troops get beds; helpers and animals do not.
            if (defender.Home is { } home && home == clash.Place.Village)
                clash.DefendersWounded = Admit(home, dead, WoundedAtHome);
        }
        clash.Place.Guests?.RemoveAll(guest => guest.Units.All(amount => amount == 0));
    }

    /// <summary>What a hero has at hand helps his men first, and then him.</summary>
    /// <returns>The health that the battle cost, and the salves that were used.</returns>
    private (int Lost, int Salves) Hurt(Player owner, double loss, int[] dead, int[] standing)
    {
        var lost = world.Heroes.Fight(owner, loss);
        if (owner.Hero.IsDead)
        {
            (standing[^1], dead[^1]) = (0, 1);
            return (lost, 0);
        }
        Remedies.Revive(owner, dead, standing);
        return (lost, remedies.Treat(owner));
    }

    /// <summary>Heroes learn from all who fell on the other side.</summary>
    private void Teach(Clash clash)
    {
        if (clash.Battle.Attacker.HasHero)
            HeroBook.Learn(world.Owner(clash.Home), clash.Killed);
        // Each defending hero learns from the full number of fallen; it is not divided among them.
        foreach (var defender in clash.Defenders)
        {
            if (defender is { Home: { } home, Army.HasHero: true })
                HeroBook.Learn(world.Owner(home), clash.Fallen);
        }
    }

    /// <summary>Some of those who seem dead are only wounded, as long as their village has beds.</summary>
    private static int[] Admit(Village home, int[] dead, double share)
    {
        var beds = (int)Catalogue.Building(BuildingTypes.Hospital).Effect(home.LevelOf(BuildingTypes.Hospital)) - home.Wounded.Sum();
        // Only the first six kinds can be wounded, and fractions are dropped: at 0.3, 7 dead give
        // 2 wounded and 3 give none. An overfull hospital counts as no beds.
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
        // Raids leave buildings alone. Rob comes last, so it reckons with survivors and village as
        // the siege leaves them.
        if (clash.Place.Village is { } village && clash.March.Kind == MarchKind.Attack)
            siege.Lay(clash, village);
        Rob(clash);
    }

    private void FreeCaptives(Clash clash)
    {
        var attacker = world.Owner(clash.Home);
        // The copy from ToList allows removal inside the loop. Captives of this very battle are
        // already among the guests.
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
            // The attacker's hero can uncover part of the hiding place: 1000 hidden and 20 worn
            // leave 800, so a stock of 1500 offers 700.
            var hidden = world.Relics.HiddenIn(village) * (100 - HeroBook.Worn(world.Owner(clash.Home),
                "LESS_ENEMY_CRANNY")) / 100;
            clash.Loot = Goods.Of(Share.Evenly(clash.CarryMax, [.. village.Stock.Select(amount => Math.Max(0, (int)amount - hidden))]));
            village.Pay(clash.Loot);
        }
        else if (clash.Place.IsWild)
        {
            // Nothing is deducted here; Leave passes the loot on to the wilderness.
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
            // The village may have changed hands by now, so its losses go to the owner remembered
            // in the clash.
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
        // Something must have been killed, so an oasis that was already empty does not count.
        if (clash.Place.IsWild && clash.Killed > 0 && clash.IsPlaceEmpty)
            world.Quests.Count(world.Owner(clash.Home), QuestBook.ClearOasis);
    }
}
