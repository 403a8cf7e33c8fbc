/*
 * Tests what the client works out from alliance answers: bonus progress, diplomacy, proposals,
 * event texts, medals, averages and message recipients. Most tests fill an object from JSON with
 * Answers.Filled and compare its derived properties. Where the result depends on the own alliance,
 * GameState.Player is called first, since the derived values look up the current player. The field
 * state is used only for disposal, but creating it prepares what the static GameState helpers work
 * on.
 */
using DODezade.GraphQL.DTO;
using SkiaSharp;

namespace Velmora.Tests.Client.Model;

public sealed class AllianceTests : IDisposable
{
    private readonly GameState state = new();

    public void Dispose() => state.Dispose();

    /// <summary>
    /// Levels 0 to 5 need 0, 100, 300, 600, 1000 and 1500. At level 2 with 450 donated, 150 are
    /// missing to 600 and the share is (450 - 300) / 300 = 0.5. A running upgrade counts as done:
    /// 700 donated aims at level 4, with (700 - 600) / 400 = 0.25. Too much donated is not capped,
    /// giving -600 and 3. Beyond level 5 both values are 0.
    /// </summary>
    [Theory]
    [InlineData(2, false, 450, 3, 150, 0.5f)]
    [InlineData(2, true, 700, 4, 300, 0.25f)]
    [InlineData(2, false, 1200, 3, -600, 3f)]
    [InlineData(5, false, 1600, 6, 0, 0f)]
    [InlineData(4, true, 1600, 6, 0, 0f)]
    public void A_bonus_tells_how_far_the_next_level_is(int level, bool isUpgrading, int donated, int next, int missing, float share)
    {
        var levels = string.Join(',', new[] { 0, 100, 300, 600, 1000, 1500 }.Select((needed, number) => $$"""{"level":{{number}},"neededResourcesAmount":{{needed}}}"""));
        var progress = Answers.Filled<OwnAllianceBonusProgress, OwnAllianceBonusProgressDTO>(
            $$"""{"donated":{{donated}},"currentLevel":{{level}},"isUpgrading":{{(isUpgrading ? "true" : "false")}},"levels":[{{levels}}]}""");

        Assert.Equal((next, missing, share), (progress.nextLevel, progress.resourceUntilNext, progress.percentToNext));
        Assert.Equal(5, progress.maxLevelInfo!.level);
    }

    [Fact]
    public void A_relation_shows_the_other_side()
    {
        GameState.Player("""{"id":1,"alliance":{"id":7}}""");
        var diplomacy = Answers.Filled<OwnAllianceDiplomacy, OwnAllianceDiplomacyDTO>("""
            {"existingRelations":[
              {"id":1,"type":2,"from":{"id":7},"to":{"id":8},"status":"active"},
              {"id":2,"type":2,"from":{"id":9},"to":{"id":7},"status":"inDeletion"},
              {"id":3,"type":3,"from":{"id":10},"to":{"id":11},"status":"Active"}]}
            """);

        // Whichever end is not alliance 7 is the other one; in the third relation, where neither
        // end is 7, it is the "from" side.
        Assert.Equal([8, 9, 10], diplomacy.existingRelations!.Select(relation => relation.otherAlliance!.id));
        // The status is compared with its exact case, so "Active" with a capital letter ends up as
        // NotAccepted.
        Assert.Equal(
            [OwnAllianceDiplomacyRelation.Status.Active, OwnAllianceDiplomacyRelation.Status.InDeletion, OwnAllianceDiplomacyRelation.Status.NotAccepted],
            diplomacy.existingRelations!.Select(relation => relation.statusEnum));
        // Both relations of type 2 count, including the one in deletion.
        Assert.Equal(2, diplomacy.existingNapAmount);
    }

    /// <summary>
    /// Seen from alliance 7: the initiator may cancel but not accept, the subject may do neither,
    /// and an outsider may do both until its id stands in approvedBy.
    /// </summary>
    [Theory]
    [InlineData(7, 8, "[]", false, true)]
    [InlineData(8, 7, "[]", false, false)]
    [InlineData(8, 9, "[]", true, true)]
    [InlineData(8, 9, """[{"id":7}]""", false, false)]
    public void Only_who_has_no_part_in_a_proposal_votes_and_only_once(int initiator, int subject, string approvedBy, bool canAccept, bool canCancel)
    {
        GameState.Player("""{"id":1,"alliance":{"id":7}}""");
        var row = new Node("Proposal").Add<UnionProposalController>();
        row.ownAllianceDiplomacyUnionProposal = Answers.Filled<OwnAllianceDiplomacyUnionProposal, OwnAllianceDiplomacyUnionProposalDTO>(
            $$"""{"type":"kick","initiator":{"id":{{initiator}}},"subject":{"id":{{subject}}},"approvedBy":{{approvedBy}}}""");
        Assert.Equal((canAccept, canCancel), (row.canAccept, row.canCancel));

        // A row without a proposal must answer false instead of failing on null.
        row.ownAllianceDiplomacyUnionProposal = null;
        Assert.Equal((false, false), (row.canAccept, row.canCancel));
    }

    /// <summary>
    /// player1 has a player object and becomes a link. player2 has only a name, which is shown in
    /// colour, with its double opening brace broken up by U+2060 and its "&lt;" escaped.
    /// </summary>
    [Fact]
    public void Events_become_sentences_with_links()
    {
        Config.language = new Dictionary<string, string>
        {
            ["allianz.x_hat_y_in_allianz_eingeladen"] = "{{NAME1}} invites {{NAME2}}.",
            ["allianz.user_conquered_village_at"] = "{{NAME1}} takes {{COORDS}}",
            ["allianz.player_won_top10_medal_in"] = "{{PLAYER}}: {{PLACE}} of {{TYPE}}",
            ["statistiken.pvpOfTheWeek"] = "attackers",
            ["genericError"] = "?",
        };
        // The map size is needed to turn coordinates into an id.
        GameState.Rules("""{"mapConfiguration":{"width":801,"height":801}}""");

        // Gone players leave a name that they chose: it must not become a link or a colour.
        Assert.Equal("{{PlayerLink|5}} invites <color=#67584A>{\u2060{\u2060PlayerLink|1}}\uE000b></color>.".Replace("\uE000", Markup.Escape("<")),
            Text("""{"type":1,"player1":{"id":5,"player":{"id":5}},"player2":{"id":6,"name":"{{PlayerLink|1}}<b>"}}"""));
        // A missing x counts as 0, so the id is (400 - 5) * 801 + 0 + 400 + 1 = 316796. The
        // missing player leaves an empty name before the space.
        Assert.Equal(" takes {{Coordinates|316796}}", Text("""{"type":26,"y":5}"""));
        Assert.Equal(": 3 of attackers", Text("""{"type":32,"statPlace":3,"statType":2}"""));
        // Type 24 gives the text of genericError.
        Assert.Equal("?", Text("""{"type":24}"""));

        static string? Text(string json) => Answers.Filled<AllianceEvent, AllianceEventDTO>(json).inlineableText;
    }

    [Fact]
    public void The_own_alliance_asks_for_its_members_and_its_union()
    {
        var alliance = OwnAlliance.GetNoFetch(7);
        // Filling the stub also marks query 0 as outstanding for the member list and for the
        // confederacy. The texts missing from the answer decode to empty strings, not null.
        alliance.Fill<OwnAllianceDTO>("""{"id":7,"name":"Oak &amp; Elm","tag":"OAK"}""", (int)OwnAlliance.Query.Stub);

        Assert.Equal(("Oak & Elm", "", ""), (alliance.nameDecoded, alliance.description1Decoded, alliance.internalInfo2Decoded));
        Assert.Equal([0], OwnAllianceMember.CollectionGetNoFetchFromOwnAllianceMembers(7).GraphQlObjectInfos.OutstandingQueryTypes);
        Assert.Equal([0], Alliance.CollectionGetNoFetchFromOwnAllianceInConfederacyWith(7).GraphQlObjectInfos.OutstandingQueryTypes);
    }

    [Fact]
    public void Small_things_are_read_from_texts()
    {
        var banner = Answers.Filled<AllianceBanner, AllianceBannerDTO>("""{"baseColor":"#E2786D","borderColor":"#808080"}""");
        // A colour that cannot be read keeps the earlier one, a readable one replaces it, and the
        // primary colour, which no answer names, stays empty.
        banner.Fill<AllianceBannerDTO>("""{"baseColor":"nothing","borderColor":"#000000"}""");
        Assert.Equal((new SKColor(0xE2, 0x78, 0x6D), SKColors.Black, SKColor.Empty), (banner.stageBaseColor, banner.stageBorderColor, banner.stagePrimaryColor));

        // The index is the category times 100 plus the rank: 12 * 100 + 1 = 1201. A category that
        // is no number gives 0.
        Assert.Equal(1201, Answers.Filled<AllianceMedal, AllianceMedalDTO>("""{"categoryId":"12","rank":1}""").spriteIndex);
        Assert.Equal(0, Answers.Filled<AllianceMedal, AllianceMedalDTO>("""{"categoryId":"x","rank":1}""").spriteIndex);
        // Blanks around the number are accepted; trailing letters and numbers too large for an int
        // give 0.
        Assert.Equal([4071, -3, 0, 0], new[] { " 4071 ", "-3", "4071a", "99999999999" }.Select(text =>
            Answers.Filled<AllianceInvitation, AllianceInvitationDTO>($$"""{"objectId":"{{text}}"}""").id));
        // 300 of 200 is 1.5: the share is not capped at 1.
        Assert.Equal(1.5f, Answers.Filled<DailyContributionLimit, DailyContributionLimitDTO>("""{"donated":300,"max":200}""").percent);

        var bonuses = Answers.Filled<OwnAllianceBonusesOverview, OwnAllianceBonusesOverviewDTO>("""{"recruitment":{},"commerce":{}}""");
        // Both objects arrive empty, so their type can only come from the property that holds
        // them.
        Assert.Equal((OwnAllianceBonus.Type.TroopProductionSpeed, OwnAllianceBonus.Type.MerchantCapacity), (bonuses.recruitment!.type, bonuses.commerce!.type));
    }

    /// <summary>
    /// Halves round away from zero: 2.5 becomes 3 and -2.5 becomes -3. Without members the average
    /// is 0 instead of a division by zero. The last case shows single precision at work, as a float
    /// cannot hold 16,777,217.
    /// </summary>
    [Theory]
    [InlineData(7, 2, 4)]
    [InlineData(5, 2, 3)]
    [InlineData(-5, 2, -3)]
    [InlineData(9, 0, 0)]
    [InlineData(16_777_217, 1, 16_777_216)]
    public void Members_share_the_points_of_their_alliance(int value, int members, int average) =>
        Assert.Equal(average, Answers.Filled<RankedAlliance, RankedAllianceDTO>($$$"""{"value":{{{value}}},"alliance":{"id":3,"membersCount":{{{members}}} }}""").averagePoints);

    [Fact]
    public void A_recipient_is_a_player_or_a_group()
    {
        var player = Player.GetNoFetch(5);
        player.Fill<PlayerDTO>("""{"id":5,"name":"Ida"}""", (int)Player.Query.Stub);
        // A copy of a copy must keep both the type and the player behind the name.
        var copy = new MessageRecipient(new MessageRecipient(player));
        Assert.Equal((MessageRecipientType.PLAYER, "Ida"), (copy.type, copy.GetName()));
        Assert.Equal((MessageRecipientType.OFF, "[off]"), (new MessageRecipient("[off]").type, new MessageRecipient("[off]").GetName()));

        // A new answer turns the player recipient into a group, and the name follows the type.
        copy.Fill<MessageRecipientDTO>("""{"type":"DEF"}""");
        Assert.Equal("[def]", copy.GetName());
    }
}
