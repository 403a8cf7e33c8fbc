namespace Velmora.LocalWorld.Simulation.Trade;

/// <summary>What a village offers on the market. The goods are set aside, and merchants wait with them.</summary>
public sealed class Offer
{
    public int Id { get; set; }

    /// <summary>0 wood to 3 crop.</summary>
    public int Offered { get; set; }

    public int OfferedAmount { get; set; }
    public int Wanted { get; set; }
    public int WantedAmount { get; set; }
    public int Merchants { get; set; }
    public bool AlliesOnly { get; set; }

    /// <summary>The longest transport that the seller accepts; none for any.</summary>
    public int? MaxSeconds { get; set; }

    public long Since { get; set; }

    /// <summary>What is given for one piece.</summary>
    public double Ratio => (double)WantedAmount / OfferedAmount;
}
