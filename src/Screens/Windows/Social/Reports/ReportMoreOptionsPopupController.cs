using DODezade.BBCodes;
using DODezade.Enums;
using DODezade.Generated.GraphQL;
using DODezade.Interfaces.Services;
using DODezade.Services;
using DODezade.UIComponents.Windows.Messages;
using RADadedudev;
using Velmora.Screens.Shell;

namespace DODezade.UIComponents.Windows.Reports;

/// <summary>What else a report of a battle is good for.</summary>
public sealed class ReportMoreOptionsPopupController : DetailWindowController
{
    [ObservableValue] public ReportInterface? report { get; private set => Set(ref field, value); }

    public void Setup(ReportInterface? reportToShow) => report = reportToShow;

    /// <summary>Begins a message with a link to the report.</summary>
    [UICallable]
    public void ShareReport()
    {
        if (report is IShareableReportInterface { AuthKey: { } key } shareable)
        {
            StageServiceProvider.Get<ISharedUIService>().DetailWindowsShowController?
                .ShowPopup<NewMessagePopupController>(DetailWindows.NewMessage, composer => composer.Setup(new BBCodeReport().Wrap(shareable.Id, key)));
        }
    }

    [WindowSample(DetailWindows.ReportMoreOptionsPopup)]
    private static void ShowSample(DetailWindowsShowController opener) =>
        ReportSamples.WithBattle(opener, DetailWindows.ReportMoreOptionsPopup, static (ReportMoreOptionsPopupController window, ReportInterface report) => window.Setup(report));
}
