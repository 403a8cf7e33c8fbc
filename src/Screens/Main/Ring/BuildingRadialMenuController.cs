using System.Globalization;
using System.Numerics;
using DODezade.MainUI.UpgradeQueue;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using DODezade.VillageView;
using RestAPI.Model;

namespace DODezade.MainUI;

/// <summary>The ring of buttons round a building of the village: to upgrade it at once, or to open its window.</summary>
public class BuildingRadialMenuController : FadedPanelController
{
    /// <summary>What the ring with its buttons needs to the sides and upwards, and above the plate with the costs.</summary>
    private const float Room = 170;
    private const float RoomAbovePlate = 162;

    // Kept, since the services may go a frame before this does.
    private IWindowsService? windows;
    private OwnVillage? village;
    private Vector3 wanted;

    /// <summary>The building it is open for; none while it is closed.</summary>
    [ObservableValue] public Building? Target { get; private set => Set(ref field, value); }

    /// <summary>What its next level costs, and whether it can be ordered.</summary>
    [ObservableValue] public BuildingInfo? targetInfo { get; private set => Set(ref field, value); }

    [ObservableValue] public ResourceAmounts? cost { get; private set => Set(ref field, value); }

    /// <summary>The level that it has, or will have when what is ordered is done.</summary>
    [ObservableValue] public int level { get; private set => Set(ref field, value); }

    [ObservableValue] public string reason { get; private set => Set(ref field, value); } = "";

    [Stored] public Box? radialMenuTransform { get; set; }

    /// <summary>What it costs and, if it can't be ordered, why: then it is higher.</summary>
    [Stored] public Box? plate { get; set; }

    public Box? RadialMenuTransform => radialMenuTransform;

    public virtual void Init()
    {
        var shared = StageServiceProvider.Get<ISharedUIService>();
        if (!IsMissing(shared.BuildingRadialMenuController))
            LogsHelper.DebugLog("Replacing the instance of 'BuildingRadialMenuController' in ISharedUIService.", nameof(BuildingRadialMenuController));
        shared.BuildingRadialMenuController = this;
        windows = StageServiceProvider.Get<IWindowsService>();
        windows.OnWindowsChanged += CloseIfOpen;
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(VillageChanged);
    }

    public virtual bool ChangeRadialMenuTransform(Box? newRadialMenu)
    {
        if (IsMissing(newRadialMenu))
            return false;
        radialMenuTransform = newRadialMenu;
        return true;
    }

    /// <param name="position">On the screen.</param>
    /// <param name="targetBuilding">One of the current village.</param>
    [UICallable]
    public virtual void Open(Vector3 position, Building? targetBuilding)
    {
        if (targetBuilding is null)
        {
            LogsHelper.LogError("The target building parameter is null. Can't open the menu.", nameof(BuildingRadialMenuController));
            return;
        }

        wanted = position;
        Target = targetBuilding;
        StopObserving(village);
        village = OwnVillage.GetCurrent();
        ObserveWhole(village, ShowCost, deepObserve: true, instantlyCallWhenFilled: true);
        HandleOpening();
        Place();
    }

    [UICallable]
    public virtual void UpgradeBuilding()
    {
        if (Target is null)
        {
            LogsHelper.LogError("Target building can't be null. Can't send command to backend.", nameof(BuildingRadialMenuController));
            return;
        }

        // Another village may have taken the place of the one it was opened in, here or on another device.
        if (OwnVillage.GetCurrent() is not { } village || village.buildings?.Exists(building => building.id == Target.id) != true)
        {
            Close();
            return;
        }

        BuildEventInQueue.Expect(village, Target, isHurried: false);
        var body = new BuildingBuildRequestBody(BuildingBuildRequestBody.ActionEnum.Build, Target.buildingTypeId, masterBuilder: false);
        // After a refusal too: the server had less in stock than the ring showed, or other orders.
        StageServiceProvider.Get<IRestApiService>().BuildingApi.BuildingBuild(Target.slotId, body)
            .Finally(static () => OwnVillage.Get(forceRefresh: true, OwnPlayer.Get().currentVillageId, OwnVillage.Query.BuildingUpgrade))
            .Done();
        Close();
    }

    [UICallable]
    public virtual void Close() => HandleClosing();

    [UICallable]
    public virtual void ShowDetailWindow()
    {
        try
        {
            if (Target is { } building)
                BuildingDetailWindowController.Show(building);
        }
        catch (Exception exception)
        {
            LogsHelper.LogException(exception);
        }

        Close();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Init();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        windows?.OnWindowsChanged -= CloseIfOpen;
    }

    protected override void OnCompleteClosingAnimation()
    {
        base.OnCompleteClosingAnimation();
        StopObserving(village);
        Target = null;
    }

    private void CloseIfOpen()
    {
        if (isOpen)
            Close();
    }

    private void VillageChanged(OwnVillage current)
    {
        if (!ReferenceEquals(current, village))
            CloseIfOpen();
    }

    private void ShowCost()
    {
        if (village is null || Target is not { } opened)
            return;
        // It may have reached its next level meanwhile.
        var building = Target = village.buildings?.Find(other => other.id == opened.id) ?? opened;
        var info = new BuildingInfo(village.tribeId, building);
        info.UpdateUpgradeAvailability(village);
        (targetInfo, cost) = (info, new(info.nextBuildingLevelData?.buildingCost));
        level = info.currentLevelData;
        reason = info.upgradeError == GeneralErrorType.None
            ? ""
            : Translate.DoTranslate($"notPossible{(int)info.obstacle}", new Dictionary<string, string?> { ["time"] = info.possibleAt.ToString(CultureInfo.InvariantCulture), ["why"] = info.refusal });
        Place();
    }

    private void Place()
    {
        var below = (plate?.WorldRect.Top ?? 0) + RoomAbovePlate;
        radialMenuTransform?.Node.WorldPosition = new(Math.Clamp(wanted.X, Room, Screen.Width - Room), MathF.Max(MathF.Min(wanted.Y, Screen.Height - Room), below), 0);
    }
}
