using DODezade.Utilities;
using Velmora.Screens.Kit;

namespace Velmora.Screens.Social.Reports;

/// <summary>One report of a list. The first one of a day has that day above it.</summary>
public sealed class ReportRowController : LateRowController
{
    /// <summary>None while it is on its way.</summary>
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public ReportInterface? report { get; set => Take(ref field, value, hasCome: value is { id: not 0 }); }

    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public ObservableList<ReportInterface?>? among { get; set { SetObject(ref field, value); Show(); } }

    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public int index { get; set { if (Set(ref field, value)) Show(); } }

    [ObservableValue] public string symbol { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public SealKind kind { get; private set => Set(ref field, value); }

    [ObservableValue] public Result result { get; private set => Set(ref field, value); }

    /// <summary>How it went, where the title doesn't say it.</summary>
    [ObservableValue] public string outcome { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public bool isFirstOfDay { get; private set => Set(ref field, value); }

    protected override void Show()
    {
        if (report is null)
        {
            // It was another report's row, and waits for its own.
            isFirstOfDay = false;
            return;
        }

        (symbol, kind, result) = ReportLook.Of(report.iconIndex);
        outcome = ReportLook.NameOf(report.iconIndex) is var name && name != report.shownTitle ? name : "";
        if (report is ScoutingReport { scoutedResources: not null })
            outcome = Translate.DoTranslate("reports_row_resources", "outcome", outcome);
        else if (report is ScoutingReport { buildings: not null })
            outcome = Translate.DoTranslate("reports_row_defences", "outcome", outcome);
        var before = among is not null && index > 0 && index <= among.Count ? among[index - 1] : null;
        isFirstOfDay = before is null || DayOf(before) != DayOf(report);
    }

    private static DateTime DayOf(ReportInterface report) => DateTimeOperationsUtils.GetShownDay(report.time);
}
