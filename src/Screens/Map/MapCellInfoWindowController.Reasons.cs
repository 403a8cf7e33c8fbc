/*
 * Puts into words why an action on the cell is refused; an empty text means that nothing stands in
 * the way. JudgeOwner calls UpdateReasons after it has set its flags, because the texts are
 * derived from them and from the troops that JudgeHome counted before. The obstacle lists serve
 * twice: joined by line breaks for the observable texts, and one by one as toasts when an action
 * is refused.
 */
using Velmora.Rules;
using Velmora.Screens.Military;
using Velmora.Screens.Windows;

namespace DODezade.UIComponents.Windows;

// Why something can't be done with the cell: a button that is off says it.
public partial class MapCellInfoWindowController
{
    [ObservableValue] public string troopsReason { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string raidReason { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string merchantsReason { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string settleReason { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string occupyReason { get; private set => Set(ref field, value); } = "";

    /// <summary>
    /// Set by TakeHero and not by UpdateReasons, since it depends on the hero alone.
    /// </summary>
    [ObservableValue] public string adventureReason { get; private set => Set(ref field, value); } = "";

    /// <summary>The type of the building where the way to another village begins, while settlers are missing or a place for them; otherwise 0.</summary>
    [ObservableValue] public int seatInTheWay { get; private set => Set(ref field, value); }

    private bool HasSettlers => troopAmountsAtVillage.GetUnitAmount(UnitType.Settler) >= SettlersNeededToFoundVillage;

    private bool IsHere => villageId > 0 && villageId == ownVillage?.id;

    /// <summary>
    /// Gives a translation key, not finished text: TakeHero translates it, StartAdventure hands it
    /// to the toast. A missing status counts as not idle.
    /// </summary>
    private static string? WhyNoAdventure(OwnHero hero) =>
        hero.status?.statusEnum == HeroStatus.Status.Idle ? null : hero.WhyDead ?? "mapCell_heroNotIdle";

    private void UpdateReasons()
    {
        // The first match wins, so wild land with no troops at home is reported as wilderness, not
        // as an empty village.
        troopsReason = villageId == 0 ? Say("mapCell_Wilderness") : IsHere ? Say("mapCell_alreadyInVillage")
            : !sendTroopsValid ? Say("mapCell_sitterTroops")
            : troopsAvailable < 1 ? Translate.DoTranslate("mapCell_nobodyHome", "name", ownVillage?.nameDecoded ?? "")
            : "";
        // Whatever stops troops in general stops a raid too, so that text is taken over first. The
        // player's own protection matters only where the cell has a village with an owner.
        raidReason = troopsReason.Length > 0 ? troopsReason
            : relation == TargetRelation.Own ? Say("mapCell_ownPlace")
            : OwnPlayer.Get().noobProtectionActive && mapCellData?.village?.player is not null ? Say("sendTroops_protected")
            : ownerPlayer?.IsProtected == true ? Say("sendTroops_targetProtected")
            : "";
        merchantsReason = sendMerchantsPossible ? ""
            : mapCellData is not { typeEnum: MapCell.Type.Village, village.player: not null } ? Say("mapCell_noMarket")
            : IsHere ? Say("targetSelection_alreadyThere_merchants")
            : string.Join('\n', ObstaclesToTrading());
        settleReason = string.Join('\n', ObstaclesToSettling());
        // Becomes 0 only when both are there: with enough settlers at home but no place left, the
        // building is still named.
        seatInTheWay = HasSettlers && HasPlaceForVillage() ? 0 : ownVillage is null ? BuildingTypes.Residence : NextPlace.SeatOf(ownVillage);
        occupyReason = string.Join('\n', ObstaclesToOccupying());
    }

    private IReadOnlyList<string> ObstaclesToSettling() => SettlingObstacles.Of(ownVillage!, troopAmountsAtVillage.GetUnitAmount(UnitType.Settler));

    /// <summary>
    /// Unknown counts as having a place. The expansion is requested only for valleys, so it stays
    /// null until one has been shown.
    /// </summary>
    private bool HasPlaceForVillage() => expansion is null || ownVillage is null || expansion.HasPlaceIn(ownVillage);

    /// <summary>First what he can't mend, or he would build a marketplace in vain.</summary>
    private IEnumerable<string> ObstaclesToTrading()
    {
        // The first two exclude each other, while the marketplace is checked on its own: a neutral
        // owner and no marketplace give two lines.
        if (relation == TargetRelation.Neutral)
            yield return Say("gid17.cannot_send_resources_to_strangers");
        else if (relation != TargetRelation.Own && (OwnPlayer.Get().permissions & OwnPlayer.PermissionMask.SendResources) == 0)
            yield return Say("mapCell_sitterMerchants");
        if (!HasMarketplace())
            yield return Say("karte.marktplatz_bauen");
    }

    private IEnumerable<string> ObstaclesToOccupying()
    {
        // With one slot and one oasis, 1 <= 1 holds and the obstacle is named. Without a hero's
        // mansion the slots are 0, so it is named even for a village with no oases.
        if (maxCurrentVillageOasesSlots <= (ownVillage?.oasesCount ?? 0))
            yield return Say("karte.herosMansionHasNoFreeSlots");
        if (!heroIsAvailable)
            yield return Say("karte.noHeroInVillage");
    }

    private static string Say(string key) => Translate.DoTranslate(key);
}
