using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation;

/// <summary>The builders of all villages: they take orders, finish them on time, and give back what was not built.</summary>
public sealed class Builders(GameWorld world)
{
    /// <summary>Orders the next level of whatever stands, or shall stand, on a slot.</summary>
    /// <param name="type">The type of building; it must fit what already stands there.</param>
    /// <param name="share">Of the usual time.</param>
    public BuildOrder Order(Village village, int slot, int type, bool masterBuilder, double share = 1)
    {
        var building = BuildingSites.Check(world, village, slot, type);
        var definition = Catalogue.Building(type);
        var orders = village.Orders.FindAll(order => order.Slot == slot);
        if (building.Level + orders.Count >= village.MaxLevel(definition))
            throw new RefusedException($"{definition.Name} cannot grow any further here.");
        // What waits for the master builder comes after all that is built now.
        var later = masterBuilder ? [] : orders.FindAll(order => order.IsWaiting);
        var level = building.Level + orders.Count - later.Count + 1;
        if (type == BuildingTypes.WonderOfTheWorld && level > 1 && WhyNoWonder(world, village) is { } reason)
            throw new RefusedException(reason);

        world.Settle(village);
        var order = new BuildOrder { Id = world.NextId(), Slot = slot, Type = type, Level = level, IsWaiting = masterBuilder };
        if (masterBuilder)
            CheckMasterBuilder(village);
        else
            CheckAndPay(village, order);

        later.ForEach(static waiting => waiting.Level++);
        if (building.Type == 0)
            (building.Type, building.ChangedAt) = (type, world.Now);
        village.Orders.Add(order);
        if (!masterBuilder)
            Start(village, order, share);
        return order;
    }

    /// <summary>What keeps a wonder at its first level; none when nothing does.</summary>
    public static string? WhyNoWonder(GameWorld world, Village village) =>
        world.Relics.HasWonderPlan(world.Owner(village)) ? null : "A wonder only grows for whoever has its plan.";

    /// <summary>
    /// Takes an order back, and with it all later levels of the same building. What is given back is the cost
    /// of the level before, or all of it for a first level.
    /// </summary>
    public void Cancel(Village village, int orderId)
    {
        var order = village.Orders.Find(candidate => candidate.Id == orderId)
            ?? throw new RefusedException("This order is no longer in the list.");

        world.Settle(village);
        foreach (var dropped in village.Orders.Where(other => other.Slot == order.Slot && other.Level >= order.Level).ToList())
        {
            village.Orders.Remove(dropped);
            if (!dropped.IsWaiting)
                world.GiveBack(village, Catalogue.Building(dropped.Type).Cost(Math.Max(1, dropped.Level - 1)));
        }
        if (village.OnSlot(order.Slot) is { Level: 0, Slot: > Village.LastFieldSlot } site && order.Level == 1)
            site.Type = 0;
        CloseGaps(village);
    }

    /// <summary>Drops orders that nobody may carry out any more, and gives back all that they have cost.</summary>
    internal void Drop(Village village, Predicate<BuildOrder> isWrong)
    {
        foreach (var dropped in village.Orders.FindAll(isWrong))
        {
            village.Orders.Remove(dropped);
            if (!dropped.IsWaiting)
                world.GiveBack(village, Catalogue.Building(dropped.Type).Cost(dropped.Level));
        }
        CloseGaps(village);
    }

    /// <summary>The building orders that gold can finish now; research it always can.</summary>
    public static IEnumerable<BuildOrder> Hurried(Village village) =>
        village.Orders.Where(order => !order.IsWaiting && BuildingTypes.CanFinishAtOnce(order.Type)).OrderBy(order => order.EndsAt);

    public void FinishAtOnce(Village village)
    {
        var hurried = Hurried(village).ToList();
        if (hurried.Count + village.Studies.Count == 0)
            throw new RefusedException("There is nothing that gold could finish now.");

        GoldPrices.Take(world.Owner(village), GoldPrices.FinishAtOnce);
        Finish(village, hurried);
        Studies.FinishAll(village);
    }

    /// <summary>Finishes all that is being built in a village, for nothing.</summary>
    public void FinishAll(Village village)
    {
        Finish(village, village.Orders.Where(order => !order.IsWaiting).OrderBy(order => order.EndsAt).ToList());
        Studies.FinishAll(village);
    }

    /// <summary>Finishes all that is due.</summary>
    public void Collect(Village village)
    {
        while (village.Orders.Find(order => !order.IsWaiting && order.EndsAt <= world.Now) is { } due)
            Finish(village, due);
    }

    /// <summary>What the builders of a village will do next, if anything.</summary>
    internal WorldEvent? NextEvent(Village village)
    {
        WorldEvent? next = null;
        foreach (var order in village.Orders)
        {
            var due = order.IsWaiting ? ReadyAt(village, order) : order.EndsAt;
            if (due < (next?.At ?? long.MaxValue))
                next = new WorldEvent(due, () => Proceed(village, order), () => village.Orders.Remove(order));
        }
        return next;
    }

    private void Proceed(Village village, BuildOrder order)
    {
        if (!order.IsWaiting)
        {
            Finish(village, order);
            return;
        }

        world.Settle(village);
        var cost = Catalogue.Building(order.Type).Cost(order.Level);
        if (!village.Has(cost))
            return;

        GoldPrices.Take(world.Owner(village), GoldPrices.MasterBuilder);
        village.Pay(cost);
        order.IsWaiting = false;
        Start(village, order);
    }

    private void CheckMasterBuilder(Village village)
    {
        var waiting = village.Orders.Count(order => order.IsWaiting);
        if (waiting >= Construction.MasterBuilderOrders)
            throw new RefusedException("The master builder's list is full.");
        if (world.Owner(village).Gold < (waiting + 1) * GoldPrices.MasterBuilder)
            throw new RefusedException("You do not have enough gold for the master builder.");
    }

    private void CheckAndPay(Village village, BuildOrder order)
    {
        if (IsQueueFull(village, order))
            throw new RefusedException("All builders are busy.");

        var definition = Catalogue.Building(order.Type);
        var cost = definition.Cost(order.Level);
        if (Math.Max(cost.Wood, Math.Max(cost.Clay, cost.Iron)) > village.StorageCapacity)
            throw new RefusedException("Your warehouse is too small for this.");
        if (cost.Crop > village.CropCapacity)
            throw new RefusedException("Your granary is too small for this.");
        if (!world.CanFeed(village, definition, order.Level))
            throw new RefusedException("The village cannot feed more people. Raise a cropland first.");
        if (!village.Has(cost))
            throw new RefusedException("You do not have enough resources.");

        village.Pay(cost);
    }

    private bool IsQueueFull(Village village, BuildOrder order)
    {
        var running = village.Orders.Where(other => !other.IsWaiting).ToList();
        var fields = running.Count(other => other.IsField);
        return Construction.IsQueueFull(
            world.Owner(village).Tribe, world.Owner(village).PlusUntil > world.Now, fields, running.Count - fields, order.IsField);
    }

    private void Start(Village village, BuildOrder order, double share = 1)
    {
        order.StartsAt = village.Orders.Where(other => other != order && SharesQueue(village, other, order))
            .Select(other => other.EndsAt).Append(world.Now).Max();
        order.EndsAt = order.StartsAt
            + Rounding.Whole(share * Catalogue.Building(order.Type).Time(order.Level, village.LevelOf(BuildingTypes.MainBuilding), world.Speed));
    }

    private void Finish(Village village, List<BuildOrder> orders)
    {
        orders.ForEach(order => Finish(village, order));
        CloseGaps(village);
    }

    private void Finish(Village village, BuildOrder order)
    {
        world.Settle(village);
        world.SettleCulture(world.Owner(village));
        village.Orders.Remove(order);
        var building = village.OnSlot(order.Slot)!;
        building.Level = order.Level;
        building.ChangedAt = world.Now;
        if (order is { Type: BuildingTypes.WonderOfTheWorld, Level: 1 })
            village.WonderBegunAt = world.Now;
        if (order is { Type: BuildingTypes.WonderOfTheWorld, Level: Victory.WonderLevel })
            world.EndWith(village);
        world.Quests.Count(world.Owner(village), order.IsField ? QuestBook.Field : QuestBook.House);
    }

    /// <summary>When an order of the master builder can start: never while the queue is full or the stores are too small.</summary>
    private long ReadyAt(Village village, BuildOrder order)
    {
        if (IsQueueFull(village, order) || world.Owner(village).Gold < GoldPrices.MasterBuilder)
            return long.MaxValue;

        var cost = Catalogue.Building(order.Type).Cost(order.Level);
        var production = world.Production(village).Amounts;
        int[] costs = [cost.Wood, cost.Clay, cost.Iron, cost.Crop];
        double wait = 0;
        for (var i = 0; i < 4; i++)
        {
            var rate = i < 3 ? production[i] : production[i] - world.UpkeepOf(village);
            var missing = costs[i] - village.Stock[i];
            if (missing > 0 && (rate <= 0 || costs[i] > (i < 3 ? village.StorageCapacity : village.CropCapacity)))
                return long.MaxValue;
            wait = Math.Max(wait, missing <= 0 ? 0 : missing / rate * 3600);
        }
        return Math.Max(world.Now, village.StockAt + (long)Math.Ceiling(wait));
    }

    private void CloseGaps(Village village)
    {
        foreach (var queue in village.Orders.Where(order => !order.IsWaiting).GroupBy(order => world.Owner(village).Tribe == Tribes.Romans && order.IsField))
            Queued.CloseGaps(queue, world.Now);
    }

    /// <summary>Builders work as the tribe of their lord does, also in a village that he has taken from another one.</summary>
    private bool SharesQueue(Village village, BuildOrder a, BuildOrder b) =>
        !a.IsWaiting && Construction.SharesQueue(world.Owner(village).Tribe, a.IsField, b.IsField);
}
