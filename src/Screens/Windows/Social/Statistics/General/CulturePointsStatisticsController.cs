/*
 * Shows a player's culture points as a rank pie, a pie of sources or a line over days. A change of
 * view or of time frame ends in Setup, which requests the record anew and lets Show run once it is
 * observed. Show picks the per-day or the overall figures, sets the ranks and the production, and
 * then fills what the active view needs. The pies go through the inherited ShowPie, while the
 * progression fills graph instead.
 */
using SkiaSharp;
using Velmora.Screens.Kit;

namespace DODezade.UIComponents.Windows.Statistics;

/// <summary>The player's place by culture, where his culture comes from, and how it has grown.</summary>
public sealed class CulturePointsStatisticsController : PieStatisticsController
{
    private static readonly SKColor[] Materials = [new(0xFFB84A24), new(0xFF2B70A8), new(0xFF6C8F3E), new(0xFFD08A1E), new(0xFF4589A6)];

    public enum CulturePointsView
    {
        Rank = 0,
        Distribution = 1,
        Progression = 2,
    }

    /// <summary>
    /// chosenView is computed from this value, so its observers have to be told here as well.
    /// </summary>
    [ObservableValue]
    public CulturePointsView activeView
    {
        get;
        private set
        {
            if (Set(ref field, value))
                NotifyObservers(nameof(chosenView));
        }
    }

    [ObservableValue] public int chosenView { get => (int)activeView; set => ChangeView((CulturePointsView)value); }

    [ObservableValue] public int cpProduction { get; private set => Set(ref field, value); }

    /// <summary>How many players are ahead.</summary>
    [ObservableValue] public int betterValue { get; private set => Set(ref field, value); }

    [ObservableValue] public int worseValue { get; private set => Set(ref field, value); }

    [ObservableValue] public int buildingsValue { get; private set => Set(ref field, value); }

    [ObservableValue] public int itemsValue { get; private set => Set(ref field, value); }

    [ObservableValue] public int allianceValue { get; private set => Set(ref field, value); }

    [ObservableValue] public CulturePointsRank? culturePointsRank { get; private set => Set(ref field, value); }

    [ObservableValue] public LineSeries? graph { get; private set => Set(ref field, value); }

    /// <summary>Spreads the colours, so that few slices don't look alike.</summary>
    public static IEnumerable<int> ColorIndices(int slices, int colors)
    {
        // Two slices of five colours give 2.5, rounded to a step of 3; three give a step of 2, and
        // five a step of 1.
        var step = (int)MathF.Round((float)colors / slices, MidpointRounding.AwayFromZero);
        // An odd step above 1 starts at 1, an even one at 0. So two slices take the colours 1 and
        // 4, three take 0, 2 and 4, and with a step of 1 they simply run from 0.
        var first = step > 1 ? step % 2 : 0;
        return Enumerable.Range(0, slices).Select(slice => first + slice * step);
    }

    [UICallable]
    public void ChangeView(CulturePointsView view)
    {
        // chosenView casts any int to the enum, so an undefined number is stopped here before the
        // state changes.
        if (!Enum.IsDefined(view))
            throw new ArgumentOutOfRangeException(nameof(view), view, null);
        activeView = view;
        // Setup runs even if the view stays the same, so choosing it again asks for fresh figures.
        Setup();
    }

    public override void Setup()
    {
        // The field must be set before observing, because Show takes the record from it and not
        // from an argument.
        culturePointsRank = CulturePointsRank.GetFromStatisticsCulturePointsRank(forceRefresh: true);
        culturePointsRank.ObserveOnce(CulturePointsRank.Query.All, Show);
    }

    private void Show()
    {
        var all = culturePointsRank!;
        var isPerDay = activeTimeFrame == StatisticsTimeFrame.PerDay;
        var ranks = isPerDay ? all.perDayRank : all.soFarRank;
        (rank, rankAlliance) = (StatisticShares.PlaceOrNone(ranks?.world), StatisticShares.PlaceOrNone(ranks?.alliance));
        // This has to come before the switch: ShowDistribution takes cpProduction as its whole,
        // and would otherwise work out its shares from the figure of the previous time frame.
        cpProduction = isPerDay ? all.perDayProduction : all.soFarProduction;
        switch (activeView)
        {
            case CulturePointsView.Rank:
                ShowRank(ranks?.world, all.totalPlayers);
                break;
            case CulturePointsView.Distribution when isPerDay:
                ShowDistribution(all.distribution!.perDay!);
                break;
            case CulturePointsView.Distribution:
                ShowDistribution(all.distribution!.soFar!);
                break;
            default:
                ShowProgression(isPerDay ? all.progression!.perDay : all.progression!.soFar);
                break;
        }
    }

    /// <summary>Whoever has no place is neither before nor behind anybody.</summary>
    private void ShowRank(int? place, int players)
    {
        (betterValue, worseValue) = place is { } own ? (own - 1, players - own) : (0, 0);
        // Place 3 of 10 players gives 2 ahead and 7 behind, which are 22 and 78 percent of 9.
        // Without a place the whole is 0, and both shares become 0.
        ShowPie(betterValue + worseValue, ("statistics_ahead", betterValue, ""), ("statistics_behind", worseValue, ""));
    }

    private void ShowDistribution(CulturePointsDistributionSoFar from)
    {
        (buildingsValue, itemsValue, allianceValue) = (from.buildings, from.items, from.allianceBonus);
        // The shares are measured against cpProduction, not against the sum of the parts, so they
        // add up to about 100 only where the two agree. Celebrations and rewards appear in the pie
        // alone and have no property of their own.
        ShowPie(cpProduction, ("statistics_from_buildings", from.buildings, ""), ("statistics_from_celebrations", from.celebrations, ""),
            ("statistics_from_items", from.items, ""), ("statistics_from_rewards", from.rewards, ""), ("statistics_from_alliance", from.allianceBonus, ""));
    }

    /// <summary>
    /// The type of the argument selects this overload. A day has three sources, and the helmet's
    /// points are what itemsValue then holds.
    /// </summary>
    private void ShowDistribution(CulturePointsDistributionPerDay from)
    {
        (buildingsValue, itemsValue, allianceValue) = (from.buildings, from.helmet, from.allianceBonus);
        ShowPie(cpProduction, ("statistics_from_buildings", from.buildings, ""), ("statistics_from_helmet", from.helmet, ""), ("statistics_from_alliance", from.allianceBonus, ""));
    }

    /// <summary>
    /// Two to five parts keep the colour indices within the five Materials.
    /// </summary>
    private void ShowPie(int whole, params (string Key, int Amount, string Picture)[] parts) =>
        ShowPie(whole, ColorIndices(parts.Length, Materials.Length), Materials, parts);

    /// <summary>
    /// Null or an empty list clears the graph, which also keeps Min, Max and the last entry from
    /// being read off nothing. The days aren't sorted here, so Last is the figure of whichever
    /// entry ends the list.
    /// </summary>
    private void ShowProgression(List<CulturePointsProgressionData>? days) => graph = days is not { Count: > 0 } ? null
        : new([.. days.Select(static day => new ChartPoint(day.day, day.culturePoints))])
        {
            Upwards = ChartView.ForFlat(days.Min(static day => day.culturePoints), days.Max(static day => day.culturePoints)),
            Across = ChartView.ForFlat(days.Min(static day => day.day), days.Max(static day => day.day)),
            NumberUpwards = static points => TextFilterShortenNumber.ShortenNumber(points, 0),
            NumberAcross = StatisticDays.Name,
            Last = StatisticShares.Number(days[^1].culturePoints),
        };
}
