/*
 * Decodes the details of a ban into observable text each time the server's data has been filled
 * in.
 */
namespace DODezade.Generated.GraphQL;

public partial class ProfileBan
{
    /// <summary>Why, in the server's words.</summary>
    [ObservableValue] public string detailsDecoded { get; set => Set(ref field, value); } = "";

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        detailsDecoded = details.DecodeBrowserHtmlString();
    }
}
