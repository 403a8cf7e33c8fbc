/*
 * Guards changes to raid lists, sends their raiders and sorts their targets. Add and Move make all
 * their checks before they touch a list, so a refusal leaves everything as it was. Send handles
 * one target and returns a refusal as text instead of throwing, so whoever sends a whole list can
 * go on to the next. Running and Past find marches and reports by village and cell, and Sorted
 * builds most of its orders on them or on the world.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.RaidLists;

/// <summary>Keeps raid lists and sends all their raiders at once.</summary>
public sealed class RaidPlanner(GameWorld world)
{
    private const int LongestName = 30;

    /// <summary>How many targets a rally point can keep in mind.</summary>
    public static int Room(Village village) => (int)Catalogue.Building(BuildingTypes.RallyPoint).Effect(village.LevelOf(BuildingTypes.RallyPoint));

    /// <summary>
    /// Spaces at the ends do not count towards the length. A refused name leaves the old one in
    /// place.
    /// </summary>
    public static void Rename(RaidList list, string name) => list.Name = name.Trim().Length is > 0 and <= LongestName
        ? name.Trim()
        : throw new RefusedException($"A raid list has a name of 1 to {LongestName} characters.");

    public void Add(Player player, RaidList list, Cell cell, int[] units, bool isActive)
    {
        Check(list, cell, except: null);
        CheckRoom(player, list);
        // The list's troops are copied, so that changing them in the list later does not alter
        // this target.
        list.Targets.Add(new RaidTarget { Id = world.NextId(), CellId = cell.Id, Units = units.Sum() > 0 ? units : [.. list.Units], IsActive = isActive });
    }

    /// <summary>The target is another place from now on, or stands on another list.</summary>
    public void Move(Player player, RaidList from, RaidList to, RaidTarget target, Cell cell)
    {
        if (from == to && target.CellId == cell.Id)
            return;
        // The target itself is left out of the search for duplicates, or it would stand in its own
        // way.
        Check(to, cell, except: target);
        // Between lists of one village the number of targets at the rally point stays the same, so
        // even a full one allows the move.
        if (to.VillageId != from.VillageId)
            CheckRoom(player, to);
        target.CellId = cell.Id;
        if (from == to)
            return;
        from.Targets.Remove(target);
        to.Targets.Add(target);
    }

    /// <summary>Sends raiders to one target; answers why they have not left.</summary>
    public string? Send(RaidList list, RaidTarget target)
    {
        var home = world.FindVillage(list.VillageId)!;
        // Places without an owner and the player's own pass this check; for the latter the
        // planning of the march has the last word.
        if (world.PlaceAt(target.CellId).Owner is { } lord && lord != world.Owner(home) && world.Diplomacy.AreAtPeace(world.Owner(home), lord))
        {
            return world.Diplomacy.AreOnOneSide(world.Owner(home), lord)
                ? $"{lord.Name} belongs to your alliance or its union."
                : $"Your alliance has a truce with that of {lord.Name}.";
        }
        try
        {
            // The target keeps ten counts; the march gets an eleventh, which is 0 for raids from a
            // list.
            world.Marches.Start(home, home.Troops, world.TroopOrders.Plan(home, MarchKind.Raid, world.PlaceAt(target.CellId), [.. target.Units, 0]));
            // Reached only if the march has left, so a refusal does not change the time.
            list.StartedAt = world.Now;
            return null;
        }
        catch (RefusedException refused)
        {
            return refused.Message;
        }
    }

    /// <summary>A rally point knows the targets of all lists that begin there.</summary>
    private void CheckRoom(Player player, RaidList list)
    {
        // Asks for room for one more, so it has to run before the target is added. With room for
        // 20, lists of 12 and 7 still pass, while 12 and 8 are refused.
        if (player.RaidLists.Where(other => other.VillageId == list.VillageId).Sum(static other => other.Targets.Count) >= Room(world.FindVillage(list.VillageId)!))
            throw new RefusedException("Your rally point cannot keep more targets in mind.");
    }

    private void Check(RaidList list, Cell cell, RaidTarget? except)
    {
        if (world.VillageAt(cell.Id) is null && world.OasisAt(cell) is null)
            throw new RefusedException("Nobody lives there.");
        // What was taken while it stood on a list may stay there.
        if (except?.CellId != cell.Id && world.PlaceAt(cell.Id).Owner?.Id == world.FindVillage(list.VillageId)!.PlayerId)
            throw new RefusedException("You cannot attack yourself.");
        // Looks at this list only: the same place may stand on several lists.
        if (list.Targets.Exists(target => target != except && target.CellId == cell.Id))
            throw new RefusedException("This target is on the list already.");
    }

    /// <summary>The targets in the order that the player has chosen for the list.</summary>
    public IEnumerable<RaidTarget> Sorted(Player player, RaidList list)
    {
        var home = world.CellOf(world.FindVillage(list.VillageId)!);
        // Targets without a report give null, which sorts first when ascending and last when
        // descending. Those with no raid under way get the largest time instead and so come last
        // when ascending. An unknown field sorts by distance.
        Func<RaidTarget, IComparable?> value = list.SortField switch
        {
            "troops" => static target => target.Units.Sum(),
            "ew" => target => world.VillageAt(target.CellId)?.People ?? 0,
            "village" => target => world.PlaceAt(target.CellId).Name,
            "lastRaid" => target => Last(target)?.Time,
            "combatResult" => target => Last(target)?.Icon,
            "bounty" => target => Last(target)?.Battle!.Loot.Sum,
            "totalBounty" => target => Past(player, list, target).Sum(static report => report.Battle!.Loot.Sum),
            "nextAttack" => target => Running(list, target).Select(static march => (long?)march.ArrivesAt).Min() ?? long.MaxValue,
            _ => target => world.Distance(home, world.Terrain.ById(target.CellId)),
        };
        // Any direction but "desc" means ascending. Equal targets keep the order of the list, and
        // the values are read only when the result is gone through.
        return list.SortDirection == "desc" ? list.Targets.OrderByDescending(value) : list.Targets.OrderBy(value);

        Report? Last(RaidTarget target) => Past(player, list, target).FirstOrDefault();
    }

    /// <summary>
    /// Marches do not name a list, so two lists of one village with the same target both show the
    /// same march.
    /// </summary>
    public IEnumerable<March> Running(RaidList list, RaidTarget target) =>
        world.FindVillage(list.VillageId)!.Marches.Where(march => march.Kind is MarchKind.Raid or MarchKind.Attack && march.ToCell == target.CellId);

    /// <summary>The reports of raids from a list's village on a target, newest first.</summary>
    public IEnumerable<Report> Past(Player player, RaidList list, RaidTarget target)
    {
        var home = world.CellOf(world.FindVillage(list.VillageId)!).Id;
        // Known includes reports that the player has thrown away, so discarding one does not
        // change the bounty or the last raid shown here.
        return world.Archive.Known(player).Where(report => report.Kind is ReportKind.Raid or ReportKind.Attack
            && report.Battle!.Attacker.CellId == home && report.Battle.Defender.CellId == target.CellId);
    }
}
