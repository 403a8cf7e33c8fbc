using System.Numerics;
using DODezade.MainUI;
using RADadedudev.PointerExtension;
using Velmora.Screens.Kit;

namespace DODezade.UIComponents;

/// <summary>
/// A panel that the player pulls in from an edge of the screen, or by one of its handles. While the finger moves,
/// <see cref="currentValue"/> follows it; when it lets go, the panel settles at the nearer end.
/// </summary>
public class SwipeablePanel : ViewModel
{
    private const float SidePanelHorizontalArea = 0.15f;
    private const float SidePanelCloseHorizontalArea = 0.5f;
    private const float MostAcross = 0.05f;

    /// <summary>In canvas units. A mouse pushes the map everywhere, so it pulls panels in only from the strip in which their handles stand.</summary>
    private const float EdgeOfMap = 24;

    /// <summary>In canvas units: so far a push may begin anywhere.</summary>
    private const float Wobble = 8;

    private Canvas? myParentCanvas;
    private float downPosition;

    public enum SwipeStatus
    {
        None = 0,
        PreSwipe = 1,
        Swiping = 2,
    }

    public event Action<bool>? PanelExpandedStatusChanged;

    [ObservableValue] public float currentValue { get; private set => Set(ref field, value); }

    [ObservableValue, Stored] public MainUIStateController.VisibleSidePanel sidePanel { get; set => Set(ref field, value); }

    [ObservableValue, Stored] public bool isExpanded { get; set => Set(ref field, value); }

    /// <summary>Swipes that begin at the edge of the screen are taken.</summary>
    [ObservableValue, Stored] public bool shouldBeActive { get; set => Set(ref field, value); } = true;

    [Stored] public List<Node> swipeableElements { get; set; } = [];

    [Stored] public float expandedPositionValue { get; set; } = 1;

    [Stored] public float contractedPositionValue { get; set; }

    /// <summary>How far the finger goes for one unit of <see cref="currentValue"/>; 0 for 1.</summary>
    [Stored] public float valueMultiplicator { get; set; }

    [Stored] public Vector2 directionToOpen { get; set; } = new(1, 0);

    /// <summary>In milliseconds.</summary>
    [Stored] public float timeUntilSwipeStart { get; set; } = 200;

    [Stored] public float allowedSwipeAreaInPercent { get; set; } = 10;

    public SwipeStatus GetSwipeStatus { get; private set; }

    /// <summary>What a finger is about to do with any of them; nothing else follows it meanwhile.</summary>
    public static SwipeStatus CurrentSwipe => GetInstancesOf<SwipeablePanel>().Select(static panel => panel.GetSwipeStatus).DefaultIfEmpty().Max();

    /// <summary>At both sides a finger is for the panels alone: so close to the edge it hits nothing smaller.</summary>
    public static bool TakesPushFrom(Vector2 place) => InputState.IsFinger && place.X / Screen.Width is (< SidePanelHorizontalArea or > 1 - SidePanelHorizontalArea);

    /// <summary>Where texts run from right to left, the panels have changed sides.</summary>
    private Vector2 WayToOpen => Screen.IsRightToLeft ? directionToOpen with { X = -directionToOpen.X } : directionToOpen;

    /// <summary>Somebody needs the player's whole attention, or a window lies where the panel would come in.</summary>
    private bool IsSwipeRefused => sidePanel != MainUIStateController.VisibleSidePanel.None
        && StageServiceProvider.Get<ISharedUIService>().MainUIStateController is { } main
        && (main.swipeableSidePanelsAreDisabled || main.openWindowFullyOverlaysUi || (main.currentVisibleSidePanel != MainUIStateController.VisibleSidePanel.None && main.currentVisibleSidePanel != sidePanel));

    public void Init(bool expanded, float contracted, float whenExpanded, List<Node> handles, float multiplicator)
    {
        ArgumentNullException.ThrowIfNull(handles, nameof(swipeableElements));
        (isExpanded, contractedPositionValue, expandedPositionValue, valueMultiplicator) = (expanded, contracted, whenExpanded, multiplicator);
        swipeableElements = handles;
        currentValue = isExpanded ? expandedPositionValue : contractedPositionValue;
        myParentCanvas = Node.GetInParents<Canvas>();
        foreach (var handle in handles)
            handle.GetOrAdd<PointerDatabinding>().AddCallback(PointerDatabinding.BindingTarget.PointerDown, StartSwiping);
        MouseInfo.OnMouseDownStatusChanged -= PointerChanged;
        MouseInfo.OnMouseDownStatusChanged += PointerChanged;
    }

    public void StartSwiping(PointerEvent? pointerEvent)
    {
        if (!IsRunning)
            return;
        GetSwipeStatus = SwipeStatus.PreSwipe;
        downPosition = currentValue;
    }

    [UICallable]
    public void SetExpandedStatus(bool newStatus)
    {
        isExpanded = newStatus;
        currentValue = newStatus ? expandedPositionValue : contractedPositionValue;
        GetSwipeStatus = SwipeStatus.None;
        PanelExpandedStatusChanged?.Invoke(newStatus);
        StageServiceProvider.Get<ISharedUIService>().MainUIStateController?.SetVisibleSidePanel(newStatus ? sidePanel : MainUIStateController.VisibleSidePanel.None);
    }

    [UICallable]
    public void ToggleExpanded() => SetExpandedStatus(!isExpanded);

    protected override void OnCreated()
    {
        base.OnCreated();
        Init(isExpanded, contractedPositionValue, expandedPositionValue, swipeableElements, valueMultiplicator);
    }

    protected override void OnLateFrame()
    {
        if (GetSwipeStatus == SwipeStatus.PreSwipe)
            Decide();
        if (GetSwipeStatus == SwipeStatus.Swiping)
            Follow();
    }

    protected override void OnDisabled() => GetSwipeStatus = SwipeStatus.None;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        MouseInfo.OnMouseDownStatusChanged -= PointerChanged;
    }

    private void PointerChanged(MouseInfo.MouseButton button, bool isDown)
    {
        if (isDown && shouldBeActive && IsRunning && !IsSwipeRefused && IsInEdge(MouseInfo.instance.mousePosition / new Vector2(Screen.Width, Screen.Height))
            && !MouseInfo.instance.overUIElements.Exists(IsFollowingFinger))
            StartSwiping(null);
    }

    /// <summary>An open panel is pushed out by itself, wherever the finger takes it; here only from the dark strip beside it.</summary>
    private bool IsFollowingFinger(Node node) => node.GetInParents<Slider>() is not null || (isExpanded && node.GetInParents<Drawer>() is not null);

    private bool IsInEdge(Vector2 place)
    {
        var way = WayToOpen;
        var along = (place * way).Length();
        var across = new Vector2(place.X * way.Y, place.Y * way.X).Length();
        if (way.Y != 0)
            return along > 0.9f;
        var isOnMap = StageServiceProvider.Get<ISharedUIService>().MainUIStateController?.mainUIView == MainUIStateController.MainUIView.Map;
        var area = isOnMap && !InputState.IsFinger ? EdgeOfMap / Screen.Width : SidePanelHorizontalArea;
        var (low, high) = (area, 1 - area);
        if (way.X < 0)
            low = isExpanded ? SidePanelCloseHorizontalArea : 0;
        else
            high = isExpanded ? SidePanelCloseHorizontalArea : 1;
        return across is > 0.1f and < 0.9f && (along < low || along > high);
    }

    /// <summary>
    /// A press becomes a swipe when it has gone far enough the right way, and for long enough: a quicker push is for the world, unless the
    /// panel lies over that.
    /// </summary>
    private void Decide()
    {
        var pointer = MouseInfo.instance;
        var push = pointer.mousePosition - pointer.mouseDownPos;
        var moved = push / new Vector2(Screen.Width, Screen.Height);
        var way = isExpanded ? -WayToOpen : WayToOpen;
        var along = Vector2.Dot(moved, way);
        if (!pointer.mouseDown || new Vector2(moved.X * way.Y, moved.Y * way.X).Length() > MostAcross || !IsStraight(push, way))
            GetSwipeStatus = SwipeStatus.None;
        else if (along > allowedSwipeAreaInPercent / 100 && (isExpanded || Clock.GameTime - pointer.mouseDownStartTime > timeUntilSwipeStart / 1000))
            GetSwipeStatus = SwipeStatus.Swiping;
    }

    private static bool IsStraight(Vector2 push, Vector2 way)
    {
        var along = Vector2.Dot(push, way);
        return along >= -Wobble && (push - way * along).Length() <= Wobble + MathF.Max(0, along) / 3;
    }

    private void Follow()
    {
        var pointer = MouseInfo.instance;
        var isOver = pointer.mouseDragging;
        var travel = isOver ? Vector2.Zero : (pointer.mousePosition - pointer.mouseDownPos) / (myParentCanvas?.Node.Scale.X ?? 1);
        var way = directionToOpen.X == 0 ? travel.Y : Screen.IsRightToLeft ? -travel.X : travel.X;
        currentValue = Math.Clamp(
            downPosition + way / (valueMultiplicator == 0 ? 1 : valueMultiplicator),
            Math.Min(contractedPositionValue, expandedPositionValue),
            Math.Max(contractedPositionValue, expandedPositionValue));
        if (isOver || !pointer.mouseDown)
            SetExpandedStatus(MathF.Abs(currentValue - contractedPositionValue) >= MathF.Abs(currentValue - expandedPositionValue));
    }
}
