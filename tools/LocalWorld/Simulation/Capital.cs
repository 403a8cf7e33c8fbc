/*
 * Moves a player's capital and fits the buildings to it. Move settles the owner's villages and
 * culture first, then changes only the villages whose standing differs, and Adapt cuts their
 * orders and levels to what is still allowed.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation;

/// <summary>A player has one capital: only there do fields go beyond their usual end, and some houses stand nowhere else, or anywhere else.</summary>
internal static class Capital
{
    public static void Move(GameWorld world, Village village)
    {
        var owner = world.Owner(village);
        world.SettleAll(owner);
        world.SettleCulture(owner);
        foreach (var other in world.VillagesOf(owner).Where(other => other.IsCapital != (other == village)))
        {
            // This comes before Adapt, which reads the new standing to pick the forbidden
            // restriction.
            other.IsCapital = other == village;
            foreach (var building in other.Buildings.Where(static building => building.Type > 0))
                Adapt(world, other, building, Catalogue.Building(building.Type));
        }
    }

    private static void Adapt(GameWorld world, Village village, Building building, BuildingType type)
    {
        var isWrong = type.Restriction == (village.IsCapital ? "NOT_CAPITAL" : "ONLY_CAPITAL");
        var most = isWrong ? 0 : village.MaxLevel(type);
        // If the most is now 10, a field at 12 loses its order for 13, with the full cost back if
        // paid, and falls to 10.
        world.Builders.Drop(village, order => order.Slot == building.Slot && order.Level > most);
        if (building.Level > most || isWrong)
            (building.Level, building.ChangedAt) = (Math.Min(building.Level, most), world.Now);
        if (isWrong)
            building.Type = 0;
    }
}
