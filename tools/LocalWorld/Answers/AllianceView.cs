using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>An alliance as everybody sees it.</summary>
internal class AllianceView(Viewer viewer, Alliance alliance)
{
    public int id => alliance.Id;
    public string name => Wire.Encode(alliance.Name);
    public string tag => Wire.Encode(alliance.Tag);
    public int rank => 1 + viewer.World.State.Alliances.Count(other => viewer.World.PeopleOf(other) > points);
    public int points => viewer.World.PeopleOf(alliance);
    public int membersCount => viewer.World.MembersOf(alliance).Count();
    public IEnumerable<AllianceMemberView> members => viewer.World.MembersOf(alliance).Select(player => new AllianceMemberView(viewer, alliance, player));
}

/// <summary>The player's own alliance.</summary>
internal sealed class OwnAllianceView(Viewer viewer, Alliance alliance) : AllianceView(viewer, alliance);

internal sealed class AllianceMemberView(Viewer viewer, Alliance alliance, Player member)
{
    public PlayerView player => new(viewer, member);
    public string position => member.Id == alliance.LeaderId ? "Leader" : "";
}
