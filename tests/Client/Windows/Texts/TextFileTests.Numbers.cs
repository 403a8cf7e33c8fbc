/*
 * Checks that the numbers written in the language files are those of the rules. A table pairs text
 * keys with the constants their texts must name, and the test walks it once per language, drawing
 * the numbers from each text with NumbersIn. Languages and KeyOf, shared with the class's other
 * tests, supply lines and keys.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Velmora.Rules;

namespace Velmora.Tests.Client.Texts;

// Texts without values that name a number of the rules. Whoever changes one finds here which sentences say it.
public sealed partial class TextFileTests
{
    /// <summary>
    /// Keys are parted by single spaces, and each of their texts must name all Numbers of the row
    /// and no others. Factors become percentages first: an AfterVideo of 0.75 would have to be told
    /// as 25.
    /// </summary>
    private static readonly (string Keys, int[] Numbers)[] RuleNumbers =
    [
        ("a2b.zu_wenig_rohstoffe", [Settling.Baggage]),
        ("settlement_found residence_settlementSettle", [Settling.Settlers, Settling.Baggage]),
        ("residence_settlers unit_text10 unit_text20 unit_text30 unit_text60 unit_text70 unit_text80", [Settling.Settlers]),
        ("ownPage_help_7_text", [Settling.Settlers, Settling.Levels(BuildingTypes.Residence)[0]]),
        ("ownPage_help_8_text alliance_none_use", [Limits.EmbassyToFound]),
        ("alliance_diplomacy_allNaps", [Limits.Pacts]),
        ("gold_production gold_productionText gold_advantage1 gold_advantage2 gold_advantage3 gold_advantage4", [Yields.GoldBonus]),
        ("goldShop_advantage_1 goldShop_advantage_2 goldShop_advantage_3 goldShop_advantage_4", [Yields.GoldBonus]),
        ("gold_wavesText", [GoldLimits.MostWaves(hasWaveBuilder: true), GoldLimits.MostWaves(hasWaveBuilder: false)]),
        ("gold_plusFeature7", [GoldLimits.MostRuns(hasPlus: true, isInClub: false)]),
        ("plus.goldclubTradeThreeTimesTitle plus.goldclubTradeThreeTimesText", [GoldLimits.MostRuns(hasPlus: false, isInClub: true)]),
        ("upgradeTab_masterBuilder_full", [Construction.MasterBuilderOrders]),
        ("upgradeTab_boost_title", [(int)(100 - 100 * Construction.AfterVideo)]),
        ("buildingEffect14 building_text14", [Travel.TournamentSquareFrom]),
        ("building_text29 building_text30", [Units.GreatHallPrice]),
        ("troops_mergePrice", [Units.MergeFactor]),
        ("newBuilding_noOasis oases_noneNear_text", [Oases.Reach]),
        ("player_tribe3", [(int)(100 * Stock.GaulsCranny - 100)]),
    ];

    [Fact]
    public void Texts_name_the_numbers_that_the_rules_have()
    {
        foreach (var (language, lines) in Languages)
        {
            // The text is what follows the first semicolon. A key that stands twice makes
            // ToDictionary throw, and a table key without a text throws at the look-up below.
            var texts = lines.ToDictionary(KeyOf, static line => line[(line.IndexOf(';', StringComparison.Ordinal) + 1)..]);
            // Sorting both sides leaves the order free but counts repeats: a text that says 3
            // twice does not fit a row with one 3.
            Nothing(RuleNumbers.SelectMany(rule => rule.Keys.Split(' ').Where(key => !NumbersIn(texts[key]).Order().SequenceEqual(rule.Numbers.Order()))
                .Select(key => $"{language}: the rules say {string.Join(", ", rule.Numbers)}, and {key} says: {texts[key]}")));
        }
    }

    /// <summary>
    /// Matches are runs of word characters, so 25% gives 25, but 1,000 gives 1 and 0. Other words,
    /// and numbers too large for int, become null, which OfType drops.
    /// </summary>
    private static IEnumerable<int> NumbersIn(string text) => Word().Matches(text).Select(static word => word.Value.ToLowerInvariant() switch
    {
        "twice" or "zweimal" or "doppelte" => 2,
        "three" or "drei" or "dreimal" or "dreifachen" => 3,
        "quarter" or "viertel" => 25,
        var other => int.TryParse(other, CultureInfo.InvariantCulture, out var number) ? number : (int?)null,
    }).OfType<int>();

    /// <summary>Without the numbers in conditions.</summary>
    [GeneratedRegex(@"(?<![=!<>\w])\w+")]
    private static partial Regex Word();
}
