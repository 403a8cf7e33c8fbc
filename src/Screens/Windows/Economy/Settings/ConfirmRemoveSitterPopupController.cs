using DODezade.Enums;
using DODezade.Generated.GraphQL;
using DODezade.Interfaces.Services;
using DODezade.Services;
using DODezade.UIComponents.Windows;
using RADadedudev;
using Velmora.Engine;

namespace DODezade.Scripts.UIComponents.Windows.Settings;

/// <summary>Asks before one player stops looking after the account of another.</summary>
public class ConfirmRemoveSitterPopupController : DetailWindowController
{
    private Func<Promise>? confirmDeleteCallback;

    [ObservableValue] public Player? player { get; private set => Set(ref field, value); }

    public static void Ask(DetailWindows window, Sitter sitter, Func<Promise> whenConfirmed) => StageServiceProvider.Get<ISharedUIService>().DetailWindowsShowController
        ?.ShowPopup<ConfirmRemoveSitterPopupController>(window, popup => popup.Setup(sitter, whenConfirmed));

    public void Setup(Sitter sitter, Func<Promise> confirmCallback) => (player, confirmDeleteCallback) = (sitter.player, confirmCallback);

    [UICallable]
    public void Remove()
    {
        confirmDeleteCallback?.Invoke().Done();
        Hide();
    }
}
