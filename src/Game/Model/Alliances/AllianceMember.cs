/*
 * Decodes a member's position as a single line of text whenever server data arrives.
 */
namespace DODezade.Generated.GraphQL;

public partial class AllianceMember
{
    [ObservableValue] public string positionDecoded { get; set => Set(ref field, value); } = "";

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        positionDecoded = position.DecodeBrowserLine();
    }
}
