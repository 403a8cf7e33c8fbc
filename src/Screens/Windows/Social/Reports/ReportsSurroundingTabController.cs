namespace DODezade.UIComponents.Windows.Reports;

/// <summary>What others did around the village that the player looks at.</summary>
public sealed class ReportsSurroundingTabController : DetailWindowTabControllerWithPagination<SurroundingReport>
{
    private const int SurroundingPageSize = 20;

    private int? villageId;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        var isKnown = villageId is not null;
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
        if (isKnown)
            paginatedData?.Refresh();
    }

    // It is also told each time that the page is shown.
    private void CurrentVillageChanged(OwnVillage currentVillage)
    {
        if (villageId == currentVillage.id)
            return;
        villageId = currentVillage.id;
        SetPaginatedDataWithQuery(new SurroundingReportsQuery(currentVillage.id), SurroundingPageSize);
    }
}
