/*
 * Restores the open state from the preferences on creation, stores it again at each toggle, and
 * gives the view the shared overview of movements, which refreshes itself.
 */
using DODezade.Utilities;

namespace DODezade.MainUI;

/// <summary>The box of movements. Whether it is open is remembered.</summary>
public class TroopsMovementMainUI : VDMViewModel
{
    public const string KeepOverviewOpenPrefKey = "KeepTroopsMovementOverviewOpen";

    [ObservableValue] public bool isExpanded { get; private set => Set(ref field, value); }

    [ObservableValue] public TroopsMovementOverview? troopsMovementOverview { get; private set => Set(ref field, value); }

    [UICallable]
    public void ToggleExpanded()
    {
        isExpanded = !isExpanded;
        Preferences.Plain.SetInt(KeepOverviewOpenPrefKey, isExpanded ? 1 : 0);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // A stored number above 0 opens the box; ToggleExpanded writes 1 for open and 0 for
        // closed.
        isExpanded = Preferences.Plain.GetInt(KeepOverviewOpenPrefKey) > 0;
        troopsMovementOverview = TroopsMovementOverview.Get();
    }
}
