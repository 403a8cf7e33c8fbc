/*
 * Binds each listing of reports to its arguments, so that a paginated list gives only a cursor and
 * an amount to get a page, fetched with forceRefresh on.
 */
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.UIComponents.Windows.Reports;

/// <summary>The player's reports, without those in the archive.</summary>
public sealed class ReportsQuery(ReportsFilter? reportsFilter, SortOrder sortOrder) : ForwardPages<ReportInterface>((cursor, amount) =>
    ReportInterfacePagination.GetFromOwnPlayerReports(forceRefresh: true, sortOrder, amount, cursor, reportsFilter));

/// <summary>
/// It takes no filter, so the archive can't be narrowed to some kinds as the other reports can.
/// </summary>
public sealed class ArchivedReportsQuery(SortOrder sortOrder) : ForwardPages<ReportInterface>((cursor, amount) =>
    ReportInterfacePagination.GetFromOwnPlayerArchivedReports(forceRefresh: true, sortOrder, amount, cursor));

/// <summary>What happened around a village.</summary>
public sealed class SurroundingReportsQuery(int villageId) : ForwardPages<SurroundingReport>((cursor, amount) =>
    SurroundingReportPagination.GetFromOwnVillageSurroundingReports(forceRefresh: true, villageId, amount, cursor));
