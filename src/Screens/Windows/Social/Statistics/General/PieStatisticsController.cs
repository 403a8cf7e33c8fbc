/*
 * Holds what the sections with a pie share: the time frame, the two ranks and the lists behind the
 * slices. ChangeTimeFrame stores the new frame and calls the subclass's Setup, which is expected
 * to load its figures and pass the parts to ShowPie.
 */
using SkiaSharp;
using Velmora.Screens.Kit;

namespace DODezade.UIComponents.Windows.Statistics;

/// <summary>A section with the player's place and a pie, of all his time or of a day.</summary>
public abstract class PieStatisticsController : BaseStatisticsController
{
    [ObservableValue]
    public StatisticsTimeFrame activeTimeFrame
    {
        get;
        protected set
        {
            if (Set(ref field, value))
                NotifyObservers(nameof(chosenTimeFrame));
        }
    }

    [ObservableValue] public int chosenTimeFrame { get => (int)activeTimeFrame; set => ChangeTimeFrame((StatisticsTimeFrame)value); }

    [ObservableValue] public int rank { get; protected set => Set(ref field, value); }

    [ObservableValue] public int rankAlliance { get; protected set => Set(ref field, value); }

    [ObservableValue] public ObservableList<int> percentageValues { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public ObservableList<int> materialIndices { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public ObservableList<PieSlice>? slices { get; private set => Set(ref field, value); }

    [UICallable]
    public virtual void ChangeTimeFrame(StatisticsTimeFrame timeFrame)
    {
        // chosenTimeFrame casts any int, so undefined numbers are refused before anything is
        // stored.
        if (!Enum.IsDefined(timeFrame))
            throw new ArgumentOutOfRangeException(nameof(timeFrame), timeFrame, null);
        activeTimeFrame = timeFrame;
        Setup();
    }

    protected void ShowPie(int whole, IEnumerable<int> colorIndices, IReadOnlyList<SKColor> colors, params (string Key, int Amount, string Picture)[] parts)
    {
        // Parts of 30 and 10 in a whole of 40 become 75 and 25. Each is rounded by itself, so
        // three equal parts show 33 each and add up to 99.
        percentageValues = [.. parts.Select(part => StatisticShares.CalculatePercentage(part.Amount, whole))];
        materialIndices = [.. colorIndices];
        // Slices reads both lists by the position of the part, so they must be assigned first and
        // have an entry for each part.
        slices = StatisticShares.Slices(percentageValues, materialIndices, colors, parts);
    }
}
