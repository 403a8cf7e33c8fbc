using DODezade.Enums;
using DODezade.Generated.GraphQL;
using DODezade.Interfaces.Services;
using DODezade.Services;
using RADadedudev;
using RestAPI.Model;
using Velmora.Engine;
using Velmora.Game.Backend.Rest;
using Velmora.Screens.Shell;

namespace DODezade.UIComponents.Windows.Reports;

/// <summary>What can be done with the report that is shown.</summary>
public sealed class ReportOptionsController : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public ReportInterface? report { get; set { SetObject(ref field, value); OnInjectedValueChanged(); } }

    /// <summary>The player attacked, so he can do it again.</summary>
    [ObservableValue] public bool isRepeatableReport { get; private set => Set(ref field, value); }

    private static DetailWindowsShowController? Opener => StageServiceProvider.Get<ISharedUIService>().DetailWindowsShowController;

    private static IRestApiService Api => StageServiceProvider.Get<IRestApiService>();

    public override void OnInjectedValueChanged()
    {
        var attacker = report switch
        {
            RaidReport raid => raid.attacker,
            AttackReport attack => attack.attacker,
            ScoutingReport scouting => scouting.attacker,
            _ => null,
        };
        isRepeatableReport = attacker?.playerData?.id is { } id && id == OwnPlayer.Get().id;
    }

    [UICallable]
    public async Promise ArchiveReport()
    {
        if (OwnPlayer.Get().goldFeatures?.goldClub != true)
        {
            Opener?.ShowPopup(DetailWindows.GoldActivationPopup);
            return;
        }

        await Api.ReportsApi.ReportBulkStatusUpdate(new([report!.id], ReportBulkStatusUpdateRequestBody.StatusEnum.Archived));
        OnReportActionSuccessful("reports_archived");
    }

    [UICallable]
    public async Promise MarkAsUnread()
    {
        await Api.ReportsApi.ReportBulkStatusUpdate(new([report!.id], ReportBulkStatusUpdateRequestBody.StatusEnum.Unread));
        OnReportActionSuccessful("reports_markedUnread");
    }

    [UICallable]
    public void DeleteReport()
    {
        var id = report!.id;
        ReportsDeleteConfirmPopup.Ask(1, () => AfterDeleteReportsConfirmed(id).Done());
    }

    private static async Promise AfterDeleteReportsConfirmed(int id)
    {
        var body = new ReportBulkDeleteRequestBody([id]);
        await TwoStepCommand.Send(Api.ReportsApi.BulkDeleteGetOneTimeToken(body), nonce => Api.ReportsApi.BulkDeleteConfirmAction(nonce, body));
        OnReportActionSuccessful("reports_deleted");
    }

    // Hiding the window fetches its list again.
    private static void OnReportActionSuccessful(string toastMessageTranslateKey)
    {
        Toasts.Success(toastMessageTranslateKey);
        StageServiceProvider.Get<IWindowsService>().GetWindow<ReportDetailWindowController>(DetailWindows.ReportDetail)?.Hide();
    }
}
