using System.Globalization;
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Life;

/// <summary>Where the granary is empty and more is eaten than grows, troops leave, some at each look and the biggest eaters first. Their owner hears of it.</summary>
internal sealed class Hunger(GameWorld world)
{
    /// <summary>The part of all men that leaves at one look: there is time to send crop.</summary>
    private const double Share = 0.05;

    private const int Day = 86_400;

    public void Check(Village village)
    {
        world.Settle(village);
        var missing = village.Stock[3] > 0 ? 0 : world.UpkeepOf(village) - world.Production(village).Amounts[3];
        var most = (int)Math.Ceiling(village.Troops.Take(10).Sum() * Share);
        foreach (var unit in Enumerable.Range(1, 10).Select(number => Catalogue.Unit(village.Tribe, number)).OrderByDescending(unit => unit.Upkeep))
        {
            if (missing <= 0)
                break;
            var leaving = Math.Min(most, Math.Min(village.Troops[unit.Number - 1], (missing + unit.Upkeep - 1) / unit.Upkeep));
            village.Troops[unit.Number - 1] -= leaving;
            village.Starved += leaving;
            most -= leaving;
            missing -= leaving * unit.Upkeep;
        }
        if (village.Starved > 0 && village.StarvationToldAt <= world.Now - Day)
            Tell(village);
    }

    /// <summary>At once when it begins, then once a day.</summary>
    private void Tell(Village village)
    {
        if (village.PlayerId == world.Human.Id)
            world.Post.Warn("hunger", ("village", village.Name), ("men", village.Starved.ToString(CultureInfo.InvariantCulture)));
        (village.Starved, village.StarvationToldAt) = (0, world.Now);
    }
}
