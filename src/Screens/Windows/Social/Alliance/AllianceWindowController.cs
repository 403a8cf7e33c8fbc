using DODezade.Generated.GraphQL;
using RADadedudev;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>The window of the player's own alliance.</summary>
public sealed class AllianceWindowController : DetailWindowController
{
    [ObservableValue] public OwnAlliance? alliance { get; private set => Set(ref field, value); }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        alliance = OwnPlayer.Get().alliance is { } own ? OwnAlliance.Get(own.id) : null;
    }
}
