/*
 * Sets nameDecoded from the raw name after the base class has handled new server data.
 */
namespace DODezade.Generated.GraphQL;

public partial class WoW
{
    [ObservableValue] public string nameDecoded { get; private set => Set(ref field, value); } = "";

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        nameDecoded = name.DecodeBrowserName();
    }
}
