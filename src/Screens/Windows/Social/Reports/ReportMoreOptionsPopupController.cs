using DODezade.BBCodes;
using DODezade.UIComponents.Popups.CombatSimulator;
using DODezade.UIComponents.Windows.Messages;

namespace DODezade.UIComponents.Windows.Reports;

/// <summary>What else a report of a battle is good for.</summary>
public sealed class ReportMoreOptionsPopupController : DetailWindowController
{
    [ObservableValue] public ReportInterface? report { get; private set => Set(ref field, value); }

    /// <summary>It tells of two sides that can fight once more on paper.</summary>
    [ObservableValue] public bool isCombatSimulatorValidReport { get; private set => Set(ref field, value); }

    public void Setup(ReportInterface? reportToShow)
    {
        report = reportToShow;
        isCombatSimulatorValidReport = ReportedBattle.Of(reportToShow) is not null;
    }

    /// <summary>Both sides as they met, to be tried out again. Only for players with plus.</summary>
    [UICallable]
    public void OpenCombatSimulator()
    {
        if (OwnPlayer.Get().goldFeatures?.velmoraPlus?.isActive != true)
            Opener.ShowPopup(DetailWindows.GoldShopAdvantagesPopup);
        else if (ReportedBattle.Of(report) is { } battle)
            Opener.ShowPopup<CombatSimulatorController>(DetailWindows.CombatSimulator, battle.CopyInto);
    }

    /// <summary>Begins a message with a link to the report.</summary>
    [UICallable]
    public void ShareReport()
    {
        if (report is IShareableReportInterface { AuthKey: { } key } shareable)
        {
            Opener.ShowPopup<NewMessagePopupController>(DetailWindows.NewMessage, composer => composer.Setup(new BBCodeReport().Wrap(shareable.Id, key)));
        }
    }

    [WindowSample(DetailWindows.ReportMoreOptionsPopup)]
    private static void ShowSample(DetailWindowsShowController opener) =>
        ReportSamples.WithBattle(opener, DetailWindows.ReportMoreOptionsPopup, static (ReportMoreOptionsPopupController window, ReportInterface report) => window.Setup(report));
}
