/*
 * Sorts the diplomacy of the player's alliance into the lists and counts of two pages. OnEnabled
 * fetches the alliance and observes it, and each change runs SplitConfederacyFromOtherOffers,
 * which works everything out again from the alliance alone. Accepting sends a command at once
 * through DiplomacySteps, while cancelling, leaving and kicking first open
 * AllianceDiplomacyDeletePopup with the fitting Setup. Since those commands end by fetching the
 * alliance again, the lists follow through the observer and are not changed by hand.
 */
using DODezade.UIComponents.Popups.Search;
using Velmora.Game.Backend.Rest;
using Velmora.Screens.Social.Alliances;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>What the player's alliance is to others, and what is on offer.</summary>
public sealed class OwnAllianceDiplomacyTabController : DetailWindowTabController
{
    /// <summary>
    /// These numbers are what chosenSubTab gives and takes, so they have to match the row of
    /// choices.
    /// </summary>
    public enum SubTab
    {
        Overview = 1,
        Union = 2,
    }

    [ObservableValue, PollForUpdates(30, (int)OwnAlliance.Query.All)] public OwnAlliance? alliance { get; private set => Set(ref field, value); }

    [ObservableValue] public SubTab subTab { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(chosenSubTab)); } } = SubTab.Overview;

    /// <summary>The same as a number, for a row of choices.</summary>
    [ObservableValue] public int chosenSubTab { get => (int)subTab; set => SetSubTab((SubTab)value); }

    [ObservableValue] public ObservableList<OwnAllianceDiplomacyRelation> napAndWarOffers { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public ObservableList<OwnAllianceDiplomacyRelation> confederacyOffers { get; private set => Set(ref field, value); } = [];

    /// <summary>What others have proposed and nobody has answered yet; together they stand on the tab.</summary>
    [ObservableValue] public int waitingRelations { get; private set => Set(ref field, value); }

    [ObservableValue] public int waitingUnions { get; private set => Set(ref field, value); }

    /// <summary>Members of the union, and those who are to become some.</summary>
    [ObservableValue] public int confederacyMembers { get; private set => Set(ref field, value); }

    /// <summary>All whom the second page lists below its heading.</summary>
    [ObservableValue] public int unionSize { get; private set => Set(ref field, value); }

    /// <summary>Relations that the first page lists.</summary>
    [ObservableValue] public int pacts { get; private set => Set(ref field, value); }

    /// <summary>In a union with the player's alliance, but not among the members.</summary>
    [ObservableValue] public ObservableList<OwnAllianceDiplomacyRelation> otherUnions { get; } = [];

    [UICallable]
    public void SetSubTab(SubTab subTab)
    {
        this.subTab = subTab;
        // FilterForSubTab answers differently once the page has changed, so what was filtered with
        // it has to be rendered again.
        Repeat.ReRenderAllUnder(Node);
    }

    /// <summary>
    /// True when page and relation agree: on Overview a union gives false == true and is left out,
    /// while a war gives false == false and stays.
    /// </summary>
    [UICallable]
    public bool FilterForSubTab(OwnAllianceDiplomacyRelation relation) =>
        (subTab == SubTab.Union) == (relation.typeEnum == OwnAllianceDiplomacyRelation.Type.Union);

    /// <summary>
    /// While no alliance is loaded, nobody is filtered out.
    /// </summary>
    [UICallable]
    public bool FilterOutOwnAlliance(Alliance other) => other.id != alliance?.id;

    [UICallable]
    public Promise AcceptDiplomacy(OwnAllianceDiplomacyRelation relation) =>
        DiplomacySteps.Take(DiplomacySteps.Api.DiplomacyAcceptOffer(new(relation.otherAlliance!.id)), "alliance_diplomacy_accepted");

    [UICallable]
    public Promise AcceptProposal(OwnAllianceDiplomacyUnionProposal proposal)
    {
        var (api, subject) = (DiplomacySteps.Api, proposal.subject!.id);
        // A kick is approved in two steps. Otherwise the subject decides: if it is the own
        // alliance, this is an invitation, accepted by the id of the union; if it is another one,
        // its joining is approved by the id of that alliance.
        return proposal.typeEnum == OwnAllianceDiplomacyUnionProposal.Type.Kick
            ? DiplomacySteps.Take(
                TwoStepCommand.Send(api.ApproveKickRequestPrepare(new(subject)), nonce => api.ApproveKickRequestConfirm(nonce, new(subject))), "alliance_diplomacy_accepted")
            : subject == alliance?.id
                ? DiplomacySteps.Take(api.DiplomacyAcceptProposal(new(proposal.unionId!)), "alliance_diplomacy_accepted")
                : DiplomacySteps.Take(api.DiplomacyApproveProposal(new(subject)), "alliance_diplomacy_proposal_approved");
    }

    [UICallable]
    public void CancelDiplomacy(OwnAllianceDiplomacyRelation relation) => Ask(popup => popup.Setup(relation));

    [UICallable]
    public void CancelProposal(OwnAllianceDiplomacyUnionProposal proposal) => Ask(popup => popup.Setup(proposal));

    [UICallable]
    public void LeaveUnion() => Ask(popup => popup.Setup(alliance?.diplomacy?.union));

    [UICallable]
    public void StartKickVote(Alliance member) => Ask(popup => popup.Setup(member));

    /// <summary>Whoever is in no union yet has nobody to vote with: his offer goes out at once.</summary>
    [UICallable]
    public void AddUnionRequest() => Opener.ShowPopup<AllianceSearchPopupController>(DetailWindows.AllianceSearchPopup, search => search.SetupForOthers(picked =>
    {
        // The popup is opened even when nobody needs to be asked, because its Setup stores the
        // alliance that Confirm sends.
        var popup = Opener.ShowPopup<AllianceUnionAddPopup>(DetailWindows.AllianceUnionAddPopup, popup => popup.Setup(picked));
        if (alliance?.diplomacy?.union is null)
            popup?.Confirm().Done();
    }));

    protected override void OnEnabled()
    {
        base.OnEnabled();
        (napAndWarOffers, confederacyOffers) = ([], []);
        SetSubTab(SubTab.Overview);
        // The alliance of the last time is let go before a new one is observed, and also when the
        // player has none any more.
        StopObserving(alliance);
        if (OwnPlayer.Get().alliance is null)
            return;
        alliance = DiplomacySteps.FreshAlliance;
        // Called at once if the alliance is already filled, so the lists need not wait for the
        // next change.
        ObserveWhole(alliance, SplitConfederacyFromOtherOffers, deepObserve: true, instantlyCallWhenFilled: true);
    }

    private static void Ask(Action<AllianceDiplomacyDeletePopup> setup) => Opener.ShowPopup(DetailWindows.AllianceDiplomacyDeletePopup, setup);

    private void SplitConfederacyFromOtherOffers()
    {
        var diplomacy = alliance?.diplomacy;
        // Both directions are listed together, but the waiting counts below take the incoming
        // offers alone.
        var offers = (diplomacy?.incomingOffers ?? []).Concat(diplomacy?.ownOffers ?? []).ToList();
        napAndWarOffers.SyncWith(offers, static offer => !IsForUnion(offer));
        confederacyOffers.SyncWith(offers, IsForUnion);
        var waiting = diplomacy?.incomingOffers ?? [];
        waitingRelations = waiting.Count(static offer => !IsForUnion(offer));
        // With 5 incoming offers, 3 of them for pacts or wars, and 1 invitation, waitingRelations
        // is 3 and waitingUnions is 5 - 3 + 1 = 3.
        waitingUnions = waiting.Count - waitingRelations + (diplomacy?.invitationsToUnion?.Count ?? 0);
        var unions = (diplomacy?.existingRelations ?? []).Where(static relation => relation.typeEnum == OwnAllianceDiplomacyRelation.Type.Union).ToList();
        pacts = (diplomacy?.existingRelations?.Count ?? 0) - unions.Count;
        // Without a union or its members the test yields null, which is not true, so all union
        // relations are kept.
        otherUnions.SyncWith(unions, relation => diplomacy?.union?.members?.Exists(member => member.id == relation.otherAlliance?.id) != true);
        confederacyMembers = (diplomacy?.union?.inviteProposals?.Count ?? 0) + (diplomacy?.union?.members?.Count ?? 0);
        // With 2 invited, 4 members and 1 other union, confederacyMembers is 6 and this is 7. It
        // has to come after otherUnions is synced.
        unionSize = confederacyMembers + otherUnions.Count;
    }

    private static bool IsForUnion(OwnAllianceDiplomacyRelation offer) =>
        offer.typeEnum is OwnAllianceDiplomacyRelation.Type.Confederacy or OwnAllianceDiplomacyRelation.Type.Union;
}
