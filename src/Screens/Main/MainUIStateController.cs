using DODezade.Utilities;

namespace DODezade.MainUI;

/// <summary>Which view and which side panel are shown, what covers the screen, and whether the server can be reached.</summary>
public class MainUIStateController : VDMViewModel
{
    // Kept, since the services may go a frame before this does.
    private IDeviceFunctionsService? device;
    private IServerResponseService? responses;

    /// <summary>The three views of the main screen.</summary>
    public enum MainUIView
    {
        Village = 0,
        Resources = 1,
        Map = 2,
    }

    public enum VisibleSidePanel
    {
        None = 0,
        Right = 1,
        Left = 2,
    }

    [ObservableValue] public MainUIView mainUIView { get; private set => Set(ref field, value); }

    [ObservableValue] public MainUIView previousMainUIView { get; private set => Set(ref field, value); }

    [ObservableValue] public VisibleSidePanel currentVisibleSidePanel { get; private set => Set(ref field, value); }

    /// <summary>In units of this canvas.</summary>
    [ObservableValue] public int keyboardHeight { get; private set => Set(ref field, value); }

    [ObservableValue] public bool networkIssuesDetected { get; private set => Set(ref field, value); }

    [ObservableValue] public string networkIssuesText { get; private set => Set(ref field, value); } = "";

    /// <summary>Without popups.</summary>
    [ObservableValue] public int openWindows { get; private set => Set(ref field, value); }

    /// <summary>A window or popup is open.</summary>
    [ObservableValue] public bool openWindowFullyOverlaysUi { get; private set => Set(ref field, value); }

    /// <summary>Whoever needs the player's whole attention sets it, and takes it back.</summary>
    [ObservableValue] public bool swipeableSidePanelsAreDisabled { get; set => Set(ref field, value); }

    /// <summary>The boxes of building orders and of movements are there even when there is nothing to tell.</summary>
    [ObservableValue] public bool showsEmptyBoxes { get; set => Set(ref field, value); }

    /// <summary>The opacity of the sign for a missing connection; it comes and goes.</summary>
    [ObservableValue] public float networkIssuesFadeValue { get; private set => Set(ref field, value); }

    [Stored] public float fadeSpeed { get; set; } = 1;

    [Stored] public float minFadeValue { get; set; } = 0.33f;

    [Stored] public float maxFadeValue { get; set; } = 0.95f;

    public virtual void Init()
    {
        StageServiceProvider.Get<ISharedUIService>().MainUIStateController = this;
        device = StageServiceProvider.Get<IDeviceFunctionsService>();
        responses = StageServiceProvider.Get<IServerResponseService>();
        StageServiceProvider.Get<IWindowsService>().OnWindowsChanged += UpdateWindowAmount;
        StageServiceProvider.Get<ISceneService>().ViewChanged += SetView;
        mainUIView = MainUIView.Village;
    }

    public virtual void SetVisibleSidePanel(VisibleSidePanel panel)
    {
        currentVisibleSidePanel = panel;
        AnalyticsHelper.Log(AnalyticsHelper.SidePanelChanged, new Dictionary<string, object?> { [AnalyticsHelper.SidePanel] = panel.ToString() });
    }

    [UICallable]
    public virtual void SwitchToVillageView()
    {
        if (StageServiceProvider.Get<ISceneService>().SwitchToVillageView())
            SetView(MainUIView.Village);
    }

    [UICallable]
    public virtual void SwitchToResourcesView()
    {
        if (StageServiceProvider.Get<ISceneService>().SwitchToResourcesView())
            SetView(MainUIView.Resources);
    }

    /// <summary>The map may still have to be loaded, so it counts as shown only when the scene service says so.</summary>
    [UICallable]
    public virtual void SwitchToMapView()
    {
        var village = OwnVillage.Get(OwnPlayer.Get().currentVillageId);
        if (StageServiceProvider.Get<ISceneService>().SwitchToMapView(village.x, village.y))
            StageServiceProvider.Get<IMapPositionService>()?.GoToCurrentPosition();
    }

    /// <summary>Back from another scene to the view that was there.</summary>
    [UICallable]
    public void SwitchToMainView()
    {
        switch (mainUIView)
        {
            case MainUIView.Village:
                SwitchToVillageView();
                break;
            case MainUIView.Resources:
                SwitchToResourcesView();
                break;
            case MainUIView.Map:
                SwitchToMapView();
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(mainUIView), mainUIView, null);
        }
    }

    public void SetView(MainUIView view)
    {
        if (view == mainUIView)
            return;
        // The event has always told the view before the last one; whoever reads the statistics counts on it.
        AnalyticsHelper.Log(AnalyticsHelper.MainUIViewChanged, new Dictionary<string, object?>
        {
            [AnalyticsHelper.ActiveUIView] = view.ToString(),
            [AnalyticsHelper.PreviousUIView] = previousMainUIView.ToString(),
        });
        previousMainUIView = mainUIView;
        mainUIView = view;
    }

    /// <summary>What the scene service shows is true, also when it comes later than it was asked for.</summary>
    public void SetView(string viewName)
    {
        switch (viewName)
        {
            case SceneService.VillageViewObjectContainerName:
                SetView(MainUIView.Village);
                break;
            case SceneService.ResourcesViewObjectContainerName:
                SetView(MainUIView.Resources);
                break;
            case SceneService.MapViewObjectContainerName:
                SetView(MainUIView.Map);
                break;
        }
    }

    public void UpdateWindowAmount()
    {
        var windows = StageServiceProvider.Get<IWindowsService>();
        openWindows = windows.GetOpenWindowAmount(ignorePopups: true);
        openWindowFullyOverlaysUi = windows.GetOpenWindowAmount(ignorePopups: false) > 0;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Init();
    }

    protected override void OnFrame()
    {
        if (device is not null)
            keyboardHeight = (int)MathF.Round(device.GetKeyboardHeight() / Node.Scale.Y, MidpointRounding.ToEven);
        networkIssuesDetected = responses?.HasFailedRequests(FailureType.NetworkIssue) == true;
        networkIssuesText = networkIssuesDetected ? Failures.Waiting : "";
        networkIssuesFadeValue = networkIssuesDetected
            ? Math.Clamp(networkIssuesFadeValue + Clock.DeltaTime * MathF.Sin((float)Clock.GameTime * fadeSpeed), minFadeValue, maxFadeValue)
            : 0;
    }
}
