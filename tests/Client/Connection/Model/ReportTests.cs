/*
 * Checks how report models turn server answers into titles, pictures, outcomes and distances. The
 * constructor puts map rules and a small language table into shared state, because the models look
 * up both while they build their texts. Most tests then pass JSON through Answers.Filled or Fill
 * and read the finished properties. Some fill the same report twice, to see what a later answer
 * replaces and what it must leave alone. Dispose gives the game state back after each case.
 */
using DODezade.GraphQL.DTO;

namespace Velmora.Tests.Client.Model;

public sealed class ReportTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each case, so this state lives for one case and
    /// is set up before the constructor body runs.
    /// </summary>
    private readonly GameState state = new();

    public ReportTests()
    {
        GameState.Rules("""{"mapConfiguration":{"width":801,"height":801},"serverSupportedFeatures":{"travelOverTheWorldEdge":true}}""");
        // The table is replaced as a whole, so a title can draw on these entries alone. A test
        // that needs another text must add its key here.
        Config.language = new Dictionary<string, string>
        {
            ["berichte.greift_an"] = "{{NAME1}} attacks {{NAME2}}",
            ["berichte.bestreitet_abenteuer"] = "{{VILLAGE_NAME}} explores ({{X}}|{{Y}})",
            ["berichte.village_settled"] = "{{NAME}} has a new neighbour",
            ["berichte.report_icon_22"] = "Village founded",
            ["berichte.region_5"] = "{{PLAYERACTIVE}} took {{VILLAGE}} ({{NAME2}})",
            ["karte.freie_oase"] = "Free oasis",
            ["reports_freeOasis"] = "a free oasis",
            ["reports_unknownPlayer"] = "Somebody",
        };
    }

    public void Dispose() => state.Dispose();

    [Fact]
    public void A_battle_is_told_by_its_two_sides()
    {
        // The defender is a free oasis and yet carries a player id, t2 is null rather than zero,
        // and both sides lose five. The assertions below rest on these three points.
        const string battle = """
            {"id":5,"__typename":"AttackReport","icon":12,"readStatus":2,
             "attacker":{"village":{"id":3,"name":"Stone &amp; Hill"}},
             "defender":{"freeOasis":{"id":900,"x":4,"y":-2},"playerData":{"id":77}},
             "attackerTroop":{"tribeId":1,"units":{"t1":10,"t2":null},"casualties":{"t1":5}},
             "defenderTroop":{"tribeId":4,"casualties":{"t1":5}}}
            """;
        var report = new AttackReport();
        // Without troops on either side the attacker counts as the winner, so this value means
        // nothing before a fill.
        Assert.True(report.attackerDidWin);
        report.Fill<AttackReportDTO>(battle);

        // The two titles name the oasis differently: this one uses the name made from
        // karte.freie_oase and the coordinates, the next one uses reports_freeOasis and wraps the
        // coordinates in direction marks, so that they keep their order in right-to-left text.
        Assert.Equal("Stone & Hill attacks Free oasis 4 | -2", report.translatedTitle);
        Assert.Equal("Stone & Hill attacks a free oasis \u2066(4|\u2060−2)\u2069", report.shownTitle);
        // Both sides lost five, and a tie goes to the attacker.
        Assert.Equal((ReportInterface.ReportType.AttackReport, ReportInterface.ReadStatus.Archived, 12, true),
            (report.reportType, report.readStatusEnum, report.iconIndex, report.attackerDidWin));
        // A free oasis gets the owner id -4, whatever id the answer names; here it was 77.
        Assert.Equal(("Free oasis 4 | -2", -4), (report.defender!.village!.nameDecoded, report.defender.playerData!.id));
        // Casualties are found by unit number, starting at 1. The null for t2 becomes -1, which
        // keeps an unknown amount apart from zero.
        Assert.Equal((5, -1), (report.attackerTroop!.amounts!.casualties![1], report.attackerTroop.amounts.infos[2].amount));

        var troops = report.attackerTroop.amounts;
        report.Fill<AttackReportDTO>(battle);
        // A second fill with the same answer must keep the amounts object, or whoever holds it
        // would be left with a stale one.
        Assert.Same(troops, report.attackerTroop.amounts);

        // A tick in a list lives only as long as the report counts as the same.
        var record = new AttackReportDTO();
        record.Read(battle);
        // The comparison holds against the raw answer with player 77, although the report itself
        // shows -4. Changing that id to 78 is enough to break it.
        Assert.True(report.EqualToDTOAll(record));
        record.defender!.playerData!.id = 78;
        Assert.False(report.EqualToDTOAll(record));

        // Farm lists and the map show the same object.
        report.defender.village.nameDecoded = "Clay oasis";
        report.Fill<AttackReportDTO>(battle);
        // The village object is shared, so filling the report again must not put the generated
        // name back over one that was set elsewhere.
        Assert.Equal("Clay oasis", report.defender.village.nameDecoded);
    }

    /// <summary>
    /// Without a village or oasis the title falls back to the decoded player name, and for an
    /// anonymous player to reports_unknownPlayer. The spaces between the closing braces are needed:
    /// in a string with two dollar signs, two braces in a row are not allowed as plain text.
    /// </summary>
    [Theory]
    [InlineData("""{"playerName":"Old &amp; Grey"}""", "Old & Grey attacks Hill")]
    [InlineData("""{"anonymous":true,"playerName":""}""", "Somebody attacks Hill")]
    public void A_side_without_a_place_is_listed_by_its_player(string attacker, string title) => Assert.Equal(title,
        Answers.Filled<AttackReport, AttackReportDTO>($$"""{"attacker":{{attacker}},"defender":{"village":{"id":3,"name":"Hill"} } }""").shownTitle);

    /// <summary>
    /// Losses of 3 against 7 win and 7 against 3 do not. In the last case the attacker has an empty
    /// list and the defender none, and that does not count as a win.
    /// </summary>
    [Theory]
    [InlineData("""{"casualties":{"t1":3}}""", """{"casualties":{"t1":7}}""", true)]
    [InlineData("""{"casualties":{"t1":7}}""", """{"casualties":{"t1":3}}""", false)]
    [InlineData("""{"casualties":{}}""", """{}""", false)]
    public void Whoever_lost_no_more_has_won(string attacker, string defender, bool attackerDidWin) => Assert.Equal(attackerDidWin,
        Answers.Filled<RaidReport, RaidReportDTO>($$"""{"attacker":{},"defender":{},"attackerTroop":{{attacker}},"defenderTroop":{{defender}}}""").attackerDidWin);

    /// <summary>
    /// The status compares the ordinary loot with carryMax, while the sum adds the extra loot on
    /// top: 100 + 7 gives 107 and is Full, but 0 + 50 stays Empty. A carryMax of 0 gives None.
    /// Fractions are cut, so 25.9 counts as 25.
    /// </summary>
    [Theory]
    [InlineData(100, 25.9f, 0f, Booty.BountyStatus.WithBounty, 25)]
    [InlineData(100, 100f, 7f, Booty.BountyStatus.Full, 107)]
    [InlineData(100, 0f, 50f, Booty.BountyStatus.Empty, 50)]
    [InlineData(0, 0f, 50f, Booty.BountyStatus.None, 50)]
    public void Extra_loot_fills_no_bag(int carryMax, float loot, float extra, Booty.BountyStatus status, int sum)
    {
        var booty = new Booty { carryMax = carryMax, resources = new() { lumber = loot }, extraResources = new() { crop = extra } };
        // The object is put together by hand and not by Fill, so the step that follows server data
        // has to be called before status and sum are read.
        booty.AfterServerDataCallback();
        Assert.Equal((status, sum), (booty.bountyStatus, booty.carrySum));
    }

    [Fact]
    public void Each_kind_has_its_title_and_picture()
    {
        var adventure = Answers.Filled<AdventureReport, AdventureReportDTO>(
            """{"sourceVillage":{"id":3,"name":"Hill"},"adventure":{"x":-4,"y":9},"resources":[{"amount":5}],"addedResources":{"lumber":10.7,"crop":3.999}}""");
        Assert.Equal(("Hill explores (−4|9)", 21, false), (adventure.translatedTitle, adventure.iconIndex, adventure.nothingFound));
        // Amounts come from addedResources with fractions cut, in the order lumber, clay, iron,
        // crop: 3.999 becomes 3, and missing kinds become 0.
        Assert.Equal([10, 0, 0, 3], adventure.resourceAmounts!.GetAsArray());
        adventure.Fill<AdventureReportDTO>("""{"resources":[{"amount":5}]}""");
        // An entry in resources alone does not count as a find.
        Assert.True(adventure.nothingFound);

        // With no source village the title falls back to the text kept under the icon number,
        // report_icon_22.
        var settled = Answers.Filled<SettlingReport, SettlingReportDTO>("{}");
        Assert.Equal(("Village founded", 22), (settled.translatedTitle, settled.iconIndex));
        settled.Fill<SettlingReportDTO>("""{"sourceVillage":{"id":3,"name":"Hill"}}""");
        Assert.Equal("Hill has a new neighbour", settled.translatedTitle);

        var unknown = Answers.Filled<ReportInterface, ReportInterfaceDTO>("""{"title":"Oak &amp; Elm"}""");
        Assert.Equal(("Oak & Elm", ReportInterface.ReportType.DefaultReport, ReportInterface.ReadStatus.Unread),
            (unknown.translatedTitle, unknown.reportType, unknown.readStatusEnum));
    }

    [Fact]
    public void A_log_gets_neither_the_key_of_a_report_nor_what_it_says()
    {
        var report = ReportInterface.FetchByReport("SettlingReport", default, 5, "|open \"sesame\"", fetchIfMissing: false);
        report.title = "Secret";
        // Interpolation and ToString give different texts: the first masks the key and leaves out
        // the title, the second includes the title. The key contains a bar and quotes, the same
        // marks that frame the text, so masking must not end at the first quote.
        Assert.Equal("""|ReportInterface|report( id: 5,  authKey: "...") { """, $"{report}");
        Assert.Contains("title:\"Secret\"", report.ToString());
    }

    /// <summary>
    /// VILLAGE_FOUNDED must stay at 22, the index a settling report shows and the number in its
    /// language key.
    /// </summary>
    [Theory]
    [InlineData(ReportIcon.VILLAGE_FOUNDED, 22)]
    [InlineData(ReportIcon.ATTACKER_WON_WITHOUT_LOSSES, 1)]
    [InlineData(ReportIcon.REINFORCEMENT, 8)]
    [InlineData(ReportIcon.TRADER_DELIVERED_LUMBER, 11)]
    [InlineData(ReportIcon.GREETING, 24)]
    public void Pictures_count_reports_in_their_own_way(ReportIcon icon, int picture) => Assert.Equal(picture, DODezade.Utilities.ReportIconUtil.GetCorrectIndex(icon));

    [Fact]
    public void What_happens_nearby_names_who_is_left_and_how_far_it_was()
    {
        GameState.Player("""{"id":1,"currentVillageId":10}""");
        GameState.Village("""{"id":10,"x":0,"y":0}""");
        GameState.Village("""{"id":11,"x":400,"y":0}""");
        // Id and name are parted at the first double semicolon, so "A;;B;;C" yields the name
        // "B;;C". The type picks the text berichte.region_5.
        var report = Answers.Filled<SurroundingReport, SurroundingReportDTO>(
            """{"type":5,"cellId":320804,"activePlayerName":"7;;Old &amp; Grey","village":{"id":4},"name2":"A;;B;;C"}""");

        Assert.Equal("<color=#67584A>Old & Grey</color> took {{VillageLink|4}} (B;;C)", report.translatedText);
        // Cell 320804 lies after 400 full rows of 801, as number 404 in its row. The middle column
        // is number 401, so the cell is at (3|0), three fields from village 10.
        Assert.Equal(3, report.distance);
        OwnPlayer.Get().currentVillageId = 11;
        // The distance follows the current village without another fill. From x = 400 it is 397
        // straight on, shorter than the 404 fields across the edge of the map.
        Assert.Equal(397, report.distance);
    }
}
