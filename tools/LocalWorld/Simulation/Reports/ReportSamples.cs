/*
 * Stages events around one village so that its owner has reports to look at, and returns how many
 * were added. Marches and a trade are started for real, have their arrival moved to the present,
 * and are then carried out by AdvanceTo. What cannot be staged so quickly is written straight into
 * the archive, at the end of Make and in Meet. All this changes the world it is given: troops are
 * added, protection ends and the enemy may get his rally point back.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Reports;

/// <summary>One report of each kind, to look at. Whatever can really happen does.</summary>
internal static class ReportSamples
{
    public static string Make(GameWorld world, Village home)
    {
        var before = world.Archive.Of(world.Owner(home)).Count();
        // Takes a village that is no friend and can send troops, preferring one with soldiers
        // among its first six units, then the nearest. First throws if there is none.
        var enemy = world.State.Villages
            .Where(village => !world.AreFriends(world.Owner(home), world.Owner(village)) && village.LevelOf(BuildingTypes.RallyPoint) > 0)
            .OrderByDescending(static village => village.Troops.Take(6).Any(static amount => amount > 0))
            .ThenBy(village => world.Distance(home, village))
            .First();
        // The host must belong to somebody else and be no friend of the enemy, because the enemy
        // raids him later while the home village's men stand there.
        var host = world.State.Villages.Where(village => village.PlayerId != home.PlayerId && !world.AreFriends(world.Owner(enemy), world.Owner(village)))
            .MinBy(village => world.Distance(home, village))!;

        // In a world that has just begun, nobody has troops and everybody is under protection.
        enemy.Troops[0] = Math.Max(10, enemy.Troops[0]);
        // Min ends a protection that still runs and leaves one that ended earlier as it was.
        foreach (var village in new[] { home, enemy, host })
            world.Owner(village).ProtectedUntil = Math.Min(world.Now, world.Owner(village).ProtectedUntil);

        // With a single village this is home itself, and the reinforcement and trade between own
        // villages are left out below.
        var own = world.VillagesOf(world.Owner(home)).Last();
        for (var i = 0; i < 10; i++)
            home.Troops[i] += 100;

        // An index from 0, while the catalogue counts units from 1. First throws if none of the
        // tribe's ten units scouts.
        var scout = Enumerable.Range(0, 10).First(i => Catalogue.Unit(home.Tribe, i + 1).Scouts);
        Arrive(world, home, MarchKind.Raid, enemy, Only(0, 40));
        Arrive(world, home, MarchKind.Attack, enemy, Only(0, 1));
        Arrive(world, home, MarchKind.Attack, enemy, [40, 40, 0, 0, 0, 0, 20, 20, 0, 0, 0]);
        Arrive(world, home, MarchKind.Raid, enemy, Only(scout, 5));
        if (own != home)
        {
            Arrive(world, home, MarchKind.Reinforcement, own, Only(0, 10));
            // Depart has to add its shipment at the end of the list, since the next line takes the
            // last one and lets it arrive at once.
            world.Market.Depart(home, own, new Goods(100, 200, 300, 400), merchants: 1);
            home.Shipments[^1].ArrivesAt = world.Now;
        }
        Arrive(world, home, MarchKind.Reinforcement, host, Only(0, 10));
        // Carries out the first round now, so that the helpers stand at the host's before the
        // enemy sets out against him.
        world.AdvanceTo(world.Now);
        // Enough for the two raids of 30 that follow, whatever the battles have left.
        enemy.Troops[0] += 60;

        // The catapults may have left him no place to set out from.
        var fire = enemy.OnSlot(Village.RallySlot)!;
        (fire.Type, fire.Level) = (BuildingTypes.RallyPoint, Math.Max(1, fire.Level));
        // This raid meets the helpers sent before and so brings their owner a report as a
        // supporter; the next one makes him the defender.
        Arrive(world, enemy, MarchKind.Raid, host, Only(0, 30));
        Arrive(world, enemy, MarchKind.Raid, home, Only(0, 30));
        world.AdvanceTo(world.Now);

        var cell = world.CellOf(home).Id;
        world.Archive.Add(world.Owner(home), ReportKind.Settling, ReportIcons.Founded, $"{home.Name} founded a village",
            report => (report.VillageId, report.CellId) = (home.Id, cell));
        world.Settlers.TellOfFailure(home, world.CellOf(enemy), "Somebody lives there already.");
        world.Archive.Add(world.Owner(home), ReportKind.Adventure, ReportIcons.Adventure, $"{home.Name} explores the land",
            report => (report.VillageId, report.CellId, report.Adventure) =
            (home.Id, cell, new ReportedAdventure { IsSuccess = true, Experience = 24, Injury = 7, Item = 106, Amount = 5 }));
        Meet(world, home, enemy);
        return $"{world.Archive.Of(world.Owner(home)).Count() - before} reports written.";
    }

    /// <summary>Animals that the hero has caught, and troops that came in a time of peace.</summary>
    private static void Meet(GameWorld world, Village home, Village enemy)
    {
        var owner = world.Owner(home);
        // Cell ids run from 1 to the square of the size. The nearest oasis that no village holds
        // is taken, and the code relies on there being one.
        var oasis = Enumerable.Range(1, world.Settings.Size * world.Settings.Size).Select(world.Terrain.ById).Select(world.OasisAt).OfType<Oasis>()
            .Where(static oasis => oasis.VillageId is null).MinBy(oasis => world.Distance(world.CellOf(home), oasis.Cell))!;
        world.Archive.Add(owner, ReportKind.AnimalsInCage, ReportIcons.Animals, $"{home.Name} caught animals", report =>
        {
            report.CellId = oasis.Cell.Id;
            report.Battle = new ReportedBattle { Defender = Side(oasis.Cell.Id, player: null, new ReportedTroop { Tribe = Tribes.Nature, Units = [.. oasis.AnimalsAfter(1), 0] }) };
        });
        // Heralds has no method for greetings, so this one is put together by hand, with numbers
        // for the guests and just a tribe for the host.
        world.Archive.Add(owner, ReportKind.Greeting, ReportIcons.Greeting, $"{enemy.Name} greets {home.Name}", report => report.Battle = new ReportedBattle
        {
            Attacker = Side(world.CellOf(enemy).Id, world.Owner(enemy), new ReportedTroop { Tribe = enemy.Tribe, Units = Only(0, 12) }),
            Defender = Side(world.CellOf(home).Id, owner, new ReportedTroop { Tribe = home.Tribe }),
        });
    }

    private static ReportedSide Side(int cell, Player? player, ReportedTroop troop) =>
        new() { CellId = cell, PlayerId = player?.Id, PlayerName = player?.Name ?? "", Troop = troop };

    /// <summary>
    /// Makes an army of a single unit, in the eleven entries that marches use. The unit is an index
    /// from 0.
    /// </summary>
    private static int[] Only(int unit, int amount)
    {
        var units = new int[11];
        units[unit] = amount;
        return units;
    }

    /// <summary>
    /// Plans and starts a march from the village's own troops, then sets its arrival to the
    /// present. Nothing happens at the target until AdvanceTo is called.
    /// </summary>
    private static void Arrive(GameWorld world, Village from, MarchKind kind, Village target, int[] units) =>
        world.Marches.Start(from, from.Troops, world.TroopOrders.Plan(from, kind, world.PlaceAt(world.CellOf(target).Id), units)).ArrivesAt = world.Now;
}
