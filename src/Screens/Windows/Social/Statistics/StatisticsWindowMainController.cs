/*
 * Keeps the progress of the game world fresh while the window is enabled, and holds the page size
 * and start rank that the ranking tabs share.
 */
namespace DODezade.UIComponents.Windows.Statistics;

/// <summary>The rankings of the world.</summary>
public sealed class StatisticsWindowMainController : DetailWindowController
{
    /// <summary>So many better ones are shown above the player.</summary>
    public const int ShowRanksBeforeMyself = 5;

    public const int PageSize = 25;

    private const double SecondsUntilOld = 120;

    [ObservableValue] public GameWorldProgress? progress { get; private set => Set(ref field, value); }

    /// <summary>
    /// Ranks count from 1, so the start is held there: rank 40 begins at 35, rank 3 at 1 instead of
    /// -2.
    /// </summary>
    public static int StartRank(int ownRank) => Math.Max(1, ownRank - ShowRanksBeforeMyself);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Look();
        RepeatedCallHelper.RepeatedCallingUnique(Look, SecondsUntilOld, Node);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // Stops what OnEnabled began; otherwise the requests would go on every 120 seconds behind
        // a closed window.
        RepeatedCallHelper.StopRepeatedCalling(Look);
    }

    private void Look() => progress = GameWorldProgress.GetFromStatisticsGameWorldProgress(forceRefresh: true);
}
