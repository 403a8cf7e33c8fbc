using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Artefacts;

/// <summary>
/// The ground for a wonder lies in some villages, as close to the centre as one can be finished. Whoever wants to build it has to take
/// such a village.
/// </summary>
internal sealed class WonderSites(GameWorld world)
{
    private const int Number = 6;

    /// <summary>For houses beside the main building, and outside its ground.</summary>
    private const int Places = 14;

    /// <summary>Opens some, until there are enough in which a wonder can be finished. Those that the player has taken stay his own affair.</summary>
    public void Open()
    {
        var missing = Number - world.State.Villages.Count(village => village.HasWonderSite && (village.PlayerId == world.Human.Id || CanBear(village)));
        if (missing <= 0)
            return;
        foreach (var village in world.State.Villages.Where(village => village.PlayerId != world.Human.Id && village is { IsCapital: false, HasWonderSite: false } && CanBear(village))
            .OrderBy(village => world.Distance(world.CellOf(village), world.Terrain[0, 0])).Take(missing).ToList())
        {
            village.HasWonderSite = true;
            foreach (var slot in Village.WonderGround.Append(Village.WonderSlot))
                Clear(village, village.OnSlot(slot)!);
        }
    }

    /// <summary>Whether a village has room for the stores that the last level takes, and bread for everybody who comes with it.</summary>
    public bool CanBear(Village village)
    {
        var wonder = Catalogue.Building(BuildingTypes.WonderOfTheWorld);
        var cost = wonder.Cost(Victory.WonderLevel);
        var then = new Village { Buildings = [.. village.Buildings.Where(static building => building.Type is not (0 or BuildingTypes.WonderOfTheWorld)).Select(Grown)] };
        Store(BuildingTypes.Warehouse, Math.Max(cost.Wood, Math.Max(cost.Clay, cost.Iron)));
        Store(BuildingTypes.Granary, cost.Crop);
        var yields = Production.Of(then, world.Owner(village), [], world.Speed, world.Now);
        return then.Buildings.Count(static building => building.Slot is > Village.LastFieldSlot and < Village.RallySlot && building.Type != BuildingTypes.MainBuilding) <= Places
            && yields.Amounts[3] - yields.Hero[3] - yields.Gold[3] >= then.People + wonder.People(Victory.WonderLevel);

        void Store(int type, int amount)
        {
            while ((type == BuildingTypes.Warehouse ? then.StorageCapacity : then.CropCapacity) < amount)
                then.Buildings.Add(Grown(new Building { Slot = Village.WonderSlot, Type = type }));
        }
    }

    /// <summary>Whether a building helps those who want a wonder, so that it can grow as far as it goes.</summary>
    public static bool IsUseful(int type) => type is BuildingTypes.Cropland or BuildingTypes.MainBuilding or BuildingTypes.Warehouse or BuildingTypes.Granary;

    private static Building Grown(Building building) =>
        new() { Slot = building.Slot, Type = building.Type, Level = IsUseful(building.Type) ? Catalogue.Building(building.Type).MaxLevel : building.Level };

    /// <summary>What stands there moves to a free place, if there is one.</summary>
    private void Clear(Village village, Building site)
    {
        village.Orders.RemoveAll(order => order.Slot == site.Slot);
        if (village.Demolition?.Slot == site.Slot)
            village.Demolition = null;
        if (site.Level > 0 && village.Buildings.Find(place => place is { Type: 0, Slot: > Village.LastFieldSlot }
            && BuildingSites.Fits(village, place.Slot, site.Type) && !village.Orders.Exists(order => order.Slot == place.Slot)) is { } free)
            (free.Type, free.Level, free.ChangedAt) = (site.Type, site.Level, world.Now);
        (site.Type, site.Level, site.ChangedAt) = (0, 0, world.Now);
    }
}
