/*
 * Makes windows from blueprints, puts them on the screen and keeps closed ones for reuse.
 * ShowWindow finds or builds the instance for an id, hangs it into a container and hands it to
 * windowNavigationController, which holds what is open and in which order. A hidden window stays
 * in instantiatedWindows; openUntil notes when it was last seen open, and a repeated look destroys
 * the one closed longest when there are too many. Blueprints have to be set, as OnCreated does,
 * before a window can be made.
 */
using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using Velmora.Framework;

namespace DODezade.Services;

/// <inheritdoc cref="IWindowsService"/>
public sealed class WindowsService : Component, IWindowsService
{
    private const float FadeTime = 0.16f;

    /// <summary>A closed window is quickly there again; after so many others, or when nobody plays, it only takes room.</summary>
    private const int MostKept = 12;
    /// <summary>
    /// Both the interval of DestroyOldest and the time a window must have been closed before it may
    /// be destroyed.
    /// </summary>
    private const double SecondsBetweenLooks = 1;

    private readonly Dictionary<DetailWindows, ViewBlueprint> availableWindows = [];
    /// <summary>
    /// It may still hold windows that ended with their scene; Find takes those for absent.
    /// </summary>
    private readonly Dictionary<DetailWindows, DetailWindowController> instantiatedWindows = [];
    /// <summary>
    /// The real time at which a window was last seen open, or first noticed. Open windows are in it
    /// too and count towards MostKept.
    /// </summary>
    private readonly Dictionary<DetailWindows, double> openUntil = [];
    private readonly WindowNavigationController windowNavigationController = new();
    private DetailWindowController? question;
    private double askedAt;

    public event Action? OnWindowsChanged;

    public DetailWindowToBlueprint blueprintConfig { get; set; } = new();

    public IReadOnlyDictionary<DetailWindows, ViewBlueprint> AvailableWindows => availableWindows;

    public IReadOnlyDictionary<DetailWindows, DetailWindowController> InstantiatedWindows => instantiatedWindows;

    public IReadOnlyList<DetailWindowController> OpenWindows => windowNavigationController.GetNavigationStack;

    public bool SetAvailableWindowsBlueprints(IReadOnlyDictionary<DetailWindows, ViewBlueprint>? blueprints, bool checkWindowsBlueprintExistance)
    {
        // The former blueprints stay in use then, and the check for missing ones doesn't run.
        if (blueprints is null or { Count: 0 })
        {
            LogsHelper.DebugLog("The windows blueprint input is null or empty.", nameof(WindowsService));
            return false;
        }

        availableWindows.Clear();
        foreach (var (window, blueprint) in blueprints)
            availableWindows.TryAdd(window, blueprint);
        if (checkWindowsBlueprintExistance)
            CheckForWindowsBlueprintsExistence();
        return true;
    }

    public DetailWindowController? ShowWindow(DetailWindows windowToOpen, bool deactivateLastWindow, Node? parentObject = null)
    {
        if (GetWindowInstance(windowToOpen) is not { } window)
            return null;
        window.WindowID = windowToOpen;
        // Without a given parent the flag decides: what replaces the others goes to the detail
        // container, what lies on top to the popup container.
        var parent = parentObject ?? ContainerOf(isForPopups: !deactivateLastWindow);
        if (!EngineObject.IsMissing(parent))
        {
            using var rows = Repeat.PostponeRows();
            window.Node.SetParent(parent);
            parent.SetActive(true);
            window.Node.SetActive(true);
            Databinding.ReInitializeAllUnder(window.Node);
        }

        // The window joins the stack even when no container was found for it.
        windowNavigationController.Show(window, deactivateLastWindow);
        OnWindowsChanged?.Invoke();
        return window;
    }

    public void HideWindow(DetailWindows windowToHide)
    {
        if (Find(windowToHide) is not { } window)
        {
            LogsHelper.LogWarning($"Window '{windowToHide}' has not been instantiated: can't hide it.", nameof(WindowsService));
            return;
        }

        if (window.Node.ActiveSelf)
        {
            // Only a window whose parents are on as well has a picture to fade, and it is taken
            // before the node is switched off.
            if (window.Node.Active)
                Leave(window.Node);
            window.Node.SetActive(false);
            windowNavigationController.Back(window.Node);
        }

        OnWindowsChanged?.Invoke();
    }

    public void DestroyWindow(DetailWindows windowToDestroy)
    {
        if (Find(windowToDestroy) is not { } window)
        {
            LogsHelper.LogWarning($"Window '{windowToDestroy}' has not being instantiated: can't destroy it.", nameof(WindowsService));
            return;
        }

        // Back comes before the node is destroyed, so that the window below is switched on. A
        // window that isn't open skips it, since an empty stack logs a warning.
        if (windowNavigationController.GetNavigationStack.Contains(window))
            windowNavigationController.Back(window.Node);
        // Its entry in openUntil stays until DestroyClosed meets it and finds no window.
        instantiatedWindows.Remove(windowToDestroy);
        window.Node.Destroy();
        OnWindowsChanged?.Invoke();
    }

    public int GetOpenWindowAmount(bool ignorePopups) => windowNavigationController.GetOpenWindowAmount(ignorePopups);

    /// <summary>
    /// Builds the window, switched off, if there is none yet. Null means an unknown id or a
    /// controller of another type.
    /// </summary>
    public T? GetWindow<T>(DetailWindows window) where T : DetailWindowController => GetWindowInstance(window) as T;

    protected override void OnCreated()
    {
        SetAvailableWindowsBlueprints(blueprintConfig.windowsBlueprints, checkWindowsBlueprintExistance: true);
        RepeatedCallHelper.RepeatedCalling(DestroyOldest, SecondsBetweenLooks, Node);
        Findings.Forgetting += DestroyClosed;
        Device.Closing += AskBeforeEnd;
    }

    protected override void OnDestroyed()
    {
        Findings.Forgetting -= DestroyClosed;
        Device.Closing -= AskBeforeEnd;
        base.OnDestroyed();
    }

    /// <summary>Once: whoever closes the program again instead of answering means it.</summary>
    private bool AskBeforeEnd()
    {
        // Nothing is asked if nothing is unsaved, or if the last question still lies on top and
        // this is no second click. So a quick double closing asks again, and a later one goes
        // through.
        if (OpenWindows.LastOrDefault(static window => window.HasUnsaved) is not { } unsaved || !Interaction.IsSecondClick(askedAt) && OpenWindows[^1] == question)
            return false;
        // Leave runs before the topmost window is noted, so that a question it opens is the one
        // remembered.
        unsaved.Leave(() =>
        {
            unsaved.Hide();
            Device.Quit();
        });
        (question, askedAt) = (OpenWindows[^1], Clock.GameTime);
        return true;
    }

    /// <summary>One at a time, and never under the player's hand: it takes some milliseconds.</summary>
    private void DestroyOldest()
    {
        NoteOpen();
        // Twelve may stay; with a thirteenth the one with the earliest time goes. Should that be
        // an open one, NoteOpen has just renewed its time and DestroyClosed leaves it.
        if (openUntil.Count > MostKept && InputState.Touches.Count == 0)
            DestroyClosed(openUntil.MinBy(static window => window.Value).Key);
    }

    private void DestroyClosed()
    {
        NoteOpen();
        // The keys are copied, since the loop removes entries.
        foreach (var window in openUntil.Keys.ToArray())
            DestroyClosed(window);
    }

    private void NoteOpen()
    {
        foreach (var (id, window) in instantiatedWindows)
        {
            // An open window gets the present time at each look and a new one gets it once; a
            // closed one keeps the time of the last look that saw it open.
            if (window.Node.Active || windowNavigationController.GetNavigationStack.Contains(window) || !openUntil.ContainsKey(id))
                openUntil[id] = Clock.RealTime;
        }
    }

    /// <summary>
    /// Needs an entry in openUntil, and NoteOpen just before. A window last seen open at 100.0
    /// stays at 100.5, because 100.0 is not below 99.5, and goes at 101.5.
    /// </summary>
    private void DestroyClosed(DetailWindows id)
    {
        // One that was just made may be about to open.
        if (openUntil[id] >= Clock.RealTime - SecondsBetweenLooks)
            return;
        openUntil.Remove(id);
        if (Find(id) is not { } window)
            return;
        // Nobody is told: drawers close when windows come and go, and the player sees none of this one.
        instantiatedWindows.Remove(id);
        window.Node.Destroy();
        ViewLibrary.Forget(window.availableTabs.Append(availableWindows[id]).Select(static blueprint => blueprint.View));
    }

    private DetailWindowController? GetWindowInstance(DetailWindows window)
    {
        if (!availableWindows.TryGetValue(window, out var blueprint))
        {
            LogsHelper.LogError($"Window '{window}' does not exist. Please use an existing window.", nameof(WindowsService));
            return null;
        }

        if (Find(window) is { } known)
            return known;
        // It is awake for a moment, so that it can be filled before it is shown.
        var made = blueprint.Make<DetailWindowController>(ContainerOf(isForPopups: true) ?? ContainerOf(isForPopups: false) ?? Node);
        made.Node.SetActive(false);
        return instantiatedWindows[window] = made;
    }

    private DetailWindowController? Find(DetailWindows window) =>
        instantiatedWindows.TryGetValue(window, out var known) && !EngineObject.IsMissing(known) ? known : null;

    private static Node? ContainerOf(bool isForPopups)
    {
        var screen = StageServiceProvider.Get<ISharedUIService>();
        var container = isForPopups ? screen.PopupWindowsContainer : screen.DetailWindowsContainer;
        return EngineObject.IsMissing(container) ? null : container;
    }

    /// <summary>The window is closed at once; its picture fades.</summary>
    private static void Leave(Node window)
    {
        // The still has a node of its own, so the window can be switched off while it fades; the
        // tween destroys that node at its end.
        var still = Still.Of(window);
        var group = still.Node.Add<OpacityGroup>();
        Tween.To(() => group.Alpha, alpha => group.Alpha = alpha, 0, FadeTime).For(still).Then(still.Node.Destroy);
    }

    private void CheckForWindowsBlueprintsExistence()
    {
        // An id without an entry and one with a null blueprint both count as missing.
        var missing = DetailWindowToBlueprint.All.Where(window => availableWindows.GetValueOrDefault(window) is null).ToArray();
        if (missing.Length > 0)
            throw new ApplicationException($"Blueprint is missing for window {string.Join(", ", missing)}. Please configure the WindowsService with all the windows blueprints.");
    }
}
