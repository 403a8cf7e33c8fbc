/*
 * Shows loot, trade or production of resources as a pie, along with the player's ranks. ChangeView
 * and ChangeTimeFrame keep the view and the time frame compatible, since the per-day frame goes
 * with production alone, and then Setup requests the record anew. Once it is observed, Show sets
 * the ranks and hands the amounts of the active view to ShowInAndOut or ShowProduction, which both
 * end in the inherited ShowPie.
 */
using SkiaSharp;

namespace DODezade.UIComponents.Windows.Statistics;

/// <summary>What the player has won and lost, traded and produced.</summary>
public sealed class ResourceRankStatisticsController : PieStatisticsController
{
    /// <summary>Those of the four resources.</summary>
    private static readonly SKColor[] Materials = [new(0xFF8A5631), new(0xFFD4683C), new(0xFF8195A9), new(0xFFF0B630)];

    public enum ResourceRankView
    {
        Bounty = 0,
        Trading = 1,
        Production = 2,
    }

    [ObservableValue]
    public ResourceRankView activeView
    {
        get;
        private set
        {
            if (Set(ref field, value))
                NotifyObservers(nameof(chosenView));
        }
    }

    [ObservableValue] public int chosenView { get => (int)activeView; set => ChangeView((ResourceRankView)value); }

    /// <summary>
    /// Show fills this from the overall record in either time frame; the sum of a single day
    /// appears only in total.
    /// </summary>
    [ObservableValue] public int production { get; private set => Set(ref field, value); }

    /// <summary>What came in.</summary>
    [ObservableValue] public int betterValue { get; private set => Set(ref field, value); }

    /// <summary>What went out.</summary>
    [ObservableValue] public int worseValue { get; private set => Set(ref field, value); }

    [ObservableValue] public ResourcesProduction? resourcesProduction { get; private set => Set(ref field, value); }

    /// <summary>All that was produced. What came in and what went out have no sum.</summary>
    [ObservableValue] public string total { get; private set => Set(ref field, value); } = "";

    private ResourcesRank? resourceRank;

    /// <summary>The last slice has the last colour, so that two of them stand far apart.</summary>
    public static IEnumerable<int> ColorIndices(int slices, int colors) =>
        Enumerable.Range(0, slices).Select(slice => slice == slices - 1 ? colors - 1 : slice);

    [UICallable]
    public void ChangeView(ResourceRankView view)
    {
        // Checked first, so that a refused number changes neither the time frame nor the view.
        if (!Enum.IsDefined(view))
            throw new ArgumentOutOfRangeException(nameof(view), view, null);
        // Loot and trade are only known as a whole.
        if (view != ResourceRankView.Production)
            activeTimeFrame = StatisticsTimeFrame.Overall;
        // View and time frame must both be settled before Setup, because Show reads the two
        // together.
        activeView = view;
        Setup();
    }

    [UICallable]
    public override void ChangeTimeFrame(StatisticsTimeFrame timeFrame)
    {
        // The counterpart of the rule in ChangeView: a day can't be shown for loot or trade, so
        // the view moves to production. Going back to Overall leaves the view alone.
        if (timeFrame == StatisticsTimeFrame.PerDay)
            activeView = ResourceRankView.Production;
        // The base checks and stores the frame and calls Setup, so the view has to be right by
        // now.
        base.ChangeTimeFrame(timeFrame);
    }

    public override void Setup()
    {
        // Show reads this field, so it is assigned before observing starts.
        resourceRank = ResourcesRank.GetFromStatisticsResourcesRank(forceRefresh: true);
        resourceRank.ObserveOnce(ResourcesRank.Query.All, Show);
    }

    private void Show()
    {
        var all = resourceRank!;
        var isPerDay = activeTimeFrame == StatisticsTimeFrame.PerDay;
        var ranks = isPerDay ? all.perDayRank : all.soFarRank;
        (production, rank, rankAlliance) = (all.production, StatisticShares.PlaceOrNone(ranks?.world), StatisticShares.PlaceOrNone(ranks?.alliance));
        switch (activeView)
        {
            case ResourceRankView.Bounty:
                ShowInAndOut(all.bountyIn, all.bountyOut, "statistics_won", "statistics_lost");
                break;
            case ResourceRankView.Trading:
                ShowInAndOut(all.tradedIn, all.tradedOut, "statistics_received", "statistics_sent");
                break;
            default:
                // Overall the record's own production is the whole; for a day null is passed, and
                // ShowProduction adds up the four resources.
                ShowProduction((isPerDay ? all.perDayProduction : all.soFarProduction)!, isPerDay ? null : all.production);
                break;
        }
    }

    private void ShowInAndOut(int amountIn, int amountOut, string keyIn, string keyOut)
    {
        (betterValue, worseValue) = (amountIn, amountOut);
        // Clears the sum left by the production view; resourcesProduction keeps its last value.
        total = "";
        // With 300 in and 100 out the whole is 400 and the shares are 75 and 25 percent. The two
        // slices take the first and the last of the four colours.
        ShowPie(amountIn + amountOut, (keyIn, amountIn, ""), (keyOut, amountOut, ""));
    }

    private void ShowProduction(ResourcesProduction from, int? whole)
    {
        resourcesProduction = from;
        // Daily amounts of 10, 20, 30 and 40 give 100. A whole that was passed in is used even if
        // it differs from the sum of the four, and the percentages then follow it.
        var sum = whole ?? from.r1 + from.r2 + from.r3 + from.r4;
        total = StatisticShares.Number(sum);
        // Four parts use the colours 0 to 3 in order, so the order of the parts has to match that
        // of Materials.
        ShowPie(sum,
            ("production_tab1", from.r1, "signs/wood"), ("production_tab2", from.r2, "signs/clay"), ("production_tab3", from.r3, "signs/iron"), ("production_tab4", from.r4, "signs/crop"));
    }

    private void ShowPie(int whole, params (string Key, int Amount, string Picture)[] parts) =>
        ShowPie(whole, ColorIndices(parts.Length, Materials.Length), Materials, parts);
}
