/*
 * Lists the annexed oases of the current village, each in a holder made with the waterworks
 * effect. A change of village fetches its hero mansion, which knows the oases, and each change of
 * that data runs UpdateList. The effect is read from the building's level at that moment.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using Velmora.Screens.Texts;
using Velmora.Screens.Windows;

namespace DODezade.Scripts.UIComponents.Windows.WaterworksWindow;

/// <summary>What the waterworks adds to the oases of its village.</summary>
public class WaterworksOasisTabController : DetailWindowTabController
{
    private OwnVillage? ownVillage;

    [ObservableValue] public ObservableList<OasisExtensionHolder> oasesList { get; } = [];

    /// <summary>It knows whose oases they are.</summary>
    [ObservableValue] public HeroMansion? heroMansion { get; private set => Set(ref field, value); }

    /// <summary>In per cent of each bonus.</summary>
    [ObservableValue] public float effectValue { get; private set => Set(ref field, value); }

    /// <summary>Shows it on the map.</summary>
    [UICallable]
    public void OpenOasisMapCell(OasisInterface oasis) => MapPlace.Show(MapIdUtility.CoordinatesToId((oasis.x, oasis.y)));

    public override void OnOpen(int tabNumber) => StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);

    private void CurrentVillageChanged(OwnVillage village)
    {
        // Set before the mansion is observed, because UpdateList reads the effect from this
        // village.
        ownVillage = village;
        heroMansion = HeroMansion.GetFromOwnVillageHeroMansion(forceRefresh: true, village.id);
        ObserveWholeOnly(heroMansion, UpdateList);
    }

    private void UpdateList()
    {
        // Without a waterworks that has a level and a known effect, the list and the value stay as
        // they were.
        if (BuildingEffects.Of(ownVillage, Building.TypeId.Waterworks) is not { } effect)
            return;
        // The holders keep what they were made with.
        if (effect != effectValue)
            oasesList.Clear();
        effectValue = effect;
        // Oases are matched by id: a holder whose oasis is still there can stay, and new ones are
        // made only for the rest. That is why the list is cleared first when the effect changes,
        // say from 10 to 15. Without mansion data it becomes empty.
        oasesList.SyncWith(heroMansion?.annexedOases?.ToArray() ?? [], static (holder, oasis) => holder.oasisInterface?.id == oasis.id, oasis => new(oasis, effect));
    }

    [WindowSample(DetailWindows.Waterworks)]
    private static void ShowSample() => BuildingWindowSamples.Open(Building.TypeId.Waterworks);
}
