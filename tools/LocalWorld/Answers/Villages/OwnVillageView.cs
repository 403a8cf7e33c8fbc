/*
 * Gives a village's owner the answers about that village, adding to what VillageFacts holds.
 * OwnVillageView mostly hands its viewer, world and village on to smaller views, which are built
 * at each read and compute their values from the live simulation. ResourceView is the exception to
 * watch: its constructor settles the village and fixes the production, while stocks are read
 * later. The two consumption views split the crop eaten by troops into own and foreign, and the
 * own total is derived from the foreign one.
 */
using System.Globalization;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>A village as its owner sees it.</summary>
internal sealed class OwnVillageView(Viewer viewer, Village village) : VillageFacts(viewer, village)
{
    public string objectId => village.Id.ToString(CultureInfo.InvariantCulture);
    public OwnVillageView ownerVillage => this;
    public int oasesCount => world.OasesOf(village).Count();
    public IEnumerable<BuildingView> buildings => village.Buildings.Select(building => new BuildingView(village, building));
    public TroopsView troops => new(viewer, village);
    public ResourceView resources => new(world, village);
    /// <summary>
    /// False sorts before true, so orders under way come first by their end, and waiting ones
    /// follow.
    /// </summary>
    public IEnumerable<BuildEventView> buildEvents =>
        village.Orders.OrderBy(order => order.IsWaiting).ThenBy(order => order.EndsAt).Select(order => new BuildEventView(order, world.Now));

    public int loyalty => (int)village.Loyalty;
    /// <summary>
    /// Unit numbers start at 1 and the list at 0, so the level at index 0 belongs to unit 1.
    /// </summary>
    public IEnumerable<ResearchedUnitView> researchedUnits => village.UnitLevels.Select((level, i) => new ResearchedUnitView(i + 1, level));
    /// <summary>
    /// Healing batches and traps are left out here, so only true training remains.
    /// </summary>
    public IEnumerable<TrainingBatchView> trainingTroops => TrainingBatchView.Of(world, village, batch => !batch.IsHealing && batch.Unit != UnitType.Trap);
    public AcademyView academy => new(village);
    public SmithyView smithy => new(village);
    public HospitalView hospital => new(world, village);
    public TrapperView trapper => new(village);
    public int goldLeftToMergeTroops => new Merger(world).GoldLeft(viewer.Player);
    public bool waveBuilderIsActivated => village.HasWaveBuilder;
    public ResidenceView residence => new(village);
    public IEnumerable<TaskView> tasks => TaskView.All(viewer, village);
    public int notCollectedTasks => world.Tasks.Waiting(viewer.Player, village);
    public TownHallView townHall => new(world, village);
    public BreweryView brewery => new(world, viewer.Player);
    public IEnumerable<ArtefactView> nearbyArtefacts => ArtefactView.Near(viewer, village);
    public EmbassyView embassy => new(viewer, village);
    public MilitaryRankView militaryStatistic => new(viewer, village);
    public TroopsOverviewView troopOverview => new(world, village);
    public bool hasRallyPoint => village.LevelOf(BuildingTypes.RallyPoint) > 0;
    public bool hasHarbour => village.LevelOf(BuildingTypes.Harbour) > 0;
    /// <summary>
    /// Culture stops with the world, though the village keeps its own figure.
    /// </summary>
    public int cpProduction => world.HasEnded ? 0 : village.Culture;
    public int sortIndex => village.SortIndex;
    public ProductionOverviewView productionOverview => new(world, village);
    public TroopView ownTroops => new(village.Tribe, village.Troops);
    /// <summary>
    /// Null without a wonder, so WoWView may count on its village having one of at least level 1.
    /// </summary>
    public WoWView? wow => village.LevelOf(BuildingTypes.WonderOfTheWorld) > 0 ? new WoWView(world, village) : null;
    public object surroundingReports(int first, string? after) => Page.After(
        world.Gossip.Around(village), first, after, happening => happening.Id, happening => new SurroundingReportView(viewer, happening));

    public MarketplaceView marketplace => new(viewer, village);
    public ExpansionView expansion => new(viewer, village);
    public HeroMansionView heroMansion => new(viewer, village);
}

internal sealed class WoWView(GameWorld world, Village village)
{
    public string name => Wire.Encode(village.WonderName);
    /// <summary>
    /// Null means that nothing stands in the way; otherwise the reason is translated for the
    /// reader.
    /// </summary>
    public string? cannotBeUpgradedReason => Builders.WhyNoWonder(world, village) is { } reason ? Sentences.Translate(reason) : null;
}

internal sealed class BuildingView(Village village, Building building)
{
    /// <summary>A building has a number of its own: that of its village and its slot.</summary>
    private const int Slots = 100;

    /// <summary>
    /// Village 12 with slot 26 gives 12 * 100 + 26 = 1226. This holds only while slots stay below
    /// 100; a slot of 100 would read back as slot 0 of village 13.
    /// </summary>
    public int id => village.Id * Slots + building.Slot;
    public int buildingTypeId => building.Type;
    public int slotId => building.Slot;
    public int level => building.Level;
    public long levelUpdateTimestamp => building.ChangedAt;

    /// <summary>
    /// Undoes the number by whole division: 1226 / 100 is 12. It must use the same factor as id and
    /// SlotOf.
    /// </summary>
    public static int VillageOf(int buildingId) => buildingId / Slots;

    /// <summary>
    /// The remainder is the slot: 1226 % 100 is 26.
    /// </summary>
    public static int SlotOf(int buildingId) => buildingId % Slots;
}

internal sealed class BuildEventView(BuildOrder order, long now)
{
    private const int BuildTask = 1;
    private const int MasterBuilderTask = 38;

    public int id => order.Id;
    public int buildingTypeId => order.Type;
    public int slotId => order.Slot;
    public int type => order.IsWaiting ? MasterBuilderTask : BuildTask;
    public int aspiredLevel => order.Level;

    /// <summary>0 while nobody knows yet.</summary>
    public long timestamp => order.IsWaiting ? 0 : order.EndsAt;

    /// <summary>
    /// An order may be neither waiting nor active: one whose StartsAt still lies ahead has a known
    /// end but is not yet being built.
    /// </summary>
    public bool isActive => !order.IsWaiting && order.StartsAt <= now;

    /// <summary>Nothing holds up builders here.</summary>
    public int status => 0;
}

internal sealed class ResourceView
{
    private readonly Village village;
    private readonly GameWorld world;
    /// <summary>
    /// Per hour, in the order lumber, clay, iron, crop. Taken once in the constructor, so a view
    /// that is kept does not follow later changes.
    /// </summary>
    private readonly int[] production;

    public ResourceView(GameWorld world, Village village)
    {
        // Settling must precede reading the production and the stock, so that both describe the
        // village as of now.
        world.Settle(village);
        // Nothing grows any more when time stands still; clients count on between two answers.
        (this.world, this.village, production) = (world, village, world.HasEnded ? new int[4] : world.Production(village).Amounts);
    }

    public int lumberProduction => production[0];
    public int clayProduction => production[1];
    public int ironProduction => production[2];
    public int cropProduction => production[3];
    /// <summary>
    /// Only the inhabitants are taken off here; cropBalance takes off the whole upkeep instead.
    /// </summary>
    public int netCropProduction => production[3] - village.People;
    public int freeCrop => world.FreeCrop(village);
    /// <summary>
    /// The world's end is asked again because production is then all zeros, and taking the upkeep
    /// from it would show a loss where nothing moves any more.
    /// </summary>
    public int cropBalance => world.HasEnded ? 0 : production[3] - world.UpkeepOf(village);
    public double lumberStock => village.Stock[0];
    public double clayStock => village.Stock[1];
    public double ironStock => village.Stock[2];
    public double cropStock => village.Stock[3];
    public int maxStorageCapacity => village.StorageCapacity;
    public int maxCropStorageCapacity => village.CropCapacity;
}

/// <summary>Where a village's crop comes from and who eats it.</summary>
internal sealed class ProductionOverviewView(GameWorld world, Village village)
{
    public ProductionOverviewBalanceView balance => new(world, village);
}

internal sealed class ProductionOverviewBalanceView(GameWorld world, Village village)
{
    /// <summary>
    /// Kept for the life of the view, so that the parts below are split from one and the same
    /// production.
    /// </summary>
    private readonly Production production = world.Production(village);

    public int totalProductionPerHour => production.Fields[3];
    /// <summary>
    /// What remains of the crop once fields, gold and hero are taken out: of 150 with 100 from
    /// fields, 25 from gold and 10 from the hero, 15 are left.
    /// </summary>
    public int totalProductionPerHourBonus => production.Amounts[3] - production.Fields[3] - productionBoost - heroProduction;
    /// <summary>
    /// Counts only the people that the ordered levels will add, and skips waiting orders.
    /// </summary>
    public int cropConsumptionsOfBuildingsInQueue =>
        village.Orders.Where(order => !order.IsWaiting).Sum(order => Catalogue.Building(order.Type).NewPeople(order.Level));

    public int heroProduction => production.Hero[3];
    public int productionBoost => production.Gold[3];
    public int productionBoostFactor => Yields.GoldBonus;
    /// <summary>
    /// Index 3 is crop; the boost is over as soon as its end equals Now.
    /// </summary>
    public bool playerHasBoost => world.Owner(village).BonusUntil[3] > world.Now;
    public OwnTroopsConsumptionView ownTroopsConsumption => new(world, village);
    public ForeignTroopsConsumptionView foreignTroopsConsumption => new(world, village);
}

/// <summary>
/// The total is a difference, all troop upkeep less the foreign part, so a change to
/// ForeignTroopsConsumptionView.total moves it the other way. The other members are counted on
/// their own and are not summed into it.
/// </summary>
internal sealed class OwnTroopsConsumptionView(GameWorld world, Village village)
{
    /// <summary>All that the village's own troops eat, with the animals that it keeps.</summary>
    public int total => world.TroopUpkeepOf(village) - new ForeignTroopsConsumptionView(world, village).total;
    public int inVillage => world.Eaten(village, Strength.Upkeep(village.Tribe, village.Troops));
    public int onTheWay => world.Eaten(village, village.Marches.Sum(march => Strength.Upkeep(village.Tribe, march.Units)));
    /// <summary>
    /// Guests whose home is this very village are its own units, which makes HomeId the test
    /// between this and the foreign count.
    /// </summary>
    public int inOases => world.Eaten(village, world.GuestsOf(village).Where(guest => guest.HomeId == village.Id).Sum(guest => Strength.Upkeep(village.Tribe, guest.Units)));
    /// <summary>
    /// Own units standing elsewhere. Captives are left out, and so are garrisons in the village's
    /// own oases, which inOases counts.
    /// </summary>
    public int reinforcements => world.GarrisonsOf(village).Where(entry => !entry.Garrison.IsCaptive && !world.IsInOasisOf(village, entry.CellId)).Sum(entry => Strength.Upkeep(village.Tribe, entry.Garrison.Units));
    public int imprisoned => world.Eaten(village, world.UpkeepOfCaptives(village));
    public double artefactBonus => world.Relics.StrengthIn(village, Relics.Power.Upkeep);
}

internal sealed class ForeignTroopsConsumptionView(GameWorld world, Village village)
{
    /// <summary>
    /// Takes in guests in the village and in its oases alike; inOases relies on that.
    /// </summary>
    public int total => Eaten(world.GuestsOf(village).Where(guest => guest.HomeId != village.Id));
    public int reinforcements => Eaten(village.Guests.Where(static guest => !guest.IsCaptive));
    /// <summary>
    /// No count of its own: with a total of 80 and 50 for reinforcements, 30 are left for the
    /// oases.
    /// </summary>
    public int inOases => total - reinforcements;
    public double artefactBonus => world.Relics.StrengthIn(village, Relics.Power.Upkeep);

    /// <summary>
    /// Upkeep depends on the tribe of the guest's home, not of the host, so that home must still
    /// exist. The sum is formed first and passed to world.Eaten once.
    /// </summary>
    private int Eaten(IEnumerable<Garrison> guests) => world.Eaten(village, guests.Sum(guest => Strength.Upkeep(world.FindVillage(guest.HomeId)!.Tribe, guest.Units)));
}
