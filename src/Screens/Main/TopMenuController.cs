using System.Collections;
using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using Velmora.Screens.Main;

namespace DODezade.MainUI.SwipeableMenus;

/// <summary>The top bar: gold, silver, and stocks that grow every second. Opened, it also tells the production.</summary>
public class TopMenuController : VDMViewModel
{
    /// <summary>What the opened bar adds below the stocks.</summary>
    private const float DetailHeight = 100;

    private OwnVillage? currentVillage;
    private Routine? counting;

    [ObservableValue] public Wallet? wallet { get; private set => Set(ref field, value); }

    /// <summary>0 closed, 1 open.</summary>
    [ObservableValue] public int swipeValue { get; set => Set(ref field, value); }

    /// <summary>The player has opened the bar to know more.</summary>
    [ObservableValue]
    public bool areDetailsShown
    {
        get;
        set
        {
            if (Set(ref field, value))
                OnSwiped();
        }
    }

    [ObservableValue] public float boxHeight { get; private set => Set(ref field, value); }

    [ObservableValue] public float barHeight { get; private set => Set(ref field, value); }

    [ObservableValue] public float alphaValue { get; private set => Set(ref field, value); }

    [ObservableValue] public float goldIconSize { get; private set => Set(ref field, value); }

    /// <summary>The list of villages at the side, which knows whether one of them is attacked.</summary>
    [ObservableValue] public VillageOverviewMenuController? villagesMenu { get; private set => Set(ref field, value); }

    /// <summary>Where a world is over nobody arrives and nothing gets ready any more.</summary>
    [ObservableValue] public WorldEndController? worldEnd { get; private set => Set(ref field, value); }

    [ObservableValue] public Resource? resources { get; private set => Set(ref field, value); }

    [Stored] public float toggledOnBoxHeight { get; set; } = 66;

    [Stored] public float toggledOffBoxHeight { get; set; } = 46;

    [Stored] public float toggledOnBarHeight { get; set; } = 157;

    [Stored] public float toggledOffBarHeight { get; set; } = 137;

    [Stored] public float toggledOnAlphaValue { get; set; } = 1;

    [Stored] public float toggledOffAlphaValue { get; set; }

    [Stored] public float toggledOnGoldIconSize { get; set; } = 26;

    [Stored] public float toggledOffGoldIconSize { get; set; } = 26;

    public void Init()
    {
        wallet = OwnPlayer.Get().wallet;
        OnSwiped();
        ObserveProperty(nameof(swipeValue), OnSwiped);
    }

    public void OnSwiped()
    {
        var open = Math.Clamp(swipeValue, 0, 1);
        boxHeight = float.Lerp(toggledOffBoxHeight, toggledOnBoxHeight, open);
        alphaValue = float.Lerp(toggledOffAlphaValue, toggledOnAlphaValue, open);
        barHeight = float.Lerp(toggledOffBarHeight, toggledOnBarHeight, open) + (areDetailsShown ? DetailHeight : 0);
        goldIconSize = float.Lerp(toggledOffGoldIconSize, toggledOnGoldIconSize, open);
    }

    /// <summary>They are in the panel at the side, which would come in below a sheet.</summary>
    [UICallable]
    public void OpenVillages()
    {
        StageServiceProvider.Get<IWindowsService>().HideAll();
        villagesMenu?.swipeablePanel?.SetExpandedStatus(true);
    }

    [UICallable]
    public void ShowProduction() => Opener.ShowPopup(DetailWindows.ResourceOverview);

    [UICallable]
    public void ExchangeResources() => Opener.ShowExchangeResourcesWithoutGoal();

    public void CurrentVillageChanged(OwnVillage village)
    {
        StopObserving(resources);
        currentVillage = village;
        resources = village.resources;
        ObserveWhole(resources, UpdateResourcesValues, deepObserve: true, instantlyCallWhenFilled: true);
    }

    /// <summary>After an answer the stocks count on from there, so the next second begins now.</summary>
    public void UpdateResourcesValues()
    {
        if (!IsRunning)
            return;
        counting?.Stop();
        counting = StartRoutine(CountEverySecond());
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Init();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
        UpdateResourcesValues();
    }

    // The panel at the side wakes later than the bar.
    protected override void OnStarted()
    {
        base.OnStarted();
        villagesMenu = GetInstanceOf<VillageOverviewMenuController>();
        worldEnd = GetInstanceOf<WorldEndController>();
    }

    private IEnumerator CountEverySecond()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            currentVillage?.resources?.UpdateValues(resetFirstCalculation: false);
        }
    }
}
