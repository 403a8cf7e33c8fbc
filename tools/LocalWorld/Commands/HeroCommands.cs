/*
 * Handles commands about the hero, his items and oases, the auctions and the exchange of silver
 * for gold. Most handlers look up the item, oasis or auction first, through helpers that refuse
 * when it is gone or not the player's, and then hand it to World.HeroOrders, World.Oases or
 * World.Auctions. The exchange, the hero's behaviour and the halt to giving up an oasis are
 * written to the state right here.
 */
using System.Globalization;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

/// <summary>The hero, his things, his oases and the auctions.</summary>
internal static class HeroCommands
{
    private const int SilverForGold = 200;

    public static void AddTo(CommandTable table)
    {
        table.On("POST hero/v2/attributes", ChangeAttributes);
        table.On("POST hero/v2/revive", call => call.World.HeroOrders.Revive(call.Player, call.Village));
        table.On("POST hero/v2/inventory/move-item", call =>
            call.World.HeroOrders.Move(call.Player, ItemOf(call, "itemId"), call.Int("amount"), call.Int("targetPlaceId")));
        table.InTwoSteps("hero/v2/inventory/use-item", OfferUse, call =>
            call.World.HeroOrders.Use(call.Player, ItemOf(call, "itemId"), call.Int("amount"), call.Own(call.Int("villageId"))));
        // Distinct is needed because ToDictionary throws on a key that comes twice.
        table.On("POST adventures/calculate-travelingdurations", call => new
        {
            travelingDurations = call.Numbers("adventureMapIds").Distinct().ToDictionary(
                cell => cell.ToString(CultureInfo.InvariantCulture), cell => call.World.Adventures.Seconds(call.Player, call.World.Terrain.ById(cell))),
        });
        table.On("POST hero-mansion/abandon-oasis", call => call.World.Oases.GiveUp(OasisOf(call)));
        // Clearing the end time is what calls off the giving up of the oasis.
        table.On("POST hero-mansion/stop-abandoning-oasis", call => { OasisOf(call).EndsAt = null; });

        table.On("POST hero/auction/bid", call => call.World.Auctions.Bid(call.Player, AuctionOf(call, Number(call.Text("auctionId"))), call.Int("maxBid")));
        table.On("DELETE hero/auction", call => call.Numbers("auctions").ToList().ForEach(id => call.World.Auctions.Remove(call.Player, AuctionOf(call, id))));
        // The first step only checks that the hero still has the item; null is answered as "{}".
        table.InTwoSteps("hero/auction/sell-item", call =>
        {
            ItemOf(call, "id");
            return null;
        }, call => call.World.Auctions.Sell(call.Player, ItemOf(call, "id"), call.Int("amount")));
        table.On("POST silver-to-gold", call =>
        {
            // Whole gold only: 450 coins give 2 gold for 400 silver, and the other 50 stay with
            // the player. Fewer than 200 coins, or a negative number, give less than 1 and are
            // refused.
            var gold = call.Int("coins") / SilverForGold;
            if (gold < 1 || call.Player.Silver < gold * SilverForGold)
                throw new RefusedException($"One gold costs {SilverForGold} silver, and you have {call.Player.Silver}.");
            call.Player.Silver -= gold * SilverForGold;
            call.Player.Gold += gold;
            return new { gold = call.Player.Gold, silver = call.Player.Silver };
        });
    }

    private static void ChangeAttributes(Call call)
    {
        // Spend gets the points by position, so the order of these four must stay.
        if (call.Part("attributes") is { IsThere: true } added)
            call.World.HeroOrders.Spend(call.Player, [added.Int("power"), added.Int("offBonus"), added.Int("defBonus"), added.Int("productionPoints")]);
        // Asks whether the member was written, since 0 is a choice of its own here and Int could
        // not tell it from nothing.
        if (call.Says("resource"))
            call.World.HeroOrders.Produce(call.Player, call.Int("resource"));
        // Left out or empty keeps the old behaviour; any text other than "hide" makes the hero
        // stay and not hide.
        if (call.Text("attackBehaviour") is { Length: > 0 } behaviour)
            call.Player.Hero.Hides = behaviour == "hide";
    }

    private static object OfferUse(Call call)
    {
        // Called only for its refusal, so that nothing is offered for an item that is gone.
        ItemOf(call, "itemId");
        return new { itemId = call.Int("itemId"), action = "inventory", amount = Math.Max(1, call.Int("amount")), villageId = call.Own(call.Int("villageId")).Id };
    }

    private static HeroItem ItemOf(Call call, string name) => call.Player.Hero.Items.Find(item => item.Id == call.Int(name))
        ?? throw new RefusedException("Your hero no longer has this.");

    /// <summary>
    /// The command's number is turned into a cell id first. The oasis belongs to a village, so its
    /// owner is found through that village.
    /// </summary>
    private static TakenOasis OasisOf(Call call) =>
        call.World.State.Oases.Find(taken => taken.CellId == Oasis.CellId(call.Int("oasisId")) && call.World.FindVillage(taken.VillageId)!.PlayerId == call.Player.Id)
        ?? throw new RefusedException("This oasis is not yours.");

    private static Auction AuctionOf(Call call, int id) => call.World.State.Auctions.Find(auction => auction.Id == id)
        ?? throw new RefusedException("This auction is over.");

    /// <summary>
    /// Auction ids come as text in a bid. What cannot be read becomes 0 and goes through the same
    /// lookup in AuctionOf.
    /// </summary>
    private static int Number(string text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;
}
