using System.Globalization;
using Velmora.Screens.Kit;
using Velmora.Screens.Social.Alliances;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>How strong the player's alliance has been, day by day, in a text.</summary>
public sealed class AllianceStatsViewModel : AllianceWidget<int>
{
    public enum Type
    {
        Strength = 1,
        FightingPoints = 2,
    }

    [ObservableValue] public Type type { get; private set => Set(ref field, value); }

    [ObservableValue] public IReadOnlyList<BarGroup>? days { get; private set => Set(ref field, value); }

    public static string DayOf(OwnAllianceStatisticsStatEntity day) =>
        DateTimeOffset.FromUnixTimeSeconds(day.time).UtcDateTime.ToString(TextFilterDate.GetDayMonthPattern(), CultureInfo.CurrentCulture);

    /// <param name="thing">A number of <see cref="Type"/>.</param>
    protected override void Ask(int thing)
    {
        type = (Type)thing;
        // Whoever reads it may have no alliance himself.
        if (OwnPlayer.Get().alliance is { } own)
        {
            OwnAllianceStatistics.PromiseGetFromOwnAllianceStatistics(own.id).Then(statistics =>
                days = [.. ((type == Type.Strength ? statistics.strength : statistics.fightingPoints) ?? [])
                    .OfType<OwnAllianceStatisticsStatEntity>().Select(static day => new BarGroup(DayOf(day), [day.value1 ?? 0, day.value2 ?? day.value1 ?? 0]))]).Done();
        }
    }
}
