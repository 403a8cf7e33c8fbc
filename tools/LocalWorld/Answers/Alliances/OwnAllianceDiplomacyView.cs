/*
 * Presents one alliance's treaties and its union to the client. The relations are copied into a
 * list once, when the view is built, and the three relation lists filter that copy, while the
 * union and the invitations are asked of Diplomacy at each read. Proposals have one shape, whether
 * they come from the alliance's own union or from one that invites it.
 */
using System.Globalization;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>What the player's alliance is to others, and what is on offer.</summary>
internal sealed class OwnAllianceDiplomacyView(Viewer viewer, Alliance alliance)
{
    private readonly List<Relation> relations = [.. viewer.World.Diplomacy.Of(alliance)];

    /// <summary>
    /// An offer is a relation not yet accepted. FromId tells who made it, so the same relation is
    /// an own offer to one side and an incoming one to the other.
    /// </summary>
    public IEnumerable<OwnAllianceDiplomacyRelationView> ownOffers => View(relations.Where(relation => !relation.IsAccepted && relation.FromId == alliance.Id));
    public IEnumerable<OwnAllianceDiplomacyRelationView> incomingOffers => View(relations.Where(relation => !relation.IsAccepted && relation.ToId == alliance.Id));
    public IEnumerable<OwnAllianceDiplomacyRelationView> existingRelations => View(relations.Where(relation => relation.IsAccepted));
    public IEnumerable<OwnAllianceDiplomacyUnionProposalView> invitationsToUnion =>
        viewer.World.Diplomacy.InvitationsOf(alliance).Select(invitation => new OwnAllianceDiplomacyUnionProposalView(viewer, invitation.Union, invitation.Proposal));

    /// <summary>
    /// Null as long as the alliance belongs to no union.
    /// </summary>
    public OwnAllianceDiplomacyUnionView? union => viewer.World.Diplomacy.UnionOf(alliance) is { } own ? new OwnAllianceDiplomacyUnionView(viewer, own) : null;

    private IEnumerable<OwnAllianceDiplomacyRelationView> View(IEnumerable<Relation> some) =>
        some.Select(relation => new OwnAllianceDiplomacyRelationView(viewer, relation));
}

internal sealed class OwnAllianceDiplomacyUnionView(Viewer viewer, Union union)
{
    public string id => union.Id.ToString(CultureInfo.InvariantCulture);
    public IEnumerable<AllianceView> members => union.Members.Select(member => AllianceViews.Of(viewer, member));
    public IEnumerable<OwnAllianceDiplomacyUnionProposalView> inviteProposals => Of(isKick: false);
    public IEnumerable<OwnAllianceDiplomacyUnionProposalView> kickOutProposals => Of(isKick: true);

    /// <summary>
    /// The union keeps both kinds of proposal in one list; IsKick splits it, so each proposal lands
    /// in exactly one of the two lists above.
    /// </summary>
    private IEnumerable<OwnAllianceDiplomacyUnionProposalView> Of(bool isKick) =>
        union.Proposals.Where(proposal => proposal.IsKick == isKick).Select(proposal => new OwnAllianceDiplomacyUnionProposalView(viewer, union, proposal));
}

internal sealed class OwnAllianceDiplomacyUnionProposalView(Viewer viewer, Union union, UnionProposal proposal)
{
    public string type => proposal.IsKick ? "kick" : "invite";
    public string unionId => union.Id.ToString(CultureInfo.InvariantCulture);
    public AllianceView initiator => AllianceViews.Of(viewer, proposal.InitiatorId);
    public AllianceView subject => AllianceViews.Of(viewer, proposal.SubjectId);
    public IEnumerable<AllianceView> approvedBy => proposal.ApprovedBy.Select(member => AllianceViews.Of(viewer, member));
}
