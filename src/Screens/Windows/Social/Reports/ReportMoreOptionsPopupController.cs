using DODezade.BBCodes;
using DODezade.UIComponents.Popups.CombatSimulator;
using DODezade.UIComponents.Windows.RallyPoint.RaidListWindow;
using RestAPI.Model;

namespace DODezade.UIComponents.Windows.Reports;

/// <summary>What else a report of a battle is good for.</summary>
public sealed class ReportMoreOptionsPopupController : DetailWindowController
{
    [ObservableValue] public ReportInterface? report { get; private set => Set(ref field, value); }

    /// <summary>It tells of two sides that can fight once more on paper.</summary>
    [ObservableValue] public bool isCombatSimulatorValidReport { get; private set => Set(ref field, value); }

    [ObservableValue] public bool isShareable { get; private set => Set(ref field, value); }

    /// <summary>The player went to a village, and can go there again.</summary>
    [ObservableValue] public bool hasTarget { get; private set => Set(ref field, value); }

    /// <summary>One in the archive would leave it.</summary>
    [ObservableValue] public bool canMarkUnread { get; private set => Set(ref field, value); }

    /// <summary>There is something in this popup for the report.</summary>
    public static bool HasAny(ReportInterface report) => report is IShareableReportInterface || CanMarkUnread(report);

    public void Setup(ReportInterface? reportToShow)
    {
        report = reportToShow;
        isShareable = reportToShow is IShareableReportInterface;
        hasTarget = ReportOptionsController.TargetOf(reportToShow) is not null;
        canMarkUnread = reportToShow is not null && CanMarkUnread(reportToShow);
        isCombatSimulatorValidReport = ReportedBattle.Of(reportToShow) is not null;
    }

    /// <summary>Both sides as they met, to be tried out again. Only for players with plus.</summary>
    [UICallable]
    public void OpenCombatSimulator()
    {
        if (OwnPlayer.Get().goldFeatures?.velmoraPlus?.isActive != true)
            Opener.ShowPopup(DetailWindows.GoldShopAdvantagesPopup);
        else if (ReportedBattle.Of(report) is { } battle)
        {
            Hide();
            Opener.ShowPopup<CombatSimulatorController>(DetailWindows.CombatSimulator, battle.CopyInto);
        }
    }

    /// <summary>Begins a message with a link to the report.</summary>
    [UICallable]
    public void ShareReport()
    {
        if (report is IShareableReportInterface { AuthKey: { } key } shareable)
        {
            Hide();
            Opener.ShowNewMessageWith(new BBCodeReport().Wrap(shareable.Id, key));
        }
    }

    [UICallable]
    public void AddToFarmlist()
    {
        Hide();
        Opener.ShowAddRaidTarget(ReportOptionsController.TargetOf(report));
    }

    [UICallable]
    public async Promise MarkAsUnread()
    {
        var (begun, leave) = (Begun, ReportOptionsController.LeaveAfterwards());
        await StageServiceProvider.Get<IRestApiService>().ReportsApi.ReportBulkStatusUpdate(new([report!.id], ReportBulkStatusUpdateRequestBody.StatusEnum.Unread));
        HideIfStill(begun);
        leave("reports_markedUnread");
    }

    private static bool CanMarkUnread(ReportInterface report) =>
        report.ownerId == OwnPlayer.Get().id && report.readStatusEnum != ReportInterface.ReadStatus.Archived;

    [WindowSample(DetailWindows.ReportMoreOptionsPopup)]
    private static void ShowSample() =>
        ReportSamples.WithBattle(DetailWindows.ReportMoreOptionsPopup, static (ReportMoreOptionsPopupController window, ReportInterface report) => window.Setup(report));
}
