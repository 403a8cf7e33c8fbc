using RADadedudev;

namespace DODezade.Generated.GraphQL;

/// <summary>Members of a union vote on whom to let in and whom to put out.</summary>
public partial class OwnAllianceDiplomacyUnionProposal
{
    [ObservableValue] public Type typeEnum { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        typeEnum = type == "kick" ? Type.Kick : Type.Invite;
    }
}
