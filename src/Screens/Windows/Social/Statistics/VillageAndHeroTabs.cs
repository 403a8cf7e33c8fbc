namespace DODezade.UIComponents.Windows.Statistics;

/// <summary>The heroes of the world; begins at the player's own.</summary>
public sealed class StatisticsHeroTabController : DetailWindowTabControllerWithPagination<RankedHero>
{
    protected override bool AllowBackwardLoading => true;

    public void SearchForPlayer(Player player) =>
        SetPaginatedDataWithQuery(new RankedHeroPaginationQuery(null, player.nameDecoded), StatisticsWindowMainController.PageSize);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        scrollRect?.Position = 1;
        SetPaginatedDataWithQuery(new RankedHeroPaginationQuery(null, OwnPlayer.Get().nameDecoded), StatisticsWindowMainController.PageSize);
    }
}

/// <summary>The villages of the world; begins at the one that the player looks at.</summary>
public sealed class StatisticsVillageTabController : DetailWindowTabControllerWithPagination<RankedVillage>
{
    protected override bool AllowBackwardLoading => true;

    public void SearchForVillage(Village village) =>
        SetPaginatedDataWithQuery(new RankedVillagePaginationQuery(null, village.nameDecoded), StatisticsWindowMainController.PageSize);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        scrollRect?.Position = 1;
        SetPaginatedDataWithQuery(new RankedVillagePaginationQuery(null, OwnVillage.GetCurrent()?.nameDecoded), StatisticsWindowMainController.PageSize);
    }
}
