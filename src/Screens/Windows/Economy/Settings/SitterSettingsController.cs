using DODezade.Utilities;

namespace DODezade.Scripts.UIComponents.Windows.Settings;

/// <summary>Whose sitters are shown.</summary>
public class SitterSettingsController : VDMViewModel
{
    public enum Tab
    {
        /// <summary>Players who may play for this one.</summary>
        YourSitters = 0,

        /// <summary>Players whom this one plays for.</summary>
        SittingFor = 1,
    }

    [ObservableValue]
    public Tab tab
    {
        get;
        private set
        {
            if (Set(ref field, value))
                NotifyObservers(nameof(chosenTab));
        }
    }

    /// <summary>For the control that chooses.</summary>
    [ObservableValue] public int chosenTab { get => (int)tab; set => SetTab((Tab)value); }

    [UICallable]
    public void SetTab(Tab chosen) => tab = chosen;

    // Looking at the other page keeps what was changed, closing the window doesn't.
    protected override void OnDisabled()
    {
        base.OnDisabled();
        foreach (var sitters in Node.GetInChildren<YourSittersSettingsController>(includeInactive: true))
            sitters.ForgetChanges();
    }
}
