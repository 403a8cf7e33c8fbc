/*
 * Maps marketplace and trade-route requests onto the world's Market, Offers and TradeRoutes,
 * turning coordinates into villages and resource names into indexes on the way. Sending goods
 * takes two steps: OfferSending computes the preview, and the second handler reads the same fields
 * again to send. Route edits build a changed copy of the stored route, check it, and only then
 * swap it in. Requests that cannot be met throw RefusedException, which Update turns into a
 * returned text so that one bad route does not stop a bulk edit.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

/// <summary>Merchants, offers and trade routes.</summary>
internal static class TradeCommands
{
    /// <summary>
    /// An offer stores a resource as its position here, from 0 for lumber to 3 for crop, so the
    /// order must not change.
    /// </summary>
    private static readonly string[] Resources = ["lumber", "clay", "iron", "crop"];

    public static void AddTo(CommandTable table)
    {
        table.InTwoSteps("marketplace/resources/send", OfferSending, call =>
            call.World.Market.Send(call.Village, Target(call, "destination"), call.Part("resources").Goods(), Runs(call), call.Flag("useTradeShips")));
        table.On("POST marketplace/merchants/{id}/recall", call =>
        {
            // Searches only the player's own villages. Without a match the tuple holds two nulls,
            // which is why testing the village alone is enough below.
            var (village, shipment) = call.World.VillagesOf(call.Player).SelectMany(village => village.Shipments.Select(shipment => (village, shipment)))
                .FirstOrDefault(entry => entry.shipment.Id == call.Number(0));
            call.World.Market.Recall(village ?? throw new RefusedException("These merchants are no longer on their way."), shipment);
        });
        // The time limit arrives in hours and is stored in seconds: 3 becomes 10800, while zero or
        // less becomes null.
        table.On("POST marketplace/offers", call => call.World.Offers.Create(call.Village, new Offer
        {
            Offered = Resource(call.Part("offering")),
            OfferedAmount = call.Part("offering").Int("amount"),
            Wanted = Resource(call.Part("searching")),
            WantedAmount = call.Part("searching").Int("amount"),
            AlliesOnly = call.Flag("ownAllianceOnly"),
            MaxSeconds = call.Int("maxTime") is > 0 and var hours ? hours * 3600 : null,
        }));
        table.On("POST marketplace/offers/{id}/accept", call =>
        {
            // Only offers that For yields for this village are searched, so an id outside that
            // list gets the same refusal as one already taken.
            var (seller, offer) = call.World.Offers.For(call.Village).FirstOrDefault(entry => entry.Offer.Id == call.Number(0));
            call.World.Offers.Accept(call.Village, seller ?? throw new RefusedException("Somebody else was faster."), offer);
        });
        table.On("DELETE marketplace/offers/{id}", call =>
        {
            // The seller must be the calling player, so the id of somebody else's offer is refused
            // as if it were gone.
            var (seller, offer) = call.World.Offers.All.FirstOrDefault(entry => entry.Offer.Id == call.Number(0) && entry.Seller.PlayerId == call.Player.Id);
            call.World.Offers.Withdraw(seller ?? throw new RefusedException("This offer is gone: it was accepted or withdrawn."), offer);
        });
        AddRoutesTo(table);
    }

    private static void AddRoutesTo(CommandTable table)
    {
        table.On("POST trade-routes", call =>
        {
            // The target and the interval are set here because Change does not read them; it fills
            // in the rest.
            var route = Change(call, new TradeRoute { ToId = Target(call, "targetCoordinates").Id, EveryHours = call.Int("repeatEvery") });
            call.World.TradeRoutes.Add(call.Own(call.Int("sourceVillageId")), route);
        });
        // ToList runs the updates at once and in order. Each entry reports its own error, null on
        // success, and a failed entry does not undo those before it.
        table.On("PUT trade-routes",
            call => new { routes = call.List("routes").Select(entry => new { id = entry.Int("id"), error = Update(entry, entry.Int("id")) }).ToList() });
        table.On("PUT trade-routes/{id}", call =>
        {
            if (Update(call, call.Number(0)) is { } error)
                throw new RefusedException(error);
        });
        table.On("DELETE trade-routes", call =>
        {
            // Ids that match none of the player's routes are ignored without an error.
            var gone = call.Numbers("routes").ToHashSet();
            foreach (var village in call.World.VillagesOf(call.Player))
                village.Routes.RemoveAll(route => gone.Contains(route.Id));
        });
        table.On("POST trade-routes/toggle-group", call =>
        {
            var folded = call.Own(call.Int("sourceVillageId")).FoldedRoutes;
            // Removing first serves both cases: expanding needs no more, and folding twice cannot
            // list the target twice.
            folded.Remove(call.Int("targetVillageId"));
            if (!call.Flag("isExpanded"))
                folded.Add(call.Int("targetVillageId"));
        });
    }

    /// <summary>Changes what the command names and leaves the rest; answers what was wrong with it.</summary>
    private static string? Update(Call call, int id)
    {
        // The route is looked up among the player's villages only; an unknown id leaves both parts
        // of the tuple null.
        var (village, old) = call.World.VillagesOf(call.Player).SelectMany(village => village.Routes.Select(route => (village, route)))
            .FirstOrDefault(entry => entry.route.Id == id);
        if (old is null)
            return Sentences.Translate("This trade route is gone.");

        // A refusal while reading the fields or in Check reaches the catch before the swap, so the
        // stored route stays as it was.
        try
        {
            // Works on a copy so that the stored route is untouched until the check has passed. A
            // new property of TradeRoute must be copied here too, or an edit would reset it to its
            // default.
            var changed = Change(call, new TradeRoute
            {
                Id = old.Id,
                ToId = call.Part("targetCoordinates").IsThere ? Target(call, "targetCoordinates").Id : old.ToId,
                Goods = old.Goods,
                Deliveries = old.Deliveries,
                IsArrival = old.IsArrival,
                Hour = old.Hour,
                Minute = old.Minute,
                EveryHours = old.EveryHours,
                IsEnabled = old.IsEnabled,
                ByShip = old.ByShip,
            });
            call.World.TradeRoutes.Check(village, changed);
            // Replacing at the same index keeps the route's position in the list, and Plan then
            // gets the object that the village now holds.
            village.Routes[village.Routes.IndexOf(old)] = changed;
            call.World.TradeRoutes.Plan(village, changed);
            return null;
        }
        catch (RefusedException refused)
        {
            return Sentences.Translate(refused.Message);
        }
    }

    /// <summary>
    /// Patches the given route in place and returns the same object. Fields that the request leaves
    /// out keep their value: the defaults for a new route, the copied ones for an edit.
    /// </summary>
    private static TradeRoute Change(Call call, TradeRoute route)
    {
        if (call.Part("resources").IsThere)
            route.Goods = call.Part("resources").Goods();
        // Only "deliver" makes the hour an arrival; any other text that is not empty makes it a
        // departure.
        if (call.Text("mode") is { Length: > 0 } mode)
            route.IsArrival = mode == "deliver";
        if (call.Says("deliveries"))
            route.Deliveries = call.Int("deliveries");
        // The guard tells a missing field from a real zero, so hour 0 can be set on purpose.
        if (call.Says("hour"))
            route.Hour = call.Int("hour");
        if (call.Says("minute"))
            route.Minute = call.Int("minute");
        if (call.Says("enabled"))
            route.IsEnabled = call.Flag("enabled");
        if (call.Says("useTradeShips"))
            route.ByShip = call.Flag("useTradeShips");
        return route;
    }

    private static object OfferSending(Call call)
    {
        var to = Target(call, "destination");
        var byShip = call.Flag("useTradeShips");
        // Check answers how many carriers are needed. The reply puts that number under merchants
        // or trade ships, depending on byShip, and 0 under the other.
        var needed = call.World.Market.Check(call.Village, to, call.Part("resources").Goods(), Runs(call), byShip);
        var owner = call.World.Owner(to);
        var alliance = call.World.AllianceOf(owner);
        return new
        {
            destination = new
            {
                village = new { id = to.Id, name = to.Name },
                player = new { id = owner.Id, name = owner.Name },
                alliance = alliance is null ? null : new { id = alliance.Id, name = alliance.Name },
            },
            duration = call.World.Market.Seconds(call.Village, to, byShip),
            merchantsAmount = byShip ? 0 : needed,
            tradeShipsAmount = byShip ? needed : 0,
            runs = Runs(call),
        };
    }

    /// <summary>
    /// Zero or a negative number counts as one run, in the preview and in the sending alike.
    /// </summary>
    private static int Runs(Call call) => Math.Max(1, call.Int("runs"));

    /// <summary>
    /// Goes from coordinates to the map cell and from there to its village; an empty cell is
    /// refused, so callers never get null.
    /// </summary>
    private static Village Target(Call call, string name)
    {
        var place = call.Part(name);
        return call.World.VillageAt(call.World.Terrain[place.Int("x"), place.Int("y")].Id) ?? throw new RefusedException("There is no village.");
    }

    /// <summary>
    /// The match is exact, case included: "iron" gives 2, and an unknown name gives -1 and is
    /// refused.
    /// </summary>
    private static int Resource(Call part) => Array.IndexOf(Resources, part.Text("resource")) is >= 0 and var resource
        ? resource
        : throw new RefusedException("Nobody trades this.");
}
