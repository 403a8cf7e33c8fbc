/*
 * Prepares one report for display: a title in plain text, and a symbol, seal, result and outcome
 * that all derive from the report's icon. Setting the report does all the work, since the setter
 * calls Show. A report whose time is 0 counts as none, which lets the template tell a placeholder
 * from a loaded one.
 */
using DODezade.Utilities;
using Velmora.Screens.Kit;
using Velmora.Screens.Social.Reports;

namespace Velmora.Screens.Social.Alliances;

/// <summary>One line of the alliance's reports.</summary>
public sealed class AllianceReportRowController : InjectableViewModel
{
    /// <summary>None while it is on its way: an empty one stands in its place.</summary>
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public AllianceReport? report { get; set { SetObject(ref field, value is { time: 0 } ? null : value); Show(); } }

    [ObservableValue] public string title { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string symbol { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public SealKind kind { get; private set => Set(ref field, value); }

    [ObservableValue] public Result result { get; private set => Set(ref field, value); }

    /// <summary>How it went.</summary>
    [ObservableValue] public string outcome { get; private set => Set(ref field, value); } = "";

    private void Show()
    {
        // Without a report the derived properties keep their last values.
        if (report is null)
            return;
        // The title comes encoded for HTML, so that for example &amp; has to become a plain
        // ampersand.
        title = report.title.DecodeBrowserHtmlString();
        outcome = ReportLook.NameOf(report.icon);
        (symbol, kind, result) = ReportLook.Of(report.icon);
    }
}
