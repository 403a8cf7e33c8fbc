/*
 * Answers a client's questions about a hero: the full picture for the player he belongs to, and a
 * smaller one of looks, level, experience and equipment for others. OwnHeroView gathers figures
 * from the world, its hero orders and the hero book, and hands status, attributes and adventures
 * to further views made when asked for. Where he is comes from Whereabouts, which both the status
 * and the list of waiting adventures consult. Many members are computed on reading and so follow
 * the world, while his level, home village and the whereabouts in the status are fixed when their
 * view is made.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>The player's hero.</summary>
internal sealed class OwnHeroView(Viewer viewer)
{
    private const int OwnCrop = 5;
    private const int MostReward = 25;

    private readonly GameWorld world = viewer.World;
    private readonly Player player = viewer.Player;
    private readonly Village home = viewer.World.Adventures.HomeOf(viewer.Player);
    /// <summary>
    /// Worked out once at construction. The level, the progress towards the next one and the reward
    /// bonuses share it, so they agree with one another within one answer.
    /// </summary>
    private readonly int reached = Hero.LevelFor(viewer.Player.HeroExperience);

    public string gender => HeroAppearanceView.GenderOf(player);
    public string imageHash => HeroAppearanceView.HashOf(player);
    public int level => reached;
    public int xp => player.HeroExperience;
    public OwnVillageView homeVillage => new(viewer, home);
    public double health => world.Heroes.Health(player);
    public bool isAlive => !player.Hero.IsDead;

    public bool enoughResourcesForRegeneration
    {
        // The village that the player has open pays, which need not be the hero's home. Settle is
        // called on it before its stock is compared with the price; keep that order, so that the
        // check works on settled stock. CurrentVillageId must name an existing village.
        get
        {
            var payer = world.FindVillage(player.CurrentVillageId)!;
            world.Settle(payer);
            return payer.Has(world.HeroOrders.RevivalPrice(player));
        }
    }

    public bool enoughCropProductionForRegeneration => true;
    public bool hasRallyPointForRegeneration => home.LevelOf(BuildingTypes.RallyPoint) > 0;
    /// <summary>
    /// Index 3 is crop. Production that just equals upkeep is not negative: 50 against 50 gives
    /// false, 49 against 50 gives true.
    /// </summary>
    public bool cropProductionIsNegative => world.Production(home).Amounts[3] < world.UpkeepOf(home);
    /// <summary>
    /// A RevivedAt above zero doubles as the flag for a revival under way; the time left and the
    /// end below are null without it.
    /// </summary>
    public bool isRegenerating => player.Hero.RevivedAt > 0;
    public int regenerationDuration => world.HeroOrders.RevivalTime(player);
    public long? regenerationTimeLeft => isRegenerating ? player.Hero.RevivedAt - world.Now : null;
    public long? regenerationEndAt => isRegenerating ? player.Hero.RevivedAt : null;
    public IEnumerable<ResourceAmountView> regenerationCosts => ResourceAmountView.All(world.HeroOrders.RevivalPrice(player).Amounts);
    public ResourcesAmountView regenerationCost => new(world.HeroOrders.RevivalPrice(player));
    /// <summary>Without what his things add.</summary>
    public int regenerationRate => Hero.Recovery;
    /// <summary>
    /// The total experience at which the next level begins, not what is still missing.
    /// </summary>
    public int xpForNextLevel => Hero.ExperienceFor(reached + 1);
    /// <summary>
    /// Progress from the start of this level to the start of the next, rounded down by integer
    /// division. If a level ran from 100 to 300, 175 experience would give 100 * 75 / 200 = 37.
    /// Multiplying comes first because dividing first would give 0 until the level is full.
    /// </summary>
    public int xpPercentAchievedForNextLevel =>
        100 * (xp - Hero.ExperienceFor(reached)) / (xpForNextLevel - Hero.ExperienceFor(reached));

    public int speed => world.Heroes.Speed(player);
    public bool hide => player.Hero.Hides;
    /// <summary>
    /// The hero book knows nothing of the world's speed, so it is multiplied in here; the other
    /// production members must scale the same way or the figures would disagree.
    /// </summary>
    public IEnumerable<ResourceAmountView> production => ResourceAmountView.All((HeroBook.Production(player) * world.Speed).Amounts);
    public ResourcesAmountView resourcesProduction => new(HeroBook.Production(player) * world.Speed);
    public int productionType => player.Hero.Resource;

    /// <summary>First what he would make of each, then of one alone.</summary>
    public IEnumerable<ResourceAmountView> productionTypes =>
        Enumerable.Range(0, 5).Select(resource => new ResourceAmountView(resource, HeroBook.ProductionIf(player, resource) * world.Speed));

    public ResourcesAmountView resourcesProductionTypes => new(Goods.All(HeroBook.ProductionIf(player, resource: 1) * world.Speed));
    public int baseCropProduction => OwnCrop;
    /// <summary>
    /// Counts the same filtered list that adventures shows, so number and list match.
    /// </summary>
    public int adventuresAmount => Waiting.Count();
    public HeroStatusView status => new(viewer);
    public int availablePoints => HeroOrders.FreePoints(player);
    public HeroAppearanceSetView appearance => new(player);
    public IEnumerable<HeroAttributeView> attributes => HeroAttributeView.All(player, world.Speed);
    /// <summary>
    /// Culture points stop once the world has ended, whatever he wears.
    /// </summary>
    public int cpProduction => world.HasEnded ? 0 : HeroBook.Worn(player, "MORE_CULTURE_POINTS");
    public int xpBonus => HeroBook.Worn(player, "MORE_EXPERIENCE");
    /// <summary>
    /// Equals the level up to the cap: level 24 gives 24 with 25 as the next bonus, level 30 gives
    /// 25 for both.
    /// </summary>
    public int rewardBonus => Math.Min(MostReward, reached);
    public int nextRewardBonus => Math.Min(MostReward, reached + 1);
    public IEnumerable<AdventureView> adventures => Waiting.Select(spot => new AdventureView(viewer, spot));
    public HeroEquipmentView equipment => new(player);

    /// <summary>All but the one that he is on his way to.</summary>
    private IEnumerable<AdventureSpot> Waiting => Whereabouts.Of(world, player).March is { Kind: MarchKind.Adventure } march
        ? player.Adventures.Where(spot => spot.CellId != march.ToCell)
        : player.Adventures;

    /// <summary>
    /// Worn things are left out here; the rest follow the order of their places in the bag.
    /// </summary>
    public IEnumerable<HeroInventoryItemView> inventory =>
        player.Hero.Items.Where(item => !item.IsWorn).OrderBy(item => item.Place).Select(item => new HeroInventoryItemView(player, item));
}

internal sealed class HeroStatusView(Viewer viewer)
{
    /// <summary>
    /// Looked up once, so that place, target and arrival time describe the same moment.
    /// </summary>
    private readonly Whereabouts found = Whereabouts.Of(viewer.World, viewer.Player);

    public int status => found.Status;
    public VillageView? inVillage => found.Place?.Village is { } village ? new VillageView(viewer, village) : null;
    /// <summary>
    /// An oasis is told only where the place has no village, so at most one of inVillage and
    /// inOasis is set.
    /// </summary>
    public OasisInterfaceView? inOasis => found.Place is { Village: null, Oasis: { } oasis } ? OasisInterfaceView.Of(viewer, oasis) : null;
    public MapCellView? onWayTo => found.March is { } march ? new MapCellView(viewer, viewer.World.Terrain.ById(march.ToCell)) : null;
    public long? arrivalAt => found.March?.ArrivesAt;
    /// <summary>
    /// Null passes through the subtraction: without a march there is no time left either.
    /// </summary>
    public long? arrivalIn => arrivalAt - viewer.World.Now;
    /// <summary>
    /// Needs both a march of the adventure kind and a spot in the player's list on its target cell.
    /// If no spot matches, this is null although onWayTo still names the cell.
    /// </summary>
    public AdventureView? adventure => found.March is { Kind: MarchKind.Adventure } march
        && viewer.Player.Adventures.Find(spot => spot.CellId == march.ToCell) is { } spot
        ? new AdventureView(viewer, spot)
        : null;
}

/// <param name="valueBonus">What one more point adds.</param>
internal sealed record HeroAttributeView(string code, string name, double value, int usedPoints, int valueBonus, int valueOfItems = 0)
{
    public int maxPoints => 100;
    /// <summary>
    /// Filled by All for the production points and null for the other attributes.
    /// </summary>
    public int[]? pointWorth { get; private init; }

    /// <summary>
    /// Hero.Points holds the spent points in the order power, attack, defence, production, and the
    /// entries must keep to it. For production the value is the number of points itself; what a
    /// point yields stands in pointWorth, scaled by the speed.
    /// </summary>
    public static IEnumerable<HeroAttributeView> All(Player player, int speed) =>
    [
        new("power", new Wording("Fighting strength", "Kampfkraft"), HeroBook.Power(player), player.Hero.Points[0], HeroPower.OfPoint(player.Tribe), HeroBook.Worn(player, "MORE_FIGHTING_STRENGTH")),
        new("offBonus", new Wording("Attack bonus", "Angriffsbonus"), HeroBook.AttackBonus(player), player.Hero.Points[1], 0),
        new("defBonus", new Wording("Defence bonus", "Verteidigungsbonus"), HeroBook.DefenceBonus(player), player.Hero.Points[2], 0),
        new("productionPoints", new Wording("Resources", "Rohstoffe"), player.Hero.Points[3], player.Hero.Points[3], 1) { pointWorth = [.. HeroBook.PointWorth.Select(worth => worth * speed)] },
    ];
}

/// <summary>Somebody's hero, as others see him.</summary>
internal sealed class HeroView(Player player)
{
    public string gender => HeroAppearanceView.GenderOf(player);
    public string imageHash => HeroAppearanceView.HashOf(player);
    public int level => Hero.LevelFor(player.HeroExperience);
    public int xp => player.HeroExperience;
    /// <summary>
    /// Compares with the exact word that GenderOf gives for a woman; another spelling there would
    /// silently turn this to false.
    /// </summary>
    public HeroAppearanceView appearance => new(player, gender == "female");
    public EquipmentView equipment => new(player);
}
