/*
 * Offers the buildings that a wave's catapults can aim at in two dropdown lists, and writes what
 * the player picks into the wave. CreateCatapultTargets fills both lists from the bootstrap data,
 * filtered by the target village, and then selects what the wave already holds. It runs when the
 * view is enabled, when an injected value changes, and from OnFrame when the target village has
 * been replaced. Picks go the other way: observers set up in OnCreated hand the selected option to
 * Take, which stores its number in selectedKata or selectedKata2.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Popups.DropdownList;
using Velmora.Rules;
using Category = DODezade.Generated.GraphQL.BootstrapBuilding.Category;

namespace DODezade.UIComponents.Windows.RallyPoint;

/// <summary>What the catapults of a wave aim at: two buildings that can stand in the target village, or whatever they hit.</summary>
public class CatapultTargetsDropdown : InjectableViewModel
{
    /// <summary>
    /// Also the upper bound for what is remembered: AddRecentCatapultTarget refuses this number and
    /// anything above it.
    /// </summary>
    public const int RandomBuildingsIndex = 99;

    private const string BuildingNameTranslationStringBase = "allgemein.gid";
    private const string RandomBuildingTranslateKey = "rallyPoint_sendTroops_catapultTarget_random";

    /// <summary>
    /// The village the lists were last filled for; OnFrame compares it by reference to notice a new
    /// target.
    /// </summary>
    private Village? offeredFor;

    [ObservableValue, InjectableValue]
    public SelectedAmountWithSendInfo? waveInfos
    {
        get;
        set
        {
            if (Set(ref field, value))
                OnInjectedValueChanged();
        }
    }

    [ObservableValue, InjectableValue]
    public SendTroopInfo? sendInfos
    {
        get;
        set
        {
            if (Set(ref field, value))
                OnInjectedValueChanged();
        }
    }

    [Stored] public DropdownListController? dropdownListControllerObject1 { get; set; }

    [Stored] public DropdownListController? dropdownListControllerObject2 { get; set; }

    public void CreateCatapultTargets()
    {
        // Leaves before offeredFor is set, so with a target village waiting OnFrame tries again
        // until the wave and both lists are there.
        if (waveInfos is not { } wave || sendInfos is null || dropdownListControllerObject1 is not { } first || dropdownListControllerObject2 is not { } second)
            return;
        offeredFor = sendInfos.targetVillage;
        foreach (var list in new[] { first, second })
        {
            // Built inside the loop, so each list gets option objects of its own.
            list.SetOptions(
                [CreateNewOption(Category.Infrastructure), CreateNewOption(Category.Military), CreateNewOption(Category.Resources), new(RandomBuildingsIndex, RandomBuildingTranslateKey, "symbols/compass")]);
        }

        AddRecentTargets();
        Choose(first, wave.selectedKata);
        Choose(second, wave.selectedKata2);
    }

    /// <summary>What was aimed at lately, as far as it can stand there.</summary>
    public void AddRecentTargets()
    {
        // Both lists get the same collection; without a wave it is empty, and without a target
        // village ShouldSkipBuilding drops every id.
        ObservableList<DropdownOption> recent = [.. (waveInfos?.RecentCatapultTargets ?? []).Where(id => !ShouldSkipBuilding(id)).Select(NameOf)];
        dropdownListControllerObject1?.recentOptions = recent;
        dropdownListControllerObject2?.recentOptions = recent;
    }

    /// <summary>
    /// A category in which nothing can be hit still gives its heading, only without sub-options.
    /// </summary>
    public DropdownOption CreateNewOption(Category category)
    {
        var heading = new DropdownOption(0, $"rallyPoint_sendTroops_catapultTarget_category_{(int)category}", PictureOf(category), isCategoryTitle: true);
        foreach (var building in BootstrapData.Get().buildings ?? [])
        {
            if (building.category == (int)category && !ShouldSkipBuilding(building.type))
                heading.AddSubOption(NameOf(building.type));
        }

        return heading;
    }

    /// <summary>It can't stand there, or stones do nothing to it.</summary>
    public bool ShouldSkipBuilding(int buildingTypeId) => sendInfos?.targetVillage is not { } target
        || !CatapultTargets.CanBeHit(buildingTypeId, target.tribeId, target.typeEnum is OwnVillage.Type.OccupiedOasis or OwnVillage.Type.FreeOasis, target.typeEnum == OwnVillage.Type.MainVillage, target.isWW);

    protected override void OnCreated()
    {
        base.OnCreated();
        // The number is read when the selection changes, not here, and goes to whichever wave is
        // injected at that moment.
        dropdownListControllerObject1?.ObserveProperty(nameof(DropdownListController.selectedOption), () => Take(dropdownListControllerObject1, static (wave, id) => wave.selectedKata = id));
        dropdownListControllerObject2?.ObserveProperty(nameof(DropdownListController.selectedOption), () => Take(dropdownListControllerObject2, static (wave, id) => wave.selectedKata2 = id));
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        CreateCatapultTargets();
    }

    public override void OnInjectedValueChanged()
    {
        base.OnInjectedValueChanged();
        CreateCatapultTargets();
    }

    protected override void OnFrame()
    {
        // The same sendInfos can get another targetVillage without its setter here being called,
        // so the lists would otherwise keep the buildings of the old one.
        if (!ReferenceEquals(offeredFor, sendInfos?.targetVillage))
            CreateCatapultTargets();
    }

    private static string PictureOf(Category category) => category switch
    {
        Category.Infrastructure => "symbols/village",
        Category.Military => "symbols/crossed-swords",
        _ => "symbols/wheat",
    };

    /// <summary>
    /// The number is appended to the key: id 15 gives "allgemein.gid15".
    /// </summary>
    private static DropdownOption NameOf(int id) => new(id, BuildingNameTranslationStringBase + id.ToString(System.Globalization.CultureInfo.InvariantCulture), icon: null);

    // 0 is no choice; the headings have that number too.
    private static void Choose(DropdownListController list, int id)
    {
        if (id > 0)
            list.SelectOptionWithValue(id);
        else
            list.SelectOption(null);
    }

    /// <summary>
    /// A cleared selection is written as 0, the number that Choose turns back into no selection.
    /// </summary>
    private void Take(DropdownListController list, Action<SelectedAmountWithSendInfo, int> write)
    {
        if (waveInfos is { } wave)
            write(wave, list.selectedOption?.value ?? 0);
    }
}
