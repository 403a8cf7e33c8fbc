/*
 * Tests what the client derives from answers about the account: permissions, relations to other
 * players, time zones, profile flags and bonuses that run out. GameState supplies the client and
 * its clock, and its static helpers fill objects from JSON as the server would send them. The
 * field state therefore has to exist before a test body calls GameState.Player or GameState.Rules.
 * The clock starts at noon with an offset of one hour, which is 11:00 UTC, and the time zone cases
 * depend on that.
 */
using System.Globalization;
using DODezade.GraphQL.DTO;
using DODezade.RADadedudevExtensions.TextFilters;
using static DODezade.Generated.GraphQL.OwnPlayer;

namespace Velmora.Tests.Client.Model;

public sealed class AccountTests : IDisposable
{
    /// <summary>
    /// A JSON member without outer braces, to be joined into an answer.
    /// </summary>
    private const string Plus = "\"goldFeatures\":{\"goldClub\":false,\"velmoraPlus\":{\"isActive\":true}}";

    private readonly GameState state = new(new(2026, 5, 4, 12, 0, 0, TimeSpan.FromHours(1)));

    public void Dispose() => state.Dispose();

    /// <summary>
    /// An owner gets all seven bits, 127, and a sitter only what accessRights lists:
    /// readWriteMessages is 16 and sendResources 4, together 20. A sitter cannot unlock gold
    /// features, and Plus features only while Plus is active. The message ban stops the player
    /// without an alliance but not the one in alliance 3.
    /// </summary>
    [Theory]
    [InlineData("""{"isSitter":false}""", 127, true, true, true)]
    [InlineData("""{"isSitter":true}""", 0, false, false, false)]
    [InlineData("""{"isSitter":true,"accessRights":{"sendResources":true,"readWriteMessages":true},""" + Plus + "}", 20, true, false, true)]
    [InlineData("""{"isSitter":true,"accessRights":{"readWriteMessages":true},"messagesBan":{"isActive":true}}""", 16, false, false, false)]
    [InlineData("""{"isSitter":false,"alliance":{"id":3},"messagesBan":{"isActive":true}}""", 127, true, true, true)]
    public void Whoever_is_logged_in_may(string answer, int permissions, bool write, bool gold, bool plus)
    {
        var player = GameState.Player(answer);
        Assert.Equal(
            ((PermissionMask)permissions, write, gold, plus),
            (player.permissions, player.canWriteMessage, player.canUnlockGoldFeature, player.canUnlockPlusFeature));
    }

    /// <summary>
    /// Neutral villages of tribes 4 and 5 are refused, yet the player's own village of tribe 4 is
    /// allowed. Without a village there is nothing to refuse.
    /// </summary>
    [Theory]
    [InlineData(TargetRelation.Neutral, 1, true)]
    [InlineData(TargetRelation.Neutral, 4, false)]
    [InlineData(TargetRelation.Neutral, 5, false)]
    [InlineData(TargetRelation.Neutral, null, true)]
    [InlineData(TargetRelation.Own, 4, true)]
    public void A_sitter_who_may_only_reinforce_sends_to(TargetRelation relation, int? tribe, bool isValid)
    {
        var player = GameState.Player("""{"isSitter":true,"accessRights":{"sendReinforcement":true}}""");
        Assert.Equal(isValid, player.IsValidTargetToSendTroops(relation, tribe is { } id ? new Village { tribeId = id } : null));
    }

    [Fact]
    public void Other_players_are_neutral_friends_or_allies()
    {
        var player = GameState.Player("""{"id":7}""");
        Assert.Equal(TargetRelation.Own, player.GetRelationToPlayer(new() { id = 7 }));
        Assert.Equal(TargetRelation.Neutral, player.GetRelationToPlayer(null));
        Assert.Equal(TargetRelation.Neutral, player.GetRelationToPlayer(Of(alliance: 3)));

        // Fills the same player object again, so the variable from above now belongs to alliance
        // 3.
        GameState.Player("""{"id":7,"alliance":{"id":3},"messagesBan":{"isActive":true}}""");
        // Alliance 4 is still neutral, because the diplomacy of alliance 3 is only filled in on
        // the next line.
        Assert.Equal(TargetRelation.Neutral, player.GetRelationToPlayer(Of(alliance: 4)));
        OwnAlliance.GetNoFetch(3).Fill<OwnAllianceDTO>("""{"id":3,"allianceDiplomacy":{"unionMembers":[{"id":4}]}}""");
        Assert.Equal(
            [TargetRelation.OwnAlliance, TargetRelation.Friendly, TargetRelation.Neutral, TargetRelation.Neutral],
            new int?[] { 3, 4, 5, null }.Select(alliance => player.GetRelationToPlayer(Of(alliance))));
        // Under the message ban only members of the own alliance can be written to, not even those
        // of a friendly one.
        Assert.Equal([true, false, false], new int?[] { 3, 4, null }.Select(alliance => player.MayWriteMessage(Of(alliance))));

        static Player Of(int? alliance) => new() { id = 8, alliance = alliance is { } id ? new() { id = id } : null };
    }

    /// <summary>
    /// The second number is the account's offset minus the 3600 seconds of the device: 7200 gives
    /// 3600, and -19800 gives -23400. A zone name or an empty text cannot be read as an offset, so
    /// the 60 set beforehand stays and the text filters are not shifted.
    /// </summary>
    [Theory]
    [InlineData("+02:00", 7200, 3600)]
    [InlineData("-05:30", -19800, -23400)]
    [InlineData("+00:00", 0, -3600)]
    [InlineData("Europe/Berlin", 60, 0)]
    [InlineData("", 60, 0)]
    public void Times_are_shown_in_the_time_zone_of_the_account(string zone, int seconds, int aheadOfDevice)
    {
        var preferences = new TimezonePreferences { timezoneUtcOffsetSeconds = 60 };
        preferences.Fill<TimezonePreferencesDTO>($$"""{"timezone":"{{zone}}"}""");
        Assert.Equal((seconds, aheadOfDevice), (preferences.timezoneUtcOffsetSeconds, Config.TextFilterTimeOffsetSeconds));
    }

    /// <summary>
    /// At +14:00 it is already 01:00 on the next day, so two hours ago was yesterday, although the
    /// device would call it today. At -12:00 it is 23:00 on the day before.
    /// </summary>
    [Theory]
    [InlineData("-12:00", 0, "day+0")]
    [InlineData("-12:00", 24, "day-1")]
    [InlineData("+14:00", 0, "day+0")]
    [InlineData("+14:00", 2, "day-1")]
    public void The_day_changes_in_the_time_zone_of_the_account(string zone, int hoursAgo, string expected)
    {
        new TimezonePreferences().Fill<TimezonePreferencesDTO>($$"""{"timezone":"{{zone}}"}""");
        Config.language = new Dictionary<string, string> { ["allgemein.day+0"] = "day+0", ["allgemein.day-1"] = "day-1" };
        var moment = (GameHelper.GetTimestamp() - hoursAgo * 3600).ToString(CultureInfo.InvariantCulture);
        Assert.Equal(expected, new TextFilterRelativeDate().FilterInput(moment, 0, 0, null), ignoreCase: true);
    }

    /// <summary>
    /// At -12:00 it is 23:00, hence "at 2", and two hours later is another day. At +14:00 the same
    /// two hours lead from 01:00 to 03:00, hence "at 0".
    /// </summary>
    [Theory]
    [InlineData("-12:00", 0, "at 2")]
    [InlineData("-12:00", 2, "on ")]
    [InlineData("+14:00", 2, "at 0")]
    [InlineData("+14:00", 800, "on ")]
    public void A_moment_on_another_day_says_which(string zone, int hours, string expected)
    {
        new TimezonePreferences().Fill<TimezonePreferencesDTO>($$"""{"timezone":"{{zone}}"}""");
        Config.language = new Dictionary<string, string> { ["when_today"] = "at {{time}}", ["when_otherDay"] = "on {{day}} at {{time}}" };
        var seconds = hours * 3600;
        var told = new TextFilterWhen().FilterInput((GameHelper.GetTimestamp() + seconds).ToString(CultureInfo.InvariantCulture), 1, 0, null);
        Assert.StartsWith(expected, told, StringComparison.Ordinal);
        // A plain number of seconds is read as a span from now and gives the same text as the
        // timestamp; even 800 hours, 2,880,000 seconds, still count as a span.
        Assert.Equal(told, new TextFilterWhen().FilterInput(seconds.ToString(CultureInfo.InvariantCulture), 1, 0, null));
    }

    /// <summary>
    /// The flags follow the order of the profile, not of the rules. "xx" is unknown to the world
    /// and dropped, while "tlh" is known but its flag "7" must not be parsed as an enum number, so
    /// it becomes Unknown. Flag names are read regardless of case.
    /// </summary>
    [Fact]
    public void A_profile_shows_the_flags_of_the_languages_that_the_world_knows()
    {
        GameState.Rules("""{"languages":[{"id":"de-DE","flag":"de"},{"id":"en-US","flag":"US"},{"id":"tlh","flag":"7"}]}""");
        var profile = Answers.Filled<Profile, ProfileDTO>("""
            {"additionalLanguages":["en-US","xx","de-DE","tlh"],"location":"","personalNote":"a &amp; b","descriptionPlain":{"description1":"","description2":"hello"}}
            """);
        Assert.Equal([CountryFlagEnum.US, CountryFlagEnum.DE, CountryFlagEnum.Unknown], profile.languagesEnum);
        Assert.Equal((null, "a & b", true), (profile.location, profile.personalNoteDecoded, profile.isDescriptionAvailable));

        // An answer without languages and descriptions clears what the earlier one had set.
        profile.Fill<ProfileDTO>("{}");
        Assert.Empty(profile.languagesEnum);
        Assert.False(profile.isDescriptionAvailable);
    }

    /// <summary>
    /// From noon, 13 hours on is 25 hours after the beginning of today and counts as one day. Two
    /// days ago lies 36 hours before it and counts as -1. Null sends an expiresAt of 0, which gives
    /// 0 days and no update time.
    /// </summary>
    [Theory]
    [InlineData(12 * 3600, 0)] // tonight, just before midnight
    [InlineData(13 * 3600, 1)]
    [InlineData(-86400 * 2, -1)]
    [InlineData(null, 0)]
    public void A_subscription_counts_its_days_from_the_beginning_of_today(int? endsIn, int days)
    {
        var now = GameHelper.GetTimestamp();
        var feature = Answers.Filled<SubscriptionFeature, SubscriptionFeatureDTO>($$"""{"isActive":true,"expiresAt":{{(endsIn is { } left ? now + left : 0)}}}""");
        Assert.Equal((days, endsIn is null), (feature.daysRemaining, feature.GetRequiredUpdateTime() == int.MaxValue));
    }

    [Fact]
    public void When_a_bonus_ends_the_player_is_asked_for_again()
    {
        var now = GameHelper.GetTimestamp();
        // Three dollar signs are needed, because the JSON itself contains pairs of closing braces.
        var player = GameState.Player($$$"""
            {"goldFeatures":{"clayProductionBonus":{"isActive":true,"expiresAt":{{{now + 30}}}},"ironProductionBonus":{"isActive":false,"expiresAt":{{{now + 10}}}},
             "velmoraPlus":{"isActive":true,"expiresAt":{{{now + 20}}}},"goldClub":true}}
            """);
        Assert.Same(player.goldFeatures!.clayProductionBonus, player.goldFeatures.GetFeatureForResource(ResourceTypes.Clay));

        var (queries, seconds) = state.WaitUntilAsked(player);
        Assert.Equal([(int)Query.GoldFeatures], queries);
        // The inactive bonus at 10 seconds and velmoraPlus at 20 do not make the player ask; the
        // active clay bonus at 30 does, one to three seconds after its end.
        Assert.InRange(seconds, 31, 33);
    }

    /// <summary>
    /// The same object comes back from both getters, counts as filled and has no query outstanding,
    /// so looking it up by -4 causes no request.
    /// </summary>
    [Fact]
    public void Nature_is_a_player_whom_nobody_asks_the_server_for()
    {
        Config.language["allgemein.v4"] = "Nature";
        var nature = Player.GetNaturePlayer();
        Assert.Same(nature, Player.GetNaturePlayer());
        Assert.Equal((-4, "Nature", true), (nature.id, nature.nameDecoded, nature.isFilled));
        Assert.Same(nature, Player.Get(-4));
        Assert.Empty(nature.GraphQlObjectInfos.OutstandingQueryTypes);
    }
}
