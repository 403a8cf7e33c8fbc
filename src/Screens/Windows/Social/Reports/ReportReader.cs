/*
 * Turns a report of any kind into a ReportContent, the common parts from which the window is
 * built. Read first sets symbol, ground and verdict from the icon number, then branches on the
 * type of the report and lets helpers such as Battle, Loot, Scouted and Adventure add sides,
 * facts, goods and figures. These work on the same content object, and Battle and Adventure may
 * replace what the icon gave, so the head has to be filled before them. Facts keep the order in
 * which they are added.
 */
using System.Globalization;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.Utilities;
using Velmora.Game.Model;
using Velmora.Screens.Kit;

namespace Velmora.Screens.Social.Reports;

/// <summary>Puts together what there is to read in a report of each kind.</summary>
public static class ReportReader
{
    /// <summary>There are so many of each find, numbered from 0.</summary>
    private const int Stories = 3;

    public static ReportContent Read(ReportInterface report)
    {
        // The icon number alone decides the head at first. Icon 2 (Even) counts as won and gets
        // the laurel crown on the Won ground, icon 3 keeps its crossed swords on the Lost ground,
        // and icon 8 has no result and stays Plain with its shield.
        var look = ReportLook.Of(report.iconIndex);
        var outcome = ReportLook.NameOf(report.iconIndex);
        var content = new ReportContent
        {
            symbol = "symbols/" + (look.Result is Result.Won or Result.Even ? "laurel-crown" : look.Symbol),
            ground = look.Result switch
            {
                Result.Won or Result.Even => ReportGroundKind.Won,
                Result.Lost => ReportGroundKind.Lost,
                _ => ReportGroundKind.Plain,
            },
            verdict = outcome.Length > 0 ? outcome : Translate.DoTranslate("reports_detail_title"),
        };
        // A kind without a case here keeps just the head from its icon, with no sides or facts.
        switch (report)
        {
            case AttackReport it:
                Battle(content, it, it.attacker, it.attackerTroop, it.attackerInformation, it.defender, it.defenderTroop, it.defenderInformation, it.reinforcements, it.attackerDidWin);
                Loot(content, it.attackerBooty, it.statistics, it.description);
                break;
            case RaidReport it:
                Battle(content, it, it.attacker, it.attackerTroop, it.attackerInformation, it.defender, it.defenderTroop, it.defenderInformation, it.reinforcements, it.attackerDidWin);
                Loot(content, it.attackerBooty, it.statistics, it.description);
                break;
            case AttackSupportReport it:
                Battle(content, it, it.attacker, it.attackerTroop, it.attackerInformation, it.defender, it.defenderTroop, it.defenderInformation, it.reinforcements, it.attackerDidWin);
                Loot(content, it.attackerBooty, it.statistics, it.description);
                break;
            case ScoutingReport it:
                // Without a winner neither side is marked as won or lost. No notes of the defender
                // are passed, so none of the attacker's are dropped as repeated.
                Sides(content, it.attacker, it.attackerTroop, it.attackerInformation, it.defender, it.defenderTroop, null, it.reinforcements, attackerWon: null);
                Scouted(content, it);
                break;
            case ReinforcementReport it:
                content.sides.Add(new(ReportGroundKind.Defender, "reports_sender", it.sender, it.troop, hasFought: false));
                AddPlace(content, it.defender);
                content.facts.Add(new("signs/upkeep", Say("reports_upkeep", "amount", it.consumption)));
                content.facts.Add(new("glyphs/clock", Say("reports_duration", "time", it.duration)));
                break;
            case TraderArrivedReport it:
                Goods(content, it.resourceAmounts, "reports_delivered");
                AddPlace(content, it.from, "reports_from");
                AddPlace(content, it.to, "reports_to");
                content.facts.Add(new("glyphs/clock", Say("reports_duration", "time", it.duration)));
                break;
            case AdventureReport it:
                Adventure(content, it);
                break;
            case AnimalsInCageReport it:
                // Animals with an amount of 0 are left out. The cages are told of below even if no
                // animal is named.
                foreach (var animal in it.amounts?.infos.Values.Where(static info => info.amount > 0) ?? [])
                    content.facts.Add(new("symbols/wolf-trap", Write(animal)));
                content.facts.Add(new("symbols/cage", Say("reports_cages", "amount", it.cages)));
                // The oasis is wrapped in a participant because AddPlace takes its place and cell
                // from one.
                if (it.oasis is { } oasis)
                    AddPlace(content, new ReportParticipant { freeOasis = oasis });
                break;
            case GreetingReport it:
                content.sides.Add(new(ReportGroundKind.Attacker, "reports_visitor", it.attacker, it.attackerTroop, hasFought: false));
                content.sides.Add(new(ReportGroundKind.Defender, "reports_host", it.defender, null));
                content.facts.Add(new("symbols/peace-dove", Translate.DoTranslate("reports_truce")));
                break;
            case SettlingReport it:
                // The cell is passed twice, once written out as text and once as the target that
                // the fact opens on the map.
                content.facts.Add(new("symbols/village", WrittenPlace.Write(it.mapId), it.mapId));
                AddPlace(content, it.sourceVillage, "reports_from");
                break;
            case SettlingFailedReport it:
                // Only the server knows where it was and what came between; some don't say it.
                if (it.title.DecodeBrowserHtmlString() != it.translatedTitle)
                    AddWords(content, it.title);
                AddPlace(content, it.sourceVillage, "reports_from");
                break;
        }

        return content;
    }

    /// <summary>
    /// Who won stands in the icon, as the reader's side saw it. Without one it shows in the losses; then, and for whoever reads
    /// about others, the winner is named.
    /// </summary>
    private static void Battle(
        ReportContent content, ReportInterface report, ReportParticipant? attacker, TroopInBattle? attackers, IEnumerable<ReportInformationItem>? attackerNotes,
        ReportParticipant? defender, TroopInBattle? defenders, IEnumerable<ReportInformationItem>? defenderNotes, IEnumerable<TroopInBattle>? helpers, bool attackerLostLess)
    {
        // Icons 1 to 3 speak for the attacker and 4 to 7 for the defender, so the same winner has
        // different numbers: 1 and 2 are an attack that won, 6 and 7 a defence that lost, and in
        // all four the attacker is the winner. Any other number leaves it open, and
        // attackerLostLess decides.
        bool? knownWinner = report.iconIndex switch
        {
            1 or 2 or 6 or 7 => true,
            3 or 4 or 5 => false,
            _ => null,
        };
        var attackerWon = knownWinner ?? attackerLostLess;
        Sides(content, attacker, attackers, attackerNotes, defender, defenders, defenderNotes, helpers, attackerWon);
        // Victory or defeat is the reader's own view, so it is taken from the ground that Read set
        // by the icon and not from attackerWon. With icon 6 the attacker has won, but the ground
        // is Lost and the defender reads of a defeat. An ownerId of 0 is treated like the player's
        // own.
        if (knownWinner is not null && (report.ownerId == 0 || report.ownerId == OwnPlayer.Get().id))
        {
            content.verdict = Translate.DoTranslate(content.ground == ReportGroundKind.Won ? "reports_victory" : "reports_defeat");
        }
        else
        {
            content.verdict = Translate.DoTranslate("reports_winner", "name", ReportSide.NameOf(attackerWon ? attacker : defender));
            // The ground now tells which side won and no longer how it went for the reader, so it
            // must not be set before the check above has read it.
            content.ground = attackerWon ? ReportGroundKind.Attacker : ReportGroundKind.Defender;
            content.symbol = "symbols/laurel-crown";
        }

        content.losses.Add(new("symbols/crossed-swords", WriteLosses([attackers])));
        // Helpers count with the defender, so this one line sums up the losses of all who stood on
        // that side.
        content.losses.Add(new("symbols/checked-shield", WriteLosses([defenders, .. helpers ?? []])));
    }

    private static void Sides(
        ReportContent content, ReportParticipant? attacker, TroopInBattle? attackers, IEnumerable<ReportInformationItem>? attackerNotes,
        ReportParticipant? defender, TroopInBattle? defenders, IEnumerable<ReportInformationItem>? defenderNotes, IEnumerable<TroopInBattle>? helpers, bool? attackerWon)
    {
        // What happened to the village is told to both, and stands once.
        var ofDefender = defenderNotes?.ToList() ?? [];
        // Notes are compared by their decoded text: if both sides were told the same sentence, it
        // stays with the defender and is left out here. The defender's notes are a list because
        // they are searched once for each note of the attacker.
        var ofAttacker = attackerNotes?.Where(note => !ofDefender.Exists(other => other.messageDecoded == note.messageDecoded));
        // Comparing with true and false, instead of negating, leaves both marks unset when
        // attackerWon is null.
        content.sides.Add(new(ReportGroundKind.Attacker, "reports_attacker", attacker, attackers, ofAttacker) { hasWon = attackerWon == true, hasLost = attackerWon == false });
        content.sides.Add(new(ReportGroundKind.Defender, "reports_defender", defender, defenders, ofDefender) { hasWon = attackerWon == false, hasLost = attackerWon == true });
        // Each helping troop becomes a side of its own without a participant, and is marked
        // neither as winner nor as loser.
        foreach (var troop in helpers ?? [])
            content.sides.Add(new(ReportGroundKind.Defender, "reports_helpers", null, troop));
    }

    private static string WriteLosses(IEnumerable<TroopInBattle?> troops)
    {
        // OfType drops the null entries, so a side without any troops ends up as an empty list and
        // is written as unknown.
        var known = troops.OfType<TroopInBattle>().ToList();
        // Nobody comes home to tell of what he has seen when all are dead; some servers then name no troops at all.
        var caught = known.Sum(static troop => troop.trapped?.totalAmount ?? 0);
        // One troop without units or casualties makes the whole line unknown, since a sum of the
        // rest would look complete; it also keeps null away from the sums below. For troops of 100
        // and 50 with 30 and 10 dead it writes 40 lost of 150, and if 5 sit in traps, the sentence
        // that names them as well.
        return known.Count == 0 || known.Exists(static troop => troop.units is null || troop.casualties is null)
            ? Translate.DoTranslate("reports_lossesUnknown")
            : Translate.DoTranslate(caught > 0 ? "reports_lossesInTraps" : "reports_losses", new Dictionary<string, string?>
            {
                ["lost"] = Write(known.Sum(static troop => troop.casualties!.totalAmount)),
                ["all"] = Write(known.Sum(static troop => troop.units!.totalAmount)),
                ["caught"] = Write(caught),
            });
    }

    private static void Loot(ReportContent content, Booty? booty, ReportBattleStatistics? statistics, string? description)
    {
        // Without a booty, or with nothing that could carry, goods and caption stay unset.
        // Otherwise the amount in goodsLimit is what could be carried, also when the bags are
        // full, and not what was taken.
        if (booty is { carryMax: > 0 })
        {
            Goods(content, booty.normalResourceAmounts, "reports_loot");
            content.goodsLimit = Say(booty.bountyStatus == Booty.BountyStatus.Full ? "reports_bagsFull" : "reports_ofCarry", "amount", booty.carryMax);
        }

        // Stands outside the check above, because these goods count even if carryMax is 0.
        if (booty?.additionalResourceAmounts is { sum: > 0 } extra)
            content.extraGoods = extra;
        // Has to come before the return below, or a report without statistics would lose its
        // description.
        AddWords(content, description);
        // One known side is enough for the comparisons; the figures of the other are passed as
        // null and show as a question mark. With neither side known the section stays empty.
        if (statistics is not ({ attacker: not null } or { defender: not null }))
            return;
        var (own, other) = (statistics.attacker, statistics.defender);
        content.comparisons.Add(new(Translate.DoTranslate("reports_strength"), own?.strength, other?.strength));
        content.comparisons.Add(new(Translate.DoTranslate("reports_upkeepBefore"), own?.supplyBefore, other?.supplyBefore));
        content.comparisons.Add(new(Translate.DoTranslate("reports_upkeepLost"), own?.supplyLost, other?.supplyLost));
        content.comparisons.Add(new(Translate.DoTranslate("reports_resourcesLost"), own?.resourcesLost, other?.resourcesLost));
    }

    private static void Scouted(ReportContent content, ScoutingReport report)
    {
        // The raw scoutedResources tells whether resources were scouted at all; the amounts shown
        // come from resourceAmounts.
        if (report.scoutedResources is not null)
            Goods(content, report.resourceAmounts, "reports_seen");
        // A capacity of 0 is still told, as only null means that it is not known.
        if (report.crannyCapacity is { } hidden)
            content.facts.Add(new("symbols/cave-entrance", Say("reports_cranny", "amount", hidden)));
        // Needs a list of buildings that is there but empty. A null list does not match, so
        // nothing is said about buildings then.
        if (report is { buildings.Count: 0, scoutedResources: null })
            content.facts.Add(new("symbols/spyglass", Translate.DoTranslate("reports_scouted_nothing")));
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
        // Without a result the verdict and ground from the icon remain, and there is no story.
        if (report.result is { } result)
        {
            (content.ground, content.verdict) = result.success
                ? (ReportGroundKind.Won, Translate.DoTranslate("reports_adventureDone"))
                : (ReportGroundKind.Lost, Translate.DoTranslate("reports_hero_died"));
            // The number comes from the time of the report, so the same report tells the same
            // story whenever it is opened. A find of silver at time 1000 gives 1000 % 3 = 1 and
            // the key reports_story_silver1; a hero who died has a single story without a number.
            content.story = Translate.DoTranslate($"reports_story_{(result.success ? $"{FindOf(report)}{report.time % Stories}" : "death")}");
            content.storyPlace = report.adventure?.place.DecodeBrowserHtmlString() ?? "";
            content.facts.Add(new("symbols/laurels", Say("reports_xp_gained", "amount", result.xp)));
            // The injury is a loss, so its sign is turned: 12 is written as a change of -12. A
            // dead hero gets no such line, but the experience above is told either way.
            if (result.success)
                content.facts.Add(new("symbols/hearts", Say("reports_health_change", "change", -result.injury)));
        }

        if (report.adventure is { } where)
        {
            var cell = MapIdUtility.CoordinatesToId((where.x, where.y));
            content.facts.Add(new("symbols/compass", WrittenPlace.Write(cell), cell));
        }

        if (report.addedResources is not null)
            Goods(content, report.resourceAmounts, "reports_found");
        // Leaves out 0, so that a hero who brought no silver is not said to have found some.
        if (report.silver is > 0 and var silver)
            content.facts.Add(new("signs/silver", Say("reports_silver", "amount", silver)));
        if (report.troopInfo is { } troop)
            content.facts.Add(new("symbols/crested-helmet", Write(troop)));
        // The inner item is checked too, because ReportPrize reads its name and attributes without
        // asking.
        if (report.item is { item: not null } found)
            content.prize = new(found);
        if (report.nothingFound)
            content.facts.Add(new("symbols/swap-bag", Translate.DoTranslate("reports_nothingFound")));
    }

    /// <summary>The last part of the key of its stories, before their number.</summary>
    private static string FindOf(AdventureReport report) => report switch
    {
        { item.amount: > 1 } => "supplies",
        { item.item.type: "horse" } => "horse",
        { item: not null } => "thing",
        { unit: not null } => "troops",
        { silver: > 0 } => "silver",
        { nothingFound: false } => "resources",
        _ => "nothing",
    };

    /// <summary>In the server's own words.</summary>
    private static void AddWords(ReportContent content, string? sent)
    {
        // ReportNote.Write adds tags for bold and red, which a fact does not want, so they are
        // taken out again. Null or empty words end up with length 0 and add no fact.
        if (Markup.ToPlain(ReportNote.Write(sent)) is { Length: > 0 } words)
            content.facts.Add(new("symbols/info", words));
    }

    private static void AddPlace(ReportContent content, ReportParticipant? where)
    {
        // A participant without a place to write is passed over. The cell makes the fact lead to
        // the map if it is above 0.
        if (ReportSide.PlaceOf(where) is { Length: > 0 } place)
            content.facts.Add(new("symbols/village", place, ReportSide.CellOf(where)));
    }

    private static void AddPlace(ReportContent content, Village? village, string sentence)
    {
        // A village without a cell above 0 is left out, since neither its coordinates nor a way to
        // it could be given.
        if (village is { mapId: > 0 and var cell })
            content.facts.Add(new("symbols/village", Translate.DoTranslate(sentence, "place", $"{village.nameDecoded} {WrittenPlace.Write(cell)}"), cell));
    }

    /// <summary>
    /// Sets amounts and caption together, so that one never stands beside the other of an earlier
    /// call.
    /// </summary>
    private static void Goods(ReportContent content, ResourceAmounts? goods, string caption) =>
        (content.goods, content.goodsCaption) = (goods, Translate.DoTranslate(caption));

    private static string Say(string key, string placeholder, int value) =>
        Translate.DoTranslate(key, new Dictionary<string, string?> { [placeholder] = Write(value) });

    /// <summary>
    /// Plain digits without separators, 12500 for example, for the placeholders of translated
    /// sentences. The overload for troops below groups its amount by the player's culture instead,
    /// as 12,500 in English.
    /// </summary>
    private static string Write(int number) => number.ToString(CultureInfo.InvariantCulture);

    private static string Write(TroopInfo troop) => $"{troop.amount.ToString("N0", CultureInfo.CurrentCulture)} {Translate.DoTranslate(troop.translateKey)}";
}
