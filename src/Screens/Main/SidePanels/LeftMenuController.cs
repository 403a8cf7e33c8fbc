using DODezade.UIComponents;
using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using RADadedudev.GraphQL;
using Velmora.Game.Session;
using Velmora.Screens.Main;

namespace DODezade.MainUI.SwipeableMenus;

/// <summary>The left side panel: news, two clocks, and the way to the embassy, wherever it stands.</summary>
public class LeftMenuController : ViewModel
{
    private IVillageChangeService villageChange = null!;
    private IWindowsService windows = null!;
    private BootstrapData bootstrap = null!;
    private OwnVillage? village;
    private OwnVillage? villageWithEmbassy;

    [ObservableValue] public bool unreadMessagesExpanded { get; set => Set(ref field, value); }

    [ObservableValue] public bool messagesExpanded { get; set => Set(ref field, value); }

    /// <summary>None when no village has one.</summary>
    [ObservableValue] public Building? embassy { get; private set => Set(ref field, value); }

    [ObservableValue] public BanInfo? banInfo { get; private set => Set(ref field, value); }

    /// <summary>Shown as a local time, it reads like the clock of the game world.</summary>
    [ObservableValue] public int serverTimestamp { get; private set => Set(ref field, value); }

    [ObservableValue] public int localTimestamp { get; private set => Set(ref field, value); }

    [ObservableValue] public string worldName { get; private set => Set(ref field, value); } = "";

    [Stored] public SwipeablePanel? swipeablePanel { get; set; }

    [UICallable]
    public void ToggleInfoBox() => messagesExpanded = !messagesExpanded;

    [UICallable]
    public void ToggleUnreadMessagesBox() => unreadMessagesExpanded = !unreadMessagesExpanded;

    /// <summary>Where the current village has no embassy, the player is taken to the first one that has.</summary>
    [UICallable]
    public Promise ShowEmbassyWindowAndChangeToVillage()
    {
        embassy = OwnVillage.GetCurrent()?.GetBuilding(Building.TypeId.Embassy);
        if (embassy is not null)
        {
            BuildingDetailWindowController.Show(embassy);
            return Promise.Resolved();
        }

        SearchForEmbassyBuilding();
        if (villageWithEmbassy is null || embassy is null)
            return Promise.Resolved();

        villageChange.OnVillageChange += AfterVillageChangedOnButtonClick;
        AnalyticsHelper.Log(AnalyticsHelper.ChangedVillage);
        LogsHelper.Log($"Switch to Village:{villageWithEmbassy.name}", nameof(LeftMenuController));
        // Otherwise the embassy would open at some later change that has nothing to do with it.
        return villageChange.VillageChangeCurrent(villageWithEmbassy.id).WithoutValue().Catch(exception =>
        {
            villageChange.OnVillageChange -= AfterVillageChangedOnButtonClick;
            throw exception;
        });
    }

    public void UpdateTime()
    {
        // In a world that has ended time stands still, but not for whoever looks in.
        var now = GetInstanceOf<WorldEndController>() is { hasEnded: true } ? (int)Clock.Now.ToUnixTimeSeconds() : GameHelper.GetTimestamp();
        var deviceOffset = (int)Clock.Now.Offset.TotalSeconds;
        serverTimestamp = now - deviceOffset + bootstrap.serverTimeUtcOffsetSeconds - Config.TextFilterTimeOffsetSeconds;
        localTimestamp = now;
    }

    public void CurrentVillageChanged(OwnVillage newVillage)
    {
        StopObserving(village);
        village = newVillage;
        ObserveWhole(village, SearchForEmbassyBuilding, deepObserve: true, instantlyCallWhenFilled: true);
    }

    public void SearchForEmbassyBuilding()
    {
        villageWithEmbassy = null;
        Building? found = null;
        foreach (var own in OwnVillage.CollectionGetFromOwnPlayerVillages().OfType<OwnVillage>())
        {
            found = own.GetBuilding(Building.TypeId.Embassy);
            if (found is null)
                continue;
            villageWithEmbassy = own;
            break;
        }

        embassy = found;
    }

    public void AfterVillageChangedOnButtonClick(OwnVillage newVillage)
    {
        villageChange.OnVillageChange -= AfterVillageChangedOnButtonClick;
        // After a while the player can go on, and it would take the place of what he has opened.
        if (embassy is not null && windows.GetOpenWindowAmount(ignorePopups: false) == 0)
            BuildingDetailWindowController.Show(embassy);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        unreadMessagesExpanded = true;
        worldName = StoredSession.WorldName;
        villageChange = StageServiceProvider.Get<IVillageChangeService>();
        windows = StageServiceProvider.Get<IWindowsService>();
        village = OwnVillage.GetCurrent();
        bootstrap = BootstrapData.Get();
        windows.OnWindowsChanged += Collapse;
        // A timer of one second is late by a little each time, and the clock would leave a second out now and then.
        RepeatedCallHelper.RepeatedCallingUnique(UpdateTime, frameInterval: 1, checkGO: Node);
        UpdateTime();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        AskForBan();
        swipeablePanel?.PanelExpandedStatusChanged += AskWhenOpened;
        villageChange.CallWithNewVillageData(CurrentVillageChanged);
    }

    protected override void OnDisabled()
    {
        swipeablePanel?.PanelExpandedStatusChanged -= AskWhenOpened;
        base.OnDisabled();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        windows.OnWindowsChanged -= Collapse;
    }

    private void AskWhenOpened(bool isOpen)
    {
        if (isOpen)
            AskForBan();
    }

    /// <summary>A ban may come while the player is in the game, and end there.</summary>
    private void AskForBan() => BanInfo.PromiseGetFromOwnPlayerBanInfo(BanInfo.Query.OnlyType).Then(ban => banInfo = ban).Catch(failure =>
    {
        if (failure is GraphQLException { IsAnswer: true })
            banInfo = null;
    });

    private void Collapse()
    {
        if (swipeablePanel is { isExpanded: true } panel)
            panel.SetExpandedStatus(false);
    }
}
