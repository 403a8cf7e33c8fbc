/*
 * Plain data that a Report carries in its Delivery property, with the journey given in seconds.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Reports;

/// <summary>Merchants who have brought something.</summary>
public sealed class ReportedDelivery
{
    public int FromId { get; set; }
    public int ToId { get; set; }
    public int Seconds { get; set; }
    public Goods Goods { get; set; }
}
