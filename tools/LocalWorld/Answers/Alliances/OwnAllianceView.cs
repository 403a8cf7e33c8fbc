/*
 * Adds to the public alliance view what members see, from rights and internal texts to events and
 * battle reports. OwnAllianceView inherits the viewer and the alliance from AllianceView and
 * overrides ViewOf, so that members come out in a fuller shape. Events and reports go through
 * Page.After, with the entry's id as the cursor. The embassy views serve a player who looks for an
 * alliance, through invitations addressed to him and alliances near his village.
 */
using System.Globalization;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>The player's own alliance, with what only members know.</summary>
internal sealed class OwnAllianceView(Viewer viewer, Alliance alliance) : AllianceView(viewer, alliance)
{
    private const int SmallAttack = 20;

    /// <summary>
    /// The viewer has to belong to this alliance, as his rights and join date come from this entry.
    /// </summary>
    private AllianceMember Own => Alliance.MemberOf(Viewer.Player);

    public AllianceMemberPermissionsView myPermissions => new(Own.Rights);
    public string internalInfo1 => Wire.Encode(Sentences.Translate(Alliance.Texts[2]));
    public string internalInfo2 => Wire.Encode(Sentences.Translate(Alliance.Texts[3]));
    public long canLeaveAllianceAt => Viewer.World.Leagues.FreeFrom(Viewer.Player, Alliance);
    public long joinAt => Own.JoinedAt;
    public IEnumerable<AllianceInvitationView> sentInvitations => Alliance.Invitations.Select(invitation => new AllianceInvitationView(Viewer, Alliance, invitation));
    public OwnAllianceDiplomacyView diplomacy => new(Viewer, Alliance);
    public OwnAllianceBonusesView bonuses => new(Viewer, Alliance);
    public OwnAllianceStatisticsView statistics => new(Viewer.World, Alliance);
    /// <summary>
    /// Without a union the list is empty; otherwise the alliance itself is left out of the members.
    /// </summary>
    public IEnumerable<AllianceView> inConfederacyWith => (Viewer.World.Diplomacy.UnionOf(Alliance)?.Members ?? [])
        .Where(member => member != Alliance.Id).Select(member => AllianceViews.Of(Viewer, member));

    public object events(int first, string? after) =>
        Page.After(Alliance.Events, first, after, happened => happened.Id, happened => new AllianceEventView(Viewer, happened));

    /// <summary>
    /// The filters run before the paging, so a page is cut from matching reports only. Without a
    /// filter the type is null and small attacks stay in.
    /// </summary>
    public object reports(int first, string? after, AllianceReportsFilter? filter) => Page.After(
        Battles().Where(report => new ReportsFilter(filter?.type).Fits(report) && !(filter?.hideAttacks == true && IsSmallAttack(report))),
        first, after, report => report.Id, report => new AllianceReportView(Viewer, report));

    protected override object ViewOf(Player member) => new OwnAllianceMemberView(Viewer, Alliance.MemberOf(member), member);

    /// <summary>Where several members have fought, one of them tells of it: the player, if he was there.</summary>
    private IEnumerable<Report> Battles()
    {
        // Owners are matched by their present alliance, so a report follows its owner when he
        // moves to another one.
        var all = Viewer.World.State.Reports.Where(report => Viewer.World.FindPlayer(report.OwnerId)?.AllianceId == id && report.Battle is not null).ToList();
        var witnesses = all.ToLookup(static report => (report.Time, report.Title), static report => report.OwnerId);
        // Reports with equal time and title count as one battle. Descending order puts true, the
        // viewer, first, and the sort is stable: among owners 5, 8 and 3, viewer 8 keeps the
        // report of 8, while viewer 9 gets that of 5.
        return all.Where(report => witnesses[(report.Time, report.Title)].OrderByDescending(owner => owner == Viewer.Player.Id).First() == report.OwnerId);
    }

    /// <summary>
    /// An attacker's Supply of 19 is small and 20 is not; reports of kinds not named here are never
    /// hidden as small.
    /// </summary>
    private static bool IsSmallAttack(Report report) =>
        report is { Kind: ReportKind.Attack or ReportKind.Raid or ReportKind.AttackSupport, Battle.Attacker.Supply: < SmallAttack };
}

internal sealed class OwnAllianceMemberView(Viewer viewer, AllianceMember member, Player who)
{
    private const int Online = 1;
    private const int Today = 2;
    /// <summary>
    /// Indexed by the number of the member's role, so the order must follow the enum's values.
    /// </summary>
    private static readonly string[] Roles = ["NONE", "DEFENDER", "ATTACKER"];

    public PlayerView player => new(viewer, who);
    public string position => Wire.Encode(Sentences.Translate(member.Position));
    /// <summary>
    /// The status of others is worked out, not measured: id 5 gives 2 + min(2, age), so 2 in a
    /// world of age 0 and 4 from age 2 on.
    /// </summary>
    public int onlineStatus => who == viewer.Player ? Online : Today + Math.Min(who.Id % 3, viewer.World.Age);
    public string specialization => Roles[(int)member.Role];
    public long joinAt => member.JoinedAt;
    public AllianceMemberPermissionsView permissions => new(member.Rights);
}

internal sealed class AllianceMemberPermissionsView(AllianceRights rights)
{
    public bool assignToPosition => rights.HasFlag(AllianceRights.Assign);
    public bool kickPlayer => rights.HasFlag(AllianceRights.Kick);
    public bool changeAlliance => rights.HasFlag(AllianceRights.Describe);
    public bool diplomacy => rights.HasFlag(AllianceRights.Diplomacy);
    public bool IGM => rights.HasFlag(AllianceRights.Message);
    public bool inviteToAlliance => rights.HasFlag(AllianceRights.Invite);
    public bool manageForums => rights.HasFlag(AllianceRights.Forum);
    public bool manageMap => rights.HasFlag(AllianceRights.Map);
    public bool manageSpecialization => rights.HasFlag(AllianceRights.Specialise);
}

internal sealed class AllianceInvitationView(Viewer viewer, Alliance host, Invitation invitation)
{
    public string objectId => invitation.Id.ToString(CultureInfo.InvariantCulture);
    public AllianceView alliance => new(viewer, host);
    /// <summary>
    /// The invited player must still be found in the world, whereas a missing inviter gives null
    /// below.
    /// </summary>
    public PlayerView invitee => new(viewer, viewer.World.FindPlayer(invitation.PlayerId)!);
    public PlayerView? invitedBy => viewer.World.FindPlayer(invitation.ById ?? 0) is { } by ? new PlayerView(viewer, by) : null;
}

internal sealed class AllianceEventView(Viewer viewer, AllianceEvent happened)
{
    public string objectId => happened.Id.ToString(CultureInfo.InvariantCulture);
    public long time => happened.Time;
    public int type => happened.Kind;
    public RemovablePlayerView? player1 => happened.Player1 is { } id ? new RemovablePlayerView(viewer, id) : null;
    public RemovablePlayerView? player2 => happened.Player2 is { } id ? new RemovablePlayerView(viewer, id) : null;
    public AllianceView? alliance1 => Find(happened.Alliance1);
    public AllianceView? alliance2 => Find(happened.Alliance2);
    public int? x => happened.X;
    public int? y => happened.Y;
    public int? statPlace => happened.Place;
    public int? statType => happened.List;
    public string? artifactName => happened.Artefact is { } name ? Sentences.Translate(name) : null;

    /// <summary>
    /// Dissolved alliances are searched too, so that older events can still show them. A null id
    /// matches none and gives null.
    /// </summary>
    private AllianceView? Find(int? id) => viewer.World.State.Alliances.Concat(viewer.World.State.Dissolved).FirstOrDefault(alliance => alliance.Id == id) is { } found
        ? new AllianceView(viewer, found)
        : null;
}

/// <summary>Where a player without an alliance looks for one.</summary>
internal sealed class EmbassyView(Viewer viewer, Village village)
{
    private const int Most = 10;
    private readonly GameWorld world = viewer.World;

    /// <summary>
    /// Invitations are kept with the inviting alliance and not with the player, so all alliances
    /// are searched for his id.
    /// </summary>
    public IEnumerable<AllianceInvitationView> invitations => world.State.Alliances.SelectMany(alliance =>
        alliance.Invitations.Where(invitation => invitation.PlayerId == viewer.Player.Id)
            .Select(invitation => new AllianceInvitationView(viewer, alliance, invitation)));

    /// <summary>
    /// Villages are walked from the nearest outwards. OfType drops owners without an alliance and
    /// Distinct keeps the first sight of each, so alliances are ranked by their nearest village.
    /// Take comes last, so it counts alliances and not villages.
    /// </summary>
    public IEnumerable<NearbyAllianceInfoView> nearbyAlliances => world.State.Villages.OrderBy(other => world.Distance(village, other))
        .Select(other => world.AllianceOf(world.Owner(other))).OfType<Alliance>().Distinct().Take(Most).Select(alliance => new NearbyAllianceInfoView(viewer, alliance));
}

internal sealed class NearbyAllianceInfoView(Viewer viewer, Alliance near)
{
    public AllianceView alliance => new(viewer, near);
    public int population => viewer.World.PeopleOf(near);
    public int villages => viewer.World.MembersOf(near).Sum(member => viewer.World.VillagesOf(member).Count());
}
