/*
 * Shows a village's market: its merchants and ships, offers, shipments and trade routes.
 * MarketplaceView is the entry; it filters, sorts and pages, and wraps what it finds in the
 * smaller views. A shipment is stored with the village that sent it, so own movements come from
 * this village, while arriving ones are sought in all villages. Resources are numbered from 0 in
 * offers but from 1 in ResourceAmountView. Routes are grouped by destination, each group becoming
 * a TradeRoutesSetView.
 */
using System.Globalization;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>A village's market, with its merchants and all who come to it.</summary>
internal sealed class MarketplaceView(Viewer viewer, Village village)
{
    private readonly GameWorld world = viewer.World;

    public MerchantsInfoView merchantsInfo => new(world.Market.Merchants(village));
    public MerchantsInfoView tradeShipsInfo => new(world.Market.Ships(village));
    public int tradeShipCapacity => world.Market.Ships(village).Load;
    public IEnumerable<MarketplaceOwnOfferView> ownOffers => village.Offers.Select(offer => new MarketplaceOwnOfferView(offer));
    public IEnumerable<OwnMerchantMovementView> ownMerchantsMovements => Own.Select(View);
    public object outgoingMerchants => Page.After(Own.Where(shipment => !shipment.IsReturning), 0, null, shipment => shipment.Id, View);
    /// <summary>
    /// Unlike outgoingMerchants, this page keeps merchants on their way back.
    /// </summary>
    public object merchantsMovements => Page.After(Own, 0, null, shipment => shipment.Id, View);
    /// <summary>
    /// Several routes may lead to one village; Distinct makes one set of them, and the set gathers
    /// its routes again by that id.
    /// </summary>
    public IEnumerable<TradeRoutesSetView> tradeRoutes => village.Routes.Select(route => route.ToId).Distinct()
        .Select(to => new TradeRoutesSetView(viewer, village, to));
    public TradeRouteView? nextDelivery => TradeRouteView.Next(world, village, village.Routes);
    public IEnumerable<DestinationView> destinations => world.VillagesOf(viewer.Player).Where(other => other != village)
        .Select(other => new DestinationView(viewer, village, other));

    /// <summary>
    /// Soonest arrival first. The three lists of own movements all build on this order.
    /// </summary>
    private IEnumerable<Shipment> Own => village.Shipments.OrderBy(shipment => shipment.ArrivesAt);

    public object offers(int first, string? after, MarketplaceOffersFilter? filter, string? sortBy, string? sortOrder)
    {
        // Without a filter all offers found for the village stay. The travel time from the seller
        // is worked out here once, as it serves both for sorting and for the answer.
        var found = world.Offers.For(village).Where(entry => filter is null || filter.Fits(entry.Offer, world.AreFriends(viewer.Player, world.Owner(entry.Seller))))
            .Select(entry => (entry.Seller, entry.Offer, Seconds: world.Market.Seconds(entry.Seller, village)));
        // A missing or unknown sortBy falls back to travel time, which also breaks ties between
        // equal keys.
        found = found.OrderBy(entry => sortBy switch
        {
            "OFFERED" => entry.Offer.Offered,
            "WANTED" => entry.Offer.Wanted,
            "RATIO" => entry.Offer.Ratio,
            _ => entry.Seconds,
        }).ThenBy(entry => entry.Seconds);
        // Reversing the sorted list turns the ties round too: among equal ratios, DESC puts the
        // longest journey first.
        return Page.After(sortOrder == "DESC" ? found.Reverse() : found, first, after, entry => entry.Offer.Id,
            entry => new MarketplaceOfferView(viewer, entry.Seller, entry.Offer, entry.Seconds));
    }

    public object arrivingMerchants(string? after, int first, string? sortBy, string? sortOrder)
    {
        // Searches the shipments of all villages for those bound here. Returning ones keep their
        // ToId, so they must be left out or merchants going home would seem to arrive.
        var found = world.State.Villages.SelectMany(from => from.Shipments.Where(shipment => shipment.ToId == village.Id && !shipment.IsReturning)
            .Select(shipment => (from, shipment)))
            .OrderBy(entry => sortBy == "DISTANCE" ? (double)world.Distance(entry.from, village) : entry.shipment.ArrivesAt);
        // The sender is passed as home and isIncoming is set, so that the movement is told from
        // the receiver's side.
        return Page.After(sortOrder == "DESC" ? found.Reverse() : found, first, after, entry => entry.shipment.Id,
            entry => new OwnMerchantMovementView(viewer, entry.from, entry.shipment, isIncoming: true));
    }

    private OwnMerchantMovementView View(Shipment shipment) => new(viewer, village, shipment, isIncoming: false);
}

/// <summary>
/// The filter for offers; a part that is null asks for nothing.
/// </summary>
internal sealed record MarketplaceOffersFilter(string? ratio, string? offered, string? wanted, bool? ownAlliance)
{
    /// <summary>
    /// In the order of the numbers in Offer, from 0, so an offer of 1 matches CLAY. Moving an entry
    /// would make filters pick the wrong goods.
    /// </summary>
    private static readonly string[] Resources = ["LUMBER", "CLAY", "IRON", "CROP"];

    /// <summary>
    /// All parts must hold. Only ONE_TO_ONE limits the ratio, and it admits anything up to 1;
    /// ownAlliance set to false does not shut allies out.
    /// </summary>
    public bool Fits(Offer offer, bool isAlly) => (ratio != "ONE_TO_ONE" || offer.Ratio <= 1)
        && (offered is null || Resources[offer.Offered] == offered)
        && (wanted is null || Resources[offer.Wanted] == wanted)
        && (ownAlliance != true || isAlly);
}

internal sealed class MerchantsInfoView(Fleet fleet)
{
    public int total => fleet.Total;
    public int available => fleet.Free;
    public int offering => fleet.Offering;
    public int underway => fleet.Underway;

    /// <summary>What one merchant carries.</summary>
    public double capacity => fleet.Load;
}

/// <summary>What the player and others know of an offer.</summary>
internal abstract class OfferFacts(Offer offer)
{
    protected readonly Offer offer = offer;

    public int id => offer.Id;
    /// <summary>
    /// Adds 1 because ResourceAmountView keeps 0 for all resources: an offered 0 becomes 1, lumber.
    /// </summary>
    public ResourceAmountView offering => new(offer.Offered + 1, offer.OfferedAmount);
    public ResourcesAmountView offeredResources => new(Offers.Single(offer.Offered, offer.OfferedAmount));
    public ResourceAmountView searching => new(offer.Wanted + 1, offer.WantedAmount);
    public ResourcesAmountView searchedResources => new(Offers.Single(offer.Wanted, offer.WantedAmount));
    public double ratio => offer.Ratio;
}

/// <summary>
/// The hours come from whole division, so 7200 seconds give 2 and 5400 would give 1; no limit stays
/// null.
/// </summary>
internal sealed class MarketplaceOwnOfferView(Offer offer) : OfferFacts(offer)
{
    public int merchants => offer.Merchants;
    public bool ownAllianceOnly => offer.AlliesOnly;

    /// <summary>In hours, as it was chosen.</summary>
    public int? maxDuration => offer.MaxSeconds / 3600;
}

internal sealed class MarketplaceOfferView(Viewer viewer, Village seller, Offer offer, int seconds) : OfferFacts(offer)
{
    public VillageView sellerVillage => new(viewer, seller);
    public int duration => seconds;
}

/// <summary>
/// One shipment seen from either end. home is the village that sent it, even when the viewer is the
/// receiver; isIncoming says which side is looking.
/// </summary>
internal sealed class OwnMerchantMovementView(Viewer viewer, Village home, Shipment shipment, bool isIncoming)
{
    /// <summary>
    /// The target must still exist, as the members below use it without a check.
    /// </summary>
    private readonly Village target = viewer.World.FindVillage(shipment.ToId)!;

    public int id => shipment.Id;
    /// <summary>
    /// Own merchants on their way back count as incoming too.
    /// </summary>
    public string type => isIncoming || shipment.IsReturning ? "INCOMING" : "OUTGOING";
    /// <summary>
    /// The customer is the other party: the sender for the receiver, and the target's owner for the
    /// sender, also on the way back.
    /// </summary>
    public PlayerView customer => new(viewer, viewer.World.Owner(isIncoming ? home : target));
    public int? route => shipment.RouteId > 0 ? shipment.RouteId : null;
    /// <summary>
    /// Only the way back swaps the ends; an incoming shipment still runs from home to target.
    /// </summary>
    public VillageView from => new(viewer, shipment.IsReturning ? target : home);
    public VillageView to => new(viewer, shipment.IsReturning ? home : target);
    public int oneWayDuration => shipment.Seconds;
    public long arrivalAt => shipment.ArrivesAt;
    public IEnumerable<ResourceAmountView> resources => ResourceAmountView.All(Load.Amounts);
    public ResourcesAmountView carriedResources => new(Load);
    /// <summary>
    /// Room of the whole convoy, not its load: 3 merchants carrying 500 each give 1500. The fleet
    /// is that of the sender, by ship or on foot.
    /// </summary>
    public ResourcesAmountView merchantsCapacity => new(Goods.All(shipment.Merchants * viewer.World.Market.FleetOf(home, shipment.ByShip).Load));
    public int runs => shipment.Runs;
    public int merchantsAmount => shipment.Merchants;
    public double distance => viewer.World.Distance(home, target);
    public bool useTradeShips => shipment.ByShip;
    /// <summary>
    /// Only the sender can call merchants back, and only on the way out, counted from the start;
    /// otherwise null.
    /// </summary>
    public long? cancelDeliveryUntil => isIncoming || shipment.IsReturning ? null : shipment.StartedAt + Travel.CallWithin;

    /// <summary>The way back is an empty one; the load is only remembered for the next run.</summary>
    private Goods Load => shipment.IsReturning ? default : shipment.Goods;
}

internal sealed class TradeRouteView(GameWorld world, Village from, TradeRoute route)
{
    public int id => route.Id;
    public bool enabled => route.IsEnabled;
    /// <summary>
    /// An interval of 0 hours marks a route that does not repeat.
    /// </summary>
    public bool sendOnce => route.EveryHours == 0;
    public IEnumerable<ResourceAmountView> resources => ResourceAmountView.All(route.Goods.Amounts);
    public ResourcesAmountView carriedResources => new(route.Goods);
    public long departureAt => route.NextAt;
    /// <summary>
    /// Reckoned from the next departure, not from now.
    /// </summary>
    public long arrivalAt => route.NextAt + world.TradeRoutes.Seconds(from, route);
    public int repeat => route.Deliveries;
    /// <summary>
    /// Either merchants or ships are counted and the other stays 0. The number needed follows from
    /// the sum of all four goods.
    /// </summary>
    public int merchants => route.ByShip ? 0 : world.Market.Merchants(from).NeededFor(route.Goods.Sum);
    public int ships => route.ByShip ? world.Market.Ships(from).NeededFor(route.Goods.Sum) : 0;
    public bool useTradeShips => route.ByShip;

    /// <summary>
    /// Disabled routes are passed over however soon they are due; null when none is enabled.
    /// </summary>
    public static TradeRouteView? Next(GameWorld world, Village from, IEnumerable<TradeRoute> routes) =>
        routes.Where(route => route.IsEnabled).MinBy(route => route.NextAt) is { } next ? new TradeRouteView(world, from, next) : null;
}

internal sealed class TradeRoutesSetView(Viewer viewer, Village home, int toId)
{
    /// <summary>
    /// Gathered once, so that routes and nextDelivery speak of the same routes.
    /// </summary>
    private readonly List<TradeRoute> all = [.. home.Routes.Where(route => route.ToId == toId)];

    /// <summary>
    /// Home and destination together name the set: routes from 12 to 7 give 12-7.
    /// </summary>
    public string objectId => string.Create(CultureInfo.InvariantCulture, $"{home.Id}-{toId}");
    public OwnVillageView from => new(viewer, home);
    public DestinationView to => new(viewer, home, viewer.World.FindVillage(toId)!);
    public IEnumerable<TradeRouteView> routes => all.Select(route => new TradeRouteView(viewer.World, home, route));
    /// <summary>
    /// The village remembers folded sets only, so a new destination starts out expanded.
    /// </summary>
    public bool expanded => !home.FoldedRoutes.Contains(toId);
    public TradeRouteView? nextDelivery => TradeRouteView.Next(viewer.World, home, all);
}

/// <summary>A place that merchants can go to.</summary>
internal sealed class DestinationView(Viewer viewer, Village home, Village village)
{
    /// <summary>
    /// Built once and asked by nearly all members; only the travel time depends on home.
    /// </summary>
    private readonly VillageView view = new(viewer, village);

    public int id => view.id;
    public int landDistribution => view.landDistribution;
    public int tribeId => view.tribeId;
    public int mapId => view.mapId;
    public int x => view.x;
    public int y => view.y;
    public string name => view.name;
    public int type => view.type;
    public int population => view.population;
    public bool isWW => view.isWW;
    public IEnumerable<OccupiedOasisView> occupiedOases => view.occupiedOases;
    public RegionView? region => view.region;
    public string typeText => view.typeText;
    public string typeTitle => view.typeTitle;
    public bool isShore => view.isShore;
    public VillageView ownerVillage => view;
    public PlayerView player => view.player;
    public int victoryPoints => view.victoryPoints;
    public double victoryPointsPerDay => view.victoryPointsPerDay;
    public int travelTime => viewer.World.Market.Seconds(home, village);
}
