/*
 * Turns a proposal's type into an enum: "kick" gives Kick, anything else, null included, gives
 * Invite.
 */
namespace DODezade.Generated.GraphQL;

public partial class OwnAllianceDiplomacyUnionProposal
{
    [ObservableValue] public Type typeEnum { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        typeEnum = type == "kick" ? Type.Kick : Type.Invite;
    }
}
