/*
 * Shows the progress of the game world and a pie of how its tribes are distributed. Setup requests
 * the data anew, and ShowTribes turns it into slices once it is observed. The popup at the end
 * shows the same data on its own, without slices.
 */
using SkiaSharp;
using Velmora.Screens.Kit;

namespace DODezade.UIComponents.Windows.Statistics;

/// <summary>How far the world has come, and which tribes are played in it.</summary>
public sealed class ServerProgressionStatisticsController : BaseStatisticsController
{
    private static readonly SKColor OtherTribe = new(0xFF85745F);

    /// <summary>
    /// Keyed by tribe id; an id that isn't listed, such as 4, gets the colour of OtherTribe.
    /// </summary>
    private static readonly Dictionary<int, SKColor> TribeColors = new()
    {
        [1] = new(0xFFB84A24),
        [2] = new(0xFF2B70A8),
        [3] = new(0xFF6C8F3E),
        [6] = new(0xFFD08A1E),
        [7] = new(0xFF84508F),
        [8] = new(0xFF4589A6),
    };

    [ObservableValue] public GameWorldProgress? statisticsData { get; private set => Set(ref field, value); }

    [ObservableValue] public ObservableList<PieSlice>? slices { get; private set => Set(ref field, value); }

    /// <summary>The most played first.</summary>
    public static ObservableList<PieSlice> SlicesOf(IEnumerable<TribeDistribution> tribes) =>
    [
        .. tribes.OrderByDescending(static tribe => tribe.distribution).Select(static tribe => new PieSlice(
            Translate.DoTranslate($"allgemein.v{tribe.tribeId}"), tribe.distribution, TribeColors.GetValueOrDefault(tribe.tribeId, OtherTribe),
            Percent: (int)MathF.Round(tribe.distributionPercentage * 100, MidpointRounding.AwayFromZero))),
    ];

    public override void Setup()
    {
        statisticsData = GameWorldProgress.GetFromStatisticsGameWorldProgress(forceRefresh: true);
        // ShowTribes reads statisticsData, so the property is set before observing.
        statisticsData.ObserveOnce(GameWorldProgress.Query.All, ShowTribes);
    }

    /// <summary>
    /// Without a distribution the pie gets an empty list, not null. A share is a fraction: 0.254 is
    /// shown as 25 percent.
    /// </summary>
    private void ShowTribes() => slices = SlicesOf(statisticsData?.tribeDistribution ?? []);
}

/// <summary>The same about the world, for whoever comes from elsewhere.</summary>
public sealed class ServerProgressionPopup : DetailWindowController
{
    [ObservableValue] public GameWorldProgress? statisticsData { get; private set => Set(ref field, value); }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Unlike the section's Setup, this doesn't force a refresh.
        statisticsData = GameWorldProgress.GetFromStatisticsGameWorldProgress();
    }
}
