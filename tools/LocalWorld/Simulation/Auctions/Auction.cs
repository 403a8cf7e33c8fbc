namespace Velmora.LocalWorld.Simulation.Auctions;

/// <summary>Things that go to whoever bids most until the end.</summary>
public sealed class Auction
{
    public int Id { get; set; }
    public int Item { get; set; }
    public int Amount { get; set; }

    /// <summary>0 when travelling traders sell it.</summary>
    public int SellerId { get; set; }

    public long StartedAt { get; set; }
    public long EndsAt { get; set; }

    /// <summary>What the leader would pay now.</summary>
    public int Price { get; set; }

    public int Bids { get; set; }
    public int LeaderId { get; set; }

    /// <summary>The most that the leader would pay; it is set aside.</summary>
    public int Limit { get; set; }

    public List<int> Bidders { get; set; } = [];
    public bool IsOver { get; set; }
}
