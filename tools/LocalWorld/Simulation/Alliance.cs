/*
 * Holds an alliance's saved state and the few rules that go with it: entries for members made on
 * demand, rights, and a limited list of news. Check relies on MemberOf, so asking about a right
 * can add an entry.
 */
namespace Velmora.LocalWorld.Simulation;

public sealed class Alliance
{
    private const int MostEvents = 200;

    public int Id { get; set; }
    public string Name { get; set; } = "";
    public string Tag { get; set; } = "";
    public int LeaderId { get; set; }

    /// <summary>Two columns that everybody reads, and two for members only.</summary>
    public string[] Texts { get; set; } = ["", "", "", ""];

    public Banner? Banner { get; set; }
    public List<AllianceMember> Members { get; set; } = [];
    public List<Invitation> Invitations { get; set; } = [];
    public List<Medal> Medals { get; set; } = [];
    public List<AllianceEvent> Events { get; set; } = [];

    /// <summary>Resources for each bonus.</summary>
    public long[] Donated { get; set; } = new long[4];

    /// <summary>What is known of a member; those of the first day have no entry yet.</summary>
    public AllianceMember MemberOf(Player player)
    {
        if (Members.Find(member => member.PlayerId == player.Id) is { } known)
            return known;

        // The entry is stored, not just returned: don't call this while looping over Members. A
        // leader gets all rights here, anybody else none.
        var member = new AllianceMember { PlayerId = player.Id };
        if (player.Id == LeaderId)
            (member.Rights, member.Position) = (AllianceRights.All, "Leader");
        Members.Add(member);
        return member;
    }

    public void Check(Player player, AllianceRights right)
    {
        // Membership is tested first, so a stranger gets no entry.
        if (player.AllianceId != Id || !MemberOf(player).Rights.HasFlag(right))
            throw new RefusedException("Your alliance has not given you the right to do this.");
    }

    public void Tell(AllianceEvent happened)
    {
        // The newest comes first. One goes in at a time, so removing the one at index 200 is
        // enough.
        Events.Insert(0, happened);
        if (Events.Count > MostEvents)
            Events.RemoveAt(MostEvents);
    }
}
