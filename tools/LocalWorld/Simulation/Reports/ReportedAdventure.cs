using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Reports;

/// <summary>What a hero has lived through, and what he brought.</summary>
public sealed class ReportedAdventure
{
    public int Difficulty { get; set; }
    public bool IsSuccess { get; set; }
    public int Experience { get; set; }
    public int Injury { get; set; }
    public int Silver { get; set; }
    public Goods? Goods { get; set; }

    /// <summary>A kind of thing; 0 for none.</summary>
    public int Item { get; set; }

    public int Unit { get; set; }

    /// <summary>Of things or troops.</summary>
    public int Amount { get; set; }
}
