using DODezade.UIComponents.Windows;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.MainUI.BuildingActivities;

/// <summary>The buildings of the current village that do something over time, and what; and which important ones are missing.</summary>
public partial class BuildingActivitiesController : DetailWindowController
{
    private const int FirstPage = 1;
    private const int RaidListsPage = 3;
    private const double AnswersLast = 3;

    private OwnVillage? currentVillage;
    private bool newVillage;

    /// <summary>When the buildings were asked what they do. The village changes several times when it is looked at.</summary>
    private double askedAt = double.NegativeInfinity;

    public static TypeId[] AllwaysDisplayBuildings { get; } = [TypeId.Barracks, TypeId.Marketplace];

    public static TypeId[] BuildingsDisplayOrder { get; } =
    [
        TypeId.Barracks, TypeId.GreatBarracks, TypeId.Stable, TypeId.GreatStable, TypeId.Workshop, TypeId.Smithy,
        TypeId.Academy, TypeId.TownHall, TypeId.Hospital, TypeId.Marketplace, TypeId.RallyPoint,
    ];

    [ObservableValue] public ObservableList<BuildingActivity> activities { get; } = [];

    [ObservableValue] public ObservableList<TypeId> nonBuildBuildingsToAlwaysDisplay { get; } = [];

    [ObservableValue] public int timestampIn10Minutes { get; set => Set(ref field, value); }

    /// <summary>The tutorial points at it.</summary>
    [Stored] public Box? CloseButton { get; set; }

    private static bool HasGoldClub => OwnPlayer.Get().goldFeatures?.goldClub == true;

    public void Init()
    {
        currentVillage ??= OwnVillage.GetCurrent();
        if (currentVillage is not { } village)
            return;

        var isKnown = !newVillage && Clock.RealTime - askedAt < AnswersLast;
        if (!isKnown)
            askedAt = Clock.RealTime;
        nonBuildBuildingsToAlwaysDisplay.Clear();
        var rows = new List<BuildingActivity>();
        foreach (var type in BuildingsDisplayOrder)
        {
            if (village.GetBuilding(type) is { } building && (type != TypeId.RallyPoint || HasGoldClub))
                rows.Add(MakeRow(village, building, isKnown));
            else if ((type == TypeId.RallyPoint && HasGoldClub) || AllwaysDisplayBuildings.Contains(type))
                nonBuildBuildingsToAlwaysDisplay.Add(type);
        }

        activities.StopNotifying();
        activities.Clear();
        activities.AddRange(rows);
        activities.ResumeNotifying();
        newVillage = false;
    }

    [UICallable]
    public void OpenBuilding(Building building) =>
        BuildingDetailWindowController.Show(building)?.SetWindowTab(building.typeIdEnum == TypeId.RallyPoint ? RaidListsPage : FirstPage);

    public void CurrentVillageChanged(OwnVillage newVill)
    {
        StopObserving(currentVillage);
        (currentVillage, newVillage) = (newVill, true);
        ObserveWhole(newVill, Init, deepObserve: true, instantlyCallWhenFilled: true);
    }

    // Opened from the tutorial too, it doesn't count as a window that the player opened, so the base has no part in this.
    protected override void OnEnabled()
    {
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
    }

    protected override void OnDisabled()
    {
        StageServiceProvider.Get<IVillageChangeService>().OnVillageChange -= CurrentVillageChanged;
        // Or every change of the village would ask for five of its buildings, with nobody looking.
        StopObserving(currentVillage);
    }

    private BuildingActivity MakeRow(OwnVillage village, Building building, bool isKnown)
    {
        // A row keeps what it says until the next answer about it.
        var known = newVillage ? null : activities.Find(row => row.building?.typeIdEnum == building.typeIdEnum);
        var row = known ?? new();
        row.building = building;
        AddPossibleTrainings(village, row);
        if (isKnown && known is not null)
            return row;
        AddPossibleRallyPointInfo(village, row);
        AddPossibleAcademyInfo(village, row);
        AddPossibleSmithyInfo(village, row);
        AddPossibleTownhallInfo(village, row);
        AddPossibleMarketInfo(village, row);
        AddPossibleHospitalInfo(village, row);
        AddPossibleWIPstatus(row);
        return row;
    }
}
