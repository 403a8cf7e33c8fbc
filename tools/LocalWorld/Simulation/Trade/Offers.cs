/*
 * Keeps the offers of villages, each in its seller's list, from creation to withdrawal or
 * acceptance. Create takes the goods out of the seller's stock and binds merchants, so an open
 * offer is covered already. Withdraw gives the goods back, while Accept sends both loads off
 * through the market, with only the buyer still to be checked and to pay.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Trade;

/// <summary>One resource for another, between villages that need not know each other.</summary>
public sealed class Offers(GameWorld world)
{
    /// <summary>Nobody may ask for more than twice of what he gives.</summary>
    private const double MostWanted = 2;

    /// <summary>
    /// Read from the villages anew with each enumeration, so the lists must not change while one is
    /// running.
    /// </summary>
    public IEnumerable<(Village Seller, Offer Offer)> All =>
        world.State.Villages.Where(village => village.Offers.Count > 0).SelectMany(village => village.Offers.Select(offer => (village, offer)));

    /// <summary>What a village can accept: nothing of its owner's, and nothing that is too far away or not meant for him.</summary>
    public IEnumerable<(Village Seller, Offer Offer)> For(Village buyer)
    {
        var player = world.Owner(buyer);
        // The time is measured from the seller, whose merchants bring the goods.
        return All.Where(entry => entry.Seller.PlayerId != player.Id
            && (!entry.Offer.AlliesOnly || world.AreFriends(player, world.Owner(entry.Seller)))
            && (entry.Offer.MaxSeconds is not { } most || world.Market.Seconds(entry.Seller, buyer) <= most));
    }

    public void Create(Village seller, Offer offer)
    {
        // An offered amount of at least 1 also keeps the ratio below from dividing by zero.
        if (offer.OfferedAmount < 1 || offer.WantedAmount < 1 || offer.Offered == offer.Wanted)
            throw new RefusedException("Offer one resource for another one.");
        var isProtected = world.Owner(seller).ProtectedUntil > world.Now;
        // For 100 pieces, 200 may be asked and 201 may not; under protection the limit is 100.
        if (offer.Ratio > (isProtected ? 1 : MostWanted))
            throw new RefusedException(isProtected ? "As long as you are protected, you can only trade one to one." : "Nobody may ask for more than twice of what he gives.");

        var merchants = world.Market.Merchants(seller);
        offer.Merchants = merchants.NeededFor(offer.OfferedAmount);
        if (offer.Merchants > merchants.Free)
            throw new RefusedException("You do not have enough merchants at home.");
        world.Pay(seller, Single(offer.Offered, offer.OfferedAmount));
        (offer.Id, offer.Since) = (world.NextId(), world.Now);
        seller.Offers.Add(offer);
    }

    public void Withdraw(Village seller, Offer offer)
    {
        // Frees the merchants too, as they are counted from the listed offers.
        seller.Offers.Remove(offer);
        world.GiveBack(seller, Single(offer.Offered, offer.OfferedAmount));
    }

    public void Accept(Village buyer, Village seller, Offer offer)
    {
        var price = Single(offer.Wanted, offer.WantedAmount);
        // Can refuse, so it stands before anything is paid or removed.
        var needed = world.Market.Check(buyer, seller, price, runs: 1, byShip: false);
        world.Pay(buyer, price);
        // The seller's merchants stop waiting here and are underway from their departure below;
        // left in the list, they would count twice.
        seller.Offers.Remove(offer);
        world.Market.Depart(buyer, seller, price, needed);
        // Departs without a check or payment, since goods and merchants were set aside when the
        // offer was made.
        world.Market.Depart(seller, buyer, Single(offer.Offered, offer.OfferedAmount), offer.Merchants);
        foreach (var trader in new[] { world.Owner(buyer), world.Owner(seller) })
        {
            trader.Deeds.Trades++;
            world.Quests.Count(trader, QuestBook.Trade);
        }
    }

    public static Goods Single(int resource, int amount)
    {
        var amounts = new int[4];
        // Takes 0 to 3 only; any other index throws.
        amounts[resource] = amount;
        return Goods.Of(amounts);
    }
}
