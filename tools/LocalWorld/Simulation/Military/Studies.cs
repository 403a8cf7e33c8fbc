/*
 * Runs the academy and the smithy of a village. Both keep their work in village.Studies, told
 * apart by IsResearch: one research at a time, and a queue of improvements. A unit's entry in
 * UnitLevels is negative while it is unknown, 0 once researched, and then its smithy level.
 * Research and Improve check, pay and add a study; NextEvent finishes the one that ends first and
 * writes its level.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>Academies find out about new units, smithies make known ones stronger.</summary>
public sealed class Studies(GameWorld world)
{
    /// <summary>
    /// Every refusal comes before the payment, so a refused order costs nothing.
    /// </summary>
    public void Research(Village village, int number)
    {
        var unit = Unit(village, number);
        if (village.LevelOf(BuildingTypes.Academy) == 0)
            throw new RefusedException("This village has no academy.");
        if (village.UnitLevels[number - 1] >= 0)
            throw new RefusedException($"{unit.Name}: your people know this unit already.");
        if (village.Studies.Exists(study => study.IsResearch))
            throw new RefusedException("The academy is busy.");
        // The cast to a nullable makes FirstOrDefault give null when nothing is missing, instead
        // of an empty requirement that would look like a real one.
        if (unit.Needs.Where(need => village.LevelOf(need.Type) < need.Level).Select(need => (Requirement?)need).FirstOrDefault() is { } missing)
            throw new RefusedException($"{unit.Name} needs {Catalogue.Building(missing.Type).Name} {missing.Level} first.");

        world.Pay(village, unit.ResearchCost);
        // On a fast world the whole-number division can give 0, so a research takes at least one
        // second.
        Add(village, number, level: 0, world.Now, Math.Max(1, unit.ResearchTime / world.Speed));
    }

    public void Improve(Village village, int number)
    {
        var unit = Unit(village, number);
        var smithy = village.LevelOf(BuildingTypes.Smithy);
        if (smithy == 0)
            throw new RefusedException("This village has no smithy.");
        if (number > Units.LastImproved || village.UnitLevels[number - 1] < 0)
            throw new RefusedException($"{unit.Name}: the smithy can do nothing for this unit.");

        // Research is left out: the academy works beside the smithy and takes none of its places.
        var queue = village.Studies.Where(study => !study.IsResearch).ToList();
        if (queue.Count >= GoldLimits.MostOrders(world.Owner(village).PlusUntil > world.Now))
            throw new RefusedException("The smithy is busy.");

        // Queued improvements of the same unit count as done: at level 3 with two waiting, the
        // next order is for level 6, and level 6 sets the price and the time.
        var level = village.UnitLevels[number - 1] + queue.Count(study => study.Unit == number) + 1;
        if (level > Math.Min(smithy, Units.HighestLevel))
            throw new RefusedException("The smithy has to grow before it can improve this unit further.");

        world.Pay(village, unit.UpgradeCost(level));
        // Starts when the last queued improvement ends, or now if there is none.
        Add(village, number, level, queue.Select(study => study.EndsAt).Append(world.Now).Max(), Units.UpgradeSeconds(level, smithy, unit.TimeAt(world.Speed)));
    }

    /// <summary>What giving up a study brings back: all that a research has cost, or what the level below an improvement costs.</summary>
    public static Goods Refund(Village village, Study study)
    {
        var unit = Catalogue.Unit(village.Tribe, study.Unit);
        return study.IsResearch ? unit.ResearchCost : unit.UpgradeCost(1).Each(amount => Amounts.AtUnitLevel(amount, study.Level - 1));
    }

    /// <summary>Gives a study up, and with it what builds upon it.</summary>
    public void Cancel(Village village, Study study)
    {
        world.Settle(village);
        // Giving up an improvement to level 5 also drops those to 6 and above for this unit, but
        // keeps the one to 4. The copy is needed because the loop removes from the list.
        foreach (var dropped in village.Studies.Where(other => other.Unit == study.Unit && other.Level >= study.Level).ToList())
        {
            village.Studies.Remove(dropped);
            world.GiveBack(village, Refund(village, dropped));
        }
        // The improvements left move up to fill the time set free. Research has no queue and keeps
        // its times.
        Queued.CloseGaps(village.Studies.Where(static other => !other.IsResearch), world.Now);
    }

    /// <summary>Finishes all studies of a village, for nothing.</summary>
    public static void FinishAll(Village village) => village.Studies.ToList().ForEach(study => Finish(village, study));

    internal static WorldEvent? NextEvent(Village village) => village.Studies.MinBy(study => study.EndsAt) is { } study
        ? new WorldEvent(study.EndsAt, () => Finish(village, study))
        : null;

    /// <summary>
    /// For a research the level is 0, which turns the negative entry into a known unit.
    /// </summary>
    private static void Finish(Village village, Study study)
    {
        village.Studies.Remove(study);
        village.UnitLevels[study.Unit - 1] = study.Level;
    }

    /// <summary>
    /// Unit numbers index UnitLevels from 1, so callers go through this check before they touch the
    /// array.
    /// </summary>
    private static UnitType Unit(Village village, int number) => number is >= 1 and <= 10
        ? Catalogue.Unit(village.Tribe, number)
        : throw new RefusedException("Your tribe has no such unit.");

    private void Add(Village village, int unit, int level, long startsAt, int seconds) => village.Studies.Add(new Study
    {
        Id = world.NextId(),
        Unit = unit,
        Level = level,
        StartsAt = startsAt,
        EndsAt = startsAt + seconds,
    });
}
