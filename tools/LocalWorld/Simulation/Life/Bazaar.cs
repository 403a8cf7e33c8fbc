using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Life;

/// <summary>Neighbours offer what they have too much of, and take good offers.</summary>
internal sealed class Bazaar(GameWorld world)
{
    private const int Crowd = 40;
    private const int Open = 24;
    private const int Step = 50;

    /// <summary>What somebody gives for one piece at most: to the player, and to a neighbour who has what he lacks.</summary>
    private const double MostForHuman = 1.2;

    private const double MostForNeighbour = 1;

    /// <summary>Beats after which a neighbour takes back what nobody wanted.</summary>
    private const int Patience = Pulse.BeatsADay * 3 / 2;

    /// <summary>Villages do not move, so they are looked for once, and again when there is a new one.</summary>
    private List<Village> nearby = [];

    private int known;

    /// <param name="turn">Another one each time: it says who goes to the market.</param>
    public void Trade(int turn)
    {
        if (known != world.State.Villages.Count)
            (nearby, known) = (FindTraders(), world.State.Villages.Count);
        TakeBack();
        var luck = Chance.Hash(world.Settings.Seed, turn, 5);
        var first = (int)(luck % (uint)nearby.Count);
        var trader = nearby.Skip(first).Concat(nearby.Take(first)).FirstOrDefault(static village => village.LevelOf(BuildingTypes.Marketplace) > 0);
        if (trader is null || trader.PlayerId == world.Human.Id)
            return;
        // A small market has only one merchant: he is not to wait with an offer of his own while there is a good one.
        if (AcceptHuman(trader) || (luck % 2 == 0 && AcceptNeighbour(trader)))
            return;
        if (nearby.Sum(village => village.Offers.Count) < Open && world.Market.Merchants(trader).Free > 0)
            Offer(trader, luck);
    }

    private List<Village> FindTraders()
    {
        var home = world.VillagesOf(world.Human).First();
        return [.. world.State.Villages.Where(village => village.PlayerId != world.Human.Id).OrderBy(village => world.Distance(home, village)).Take(Crowd)];
    }

    /// <summary>One of the two fullest stores against one of the two emptiest.</summary>
    private void Offer(Village trader, uint luck)
    {
        world.Settle(trader);
        var stores = Enumerable.Range(0, 4).OrderBy(i => trader.Stock[i]).ToList();
        var (most, least) = world.IsPast ? (stores.MaxBy(i => (trader.Stock[i], -i)), stores[0]) : (stores[3 - (int)(luck / 17 % 2)], stores[(int)(luck / 19 % 2)]);
        var merchants = 1 + (int)(luck / 11 % (uint)world.Market.Merchants(trader).Free);
        var amount = (int)Math.Min(trader.Stock[most] / 2, merchants * world.Market.Merchants(trader).Load) / Step * Step;
        if (amount < Step)
            return;

        // Beginners may only trade one to one, or better for the other.
        var ratio = Math.Min(0.7 + luck / 13 % 8 / 10.0, world.Owner(trader).ProtectedUntil > world.Now ? 1 : double.MaxValue);
        Neighbours.Try(() => world.Offers.Create(trader, new Offer
        {
            Offered = most,
            OfferedAmount = amount,
            Wanted = least,
            WantedAmount = Math.Max(Step, (int)(amount * ratio) / Step * Step),
        }));
    }

    private void TakeBack()
    {
        foreach (var (seller, offer) in world.Offers.All.Where(entry => entry.Seller.PlayerId != world.Human.Id && entry.Offer.Since <= world.Now - (Patience * world.Beat)).ToList())
            world.Offers.Withdraw(seller, offer);
    }

    /// <summary>The player waits for somebody, so his offers come first.</summary>
    private bool AcceptHuman(Village trader)
    {
        foreach (var (seller, offer) in world.Offers.For(trader).Where(entry => entry.Seller.PlayerId == world.Human.Id && entry.Offer.Ratio <= MostForHuman))
        {
            // What he can't pay doesn't keep him from the next one.
            if (!Neighbours.Try(() => world.Offers.Accept(trader, seller, offer)))
                continue;
            world.Post.WriteAs(world.Owner(trader), "trade");
            return true;
        }
        return false;
    }

    /// <summary>The cheapest of what is lacking: one of his two emptiest stores.</summary>
    private bool AcceptNeighbour(Village trader)
    {
        world.Settle(trader);
        var lacking = Enumerable.Range(0, 4).OrderBy(i => trader.Stock[i]).Take(world.IsPast ? 1 : 2).ToList();
        var (seller, offer) = world.Offers.For(trader)
            .Where(entry => entry.Seller.PlayerId != world.Human.Id && lacking.Contains(entry.Offer.Offered) && !lacking.Contains(entry.Offer.Wanted) && entry.Offer.Ratio <= MostForNeighbour)
            .OrderBy(static entry => entry.Offer.Ratio).FirstOrDefault();
        return seller is not null && Neighbours.Try(() => world.Offers.Accept(trader, seller, offer));
    }
}
