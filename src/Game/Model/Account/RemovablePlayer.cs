using DODezade.RADadedudevExtensions.TextFilters;

namespace DODezade.Generated.GraphQL;

public partial class RemovablePlayer
{
    [ObservableValue] public string? inlineableName { get; set => Set(ref field, value); }

    /// <summary>The name on its way into a text: a link as long as there is somebody to lead to.</summary>
    public string GetInlineableName() => TextFilterInlinedLinks.GetInlineableName(player, name.DecodeBrowserName());

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        inlineableName = GetInlineableName();
    }
}
