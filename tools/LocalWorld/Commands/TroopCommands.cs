/*
 * Plans, previews, sends, measures and recalls marches, and marks incoming attacks. Plan is the
 * centre: it finds the target, builds one wave for each troop group through PlanMarch or
 * PlanLeaving, and checks the waves together against the troops they draw on. The preview and Send
 * both call it, so a confirmed command is checked afresh before anything moves. Each wave carries
 * its home village, the array of standing units it draws from, and the march; Answer and Describe
 * turn the waves into the reply.
 */
using System.Globalization;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

/// <summary>Troops that leave, turn round, and are watched as they come.</summary>
internal static class TroopCommands
{
    /// <summary>
    /// This and the next value of troopType lead Plan to PlanLeaving; any other value plans a march
    /// from the player's own village.
    /// </summary>
    private const int Elsewhere = 2;
    private const int Captured = 4;

    public static void AddTo(CommandTable table)
    {
        table.InTwoSteps("troop/send", call => Answer(call, Plan(call)), Send);
        table.On("POST troop/distanceSpeedAndDuration", Measure);
        table.On("POST troop/{id}/recall", call => Recall(call));
        table.On("POST troop/{id}/mark", Mark);
        table.On("POST troop/evasion", call =>
        {
            // Runs before the setting changes, for switching off as well as on.
            call.CheckClub("Only the gold club teaches troops to slip away.");
            call.Player.Evades = call.Flag("isActive");
        });
    }

    private static object Send(Call call)
    {
        var wave = Plan(call);
        foreach (var (home, standing, march) in wave)
        {
            // Captives who are given up leave the standing units without a march being started.
            if (IsGivingUp(call))
            {
                call.World.TroopOrders.GiveUp(home, standing, march.Units);
                continue;
            }
            // The baggage is paid once for each settling wave, just before that wave starts.
            if (march.Kind == MarchKind.Settling)
                call.World.Pay(home, Settlers.Baggage);
            call.World.Marches.Start(home, standing, march);
        }
        // Waits until the loop is done, because several waves can draw on the same garrison.
        call.World.ForgetEmptyGarrisons();
        return Answer(call, wave);
    }

    private static List<(Village Home, int[] Standing, March March)> Plan(Call call)
    {
        var from = call.Int("villageId") is > 0 and var id ? id : call.Village.Id;
        var target = FindTarget(call);
        var kind = (MarchKind)call.Int("eventType");
        // ToList plans each wave exactly once. Left lazy, every later pass over the waves would
        // build new marches, and the ones checked would not be the ones sent.
        var waves = call.List("troops").Select(group => call.Int("troopType") is Elsewhere or Captured
            ? PlanLeaving(call, group, from, target, kind)
            : PlanMarch(call, group, call.Own(from), target ?? throw new RefusedException("Choose where to go."), kind)).ToList();
        if (waves.Count == 0)
            throw new RefusedException("Choose at least one unit.");

        // The home village of the first wave sets the limit for all of them.
        var most = GoldLimits.MostWaves(waves[0].Home.HasWaveBuilder);
        if (waves.Count > most)
            throw new RefusedException($"At most {most} waves leave together.");

        // Arrays compare by reference, so this gathers the waves that draw on the very same
        // standing troops; planners must hand over the shared array, not a copy. Waves may fit
        // singly and still fail together: with 100 units standing, two waves of 60 are refused.
        foreach (var wave in waves.GroupBy(wave => wave.Standing))
        {
            if (Enumerable.Range(0, 11).Any(unit => wave.Sum(group => group.March.Units[unit]) > wave.Key[unit]))
                throw new RefusedException("There are not enough troops for all waves.");
        }
        return waves;
    }

    private static (Village Home, int[] Standing, March March) PlanMarch(Call call, Call group, Village home, Place target, MarchKind kind)
    {
        var march = call.World.TroopOrders.Plan(home, kind, target, group.Units(11));
        // Both entries are needed, since Describe reads them by index.
        march.Targets = [group.Int("catapultTarget1"), group.Int("catapultTarget2")];
        march.LooksAtDefences = group.Int("scoutTarget") == 2;
        // The last unit slot is the hero's, so the wish to move him counts only for a wave he
        // travels with.
        march.MovesHero = call.Flag("redeployHero") && march.Units[^1] > 0;
        return (home, home.Troops, march);
    }

    /// <summary>
    /// Plans for troops that stand away from home: "from" is where they stand, while the group's
    /// villageId says where they belong.
    /// </summary>
    private static (Village Home, int[] Standing, March March) PlanLeaving(Call call, Call group, int from, Place? target, MarchKind kind)
    {
        // An oasis id is turned into its cell. Otherwise the id is a village's, and an unknown one
        // falls back to the call's village.
        var place = Oasis.IsId(from) ? call.World.PlaceAt(Oasis.CellId(from)) : call.World.PlaceAt(call.World.CellOf(call.World.FindVillage(from) ?? call.Village).Id);
        var home = call.World.FindVillage(group.Int("villageId")) ?? throw new RefusedException("Nobody knows where these troops belong.");
        // Only forwarding passes the chosen target on; for every other kind the target is null.
        var (troop, march) = call.World.TroopOrders.PlanLeaving(
            call.Player, place, home, group.Units(11), kind == MarchKind.Forwarding ? target : null, call.Int("troopType") == Captured, IsGivingUp(call));
        return (home, troop.Units, march);
    }

    /// <summary>Captives whom nobody tells where to go are lost to their owner.</summary>
    private static bool IsGivingUp(Call call) => call.Int("troopType") == Captured && call.Part("target").Int("mapId") == 0;

    /// <summary>
    /// Tries the ways to name a target in turn: the map id inside the target, targetMapId, a
    /// village id, a village name, and last the coordinates. Null means that no target was given,
    /// which PlanMarch's caller refuses but PlanLeaving accepts.
    /// </summary>
    private static Place? FindTarget(Call call)
    {
        var target = call.Part("target");
        // Both sides fill the same variable, so targetMapId is read only when the target's own map
        // id is not positive. The highest id is Size squared: a size of 200 allows up to 40000.
        if (target.Int("mapId") is > 0 and var cell || (cell = call.Int("targetMapId")) > 0)
            return cell <= call.World.Settings.Size * call.World.Settings.Size ? call.World.PlaceAt(cell) : throw new RefusedException("There is no such place.");
        if (call.World.FindVillage(target.Int("villageId")) is { } village)
            return call.World.PlaceAt(call.World.CellOf(village).Id);
        if (target.Text("name") is { Length: > 0 } name)
        {
            // Case is ignored, and the first village in the list wins if several share the name.
            return call.World.State.Villages.Find(other => other.Name.Equals(name, StringComparison.OrdinalIgnoreCase)) is { } named
                ? call.World.PlaceAt(call.World.CellOf(named).Id)
                : throw new RefusedException("There is no village with this name.");
        }
        return target.IsThere ? call.World.PlaceAt(call.World.Terrain[target.Int("x"), target.Int("y")].Id) : null;
    }

    /// <summary>
    /// Source and target come from the first wave and stand for the whole command, so the list must
    /// not be empty; Plan guarantees that. A place without an owner gives a null id and an empty
    /// name.
    /// </summary>
    private static object Answer(Call call, List<(Village Home, int[] Standing, March March)> waves)
    {
        var world = call.World;
        var source = waves[0].Home;
        var place = world.PlaceAt(waves[0].March.ToCell);
        return new
        {
            sourceVillage = new { id = source.Id, name = source.Name },
            target = new { name = place.Name, mapId = place.Cell.Id.ToString(CultureInfo.InvariantCulture), coordinates = new { x = place.Cell.X, y = place.Cell.Y } },
            targetPlayer = new { id = place.Owner?.Id, name = place.Owner?.Name ?? "" },
            troops = waves.Select(wave => Describe(world, wave.Home, wave.March)),
        };
    }

    private static Dictionary<string, object?> Describe(GameWorld world, Village home, March march)
    {
        var seconds = world.Marches.Seconds(home, world.Terrain.ById(march.FromCell), world.Terrain.ById(march.ToCell), march.Units);
        var group = new Dictionary<string, object?>
        {
            ["tribeId"] = home.Tribe,
            ["troopsTotal"] = march.Units.Sum(),
            ["catapultsTotal"] = march.Units[7],
            ["catapultTarget1"] = march.Targets[0],
            ["catapultTarget2"] = march.Targets[1],
            ["redeployHero"] = march.MovesHero,
            ["eventType"] = (int)march.Kind,
            ["timeStart"] = world.Now,
            ["timeArrive"] = world.Now + Math.Max(1, seconds),
            ["arrivalIn"] = seconds,
        };
        // Keys count from one while the array counts from zero, so the catapults in Units[7]
        // appear again as "t8".
        for (var i = 0; i < march.Units.Length; i++)
            group["t" + (i + 1)] = march.Units[i];
        return group;
    }

    private static object Measure(Call call)
    {
        var world = call.World;
        var home = world.FindVillage(call.Int("origin")) ?? call.Village;
        var units = call.Part("troops").Units(11);
        if (units.All(amount => amount <= 0))
            throw new RefusedException("Choose at least one unit.");

        Cell from = world.Terrain.ById(call.Int("from")), to = world.Terrain.ById(call.Int("to"));
        // At least one second, which also feeds the arrival time and the text. 3725 seconds read
        // "1:02:05", and hours run on past 24.
        var seconds = Math.Max(1, world.Marches.Seconds(home, from, to, units));
        return new
        {
            data = new
            {
                distance = world.Distance(from, to),
                speed = Rounding.Whole(world.Marches.Speed(home, from, to, units)),
                duration = seconds,
                useShip = false,
                timeOfArrival = world.Now + seconds,
                durationString = string.Create(CultureInfo.InvariantCulture, $"{seconds / 3600}:{seconds / 60 % 60:00}:{seconds % 60:00}"),
            },
        };
    }

    private static void Recall(Call call)
    {
        // Only marches from the player's own villages match; without a match the march in the
        // tuple is null.
        var (home, march) = call.World.Marches.All.FirstOrDefault(entry => entry.March.Id == call.Number(0) && entry.Home.PlayerId == call.Player.Id);
        if (march is null)
            throw new RefusedException("These troops are no longer on their way.");
        call.World.Marches.Recall(home, march);
    }

    private static object Mark(Call call)
    {
        // The "or" belongs to the pattern, so the test for a foreign owner covers raids as well as
        // attacks.
        var threats = call.World.VillagesOf(call.Player).SelectMany(call.World.Marches.To)
            .Where(entry => entry.Home.PlayerId != call.Player.Id && entry.March.Kind is MarchKind.Attack or MarchKind.Raid).ToList();
        var march = threats.Find(entry => entry.March.Id == call.Number(0)).March ?? throw new RefusedException("Nobody attacks you with this number.");
        if (call.Int("state") is < 0 or > 3)
            throw new RefusedException("A mark is a number from 0 to 3.");

        march.Mark = call.Int("state");
        // Counts attacks still unmarked, after the new mark is set: of three unmarked ones,
        // marking one with 1 answers 2.
        return new { incomingAttacks = threats.Count(entry => entry.March.Mark == 0) };
    }
}
