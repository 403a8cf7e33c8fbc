using System.Globalization;
using Velmora.Screens.Kit;

namespace DODezade.UIComponents.Windows.Statistics;

/// <summary>The player's place by people, day by day.</summary>
public sealed class PopulationStatisticsController : BaseStatisticsController
{
    [ObservableValue] public PopulationRank? populationRank { get; private set => Set(ref field, value); }

    [ObservableValue] public LineSeries? graph { get; private set => Set(ref field, value); }

    [ObservableValue] public int bestPlace { get; private set => Set(ref field, value); }

    /// <summary>Places grow upwards, so they are drawn as negative numbers and written without the sign.</summary>
    public static LineSeries? GraphOf(IReadOnlyList<DailyRank>? days)
    {
        if (days is not { Count: > 0 })
            return null;
        return new([.. days.Select(static day => new ChartPoint(day.day, -day.rank))])
        {
            Upwards = ChartView.ForFlat(-days.Max(static day => day.rank), -days.Min(static day => day.rank)),
            NumberUpwards = static place => place.ToString("####;####", CultureInfo.InvariantCulture),
            NumberAcross = StatisticDays.Name,
            Last = $"{Translate.DoTranslate("statistiken.ranglistenplatz")} {StatisticShares.Number(days[^1].rank)}",
        };
    }

    public override void Setup()
    {
        populationRank = PopulationRank.GetFromStatisticsPopulationRank(forceRefresh: true);
        populationRank.ObserveOnce(PopulationRank.Query.All, SetupGraph);
    }

    public void SetupGraph()
    {
        graph = GraphOf(populationRank?.worldRankPlot);
        // The days are over, and today he may stand higher than on any of them.
        bestPlace = (populationRank?.worldRankPlot ?? []).Select(static day => day.rank).Append(populationRank?.currentWorldPosition ?? 0)
            .Where(static place => place > 0).DefaultIfEmpty().Min();
    }
}

internal static class StatisticDays
{
    /// <summary>A day of the world, as charts name it.</summary>
    public static string Name(double day) =>
        Translate.DoTranslate("statistics_day", new Dictionary<string, string?> { ["day"] = day.ToString("0", CultureInfo.InvariantCulture) });
}
