/*
 * Turns the outcome of marches into reports and files them in the world's archive for each player
 * concerned. Battle, Scouting, Caught and Reinforcement are the ways in, one for each sort of
 * event; they take numbers that are already settled and work out none of the fighting. Each hands
 * the archive a title, a picture and a callback that fills in the report. Tell builds a battle
 * anew for each reader, because the attacker may be allowed to know less than the others. A troop
 * whose numbers are null is one that the reader may not count, while zeros mean that nobody was
 * there.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Reports;

/// <summary>Writes to everybody who had troops somewhere what he may know of it.</summary>
internal sealed class Heralds(GameWorld world)
{
    public void Battle(Clash clash)
    {
        // The raid flag chooses both the verb of the title and the kind of report, for the
        // attacker and the owner alike.
        var (attacker, isRaid) = (world.Owner(clash.Home), clash.March.Kind == MarchKind.Raid);
        var title = $"{clash.Home.Name} {(isRaid ? "raids" : "attacks")} {clash.Place.Name}";
        var kind = isRaid ? ReportKind.Raid : ReportKind.Attack;
        // When no attacker survives, nobody brings the news home, so only the attacker's own
        // report is written without the defenders' numbers.
        var lostAll = clash.Survivors.All(amount => amount == 0);
        world.Archive.Add(attacker, kind, ReportIcons.Attacker(clash.Battle.IsWon, clash.Fallen > 0), title, report =>
            report.Battle = Tell(clash, hidesDefenders: lostAll));

        // Holds the ids of players who have their report, so that nobody gets two. The order
        // decides the role: attacker first, then owner, then helpers.
        var told = new HashSet<int> { attacker.Id };
        if (clash.Owner is { } owner && told.Add(owner.Id))
            world.Archive.Add(owner, kind, ReportIcons.Defender(!clash.Battle.IsWon, clash.Killed > 0), title, report => report.Battle = Tell(clash));
        // Zip pairs by position, so DefendersDead has to be in the same order as Defenders. Tell
        // relies on this too.
        foreach (var (helper, dead) in clash.Defenders.Zip(clash.DefendersDead))
        {
            // Troops without a home have nobody to write to, and the owner's own garrison is
            // passed over because he has been told. A player with two armies here gets one report,
            // with the picture chosen by the losses of the first.
            if (helper.Home is { } home && told.Add(home.PlayerId))
                world.Archive.Add(world.Owner(home), ReportKind.AttackSupport, ReportIcons.Defender(!clash.Battle.IsWon, dead.Sum() > 0), title,
                    report => report.Battle = Tell(clash));
        }
    }

    /// <summary>
    /// Expects the place's own troops at the head of defenders, since the helpers are read from the
    /// second entry on. The scouts' side gets a report in each case, the owner only if somebody was
    /// caught.
    /// </summary>
    public void Scouting(Village home, March march, Place place, List<Defender> defenders, int[] dead)
    {
        var (sent, caught) = (march.Units.Sum(), dead.Sum());
        var title = $"{home.Name} scouts {place.Name}";
        var battle = new ReportedBattle
        {
            Attacker = Side(world.CellOf(home).Id, world.Owner(home), new ReportedTroop { Tribe = home.Tribe, Units = march.Units, Dead = dead }),
            Defender = Side(place.Cell.Id, place.Owner, TroopOf(place, defenders)),
            Helpers = [.. defenders.Skip(1).Select(helper => new ReportedTroop { Tribe = helper.Army.Tribe, Units = helper.Army.Units })],
        };
        // Whom nobody has caught, nobody has noticed.
        if (caught > 0 && place.Owner is { } owner)
        {
            // The owner gets an object of his own, without the helpers. The shared one is changed
            // below for the sender of the scouts.
            world.Archive.Add(owner, ReportKind.Scouting, ReportIcons.Catchers(sent, caught), title, report => report.Battle = new ReportedBattle
            {
                Attacker = battle.Attacker,
                Defender = battle.Defender,
            });
        }
        // If 5 of 5 scouts are caught, defender and helpers are cut down to their tribes. If 2 of
        // 5 are caught, the troops stay readable, and a village is looked at as well; any other
        // place has no more to show.
        if (caught == sent)
        {
            battle.Defender = Side(place.Cell.Id, place.Owner, new ReportedTroop { Tribe = place.Lord?.Tribe ?? 0 });
            battle.Helpers = battle.Helpers.ConvertAll(static helper => new ReportedTroop { Tribe = helper.Tribe });
        }
        else if (place.Village is { } village)
            See(battle, village, march.LooksAtDefences);
        world.Archive.Add(world.Owner(home), ReportKind.Scouting, ReportIcons.Scouts(sent, caught), title, report => report.Battle = battle);
    }

    /// <summary>
    /// Animals belong to nobody, so the side is made without a player, and no attacker is filled
    /// in.
    /// </summary>
    public void Caught(Village home, Place place, int[] animals) => world.Archive.Add(
        world.Owner(home), ReportKind.AnimalsInCage, ReportIcons.Animals, $"{home.Name} caught animals", report =>
        {
            report.CellId = place.Cell.Id;
            report.Battle = new ReportedBattle { Defender = Side(place.Cell.Id, player: null, new ReportedTroop { Tribe = Tribes.Nature, Units = animals }) };
        });

    /// <summary>
    /// The place needs an owner and a lord, because both are used without a check for null. The
    /// defender's troop carries just a tribe, so the report does not count what already stood
    /// there.
    /// </summary>
    public void Reinforcement(Village home, March march, Place place)
    {
        var title = $"{home.Name} reinforces {place.Name}";
        var told = new HashSet<int>();
        // The filter adds each id as it tests it, so a player who reinforces his own village reads
        // one report instead of two.
        foreach (var reader in new[] { world.Owner(home), place.Owner! }.Where(reader => told.Add(reader.Id)))
        {
            world.Archive.Add(reader, ReportKind.Reinforcement, ReportIcons.Reinforcement, title, report => report.Battle = new ReportedBattle
            {
                Attacker = Side(world.CellOf(home).Id, world.Owner(home), new ReportedTroop { Tribe = home.Tribe, Units = march.Units }),
                Defender = Side(place.Cell.Id, place.Owner, new ReportedTroop { Tribe = place.Lord!.Tribe }),
                Seconds = (int)(march.ArrivesAt - march.StartedAt),
            });
        }
    }

    /// <summary>
    /// Scouts bring back one of two things: stock and hidden amount, or the defences. The fields of
    /// the other stay null.
    /// </summary>
    private void See(ReportedBattle battle, Village village, bool defences)
    {
        // The stock is kept in fractions, and the cast cuts them off: 799.9 is reported as 799.
        if (!defences)
        {
            (battle.Seen, battle.Cellar) = (Goods.Of([.. village.Stock.Select(amount => (int)amount)]), world.Relics.HiddenIn(village));
            return;
        }
        // The wall is found by its slot, since its type differs between tribes, and the seats by
        // their type. Level 0 means that nothing stands there, so it is left out.
        battle.Houses = [.. village.Buildings
            .Where(building => building.Level > 0
                && (building.Slot == Village.WallSlot || BuildingTypes.IsSeat(building.Type)))
            .Select(building => new Requirement(building.Type, building.Level))];
    }

    /// <summary>
    /// Builds the whole battle for one reader. With hidesDefenders the tribes of the defending
    /// troops remain, but their units, dead and wounded become null and no strength or losses are
    /// summed up for them. The attacker reads his own notes before the shared ones, the defender
    /// the shared ones alone.
    /// </summary>
    private ReportedBattle Tell(Clash clash, bool hidesDefenders = false)
    {
        var attacker = Side(world.CellOf(clash.Home).Id, world.Owner(clash.Home), new ReportedTroop
        {
            Tribe = clash.Home.Tribe,
            Units = clash.March.Units,
            Dead = clash.Dead,
            Trapped = clash.Battle.Trapped,
            Wounded = clash.Wounded,
        });
        Count(attacker, clash.Battle.Attack, [(clash.Home.Tribe, clash.March.Units, clash.Dead)]);

        // Is -1 when the village has no troops of its own in the fight. In a place without a
        // village, the first troops without a home match, as null equals null.
        var own = clash.Defenders.FindIndex(defender => defender.Home == clash.Place.Village);
        var troops = clash.Defenders.Select((defender, i) => new ReportedTroop
        {
            Tribe = defender.Army.Tribe,
            Units = hidesDefenders ? null : defender.Army.Units,
            Dead = hidesDefenders ? null : clash.DefendersDead[i],
            Wounded = i == own && !hidesDefenders ? clash.DefendersWounded : null,
        }).ToList();
        // Without troops of his own the defender is shown with eleven zeros, and all who fought
        // for him are listed as helpers.
        var defender = Side(clash.Place.Cell.Id, clash.Owner,
            own >= 0 ? troops[own] : new ReportedTroop { Tribe = clash.Place.Lord?.Tribe ?? 0, Units = new int[11] });
        if (!hidesDefenders)
            Count(defender, clash.Battle.Defence, clash.Defenders.Select((one, i) => (one.Army.Tribe, one.Army.Units, clash.DefendersDead[i])));
        (attacker.Notes, defender.Notes) = ([.. clash.NotesForAttacker, .. clash.Notes], clash.Notes);
        return new ReportedBattle
        {
            Attacker = attacker,
            Defender = defender,
            Helpers = [.. troops.Where((_, i) => i != own)],
            Loot = clash.Loot,
            CarryMax = clash.CarryMax,
        };
    }

    /// <summary>
    /// Adds up one side over all its troops, so the defender's sums include his helpers. Strength
    /// is given once for the side and not summed.
    /// </summary>
    private static void Count(ReportedSide side, double strength, IEnumerable<(int Tribe, int[] Units, int[] Dead)> troops)
    {
        side.Strength = Rounding.Whole(strength);
        foreach (var (tribe, units, dead) in troops)
        {
            side.Supply += Strength.Upkeep(tribe, units);
            side.SupplyLost += Strength.Upkeep(tribe, dead);
            // Prices the first ten units and leaves out the eleventh entry. Catalogue numbers
            // start at 1, hence i + 1; 3 dead of a unit that costs 400 in all add 1200.
            side.ResourcesLost += Enumerable.Range(0, 10).Sum(i => dead[i] == 0 ? 0 : dead[i] * Catalogue.Unit(tribe, i + 1).Cost.Sum);
        }
    }

    private static ReportedTroop TroopOf(Place place, List<Defender> defenders) => defenders.Count > 0 && defenders[0].Home == place.Village
        ? new ReportedTroop { Tribe = defenders[0].Army.Tribe, Units = defenders[0].Army.Units }
        : new ReportedTroop { Tribe = place.Lord?.Tribe ?? 0, Units = new int[11] };

    /// <summary>
    /// A missing player becomes a null id and an empty name, which marks a side that nobody owns.
    /// </summary>
    private static ReportedSide Side(int cellId, Player? player, ReportedTroop troop) =>
        new() { CellId = cellId, PlayerId = player?.Id, PlayerName = player?.Name ?? "", Troop = troop };
}
