/*
 * Decodes the message after each server answer, so that messageDecoded follows the latest text.
 */
namespace DODezade.Generated.GraphQL;

public partial class ReportInformationItem
{
    [ObservableValue] public string messageDecoded { get; set => Set(ref field, value); } = "";

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        messageDecoded = message.DecodeBrowserHtmlString();
    }
}
