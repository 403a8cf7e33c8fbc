using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Reports;

/// <summary>A battle, a look at somebody's village, or the arrival of helpers, as it was.</summary>
public sealed class ReportedBattle
{
    public ReportedSide Attacker { get; set; } = new();
    public ReportedSide Defender { get; set; } = new();
    public List<ReportedTroop> Helpers { get; set; } = [];
    public Goods Loot { get; set; }
    public int CarryMax { get; set; }

    /// <summary>What scouts have seen; for helpers, how long they were on their way.</summary>
    public Goods? Seen { get; set; }

    public int? Cellar { get; set; }
    public List<Requirement>? Houses { get; set; }
    public int Seconds { get; set; }
}

public sealed class ReportedSide
{
    public int CellId { get; set; }

    /// <summary>Nobody in the wild.</summary>
    public int? PlayerId { get; set; }

    public string PlayerName { get; set; } = "";
    public ReportedTroop Troop { get; set; } = new();
    public List<string> Notes { get; set; } = [];
    public int Strength { get; set; }
    public int Supply { get; set; }
    public int SupplyLost { get; set; }
    public int ResourcesLost { get; set; }
}

/// <summary>Troops of one tribe and what became of them; without numbers when the reader is not to know them.</summary>
public sealed class ReportedTroop
{
    public int Tribe { get; set; }
    public int[]? Units { get; set; }
    public int[]? Dead { get; set; }
    public int[]? Trapped { get; set; }
    public int[]? Wounded { get; set; }
}
