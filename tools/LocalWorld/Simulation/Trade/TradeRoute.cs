using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Trade;

/// <summary>A load that merchants carry to the same village again and again.</summary>
public sealed class TradeRoute
{
    public int Id { get; set; }
    public int ToId { get; set; }
    public Goods Goods { get; set; }
    public int Deliveries { get; set; } = 1;

    /// <summary>The time of day is that of the arrival.</summary>
    public bool IsArrival { get; set; }

    public int Hour { get; set; }
    public int Minute { get; set; }

    /// <summary>Hours between two departures; 0 to go only once.</summary>
    public int EveryHours { get; set; }

    public bool IsEnabled { get; set; }
    public bool ByShip { get; set; }
    public long NextAt { get; set; }
}
