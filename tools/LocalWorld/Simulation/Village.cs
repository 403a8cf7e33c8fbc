using System.Runtime.InteropServices;
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation;

/// <summary>A village: what is saved of it, and what follows from that.</summary>
public sealed class Village
{
    public const int LastFieldSlot = 18;
    public const int RallySlot = 39;
    public const int WallSlot = 40;
    public const int WonderSlot = 35;

    /// <summary>A wonder is so large that nothing else can stand here.</summary>
    public static IReadOnlyList<int> WonderGround { get; } = [21, 29, 31, 32];

    private const int LeastStorage = 1000;

    /// <summary>The household guard where no lord lives.</summary>
    public const int LeastGuard = 10;

    private const int FullLoyalty = 100;

    public int Id { get; set; }
    public int PlayerId { get; set; }
    public int Tribe { get; set; }
    public string Name { get; set; } = "";
    public int X { get; set; }
    public int Y { get; set; }
    public int Layout { get; set; }
    public bool IsCapital { get; set; }

    /// <summary>Its place in the player's list, from 1.</summary>
    public int SortIndex { get; set; }

    public double Loyalty { get; set; } = 100;

    /// <summary>Wood, clay, iron and crop as they were at <see cref="StockAt"/>.</summary>
    public double[] Stock { get; set; } = new double[4];

    public long StockAt { get; set; }
    public List<Building> Buildings { get; set; } = [];
    public List<BuildOrder> Orders { get; set; } = [];

    /// <summary>Own troops at home: units 1 to 10, then the hero.</summary>
    public int[] Troops { get; set; } = new int[11];

    /// <summary>Smithy levels of units 1 to 10; -1 before their research.</summary>
    public int[] UnitLevels { get; set; } = [0, -1, -1, -1, -1, -1, -1, -1, -1, 0];

    public List<March> Marches { get; set; } = [];

    /// <summary>Troops of others: helpers, and those in the traps.</summary>
    public List<Garrison> Guests { get; set; } = [];

    public List<Shipment> Shipments { get; set; } = [];
    public List<Offer> Offers { get; set; } = [];
    public List<TradeRoute> Routes { get; set; } = [];

    /// <summary>Villages whose trade routes the player does not want to see.</summary>
    public List<int> FoldedRoutes { get; set; } = [];

    public List<Feast> Feasts { get; set; } = [];
    public Demolition? Demolition { get; set; }

    /// <summary>A wonder of the world can be built here, and nothing else on its place.</summary>
    public bool HasWonderSite { get; set; }

    public string WonderName { get; set; } = "";

    /// <summary>When the wonder got its first level. An older world doesn't know it.</summary>
    public long WonderBegunAt { get; set; }

    public bool HasWaveBuilder { get; set; }

    /// <summary>Others may lower the loyalty here, because the owner wants it so.</summary>
    public bool AllowsLoyaltyDecrease { get; set; }

    /// <summary>Animals that the hero has caught: they defend the village.</summary>
    public int[] Animals { get; set; } = new int[11];

    /// <summary>What its people have learned about the villages that they raid.</summary>
    public List<RaidMemory> Raided { get; set; } = [];

    public List<TrainingBatch> Batches { get; set; } = [];
    public List<Study> Studies { get; set; } = [];

    /// <summary>Units 1 to 6 that lie in the hospital.</summary>
    public int[] Wounded { get; set; } = new int[6];

    /// <summary>Those who have left because of hunger since their owner last heard of it, and when that was.</summary>
    public int Starved { get; set; }

    public long StarvationToldAt { get; set; }

    /// <summary>Traps that stand, with somebody in them or not.</summary>
    public int Traps { get; set; }

    /// <summary>The village that sent the settlers or the chief; 0 for a player's first.</summary>
    public int FoundedFrom { get; set; }

    public long FoundedAt { get; set; }

    /// <summary>Villages that were founded or taken from here.</summary>
    public int Daughters { get; set; }

    public int People
    {
        get
        {
            var people = 0;
            foreach (var building in Buildings)
                people += Type(building)?.People(building.Level) ?? 0;
            return people;
        }
    }

    /// <summary>Culture points a day.</summary>
    public int Culture
    {
        get
        {
            var culture = 0;
            foreach (var building in Buildings)
                culture += Type(building)?.Culture(building.Level) ?? 0;
            return culture;
        }
    }

    public int StorageCapacity => Capacity(BuildingTypes.Warehouse, BuildingTypes.GreatWarehouse);

    public int CropCapacity => Capacity(BuildingTypes.Granary, BuildingTypes.GreatGranary);

    /// <summary>What the cellars hide of each resource.</summary>
    public int Hidden => (int)(Buildings.Where(building => building.Type == BuildingTypes.Cranny).Sum(building => Type(building)!.Effect(building.Level))
        * (Tribe == Tribes.Gauls ? Velmora.Rules.Stock.GaulsCranny : 1));

    /// <summary>Men of others in the traps.</summary>
    public int Captives => Guests.Where(guest => guest.IsCaptive).Sum(guest => guest.Units.Sum());

    /// <summary>Traps that would catch somebody: nobody sets them when the trapper is gone.</summary>
    public int FreeTraps => LevelOf(BuildingTypes.Trapper) > 0 ? Traps - Captives : 0;

    public bool HasLordsHouse => LordsHouse > 0;

    /// <summary>The level of the residence, palace or command centre.</summary>
    public int LordsHouse => Math.Max(LevelOf(BuildingTypes.Palace), Math.Max(LevelOf(BuildingTypes.Residence), LevelOf(BuildingTypes.CommandCenter)));

    public int Guard => (int)Math.Max(
        LeastGuard,
        Buildings.Where(building => BuildingTypes.IsSeat(building.Type))
            .Sum(building => Type(building)!.Effect(building.Level)));

    /// <summary>The highest level of a type of building; 0 when there is none.</summary>
    public int LevelOf(int type)
    {
        var level = 0;
        foreach (var building in CollectionsMarshal.AsSpan(Buildings))
        {
            if (building.Type == type && building.Level > level)
                level = building.Level;
        }
        return level;
    }

    /// <summary>Buildings lie in the order of their slots, as long as nobody has moved them.</summary>
    public Building? OnSlot(int slot) => slot > 0 && slot <= Buildings.Count && Buildings[slot - 1].Slot == slot
        ? Buildings[slot - 1]
        : Buildings.Find(building => building.Slot == slot);

    /// <summary>How high a type of building may grow here. Fields go beyond their usual end only in the capital.</summary>
    public int MaxLevel(BuildingType type) => IsCapital ? type.Levels : type.MaxLevel;

    public bool Has(Goods cost) =>
        Stock[0] >= cost.Wood && Stock[1] >= cost.Clay && Stock[2] >= cost.Iron && Stock[3] >= cost.Crop;

    public void Pay(Goods cost) => Add(cost * -1);

    /// <summary>Nobody goes on with what is built and trained here, nor with what had only been begun.</summary>
    internal void DropOrders()
    {
        Batches.Clear();
        Orders.Clear();
        foreach (var site in Buildings.Where(static site => site is { Level: 0, Slot: > LastFieldSlot }))
            site.Type = 0;
    }

    /// <summary>What does not fit into the stores is lost.</summary>
    public void Add(Goods goods)
    {
        Stock[0] = Math.Min(Stock[0] + goods.Wood, StorageCapacity);
        Stock[1] = Math.Min(Stock[1] + goods.Clay, StorageCapacity);
        Stock[2] = Math.Min(Stock[2] + goods.Iron, StorageCapacity);
        Stock[3] = Math.Min(Stock[3] + goods.Crop, CropCapacity);
    }

    /// <summary>What of these goods does not fit into the stores.</summary>
    public Goods WithoutRoom(Goods goods) =>
        Goods.Of([.. goods.Amounts.Select((amount, i) => amount - Math.Clamp((int)((i < 3 ? StorageCapacity : CropCapacity) - Stock[i]), 0, amount))]);

    /// <summary>Lets the stock grow until a moment. Whatever changes the production calls this first.</summary>
    public void Settle(long now, Production production, int upkeep)
    {
        double seconds = now - StockAt;
        if (seconds <= 0)
            return;

        var capacity = StorageCapacity;
        for (var i = 0; i < 3; i++)
            Stock[i] = Velmora.Rules.Stock.After(Stock[i], production.Amounts[i], capacity, seconds);
        Stock[3] = Velmora.Rules.Stock.After(Stock[3], production.Amounts[3] - upkeep, CropCapacity, seconds);
        StockAt = now;
    }

    /// <summary>Which levels of the house of its lord open a place for one more village.</summary>
    public IReadOnlyList<int> ExpansionLevels => Settling.Levels(LevelOf(BuildingTypes.Palace) > 0 ? BuildingTypes.Palace : BuildingTypes.Residence);

    /// <summary>How many more villages can be founded or taken from here.</summary>
    public int FreeExpansions => ExpansionLevels.Count(level => level <= LordsHouse) - Daughters;

    /// <summary>How many of a unit belong here, wherever they are, with those in training.</summary>
    public int AllOf(int unit) => Troops[unit - 1] + Marches.Sum(march => march.Units[unit - 1]) + Batches.Where(batch => batch.Unit == unit).Sum(batch => batch.Left);

    /// <summary>Loyalty comes back by itself, and faster where a lord lives.</summary>
    public void CalmDown(double hours)
    {
        if (Loyalty < FullLoyalty)
            Loyalty = Calmer(Loyalty, hours);
    }

    /// <summary>How loyal those are some hours later who follow the lord of this village.</summary>
    public double Calmer(double loyalty, double hours) => Math.Min(FullLoyalty, loyalty + hours * Math.Max(1, LordsHouse / 4.0));

    /// <summary>Asked with every look at a stock, so it must cost nothing.</summary>
    private int Capacity(int store, int greatStore)
    {
        var sum = 0.0;
        foreach (var building in CollectionsMarshal.AsSpan(Buildings))
        {
            if (building.Type == store || building.Type == greatStore)
                sum += Type(building)!.Effect(building.Level);
        }
        return (int)Math.Max(LeastStorage, sum);
    }

    private static BuildingType? Type(Building building) => Catalogue.FindBuilding(building.Type);
}
