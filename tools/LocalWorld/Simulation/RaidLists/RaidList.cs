/*
 * Plain data of a raid list and its targets; the setters check nothing, as RaidPlanner keeps the
 * rules for names, places and room.
 */
namespace Velmora.LocalWorld.Simulation.RaidLists;

/// <summary>Targets that are raided together from one village.</summary>
public sealed class RaidList
{
    public int Id { get; set; }
    public string Name { get; set; } = "";
    public int VillageId { get; set; }
    /// <summary>
    /// Copied into a target that is added with no troops of its own.
    /// </summary>
    public int[] Units { get; set; } = new int[10];
    public bool IsFolded { get; set; }
    public string SortField { get; set; } = "distance";
    public string SortDirection { get; set; } = "asc";
    public long? StartedAt { get; set; }
    public List<RaidTarget> Targets { get; set; } = [];
}

public sealed class RaidTarget
{
    public int Id { get; set; }
    public int CellId { get; set; }
    public int[] Units { get; set; } = new int[10];
    public bool IsActive { get; set; } = true;
}
