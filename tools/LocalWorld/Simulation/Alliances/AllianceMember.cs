namespace Velmora.LocalWorld.Simulation.Alliances;

public sealed class AllianceMember
{
    public int PlayerId { get; set; }
    public string Position { get; set; } = "";
    public AllianceRights Rights { get; set; }
    public MemberRole Role { get; set; }
    public long JoinedAt { get; set; }

    /// <summary>The banner that he would like.</summary>
    public Banner? Banner { get; set; }

    /// <summary>Resources for each bonus, in all and this week.</summary>
    public int[] Given { get; set; } = new int[4];

    public int[] GivenThisWeek { get; set; } = new int[4];
}

public enum MemberRole
{
    None,
    Defender,
    Attacker,
}
