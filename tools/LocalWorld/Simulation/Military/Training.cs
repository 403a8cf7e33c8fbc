/*
 * Queues recruits, wounded and traps as batches in village.Batches and brings them in when ready.
 * Train, Heal and BuildTraps each check, pay and then call Add, which lines a batch up behind
 * others of the same building slot. Collect moves finished units into troops or traps. NextEvent
 * says when that has to happen if nobody asks earlier, so other code has to call Collect before it
 * relies on the troops at home.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>Barracks and their like, hospitals and trappers: each building works off its own queue.</summary>
public sealed class Training(GameWorld world)
{
    /// <summary>Batches are emptied at least this often while nobody looks, so that troops eat about when they should.</summary>
    private const int Round = 600;

    /// <summary>The share of the usual time that a building needs.</summary>
    public double Factor(Village village, Building building)
    {
        if (!BuildingTypes.IsTrainingGround(building.Type))
            return 1;

        // Effects are percentages, so 100 means the usual time.
        var factor = Catalogue.Building(building.Type).Effect(building.Level) / 100;
        if (building.Type is BuildingTypes.Stable or BuildingTypes.GreatStable && village.LevelOf(BuildingTypes.HorseDrinkingTrough) is > 0 and var level)
            factor *= Catalogue.Building(BuildingTypes.HorseDrinkingTrough).Effect(level) / 100;
        var owner = world.Owner(village);
        var item = building.Type switch
        {
            BuildingTypes.Barracks or BuildingTypes.GreatBarracks => HeroBook.Worn(owner, "LESS_TIME_IN_BARRACK"),
            BuildingTypes.Stable or BuildingTypes.GreatStable => HeroBook.Worn(owner, "LESS_TIME_IN_STABLE"),
            _ => 0,
        };
        // Reductions multiply and do not add up: 10% from an item and 20% from a bonus leave 0.9 *
        // 0.8 = 0.72 of the time.
        return factor * (100 - item) / 100 * (100 - world.BonusOf(owner, BonusKind.TroopProductionSpeed)) / 100
            * (100 - world.Relics.StrengthIn(village, Relics.Power.Training)) / 100;
    }

    /// <param name="amounts">Of units 1 to 10.</param>
    public void Train(Village village, Building building, IReadOnlyList<int> amounts)
    {
        if (building.Level == 0)
            throw new RefusedException("The building that trains them has fallen.");
        if (amounts.All(amount => amount <= 0))
            throw new RefusedException("Choose at least one unit.");

        // Position 0 stands for unit 1. Amounts of zero or less are dropped here, so they neither
        // cost nor refund anything.
        var wanted = amounts.Select((amount, i) => (Unit: Catalogue.Unit(village.Tribe, i + 1), Amount: amount)).Where(entry => entry.Amount > 0).ToList();
        // All units are checked before anything is paid, so an order goes through whole or not at
        // all.
        foreach (var (unit, amount) in wanted)
            Check(village, building, unit, amount);

        var price = building.Type is BuildingTypes.GreatBarracks or BuildingTypes.GreatStable ? Units.GreatHallPrice : 1;
        world.Pay(village, wanted.Aggregate(default(Goods), (sum, entry) => sum + entry.Unit.Cost * (entry.Amount * price)));
        // The factor is stored in the batch as seconds for each unit, so a building that grows
        // later does not speed up batches already waiting.
        foreach (var (unit, amount) in wanted)
            Add(village, building, unit, amount, Factor(village, building));
    }

    /// <summary>Takes wounded out of their beds; healing costs and takes what training does.</summary>
    public void Heal(Village village, IReadOnlyList<int> amounts)
    {
        var hospital = village.Buildings.Find(building => building is { Type: BuildingTypes.Hospital, Level: > 0 })
            ?? throw new RefusedException("This village has no hospital.");
        if (amounts.All(amount => amount <= 0))
            throw new RefusedException("Choose whom to heal.");
        if (amounts.Where((amount, i) => amount > village.Wounded[i]).Any())
            throw new RefusedException("There are not so many wounded.");

        // Negative amounts count as 0, or they would lower the price of the others.
        var cost = amounts.Select((amount, i) => Catalogue.Unit(village.Tribe, i + 1).Cost * Math.Max(0, amount)).Aggregate((a, b) => a + b);
        world.Pay(village, cost);
        for (var i = 0; i < amounts.Count; i++)
        {
            if (amounts[i] <= 0)
                continue;
            // Patients leave their beds when the order is given, so nobody can be healed twice.
            village.Wounded[i] -= amounts[i];
            // The mark keeps Collect from counting the healed as newly trained.
            Add(village, hospital, Catalogue.Unit(village.Tribe, i + 1), amounts[i], factor: 1).IsHealing = true;
        }
    }

    public void BuildTraps(Village village, int amount)
    {
        var trapper = village.Buildings.Find(building => building is { Type: BuildingTypes.Trapper, Level: > 0 })
            ?? throw new RefusedException("This village has no trapper.");
        // Room in all trappers, less traps that stand and traps still on order: of 100 places with
        // 30 built and 20 on order, 50 are left. Traps that are due but not collected still count
        // as on order, so none is missed.
        var places = village.Buildings.Where(static building => building is { Type: BuildingTypes.Trapper, Level: > 0 })
            .Sum(building => (int)Catalogue.Building(building.Type).Effect(building.Level)) - village.Traps - village.Batches.Where(batch =>
            batch.Unit == UnitType.Trap).Sum(batch => batch.Left);
        if (amount < 1 || amount > places)
            throw new RefusedException(places > 0 ? $"There is room for 1 to {places} more traps." : "There is no room for more traps.");

        var trap = Catalogue.Unit(village.Tribe, UnitType.Trap);
        world.Pay(village, trap.Cost * amount);
        Add(village, trapper, trap, amount, factor: 1);
    }

    /// <summary>Brings in all that has got ready.</summary>
    public void Collect(Village village)
    {
        // Leaves early when nothing is due, which makes frequent calls cheap.
        if (village.Batches.Count == 0 || village.Batches.TrueForAll(batch => batch.NextAt > world.Now))
            return;

        // Settled before the troops grow, so that newcomers do not eat for the time before they
        // were brought in.
        world.Settle(village);
        foreach (var batch in village.Batches)
        {
            var ready = batch.Collect(world.Now);
            if (batch.Unit == UnitType.Trap)
                village.Traps += ready;
            else
                village.Troops[batch.Unit - 1] += ready;
            // Only fresh recruits count for deeds and quests, not the healed and not traps.
            if (batch.IsHealing || batch.Unit == UnitType.Trap)
                continue;
            world.Owner(village).Deeds.Trained += ready;
            world.Quests.Count(world.Owner(village), QuestBook.Training, ready);
        }
        // Empty batches go after the loop, as a list must not change while it is walked.
        village.Batches.RemoveAll(batch => batch.Left == 0);
    }

    internal WorldEvent? NextEvent(Village village)
    {
        if (village.Batches.Count == 0)
            return null;

        var first = village.Batches.Min(batch => batch.NextAt);
        var end = village.Batches.Min(batch => batch.EndsAt);
        // Waits for the next full round or the next unit, whichever is later, but no longer than
        // the first batch to end. At 1000 the round ends at 1200: a unit due at 1010 waits until
        // 1200, one due at 1500 until 1500, and a batch that ends at 1100 is collected then. The
        // second action drops what is due.
        return new WorldEvent(Math.Min(end, Math.Max(first, world.Now / Round * Round + Round)), () => Collect(village), () => GiveUp(village));
    }

    /// <summary>Drops what is due and cannot be brought in.</summary>
    internal void GiveUp(Village village) => village.Batches.RemoveAll(batch => batch.Left == 0 || batch.NextAt <= world.Now);

    private void Check(Village village, Building building, UnitType unit, int amount)
    {
        if (!unit.TrainedAt.Contains(building.Type))
            throw new RefusedException($"{unit.Name}: not trained here.");
        if (village.UnitLevels[unit.Number - 1] < 0)
            throw new RefusedException($"{unit.Name}: the academy has to research this unit first.");
        // Other units know no such limit; chiefs and settlers compete for the same free places.
        if (unit.Number is Units.Chief or Units.Settler && amount > Places(village, unit.Number))
            throw new RefusedException("This village has no free place for another village.");
    }

    /// <summary>How many more chiefs or settlers the free places for villages allow.</summary>
    private static int Places(Village village, int unit)
    {
        int chiefs = village.AllOf(Units.Chief), settlers = village.AllOf(Units.Settler);
        // Settlers use up places in groups, rounded up. With groups of three, two free places and
        // four settlers, both places are taken and no chief fits.
        var free = village.FreeExpansions - chiefs - (settlers + Settling.Settlers - 1) / Settling.Settlers;
        // Settlers may still fill a group that has been begun: in the same case free is 0, but two
        // more settlers are allowed, which makes six.
        return unit == Units.Chief ? free : free * Settling.Settlers + (Settling.Settlers - settlers % Settling.Settlers) % Settling.Settlers;
    }

    /// <summary>
    /// A batch starts when the last one in its slot ends, or now if the slot is idle; different
    /// slots work side by side. The batch is returned so that Heal can mark it.
    /// </summary>
    private TrainingBatch Add(Village village, Building building, UnitType unit, int amount, double factor)
    {
        var batch = new TrainingBatch
        {
            Slot = building.Slot,
            Unit = unit.Number,
            Amount = amount,
            SecondsEach = factor * unit.TimeAt(world.Speed),
            StartsAt = village.Batches.Where(other => other.Slot == building.Slot).Select(other => other.EndsAt).Append(world.Now).Max(),
        };
        village.Batches.Add(batch);
        return batch;
    }
}
