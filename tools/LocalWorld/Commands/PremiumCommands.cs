/*
 * Registers what players buy with gold, the purchase of gold itself, and some endpoints that only
 * refuse. A command in two steps has one handler that tells the price or shows a preview and
 * another that carries it out; merging has one offer and two ways to confirm it. Handlers that
 * charge through GoldPrices.Take do so before they grant what was bought, while merging,
 * demolishing and rearranging are left to the simulation. Both steps of the resource exchange
 * compute their result with Exchanged, so they follow the same rules.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

/// <summary>All else that gold does: exchange, merge, tear down, rearrange.</summary>
internal static class PremiumCommands
{
    /// <summary>
    /// Silver given for one gold: 3 gold become 300 silver.
    /// </summary>
    private const int SilverForGold = 100;

    public static void AddTo(CommandTable table)
    {
        table.InTwoSteps("premium/npc-trader", call => new { gold = GoldPrices.Exchange, distributed = Describe(Exchanged(call)) }, Exchange);
        table.InTwoSteps("premium/gold-to-silver", call => new { gold = call.Int("coins"), silver = call.Int("coins") * SilverForGold }, call =>
        {
            // Zero and negative numbers end here, before gold or silver is touched.
            if (call.Int("coins") < 1)
                throw new RefusedException("Choose how much gold to change.");
            GoldPrices.Take(call.Player, call.Int("coins"));
            call.Player.Silver += call.Int("coins") * SilverForGold;
            return new { gold = call.Player.Gold, silver = call.Player.Silver };
        });
        table.InTwoSteps("premium/wave-builder", _ => new { data = new { gold = GoldPrices.AnythingElse } }, call =>
        {
            var village = call.Own(call.Int("villageId"));
            // Checked before the payment, so that asking for a second wave builder costs nothing.
            if (village.HasWaveBuilder)
                throw new RefusedException("This village has a wave builder already.");
            GoldPrices.Take(call.Player, GoldPrices.AnythingElse);
            village.HasWaveBuilder = true;
        });
        table.On("POST premium/auto-prolongation", call =>
        {
            // Taking the feature out first keeps it from being listed twice when it is switched on
            // again, and is all there is to do when it is switched off.
            call.Player.Prolongs.Remove(call.Text("feature"));
            if (call.Flag("auto"))
                call.Player.Prolongs.Add(call.Text("feature"));
        });
        table.InTwoSteps("premium/hero-appearance", _ => new { gold = GoldPrices.AnythingElse }, call =>
        {
            GoldPrices.Take(call.Player, GoldPrices.AnythingElse);
            Faces.Change(call, call.Player);
        });
        // Unlike the command above, this one takes no gold here, and it reads the face from
        // headConfig with the gender beside it.
        table.On("POST hero/v2/appearance/save", call => Faces.Change(call.Part("headConfig"), call.Player, call.Text("gender")));
        table.On("POST coinvault/app-payments", call =>
        {
            // The package is looked up before the receipt is noted, so an unknown product does not
            // use up a receipt.
            var package = GoldPackage.All.FirstOrDefault(package => package.Id == call.Text("product_id")) ?? throw new RefusedException("Nobody sells this.");

            // A receipt that comes again, because its answer was lost, is the same purchase.
            if (call.Player.Receipts.Add(call.Text("receipt")))
                call.Player.Gold += package.Gold;
            // A repeated receipt gets the same answer as the first one, only without more gold.
            return new { paymentId = package.Code };
        });
        AddMergingTo(table);
        AddBuildingTo(table);
        AddMissingTo(table);
    }

    private static void AddMergingTo(CommandTable table)
    {
        // Both confirmations name this path, which ties them to the one offer.
        const string path = "premium/troop/merge";
        table.Offer(path, call =>
        {
            var (host, home, units) = Merging(call);
            new Merger(call.World).Find(host, home, units);
            var price = Merger.Price(host, units);
            return new
            {
                newHomeVillage = new { name = host.Name, x = host.X, y = host.Y },
                troopsToBeMerged = units.Select((amount, i) => (amount, i)).ToDictionary(entry => "t" + (entry.i + 1), entry => entry.amount),
                costs = new { lumber = price.Wood, clay = price.Clay, iron = price.Iron, crop = price.Crop, supply = Strength.Upkeep(host.Tribe, units) },
                gold = Merger.GoldPrice(host, units),
                goldLeft = new Merger(call.World).GoldLeft(call.Player),
            };
        });
        table.Confirm(path + "/pay-by-gold", path, call => Merge(call, withGold: true));
        table.Confirm(path + "/pay-by-resources", path, call => Merge(call, withGold: false));
    }

    private static void AddBuildingTo(CommandTable table)
    {
        table.On("POST building/demolish", call => call.World.Demolitions.Begin(call.Own(call.Int("villageId")), call.Int("slotId")));
        table.InTwoSteps("premium/demolish-immediately", _ => new { gold = GoldPrices.AnythingElse }, call =>
            call.World.Demolitions.AtOnce(call.Own(call.Int("villageId")), call.Int("slotId")));
        table.InTwoSteps("premium/rearrange-buildings", _ => new { gold = GoldPrices.AnythingElse }, call =>
        {
            // Each buildingId goes through SlotOf, while slotId is taken as it comes. The list is
            // complete before Rearrange sees any of it.
            var moves = call.List("positions").Select(entry => (Building: Answers.BuildingView.SlotOf(entry.Int("buildingId")), Slot: entry.Int("slotId"))).ToList();
            call.World.Demolitions.Rearrange(call.Own(call.Int("villageId")), moves);
        });
    }

    /// <summary>What this world has not; whoever asks is told.</summary>
    private static void AddMissingTo(CommandTable table)
    {
        table.On("POST freshdesk/create-ticket", _ => throw new RefusedException("This world has no support: it runs on your own machine."));
        table.On("POST registration/validate", _ => throw new RefusedException("This world takes no new players."));
        table.On("GET premium/hospital-bonus/{villageId}/{effect}", _ => throw new RefusedException("Hospitals here work as fast as they can."));
        table.On("PUT premium/hospital", _ => throw new RefusedException("Hospitals here work as fast as they can."));
    }

    private static void Merge(Call call, bool withGold)
    {
        // The request is read afresh for the confirmation; nothing is carried over from the offer.
        var (host, home, units) = Merging(call);
        new Merger(call.World).Merge(host, home, units, withGold);
    }

    /// <summary>
    /// Host is the village the call is made in and becomes the new home of the troops; Home is the
    /// village they come from and is looked up among the caller's own. Six unit types are read.
    /// </summary>
    private static (Village Host, Village Home, int[] Units) Merging(Call call) => (call.Village, call.Own(call.Int("sourceVillageId")), call.Part("troops").Units(6));

    /// <summary>What the stores would hold: as wished, the rest shared out evenly, and never more than there is.</summary>
    private static Goods Exchanged(Call call)
    {
        var village = call.Own(call.Int("villageId"));
        // Has to come before the stock is read, so that the sum is taken from the settled stock.
        call.World.Settle(village);
        var desired = call.Part("desired").Goods();
        // Each amount is cut to a whole number before adding: four stores of 100.9 make 400, not
        // 403.
        var total = village.Stock.Sum(amount => (int)amount);
        if (desired.Amounts.Any(amount => amount < 0) || desired.Sum > total)
            throw new RefusedException("You do not have so many resources.");

        // The first three goods are measured against the storage capacity and the fourth, crop,
        // against its own. What is left in each is the room for the remainder.
        int[] room = [.. desired.Amounts.Select((amount, i) => (i < 3 ? village.StorageCapacity : village.CropCapacity) - amount)];
        if (room.Any(free => free < 0))
            throw new RefusedException("So much does not fit into the stores.");
        // With 1000 in total and 700 wished for, 300 remain to be shared out, and room tells
        // Share.Evenly how much each store can still take.
        return desired + Goods.Of(Share.Evenly(total - desired.Sum, room));
    }

    private static object Exchange(Call call)
    {
        // Computed before gold is taken, so a wish that cannot be met costs nothing. The stock is
        // then replaced as a whole, and fractions of the old one are lost.
        var goods = Exchanged(call);
        GoldPrices.Take(call.Player, GoldPrices.Exchange);
        call.Own(call.Int("villageId")).Stock = [.. goods.Amounts.Select(amount => (double)amount)];
        return Describe(goods);
    }

    private static object Describe(Goods goods) => new { lumber = goods.Wood, clay = goods.Clay, iron = goods.Iron, crop = goods.Crop };
}
