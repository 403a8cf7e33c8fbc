/*
 * Holds the state of one line of troops and derives it from the troops it is given. Show counts
 * the units, stores the troops and classifies them through TroopsEntityTypeHelper; standing troops
 * also get their possible actions, movements their carry and recall state. Showing newer data on
 * the same object leaves expanded and actionPanelOpen alone, which is how TroopLines keeps a line
 * open. What depends on the clock does not renew itself: UpdateRecall and IsStillRelevant have to
 * be called again.
 */
using DODezade.Scripts.DataManagementHelpers;
using Velmora.Rules;

namespace DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;

/// <summary>One line of the troops: a movement, or troops that stand somewhere. Without either it keeps the place of a line on its way.</summary>
public partial class RallyPointTroopsOverviewDetailsItem : ObservableModel
{
    public RallyPointTroopsOverviewDetailsItem()
    {
    }

    public RallyPointTroopsOverviewDetailsItem(StandingTroop standingTroop) => Show(standingTroop);

    public RallyPointTroopsOverviewDetailsItem(MovingTroop movingTroop) => Show(movingTroop);

    /// <summary>
    /// Powers of two, so that actions combine: SendBack, Forward and Merge together give 1 + 2 + 4
    /// = 7.
    /// </summary>
    [Flags]
    public enum PossibleAction
    {
        None = 0,
        SendBack = 1,
        Forward = 2,
        Merge = 4,
        Release = 8,
        Kill = 16,
    }

    [ObservableValue] public TroopsEntityType troopsEntityType { get; set => Set(ref field, value); }

    [ObservableValue] public bool expanded { get; set => Set(ref field, value); }

    [ObservableValue] public MovingTroop? movingTroop { get; set => Set(ref field, value); }

    [ObservableValue] public StandingTroop? standingTroop { get; set => Set(ref field, value); }

    [ObservableValue] public TroopAmounts troopAmounts { get; set => Set(ref field, value); } = new();

    [ObservableValue] public int totalCarry { get; set => Set(ref field, value); }

    [ObservableValue] public bool actionPanelOpen { get; set => Set(ref field, value); }

    [ObservableValue] public PossibleAction possibleActions { get; set => Set(ref field, value); }

    /// <summary>The player's own troops that have only just left can still be called back.</summary>
    [ObservableValue] public bool canBeRecalled { get; private set => Set(ref field, value); }

    /// <summary>Also what a newer answer says of the same troops.</summary>
    public void Show(StandingTroop troop)
    {
        ArgumentNullException.ThrowIfNull(troop);
        // Read before anything is stored, so troops without units throw and leave the line as it
        // was.
        troopAmounts = Count(troop.units ?? throw new NullReferenceException("Troops without units"), troop.tribeId ?? 0);
        standingTroop = troop;
        possibleActions = FindActions(troop);
        troopsEntityType = TroopsEntityTypeHelper.GetTroopsEntityType(troop);
    }

    /// <inheritdoc cref="Show(StandingTroop)"/>
    public void Show(MovingTroop troop)
    {
        ArgumentNullException.ThrowIfNull(troop);
        if (troop.troopEvent is null)
            throw new NullReferenceException("A movement without a way");
        // Comes before totalCarry, which sums over these amounts. That sum multiplies as long,
        // since 3,000,000 units carrying 1,000 each would overflow an int.
        troopAmounts = Count(troop.units, troop.tribeId ?? 0);
        movingTroop = troop;
        // Unknown numbers carry nothing.
        totalCarry = Amounts.Together(troopAmounts.infos.Values.Select(static unit => (unit.unitInfo?.carry ?? 0) * (long)Math.Max(0, unit.amount)));
        // Comes after movingTroop and before UpdateRecall, which reads both.
        troopsEntityType = TroopsEntityTypeHelper.GetTroopsEntityType(troop);
        UpdateRecall();
    }

    /// <summary>Troops that have arrived are no movement any more.</summary>
    public bool IsStillRelevant() => movingTroop is null || GameHelper.GetTimestamp() < movingTroop.troopEvent?.arrivalTime;

    /// <summary>
    /// The result is stored, so it stays true past cancelUntil until this runs again. An adventure
    /// leaving the current village counts as well, being classed with the outgoing attacks.
    /// </summary>
    public void UpdateRecall() => canBeRecalled = movingTroop is { } troop && troop.player?.id == OwnPlayer.Get().id
        && troopsEntityType is TroopsEntityType.TroopDetailOutgoingAttacksAndRaids or TroopsEntityType.TroopDetailOutgoingReinforcements or TroopsEntityType.TroopDetailSettlingNewVillage
        && GameHelper.GetTimestamp() < troop.cancelUntil;

    private static TroopAmounts Count(UnitsAmount? units, int tribeId) =>
        new(units, tribeId, filterZero: false, includeHero: tribeId != (int)OwnPlayer.TribeId.Nature, allowUnknown: true);

    private static PossibleAction FindActions(StandingTroop troop)
    {
        var isAway = troop.originVillage?.id != troop.currentVillage?.id;
        var isCaptured = troop.typeEnum == StandingTroop.Type.TroopsCaptured;
        var actions = isAway && !isCaptured ? PossibleAction.SendBack : PossibleAction.None;
        // Animals can be sent back at most. Without an origin village they still count as away,
        // because null differs from the id of the village they stand in.
        if (troop.tribeIdEnum == OwnPlayer.TribeId.Nature)
            return actions;

        var player = OwnPlayer.Get();
        var features = BootstrapData.Get().serverSupportedFeatures;
        var isHere = troop.currentVillage?.id == player.currentVillageId;
        var isOwn = troop.player?.id == player.id;
        // The place decides before the owner: captured troops in the current village can be
        // released, whoever owns them, and the player's own held elsewhere can be killed.
        if (isCaptured)
            return isHere ? PossibleAction.Release : isOwn ? PossibleAction.Kill : PossibleAction.None;
        // Merging needs the player's own troops, from another village but standing in the current
        // one and of its tribe. Missing feature data counts as switched off, here and for
        // forwarding.
        if (isAway && isHere && isOwn && troop.tribeId == OwnVillage.GetCurrent()?.tribeId && features?.mergingTroops?.enabled == true)
            actions |= PossibleAction.Merge;
        if (isAway && features?.forwardingTroops == true && player.alliance is not null)
            actions |= PossibleAction.Forward;
        return actions;
    }
}

public class InjectableRallyPointTroopsOverviewDetailsItem : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public RallyPointTroopsOverviewDetailsItem? rallyPointTroopsOverviewDetailsItem { get; set => SetObject(ref field, value); }
}
