using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Life;

/// <summary>Decides what is built next in a village that nobody plays by hand.</summary>
internal sealed class Mayor(GameWorld world)
{
    /// <summary>Nobody moves into a young village himself; until then others may take it.</summary>
    private const int FieldsBeforeLord = 5;

    /// <summary>Between who wants a building first and who wants it last, in levels of their fields; and how late the last one is.</summary>
    private const double Tastes = 2.4;

    private const double Late = 0.5;

    /// <summary>Orders what belongs to a village a little stronger than this one, else its lowest field.</summary>
    public void Build(Village village)
    {
        var field = LowestField(village);
        world.Settle(village);
        // Each village begins with another house, or a whole world would build the same.
        var first = village.Id % GrowthStep.All.Count;
        for (var i = 0; i < GrowthStep.All.Count; i++)
        {
            var step = GrowthStep.All[(first + i) % GrowthStep.All.Count];
            var site = village.OnSlot(step.Slot)!;
            var type = step.Type == 0 ? Settlement.WallOf(village.Tribe) : step.Type;
            if (BuildingTypes.IsSeat(type) && !village.IsCapital && field.Level < FieldsBeforeLord)
                continue;
            if (site.Level < step.LevelAt(field.Level + 1 + (site.Level == 0 && !world.IsPast ? Taste(village, step) : 0)) && (site.Type == 0 || site.Type == type) && Order(village, site, type))
                return;
        }
        if (!Order(village, field, field.Type) && village.Buildings.Where(static building => building.Type == BuildingTypes.Cropland).MinBy(static building => building.Level) is { } crop)
            Order(village, crop, BuildingTypes.Cropland);
    }

    /// <summary>How much sooner than usual a village wants a building, in levels of its fields; less than 0 if it can wait.</summary>
    private double Taste(Village village, GrowthStep step) => (Chance.Of(world.Settings.Seed, village.Id, step.Slot) * Tastes) - Late;

    /// <summary>Digs a cellar deeper, for more than a village can spend.</summary>
    public bool Hide(Village village)
    {
        world.Settle(village);
        var site = SiteOf(village, BuildingTypes.Cranny);
        return site.Type is 0 or BuildingTypes.Cranny && Order(village, site, BuildingTypes.Cranny);
    }

    /// <summary>Orders the next thing on the way to a marketplace, unless there is one or the stores don't allow it.</summary>
    public bool OpenMarket(Village village)
    {
        world.Settle(village);
        foreach (var (type, level) in (ReadOnlySpan<(int, int)>)[(BuildingTypes.Warehouse, 2), (BuildingTypes.Marketplace, 1)])
        {
            var site = SiteOf(village, type);
            if (site.Level < level)
                return Order(village, site, type);
        }
        return false;
    }

    /// <summary>Orders an embassy where there is none, as soon as the stores and the builders allow it.</summary>
    public bool OpenEmbassy(Village village)
    {
        world.Settle(village);
        var site = SiteOf(village, BuildingTypes.Embassy);
        return village.Orders.Count == 0 && site.Level == 0 && Order(village, site, BuildingTypes.Embassy);
    }

    /// <summary>Orders one building up to a level, as far as the stores allow.</summary>
    public bool Raise(Village village, int type, int level)
    {
        var site = village.Buildings.Find(building => building.Type == type)
            ?? village.Buildings.FindLast(static building => building is { Type: 0, Slot: > Village.LastFieldSlot and < Village.RallySlot });
        world.Settle(village);
        return site is not null && site.Level < level && Order(village, site, type);
    }

    public static Building LowestField(Village village)
    {
        var lowest = village.OnSlot(1)!;
        for (var slot = 2; slot <= Village.LastFieldSlot; slot++)
        {
            if (village.OnSlot(slot) is { } field && field.Level < lowest.Level)
                lowest = field;
        }
        return lowest;
    }

    /// <summary>Where all villages have this building.</summary>
    private static Building SiteOf(Village village, int type) => village.OnSlot(GrowthStep.All.First(step => step.Type == type).Slot)!;

    /// <summary>Looks at all that could be refused first: a refusal costs more time than a look.</summary>
    private bool Order(Village village, Building site, int type)
    {
        // Whoever will build a wonder there needs all free places and much bread.
        if (village.HasWonderSite && (site.Type != type || !WonderSites.IsUseful(type)))
            return false;
        var definition = Catalogue.Building(type);
        if (site.Level >= village.MaxLevel(definition) || !village.Has(definition.Cost(site.Level + 1)))
            return false;
        if (!world.CanFeed(village, definition, site.Level + 1))
            return false;
        if (site.Type == 0 && !BuildingSites.IsReady(village, definition))
            return false;
        return Neighbours.Try(() => world.Builders.Order(village, site.Slot, type, masterBuilder: false));
    }
}
