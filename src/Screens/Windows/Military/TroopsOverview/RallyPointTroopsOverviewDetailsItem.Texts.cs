/*
 * Builds the title, the second text and the seal of one line of troops, all computed from
 * movingTroop, standingTroop and troopsEntityType, which the Show methods fill. A movement wins
 * over standing troops, and a line with neither gives empty texts. Kind folds the finer
 * troopsEntityType into a Category, which picks the seal and the wording of home or origin, while
 * the two TitleOf methods choose a translation key by type. No text is stored, so a read reflects
 * the troops shown last.
 */
using Velmora.Game.Model;
using Velmora.Screens.Kit;
using static DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.RallyPointTroopsOverviewItem;
using TypeEnum = DODezade.Generated.GraphQL.TroopEvent.TypeEnum;

namespace DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;

// How a line introduces itself. The troops of a line never change, so neither does this.
public partial class RallyPointTroopsOverviewDetailsItem
{
    private const string Texts = "rallyPoint_troopsOverview_";

    /// <summary>
    /// Troops in an oasis get its coordinates after the title, as the name alone would not tell
    /// which one. A movement without a troopEvent falls through to the standing troops.
    /// </summary>
    [ObservableValue]
    public string title => movingTroop is { troopEvent: { } way } moving ? TitleOf(moving, way)
        : standingTroop is not { } standing ? ""
        : standing.currentVillage is { typeEnum: OwnVillage.Type.OccupiedOasis or OwnVillage.Type.FreeOasis } oasis ? $"{TitleOf(standing)} {WrittenPlace.Write(oasis.mapId)}"
        : TitleOf(standing);

    /// <summary>Whose troops they are, and where their home is.</summary>
    [ObservableValue]
    public string second
    {
        get
        {
            var (player, village) = (movingTroop?.player ?? standingTroop?.player, movingTroop?.originVillage ?? standingTroop?.originVillage);
            var origin = village is null ? "" : Translate.DoTranslate(Texts + (Kind == Category.ReturningTroops ? "home" : "origin"), "villageName", village.nameDecoded);
            // The player's own troops, and those of an unknown player, show only the origin. For
            // others the player follows it, or stands alone when no origin village is known.
            return player is null || player.id == OwnPlayer.Get().id ? origin
                : origin.Length == 0 ? player.nameDecoded
                : $"{origin} · {player.nameDecoded}";
        }
    }

    [ObservableValue] public string symbol => TroopSeals.SymbolOf(Kind);

    [ObservableValue] public SealKind kind => TroopSeals.KindOf(Kind);

    [ObservableValue] public bool isAttackOnUs => Kind == Category.IncomingAttacksAndRaids;

    /// <summary>
    /// The cast in the last arm holds for 0 to 8, where both enums share their numbers. Higher
    /// types need an arm of their own: TroopDetailIncomingAttacksAndRaidsOasis is 10 and would
    /// otherwise become AdvancedCustomDetails.
    /// </summary>
    private Category Kind => troopsEntityType switch
    {
        TroopsEntityType.TroopDetailReturningFromAdventure => Category.ReturningTroops,
        TroopsEntityType.TroopDetailIncomingAttacksAndRaidsOasis => Category.IncomingAttacksAndRaids,
        TroopsEntityType.TroopDetailIncomingReinforcementOasis => Category.IncomingReinforcement,
        TroopsEntityType.TroopDetailSettlingNewVillage => Category.OutgoingReinforcements,
        var same => (Category)same,
    };

    /// <summary>
    /// Incoming movements reach the last arm too. Its key ends in the number of the TypeEnum value,
    /// so renumbering that enum would lead to other texts.
    /// </summary>
    private string TitleOf(MovingTroop troop, TroopEvent way) => troopsEntityType switch
    {
        TroopsEntityType.TroopDetailReturningFromAdventure => Translate.DoTranslate(Texts + "returningFromAdventure"),
        TroopsEntityType.TroopDetailReturningTroops => way.typeEnum == TypeEnum.TroopEscape
            ? Translate.DoTranslate(Texts + "returningFleeingMission") : Say("returningMission", way.cellFrom),
        TroopsEntityType.TroopDetailOutgoingAttacksAndRaids when way.typeEnum == TypeEnum.SpyAttack =>
            Say(troop.scoutingTarget == Generated.GraphQL.ScoutingTarget.RESOURCES ? "outgoingMission_scouting_1" : "outgoingMission_scouting_0", way.cellTo),
        _ => Say($"outgoingMission_{(int)way.typeEnum}", way.cellTo),
    };

    private string TitleOf(StandingTroop troop)
    {
        if (troopsEntityType == TroopsEntityType.TroopDetailOwnTroopsInVillage)
        {
            return Translate.DoTranslate(
                troop.tribeIdEnum == OwnPlayer.TribeId.Nature ? "troops_ownAnimals" : Texts + (troop.currentVillage?.typeEnum == OwnVillage.Type.OccupiedOasis ? "ownTroops_3" : "ownTroops_1"));
        }

        // Captured troops take the ending 4, others 2; troops elsewhere are named by village, the
        // rest by player. Own troops caught abroad thus read ownTroopsInOther_4.
        var (isCaught, isElsewhere) = (troop.typeEnum == StandingTroop.Type.TroopsCaptured, troopsEntityType == TroopsEntityType.TroopDetailTroopsInOtherVillagesOrOases);
        // A server need not say where they are, or whose.
        return (isElsewhere ? troop.currentVillage?.nameDecoded : troop.player?.nameDecoded) is { Length: > 0 } name
            ? Translate.DoTranslate(Texts + (isElsewhere ? "ownTroopsInOther_" : "foreignTroops_") + (isCaught ? "4" : "2"), isElsewhere ? "villageName" : "playerName", name)
            : Translate.DoTranslate(isCaught ? "reports_troops_trapped" : Texts + "reinforcement");
    }

    // All oases have the same name.
    private static string Say(string key, MapCell? cell) => Translate.DoTranslate(
        Texts + key, "villageName", cell is null ? "" : cell.village is { nameDecoded.Length: > 0 } village ? village.nameDecoded : $"{cell.MapCellTypeName()} {WrittenPlace.Write(cell.x, cell.y)}");
}
