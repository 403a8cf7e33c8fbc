/*
 * Keeps decoded copies of two browser-encoded server texts for observers; AfterServerDataCallback
 * refills both after the base class has run, and they are empty until then.
 */
namespace DODezade.Generated.GraphQL;

public partial class InventoryItemAttributes
{
    [ObservableValue] public string effectDescriptionDecoded { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string descriptionDetailsDecoded { get; private set => Set(ref field, value); } = "";

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        effectDescriptionDecoded = effectDescription.DecodeBrowserHtmlString();
        descriptionDetailsDecoded = descriptionDetails.DecodeBrowserHtmlString();
    }
}
