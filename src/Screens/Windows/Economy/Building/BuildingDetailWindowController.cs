using System.Globalization;
using DODezade.Utilities;
using DODezade.VillageView;
using Velmora.Rules;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.UIComponents.Windows;

/// <summary>
/// The base of every building's window. It follows the current village: a switch leads to the same kind of building there, or
/// closes the window.
/// </summary>
public partial class BuildingDetailWindowController : DetailWindowController
{
    protected OwnPlayer? ownPlayer { get; private set; }

    [ObservableValue] public OwnVillage? currentVillage { get; protected set => Set(ref field, value); }

    [ObservableValue] public Building? building { get; private set => Set(ref field, value); }

    [ObservableValue] public int buildingSpriteIndex { get; private set => Set(ref field, value); }

    [ObservableValue] public string buildingPicture { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string buildingName { get; private set => Set(ref field, value); } = "";

    /// <summary>Where it stands; empty for a player with one village.</summary>
    [ObservableValue] public string villageName { get; private set => Set(ref field, value); } = "";

    /// <summary>The same after the level, for a head with one line.</summary>
    [ObservableValue] public string levelAndVillage { get; private set => Set(ref field, value); } = "";

    /// <summary>The level that it has when all that is ordered for it is done; without what waits for the master builder.</summary>
    [ObservableValue] public int currentlyBuildingLevel { get; private set => Set(ref field, value); }

    /// <summary>The end of the work at this building that is done first; 0 for none.</summary>
    [ObservableValue] public int nextLevelReadyAt { get; private set => Set(ref field, value); }

    /// <summary>What that work leads to.</summary>
    [ObservableValue] public int nextLevel { get; private set => Set(ref field, value); }

    /// <summary>Its level, and the next one while somebody builds there: "7 › 8".</summary>
    [ObservableValue] public string levelAndNext { get; private set => Set(ref field, value); } = "";

    /// <summary>Effects by level, from the present one to the one after all that is ordered.</summary>
    [ObservableValue] public ObservableDictionary<int, float?>? upgradeEffects { get; private set => Set(ref field, value); }

    [ObservableValue] public string levelEffectCurrentKey { get; protected set => Set(ref field, value); } = "";

    [ObservableValue] public string levelEffectDescriptionKey { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string levelEffectAmountKey { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string levelEffectAmountKeyInfoTab { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string nextLevelValueChangeInBrackets { get; private set => Set(ref field, value); } = "";

    /// <summary>Opens the window of a building; none when that window is no building's window yet.</summary>
    public static BuildingDetailWindowController? Show(Building building)
    {
        ArgumentNullException.ThrowIfNull(building);
        var window = StageServiceProvider.Get<IWindowsService>().ShowWindow(building.GetDetailWindowID(), deactivateLastWindow: true) as BuildingDetailWindowController;
        window?.SetBuilding(building);
        return window;
    }

    public void SetBuilding(Building building)
    {
        ArgumentNullException.ThrowIfNull(building);
        this.building = building;
        buildingName = Translate.DoTranslate($"allgemein.gid{building.buildingTypeId}");
        ownPlayer = OwnPlayer.Get();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
    }

    /// <summary>The number of the help's page about a building; none where there is no such page in the player's language.</summary>
    public static string? AnswerOf(Building building) =>
        StageServiceProvider.Get<ILanguageService>().GetLanguageDictionary().GetValueOrDefault($"answers.building{building.buildingTypeId}");

    /// <summary>Opens the page of the help that is about this building, if there is one.</summary>
    [UICallable]
    public void OpenVelmoraAnswers(Building building)
    {
        ArgumentNullException.ThrowIfNull(building);
        if (AnswerOf(building) is { } answer)
            Opener.ShowWebViewPage(StageServiceProvider.Get<ILanguageService>().GetVelmoraAnswersUrl(answer));
    }

    /// <summary>What the building is good for, level by level.</summary>
    [UICallable]
    public void ShowInfo() => Opener.ShowPopup<BuildingInfoController>(DetailWindows.BuildingInfoPopup, popup => popup.Setup(this));

    /// <summary>After each change of the current village, while the building stands there.</summary>
    protected virtual void UpdateBuildingData(OwnVillage village)
    {
    }

    private void CurrentVillageChanged(OwnVillage newVillage)
    {
        if (building is null)
            return;
        currentVillage = newVillage;
        ObserveWholeOnly(newVillage, FollowVillage);
        if (IsRunning)
            SetWindowTab(chosenTab);
    }

    private void FollowVillage()
    {
        if (currentVillage is not { } village || !IsRunning || !FindBuilding(village))
            return;
        UpdateUpgradeTabData(village);
        NameVillage(village);
        UpdateBuildingData(village);
    }

    private bool FindBuilding(OwnVillage village)
    {
        var old = building!;
        var found = village.buildings?.Find(other => other.id == old.id) ?? village.buildings?.Find(other => other.buildingTypeId == old.buildingTypeId);
        if (found is null || found.GetDetailWindowID() != old.GetDetailWindowID())
        {
            Hide();
            return false;
        }

        building = found;
        return true;
    }

    private void NameVillage(OwnVillage village)
    {
        villageName = village.GetNameAmongOthers();
        levelAndVillage = Translate.DoTranslate(
            villageName.Length > 0 ? "rallyPoint_head" : "levelWithValue",
            new Dictionary<string, string?> { ["level"] = levelAndNext, ["name"] = villageName });
    }

    private void UpdateUpgradeTabData(OwnVillage village)
    {
        var (type, level) = (building!.buildingTypeId, building.level);
        buildingSpriteIndex = BuildingInfo.GetSpriteIndex(village.tribeId, type, 0);
        buildingPicture = BuildingPicture.Name(BuildingInfo.GetSpriteIndex(village.tribeId, type, level), level);

        var orders = (village.buildEvents ?? []).Where(order => order.typeEnum == BuildEvent.BuildEventType.BuildTask && order.slotId == building.slotId).ToList();
        currentlyBuildingLevel = level + orders.Count;
        nextLevelReadyAt = orders.Select(static order => order.timestamp).DefaultIfEmpty().Min();
        nextLevel = level + 1;
        levelAndNext = string.Create(CultureInfo.InvariantCulture, $"{level}{(orders.Count > 0 ? $" › {nextLevel}" : "")}");
        if (BootstrapData.Get().GetBuilding(type) is { levels: { } levels } definition)
        {
            upgradeEffects ??= [];
            upgradeEffects.StopNotifying();
            upgradeEffects.Clear();
            var last = Math.Min(levels.Count, definition.LastLevelIn(village));
            for (var next = Math.Max(level, 1); next <= Math.Min(last, currentlyBuildingLevel + 1); next++)
                upgradeEffects.Add(next, levels[next - 1].effectValue);
            upgradeEffects.ResumeNotifying();
        }

        SetEffectKeys((TypeId)type);
    }

    private void SetEffectKeys(TypeId type)
    {
        var yields = type <= TypeId.Bakery;
        levelEffectCurrentKey = yields ? "infoTab_currentProduction" : "infoTab_genericCurrently";
        levelEffectDescriptionKey = yields ? "infoTab_productionAtLevel" : "infoTab_genericAtLevel";
        var isPartial = upgradeEffects?.Values.Any(static effect => effect % 1 > 0) == true;
        levelEffectAmountKey = EffectTexts.AmountKey(type, isPartial);
        levelEffectAmountKeyInfoTab = Building.IsResourceField(type) ? "infoTab_effectPerHour" : levelEffectAmountKey;
        nextLevelValueChangeInBrackets = EffectTexts.IsPercentage(type) ? "infoTab_effectInBracketsPercentage" : isPartial ? "infoTab_partialEffectInBrackets" : "infoTab_genericEffectInBrackets";
    }
}
