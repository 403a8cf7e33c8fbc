/*
 * Passes a tester's wish for quick changes, for day or for night on to the controller of day and
 * night, then tells him with a toast and hides the popup.
 */
using DODezade.Interfaces;
using DODezade.UIComponents.Windows;
using DODezade.VillageView;

namespace DODezade.Scripts.UIComponents.Popups.Debug;

/// <summary>Lets day and night change in seconds, or chooses one of them.</summary>
public class DebugDayAndNightCyclePopupController : DetailWindowController
{
    private const double Delay = 1;

    [ObservableValue] public bool debugDayAndNight { get; private set => Set(ref field, value); }

    [UICallable]
    public void ToggleDebugDayAndNight()
    {
        debugDayAndNight = !debugDayAndNight;
        // Without such a controller nothing is switched, but the flag and the toast change all the
        // same.
        GetInstanceOf<DayNightController>()?.SetDayNightDebugMode(debugDayAndNight);
        Say($"Set debug mode for day and night to {debugDayAndNight}.");
    }

    [UICallable]
    public void ForceDay() => Force(isNight: false, "day");

    [UICallable]
    public void ForceNight() => Force(isNight: true, "night");

    private void Force(bool isNight, string name)
    {
        // Forcing counts as debug mode, so the next toggle switches it off.
        debugDayAndNight = true;
        // The controller is looked up only when the delay is over, so it is the one that exists
        // then.
        RepeatedCallHelper.CallDelayed(() => GetInstanceOf<DayNightController>()?.ForceDayNightMode(isNight), Delay, Node);
        Say($"Forcing to {name} in {Delay} seconds.");
    }

    private void Say(string text)
    {
        Toasts.Show(text, ToastMessageType.Warning);
        Hide();
    }
}
