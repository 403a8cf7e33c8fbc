namespace Velmora.LocalWorld.Simulation.Reports;

/// <summary>What somebody reads about something that has happened.</summary>
public sealed class Report
{
    public int Id { get; set; }
    public int OwnerId { get; set; }
    public long Time { get; set; }
    public ReportKind Kind { get; set; }

    /// <summary>The number of its picture, which also tells how it went.</summary>
    public int Icon { get; set; }

    public ReportStatus Status { get; set; }
    public string Title { get; set; } = "";

    /// <summary>Lets others read it who have this too.</summary>
    public string Key { get; set; } = "";

    public ReportedBattle? Battle { get; set; }
    public ReportedDelivery? Delivery { get; set; }
    public ReportedAdventure? Adventure { get; set; }

    /// <summary>The village that sent them, and the cell that it is about.</summary>
    public int VillageId { get; set; }

    public int CellId { get; set; }
}

/// <summary>The kinds by the names that the wire knows them by, without their last word.</summary>
public enum ReportKind
{
    Attack,
    Raid,
    AttackSupport,
    Scouting,
    TraderArrived,
    Reinforcement,
    AnimalsInCage,
    Adventure,
    Settling,
    SettlingFailed,
    Greeting,
}

public enum ReportStatus
{
    Unread,
    Read,
    Archived,

    /// <summary>Its owner has thrown it away. His raid lists still know it, and so do others who can read it.</summary>
    Discarded,
}
