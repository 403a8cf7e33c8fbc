using DODezade.Scripts.DataManagementHelpers;
using Velmora.Game.Backend;

namespace DODezade.UIComponents.Windows.Statistics;

/// <summary>A page with several rankings of the same people, and the best of the week.</summary>
public abstract class RankingsTabController<T> : RankingTabController<T>
{
    private const int BestOfWeek = 3;

    /// <summary>Counted from 0; the last one is the best of the week.</summary>
    [ObservableValue]
    public int chosenRanking
    {
        get;
        private set
        {
            if (Set(ref field, value))
                NotifyObservers(nameof(isBestOfWeek));
        }
    }

    [ObservableValue] public bool isBestOfWeek => chosenRanking == BestOfWeek;

    protected abstract string? OwnName { get; }

    /// <summary>The player's place in a ranking; none while it isn't known.</summary>
    protected abstract int? OwnRank(int ranking);

    protected abstract Promise FetchOwnRanks();

    protected abstract IPaginatedDataQuery<T> QueryOf(int ranking, int? startRank, string? name);

    protected abstract void FetchBestOfWeek();

    /// <summary>Also when it is shown already: that leads back to the player's own place.</summary>
    protected void Choose(int ranking)
    {
        chosenRanking = ranking;
        if (isBestOfWeek)
            FetchBestOfWeek();
        else if (OwnRank(ranking) is { } rank)
            ShowOwn(QueryOf(ranking, StatisticsWindowMainController.StartRank(rank), null));
        else
            ShowOwn(QueryOf(ranking, null, OwnName));
    }

    protected void Seek(int id, string name)
    {
        // The best of the week have no page on which somebody could be.
        if (isBestOfWeek)
            chosenRanking = 0;
        ShowSought(QueryOf(chosenRanking, null, name), id);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Places change all day, so each visit begins anew; without an answer, where the player's name stands.
        FetchOwnRanks().Catch(Forgiven.Failure).Then(() =>
        {
            if (IsRunning)
                Choose(chosenRanking);
        }).Done();
    }
}
