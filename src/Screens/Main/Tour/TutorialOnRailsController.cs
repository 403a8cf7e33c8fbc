/*
 * Works as a state machine over currentStepEnum: BeginTutorial enters the first step after Start,
 * and each InterceptClick carries out the current step and prepares the next. To prepare a step is
 * to lift a control on DarkBackground, give the spotlight and the finger the same box to tap, and
 * let SetStep choose the text. While a popup opens or the stocks move, the touch target is taken
 * away and comes back after a delay. The side panel has a second way on, since moving it by hand
 * also leads to ShowVillages. OnStarted changes settings of the main screen that Finish puts back
 * before it stores IsDone and destroys the node.
 */
using System.Globalization;
using System.Numerics;
using DODezade.UIComponents;
using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using Velmora.Screens.Kit;
using Velmora.Screens.Main;

namespace DODezade.MainUI;

/// <summary>
/// Leads a new player once through the controls of the main screen. At each step one of them stands out from a dark ground, a finger
/// points at it, and a tap on it is carried out by the tour. Nothing else answers meanwhile, neither to the pointer nor to a key.
/// </summary>
public class TutorialOnRailsController : VDMViewModel
{
    public const string TutorialOnRailsCompletionFlagPrefsKey = "TutorialOnRailsCompleted";

    private const float TimeToLetPopupsExpand = 0.3f;

    /// <summary>
    /// Filled once in OnStarted from the children whose names parse as whole numbers; if two carry
    /// the same number, the later one wins.
    /// </summary>
    private readonly Dictionary<int, Box> textPositions = [];
    private MainUIStateController screen = null!;
    /// <summary>
    /// Null until ShowSideMenu finds it, so OnDestroyed has to check it: a tour that ends in
    /// OnStarted or is destroyed early never had a panel.
    /// </summary>
    private SwipeablePanel? rightSideSwipeablePanel;
    /// <summary>
    /// Popups stay in here after ClosePopup, so one that still runs while it hides isn't taken for
    /// a foreign window by OnLateFrame.
    /// </summary>
    private readonly HashSet<DetailWindowController> ownPopups = [];
    private DetailWindowController? popup;

    /// <summary>
    /// The numbers are part of the lookup: SetStep builds the key "tutorial_title_2" from MainMenu
    /// and searches textPositions for 2. Whoever renumbers a step must rename its texts and its
    /// position node too.
    /// </summary>
    public enum TutorialSteps
    {
        Start = 0,
        BottomNavigation = 1,
        MainMenu = 2,
        ResourceBarFold = 3,
        ResourceBarUnfold = 4,
        RightSideNavigation = 5,
        BuildingActivity = 6,
        RallyPoint = 7,
        SideMenus = 8,
        VillagesList = 9,
    }

    /// <summary>Whoever has seen it on this device isn't led through it again.</summary>
    public static bool IsDone
    {
        get => Preferences.Plain.GetInt(TutorialOnRailsCompletionFlagPrefsKey) >= 1;
        set => Preferences.Plain.SetInt(TutorialOnRailsCompletionFlagPrefsKey, value ? 1 : 0);
    }

    [ObservableValue] public TutorialSteps currentStepEnum { get; private set => Set(ref field, value); }

    /// <summary>
    /// Counts differently from the enum: OpenPopup calls SetStep without Next, so MainMenu still
    /// shows 1 like BottomNavigation, and BuildingActivity shows 4 like RightSideNavigation. That
    /// is how nine steps after Start end at 7, the value OnStarted gives totalSteps.
    /// </summary>
    [ObservableValue] public int currentStepNumber { get; private set => Set(ref field, value); }

    [ObservableValue] public int totalSteps { get; private set => Set(ref field, value); }

    /// <summary>This step has a title and a text.</summary>
    [ObservableValue] public bool showText { get; private set => Set(ref field, value); }

    /// <summary>The player can tap what the finger points at.</summary>
    [ObservableValue] public bool catchClicks { get; private set => Set(ref field, value); }

    /// <summary>Another window wants something first: the tour waits behind it.</summary>
    [ObservableValue] public bool isWaiting { get; private set => Set(ref field, value); }

    [Stored] public Node? TutorialText { get; set; }

    /// <summary>Its children are called by the number of the step whose text they hold.</summary>
    [Stored] public Node? TutorialTextPositions { get; set; }

    [Stored] public Spotlight? DarkBackground { get; set; }

    [Stored] public PointingFinger? Finger { get; set; }

    [UICallable]
    public void BeginTutorial()
    {
        BringToFront("bottom bar");
        SetTouchTarget(Control("more"));
        currentStepNumber = 1;
        SetStep(TutorialSteps.BottomNavigation);
    }

    /// <summary>Does what a tap on the lifted control would do, and goes on.</summary>
    [UICallable]
    public void InterceptClick()
    {
        // Each case is named for the step being left, not the one that begins. Start has no case,
        // so nothing happens before BeginTutorial.
        switch (currentStepEnum)
        {
            case TutorialSteps.BottomNavigation:
                OpenPopup(DetailWindows.MainMenuPopup, TutorialSteps.MainMenu);
                break;
            case TutorialSteps.MainMenu:
                ClosePopup();
                BringToFront("stocks");
                SetTouchTarget(Control("stocks"), showUnder: true, hideCircle: true);
                Next(TutorialSteps.ResourceBarFold);
                break;
            case TutorialSteps.ResourceBarFold:
                // The target goes before the bar moves and comes back 0.3 seconds later, so that
                // no tap is asked for halfway. The text of the next step changes at once, without
                // waiting for it.
                RemoveTouchTarget();
                ToggleStocks();
                After(TimeToLetPopupsExpand, () => SetTouchTarget(Control("stocks"), showUnder: true, hideCircle: true));
                Next(TutorialSteps.ResourceBarUnfold);
                break;
            case TutorialSteps.ResourceBarUnfold:
                ToggleStocks();
                BringToFront("orders");
                SetTouchTarget(Control("orders"), showUnder: true);
                Next(TutorialSteps.RightSideNavigation);
                break;
            case TutorialSteps.RightSideNavigation:
                OpenPopup(DetailWindows.BuildingActivitiesPopup, TutorialSteps.BuildingActivity);
                break;
            case TutorialSteps.BuildingActivity:
                ClosePopup();
                BringToFront("movements");
                SetTouchTarget(Control("movements"), showUnder: true);
                Next(TutorialSteps.RallyPoint);
                break;
            case TutorialSteps.RallyPoint:
                ShowSideMenu();
                break;
            case TutorialSteps.SideMenus:
                ShowVillages();
                break;
            case TutorialSteps.VillagesList:
                Finish();
                break;
        }
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        if (IsDone)
        {
            // Returns before screen is fetched and before anything on the main screen is changed,
            // so there is nothing to put back.
            Node.Destroy();
            return;
        }
        screen = StageServiceProvider.Get<ISharedUIService>().MainUIStateController!;
        (currentStepNumber, totalSteps) = (0, 7);
        foreach (var position in TutorialTextPositions!.Children)
        {
            if (int.TryParse(position.Name, CultureInfo.InvariantCulture, out var step))
                textPositions[step] = position.Get<Box>()!;
        }
        RemoveTouchTarget();
        DarkBackground!.Missed += Finger!.Hop;
        SetStep(TutorialSteps.Start);
        // Whoever has built nothing yet, and sent nobody, sees where it will be told.
        screen.showsEmptyBoxes = true;
        screen.swipeableSidePanelsAreDisabled = true;
    }

    protected override void OnLateFrame() =>
        isWaiting = StageServiceProvider.Get<IWindowsService>().InstantiatedWindows.Values.Any(window => window.IsRunning && !ownPopups.Contains(window));

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Needed when the tour goes while SideMenus waits for the panel. After ShowVillages the
        // handler is already off, and taking it off again does nothing.
        if (rightSideSwipeablePanel is not null)
            rightSideSwipeablePanel.PanelExpandedStatusChanged -= SideMenuMoved;
    }

    /// <summary>
    /// Looks controls up by node name and throws when one is missing, so renaming such a node on
    /// the main screen stops the tour at the step that asks for it. Works only once OnStarted has
    /// set screen.
    /// </summary>
    private Box Control(string name) =>
        screen.Node.Find(name)?.Get<Box>() ?? throw new InvalidOperationException($"The main screen has no \"{name}\" that the tour could show.");

    private void Next(TutorialSteps step)
    {
        currentStepNumber++;
        SetStep(step);
    }

    private void SetStep(TutorialSteps step)
    {
        currentStepEnum = step;
        // A step without a title in the current language is valid: showText turns false and
        // TutorialText stays where it was.
        showText = StageServiceProvider.Get<ILanguageService>().GetLanguageDictionary().ContainsKey($"tutorial_title_{(int)step}");
        if (!showText)
            return;
        if (textPositions.TryGetValue((int)step, out var position))
        {
            TutorialText!.SetParent(position.Node);
            // Anchors and pivot all take the pivot of the position box and the offset is zero, so
            // the same point of both boxes meets: a pivot in one corner lays the text's corner
            // onto that corner.
            var text = TutorialText.Get<Box>()!;
            (text.AnchorMin, text.AnchorMax, text.Pivot, text.Offset) = (position.Pivot, position.Pivot, position.Pivot, Vector2.Zero);
        }
        else
        {
            LogsHelper.LogError($"Tutorial step {step} doesn't have a position defined for its text.", nameof(TutorialOnRailsController));
        }
    }

    private void BringToFront(string control) => DarkBackground!.Lifted = Control(control);

    /// <summary>
    /// A swipe wins over hideCircle when the finger's kind is chosen. Target may be smaller than
    /// what is lifted: BeginTutorial lifts the whole "bottom bar" but lets only "more" be tapped.
    /// </summary>
    private void SetTouchTarget(Box target, bool showUnder = false, bool showSwipe = false, bool hideCircle = false)
    {
        catchClicks = true;
        DarkBackground!.Target = target;
        Finger!.PointAt(target, showSwipe ? FingerKind.Swiping : hideCircle ? FingerKind.Plain : FingerKind.Tapping, showUnder);
    }

    private void RemoveTouchTarget()
    {
        catchClicks = false;
        DarkBackground!.Target = null;
        Finger!.Hide();
    }

    private void OpenPopup(DetailWindows window, TutorialSteps step)
    {
        RemoveTouchTarget();
        popup = Opener.ShowPopup(window);
        if (popup is not null)
            ownPopups.Add(popup);
        // Without a popup both lookups give null, and the delayed call falls back to "bottom bar",
        // so the player still has something to tap. With one, its close button comes first, then
        // its surface.
        DarkBackground!.Lifted = popup?.Node.GetInChildren<Surface>().FirstOrDefault()?.Box;
        var close = popup?.Node.GetInChildren<CloseButton>().FirstOrDefault()?.Box;
        After(TimeToLetPopupsExpand, () => SetTouchTarget(close ?? DarkBackground.Lifted ?? Control("bottom bar")));
        SetStep(step);
    }

    private void ClosePopup()
    {
        popup?.Hide();
        popup = null;
    }

    /// <summary>
    /// Toggles rather than sets a state; ResourceBarFold and ResourceBarUnfold call it once each,
    /// so the second call undoes the first.
    /// </summary>
    private void ToggleStocks() => Control("top menu").Node.Get<SwipeablePanel>()!.ToggleExpanded();

    private void ShowSideMenu()
    {
        // The panels are locked since OnStarted and must be freed here, or the swipe that the
        // finger shows could not move one.
        screen.swipeableSidePanelsAreDisabled = false;
        BringToFront("villages handle");
        SetTouchTarget(Control("villages handle"), showSwipe: true);
        rightSideSwipeablePanel = Control("right panel").Node.Get<SwipeablePanel>();
        rightSideSwipeablePanel!.PanelExpandedStatusChanged += SideMenuMoved;
        Next(TutorialSteps.SideMenus);
    }

    /// <summary>
    /// Any reported movement counts, whichever way the panel went; ShowVillages then expands it
    /// itself.
    /// </summary>
    private void SideMenuMoved(bool isExpanded) => ShowVillages();

    private void ShowVillages()
    {
        // The handler comes off before SetExpandedStatus, since a change reported by that call
        // would otherwise enter ShowVillages again and count a step twice.
        rightSideSwipeablePanel!.PanelExpandedStatusChanged -= SideMenuMoved;
        RemoveTouchTarget();
        rightSideSwipeablePanel.SetExpandedStatus(true);
        screen.swipeableSidePanelsAreDisabled = true;
        DarkBackground!.IsClear = true;
        Next(TutorialSteps.VillagesList);
    }

    private void Finish()
    {
        rightSideSwipeablePanel!.SetExpandedStatus(false);
        screen.swipeableSidePanelsAreDisabled = false;
        screen.showsEmptyBoxes = false;
        IsDone = true;
        Node.Destroy();
    }

    private void After(float seconds, Action action) => RepeatedCallHelper.CallDelayed(action, seconds, Node);
}
