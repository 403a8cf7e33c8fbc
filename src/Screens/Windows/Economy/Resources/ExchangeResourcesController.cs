using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows;
using RestAPI.Model;
using Velmora.Game.Backend;
using Velmora.Game.Backend.Rest;
using ResourceTypes = DODezade.Enums.ResourceTypes;

namespace DODezade.UIComponents.Popups.ExchangeResources;

/// <summary>Turns resources of a village into others, for gold. There are never more of them afterwards.</summary>
public partial class ExchangeResourcesController : DetailWindowController
{
    private const int NoLimit = 9999;

    /// <summary>Until the server reads an order, on a slow line.</summary>
    private const int SecondsOnTheWay = 10;

    /// <summary>The types whose amounts the player has entered himself.</summary>
    private readonly HashSet<int> entered = [];

    /// <summary>What these amounts have lost since.</summary>
    private int lostOfEntered;

    private Action<int>? whenExchanged;

    private OwnPlayer? ownPlayer;
    private int? villageId;
    private bool isUpdating;

    public enum Tab
    {
        None,
        Automatic,
        Manual,
    }

    public enum Intention
    {
        None,
        Upgrade,
        Merge,
        Research,
        Celebration,
        ReviveHero,
    }

    /// <summary>The village's stock, as it was last heard of.</summary>
    [ObservableValue] public ResourceAmounts originalResources { get; private set => Set(ref field, value); } = new();

    [ObservableValue] public ResourceAmounts resourcesWanted { get; } = new();

    /// <summary>What stands in the fields; the player's changes arrive here.</summary>
    [ObservableValue] public ResourceAmounts resourcesInput { get; } = new();

    [ObservableValue] public ResourceAmounts resourcesMax { get; private set => Set(ref field, value); } = new();

    [ObservableValue] public ResourceAmounts resourcesDelta { get; } = new();

    /// <summary>By type; nothing stands at 0.</summary>
    [ObservableValue] public ObservableList<bool> resourceLocked { get; } = [false, false, false, false, false];

    /// <summary>Not placed yet; below zero when more is wanted than there is.</summary>
    [ObservableValue] public int rest { get; private set => Set(ref field, value); }

    [ObservableValue] public int featurePrice { get; private set => Set(ref field, value); }

    [ObservableValue] public string errorMessage { get; private set => Set(ref field, value); } = "";

    /// <summary>Something was spent elsewhere, so the player gets less than he had chosen.</summary>
    [ObservableValue] public bool isShortened { get; private set => Set(ref field, value); }

    [ObservableValue] public Tab currentTab { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(isAutomatic)); } }

    /// <summary>What is left over is shared out when the player agrees; otherwise he places it himself.</summary>
    [ObservableValue]
    public bool isAutomatic
    {
        get => currentTab == Tab.Automatic;
        set => SwitchTab(value ? Tab.Automatic : Tab.Manual);
    }

    /// <summary>Whether the goal can be reached with these amounts: the key of a text; empty without a goal.</summary>
    [ObservableValue] public string goalKey { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public bool isGoalReached { get; private set => Set(ref field, value); }

    [ObservableValue] public ResourceAmounts targetResources { get; private set => Set(ref field, value); } = new();

    [ObservableValue] public int buildableAmount { get; private set => Set(ref field, value); }

    [ObservableValue]
    public int desiredBuildableAmount
    {
        get;
        set
        {
            if (Set(ref field, value))
                DesiredBuildableAmountChanged();
        }
    } = 1;

    [ObservableValue] public int initialBuildableAmount { get; private set => Set(ref field, value); } = -1;

    [ObservableValue] public int maximumBuildableAmount { get; private set => Set(ref field, value); } = NoLimit;

    [ObservableValue] public ResourceTypes prioritizedResourceType { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(priority)); } }

    /// <summary>The same as a number, for the choice on the page.</summary>
    [ObservableValue] public int priority { get => (int)prioritizedResourceType; set => ChangePrioritizedResource((ResourceTypes)value); }

    [ObservableValue] public TroopInfo? troopInfo { get; private set => Set(ref field, value); }

    [ObservableValue] public Intention intention { get; private set => Set(ref field, value); }

    [ObservableValue] public bool anythingChanged { get; private set => Set(ref field, value); }

    public void Setup(ResourceAmounts targetResources, Intention intention)
    {
        ArgumentNullException.ThrowIfNull(targetResources);
        (troopInfo, whenExchanged) = (null, null);
        GeneralSetup(targetResources);
        resourcesWanted.Set(targetResources);
        (currentTab, this.intention) = (Tab.None, intention);
        UpdateResources();
    }

    /// <summary>For training: the player says how many he wants.</summary>
    /// <param name="whenExchanged">Hears that number, once the new stock is known.</param>
    public void Setup(TroopInfo troopInfo, Action<int>? whenExchanged = null)
    {
        ArgumentNullException.ThrowIfNull(troopInfo);
        this.troopInfo = troopInfo;
        GeneralSetup(new(troopInfo.unitInfo?.trainingCost));
        this.whenExchanged = whenExchanged;
        (currentTab, intention) = (Tab.Automatic, Intention.None);
        if (targetResources.sum > 0)
        {
            initialBuildableAmount = originalResources.Divide(targetResources);
            maximumBuildableAmount = CountPossible();
            desiredBuildableAmount = initialBuildableAmount;
        }

        DesiredBuildableAmountChanged();
    }

    [UICallable]
    public void Lock(int resourceType) => resourceLocked[resourceType] = !resourceLocked[resourceType];

    /// <summary>Shares out the rest evenly; locks that are in the way are lifted.</summary>
    [UICallable]
    public void Distribute()
    {
        FeedForGoal();
        Place(-rest, 0);
        if (rest < 1)
            return;
        Unlock();
        Place(-rest, 0);
    }

    [UICallable]
    public void ChangePrioritizedResource(ResourceTypes type) => prioritizedResourceType = type;

    [UICallable]
    public void SetMaxPossible() => desiredBuildableAmount = maximumBuildableAmount;

    [UICallable]
    public void SwitchTab(Tab tab)
    {
        currentTab = tab;
        if (tab != Tab.Automatic)
            return;
        Unlock();
        DesiredBuildableAmountChanged();
    }

    [UICallable]
    public async Promise Exchange()
    {
        var (begun, tell, amount) = (Begun, whenExchanged, isAutomatic ? desiredBuildableAmount : buildableAmount);
        if (currentTab == Tab.Automatic)
            PlaceRest();
        else if (rest > 0)
            Distribute();
        // All of it may have gone back to where it was, and that is worth no gold.
        if (!anythingChanged)
            return;
        var village = ownPlayer!.currentVillageId;
        var premium = StageServiceProvider.Get<IRestApiService>().PremiumApi;
        var wanted = WithoutEaten();
        var body = new NpcTraderRequestBody(NpcTraderRequestBody.ActionEnum.PremiumFeature, village, new(wanted[0], wanted[1], wanted[2], wanted[3]));
        try
        {
            await TwoStepCommand.Send(premium.NpcTraderGetOneTimeToken(body), nonce => premium.NpcTraderConfirmAction(nonce, body));
        }
        catch (Exception failure) when (IsStill(begun))
        {
            errorMessage = Failures.Sentence(failure);
            // Perhaps there is no longer enough.
            OwnVillage.Get(forceRefresh: true, village, OwnVillage.Query.Resources);
            return;
        }

        OwnPlayer.Get(forceRefresh: true, OwnPlayer.Query.OnlyWallet);
        OwnVillage.PromiseGet(village, OwnVillage.Query.Resources).Then(_ => tell?.Invoke(amount)).Catch(Forgiven.Failure).Done();
        HideIfStill(begun);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        villageId = null;
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(VillageChanged);
    }

    /// <summary>Another village has another stock, also when it was chosen on another device.</summary>
    private void VillageChanged(OwnVillage village)
    {
        if (villageId is { } former && former != village.id && IsRunning)
            Hide();
        villageId = village.id;
    }

    private void GeneralSetup(ResourceAmounts target)
    {
        ownPlayer = OwnPlayer.Get();
        var stock = Stock;
        (targetResources, originalResources, errorMessage, isShortened) = (target, new(stock, takeProductionInsteadOfStock: false), "", false);
        (initialBuildableAmount, maximumBuildableAmount, prioritizedResourceType) = (-1, NoLimit, ResourceTypes.None);
        Unlock();
        entered.Clear();
        lostOfEntered = 0;
        var most = new ResourceAmounts(stock.maxStorageCapacity);
        most.Set(ResourceTypes.Crop, stock.maxCropStorageCapacity, updateAmountArray: true);
        resourcesMax = most;
        desiredBuildableAmount = 1;
        resourcesWanted.Set(originalResources);
        featurePrice = BootstrapData.Get().goldActionPrices?.npcMerchant ?? 0;
        UpdateResources();
        ObserveWholeOnly(resourcesInput, InputResourcesChanged);
        ObserveWholeOnly(stock, StockChanged, deepObserve: false);
    }

    private void Unlock()
    {
        for (var type = 0; type < resourceLocked.Count; type++)
            resourceLocked[type] = false;
    }

    private void DesiredBuildableAmountChanged()
    {
        var wanted = new ResourceAmounts();
        for (var type = 1; type <= 4; type++)
            wanted.Set(type, (int)Math.Min((long)targetResources.Get(type) * desiredBuildableAmount, resourcesMax.Get(type)), updateAmountArray: type == 4);
        resourcesWanted.Set(wanted);
        UpdateResources();
    }
}
