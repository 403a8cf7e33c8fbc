/*
 * Has the server simulate a raid on a free oasis and turns the result into warnings. Warn gathers
 * the map cell and the hero's equipment, sets up both sides, takes the caged animals out of the
 * fight and reads the fate of the first attacker. A failed request is not caught here but reaches
 * the caller.
 */
using System.Globalization;
using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Popups.CombatSimulator;
using RestAPI.Model;
using Velmora.Rules;
using Role = DODezade.UIComponents.Popups.CombatSimulator.CombatSimulatorParticipant.Role;
using TribeId = DODezade.Generated.GraphQL.OwnPlayer.TribeId;

namespace Velmora.Screens.Military;

/// <summary>What the animals of a free oasis would do to the player's hero and troops: the server fights the battle on paper before they leave.</summary>
internal static class OasisForecast
{
    /// <summary>Whoever loses less health, in per cent, needs no warning.</summary>
    private const int Bearable = 25;

    /// <returns>Sentences for the player; some may be empty.</returns>
    public static async Promise<IReadOnlyList<string>> Warn(SelectableAmounts army, Village target, OwnVillage home)
    {
        // The map cell decides, not the village passed in: if it holds no free oasis, there is
        // nothing to warn of.
        if ((await MapCell.PromiseGet(new Coordinate { x = target.x, y = target.y })).oasis is not FreeOasis oasis)
            return [];
        var hasHero = army.GetUnitSelectedAmount(Units.Hero) > 0;
        var things = await HeroEquipment.PromiseGetFromOwnPlayerHeroEquipment();
        var (attackers, animals) = (new CombatSimulatorSide(Role.Attacker, Role.Attacker, (TribeId)home.tribeId), new CombatSimulatorSide(Role.Attacker, Role.Defender, TribeId.Nature));
        var troops = new TroopAmounts(home.tribeId, filterZero: false, includeHero: false);
        foreach (var unit in army.selectableUnits)
            troops.SetUnitAmount(home.tribeId, unit.info!.tid, unit.selectedAmount);
        attackers.mainParticipant!.SetupForOwnVillage(home);
        attackers.mainParticipant.SetTroops(troops, includeHero: hasHero);
        attackers.mainParticipant.TakeLevels(home);
        // Index 0 holds unit 1, which is why the loop below writes to unit i + 1.
        var there = Enumerable.Range(1, Units.Settler).Select(unit => oasis.GetFreeOasisTroopInfos().GetUnitAmount(unit)).ToArray();
        // Whoever goes into a cage doesn't fight.
        var cages = hasHero && things.bag is { typeIdEnum: HeroInventoryItem.TypeIdEnum.Cage } bag ? bag.amount : 0;
        // caught[i] belongs to there[i]: of 5 animals with 2 caught, 3 are left to fight.
        var caught = Share.Evenly(cages, there);
        var hint = caught.Sum() > 0 ? Translate.DoTranslate("sendTroops_cages", "amount", cages.ToString(CultureInfo.InvariantCulture)) : "";
        var wild = new TroopAmounts((int)TribeId.Nature, filterZero: false, includeHero: false);
        for (var i = 0; i < there.Length; i++)
            wild.SetUnitAmount((int)TribeId.Nature, i + 1, there[i] - caught[i]);
        animals.mainParticipant!.SetTroops(wild, includeHero: false);
        // With nobody left to fight there is no battle to ask about, only the hint about cages,
        // which may be empty.
        if (animals.mainParticipant.allAmountsZero)
            return [hint];
        var answer = await StageServiceProvider.Get<IRestApiService>().RallyPointApi.CombatSimulator(new(
            CombatSimulatorRequest.MyRoleEnum.Attack, CombatSimulatorRequest.TypeEnum.Raid, attackers.ConvertToApiAttacker(AttackType.Raid), animals.ConvertToApiDefender()));
        var fate = answer.ResponseBody?.Attackers?.FirstOrDefault();
        // The order of the cases matters: a dead hero is reported before his lost health is looked
        // at. A loss of 25 stays silent, 26 warns. Only without a hero in the answer are
        // casualties compared with the army, so 10 dead of 10 sent means that all die. A missing
        // answer gives an empty sentence.
        return [hint, fate?.Hero switch
        {
            null when fate?.Casualties is { } dead && SendTroopsRestApiDataHelper.TransformToUnitsAmount(dead).totalAmount >= army.GetTotalSelectedUnits() => Translate.DoTranslate("sendTroops_allDie"),
            { IsAlive: false } => Translate.DoTranslate("sendTroops_heroDies"),
            { HealthLoss: > Bearable and var loss } => Translate.DoTranslate("sendTroops_heroSuffers", "loss", loss.ToString(CultureInfo.CurrentCulture)),
            _ => "",
        }];
    }
}
