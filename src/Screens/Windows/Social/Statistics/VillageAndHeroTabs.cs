/*
 * Two rankings without sub-tabs, one of heroes and one of villages. When enabled, each asks for
 * the page on which the player's own name stands, and a search asks for another name in the same
 * way; the base class then brings the row with the matching id into sight.
 */
using DODezade.Utilities;

namespace DODezade.UIComponents.Windows.Statistics;

/// <summary>The heroes of the world; begins at the player's own.</summary>
public sealed class StatisticsHeroTabController : RankingTabController<RankedHero>
{
    [ObservableValue] public override int ownId => OwnPlayer.Get().id;

    /// <summary>
    /// No start rank is given, so the name alone finds the page, while the id picks the row on it.
    /// </summary>
    public void SearchForPlayer(Player player) => ShowSought(new RankedHeroPaginationQuery(null, player.name.DecodeBrowserLine()), player.id);

    protected override int IdOf(RankedHero row) => row.player?.id ?? 0;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowOwn(new RankedHeroPaginationQuery(null, OwnPlayer.Get().name.DecodeBrowserLine()));
    }
}

/// <summary>The villages of the world; begins at the one that the player looks at.</summary>
public sealed class StatisticsVillageTabController : RankingTabController<RankedVillage>
{
    [ObservableValue] public override int ownId => OwnPlayer.Get().currentVillageId;

    public void SearchForVillage(Village village) => ShowSought(new RankedVillagePaginationQuery(null, village.name.DecodeBrowserLine()), village.id);

    protected override int IdOf(RankedVillage row) => row.village?.id ?? 0;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // ownId is read from the current village and raises no notice itself, so observers are
        // told here in case the player has changed villages since the last visit.
        NotifyObservers(nameof(ownId));
        ShowOwn(new RankedVillagePaginationQuery(null, OwnVillage.GetCurrent()?.name.DecodeBrowserLine()));
    }
}
