/*
 * Decides whether a building may be begun or raised on a slot, and gives the slot back or throws a
 * refusal with the reason. Check is the way in for orders: it looks at the place first, then at
 * how many of the kind there are, then at restrictions of realm, capital or shore, and last at the
 * buildings needed beforehand. Nothing is changed here, so a refusal leaves the village as it was.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation;

/// <summary>What may stand where.</summary>
internal static class BuildingSites
{
    /// <summary>The slot with all that an order needs to know, or a refusal.</summary>
    public static Building Check(GameWorld world, Village village, int slot, int type)
    {
        var building = village.OnSlot(slot) ?? throw new RefusedException("There is no such place in this village.");
        var definition = Catalogue.FindBuilding(type) ?? throw new RefusedException("Nobody here knows this building.");
        // A further level of what already stands skips all tests below; they are only for new
        // buildings. How high it may grow is for the caller to check.
        if (building.Type == type)
            return building;
        if (building.Type != 0)
            throw new RefusedException("Something else stands there.");
        // The tribe is the village's own here, while the builders' queues go by the tribe of its
        // owner.
        if (!Fits(village, slot, type) || !definition.Tribes.Contains(village.Tribe))
            throw new RefusedException($"{definition.Name} cannot stand there.");

        CheckNumber(village, definition);
        CheckRestriction(world, village, definition);

        // Whoever has the artefact for them needs nothing else for great stores.
        if (definition.Restriction != "SPECIAL_CASE" && Missing(village, definition) is { } missing)
            throw new RefusedException($"{definition.Name} needs something else first: {missing}.");
        return building;
    }

    /// <summary>Some buildings have their own slot, and nothing else can stand there.</summary>
    public static bool Fits(Village village, int slot, int type) => slot switch
    {
        Village.WonderSlot when village.HasWonderSite => type == BuildingTypes.WonderOfTheWorld,
        _ when village.HasWonderSite && Village.WonderGround.Contains(slot) => false,
        26 => type == BuildingTypes.MainBuilding,
        39 => type == BuildingTypes.RallyPoint,
        Village.WallSlot => BuildingTypes.IsWall(type),
        _ => type > BuildingTypes.Cropland && !BuildingTypes.IsWall(type)
            && type is not (BuildingTypes.MainBuilding or BuildingTypes.RallyPoint or BuildingTypes.WonderOfTheWorld),
    };

    /// <summary>Whether everything stands that it needs.</summary>
    public static bool IsReady(Village village, BuildingType definition) => definition.Needs.All(group => group.Any(need => IsMet(village, need)));

    /// <summary>
    /// Names the first group of needs that is not met, or gives null when all are. Every group must
    /// be met, but one need out of a group is enough.
    /// </summary>
    public static string? Missing(Village village, BuildingType definition)
    {
        foreach (var group in definition.Needs)
        {
            if (!group.Any(need => IsMet(village, need)))
            {
                // A negative type means a building that must not stand there, so a group can read
                // "no A or B 3".
                return string.Join(" or ", group.Select(need => need.Type < 0
                    ? "no " + Catalogue.Building(-need.Type).Name
                    : Catalogue.Building(need.Type).Name + " " + need.Level));
            }
        }
        return null;
    }

    /// <summary>
    /// A forbidden building counts from the moment it is ordered, since its type is on the slot at
    /// level 0. A needed one counts only with its finished levels.
    /// </summary>
    private static bool IsMet(Village village, Requirement need) => need.Type < 0
        ? village.Buildings.TrueForAll(building => building.Type != -need.Type)
        : village.LevelOf(need.Type) >= need.Level;

    private static void CheckNumber(Village village, BuildingType definition)
    {
        // The slot asked for is still empty, so these are all on other slots, including those
        // whose first level is under way.
        var same = village.Buildings.Where(building => building.Type == definition.Id).ToList();
        // With 0 in PerVillage there is no limit by number.
        if (definition.PerVillage > 0 && same.Count >= definition.PerVillage)
            throw new RefusedException($"{definition.Name}: one village has no room for more.");
        // One of them must have reached the top: if that is 20, a first one at 19 refuses a second
        // and one at 20 allows it. An empty list would pass TrueForAll, hence the count before it.
        if (same.Count > 0 && same.TrueForAll(building => building.Level < definition.MaxLevel))
            throw new RefusedException($"Finish the first {definition.Name} before you begin another.");
    }

    private static void CheckRestriction(GameWorld world, Village village, BuildingType definition)
    {
        // An arm whose condition does not hold falls through to the last one, so null means that
        // nothing stands against it. For one in a realm, orders count as well as finished levels,
        // in this village too.
        var refusal = definition.Restriction switch
        {
            "ONCE_IN_ACCOUNT" when world.VillagesOf(world.Owner(village)).Any(other => other.LevelOf(definition.Id) > 0
                || other.Orders.Exists(order => order.Type == definition.Id)) => "only one can stand in your realm",
            "ONLY_CAPITAL" when !village.IsCapital => "it can only stand in the capital",
            "NOT_CAPITAL" when village.IsCapital => "it cannot stand in the capital",
            "HARBOUR" when !world.Terrain.IsShore(village.X, village.Y) => "it needs a shore",
            "SPECIAL_CASE" when world.Relics.StrengthIn(village, Relics.Power.GreatStores) == 0 => "it needs an artefact",
            _ => null,
        };
        if (refusal is not null)
            throw new RefusedException($"{definition.Name}: {refusal}.");
    }
}
