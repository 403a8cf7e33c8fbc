using System.Globalization;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.Utilities;
using Velmora.Screens.Kit;
using Velmora.Screens.Texts;

namespace Velmora.Screens.Social.Reports;

/// <summary>Puts together what there is to read in a report of each kind.</summary>
public static class ReportReader
{
    public static ReportContent Read(ReportInterface report)
    {
        var look = ReportLook.Of(report.iconIndex);
        var content = new ReportContent
        {
            symbol = "symbols/" + (look.Result is Result.Won or Result.Even ? "laurel-crown" : look.Symbol),
            ground = look.Result switch
            {
                Result.Won or Result.Even => ReportGroundKind.Won,
                Result.Lost => ReportGroundKind.Lost,
                _ => ReportGroundKind.Plain,
            },
            verdict = Translate.DoTranslate(look.Result switch
            {
                Result.Won or Result.Even => "reports_victory",
                Result.Lost => "reports_defeat",
                _ => FormattableString.Invariant($"berichte.report_icon_{report.iconIndex}"),
            }),
        };
        switch (report)
        {
            case AttackReport it:
                Battle(content, it.attacker, it.attackerTroop, it.attackerInformation, it.defender, it.defenderTroop, it.defenderInformation, it.reinforcements, it.attackerDidWin);
                Loot(content, it.attackerBooty, it.statistics);
                break;
            case RaidReport it:
                Battle(content, it.attacker, it.attackerTroop, it.attackerInformation, it.defender, it.defenderTroop, it.defenderInformation, it.reinforcements, it.attackerDidWin);
                Loot(content, it.attackerBooty, it.statistics);
                break;
            case AttackSupportReport it:
                Battle(content, it.attacker, it.attackerTroop, it.attackerInformation, it.defender, it.defenderTroop, it.defenderInformation, it.reinforcements, it.attackerDidWin);
                Loot(content, it.attackerBooty, it.statistics);
                break;
            case ScoutingReport it:
                Battle(content, it.attacker, it.attackerTroop, it.attackerInformation, it.defender, it.defenderTroop, null, it.reinforcements, it.attackerDidWin);
                Scouted(content, it);
                break;
            case ReinforcementReport it:
                content.sides.Add(new(ReportGroundKind.Defender, "reports_sender", it.sender, it.troop));
                content.facts.Add(new("symbols/village", ReportSide.PlaceOf(it.defender?.village)));
                content.facts.Add(new("signs/upkeep", Say("reports_upkeep", "amount", it.consumption)));
                content.facts.Add(new("glyphs/clock", Say("reports_duration", "time", it.duration)));
                break;
            case TraderArrivedReport it:
                Goods(content, it.resourceAmounts, "reports_delivered");
                content.facts.Add(new("glyphs/clock", Say("reports_duration", "time", it.duration)));
                break;
            case AdventureReport it:
                Adventure(content, it);
                break;
            case AnimalsInCageReport it:
                foreach (var animal in it.amounts?.infos.Values.Where(static info => info.amount > 0) ?? [])
                    content.facts.Add(new("symbols/wolf-trap", Write(animal)));
                break;
            case GreetingReport it:
                content.sides.Add(new(ReportGroundKind.Defender, "reports_visitor", it.attacker, it.attackerTroop));
                break;
            case SettlingReport it:
                var (x, y) = MapIdUtility.IdToCoordinates(it.mapId);
                content.facts.Add(new("symbols/village", MapPlace.Write(x, y)));
                break;
        }

        return content;
    }

    private static void Battle(
        ReportContent content, ReportParticipant? attacker, TroopInBattle? attackers, IEnumerable<ReportInformationItem>? attackerNotes,
        ReportParticipant? defender, TroopInBattle? defenders, IEnumerable<ReportInformationItem>? defenderNotes, IEnumerable<TroopInBattle>? helpers, bool attackerDidWin)
    {
        content.sides.Add(new(ReportGroundKind.Attacker, "reports_attacker", attacker, attackers, attackerNotes) { hasWon = attackerDidWin, hasLost = !attackerDidWin });
        content.sides.Add(new(ReportGroundKind.Defender, "reports_defender", defender, defenders, defenderNotes) { hasWon = !attackerDidWin, hasLost = attackerDidWin });
        foreach (var troop in helpers ?? [])
            content.sides.Add(new(ReportGroundKind.Defender, "reports_helpers", null, troop));
    }

    private static void Loot(ReportContent content, Booty? booty, ReportBattleStatistics? statistics)
    {
        if (booty is { carryMax: > 0 })
        {
            Goods(content, booty.normalResourceAmounts, "reports_loot");
            content.goodsLimit = Say("reports_ofCarry", "amount", booty.carryMax);
        }

        if (statistics is not { attacker: { } own, defender: { } other })
            return;
        content.comparisons.Add(new(Translate.DoTranslate("reports_strength"), own.strength, other.strength));
        content.comparisons.Add(new(Translate.DoTranslate("reports_upkeepLost"), own.supplyLost, other.supplyLost));
        content.comparisons.Add(new(Translate.DoTranslate("reports_resourcesLost"), own.resourcesLost, other.resourcesLost));
    }

    private static void Scouted(ReportContent content, ScoutingReport report)
    {
        if (report.scoutedResources is not null)
            Goods(content, report.resourceAmounts, "reports_seen");
        if (report.crannyCapacity is { } hidden)
            content.facts.Add(new("symbols/cave-entrance", Say("reports_cranny", "amount", hidden)));
        foreach (var building in report.buildings ?? [])
        {
            content.facts.Add(new("symbols/spyglass", Translate.DoTranslate("reports_scouted_building", new Dictionary<string, string?>
            {
                ["buildingType"] = Write(building.buildingTypeId),
                ["level"] = Write(building.level),
            })));
        }
    }

    private static void Adventure(ReportContent content, AdventureReport report)
    {
        if (report.result is { } result)
        {
            (content.ground, content.verdict) = result.success
                ? (ReportGroundKind.Won, Translate.DoTranslate("reports_adventureDone"))
                : (ReportGroundKind.Lost, Translate.DoTranslate("reports_hero_died"));
            content.facts.Add(new("symbols/laurels", Say("reports_xp_gained", "amount", result.xp)));
            if (result.success)
                content.facts.Add(new("symbols/hearts", Say("reports_health_change", "change", -result.injury)));
        }

        if (report.addedResources is not null)
            Goods(content, report.resourceAmounts, "reports_found");
        if (report.silver is > 0 and var silver)
            content.facts.Add(new("signs/silver", Say("reports_silver", "amount", silver)));
        if (report.troopInfo is { } troop)
            content.facts.Add(new("symbols/crested-helmet", Write(troop)));
        if (report.item is { item: { } item } found)
            content.facts.Add(new("symbols/swap-bag", $"{Write(found.amount)} × {item.name.DecodeBrowserHtmlString()}"));
        if (report.nothingFound)
            content.facts.Add(new("symbols/swap-bag", Translate.DoTranslate("reports_nothingFound")));
    }

    private static void Goods(ReportContent content, ResourceAmounts? goods, string caption) =>
        (content.goods, content.goodsCaption) = (goods, Translate.DoTranslate(caption));

    private static string Say(string key, string placeholder, int value) =>
        Translate.DoTranslate(key, new Dictionary<string, string?> { [placeholder] = Write(value) });

    private static string Write(int number) => number.ToString(CultureInfo.InvariantCulture);

    private static string Write(TroopInfo troop) => $"{troop.amount.ToString("N0", CultureInfo.CurrentCulture)} {Translate.DoTranslate(troop.translateKey)}";
}
