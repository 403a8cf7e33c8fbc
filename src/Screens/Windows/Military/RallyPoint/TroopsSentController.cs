/*
 * Tells the player that his troops have left and offers him three ways on. Setup takes the sent
 * troops and an optional way back, and derives symbol and kind from the type of attack. Close,
 * OpenTroopsOverview and BackToVillage all hide this window first; they differ in what becomes of
 * the rally point window, which is left alone or hidden by Close, turned to its overview, or
 * hidden in favour of the village.
 */
using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;
using Velmora.Screens.Kit;
using static DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.RallyPointTroopsOverviewItem;

namespace DODezade.UIComponents.Windows.RallyPoint;

/// <summary>They are on their way: who, and when they arrive.</summary>
public partial class TroopsSentController : DetailWindowController
{
    /// <summary>
    /// Null when the caller gave no way back; Close then leaves the rally point window as it is.
    /// </summary>
    private Action? goBack;

    [ObservableValue] public SendTroopInfo? sendTroopInfo { get; private set => Set(ref field, value); }

    [ObservableValue] public string symbol { get; private set => Set(ref field, value); } = "crossed-swords";

    /// <summary>As in the lists of movements: help and those who come home are no attack.</summary>
    [ObservableValue] public SealKind kind { get; private set => Set(ref field, value); }

    /// <param name="goBack">Leads to where the player was before he sent them, when he only closes this.</param>
    public virtual void Setup(SendTroopInfo sendTroopInfo, Action? goBack = null)
    {
        ArgumentNullException.ThrowIfNull(sendTroopInfo);
        (this.sendTroopInfo, this.goBack) = (sendTroopInfo, goBack);
        // Types not named here count as attacks. Settlers get the kind of outgoing reinforcements,
        // but a symbol of their own: for Settle the wagon replaces the one of the category.
        var category = sendTroopInfo.attackType switch
        {
            AttackType.SendHome => Category.ReturningTroops,
            AttackType.Reinforcement or AttackType.Forward or AttackType.Settle => Category.OutgoingReinforcements,
            _ => Category.OutgoingAttacksAndRaids,
        };
        (symbol, kind) = (sendTroopInfo.attackType == AttackType.Settle ? "old-wagon" : TroopSeals.SymbolOf(category), TroopSeals.KindOf(category));
    }

    [UICallable]
    public void Close()
    {
        Hide();
        if (goBack is null)
            return;
        // Hidden before goBack runs, so that the rally point doesn't stay open over the place it
        // leads to.
        StageServiceProvider.Get<IWindowsService>().HideWindow(DetailWindows.RallyPoint);
        goBack();
    }

    /// <summary>
    /// Expects the rally point window to exist still; if the service has none, this window just
    /// closes.
    /// </summary>
    [UICallable]
    public virtual void OpenTroopsOverview()
    {
        Hide();
        StageServiceProvider.Get<IWindowsService>().GetWindow<RallyPointWindowController>(DetailWindows.RallyPoint)?.SetWindowTab((int)RallyPointWindowController.RallyPointTabs.Overview);
    }

    /// <summary>
    /// Ignores goBack: the player has chosen the village instead of the place he came from.
    /// </summary>
    [UICallable]
    public virtual void BackToVillage()
    {
        Hide();
        StageServiceProvider.Get<IWindowsService>().HideWindow(DetailWindows.RallyPoint);
        StageServiceProvider.Get<ISceneService>().SwitchToVillageView();
    }

    [WindowSample(DetailWindows.TroopsSentPopup)]
    private static void ShowSample()
    {
        var village = OwnVillage.GetCurrent()!;
        var troops = new SelectableAmounts(new TroopAmounts(village.troops?.ownTroopsAtTown?.units, village.tribeId, filterZero: true, includeHero: true, allowUnknown: false));
        troops.SetAvailableAsSelectedForAllUnits();
        var sent = new SendTroopInfo(AttackType.Reinforcement, village.id, village.mapId, village.id);
        // Needs a second village of the player, as First throws when there is no other.
        sent.SetTargetVillage(Village.Get(OwnVillage.CollectionGetFromOwnPlayerVillages().First(other => other != village).id));
        sent.InitializeWaves(troops);
        // The waves exist only after InitializeWaves; the first one is given an arrival 3600 after
        // the present timestamp.
        sent.waves![0].arrivalTime = GameHelper.GetTimestamp() + 3600;
        Opener.ShowPopup<TroopsSentController>(DetailWindows.TroopsSentPopup, popup => popup.Setup(sent));
    }
}
