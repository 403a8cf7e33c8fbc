/*
 * Turns helpers standing in one village into its own troops, paid for in goods or, up to a daily
 * limit, in gold. Merge has Find check the request, then takes payment, and only then moves the
 * men, so a refusal leaves garrison and village as they were. The gold spent is kept on the player
 * together with its day.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation;

/// <summary>Troops that help in a village of the same player can become that village's own.</summary>
internal sealed class Merger(GameWorld world)
{
    public const int Divider = 4000;
    public const int Minimum = 3;
    public const int GoldADay = 60;

    /// <summary>
    /// A sum from another day counts as 0, so the limit renews itself without a reset.
    /// </summary>
    public int GoldLeft(Player player) => GoldADay - (player.MergeDay == world.Today ? player.MergeGold : 0);

    public static Goods Price(Village village, int[] units) =>
        units.Select((amount, i) => Catalogue.Unit(village.Tribe, i + 1).Cost * amount).Aggregate((a, b) => a + b) * Units.MergeFactor;

    public static int GoldPrice(Village village, int[] units) => Units.MergePrice(Price(village, units).Sum, Divider, 1, Minimum);

    /// <summary>The troops of one village that stand as helpers in another one of the player.</summary>
    public Garrison Find(Village host, Village home, int[] units)
    {
        var troop = host.Guests.Find(guest => guest.HomeId == home.Id && !guest.IsCaptive);
        // Each amount is tested by itself, as 5 and -2 together would pass as 3.
        if (troop is null || host.PlayerId != home.PlayerId || host.Tribe != home.Tribe || units.Sum() < 1
            || units.Where((amount, i) => amount < 0 || amount > troop.Units[i]).Any())
            throw new RefusedException("These troops do not stand here as helpers.");
        return troop;
    }

    public void Merge(Village host, Village home, int[] units, bool withGold)
    {
        var troop = Find(host, home, units);
        var player = world.Owner(host);
        if (withGold)
        {
            var price = GoldPrice(host, units);
            if (price > GoldLeft(player))
                throw new RefusedException($"You can spend {GoldLeft(player)} more gold on this today.");
            // With 20 spent today and a price of 5, 60 - 40 + 5 stores 25; on a new day, just 5.
            GoldPrices.Take(player, price);
            (player.MergeGold, player.MergeDay) = (GoldADay - GoldLeft(player) + price, world.Today);
        }
        else
        {
            world.Pay(host, Price(host, units));
        }
        for (var i = 0; i < units.Length; i++)
        {
            troop.Units[i] -= units[i];
            host.Troops[i] += units[i];
        }
        // The loop may have taken the last helper.
        world.ForgetEmptyGarrisons();
    }
}
