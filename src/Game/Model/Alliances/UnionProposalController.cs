namespace DODezade.Generated.GraphQL;

/// <summary>What the player's alliance can do about a proposal in its union.</summary>
public class UnionProposalController : InjectableViewModel
{
    [ObservableValue, InjectableValue]
    public OwnAllianceDiplomacyUnionProposal? ownAllianceDiplomacyUnionProposal
    {
        get;
        set
        {
            if (Set(ref field, value))
                OnInjectedValueChanged();
        }
    }

    [ObservableValue] public bool canCancel { get; set => Set(ref field, value); }

    [ObservableValue] public bool canAccept { get; set => Set(ref field, value); }

    public override void OnInjectedValueChanged()
    {
        var own = OwnPlayer.Get().alliance;
        canAccept = own is not null && MayApproveProposal(own.id);
        canCancel = canAccept || (own is not null && own.id == ownAllianceDiplomacyUnionProposal?.initiator?.id);
    }

    /// <summary>Whoever made the proposal or is its subject has no vote, and nobody has two.</summary>
    public bool MayApproveProposal(int allianceId) =>
        ownAllianceDiplomacyUnionProposal is { } proposal
        && allianceId != proposal.initiator?.id
        && allianceId != proposal.subject?.id
        && proposal.approvedBy?.Exists(alliance => alliance?.id == allianceId) != true;

    public bool FilterAlreadyApproved(Alliance a) => MayApproveProposal(a.id);
}
