/*
 * Decodes a medal's name and description after each answer, each with its own decoder, so that
 * observers get text ready to show.
 */
namespace DODezade.Generated.GraphQL;

public partial class MedalLifetime
{
    [ObservableValue] public string nameDecoded { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string descDecoded { get; private set => Set(ref field, value); } = "";

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        (nameDecoded, descDecoded) = (name.DecodeBrowserLine(), desc.DecodeBrowserHtmlString());
    }
}
