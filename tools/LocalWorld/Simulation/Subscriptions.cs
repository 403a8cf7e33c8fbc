namespace Velmora.LocalWorld.Simulation;

/// <summary>What gold buys for some days: faster growth and Plus. It can be bought again by itself.</summary>
public sealed class Subscriptions(GameWorld world)
{
    public const string Plus = "plus";
    public const string GoldClub = "goldclub";

    /// <summary>The names of the wire, from wood to crop.</summary>
    private static readonly string[] Bonuses = ["productionboostLumber", "productionboostClay", "productionboostIron", "productionboostCrop"];

    public static int PriceOf(string feature) => feature switch
    {
        Plus => GoldPrices.Plus,
        GoldClub => GoldPrices.GoldClub,
        _ when Bonuses.Contains(feature) => GoldPrices.ProductionBonus,
        _ => throw new RefusedException("Gold cannot buy this."),
    };

    public static bool IsProlonged(Player player, int resource) => player.Prolongs.Contains(Bonuses[resource]);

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
        var next = player.PlusUntil > world.Now ? player.PlusUntil : long.MaxValue;
        foreach (var until in player.BonusUntil)
            next = until > world.Now ? Math.Min(next, until) : next;
        return next == long.MaxValue ? null : new WorldEvent(next, () => Renew(player, next));
    }

    /// <summary>
    /// Until here the stocks grew faster; from here on the production is computed without what ends now. Several things may end in the
    /// same second.
    /// </summary>
    private void Renew(Player player, long end)
    {
        world.SettleAll(player);
        var ending = Bonuses.Where((_, resource) => player.BonusUntil[resource] == end).ToList();
        if (player.PlusUntil == end)
            ending.Insert(0, Plus);
        foreach (var feature in ending.Where(player.Prolongs.Contains))
        {
            if (player.Gold >= PriceOf(feature))
                Book(player, feature);
        }
    }

    private void Boost(Player player, int resource)
    {
        world.SettleAll(player);
        player.BonusUntil[resource] = Prolong(player.BonusUntil[resource]);
    }

    /// <summary>The end of something bought for some days: from now on, or behind what is left of it.</summary>
    private long Prolong(long until) => Math.Max(world.Now, until) + GoldLimits.Days(world.Speed) * 86_400;
}
