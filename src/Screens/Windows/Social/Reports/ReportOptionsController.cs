using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.Interfaces;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows.GoldClub;
using DODezade.UIComponents.Windows.RallyPoint;
using RestAPI.Model;
using Velmora.Game.Backend;
using Velmora.Game.Backend.Rest;

namespace DODezade.UIComponents.Windows.Reports;

/// <summary>What can be done with the report that is shown.</summary>
public sealed class ReportOptionsController : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public ReportInterface? report { get; set { SetObject(ref field, value); OnInjectedValueChanged(); } }

    /// <summary>It was sent to the player, so he can keep or delete it.</summary>
    [ObservableValue] public bool isOwn { get; private set => Set(ref field, value); }

    /// <summary>The player attacked a place that belongs to others or to nobody.</summary>
    [ObservableValue] public bool canRepeat { get; private set => Set(ref field, value); }

    /// <summary>The player's scouts were there.</summary>
    [ObservableValue] public bool canRaid { get; private set => Set(ref field, value); }

    /// <summary>A padlock, for whoever has no plus.</summary>
    [ObservableValue] public string repeatSign { get; private set => Set(ref field, value); } = "";

    /// <summary>A sitter never attacks, and raids with the right to it.</summary>
    [ObservableValue] public bool mayRepeat { get; private set => Set(ref field, value); }

    [ObservableValue] public bool isRaid { get; private set => Set(ref field, value); }

    private static bool HasPlus => OwnPlayer.Get().goldFeatures?.velmoraPlus?.isActive == true;

    private static IRestApiService Api => StageServiceProvider.Get<IRestApiService>();

    public override void OnInjectedValueChanged()
    {
        var own = OwnPlayer.Get();
        isOwn = report?.ownerId == own.id;
        isRaid = report is RaidReport;
        ShowRepeatSign();
        // The padlock leads to plus, and should be gone when the player comes back with it.
        ObserveWholeOnly(own.goldFeatures, ShowRepeatSign);
        // The list of his villages is as old as the last question.
        ObserveWholeOnly(OwnVillage.CollectionGetFromOwnPlayerVillages(forceRefresh: PlaceOf(report) is not null), JudgeTarget);
        JudgeTarget();
    }

    private void JudgeTarget()
    {
        var own = OwnPlayer.Get();
        var isTarget = PlaceOf(report) is not null && !IsOwnNow(TargetOf(report));
        canRepeat = report is AttackReport or RaidReport && isTarget;
        canRaid = report is ScoutingReport && isTarget;
        if (isTarget && TargetOf(report) is null)
            ForgetOwnOasis(report!).Catch(Forgiven.Failure);
        mayRepeat = isRaid || canRaid ? (own.permissions & OwnPlayer.PermissionMask.SendRaids) != 0 : !own.isSitter;
    }

    /// <summary>An oasis that the hero has taken is fought for no more.</summary>
    private async Promise ForgetOwnOasis(ReportInterface about)
    {
        var oasis = await Village.PromiseGetByCoordinates(PlaceOf(about)!);
        if (ReferenceEquals(about, report) && oasis.player?.id == OwnPlayer.Get().id)
            canRepeat = canRaid = false;
    }

    private void ShowRepeatSign() => repeatSign = !HasPlus ? "symbols/padlock" : isRaid ? "symbols/swap-bag" : "symbols/crossed-swords";

    /// <summary>The village that the player went to; none for an oasis, or if it was somebody else.</summary>
    public static Village? TargetOf(ReportInterface? report) => DefenderOf(report) is { freeOasis: null, occupiedOasis: null } defender ? defender.village : null;

    /// <summary>The same for oases, too.</summary>
    private static Coordinate? PlaceOf(ReportInterface? report) => DefenderOf(report) switch
    {
        { freeOasis: { } oasis } => new() { x = oasis.x, y = oasis.y },
        { occupiedOasis: { } oasis } => new() { x = oasis.x, y = oasis.y },
        { village: { } village } => new() { x = village.x, y = village.y },
        _ => null,
    };

    /// <summary>The player has taken it since, perhaps with this very attack.</summary>
    private static bool IsOwnNow(Village? village) => village is not null && OwnVillage.CollectionGetFromOwnPlayerVillages().Any(own => own.id == village.id);

    private static ReportParticipant? DefenderOf(ReportInterface? report)
    {
        var (attacker, defender) = report switch
        {
            RaidReport raid => (raid.attacker, raid.defender),
            AttackReport attack => (attack.attacker, attack.defender),
            ScoutingReport scouting => (scouting.attacker, scouting.defender),
            _ => (null, null),
        };
        return attacker?.playerData?.id is { } id && id == OwnPlayer.Get().id ? defender : null;
    }

    [UICallable]
    public async Promise ArchiveReport()
    {
        if (OwnPlayer.Get().goldFeatures?.goldClub != true)
        {
            Opener.ShowGoldClubPopup(GoldClubFeature.MessageAndReportArchive);
            return;
        }

        var leave = LeaveAfterwards();
        await Api.ReportsApi.ReportBulkStatusUpdate(new([report!.id], ReportBulkStatusUpdateRequestBody.StatusEnum.Archived));
        leave("reports_archived");
    }

    [UICallable]
    public void DeleteReport()
    {
        var id = report!.id;
        ReportsDeleteConfirmPopup.Ask(1, () => AfterDeleteReportsConfirmed(id).Done());
    }

    /// <summary>Prepares the same troops against the same place, as far as they are at home.</summary>
    [UICallable]
    public async Promise DoRepeatAttack()
    {
        var (from, sent, mission) = report switch
        {
            AttackReport attack => (attack.attacker, attack.attackerTroop, AttackType.Attack),
            RaidReport raid => (raid.attacker, raid.attackerTroop, AttackType.Raid),
            _ => throw new InvalidOperationException($"Cannot repeat attack for report type {report?.GetType().Name}!"),
        };
        var (target, village) = (PlaceOf(report), OwnVillage.GetCurrent());
        if (target is null || village is null || sent is null)
            return;
        if (!HasPlus)
        {
            Toasts.Warning("reports_repeatNeedsPlus");
            Opener.ShowPopup(DetailWindows.GoldShopAdvantagesPopup);
            return;
        }

        var home = village.troops?.ownTroopsAtTown;
        if (home?.units is not { totalAmount: > 0 } units)
        {
            Toasts.Warning("rallyPoint_sendTroops_noTroopsAvailable");
            return;
        }

        if (from?.village?.id is { } before && before != village.id)
            Toasts.Show(Translate.DoTranslate("reports_repeatFromHere", "village", village.nameDecoded), ToastMessageType.Warning);
        var needed = new TroopAmounts(sent.units, sent.tribeId, filterZero: true, includeHero: true, allowUnknown: false);
        var available = new TroopAmounts(units, village.tribeId, filterZero: true, includeHero: true, allowUnknown: false);
        await Prepare(target, (sending, place) => sending.StartSendingTroopsWithPreselectedTroops(
            place, mission, needed, available.ContainsFully(needed) ? SendTroopsView.Checkout : SendTroopsView.SelectUnits));
    }

    /// <summary>What scouts have seen is fetched by whom the player chooses.</summary>
    [UICallable]
    public async Promise RaidScoutedPlace()
    {
        if (PlaceOf(report) is { } target)
            await Prepare(target, static (sending, place) => sending.StartSendingTroopsWithPreselectedType(place, AttackType.Raid, UnitType.None, -1, SendTroopsView.SelectUnits));
    }

    private async Promise Prepare(Coordinate target, Action<SendTroopsMainController, Village> begin)
    {
        var goBack = Opener.RememberReportWindow(report!);
        // A village can have changed hands or gone since the report was written.
        var place = await Village.PromiseGetByCoordinates(target);
        // The rally point takes the place of all that he may have gone on to.
        if (!IsRunning || Opener.ShowSendTroops() is not { } sending)
            return;
        sending.goBack = goBack;
        begin(sending, place);
    }

    private static async Promise AfterDeleteReportsConfirmed(int id)
    {
        var leave = LeaveAfterwards();
        var body = new ReportBulkDeleteRequestBody([id]);
        await TwoStepCommand.Send(Api.ReportsApi.BulkDeleteGetOneTimeToken(body), nonce => Api.ReportsApi.BulkDeleteConfirmAction(nonce, body));
        leave("reports_deleted");
    }

    /// <summary>
    /// To be taken before an order about the open report. What it returns says that it was done and closes the report, unless the
    /// player has gone on by then, or come back to it. Its list is fetched again.
    /// </summary>
    internal static Action<string> LeaveAfterwards()
    {
        var window = StageServiceProvider.Get<IWindowsService>().GetWindow<ReportDetailWindowController>(DetailWindows.ReportDetail)!;
        var begun = window.Begun;
        return toastMessageTranslateKey =>
        {
            Toasts.Success(toastMessageTranslateKey);
            if (window.IsStill(begun))
                window.Hide();
            else
                window.ReportsPaginateData?.Refresh();
        };
    }
}
