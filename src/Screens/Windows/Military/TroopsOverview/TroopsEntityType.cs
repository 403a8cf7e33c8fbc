/*
 * Classifies troops from the view of the current village of the player, for the titles, seals and
 * recall of a details line. Standing troops are judged by where they come from and where they
 * stand, movements by origin, kind of way and target. A movement is checked for wild animals
 * first, then for adventures, and only then split into Own and Foreign by its origin village. The
 * result depends on the current village, so the same troops can get another type after a change of
 * village.
 */
using TypeEnum = DODezade.Generated.GraphQL.TroopEvent.TypeEnum;

namespace DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;

/// <summary>What a line of the troops means to the village that the player looks at. The first eight are the categories of the overview.</summary>
public enum TroopsEntityType
{
    /// <summary>
    /// Given when no rule fits; as a Category it becomes None.
    /// </summary>
    Default = 0,
    TroopDetailIncomingAttacksAndRaids = 1,
    TroopDetailOutgoingAttacksAndRaids = 2,
    TroopDetailReturningTroops = 3,
    TroopDetailOwnTroopsInVillage = 4,
    TroopDetailForeignTroopsInVillage = 5,
    TroopDetailTroopsInOtherVillagesOrOases = 6,
    TroopDetailIncomingReinforcements = 7,
    TroopDetailOutgoingReinforcements = 8,
    /// <summary>
    /// From here on the numbers no longer match Category, so a new value also needs an arm in Kind
    /// of the details line.
    /// </summary>
    TroopDetailReturningFromAdventure = 9,
    TroopDetailIncomingAttacksAndRaidsOasis = 10,
    TroopDetailIncomingReinforcementOasis = 11,
    TroopDetailSettlingNewVillage = 12,
}

public static class TroopsEntityTypeHelper
{
    public static TroopsEntityType GetTroopsEntityType(StandingTroop standingTroop)
    {
        ArgumentNullException.ThrowIfNull(standingTroop);
        var current = OwnPlayer.Get().currentVillageId;
        var place = standingTroop.currentVillage?.id;
        // Without an origin, animals count as the village's own troops and anything else stays
        // unclassified.
        if (standingTroop.originVillage is not { } origin)
            return standingTroop.tribeIdEnum == OwnPlayer.TribeId.Nature ? TroopsEntityType.TroopDetailOwnTroopsInVillage : TroopsEntityType.Default;
        // Troops at home in an occupied oasis count as own even when the oasis is not the current
        // village.
        if (origin.id == place && (origin.id == current || origin.typeEnum == OwnVillage.Type.OccupiedOasis))
            return TroopsEntityType.TroopDetailOwnTroopsInVillage;
        // Its oases belong to the village.
        if (origin.id == current && standingTroop.supplyVillage?.id == current && standingTroop.currentVillage?.typeEnum == OwnVillage.Type.OccupiedOasis)
            return TroopsEntityType.TroopDetailOwnTroopsInVillage;
        return origin.id == current ? TroopsEntityType.TroopDetailTroopsInOtherVillagesOrOases : TroopsEntityType.TroopDetailForeignTroopsInVillage;
    }

    public static TroopsEntityType GetTroopsEntityType(MovingTroop movingTroop)
    {
        ArgumentNullException.ThrowIfNull(movingTroop);
        // Comes before the checks that throw, since these animals have no origin village to show.
        if (movingTroop.originVillage is null && movingTroop.tribeIdEnum == OwnPlayer.TribeId.Nature)
            return TroopsEntityType.TroopDetailIncomingReinforcements;
        var way = movingTroop.troopEvent ?? throw new ArgumentNullException(nameof(movingTroop.troopEvent));
        var current = OwnPlayer.Get().currentVillageId;
        // Adventures are settled before the origin is required. Setting out from the current
        // village makes them outgoing; from any other cell, or an unknown one, they are returning.
        if (movingTroop.flag == TroopFlag.ADVENTURE || way.typeEnum is TypeEnum.HeroAdventure or TypeEnum.TroopAdventureReward)
            return way.cellFrom?.village?.id == current ? TroopsEntityType.TroopDetailOutgoingAttacksAndRaids : TroopsEntityType.TroopDetailReturningFromAdventure;
        var origin = movingTroop.originVillage ?? throw new ArgumentNullException(nameof(movingTroop.originVillage));
        // The origin stays the home village on the way back, so returning troops are found through
        // Own, not by their target.
        return origin.id == current ? Own(way.typeEnum) : Foreign(way.typeEnum, isOasis: way.cellTo?.oasis is not null);
    }

    private static TroopsEntityType Own(TypeEnum type) => type switch
    {
        TypeEnum.Attack or TypeEnum.Raid or TypeEnum.SpyAttack => TroopsEntityType.TroopDetailOutgoingAttacksAndRaids,
        TypeEnum.Supply or TypeEnum.TroopForward => TroopsEntityType.TroopDetailOutgoingReinforcements,
        TypeEnum.ReturnTroop or TypeEnum.TroopEscape or TypeEnum.ReturnReinforcementsAfterBanning => TroopsEntityType.TroopDetailReturningTroops,
        TypeEnum.NewVillage => TroopsEntityType.TroopDetailSettlingNewVillage,
        _ => TroopsEntityType.Default,
    };

    /// <summary>
    /// Only attacks, raids and reinforcements are told apart here, each by whether the target cell
    /// is an oasis. Other kinds, spying among them, give Default.
    /// </summary>
    private static TroopsEntityType Foreign(TypeEnum type, bool isOasis) => (type, isOasis) switch
    {
        (TypeEnum.Attack or TypeEnum.Raid, true) => TroopsEntityType.TroopDetailIncomingAttacksAndRaidsOasis,
        (TypeEnum.Attack or TypeEnum.Raid, false) => TroopsEntityType.TroopDetailIncomingAttacksAndRaids,
        (TypeEnum.Supply or TypeEnum.TroopForward, true) => TroopsEntityType.TroopDetailIncomingReinforcementOasis,
        (TypeEnum.Supply or TypeEnum.TroopForward, false) => TroopsEntityType.TroopDetailIncomingReinforcements,
        _ => TroopsEntityType.Default,
    };
}
