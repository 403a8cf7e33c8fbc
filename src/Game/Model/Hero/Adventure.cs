/*
 * Keeps a decoded copy of an adventure's place, renewed in the callback that follows server data.
 */
namespace DODezade.Generated.GraphQL;

public partial class Adventure
{
    [ObservableValue] public string placeDecoded { get; private set => Set(ref field, value); } = "";

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        placeDecoded = place.DecodeBrowserLine();
    }
}
