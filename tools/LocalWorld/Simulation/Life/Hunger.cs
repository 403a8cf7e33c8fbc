using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Life;

/// <summary>Where the granary is empty and more is eaten than grows, troops leave, the biggest eaters first.</summary>
internal sealed class Hunger(GameWorld world)
{
    public void Check(Village village)
    {
        world.Settle(village);
        if (village.Stock[3] > 0)
            return;

        var missing = world.UpkeepOf(village) - world.Production(village).Amounts[3];
        foreach (var unit in Enumerable.Range(1, 10).Select(number => Catalogue.Unit(village.Tribe, number)).OrderByDescending(unit => unit.Upkeep))
        {
            if (missing <= 0)
                return;
            var leaving = Math.Min(village.Troops[unit.Number - 1], (missing + unit.Upkeep - 1) / unit.Upkeep);
            village.Troops[unit.Number - 1] -= leaving;
            missing -= leaving * unit.Upkeep;
        }
    }
}
