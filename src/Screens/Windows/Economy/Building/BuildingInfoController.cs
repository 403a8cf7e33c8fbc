using Velmora.Screens.Windows;

namespace DODezade.UIComponents.Windows;

/// <summary>What a building is good for, now and at its next levels.</summary>
public class BuildingInfoController : DetailWindowController
{
    /// <summary>The window of the building that is described.</summary>
    [ObservableValue] public BuildingDetailWindowController? window { get; private set => Set(ref field, value); }

    [ObservableValue] public bool hasEffects { get; private set => Set(ref field, value); }

    /// <summary>There is a page about it in the player's language.</summary>
    [ObservableValue] public bool hasAnswer { get; private set => Set(ref field, value); }

    public void Setup(BuildingDetailWindowController of)
    {
        ArgumentNullException.ThrowIfNull(of);
        window = of;
        hasEffects = of.upgradeEffects?.Values.Any(static effect => effect > 0) == true;
        hasAnswer = BuildingDetailWindowController.AnswerOf(of.building!) is not null;
    }

    [WindowSample(DetailWindows.BuildingInfoPopup)]
    private static void ShowSample() => BuildingWindowSamples.Show(Building.TypeId.Warehouse)?.ShowInfo();
}
