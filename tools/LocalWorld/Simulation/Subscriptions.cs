using System.Globalization;

namespace Velmora.LocalWorld.Simulation;

/// <summary>What gold buys for some days: faster growth and Plus. It can be bought again by itself.</summary>
public sealed class Subscriptions(GameWorld world)
{
    public const string Plus = "plus";
    public const string GoldClub = "goldclub";

    /// <summary>The names of the wire, from wood to crop.</summary>
    private static readonly string[] Bonuses = ["productionboostLumber", "productionboostClay", "productionboostIron", "productionboostCrop"];

    /// <summary>Of what ends in one second, the first is bought again first.</summary>
    private static readonly string[] All = [Plus, .. Bonuses];

    public static int PriceOf(string feature) => feature switch
    {
        Plus => GoldPrices.Plus,
        GoldClub => GoldPrices.GoldClub,
        _ when Bonuses.Contains(feature) => GoldPrices.ProductionBonus,
        _ => throw new RefusedException("Gold cannot buy this."),
    };

    public static bool IsProlonged(Player player, int resource) => player.Prolongs.Contains(Bonuses[resource]);

    public static string BonusFor(int resource) => Bonuses[resource];

    /// <summary>Whether something is bought again when it ends: its owner wants that, and what ends before leaves him enough gold.</summary>
    public static bool GoesOn(Player player, string feature)
    {
        var gold = player.Gold;
        foreach (var next in All.Where(player.Prolongs.Contains).OrderBy(next => EndOf(player, next)))
        {
            var isPaid = gold >= PriceOf(next);
            if (next == feature)
                return isPaid;
            gold -= isPaid ? PriceOf(next) : 0;
        }
        return false;
    }

    public void Book(Player player, string feature)
    {
        if (feature == GoldClub && player.GoldClub)
            throw new RefusedException("You are in the gold club already.");

        GoldPrices.Take(player, PriceOf(feature));
        if (feature == GoldClub)
            player.GoldClub = true;
        else if (feature == Plus)
            player.PlusUntil = Prolong(player.PlusUntil);
        else
            Boost(player, Array.IndexOf(Bonuses, feature));
    }

    internal WorldEvent? NextEvent(Player player)
    {
        var next = Due(player, player.PlusUntil);
        foreach (var until in player.BonusUntil)
            next = Math.Min(next, Due(player, until));
        return next == long.MaxValue ? null : new WorldEvent(next, () => Renew(player, next));
    }

    /// <summary>When the end of something is to be looked at. Something else may have happened already in the second in which it ends.</summary>
    private long Due(Player player, long end) => end > world.Now || (end == world.Now && end > player.RenewedUntil) ? end : long.MaxValue;

    private static long EndOf(Player player, string feature) => feature == Plus ? player.PlusUntil : player.BonusUntil[Array.IndexOf(Bonuses, feature)];

    /// <summary>
    /// Until here the stocks grew faster; from here on the production is computed without what ends now. Several things may end in the
    /// same second. What cannot be paid for ends for good, or it would go on by itself when somebody buys it again.
    /// </summary>
    private void Renew(Player player, long end)
    {
        player.RenewedUntil = end;
        world.SettleAll(player);
        foreach (var feature in All.Where(feature => EndOf(player, feature) == end && player.Prolongs.Contains(feature)).ToList())
        {
            if (player.Gold >= PriceOf(feature))
            {
                Book(player, feature);
                continue;
            }
            player.Prolongs.Remove(feature);
            world.Post.Warn($"unpaid-{feature}", ("price", PriceOf(feature).ToString(CultureInfo.InvariantCulture)), ("gold", player.Gold.ToString(CultureInfo.InvariantCulture)));
        }
    }

    private void Boost(Player player, int resource)
    {
        world.SettleAll(player);
        player.BonusUntil[resource] = Prolong(player.BonusUntil[resource]);
    }

    /// <summary>The end of something bought for some days: from now on, or behind what is left of it.</summary>
    private long Prolong(long until) => Math.Max(world.Now, until) + GoldLimits.Days(world.Speed) * Duration.Day;
}
