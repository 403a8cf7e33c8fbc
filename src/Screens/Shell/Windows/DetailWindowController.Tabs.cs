using System.Numerics;
using DODezade.Utilities;
using Velmora.Screens.Kit;

namespace DODezade.UIComponents.Windows;

// The pages of a window. Each is made when it is first shown, and kept.
public partial class DetailWindowController
{
    private const float TabChangeTime = 0.3f;

    private readonly List<DetailWindowTabController?> instantiatedTabs = [];
    private Sequence? mySequence;
    private bool skipDefaultTab;

    /// <summary>The page that is shown; -1 before the first one.</summary>
    [ObservableValue]
    public int currentWindowTab
    {
        get;
        private set
        {
            if (Set(ref field, value))
                NotifyObservers(nameof(chosenTab));
        }
    } = -1;

    /// <summary>The same for the row of tabs, which is told when a page was refused.</summary>
    [ObservableValue]
    public int chosenTab
    {
        get => currentWindowTab < 0 ? defaultTab : currentWindowTab;
        set
        {
            // The row also repeats what it was told.
            if (value == chosenTab)
                return;
            SetWindowTab(value);
            RequestLateNotifyObservers(nameof(chosenTab));
        }
    }

    /// <summary>Shown when nobody chooses one.</summary>
    [Stored] public int defaultTab { get; set; }

    /// <summary>The views of the pages, in the order of the tabs.</summary>
    [Stored] public List<ViewBlueprint> availableTabs { get; set; } = [];

    /// <summary>Where the pages are put; without one, the element <see cref="Pages"/> of the view.</summary>
    [Stored] public Node? contentMask { get; set; }

    [Stored] public List<int> tabsOnlyWithPlus { get; set; } = [];

    [Stored] public List<int> tabsOnlyWithGold { get; set; } = [];

    /// <summary>Shows a page and returns it; none when the window has no pages or the player hasn't paid for this one.</summary>
    [UICallable]
    public virtual DetailWindowTabController? SetWindowTab(int newTabIndex)
    {
        if (WindowID != 0)
            Report(AnalyticsHelper.DetailWindowTabOpen, newTabIndex);
        mySequence?.Complete();
        if (availableTabs.Count == 0)
            return null;
        var index = Math.Clamp(newTabIndex, 0, availableTabs.Count - 1);
        if (OfferFor(index) is { } offer)
        {
            // Whoever takes the offer gets what led him to it.
            Opener.ShowPopup(offer)?.OnHide += () =>
            {
                if (IsRunning && OfferFor(index) is null)
                    SetWindowTab(index);
            };
            return null;
        }

        skipDefaultTab = true;
        using var rows = Repeat.PostponeRows();
        var old = currentWindowTab >= 0 ? PageAt(currentWindowTab) : null;
        if (index == currentWindowTab && old is not null)
        {
            old.OnOpen(index);
            return old;
        }

        var page = PageAt(index) ?? MakePage(index);
        Change(old, page, isForward: currentWindowTab < index);
        currentWindowTab = index;
        page.OnOpen(index);
        Databinding.ReInitializeAllUnder(page.Node);
        return page;
    }

    /// <summary>Shows the first page of this kind; when there is none, the first page, and returns none.</summary>
    public virtual T? SetWindowTab<T>() where T : DetailWindowTabController =>
        SetWindowTab(availableTabs.FindIndex(static tab => tab.Is<T>())) as T;

    public void OpenDefaultTab()
    {
        // A window is awake for a moment when it is made, long before it is shown.
        if (IsRunning && availableTabs.Count > 0 && !skipDefaultTab)
            SetWindowTab(defaultTab);
    }

    /// <summary>What fades a page as a whole.</summary>
    public static OpacityGroup? GetCanvasGroup(DetailWindowTabController? tab) => IsMissing(tab) ? null : tab.Node.GetOrAdd<OpacityGroup>();

    private DetailWindowTabController? PageAt(int index) =>
        index < instantiatedTabs.Count && !IsMissing(instantiatedTabs[index]) ? instantiatedTabs[index] : null;

    private DetailWindowTabController MakePage(int index)
    {
        var place = contentMask ??= Node.GetInChildren<Pages>(includeInactive: true).FirstOrDefault()?.Node
            ?? throw new InvalidOperationException($"\"{Node.Path}\" has pages but no place for them: put <Pages /> into its view.");
        var page = availableTabs[index].Make<DetailWindowTabController>(place);
        page.parentWindowController = this;
        page.Node.Get<Box>()!.Stretch();
        while (instantiatedTabs.Count <= index)
            instantiatedTabs.Add(null);
        instantiatedTabs[index] = page;
        return page;
    }

    // Forwards the old page flies towards the player, backwards away from him; the new one comes from the other side.
    private void Change(DetailWindowTabController? old, DetailWindowTabController page, bool isForward)
    {
        var (oldGroup, group) = (GetCanvasGroup(old), GetCanvasGroup(page)!);
        page.Node.Scale = new(isForward ? 0 : 2);
        group.Alpha = 0;
        page.Node.SetActive(true);
        mySequence = new Sequence()
            .Insert(0, Tween.To(() => page.Node.Scale, scale => page.Node.Scale = scale, Vector3.One, TabChangeTime).For(page))
            .Insert(0, Tween.To(() => group.Alpha, alpha => group.Alpha = alpha, 1, TabChangeTime).For(page));
        mySequence.For(this);
        if (old is null || oldGroup is null)
            return;

        // A page on its way out must not catch what is meant for the new one.
        (oldGroup.Alpha, oldGroup.Interactable, oldGroup.BlocksHits) = (1, false, false);
        mySequence
            .Insert(0, Tween.To(() => old.Node.Scale, scale => old.Node.Scale = scale, new(isForward ? 2 : 0), TabChangeTime).For(old))
            .Insert(0, Tween.To(() => oldGroup.Alpha, alpha => oldGroup.Alpha = alpha, 0, TabChangeTime).For(old))
            .Then(() =>
            {
                old.Node.SetActive(false);
                old.Node.Scale = Vector3.One;
                (oldGroup.Alpha, oldGroup.Interactable, oldGroup.BlocksHits) = (1, true, true);
            });
    }

    private void MarkTabsThatCost()
    {
        var tabs = Node.GetInChildren<Tab>(includeInactive: true).ToList();
        foreach (var index in tabsOnlyWithPlus.Concat(tabsOnlyWithGold).Where(index => index < tabs.Count))
            tabs[index].CostsGold = OfferFor(index) is not null;
    }

    private DetailWindows? OfferFor(int tab)
    {
        if (!tabsOnlyWithPlus.Contains(tab) && !tabsOnlyWithGold.Contains(tab))
            return null;
        var features = OwnPlayer.GetNoFetch().goldFeatures;
        return tabsOnlyWithPlus.Contains(tab) && features?.velmoraPlus?.isActive != true ? DetailWindows.GoldShopAdvantagesPopup
            : tabsOnlyWithGold.Contains(tab) && features?.goldClub != true ? DetailWindows.GoldActivationPopup
            : null;
    }
}
