/*
 * Turns a member's online status into an enum and decodes the position. The cast doesn't check the
 * number, so an unknown one becomes an unnamed value.
 */
namespace DODezade.Generated.GraphQL;

public partial class OwnAllianceMember
{
    [ObservableValue] public OnlineStatus onlineStatusEnum { get; set => Set(ref field, value); }

    [ObservableValue] public string positionDecoded { get; set => Set(ref field, value); } = "";

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        onlineStatusEnum = (OnlineStatus)onlineStatus;
        positionDecoded = position.DecodeBrowserLine();
    }
}
