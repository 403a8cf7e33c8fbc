namespace DODezade.UIComponents.Windows.Statistics;

/// <summary>The rankings of the world.</summary>
public sealed class StatisticsWindowMainController : DetailWindowController
{
    /// <summary>So many better ones are shown above the player.</summary>
    public const int ShowRanksBeforeMyself = 5;

    public const int PageSize = 25;

    [ObservableValue] public GameWorldProgress? progress { get; private set => Set(ref field, value); }

    public static int StartRank(int ownRank) => Math.Max(1, ownRank - ShowRanksBeforeMyself);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        progress = GameWorldProgress.GetFromStatisticsGameWorldProgress(forceRefresh: true);
    }
}
