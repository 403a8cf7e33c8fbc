/*
 * Keeps a decoded copy of the wonder's name, renewed with each answer and empty before the first.
 */
namespace DODezade.Generated.GraphQL;

public partial class WonderOfWorldStatEntry
{
    [ObservableValue] public string wwNameDecoded { get; private set => Set(ref field, value); } = "";

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        wwNameDecoded = wwName.DecodeBrowserName();
    }
}
