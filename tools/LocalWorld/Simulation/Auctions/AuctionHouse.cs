/*
 * Runs timed auctions in which the leader's whole limit is taken from his silver when he bids, so
 * the end can be settled without asking whether he can still pay. Bid keeps price, leader and
 * limit in step; End gives back what the limit exceeds the price by, hands over the goods and pays
 * the seller. Sell and Trade both open auctions through Begin, and NextEvent names the one that
 * ends soonest. Ended auctions stay in the world's state until Trade clears them out.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Auctions;

/// <summary>Heroes' things for silver. The price is always one more than the second-highest limit.</summary>
public sealed class AuctionHouse(GameWorld world)
{
    private const int Hour = 3600;
    private const int Runs = 8 * Hour;
    /// <summary>
    /// Trade brings at most one new lot a call, and only while fewer than this are running,
    /// players' own lots included.
    /// </summary>
    private const int Open = 14;
    private const int KeptFor = 3 * 24 * Hour;
    private const int MostRecords = 100;

    public IEnumerable<Auction> Running => world.State.Auctions.Where(auction => !auction.IsOver).OrderBy(auction => auction.EndsAt);

    public void Bid(Player player, Auction auction, int limit)
    {
        if (auction.IsOver)
            throw new RefusedException("This auction is over.");
        if (auction.SellerId == player.Id)
            throw new RefusedException("You cannot bid for your own things.");
        if (limit <= auction.Price)
            throw new RefusedException($"Bid more than {auction.Price} silver.");
        // What the leader has already set aside counts: to go from 50 to 80 he needs only 30 more.
        // Anybody else needs the whole limit in hand.
        var before = auction.LeaderId == player.Id ? auction.Limit : 0;
        if (limit - before > player.Silver)
            throw new RefusedException("You do not have enough silver.");

        auction.Bids++;
        if (!auction.Bidders.Contains(player.Id))
            auction.Bidders.Add(player.Id);
        if (auction.LeaderId == player.Id)
        {
            // Negative when he raises his limit, positive when he lowers it, which gives him
            // silver back. The price stays, since he does not bid against himself.
            Book(player, "BID_CHANGED", before - limit, auction);
            auction.Limit = limit;
        }
        else if (limit <= auction.Limit)
        {
            // The leader's limit holds, even at a tie, so he stays and only the price rises. The
            // challenger pays nothing.
            auction.Price = limit;
        }
        else
        {
            if (world.FindPlayer(auction.LeaderId) is { } outbid)
                Book(outbid, "OUTBID", auction.Limit, auction);
            // With price 10 and limit 50, a bid of 80 makes the price 51. The new limit is above
            // both old values here, so the price cannot pass it.
            auction.Price = Math.Max(auction.Price, auction.Limit) + 1;
            (auction.LeaderId, auction.Limit) = (player.Id, limit);
            Book(player, "BID_PLACED", -limit, auction);
        }
    }

    public void Sell(Player player, HeroItem item, int amount)
    {
        if (amount < 1 || amount > item.Amount || item.IsWorn || item.Type >= Bag.Wood)
            throw new RefusedException("Only things in your bag can be sold.");
        // The goods leave the bag now, so they cannot be used or sold twice; End or Remove brings
        // them back if nobody bids.
        Bag.Take(player, item, amount);
        Begin(item.Type, amount, player.Id);
    }

    /// <summary>Takes an auction off somebody's list; one of his own that nobody has bid for ends at once.</summary>
    public void Remove(Player player, Auction auction)
    {
        if (!auction.IsOver && auction.SellerId == player.Id && auction.Bids == 0)
        {
            world.Bag.Give(player, auction.Item, auction.Amount);
            world.State.Auctions.Remove(auction);
            return;
        }
        if (!auction.IsOver)
            throw new RefusedException("This auction is still running.");
        auction.Bidders.Remove(player.Id);
        // End has settled the sale by now, so dropping the seller's id costs him no silver.
        auction.SellerId = auction.SellerId == player.Id ? 0 : auction.SellerId;
    }

    /// <summary>Traders bring new things, and neighbours bid now and then.</summary>
    internal void Trade()
    {
        world.State.Auctions.RemoveAll(auction => auction.IsOver && auction.EndsAt < world.Now - KeptFor);
        // This one number makes the choices below: the goods, their amount, the lot and the
        // bidder.
        var luck = Chance.Hash(world.Settings.Seed, world.Moment, 11);
        if (Running.Count() < Open)
        {
            var goods = ItemType.All.Values.Where(item => item.Silver > 0 && item.Quality < 3).ToList();
            var item = goods[(int)(luck % (uint)goods.Count)];
            Begin(item.Id, item.IsConsumable && item.Silver < 20 ? 5 + (int)(luck % 20) : 1, sellerId: 0);
        }
        var neighbours = world.State.Players.Count - 1;
        // The index can lie past the last running lot; then nobody bids this time.
        if (luck % 3 == 0 && Running.ElementAtOrDefault((int)(luck % Open)) is { } auction && auction.Price < Worth(auction))
        {
            var bidder = world.State.Players[1 + (int)(luck / 7 % (uint)neighbours)];
            // The price is below the worth here, so a bidder who holds the full worth can afford
            // one silver more than the price.
            if (bidder.Id != auction.SellerId && bidder.Silver >= Worth(auction))
                Bid(bidder, auction, Math.Max(auction.Price + 1, (int)(Worth(auction) * (0.4 + 0.6 * Chance.Of((int)luck, 1, 2)))));
        }
    }

    internal WorldEvent? NextEvent() => Running.FirstOrDefault() is { } next ? new WorldEvent(next.EndsAt, () => End(next)) : null;

    /// <summary>Whoever leads now has won.</summary>
    internal void EndAll()
    {
        foreach (var auction in Running.ToList())
        {
            // Trade counts the three days of keeping from this time, so it must be the real end
            // and not the planned one.
            auction.EndsAt = world.Now;
            End(auction);
        }
    }

    private void Begin(int item, int amount, int sellerId)
    {
        var auction = new Auction { Id = world.NextId(), Item = item, Amount = amount, SellerId = sellerId, StartedAt = world.Now, EndsAt = world.Now + Runs };
        // A lot worth 100 starts at 25, and the first bid makes it 26.
        auction.Price = Math.Max(1, Worth(auction) / 4);
        world.State.Auctions.Add(auction);
    }

    private void End(Auction auction)
    {
        auction.IsOver = true;
        if (world.FindPlayer(auction.LeaderId) is { } winner)
        {
            // The limit was paid with the bid: at limit 80 and price 51, the winner gets 29 back
            // and the seller 51.
            if (auction.Limit > auction.Price)
                Book(winner, "AUCTION_PAYBACK", auction.Limit - auction.Price, auction);
            world.Bag.Give(winner, auction.Item, auction.Amount);
            if (world.FindPlayer(auction.SellerId) is { } seller)
                Book(seller, "AUCTION_SOLD", auction.Price, auction);
        }
        else if (world.FindPlayer(auction.SellerId) is { } seller)
        {
            world.Bag.Give(seller, auction.Item, auction.Amount);
        }
    }

    private static int Worth(Auction auction) => ItemType.All[auction.Item].Silver * auction.Amount;

    private void Book(Player player, string reason, int change, Auction auction)
    {
        player.Silver += change;
        // Everybody's silver changes, but only the human player's book is kept, newest first. One
        // entry comes in per call, so removing one is enough to keep the length.
        if (player != world.Human)
            return;
        player.SilverRecords.Insert(0, new SilverRecord(world.Now, reason, change, auction.Item, auction.Amount));
        if (player.SilverRecords.Count > MostRecords)
            player.SilverRecords.RemoveAt(MostRecords);
    }
}
