using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows.GoldClub;
using DODezade.UIComponents.Windows.RallyPoint;
using DODezade.UIComponents.Windows.RallyPoint.RaidListWindow;
using RestAPI.Model;
using Velmora.Game.Backend.Rest;

namespace DODezade.UIComponents.Windows.Reports;

/// <summary>What can be done with the report that is shown.</summary>
public sealed class ReportOptionsController : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public ReportInterface? report { get; set { SetObject(ref field, value); OnInjectedValueChanged(); } }

    /// <summary>The player attacked, so he can do it again.</summary>
    [ObservableValue] public bool isRepeatableReport { get; private set => Set(ref field, value); }

    /// <summary>The player went to a village, not to an oasis.</summary>
    [ObservableValue] public bool hasTarget { get; private set => Set(ref field, value); }

    /// <summary>And not only to look.</summary>
    [ObservableValue] public bool canRepeat { get; private set => Set(ref field, value); }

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
        hasTarget = isRepeatableReport && TargetOf(report) is not null;
        canRepeat = hasTarget && report is AttackReport or RaidReport;
    }

    [UICallable]
    public async Promise ArchiveReport()
    {
        if (OwnPlayer.Get().goldFeatures?.goldClub != true)
        {
            Opener.ShowGoldClubPopup(GoldClubFeature.MessageAndReportArchive);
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

    /// <summary>Prepares the same troops against the same village, as far as they are at home.</summary>
    [UICallable]
    public async Promise DoRepeatAttack()
    {
        var (sent, mission) = report switch
        {
            AttackReport attack => (attack.attackerTroop, AttackType.Attack),
            RaidReport raid => (raid.attackerTroop, AttackType.Raid),
            _ => throw new InvalidOperationException($"Cannot repeat attack for report type {report?.GetType().Name}!"),
        };
        var (target, village) = (TargetOf(report), OwnVillage.GetCurrent());
        if (target is null || village is null || sent is null)
            return;
        if (OwnPlayer.Get().goldFeatures?.velmoraPlus?.isActive != true)
        {
            Opener.ShowPopup(DetailWindows.GoldShopAdvantagesPopup);
            return;
        }

        var home = village.troops?.ownTroopsAtTown;
        if (home?.units is not { totalAmount: > 0 } units)
        {
            Toasts.Warning("rallyPoint_sendTroops_noTroopsAvailable");
            return;
        }

        // A village can have changed hands or gone since the report was written.
        var place = await Village.PromiseGetByCoordinates(new Coordinate { x = target.x, y = target.y });
        if (Opener.ShowSendTroops() is not { } sending)
            return;

        var needed = new TroopAmounts(sent.units, sent.tribeId, filterZero: true, includeHero: true, allowUnknown: false);
        var available = new TroopAmounts(units, village.tribeId, filterZero: true, includeHero: true, allowUnknown: false);
        sending.StartSendingTroopsWithPreselectedTroops(
            place, mission, needed, available.ContainsFully(needed) ? SendTroopsView.Checkout : SendTroopsView.SelectUnits);
    }

    [UICallable]
    public void AddToFarmlist()
    {
        if (OwnPlayer.Get().goldFeatures?.goldClub == true)
            Opener.ShowAddRaidTarget(TargetOf(report));
        else
            Opener.ShowGoldClubPopup(GoldClubFeature.RaidList);
    }

    private static Village? TargetOf(ReportInterface? report) => report switch
    {
        RaidReport raid => raid.defender?.village,
        AttackReport attack => attack.defender?.village,
        ScoutingReport scouting => scouting.defender?.village,
        _ => null,
    };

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
