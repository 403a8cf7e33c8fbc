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
        WorldEvent? next = player.PlusUntil > world.Now ? new WorldEvent(player.PlusUntil, () => Renew(player, Plus)) : null;
        for (var i = 0; i < Bonuses.Length; i++)
        {
            var (until, feature) = (player.BonusUntil[i], Bonuses[i]);
            if (until > world.Now && (next is null || until < next.At))
                next = new WorldEvent(until, () => Renew(player, feature));
        }
        return next;
    }

    /// <summary>Until here the stocks grew faster; from here on the production is computed without the bonus.</summary>
    private void Renew(Player player, string feature)
    {
        world.SettleAll(player);
        if (player.Prolongs.Contains(feature) && player.Gold >= PriceOf(feature))
            Book(player, feature);
    }

    private void Boost(Player player, int resource)
    {
        world.SettleAll(player);
        player.BonusUntil[resource] = Prolong(player.BonusUntil[resource]);
    }

    /// <summary>The end of something bought for some days: from now on, or behind what is left of it.</summary>
    private long Prolong(long until) => Math.Max(world.Now, until) + GoldLimits.Days(world.Speed) * 86_400;
}
