using Velmora.Game.Backend;
using Velmora.Screens.Texts;

namespace DODezade.RADadedudevExtensions.TextFilters;

/// <summary>The title of a report. Its text is the key that lets others read it.</summary>
public sealed class TextFilterReportLink() : TextFilterIdLink(100, "ReportLink", "Game/Report link", "filters_report_not_found")
{
    /// <summary>A letter may be full of them.</summary>
    private static readonly FewAtOnce questions = new(most: 6);

    private ReportInterface? report;

    protected override string? GetOutputString(int id)
    {
        if (id < 1)
            return null;
        var key = string.IsNullOrEmpty(optionalStringValue) ? null : "|" + optionalStringValue;
        Ask(() => questions.Ask(() => ReportInterface.PromiseGetByReport(id, key, forceFetch: false)), answer => report = answer);
        return report?.shownTitle ?? "…";
    }

    protected override void ClickBehaviour()
    {
        if (report is not null)
            LinkTargets.Open(DetailWindows.ReportDetail, report);
    }
}
