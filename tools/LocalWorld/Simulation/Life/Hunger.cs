using System.Globalization;
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Life;

/// <summary>
/// Where the granary is empty and more is eaten than grows, other players' men go home. If that isn't enough, troops leave, some at each
/// look and the biggest eaters first. Their owner hears of it.
/// </summary>
internal sealed class Hunger(GameWorld world)
{
    /// <summary>The part of all men that leaves at one look: there is time to send crop.</summary>
    private const double Share = 0.05;

    private readonly Comrades comrades = new(world);

    public void Check(Village village)
    {
        comrades.GoHome(village);
        world.Settle(village);
        if (village.Stock[3] <= 0 && Missing(village) > 0)
        {
            // Nobody starves for those who have a home of their own.
            comrades.SendHome(village);
            if (Missing(village) is > 0 and var missing)
                Leave(village, missing);
        }
        if (village.Starved > 0 && village.StarvationToldAt <= world.Now - Duration.Day)
            Tell(village);
    }

    /// <summary>Crop an hour.</summary>
    private int Missing(Village village) => world.UpkeepOf(village) - world.Production(village).Amounts[3];

    /// <summary>Those at home go first, then helpers and whoever stands in the oases, and caught animals last.</summary>
    private void Leave(Village village, int missing)
    {
        (int Tribe, int[] Units)[] groups =
        [
            (village.Tribe, village.Troops), .. world.GuestsOf(village).Select(guest => (world.FindVillage(guest.HomeId)!.Tribe, guest.Units)), (Tribes.Nature, village.Animals),
        ];
        var (tribe, units) = groups.FirstOrDefault(group => group.Units.Take(10).Sum() > 0, groups[0]);
        var most = (int)Math.Ceiling(units.Take(10).Sum() * Share);
        foreach (var unit in Enumerable.Range(1, 10).Select(number => Catalogue.Unit(tribe, number)).OrderByDescending(unit => unit.Upkeep))
        {
            if (missing <= 0)
                break;
            var leaving = Math.Min(most, Math.Min(units[unit.Number - 1], (missing + unit.Upkeep - 1) / unit.Upkeep));
            units[unit.Number - 1] -= leaving;
            village.Starved += leaving;
            most -= leaving;
            missing -= leaving * unit.Upkeep;
        }
        world.ForgetEmptyGarrisons();
    }

    /// <summary>At once when it begins, then once a day. Whoever hasn't read the last letter finds one that tells all.</summary>
    private void Tell(Village village)
    {
        if (village.PlayerId == world.Human.Id)
        {
            var unread = world.Post.To(world.Human)
                .Where(letter => letter is { Occasion: "hunger", IsRead: false, IsArchived: false } && letter.Names["village"] == village.Name).ToHashSet();
            world.State.Letters.RemoveAll(unread.Contains);
            var men = village.Starved + unread.Sum(static letter => int.Parse(letter.Names["men"], CultureInfo.InvariantCulture));
            world.Post.Warn("hunger", ("village", village.Name), ("men", men.ToString(CultureInfo.InvariantCulture)));
        }
        (village.Starved, village.StarvationToldAt) = (0, world.Now);
    }
}
