/*
 * Shows either the annexed oases of the current village with its free and locked places, or the
 * oases within reach. A change of village observes both the village and its hero mansion: the
 * village supplies the waterworks effect, the mansion the oases. UpdateLists rebuilds the lists
 * whenever the mansion, the effect or the sub tab changes, and then fills the bonus lists, which
 * match the oases by index. Giving up an oasis, or stopping that, goes to the server and
 * afterwards refreshes the mansion.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using RADadedudev.GraphQL;
using RestAPI.Model;
using Velmora.Screens.Texts;
using Velmora.Screens.Windows;
using Building = DODezade.Generated.GraphQL.Building;

namespace DODezade.Scripts.UIComponents.Windows.HeroMansionWindow;

/// <summary>The oases of a village with the places that are left for more, and those that its hero could reach.</summary>
public class HeroMansionOasesTabController : DetailWindowTabController
{
    private OwnVillage? ownVillage;

    public enum HeroMansionSubTabs
    {
        Annexed,
        InReach,
    }

    /// <summary>Others attack oases, and take those in reach.</summary>
    [ObservableValue, PollForUpdates(30, (int)HeroMansion.Query.All)]
    public HeroMansion? heroMansion { get; private set => Set(ref field, value); }

    [ObservableValue] public HeroMansionSubTabs currentSubTab { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(subTab)); } }

    /// <summary>The same as a number, for the choice on the page.</summary>
    [ObservableValue]
    public int subTab
    {
        get => (int)currentSubTab;
        // The number comes from the page and goes through ChangeSubTab, so that the lists follow
        // the choice.
        set => ChangeSubTab((HeroMansionSubTabs)value);
    }

    [ObservableValue] public GraphQLObservableList<OasisInterface> oasesList { get; } = [];

    [ObservableValue] public GraphQLObservableList<OasisInterface> oasesAbandonList { get; } = [];

    /// <summary>What the waterworks adds to each oasis, at the same place.</summary>
    [ObservableValue] public ObservableList<float> oasesBonusValues { get; } = [];

    [ObservableValue] public ObservableList<float> oasesAbandonBonusValues { get; } = [];

    [ObservableValue] public float waterworksEffectValue { get; private set => Set(ref field, value); }

    /// <summary>Shows it on the map.</summary>
    [UICallable]
    public void OpenOasisMapCell(OasisInterface oasis) => MapPlace.Show(MapIdUtility.CoordinatesToId((oasis.x, oasis.y)));

    public override void OnOpen(int tabNumber) => StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);

    [UICallable]
    public void ChangeSubTab(HeroMansionSubTabs nextTab)
    {
        currentSubTab = nextTab;
        UpdateLists();
    }

    [UICallable]
    public async Promise AbandonOasis(OasisInterface oasis)
    {
        await StageServiceProvider.Get<IRestApiService>().HeroMansionApi.HeroMansionAbandonOasis(new(AbandonOasisRequest.ActionEnum.HeroMansion, oasis.id));
        // The lists aren't touched by hand: the refreshed mansion carries the new state, and its
        // observer moves the oasis to the list it belongs in. If the request throws, no refresh is
        // asked for.
        heroMansion?.Update((int)HeroMansion.Query.All);
    }

    [UICallable]
    public async Promise StopOasisAbandoning(OasisInterface oasis)
    {
        await StageServiceProvider.Get<IRestApiService>().HeroMansionApi.HeroMansionStopAbandoningOasis(new(AbandonOasisRequest.ActionEnum.HeroMansion, oasis.id));
        heroMansion?.Update((int)HeroMansion.Query.All);
    }

    private void CurrentVillageChanged(OwnVillage village)
    {
        ownVillage = village;
        ObserveWholeOnly(village, CheckWaterworks);
        // Observed on its own after the village, because UpdateLists needs both and returns while
        // either is missing.
        heroMansion = HeroMansion.GetFromOwnVillageHeroMansion(forceRefresh: true, village.id);
        ObserveWholeOnly(heroMansion, UpdateLists);
    }

    private void CheckWaterworks()
    {
        // The village can change for reasons that have nothing to do with the waterworks, so the
        // lists are rebuilt only when the effect differs. A missing waterworks counts as 0.
        var before = waterworksEffectValue;
        waterworksEffectValue = BuildingEffects.Of(ownVillage, Building.TypeId.Waterworks) ?? 0;
        if (before != waterworksEffectValue)
            UpdateLists();
    }

    private void UpdateLists()
    {
        if (heroMansion is null || ownVillage is null)
            return;
        var isAnnexed = currentSubTab == HeroMansionSubTabs.Annexed;
        var annexed = heroMansion.annexedOases?.ToArray() ?? [];
        // Who is on the way out keeps his place until then, but has a list of his own.
        var leaving = annexed.OfType<OccupiedOasis>().Where(static oasis => oasis.finishedAt is not null).ToArray();
        // Free places are counted from all annexed oases, also those on the way out: with 3
        // annexed, 1 of them leaving and 4 places in the end, the list shows 2 oases and 1 place.
        oasesList.SyncWith(isAnnexed ? [.. annexed.Except(leaving), .. FreeSlots(annexed.Length)] : [.. heroMansion.withinReachOases ?? []]);
        oasesAbandonList.SyncWith(isAnnexed ? leaving : []);
        // The bonuses are read from the lists just filled, so they have to come after both.
        FillBonus(oasesBonusValues, oasesList);
        FillBonus(oasesAbandonBonusValues, oasesAbandonList);
    }

    // A locked place tells by its id the level that opens it.
    private List<OasisInterface> FreeSlots(int taken)
    {
        List<OasisInterface> slots = [];
        if (ownVillage!.GetBuilding(Building.TypeId.HeroMansion) is not { } mansion)
        {
            LogsHelper.LogError("No HeroMansion found", "HeroMansion");
            return slots;
        }

        if (BootstrapData.Get().GetBuilding((int)Building.TypeId.HeroMansion) is not { levels: { Count: > 0 } levels } definition)
        {
            LogsHelper.LogError("No Data for HeroMansion found", "HeroMansion");
            return slots;
        }

        // The number of places that the mansion's present level opens; 0 when it has no level or
        // no data.
        var open = BuildingEffects.Of(ownVillage, Building.TypeId.HeroMansion) ?? 0;
        // The effect of the last level is the number of places there can be at all. With 3 there
        // and 1 taken, places 1 and 2 are added. The smaller of maxLevel and the count keeps the
        // index inside the list.
        for (var place = taken; levels[Math.Min(definition.maxLevel, levels.Count) - 1].effectValue > place; place++)
        {
            // With 2 open and 1 taken, place 1 is open and has the id 0. Place 2 is locked, and
            // its id is the first listed level whose effect is more than 2, which is the lowest
            // one only while the levels are in rising order.
            slots.Add(new()
            {
                oasisStatus = OasisInterface.OasisStatus.FreeSlot,
                id = open <= place ? levels.Find(level => level.effectValue > place)?.level ?? 0 : 0,
            });
        }

        return slots;
    }

    private void FillBonus(ObservableList<float> values, IEnumerable<OasisInterface> oases)
    {
        // Observers are held back while the list is empty or half filled, when it wouldn't match
        // the oases.
        values.StopNotifying();
        values.Clear();
        // Without an effect the list stays empty; it isn't filled with zeros.
        if (waterworksEffectValue > 0)
        {
            // Stopping at the first free place keeps the indexes equal, because UpdateLists puts
            // those places last. Only the first bonus of an oasis counts, and one without any
            // counts as 0.
            foreach (var oasis in oases.TakeWhile(static oasis => oasis.oasisStatus != OasisInterface.OasisStatus.FreeSlot))
                values.Add(OasisExtensionHolder.CalculateBonusValue(oasis.bonus is [var first, ..] ? first.amount : 0, waterworksEffectValue));
        }

        values.ResumeNotifying();
    }

    [WindowSample(DetailWindows.HeroMansion)]
    private static void ShowSample() => BuildingWindowSamples.Open(Building.TypeId.HeroMansion);
}
