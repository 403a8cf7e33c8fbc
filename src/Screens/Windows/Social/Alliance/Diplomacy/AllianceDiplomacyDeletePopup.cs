/*
 * Turns a relation, the union, a union proposal or a member alliance into one question and, on a
 * yes, one server command. Each Setup first clears the last subject, then stores its own and lets
 * Ask set the type and the translated texts. Confirm later switches on that type and reads the
 * stored subject, so a Setup has to come before it. The commands go through DiplomacySteps.Take,
 * which shows a toast on success and fetches the alliance again.
 */
using Velmora.Game.Backend.Rest;
using Velmora.Screens.Social.Alliances;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>Asks before something between alliances ends.</summary>
public sealed class AllianceDiplomacyDeletePopup : DetailWindowController
{
    private const string Withdraw = "Withdraw";
    private const string Decline = "Decline";

    private OwnAlliance? alliance;

    /// <summary>
    /// Ask puts the name of the value into the translation key, so renaming one here loses its
    /// question text.
    /// </summary>
    public enum Type
    {
        RemoveRequest = 1,
        TerminateExisting = 2,
        QuitConfederacy = 3,
        RemoveConfederacyProposal = 4,
        ConfederacyKickVote = 5,
    }

    [ObservableValue] public OwnAllianceDiplomacyRelation? diplomacyRelation { get; private set => Set(ref field, value); }

    [ObservableValue] public OwnAllianceDiplomacyUnion? union { get; private set => Set(ref field, value); }

    [ObservableValue] public OwnAllianceDiplomacyUnionProposal? unionProposal { get; private set => Set(ref field, value); }

    [ObservableValue] public Alliance? otherAlliance { get; private set => Set(ref field, value); }

    [ObservableValue] public Type type { get; private set => Set(ref field, value); }

    [ObservableValue] public string title { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string question { get; private set => Set(ref field, value); } = "";

    /// <summary>
    /// The relation is looked up in the lists of the alliance to learn what ending it means. It has
    /// to be stored before the first test, because IsAmong compares with the stored one. An own
    /// offer gives the keys deleteTitle_Withdraw and deleteText_RemoveRequest, an incoming one
    /// deleteTitle_Decline and deleteText_RemoveRequest_Incoming. An existing relation that is no
    /// war is asked about as a truce, whatever its type.
    /// </summary>
    public void Setup(OwnAllianceDiplomacyRelation relation)
    {
        Clear();
        (diplomacyRelation, otherAlliance) = (relation, relation.otherAlliance);
        var diplomacy = alliance!.diplomacy;
        if (IsAmong(diplomacy?.ownOffers))
            Ask(Type.RemoveRequest, Withdraw);
        else if (IsAmong(diplomacy?.incomingOffers))
            Ask(Type.RemoveRequest, Decline, "_Incoming");
        else if (IsAmong(diplomacy?.existingRelations))
            Ask(Type.TerminateExisting, relation.typeEnum == OwnAllianceDiplomacyRelation.Type.War ? "EndWar" : "EndTruce", relation.typeEnum == OwnAllianceDiplomacyRelation.Type.War ? "_War" : "_Truce");
        else
            // It has ended meanwhile, and the fresh lists are on their way.
            Hide();
    }

    /// <summary>
    /// A missing union still brings up the question, since leaving sends no id of it.
    /// </summary>
    public void Setup(OwnAllianceDiplomacyUnion? ownUnion)
    {
        Clear();
        union = ownUnion;
        Ask(Type.QuitConfederacy, "QuitConfederacy");
    }

    public void Setup(OwnAllianceDiplomacyUnionProposal proposal)
    {
        Clear();
        (unionProposal, otherAlliance) = (proposal, proposal.subject);
        var isKick = proposal.typeEnum == OwnAllianceDiplomacyUnionProposal.Type.Kick;
        // The initiator is tested first, so a proposal of the own alliance is withdrawn, one about
        // the own alliance is declined, and any other is voted against. The three share a type and
        // differ in their texts; Confirm tells them apart again with IsForUs.
        if (proposal.initiator?.id == alliance!.id)
            Ask(Type.RemoveConfederacyProposal, Withdraw, isKick ? "_OurKick" : "_OurInvitation");
        else if (IsForUs(proposal))
            Ask(Type.RemoveConfederacyProposal, Decline, "_Own");
        else
            Ask(Type.RemoveConfederacyProposal, "VoteAgainst", isKick ? "_Kick" : "_Join");
    }

    public void Setup(Alliance member)
    {
        Clear();
        otherAlliance = member;
        Ask(Type.ConfederacyKickVote, "ConfederacyKickVote");
    }

    [UICallable]
    public Promise Confirm()
    {
        // The id is 0 when there is no other alliance, as on leaving the union, where it is not
        // sent.
        var (api, other) = (DiplomacySteps.Api, otherAlliance?.id ?? 0);
        Hide();
        // Declining an invitation to the own alliance needs the id of the union, while withdrawing
        // a proposal and voting against one both revoke by the id of the other alliance. The last
        // case is RemoveRequest: an own offer of a confederacy is revoked as a proposal, and every
        // other offer, own or incoming, is rejected. Leaving and kicking take two steps, a prepare
        // call and then a confirm call.
        return type switch
        {
            Type.QuitConfederacy => DiplomacySteps.Take(TwoStepCommand.Send(api.LeaveUnionPrepare(), api.LeaveUnionConfirm), "alliance_diplomacy_canceled"),
            Type.RemoveConfederacyProposal => DiplomacySteps.Take(
                IsForUs(unionProposal!) ? api.DiplomacyRefuseProposal(new(unionProposal!.unionId!)) : api.DiplomacyRevokeProposal(new(other)), "alliance_diplomacy_declined"),
            Type.ConfederacyKickVote => DiplomacySteps.Take(
                TwoStepCommand.Send(api.KickUnionMemberPrepare(new(other)), nonce => api.KickUnionMemberConfirm(nonce, new(other))), "alliance_diplomacy_kickStarted"),
            Type.TerminateExisting => DiplomacySteps.Take(api.DiplomacyBreakRelation(new(other)), "alliance_diplomacy_canceled"),
            _ => DiplomacySteps.Take(
                IsAmong(alliance?.diplomacy?.ownOffers) && diplomacyRelation!.typeEnum == OwnAllianceDiplomacyRelation.Type.Confederacy
                    ? api.DiplomacyRevokeProposal(new(other))
                    : api.DiplomacyRejectOffer(new(other)),
                "alliance_diplomacy_declined"),
        };
    }

    /// <summary>What was asked about before must never be what is confirmed now.</summary>
    private void Clear()
    {
        (diplomacyRelation, union, unionProposal, otherAlliance) = (null, null, null, null);
        // Fetched anew for each question, as the Setups compare ids with it. The player has to be
        // in an alliance here.
        alliance = DiplomacySteps.FreshAlliance;
    }

    /// <param name="about">What a yes does.</param>
    /// <param name="deed">How the title and the button call it.</param>
    /// <param name="variant">Which question it is, where there are several.</param>
    private void Ask(Type about, string deed, string variant = "")
    {
        type = about;
        title = Translate.DoTranslate($"alliance_diplomacy_deleteTitle_{deed}");
        question = Translate.DoTranslate(
            $"alliance_diplomacy_deleteText_{about}{variant}", new Dictionary<string, string?> { ["allianceName"] = otherAlliance?.nameDecoded });
    }

    /// <summary>
    /// A missing list counts as one without the relation.
    /// </summary>
    private bool IsAmong(IEnumerable<OwnAllianceDiplomacyRelation?>? relations) => relations?.Any(relation => relation?.id == diplomacyRelation?.id) == true;

    private bool IsForUs(OwnAllianceDiplomacyUnionProposal proposal) => proposal.subject?.id == alliance!.id;

    [WindowSample(DetailWindows.AllianceDiplomacyDeletePopup)]
    private static void ShowSample() =>
        OwnAlliance.PromiseGet(OwnPlayer.Get().alliance!.id, forceFetch: false).Then(alliance => Opener.ShowPopup<AllianceDiplomacyDeletePopup>(
            DetailWindows.AllianceDiplomacyDeletePopup, popup => popup.Setup(alliance.diplomacy!.existingRelations![0]!))).Done();
}
