namespace Velmora.LocalWorld.Simulation.Reports;

/// <summary>Something that people in the region talk about.</summary>
public sealed class Happening
{
    public int Id { get; set; }
    public long Time { get; set; }
    public HappeningKind Kind { get; set; }
    public int CellId { get; set; }
    public int ActiveId { get; set; }
    public int? PassiveId { get; set; }
    public int? VillageId { get; set; }
    public int? AllianceId { get; set; }
    public string? OldName { get; set; }
    public string? NewName { get; set; }
}

/// <summary>The numbers choose the sentence that clients show.</summary>
public enum HappeningKind
{
    Attacked = 1,
    Conquered,
    Founded,
    Joined,
    Left,
    Renamed,
    TookOasis,
}
