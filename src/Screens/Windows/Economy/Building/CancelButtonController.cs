using DODezade.Scripts.UIComponents.Popups.Cancel;
using DODezade.UIComponents.Windows;

namespace Velmora.Screens.Windows;

/// <summary>The cross at an order: it asks first, and says what comes back.</summary>
public sealed class CancelButtonController : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public BuildEvent? order { get; set => SetObject(ref field, value); }

    /// <summary>In place of an order of the builders: a unit under research or improvement.</summary>
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public UnitInDevelopment? study { get; set => SetObject(ref field, value); }

    /// <summary>What happens to the unit.</summary>
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public CancelType type { get; set => Set(ref field, value); }

    [UICallable]
    public void Ask()
    {
        if (order is not null)
            Opener.ShowCancelPopupConstruction(DetailWindows.CancelPopup, order);
        else if (study is not null && type == CancelType.Research)
            Opener.ShowCancelPopupResearch(DetailWindows.CancelPopup, study);
        else if (study is not null)
            Opener.ShowCancelPopupImprovement(DetailWindows.CancelPopup, study);
    }
}
