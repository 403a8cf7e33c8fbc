/*
 * Works out how many merchants or ships a village has and what they carry, and moves goods with
 * them. Send checks a load, pays for it and lets it depart; Depart alone serves goods that were
 * paid for before. A shipment stays in its sender's list on both legs and is what keeps its
 * merchants busy. NextEvent hands out the earliest arrival: the first one delivers and turns the
 * shipment round, the second one removes it and starts the next run if any is left.
 */
using System.Runtime.InteropServices;
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Trade;

/// <summary>Merchants carry goods from village to village.</summary>
public sealed class Market(GameWorld world)
{
    private const int ShipSpeed = 24;
    private const int LoadsOfShip = 10;

    public Fleet Merchants(Village village)
    {
        var tribe = Catalogue.Tribe(village.Tribe);
        // The office works in percent, and 100 leaves the load as it is. A load of 500 with an
        // office at 120 and a bonus of 10 comes to 500 * 120 / 100 * 1.1 = 660.
        var office = village.LevelOf(BuildingTypes.TradeOffice) is > 0 and var level ? Catalogue.Building(BuildingTypes.TradeOffice).Effect(level) : 100;
        return new Fleet(
            village.LevelOf(BuildingTypes.Marketplace),
            Rounding.Whole(tribe.MerchantLoad * office / 100 * (1 + world.BonusOf(world.Owner(village), BonusKind.MerchantCapacity) / 100.0)),
            tribe.MerchantSpeed * world.Speed,
            village.Offers.Sum(offer => offer.Merchants),
            village.Shipments.Where(shipment => !shipment.ByShip).Sum(shipment => shipment.Merchants));
    }

    /// <summary>
    /// Ships carry ten times what a merchant of the village does, bonuses included. Offers only
    /// bind merchants, so no ship ever waits beside one.
    /// </summary>
    public Fleet Ships(Village village) => new(
        village.LevelOf(BuildingTypes.Harbour), Merchants(village).Load * LoadsOfShip, ShipSpeed * world.Speed, 0,
        village.Shipments.Where(shipment => shipment.ByShip).Sum(shipment => shipment.Merchants));

    public Fleet FleetOf(Village village, bool byShip) => byShip ? Ships(village) : Merchants(village);

    /// <summary>
    /// At least one second, so that an arrival lies behind its departure. The sender's fleet sets
    /// the speed.
    /// </summary>
    public int Seconds(Village from, Village to, bool byShip = false) =>
        Math.Max(1, Rounding.Whole(Travel.Seconds(world.Distance(from, to), FleetOf(from, byShip).Speed)));

    /// <summary>Says how many merchants a load needs, or why it cannot go.</summary>
    public int Check(Village from, Village to, Goods goods, int runs, bool byShip)
    {
        // Negative amounts are looked for one by one, as a positive sum could hide them.
        if (goods.Sum == 0 || goods.Amounts.Any(amount => amount < 0))
            throw new RefusedException("Choose what to send.");
        if (from == to)
            throw new RefusedException("The goods are there already.");
        var owner = world.Owner(from);
        if (runs < 1 || runs > GoldLimits.MostRuns(owner.PlusUntil > world.Now, owner.GoldClub))
            throw new RefusedException("Merchants go twice with Plus, and three times for the gold club.");
        if (byShip && (from.LevelOf(BuildingTypes.Harbour) == 0 || to.LevelOf(BuildingTypes.Harbour) == 0))
            throw new RefusedException("Ships only sail from harbour to harbour.");

        var fleet = FleetOf(from, byShip);
        // Rounded up: 1001 pieces at a load of 500 need 3 merchants.
        var needed = fleet.NeededFor(goods.Sum);
        if (needed > fleet.Free)
            throw new RefusedException(fleet.Total == 0 ? "This village has no marketplace." : "You do not have enough merchants at home.");
        // The stock is only as fresh as its last settling, so it must grow until now before it is
        // compared with the load.
        world.Settle(from);
        if (!from.Has(goods))
            throw new RefusedException("You do not have enough resources.");
        return needed;
    }

    public void Send(Village from, Village to, Goods goods, int runs = 1, bool byShip = false, int routeId = 0)
    {
        // Throws before anything is paid, so a refused load leaves goods and merchants where they
        // are.
        var needed = Check(from, to, goods, runs, byShip);
        world.Pay(from, goods);
        Depart(from, to, goods, needed, runs, byShip, routeId);
    }

    /// <summary>Merchants leave with goods that are already paid for.</summary>
    internal void Depart(Village from, Village to, Goods goods, int merchants, int runs = 1, bool byShip = false, int routeId = 0)
    {
        // Kept with the shipment, so the way back takes as long as the way out, even if the fleet
        // has become faster meanwhile.
        var seconds = Seconds(from, to, byShip);
        from.Shipments.Add(new Shipment
        {
            Id = world.NextId(),
            ToId = to.Id,
            Goods = goods,
            Merchants = merchants,
            ByShip = byShip,
            RouteId = routeId,
            Runs = runs,
            Seconds = seconds,
            StartedAt = world.Now,
            ArrivesAt = world.Now + seconds,
        });
        world.Owner(from).Deeds.TradedOut += goods.Sum;
    }

    /// <summary>Merchants who have just left bring everything back.</summary>
    public void Recall(Village from, Shipment shipment)
    {
        if (shipment.IsReturning || world.Now > shipment.StartedAt + Travel.CallWithin)
            throw new RefusedException("Your merchants are out of earshot.");

        // The stock grows up to now first; then the goods are back at once, not when the merchants
        // are, and what exceeds the stores is lost.
        world.Settle(from);
        from.Add(shipment.Goods);
        (shipment.IsReturning, shipment.Goods, shipment.Runs) = (true, default, 1);
        // The way back takes as long as they have been gone: started at 1000 and called at 1060,
        // they are home at 1120. With no goods and one run left, their arrival only removes them.
        shipment.ArrivesAt = world.Now + Math.Max(1, world.Now - shipment.StartedAt);
    }

    /// <summary>When the first merchants of a village arrive somewhere.</summary>
    internal static long FirstArrival(Village village)
    {
        // This value stays when nothing is underway, so it compares as later than any arrival.
        var first = long.MaxValue;
        foreach (var shipment in CollectionsMarshal.AsSpan(village.Shipments))
            first = Math.Min(first, shipment.ArrivesAt);
        return first;
    }

    internal WorldEvent? NextEvent(Village village) => village.Shipments.MinBy(shipment => shipment.ArrivesAt) is { } next
        ? new WorldEvent(next.ArrivesAt, () => Arrive(village, next), () => village.Shipments.Remove(next))
        : null;

    private void Arrive(Village from, Shipment shipment)
    {
        if (!shipment.IsReturning)
        {
            Deliver(from, world.FindVillage(shipment.ToId)!, shipment);
            (shipment.IsReturning, shipment.StartedAt) = (true, world.Now);
            shipment.ArrivesAt = world.Now + shipment.Seconds;
            return;
        }

        // Must come before the next Send, which counts the merchants of listed shipments as
        // underway and could otherwise find too few.
        from.Shipments.Remove(shipment);
        var to = world.FindVillage(shipment.ToId)!;
        if (shipment.Runs < 2 || (shipment.RouteId > 0 && !world.TradeRoutes.MayLeadTo(from, to)))
            return;
        try
        {
            // The whole check is made again and the goods are paid anew for each run. Three runs
            // become 2, then 1, and then the merchants stay at home.
            Send(from, to, shipment.Goods, shipment.Runs - 1, shipment.ByShip, shipment.RouteId);
        }
        catch (RefusedException)
        {
            // The stores are empty now: the other runs are off.
        }
    }

    private void Deliver(Village from, Village to, Shipment shipment)
    {
        world.Settle(to);
        to.Add(shipment.Goods);
        world.Owner(to).Deeds.TradedIn += shipment.Goods.Sum;
        // The icon follows the largest amount, and the first of equals: 0, 300, 300, 0 gives index
        // 1.
        var icon = ReportIcons.Trade + Array.IndexOf(shipment.Goods.Amounts, shipment.Goods.Amounts.Max());
        // An owner who sends to himself gets one report, not two.
        foreach (var reader in new[] { world.Owner(from), world.Owner(to) }.Distinct())
        {
            world.Archive.Add(reader, ReportKind.TraderArrived, icon, $"{from.Name} delivers to {to.Name}", report =>
                report.Delivery = new ReportedDelivery { FromId = from.Id, ToId = to.Id, Seconds = shipment.Seconds, Goods = shipment.Goods });
        }
    }
}
