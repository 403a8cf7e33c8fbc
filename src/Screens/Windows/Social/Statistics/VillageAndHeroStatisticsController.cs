/*
 * Switches one page between villages and heroes and passes a search on to the tab that is shown.
 * The current sub-tab decides which search popup opens; its result is kept here for display and
 * handed to the child tab, which loads the matching page. Each change of sub-tab, and each new
 * visit, drops both results.
 */
using DODezade.UIComponents.Popups.Search;

namespace DODezade.UIComponents.Windows.Statistics;

/// <summary>Villages and heroes share a page.</summary>
public sealed class VillageAndHeroStatisticsController : DetailWindowTabController
{
    public enum SubTab
    {
        Village = 1,
        Hero = 2,
    }

    [Stored] public StatisticsHeroTabController? heroTab { get; set; }

    [Stored] public StatisticsVillageTabController? villageTab { get; set; }

    [ObservableValue]
    public SubTab currentSubTab
    {
        get;
        private set
        {
            // chosenSubTab is worked out from this value and has no notice of its own, so its
            // observers are told here, and only after a real change.
            if (Set(ref field, value))
                NotifyObservers(nameof(chosenSubTab));
        }
    } = SubTab.Village;

    /// <summary>The same for a row of choices, which counts from 0.</summary>
    [ObservableValue]
    public int chosenSubTab
    {
        // Village, 1, is choice 0 and Hero, 2, is choice 1; the setter adds the 1 again.
        get => (int)currentSubTab - 1;
        set => SetSubTab((SubTab)(value + 1));
    }

    [ObservableValue] public Village? searchForVillage { get; private set => Set(ref field, value); }

    [ObservableValue] public Player? searchForPlayer { get; private set => Set(ref field, value); }

    /// <summary>
    /// The assignments run from left to right, so both searches are empty before observers hear of
    /// the new sub-tab.
    /// </summary>
    [UICallable]
    public void SetSubTab(SubTab subTab) => (searchForPlayer, searchForVillage, currentSubTab) = (null, null, subTab);

    [UICallable]
    public void OpenPlayerSearch()
    {
        if (currentSubTab == SubTab.Village)
        {
            Opener.ShowPopup<VillageSearchPopupController>(DetailWindows.VillageSearchPopup, popup => popup.Setup(village =>
            {
                searchForVillage = village;
                // The tab may not be there, in which case only the name of the village is kept.
                villageTab?.SearchForVillage(village);
            }));
        }
        else
        {
            Opener.ShowPopup<PlayerSearchPopupController>(DetailWindows.PlayerSearchPopup, popup => popup.Setup(player =>
            {
                searchForPlayer = player;
                heroTab?.SearchForPlayer(player);
            }));
        }
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        SetSubTab(SubTab.Village);
    }
}
