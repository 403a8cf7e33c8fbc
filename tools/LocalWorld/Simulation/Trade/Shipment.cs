using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Trade;

/// <summary>Merchants of a village on their way: loaded to somebody, then empty back home.</summary>
public sealed class Shipment
{
    public int Id { get; set; }
    public int ToId { get; set; }
    public Goods Goods { get; set; }
    public int Merchants { get; set; }
    public bool ByShip { get; set; }

    /// <summary>The trade route that sent them; 0 for none.</summary>
    public int RouteId { get; set; }

    /// <summary>How often they still go, with this time.</summary>
    public int Runs { get; set; } = 1;

    public long StartedAt { get; set; }
    public long ArrivesAt { get; set; }
    public int Seconds { get; set; }
    public bool IsReturning { get; set; }
}
