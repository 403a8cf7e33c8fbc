/*
 * Compares the losses of an alliance with those of another side as two series of daily bars. Ask
 * checks the input, sets the alliance and the other side and starts Compare, which waits for the
 * statistics and passes them to Show. Show builds both series and the scale they share. A failure
 * raises hadError instead of reaching the caller.
 */
using Velmora.Screens.Kit;
using Velmora.Screens.Social.Alliances;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>What an alliance and another one lost, day by day, in a text.</summary>
public sealed class AllianceCasualtiesViewModel : AllianceWidget<(int AllianceId, string CompareWith)>
{
    [ObservableValue] public Alliance? alliance { get; private set => Set(ref field, value); }

    [ObservableValue] public string compareWith { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public bool hadError { get; private set => Set(ref field, value); }

    [ObservableValue] public IReadOnlyList<BarGroup>? own { get; private set => Set(ref field, value); }

    [ObservableValue] public IReadOnlyList<BarGroup>? others { get; private set => Set(ref field, value); }

    /// <summary>Both have one scale, so that they can be compared.</summary>
    [ObservableValue] public float maximum { get; private set => Set(ref field, value); }

    /// <summary>
    /// An id of 0 or less and an empty other side are refused with an exception before anything is
    /// changed.
    /// </summary>
    protected override void Ask((int AllianceId, string CompareWith) thing)
    {
        if (thing.AllianceId <= 0)
            throw new InvalidOperationException("Please provide a proper allianceId");
        if (string.IsNullOrEmpty(thing.CompareWith))
            throw new InvalidOperationException("Please provide a proper compareWithAllianceId");
        (alliance, compareWith) = (Alliance.Get(thing.AllianceId), thing.CompareWith);
        // Compare reads compareWith from the property, so the assignment above has to come first.
        Compare(thing.AllianceId).Done();
    }

    private async Promise Compare(int allianceId)
    {
        try
        {
            // Errors while the bars are built are caught here as well, not only those of the
            // request.
            Show(await OwnAllianceStatisticsStatEntity.PromiseCollectionGetFromOwnAllianceStatisticsLosses(allianceId, compareWith));
        }
        catch (Exception)
        {
            // The bars of an earlier answer are left in place, so the flag alone tells of the
            // failure.
            hadError = true;
        }
    }

    private void Show(IEnumerable<OwnAllianceStatisticsStatEntity> losses)
    {
        // A success clears the error of an earlier attempt.
        hadError = false;
        var days = losses.ToList();
        // The second bar is a sum that contains the first: a value1 of 30 and a value2 of 10 give
        // the bars 10 and 40. Missing numbers count as 0.
        own = [.. days.Select(static day => new BarGroup(AllianceStatsViewModel.DayOf(day), [day.value2 ?? 0, (day.value1 ?? 0) + (day.value2 ?? 0)]))];
        // The same for the other side, from value3 and value4.
        others = [.. days.Select(static day => new BarGroup(AllianceStatsViewModel.DayOf(day), [day.value4 ?? 0, (day.value3 ?? 0) + (day.value4 ?? 0)]))];
        // The highest bar of both series: 40 on one side and 60 on the other give 60. Without any
        // days DefaultIfEmpty supplies a 0, since Max would throw on an empty sequence.
        maximum = own.Concat(others).SelectMany(static day => day.Values).DefaultIfEmpty().Max();
    }
}
