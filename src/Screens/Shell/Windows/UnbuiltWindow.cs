using DODezade.UIComponents.Windows;

namespace Velmora.Screens.Shell;

/// <summary>Stands in for a window that has no view yet.</summary>
public sealed class UnbuiltWindow : DetailWindowController
{
    [ObservableValue] public string name => WindowID == 0 ? "" : WindowID.ToString();

    [ObservableValue] public string number => WindowID.ToString("D");

    protected override void OnEnabled()
    {
        base.OnEnabled();
        NotifyObservers(nameof(name));
        NotifyObservers(nameof(number));
    }
}
