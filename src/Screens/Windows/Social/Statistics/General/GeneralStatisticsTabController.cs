/*
 * Keeps track of which statistics section is open and lets a section load itself only while it is
 * the open one. The tab starts with the server progression, and ToggleView moves between sections.
 * A section compares its stored view with the tab's currentView when it is enabled, and calls its
 * own Setup on a match.
 */
using DODezade.Utilities;

namespace DODezade.UIComponents.Windows.Statistics;

/// <summary>How the world and the player have done, one section at a time.</summary>
public sealed class GeneralStatisticsTabController : DetailWindowTabController
{
    public enum StatisticView
    {
        None = 0,
        ServerProgression = 1,
        PopulationRank = 2,
        ResourcesRank = 3,
        MilitaryStrength = 4,
        CulturePoints = 5,
    }

    [ObservableValue] public StatisticView currentView { get; private set => Set(ref field, value); }

    /// <summary>
    /// Choosing the open section closes it: CulturePoints chosen twice ends at None.
    /// </summary>
    [UICallable]
    public void ToggleView(StatisticView view) => currentView = view == currentView ? StatisticView.None : view;

    protected override void OnStarted()
    {
        base.OnStarted();
        currentView = StatisticView.ServerProgression;
    }
}

/// <summary>One section: it asks for its figures each time it is opened.</summary>
public abstract class BaseStatisticsController : VDMViewModel
{
    [Stored] public GeneralStatisticsTabController? parentController { get; set; }

    [Stored] public GeneralStatisticsTabController.StatisticView view { get; set; }

    public abstract void Setup();

    protected override void OnEnabled()
    {
        // Both fields must be filled before enabling; without a parent, or with another section
        // open, base.OnEnabled is skipped along with Setup.
        if (parentController is null || parentController.currentView != view)
            return;
        base.OnEnabled();
        Setup();
    }
}

public enum StatisticsTimeFrame
{
    Overall = 0,
    PerDay = 1,
}
