/*
 * Setup must run first: it takes the building to show and the callback that starts the video, and
 * reads whether the popup is already switched off. The two buttons then work on that state, one
 * running the callback and closing, the other flipping the choice.
 */
using DODezade.VillageView;

namespace DODezade.UIComponents.Windows;

/// <summary>Tells before a video what the player gets for watching it.</summary>
public class AdBoostPopupController : DetailWindowController
{
    private Action? watchAdCallback;

    [ObservableValue] public BuildingInfo? selectedBuilding { get; private set => Set(ref field, value); }

    [ObservableValue] public bool doNotShowAgain { get; private set => Set(ref field, value); }

    public void Setup(BuildingInfo buildingInfo, Action? watchCallback)
    {
        ArgumentNullException.ThrowIfNull(buildingInfo);
        (selectedBuilding, watchAdCallback) = (buildingInfo, watchCallback);
        doNotShowAgain = Opener.ShouldShow(DetailWindows.AdBoostPopup) == false;
    }

    [UICallable]
    public void WatchAd()
    {
        // Runs before the popup hides, so an exception here leaves it open; without a callback the
        // button just closes it.
        watchAdCallback?.Invoke();
        Hide();
    }

    [UICallable]
    public void DoNotShowAgain()
    {
        // Saved at each tap, so the choice holds even if no video is watched.
        doNotShowAgain = !doNotShowAgain;
        Opener.SetDoNotShowAgain(DetailWindows.AdBoostPopup, doNotShowAgain);
    }

    [WindowSample(DetailWindows.AdBoostPopup)]
    private static void ShowSample()
    {
        var village = OwnVillage.GetCurrent()!;
        var building = new BuildingInfo(village.tribeId, village.GetBuilding(Building.TypeId.Warehouse)!);
        building.UpdateUpgradeAvailability(village);
        Opener.ShowPopup<AdBoostPopupController>(DetailWindows.AdBoostPopup, popup => popup.Setup(building, watchCallback: null));
    }
}
