using System.Runtime.InteropServices;

namespace Velmora.LocalWorld.Simulation.Trade;

/// <summary>Loads that leave by the clock, as long as there are goods and merchants.</summary>
public sealed class TradeRoutes(GameWorld world)
{
    private const int Hour = 3600;
    private static readonly int[] Rhythms = [0, 1, 2, 3, 4, 6, 8, 12, 24];

    public void Add(Village from, TradeRoute route)
    {
        Check(from, route);
        route.Id = world.NextId();
        from.Routes.Add(route);
        Plan(from, route);
    }

    public void Check(Village from, TradeRoute route)
    {
        if (!world.Owner(from).GoldClub)
            throw new RefusedException("Only the gold club has trade routes.");
        if (world.FindVillage(route.ToId) is not { } to || to == from || !MayLeadTo(from, to))
            throw new RefusedException("Trade routes lead to your own other villages, and to friends who build a wonder or keep an artefact.");
        if (route.Goods.Sum == 0 || route.Goods.Amounts.Any(amount => amount < 0))
            throw new RefusedException("Choose what to send.");
        if (route.Hour is < 0 or > 23 || route.Minute is < 0 or > 59 || !Rhythms.Contains(route.EveryHours) || route.Deliveries is < 1 or > 3)
            throw new RefusedException("This is no time that merchants know.");
    }

    /// <summary>Friends may part, and artefacts change hands.</summary>
    internal bool MayLeadTo(Village from, Village to) => to.PlayerId == from.PlayerId
        || (world.AreFriends(world.Owner(from), world.Owner(to)) && (to.HasWonderSite || world.State.Artefacts.Exists(artefact => artefact.VillageId == to.Id)));

    /// <summary>Works out when the next load leaves: once a day by the clock, and at even distances in between.</summary>
    public void Plan(Village from, TradeRoute route)
    {
        var early = route.IsArrival ? Seconds(from, route) : 0;
        var day = world.Today + (early / Duration.Day) - 2;
        while (Departure(day) <= world.Now)
            day++;
        route.NextAt = Departure(day);
        if (route.EveryHours == 0)
            return;

        // A day of 23 or 25 hours has its longer or shorter distance at its end.
        var rhythm = route.EveryHours * Hour;
        for (var next = Departure(day - 1) + rhythm; next < route.NextAt - (rhythm / 2); next += rhythm)
        {
            if (next > world.Now)
                route.NextAt = next;
        }

        long Departure(int day) => world.MomentOf(day, (route.Hour * Hour) + (route.Minute * 60)) - early;
    }

    public int Seconds(Village from, TradeRoute route) => world.Market.Seconds(from, world.FindVillage(route.ToId)!, route.ByShip);

    /// <summary>When the first load leaves a village by the clock.</summary>
    internal static long FirstDeparture(Village from)
    {
        var first = long.MaxValue;
        foreach (var route in CollectionsMarshal.AsSpan(from.Routes))
        {
            if (route.IsEnabled)
                first = Math.Min(first, route.NextAt);
        }
        return first;
    }

    internal WorldEvent? NextEvent(Village from) => from.Routes.Where(route => route.IsEnabled).MinBy(route => route.NextAt) is { } next
        ? new WorldEvent(next.NextAt, () => Leave(from, next), () => from.Routes.Remove(next))
        : null;

    private void Leave(Village from, TradeRoute route)
    {
        var to = world.FindVillage(route.ToId)!;
        var isAllowed = MayLeadTo(from, to);
        try
        {
            if (isAllowed)
                world.Market.Send(from, to, route.Goods, route.Deliveries, route.ByShip, route.Id);
        }
        catch (RefusedException)
        {
            // Too few goods or merchants this time.
        }
        route.IsEnabled = isAllowed && route.EveryHours > 0;
        Plan(from, route);
    }
}
