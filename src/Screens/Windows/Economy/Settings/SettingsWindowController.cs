using DODezade.Scripts.UIComponents.Windows.Settings;
using DODezade.UIComponents.Windows;

namespace Velmora.Screens.Windows;

/// <summary>The settings. What a sitter may do counts only once it is saved, so the button for that stays in sight.</summary>
public sealed class SettingsWindowController : DetailWindowController
{
    [ObservableValue] public YourSittersSettingsController sitters => field ??= Node.GetInChildren<YourSittersSettingsController>(includeInactive: true).First();

    protected override string Written => sitters.sitterSettingsChanged.ToString();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        BeginWriting();
    }
}
