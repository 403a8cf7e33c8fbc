/*
 * Registers the commands that change the status of a player's reports. Deleting removes nothing
 * from the archive but sets the status to Discarded. The mass commands go through the local
 * InTwoSteps, which uses one search both to count for the first step and to act in the second.
 */
namespace Velmora.LocalWorld.Commands;

/// <summary>Reports are read, kept and thrown away.</summary>
internal static class ReportCommands
{
    /// <summary>Messages have the same archive.</summary>
    public const string ArchiveNeedsClub = "Only the gold club has an archive.";

    public static void AddTo(CommandTable table)
    {
        table.On("PUT report/status", call =>
        {
            // Any other word, or none, makes the reports unread.
            var status = call.Text("status") switch
            {
                "read" => ReportStatus.Read,
                "archived" => ReportStatus.Archived,
                _ => ReportStatus.Unread,
            };
            // Asked before the first report changes, and only for archiving.
            if (status == ReportStatus.Archived)
                call.CheckClub(ArchiveNeedsClub);
            foreach (var report in Chosen(call))
                report.Status = status;
        });
        // The search runs again on confirmation, so reports that came in between are included if
        // they match. The matches are copied into a list first, because some searches filter by
        // the status that is about to change.
        InTwoSteps(table, "report/bulk-delete", Chosen, Delete);
        // Archived reports are spared here; they go by clean-archive or when chosen by id.
        InTwoSteps(table, "report/delete-by-icons", call => WithIcons(call).Where(report => report.Status != ReportStatus.Archived), Delete);
        InTwoSteps(table, "report/clean-archive", call => call.World.Archive.Of(call.Player).Where(report => report.Status == ReportStatus.Archived), Delete);
        // Only unread reports are counted and changed, so archived ones keep their status.
        InTwoSteps(table, "report/mark-all-as-read", call => WithIcons(call).Where(report => report.Status == ReportStatus.Unread), (_, reports) =>
            reports.ForEach(report => report.Status = ReportStatus.Read));
    }

    /// <summary>The first step says how many reports it is about.</summary>
    private static void InTwoSteps(CommandTable table, string path, Func<Call, IEnumerable<Report>> find, Action<Call, List<Report>> carryOut) =>
        table.InTwoSteps(path, call => new { reportsCount = find(call).Count() }, call => carryOut(call, [.. find(call)]));

    private static IEnumerable<Report> Chosen(Call call)
    {
        var ids = call.Numbers("ids").ToHashSet();
        return call.World.Archive.Of(call.Player).Where(report => ids.Contains(report.Id));
    }

    /// <summary>Without any icon, all reports are meant.</summary>
    private static IEnumerable<Report> WithIcons(Call call)
    {
        var icons = call.Numbers("icons").ToHashSet();
        return call.World.Archive.Of(call.Player).Where(report => icons.Count == 0 || icons.Contains(report.Icon));
    }

    private static void Delete(Call call, List<Report> reports) => reports.ForEach(static report => report.Status = ReportStatus.Discarded);
}
