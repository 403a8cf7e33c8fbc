/*
 * Shows an alliance in an answer, with members that are worked out from the world's present state
 * whenever they are read. OwnAllianceView adds the battle reports of its members.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>An alliance as everybody sees it.</summary>
internal class AllianceView(Viewer viewer, Alliance alliance)
{
    protected Viewer Viewer { get; } = viewer;
    protected Alliance Alliance { get; } = alliance;

    public int id => Alliance.Id;
    public string name => Wire.Encode(Alliance.Name);
    public string tag => Wire.Encode(Alliance.Tag);
    /// <summary>
    /// Only alliances with strictly more people count, so equals share a place and the alliance
    /// never counts itself: 50 points among 80, 50 and 30 is place 2.
    /// </summary>
    public int rank => 1 + Viewer.World.State.Alliances.Count(other => Viewer.World.PeopleOf(other) > points);
    public int points => Viewer.World.PeopleOf(Alliance);
    public int membersCount => Viewer.World.MembersOf(Alliance).Count();
    public IEnumerable<AllianceMemberView> members => Viewer.World.MembersOf(Alliance).Select(player => new AllianceMemberView(Viewer, Alliance, player));
}

/// <summary>The player's own alliance.</summary>
internal sealed class OwnAllianceView(Viewer viewer, Alliance alliance) : AllianceView(viewer, alliance)
{
    private const int SmallAttack = 20;
    /// <summary>
    /// A report counts if its owner is now in this alliance and it has a battle. A missing filter
    /// hides nothing. With hideAttacks, an attacker's supply of 19 is left out and 20 stays.
    /// </summary>
    public object reports(int first, string? after, AllianceReportsFilter? filter) => Page.After(
        Viewer.World.State.Reports.Where(report => Viewer.World.FindPlayer(report.OwnerId)?.AllianceId == id && report.Battle is { } battle
            && new ReportsFilter(filter?.type).Fits(report) && !(filter?.hideAttacks == true && battle.Attacker.Supply < SmallAttack)),
        first, after, report => report.Id, report => new AllianceReportView(Viewer, report));
}

internal sealed class AllianceMemberView(Viewer viewer, Alliance alliance, Player member)
{
    public PlayerView player => new(viewer, member);
    public string position => member.Id == alliance.LeaderId ? "Leader" : "";
}
