namespace Velmora.LocalWorld.Answers;

/// <summary>Which reports somebody wants to see; all of them when he names none.</summary>
internal sealed record ReportsFilter(string[]? type);

internal sealed record AllianceReportsFilter(string[]? type, bool hideAttacks);

internal static class ReportsFilters
{
    public static bool Fits(this ReportsFilter? filter, Report report) =>
        filter?.type is not { Length: > 0 } names || names.Any(name => ReportIcons.Number(name) == report.Icon);
}
