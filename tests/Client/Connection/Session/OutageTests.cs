/*
 * Plays through lost answers, error answers, broken JSON and hours of sleep, and checks what the
 * player is told and whether the game recovers by itself. A test sets faults on client.World,
 * opens a window or sends an order, lets time pass with Run, RunUntil or Wait, and looks at the
 * screen or at what the server received. Program.Find throws InvalidOperationException for a text
 * that isn't shown, so a bare call is a check in itself, and Assert.Throws around it means that
 * the text is absent. A fault with int.MaxValue stays until Faults.Clear, so the order of these
 * steps decides what is proven.
 */
using System.Text.Json.Nodes;
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.RallyPoint;
using RADadedudev.GraphQL.BackendCommunication;
using RestAPI.Model;
using Velmora.Game.Backend.Rest;
using Velmora.Game.Session;

namespace Velmora.Tests.Client.Session;

/// <summary>Bad times in the middle of a game: a minute without a connection, a night with the lid closed.</summary>
public sealed class OutageTests
{
    [Fact]
    public void What_was_opened_meanwhile_fills_by_itself()
    {
        using var client = new HeadlessClient();
        client.World.Faults.LoseAnswers(int.MaxValue);
        client.Open(DetailWindows.Marketplace);
        client.Run(seconds: 60);
        // The offer to try again is on the screen, but the test never taps it. What fills the
        // window later was therefore asked for without the player.
        client.Program.Find(Translate.DoTranslate("tryAgain"));

        client.World.Faults.Clear();
        client.Run(seconds: 15);
        var market = Marketplace.GetFromOwnVillageMarketplace(OwnPlayer.Get().currentVillageId);
        // While merchantsInfo is null the comparison is false, so this fails for missing data as
        // well as for a total of zero.
        Assert.True(market.merchantsInfo?.total > 0);
        Assert.Throws<InvalidOperationException>(() => client.Program.Find(Translate.DoTranslate("tryAgain")));
    }

    /// <summary>
    /// Two kinds of trouble must end alike: an error status with a page instead of data, and a
    /// status of 200 whose JSON breaks off in the middle.
    /// </summary>
    [Theory]
    [InlineData(500, "<html>")]
    [InlineData(200, "{\"data\":{\"req")]
    public void A_server_in_trouble_leaves_no_window_waiting_for_ever(int status, string answer)
    {
        using var client = new HeadlessClient();
        client.World.Faults.AnswerWith(status, int.MaxValue, to: "", answer);
        client.Open(DetailWindows.DailyQuests);
        // Within these 20 seconds the quests must be asked for 2 to 5 times: fewer than 2 would
        // mean that the window gave up, more than 5 that it presses a server that is already in
        // trouble.
        client.Run(seconds: 20);
        client.Program.Find(Translate.DoTranslate("pleaseWait"));
        // It isn't pressed for an answer meanwhile.
        Assert.InRange(client.World.ReceivedQueries("dailyQuests").Count, 2, 5);

        client.World.Faults.Clear();
        client.Run(seconds: 30);
        // The text for waiting goes away only when an answer was understood, which shows that the
        // window went on asking after the bad ones.
        Assert.Throws<InvalidOperationException>(() => client.Program.Find(Translate.DoTranslate("pleaseWait")));
    }

    /// <summary>
    /// The texts in the rows come from the server's data, not from the window's own labels, so
    /// finding one means that the data has arrived.
    /// </summary>
    [Theory]
    [InlineData(DetailWindows.MapPositionPopup, "Ashford")]
    [InlineData(DetailWindows.VillageTargetSearchPopup, "Ashford")]
    [InlineData(DetailWindows.VillageSearchPopup, "Ashford")]
    [InlineData(DetailWindows.PlayerEditProfilePopup, "Where you live")]
    [InlineData(DetailWindows.MessageTemplatesPopup, "I need shields")]
    [InlineData(DetailWindows.AllianceContributionStatisticsPopup, "Nalva")]
    public void A_window_that_was_opened_in_a_bad_moment_is_whole_soon_after(DetailWindows window, string text)
    {
        using var client = new HeadlessClient();
        client.World.Faults.AnswerWith(503, int.MaxValue, to: "", body: "<html>");
        client.Open(window);
        client.Run(seconds: 12);
        // Without this check the text could have been there from the start, and finding it at the
        // end would prove nothing.
        Assert.Throws<InvalidOperationException>(() => client.Program.Find(text));

        client.World.Faults.Clear();
        // Six seconds are the limit for recovery after twelve of failure. Pauses between tries
        // that grow beyond that would fail here.
        client.Run(seconds: 6);
        client.Program.Find(text);
    }

    /// <summary>
    /// A row names the window, its tab and the sentence for an empty list, which would be untrue as
    /// long as the list is merely unknown. The hospital's row turns off only the check for the
    /// waiting text, not the one for the untrue sentence.
    /// </summary>
    [Theory]
    [InlineData(DetailWindows.Marketplace, 3, "market_tradeRoutes_noRoutes")]
    [InlineData(DetailWindows.MyOffersPopup, 0, "market_noOwn")]
    [InlineData(DetailWindows.RallyPoint, 3, "raids_none")]
    [InlineData(DetailWindows.HeroMansion, 1, "oases_noneNear")]
    [InlineData(DetailWindows.Hospital, 1, "hospital_nobody", false)]
    [InlineData(DetailWindows.MessageTemplatesPopup, 0, "messages_template_none")]
    public void Nobody_is_told_that_he_has_nothing_before_that_is_known(DetailWindows window, int page, string untrue, bool waits = true)
    {
        using var client = new HeadlessClient();
        client.World.Faults.AnswerWith(503, int.MaxValue, to: "", body: "<html>");
        client.Open(window).SetWindowTab(page);
        client.Run(seconds: 5);
        Assert.Throws<InvalidOperationException>(() => client.Program.Find(Translate.DoTranslate(untrue)));
        if (waits)
            client.Program.Find(Translate.DoTranslate("pleaseWait"));

        client.World.Faults.Clear();
        client.Run(seconds: 20);
        // Only the end of the waiting is checked here. The sentence about an empty list may well
        // be true by now, so its presence would be no mistake.
        Assert.Throws<InvalidOperationException>(() => client.Program.Find(Translate.DoTranslate("pleaseWait")));
    }

    [Fact]
    public void A_place_that_nobody_could_look_up_is_no_unexpected_error()
    {
        using var client = new HeadlessClient();
        // The part for choosing a target is taken straight from the window's nodes, so that its
        // coordinates can be set without typing.
        var choice = client.Open(DetailWindows.SendResourcesPopup).Node.GetInChildren<GenericTargetSelection>().First();
        client.World.Faults.LoseAnswers(int.MaxValue);
        (choice.xText, choice.yText) = ("3", "4");
        // Setting the two coordinates is all that starts the look-up. Its failure has to arrive as
        // a value in the field within 60 seconds, not as an exception.
        client.RunUntil(() => choice.villageFetchServerError is not null, atMost: 60);
        Assert.Equal(Translate.DoTranslate("networkIssues"), choice.villageFetchServerError);
    }

    [Fact]
    public void An_order_without_an_answer_is_not_called_a_failure_and_then_shown_as_it_stands()
    {
        using var client = new HeadlessClient();
        var village = OwnVillage.GetCurrent()!;
        client.World.Faults.LoseAnswers(int.MaxValue);
        StageServiceProvider.Get<IRestApiService>().VillageApi.VillageChangeNames(new([new(village.id, "Thornwick")])).Done();
        // By now the tries without an answer must have ended in a message. The message leaves open
        // whether the order was carried out, because silence proves neither.
        client.Run(seconds: 13);
        client.Program.Find(Translate.DoTranslate("orderWithoutAnswer"));
        // The client must not show the new name on its own guess. It stays with what the server
        // last told it.
        Assert.NotEqual("Thornwick", village.nameDecoded);

        client.World.Faults.Clear();
        // No second order is given here: the name changes because the client looks at the village
        // again once answers arrive.
        client.RunUntil(() => village.nameDecoded == "Thornwick", atMost: 15);
        client.Program.Find(Translate.DoTranslate("answersAgain"));
    }

    [Fact]
    public void After_an_order_without_an_answer_the_other_villages_are_shown_as_they_stand_too()
    {
        using var client = new HeadlessClient();
        client.Open(DetailWindows.VillageOverview);
        // Another village than the current one is renamed, so refreshing the current one alone
        // would not be enough to pass.
        var village = OwnVillage.CollectionGetFromOwnPlayerVillages().First(static village => village != OwnVillage.GetCurrent());
        client.World.Faults.LoseAnswers(int.MaxValue);
        StageServiceProvider.Get<IRestApiService>().VillageApi.VillageChangeNames(new([new(village.id, "Thornwick")])).Done();
        client.Run(seconds: 13);

        client.World.Faults.Clear();
        // Find can't serve as the condition, since it throws as long as the text is missing. The
        // labels of the open canvases are searched by hand instead, which gives a plain true or
        // false.
        client.RunUntil(() => Canvas.All.Any(static canvas => canvas.Node.GetInChildren<Label>().Any(static label => label.Text == Translate.DoTranslate("answersAgain"))), atMost: 15);
        // The message may come before the villages have been read again, so the overview gets a
        // second to catch up.
        client.Run(seconds: 1);
        client.Program.Find("Thornwick");
    }

    [Fact]
    public void An_order_whose_repeat_meets_a_server_in_trouble_is_not_called_a_failure_either()
    {
        using var client = new HeadlessClient();
        var village = OwnVillage.GetCurrent()!;
        // The two faults are used up one after the other: the first try gets silence, its repeat
        // gets the 503. Swapping these lines would test another case.
        client.World.Faults.LoseAnswers(to: "village");
        client.World.Faults.AnswerWith(503, to: "village");
        StageServiceProvider.Get<IRestApiService>().VillageApi.VillageChangeNames(new([new(village.id, "Thornwick")])).Done();
        client.Run(seconds: 3);
        // A 503 alone would speak for an order that was not carried out. After a silence it says
        // nothing about the first try, hence a text of its own.
        client.Program.Find(Translate.DoTranslate("orderInTrouble"));
        // Faults.Clear isn't needed here, as both faults are spent and the next request is
        // answered normally.
        client.RunUntil(() => village.nameDecoded == "Thornwick", atMost: 15);
    }

    /// <summary>
    /// The rows show how the server's words become a sentence: a full stop is kept or added, tags
    /// are dropped, and "&amp;amp;" turns into "&amp;".
    /// </summary>
    [Theory]
    [InlineData("That name is taken.", "That name is taken.")]
    [InlineData("There is a feast already", "There is a feast already.")]
    [InlineData("<b>Gone</b> &amp; <i>forgotten</i>", "Gone & forgotten.")]
    public void A_refusal_after_a_silence_is_told_with_what_it_may_hide_and_then_shown_as_it_stands(string said, string sentence)
    {
        using var client = new HeadlessClient();
        var village = OwnVillage.GetCurrent()!;
        client.World.Faults.LoseAnswers(to: "village");
        // With two dollar signs only double braces are filled in, so the single braces of the JSON
        // stay as they are.
        client.World.Faults.AnswerWith(400, to: "village", body: $$"""{"error":"refused","message":"{{said}}"}""");
        StageServiceProvider.Get<IRestApiService>().VillageApi.VillageChangeNames(new([new(village.id, "Thornwick")])).Done();
        client.Run(seconds: 3);
        // A refusal of the repeat may be caused by the first try itself: a name can be taken
        // because this very order has just taken it. So the refusal alone would mislead the
        // player.
        client.Program.Find($"{sentence} But the first try had no answer: your order may have been carried out then.");
        client.RunUntil(() => village.nameDecoded == "Thornwick", atMost: 15);
    }

    [Fact]
    public void What_somebody_has_taken_away_meanwhile_is_called_gone_and_the_player_is_asked_for_anew()
    {
        using var client = new HeadlessClient();
        // Both changes are made in the server's world behind the client's back. The client still
        // believes in the alliance and in the list whose id is returned here.
        var list = client.World.With(static world =>
        {
            world.Leagues.Leave(world.Human);
            var list = world.Human.RaidLists[1];
            world.Human.RaidLists.Remove(list);
            return list.Id;
        });
        // Some servers give no reason.
        client.World.Faults.ChangeAnswers(static answer =>
        {
            // Without "errors" the answer holds only missing data, and the client has to conclude
            // from that alone that the list is gone.
            var whole = JsonNode.Parse(answer)!.AsObject();
            whole.Remove("errors");
            return whole.ToJsonString();
        }, int.MaxValue, to: "");
        FarmList.PromiseGetByFarmList(list).Done();
        client.Run(seconds: 1);
        client.Program.Find("This is no longer there.");
        // The client was never told directly that the player left. It can only know after asking
        // for the player again, which the missing list must set off.
        Assert.Null(OwnPlayer.Get().alliance);
    }

    /// <summary>He orders nothing, and looks at what was true a while ago.</summary>
    [Theory]
    [InlineData(503, "<html>")]
    [InlineData(200, "{\"data\":{\"req")]
    public void Whoever_only_watches_hears_once_of_a_server_in_trouble(int status, string answer)
    {
        using var client = new HeadlessClient();
        var told = 0;
        // The event is counted rather than the text searched, because a message on the screen
        // wouldn't show whether it was told twice.
        StageServiceProvider.Get<IServerResponseService>().InTrouble += () => told++;
        // It only begins anew.
        client.World.Faults.AnswerWith(status, times: 2, to: "", answer);
        // Two bad answers followed by good ones are within what is borne silently, and half a
        // minute leaves time for a late alarm to show up.
        client.Run(seconds: 30);
        Assert.Equal(0, told);

        client.World.Faults.AnswerWith(status, int.MaxValue, to: "", answer);
        client.RunUntil(() => told > 0, atMost: 40);
        // The event comes first and the text follows it onto the screen, so a moment is left
        // between them.
        client.Run(seconds: 0.5);
        client.Program.Find("The game server is in trouble. What you see may be out of date.");
        // The trouble goes on for two more minutes, with more failed requests. The count must stay
        // at 1, or the player would be told again and again.
        client.Run(seconds: 120);
        Assert.Equal(1, told);
    }

    /// <summary>All that is open is asked for at once then.</summary>
    [Fact]
    public void A_server_that_begins_anew_when_the_player_comes_back_is_in_no_trouble()
    {
        using var client = new HeadlessClient();
        // The client settles before the count begins, so that requests from its start don't mix
        // with those after the sleep.
        client.Run(seconds: 1);
        var told = 0;
        StageServiceProvider.Get<IServerResponseService>().InTrouble += () => told++;
        client.World.ForgetReceived();
        client.World.Faults.AnswerWith(503, int.MaxValue, to: "", body: "<html>");
        // Eight hours pass in one jump, which makes what is open out of date at the same moment.
        client.Program.ShiftClock(TimeSpan.FromHours(8));
        client.Run(seconds: 6);
        // This guards the test itself: if nothing had been asked, silence about trouble would
        // prove nothing. Four or more failures together also show that the mere number of bad
        // answers must not raise the alarm.
        Assert.True(client.World.ReceivedQueries("").Count >= 4, "Nothing was asked.");
        client.World.Faults.Clear();
        client.Run(seconds: 30);
        Assert.Equal(0, told);
    }

    /// <summary>
    /// The rows are too long in different ways: one by its letters alone, the others by their line
    /// breaks, once as "\n" in the JSON and once as a tag. A limit on length only would let 100
    /// short lines through.
    /// </summary>
    [Theory]
    [InlineData("x", 1_000_000)]
    [InlineData("x\\n", 100)]
    [InlineData("x<br>", 100)]
    public void A_refusal_that_would_cover_the_screen_is_cut(string said, int times)
    {
        using var client = new HeadlessClient();
        client.World.Faults.AnswerWith(400, to: "village", body: $$"""{"error":"refused","message":"{{string.Concat(Enumerable.Repeat(said, times))}}"}""");
        var order = StageServiceProvider.Get<IRestApiService>().VillageApi.VillageChangeNames(new([new(OwnVillage.GetCurrent()!.id, "Thornwick")]));
        client.Run(seconds: 1);
        var told = Velmora.Screens.Shell.Failures.Sentence(order.Error!);
        // The mark for the cut follows a letter directly, so no line break may be left dangling
        // before it.
        Assert.EndsWith("x…", told, StringComparison.Ordinal);
        Assert.InRange(told.Length, 10, 400);
        Assert.InRange(told.Split('\n').Length, 1, 6);
    }

    [Fact]
    public void Whoever_changes_village_in_a_silence_looks_around_but_orders_nothing()
    {
        using var client = new HeadlessClient();
        var changes = StageServiceProvider.Get<IVillageChangeService>();
        var buildings = StageServiceProvider.Get<IRestApiService>().BuildingApi;
        var home = OwnVillage.GetCurrent()!;
        var other = OwnVillage.CollectionGetFromOwnPlayerVillages().First(village => village.id != home.id);
        client.World.Faults.LoseAnswers(int.MaxValue);
        // This change finds no answer and may fail. The empty Catch takes that failure, since the
        // test looks only at the state that it leaves behind.
        changes.VillageChangeCurrent(other.id).Catch(static _ => { });
        client.Run(seconds: 3);
        client.Open(DetailWindows.DailyQuests);
        // The screen must not be blocked by the change, or the player couldn't look at the window
        // that was just opened.
        Assert.False(StageServiceProvider.Get<ISharedUIService>().WaitForBackendScreenController!.isVillageChanging);

        // Also when the change has been given up: the server knows of it.
        client.Run(seconds: 30);
        var order = buildings.BuildingBuild(29, new(buildingId: 19));
        client.Run(seconds: 1);
        // The order fails at once with a reason of its own, although answers are still being lost.
        // It is refused in the client and doesn't run into the silence.
        Assert.Equal(Translate.DoTranslate("villageStillChanges"), Velmora.Screens.Shell.Failures.Sentence(order.Error!));
        // The change still counts as running after more than 30 seconds, and the old village stays
        // current. Neither may be given up before the server has said where the player stands.
        Assert.Equal((true, home), (changes.IsChanging, OwnVillage.GetCurrent()));
        // Nothing may reach the server: the build order names no village, so it could be carried
        // out in the wrong one.
        Assert.Empty(client.World.Received("building"));

        client.World.Faults.Clear();
        // Nobody asks for the change again. When answers return, the client learns of it and moves
        // to the other village by itself.
        client.RunUntil(() => !changes.IsChanging, atMost: 15);
        Assert.Same(other, OwnVillage.GetCurrent());
    }

    [Fact]
    public void An_order_is_answered_before_its_village_is_left()
    {
        using var client = new HeadlessClient();
        var home = OwnVillage.GetCurrent()!;
        var other = OwnVillage.CollectionGetFromOwnPlayerVillages().First(village => village.id != home.id);
        // Three tries of the order go unanswered and the fourth gets through, which gives the
        // count of 4 checked at the end.
        client.World.Faults.LoseAnswers(times: 3, to: "building");
        StageServiceProvider.Get<IRestApiService>().BuildingApi.BuildingBuild(29, new(buildingId: 19)).Catch(static _ => { });
        var change = StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(other.id);
        client.Run(seconds: 1);
        // The change was asked for right after the order, yet its request must be held back until
        // the order is settled. Sent earlier, it could overtake a repeat, which would then build
        // in the other village.
        Assert.Empty(client.World.Received("village/change-current"));

        client.Wait(change);
        Assert.Equal(4, client.World.Received("building").Count);
        Assert.Same(other, OwnVillage.GetCurrent());
    }

    [Fact]
    public void An_order_in_two_steps_is_finished_before_its_village_is_left()
    {
        using var client = new HeadlessClient();
        var home = OwnVillage.GetCurrent()!;
        var other = OwnVillage.CollectionGetFromOwnPlayerVillages().First(village => village.id != home.id);
        var market = StageServiceProvider.Get<IRestApiService>().MarketplaceApi;
        var body = new SendResourcesRequestBody(SendResourcesRequestBody.ActionEnum.Traderoute, new(100, 0, 0, 0), new(other.x, other.y), 1, useTradeShips: false);
        // Slow answers widen the gap between the two steps. A change that isn't held back would
        // slip in there.
        client.World.AnswerAfter(seconds: 0.3);
        // The first request fetches a token and the second confirms the sending with it, so the
        // order is finished only after both.
        var sent = TwoStepCommand.Send(market.SendResourcesGetOneTimeToken(body), nonce => market.SendResourcesConfirmAction(nonce, body));
        var change = StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(other.id);
        Assert.Null(client.Wait(sent).Error);
        client.Wait(change);
        Assert.Same(other, OwnVillage.GetCurrent());
        // The server's own record is checked: the goods must have left from home. Had the village
        // changed between the steps, they could not be found among its shipments.
        Assert.Contains(client.World.With(world => world.FindVillage(home.id)!.Shipments), shipment => shipment.ToId == other.id);
    }

    /// <summary>
    /// A page with status 200 and a gateway's 504 leave open whether the order was carried out, so
    /// the player is told of an odd answer. 503 and 429 say that the server didn't take it on, so
    /// trouble is the whole message.
    /// </summary>
    [Theory]
    [InlineData(200, "<html>", "orderWithOddAnswer")]
    [InlineData(504, "<html>", "orderWithOddAnswer")]
    [InlineData(503, "<html>", "serverInTrouble")]
    [InlineData(429, "", "serverInTrouble")]
    public void An_answer_that_cannot_be_read_says_what_it_means_for_the_player(int status, string answer, string told)
    {
        using var client = new HeadlessClient();
        client.World.Faults.AnswerWith(status, body: answer, to: "village");
        var order = StageServiceProvider.Get<IRestApiService>().VillageApi.VillageChangeNames(new([new(OwnVillage.GetCurrent()!.id, "Thornwick")]));
        client.Run(seconds: 1);
        Assert.Equal(Translate.DoTranslate(told), Velmora.Screens.Shell.Failures.Sentence(order.Error!));
    }

    [Fact]
    public void An_order_that_is_repeated_is_waited_for_and_whoever_only_reads_is_left_alone()
    {
        using var client = new HeadlessClient();
        client.Open(DetailWindows.MessageFullView);
        // The window's own requests get time to finish before the answers become slow.
        client.Run(seconds: 25);
        var overlay = StageServiceProvider.Get<ISharedUIService>().WaitForBackendScreenController!;
        // An answer after 1000 seconds comes far beyond the end of this test, so it amounts to
        // none without being a lost one.
        client.World.AnswerAfter(seconds: 1000);
        var isNoted = false;
        // The overlay is looked at each second, so a short block in between would be noticed. The
        // note about the connection needs to appear only once in that time.
        for (var second = 0; second < 30; second++)
        {
            client.Run(seconds: 1);
            Assert.False(overlay.isAwaited);
            isNoted |= overlay.excuse == Translate.DoTranslate("main_noConnection");
        }
        Assert.True(isNoted);

        client.World.AnswerAfter(0);
        client.Run(seconds: 15);
        client.World.Faults.LoseAnswers(int.MaxValue);
        StageServiceProvider.Get<IRestApiService>().VillageApi.VillageChangeNames(new([new(OwnVillage.GetCurrent()!.id, "Thornwick")])).Catch(static _ => { });
        // The overlay may take a moment to appear. After 2.5 seconds it has to be there, and it
        // must stay through the next seven without flickering between the tries.
        client.Run(seconds: 2.5);
        for (var second = 0; second < 7; second++)
        {
            client.Run(seconds: 1);
            Assert.True(overlay.isAwaited);
            client.Program.Find(Translate.DoTranslate("main_noConnection"));
        }
        client.World.Faults.Clear();
        client.Run(seconds: 2);
        // Both must be reset: an excuse left behind would be shown with the next wait, where it
        // may be untrue.
        Assert.Equal((false, ""), (overlay.isActive, overlay.excuse));
    }

    [Fact]
    public void Whoever_waits_while_somebody_else_answers_in_the_server_s_place_reads_so()
    {
        using var client = new HeadlessClient();
        using var stranger = new Stranger();
        // From here on the stranger's address is asked for the game's data in place of
        // client.World.
        GraphQLRequest.SetTokens(stranger.Address.ToString(), "");
        client.Open(DetailWindows.Marketplace);
        client.Run(seconds: 4);
        Assert.Equal(Translate.DoTranslate("serverDoubtful"), StageServiceProvider.Get<ISharedUIService>().WaitForBackendScreenController!.excuse);
    }

    [Theory]
    [InlineData("en-US")]
    [InlineData("de-DE")]
    public void A_long_reason_for_a_silence_can_be_read_to_its_end(string language)
    {
        // The sentence has another length in each language, so a layout that fits one may cut the
        // other.
        using var client = new HeadlessClient(language: language);
        // What OwnWorlds knows is shared beyond this client. It is forgotten in the finally block
        // even if a check fails, or it would change the messages in later tests.
        OwnWorlds.Know(client.World.Address.Authority, "", "", static () => true);
        try
        {
            client.World.Faults.LoseAnswers(int.MaxValue);
            StageServiceProvider.Get<IRestApiService>().VillageApi.VillageChangeNames(new([new(OwnVillage.GetCurrent()!.id, "Thornwick")])).Catch(static _ => { });
            client.Run(seconds: 3);
            Assert.True(IsWhole(), "The sign for an order that is awaited is cut.");
            client.Run(seconds: 15);
            Assert.True(IsWhole(), "The line above the village is cut.");
        }
        finally
        {
            OwnWorlds.Forget();
        }

        // False means that the words are shown but cut, or that they begin left of the screen. If
        // they aren't shown at all, Find throws instead.
        bool IsWhole() => client.Program.Find(Translate.DoTranslate("ownWorldsAreElsewhere")) is { IsCut: false } words && words.Box.WorldRect.X >= 0;
    }

    [Fact]
    public void Whoever_only_reads_hears_nothing_of_an_order()
    {
        using var client = new HeadlessClient();
        client.World.Faults.AnswerWith(200, int.MaxValue, to: "message", body: "<html>");
        client.Open(DetailWindows.MessageFullView);
        // Opening the message marks it as read by itself. That is a request which changes
        // something, but none that the player knows he gave.
        client.RunUntil(() => client.World.Received("message/mark").Count > 0, atMost: 5);
        client.Run(seconds: 1);
        Assert.Throws<InvalidOperationException>(() => client.Program.Find(Translate.DoTranslate("orderWithOddAnswer")));

        // The fault set above has no end of its own, so it has to go before lost answers can be
        // tried.
        client.World.Faults.Clear();
        client.World.Faults.LoseAnswers(int.MaxValue);
        StageServiceProvider.Get<IRestApiService>().MessageApi.MessageMark(new([1])).Catch(static _ => { });
        client.Run(seconds: 13);
        // Even after a silence the text speaks of the network only, and not of an order without an
        // answer, as it would for a new village name.
        client.Program.Find(Translate.DoTranslate("networkIssues"));
    }

    [Fact]
    public void After_a_night_of_sleep_all_goes_on_where_it_was()
    {
        using var client = new HeadlessClient();
        var message = client.Opener.ShowNewMessagePopup()!;
        client.Run(seconds: 1);
        message.message = "Shall we";
        // The lid was closed, and the cookie has run out.
        client.World.ExpireSessions();
        // The session has run out on the server and the client's clock jumps, so the next requests
        // meet both changes at once.
        client.Program.ShiftClock(TimeSpan.FromHours(8));
        client.Run(seconds: 15);

        // The window must survive the new sign-in with its draft, as the words exist nowhere but
        // there.
        Assert.Equal((true, "Shall we"), (message.IsRunning, message.message));
        // The client's time has to follow the jump to within a second, or what is counted from it
        // would be eight hours off.
        Assert.InRange(client.World.Clock.Now.ToUnixTimeSeconds() - GameHelper.GetTimestamp(), -1, 1);
        // Several requests may find the session expired together. They have to share one refresh.
        Assert.Single(client.World.Received("auth/refresh"));
        Assert.Empty(client.Program.Errors);
    }
}
