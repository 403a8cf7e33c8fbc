/*
 * Drives the message lists, the composer, the recipient search and the side panel of a headless
 * client, mostly through their controllers, and compares what they show with what reached the
 * simulated world. A test prepares letters, late answers or refusals in the world, acts, and lets
 * time pass with Run, RunUntil or Wait before it looks at most results. The composer is one object
 * used again for each opening: tests keep the reference from the first opening and expect its
 * recipients and text to change when it is opened for somebody else. Where a list is loaded in
 * parts, the tests post more letters than the first part holds.
 */
using DODezade.MainUI.SwipeableMenus;
using DODezade.UIComponents.Popups.Search;
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.Messages;

namespace Velmora.Tests.Client.Social;

public sealed class MessagesTests : IDisposable
{
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    /// <summary>
    /// A plain "RE: " counts as one answer and becomes "RE^2: ", and "RE7: " without the caret
    /// still becomes "RE^8: ". A missing number, one that cannot grow within an int (2147483647)
    /// and one that does not fit at all lead to "RE^2: ". Other capitals or a missing space make
    /// the prefix part of the subject, so a new "RE: " goes in front.
    /// </summary>
    [Theory]
    [InlineData("Attack", "RE: Attack")]
    [InlineData("RE: Attack", "RE^2: Attack")]
    [InlineData("RE^2: Attack", "RE^3: Attack")]
    [InlineData("RE^: Attack", "RE^2: Attack")]
    [InlineData("RE7: Attack", "RE^8: Attack")]
    [InlineData("Re: Attack", "RE: Re: Attack")]
    [InlineData("RE:Attack", "RE: RE:Attack")]
    [InlineData("RE^2147483647: Attack", "RE^2: Attack")]
    [InlineData("RE^99999999999: Attack", "RE^2: Attack")]
    public void An_answer_counts_the_answers(string subject, string answer) => Assert.Equal(answer, NewMessagePopupController.AddReplySubjectPrefix(subject));

    [Fact]
    public void Whoever_answers_begins_above_what_he_answers()
    {
        client.World.With(static world => world.Post.Send(world.State.Players.First(player => player != world.Human), world.Human.Name, "Wood", "Have you got any?", null));
        var page = (MessagePaginationTabController)client.Open(DetailWindows.Messages).SetWindowTab(0)!;
        // The world has letters of its own, so the test waits until the posted one has arrived at
        // the head of the list.
        client.RunUntil(() => page.paginatedData?.items[0]?.subjectDecoded == "Wood");
        page.ShowMessageFullView(page.paginatedData!.items[0]!);
        client.Run(seconds: 1);
        client.Program.TapText("Answer");
        client.Run(seconds: 1);
        var letter = client.Windows.GetWindow<NewMessagePopupController>(DetailWindows.NewMessage)!;
        // No field is tapped before typing. The text must land in front of the quoted letter, so
        // the focus has to be in the message with the caret at its start.
        client.Program.Type("Some.");
        Assert.StartsWith("Some.", letter.message);
        Assert.EndsWith("Wood", letter.subject);
    }

    [Fact]
    public void Whoever_writes_to_somebody_begins_with_the_subject()
    {
        var letter = client.Opener.ShowNewMessagePopup(Player.Get(client.World.With(static world => world.State.Players[3].Id)))!;
        client.Run(seconds: 1);
        client.Program.Type("Hello");
        // The recipient is already known here, so the focus must be in the subject; a word typed
        // without a tap must not end up in the message.
        Assert.Equal(("Hello", ""), (letter.subject, letter.message));
    }

    [Fact]
    public void A_player_finds_another_writes_to_him_and_finds_the_message_among_the_sent_ones()
    {
        string name = "";
        // Names of three characters or fewer are left out, so that the two characters tried first
        // are clearly only a part of the name.
        client.World.With(world => name = world.State.Players.First(player => player != world.Human && player.Name.Length > 3).Name);
        var composer = (NewMessagePopupController)client.Open(DetailWindows.NewMessage);
        composer.SearchForRecipient();
        client.Run(seconds: 0.5);
        var search = client.Windows.GetWindow<MessageRecipientSearchPopupController>(DetailWindows.MessageRecipientSearchPopup)!;
        // Two characters are too few for a search. The list must stay empty although a player
        // whose name begins with them exists.
        search.searchInput = name[..2];
        client.Run(seconds: 1);
        Assert.Empty(search.matchingObjects);
        search.searchInput = name;
        client.Run(seconds: 1);
        // The search may find other names that contain this one, so the exact name is picked from
        // the results.
        search.SelectObject(search.matchingObjects.First(player => player.nameDecoded == name));
        search.ConfirmRecipients();
        (composer.subject, composer.message, composer.messageTopic) = ("Hello", "Shall we trade?", MessageTopic.GENERAL_INFORMATION);

        client.Wait(composer.SendMessage());
        client.Run(seconds: 1);

        // One recipient means one request, and the composer closes by itself once the message has
        // gone out.
        Assert.Single(client.World.Received("message/send"));
        Assert.False(composer.Node.Active);
        var sent = (MessagePaginationTabController)client.Open(DetailWindows.Messages).SetWindowTab(1)!;
        client.Run(seconds: 1);
        Assert.Equal("Hello", sent.paginatedData!.items[0]!.subjectDecoded);
    }

    [Fact]
    public void What_was_read_is_no_news_when_the_side_panel_opens_again()
    {
        var panel = ViewModel.GetInstanceOf<LeftMenuController>()!.swipeablePanel!;
        panel.ToggleExpanded();
        client.Run(seconds: 1);
        var news = ViewModel.GetInstanceOf<UnreadMessagesPreview>()!;
        var message = news.paginatedData!.items[0]!;
        news.OpenMessage(message);
        client.Run(seconds: 1);
        client.Program.Press(Key.Escape);
        client.Run(seconds: 1);
        panel.ToggleExpanded();
        client.Run(seconds: 1);
        // An empty list would satisfy the next check without proving anything, so there must be
        // other unread messages left.
        Assert.NotEmpty(news.paginatedData.items);
        Assert.DoesNotContain(message.id, news.paginatedData.items.Select(static other => other!.id));
    }

    [Fact]
    public void After_midnight_yesterdays_letters_have_a_date()
    {
        client.World.With(static world =>
        {
            world.State.Settings.IsQuiet = true;
            world.Post.Send(world.State.Players.First(player => player != world.Human), world.Human.Name, "Wood", "Have you got any?", null);
        });
        client.Open(DetailWindows.Messages).SetWindowTab(0);
        client.Run(seconds: 1);
        client.Program.Find("12:00");
        // The letter shows 12:00, so thirteen hours later it is 01:00 on the next day and the
        // letter is from yesterday.
        client.Program.ShiftClock(TimeSpan.FromHours(13));
        // The window is not opened again; the list has these eleven seconds to change the time
        // into a date by itself.
        client.Run(seconds: 11);
        // Find throws when a text is not shown, which makes the exception the proof that the old
        // time has gone.
        Assert.Throws<InvalidOperationException>(() => client.Program.Find("12:00"));
        client.Program.Find("5/4");
    }

    [Fact]
    public void The_side_panel_leads_to_all_unread_messages()
    {
        client.World.With(static world =>
        {
            // Thirty letters are more than the panel loads at first. The range checked below makes
            // sure that something is left to load by scrolling.
            for (var i = 0; i < 30; i++)
                world.Post.Send(world.State.Players.First(player => player != world.Human), world.Human.Name, $"Letter {i}", "Are you there?", null);
        });
        var panel = ViewModel.GetInstanceOf<LeftMenuController>()!;
        panel.swipeablePanel!.ToggleExpanded();
        client.Run(seconds: 2);
        var news = ViewModel.GetInstanceOf<UnreadMessagesPreview>()!;
        Assert.InRange(news.paginatedData!.items.Count, 5, 25);

        // Nobody sees it, so nobody asks for it, though the panel moves.
        news.scrollRect!.Position = 0.5f;
        client.Run(seconds: 1);
        // The count is taken just before the box is folded. For 130 seconds it must not change,
        // even though a new letter arrives in that time.
        var asked = Asked();
        panel.ToggleUnreadMessagesBox();
        client.World.With(static world => world.Post.Send(world.State.Players.First(player => player != world.Human), world.Human.Name, "Last", "Are you there?", null));
        client.Run(seconds: 130);
        Assert.Equal(asked, Asked());
        panel.ToggleUnreadMessagesBox();
        client.Run(seconds: 1);
        // Unfolding the box must fetch the news at once: the letter that came meanwhile stands
        // first after a second.
        Assert.Equal("Last", news.paginatedData.items[0]!.subjectDecoded);

        // Each jump to the end asks for another part of the list; ten of them are enough for all
        // the unread letters.
        for (var i = 0; i < 10; i++)
        {
            news.scrollRect.Position = 0;
            client.Run(seconds: 1);
        }

        // The ids must match exactly, so neither a gap nor a double between the parts goes
        // unnoticed. Letters posted together can have the same time, and then the higher id comes
        // first.
        Assert.Equal(
            client.World.With(static world => world.Post.To(world.Human).Where(static letter => !letter.IsRead).OrderByDescending(static letter => letter.SentAt).ThenByDescending(static letter => letter.Id).Select(static letter => letter.Id).ToList()),
            news.paginatedData.items.Select(static message => message!.id));

        // Counts the recorded queries that mention UNREAD, so requests made by other parts of the
        // client do not disturb the comparison.
        int Asked() => client.World.ReceivedQueries("UNREAD").Count;
    }

    [Fact]
    public void Only_what_the_player_has_written_is_thrown_away_with_a_question()
    {
        var friend = client.Wait(Player.PromiseCollectionGetByFindPlayers("e")).Value[0]!;
        var composer = client.Opener.ShowNewMessagePopup(friend)!;
        client.Run(seconds: 1);
        // A recipient alone is not something the player has written, so the window closes without
        // a question.
        client.Program.Press(Key.Escape);
        client.Run(seconds: 1);
        Assert.Empty(client.Windows.OpenWindows);

        client.Opener.ShowNewMessagePopup(friend);
        // The variable still refers to the composer that has just been opened again. A single
        // space is enough to count as written, so Escape now has to ask.
        composer.message = " ";
        client.Run(seconds: 1);
        client.Program.Press(Key.Escape);
        client.Run(seconds: 1);
        Assert.Equal(DetailWindows.ConfirmDiscardMessagePopup, client.Windows.OpenWindows[^1].WindowID);
    }

    [Fact]
    public void Whoever_is_the_only_one_found_needs_no_tap_and_neither_does_the_letter()
    {
        // The count includes the player himself, so 1 means that no other name contains his,
        // whatever the capitals. Otherwise the search would find several players and Enter would
        // have no single one to take.
        var name = client.World.With(static world => world.State.Players.First(player =>
            player != world.Human && player.Name.Length > 3 && world.State.Players.Count(other => other.Name.Contains(player.Name, StringComparison.OrdinalIgnoreCase)) == 1).Name);
        var composer = (NewMessagePopupController)client.Open(DetailWindows.NewMessage);
        client.Run(seconds: 1);
        client.Program.TapText("To");
        client.Run(seconds: 0.5);
        client.Windows.GetWindow<MessageRecipientSearchPopupController>(DetailWindows.MessageRecipientSearchPopup)!.searchInput = name;
        client.Run(seconds: 1);
        client.Program.Press(Key.Enter);
        client.Run(seconds: 0.5);
        Assert.Equal(name, Assert.Single(composer.recipients).GetName());

        // He goes on writing.
        client.Program.Type("Hello");
        // Nothing was tapped after the search closed, so the focus must have gone to the subject
        // by itself.
        Assert.Equal("Hello", composer.subject);
    }

    [Fact]
    public void One_refusal_stops_no_other_message()
    {
        string[] names = [];
        client.World.With(world => names = [.. world.State.Players.Where(player => player != world.Human).Take(2).Select(static player => player.Name)]);
        var composer = (NewMessagePopupController)client.Open(DetailWindows.NewMessage);
        foreach (var name in names)
            composer.recipients.Add(new(client.Wait(Player.PromiseCollectionGetByFindPlayers(name)).Value.First(player => player!.nameDecoded == name)!));
        (composer.subject, composer.message) = ("Hello", "Shall we trade?");
        // Only the first request is refused. That is the one to names[0]; the one to names[1] must
        // go through all the same.
        client.World.Faults.AnswerWith(400, times: 1, to: "message/send");

        var sent = composer.SendMessage();
        // The promise is expected to fail. An empty handler takes the error, so that it does not
        // surface as an unhandled one.
        sent.Catch(static _ => { });
        client.Run(seconds: 2);

        // Whoever got the message is taken off the list and the refused one stays. Sending again
        // therefore reaches only the player who is still without it.
        Assert.Equal(names[0], Assert.Single(composer.recipients).GetName());
        Assert.True(composer.Node.Active);
        client.World.With(world => Assert.Contains(world.State.Letters, letter => letter.Subject == "Hello"));
    }

    /// <summary>The connection is slow, and he goes on.</summary>
    [Fact]
    public void All_get_what_was_written_to_them_and_the_next_message_stays_open()
    {
        var friends = client.Wait(Player.PromiseCollectionGetByFindPlayers("e")).Value.Take(2).ToList();
        var composer = client.Opener.ShowNewMessagePopup(friends[0])!;
        composer.recipients.Add(new(friends[1]!));
        (composer.subject, composer.message) = ("Secret", "For you alone");
        // The late answer keeps the sending under way while the composer is hidden and opened
        // again for another message.
        client.World.AnswerAfter(seconds: 1);
        var sent = composer.SendMessage();
        composer.Hide();
        client.Run(seconds: 0.2);
        client.Opener.ShowNewMessagePopup();
        // The composer must be empty although the first message is not yet delivered, or its text
        // and recipients would slip into the next one.
        Assert.Equal(("", 0), (composer.message, composer.recipients.Count));
        composer.message = "For somebody else";
        client.Wait(sent);

        // Both requests must carry the first text, although the composer was emptied and filled
        // anew before the sending ended.
        Assert.Equal(2, client.World.Received("message/send").Count(static request => request.Body.Contains("For you alone", StringComparison.Ordinal)));
        // The end of the first sending must not close a window that by now belongs to the next
        // message.
        Assert.True(composer.IsRunning);
    }

    [Fact]
    public void What_reached_only_some_while_it_was_closed_waits_for_the_others()
    {
        var friends = client.Wait(Player.PromiseCollectionGetByFindPlayers("e")).Value.Take(2).ToList();
        var composer = client.Opener.ShowNewMessagePopup(friends[0])!;
        composer.recipients.Add(new(friends[1]!));
        (composer.subject, composer.message) = ("Hello", "Shall we trade?");
        client.World.AnswerAfter(seconds: 1);
        // The refusal arrives when the composer is already hidden, so there is no open window in
        // which the rest of the message could simply stay.
        client.World.Faults.AnswerWith(400, times: 1, to: "message/send");
        composer.SendMessage().Catch(static _ => { });
        composer.Hide();
        client.Run(seconds: 5);
        // Opened without a player, the composer brings back what is unfinished: the text, with
        // only the first friend, whose request was refused. The second one has his message and
        // must not return.
        client.Opener.ShowNewMessagePopup();
        Assert.Equal((friends[0]!.id, "Shall we trade?"), (Assert.Single(composer.recipients).player!.id, composer.message));
    }

    [Fact]
    public void A_message_that_was_begun_waits_while_another_one_is_written()
    {
        var friends = client.Wait(Player.PromiseCollectionGetByFindPlayers("e")).Value.Take(2).ToList();
        var composer = client.Opener.ShowNewMessagePopup(friends[0])!;
        composer.message = "Shall we trade?";
        client.Run(seconds: 0.5);
        // Names in its preview lead to their players.
        client.Opener.OpenPlayerProfilePopup(friends[1]!.id);
        client.Run(seconds: 1);
        client.Tap("messages_write");
        // Writing from the page of another player starts an empty message to him; neither the
        // recipient nor the text of the one already begun may show through.
        Assert.Equal((friends[1]!.id, ""), (Assert.Single(composer.recipients).player!.id, composer.message));
        client.Run(seconds: 3);
        client.Windows.HideAll();

        // Without a player given, the message that was put aside comes back with its own recipient
        // and text.
        client.Opener.ShowNewMessagePopup();
        Assert.Equal((friends[0]!.id, "Shall we trade?"), (Assert.Single(composer.recipients).player!.id, composer.message));
    }

    [Fact]
    public void The_next_message_stays_open_when_the_one_before_is_deleted()
    {
        var page = (MessagePaginationTabController)client.Open(DetailWindows.Messages).SetWindowTab(0)!;
        client.Run(seconds: 1);
        page.ShowMessageFullView(page.paginatedData!.items[0]!);
        client.Run(seconds: 1);
        var window = (MessageFullViewController)client.Windows.InstantiatedWindows[DetailWindows.MessageFullView];
        // This neighbour is kept before the deletion, because it is the message opened while the
        // answer is still on its way.
        var next = window.prevMessage;
        window.ShowConfirmDeleteMessagesPopup();
        client.World.AnswerAfter(seconds: 1);
        ViewModel.GetInstanceOf<ConfirmDeleteMessagesPopupController>()!.ConfirmDeleteMessages();
        window.OpenDifferentMessage(next);
        client.Run(seconds: 4);
        // When the late answer arrives, the window must still run and show the neighbour. The
        // deleted message was at the head of the list, so the neighbour has moved up to index 0.
        Assert.Equal((true, next!.id, next.id), (window.IsRunning, window.message!.id, page.paginatedData.items[0]!.id));
    }

    [Fact]
    public void A_message_that_arrives_comes_into_the_open_list_and_moves_no_tick()
    {
        var page = (MessagePaginationTabController)client.Open(DetailWindows.Messages).SetWindowTab(0)!;
        // The tick is remembered by id and not by position: the new letter pushes this message
        // from index 1 to index 2, and the tick has to go with it.
        var ticked = page.paginatedData!.items[1]!.id;
        page.ToggleSelection(page.paginatedData.items[1]!);
        client.World.With(static world => world.Post.Send(world.State.Players.First(player => player != world.Human), world.Human.Name, "Just now", "Hello", null));
        client.RunUntil(() => page.paginatedData.items[0]!.subjectDecoded == "Just now");
        Assert.Equal(ticked, Assert.Single(page.paginatedData.items, static message => message!.selected)!.id);
    }

    [Fact]
    public void Messages_on_their_way_are_from_nobody()
    {
        client.World.With(static world =>
        {
            for (var i = 0; i < 30; i++)
                world.Post.Send(world.State.Players.First(player => player != world.Human), world.Human.Name, "Hello", "Are you there?", null);
        });
        var page = (MessagePaginationTabController)client.Open(DetailWindows.Messages).SetWindowTab(0)!;
        client.Run(seconds: 1);
        var before = page.paginatedData!.items.Count;
        // The answer takes three seconds and the check comes after half a second, so the added
        // rows are still waiting for their messages.
        client.World.AnswerAfter(seconds: 3);
        page.paginatedData.AskMore();
        client.Run(seconds: 0.5);
        // The list grows as soon as more is asked for. Without this check, the next one could pass
        // because there were no waiting rows at all.
        Assert.True(page.paginatedData.items.Count > before);
        Assert.Throws<InvalidOperationException>(() => client.Program.Find(Translate.DoTranslate("messages_playerGone")));
    }

    [Fact]
    public void All_messages_are_ticked_and_not_only_those_that_have_come()
    {
        client.World.With(static world =>
        {
            for (var i = 0; i < 130; i++)
                world.Post.Send(world.State.Players.First(player => player != world.Human), world.Human.Name, "Hello", "Are you there?", null);
        });
        var page = (MessagePaginationTabController)client.Open(DetailWindows.Messages).SetWindowTab(0)!;
        client.Run(seconds: 1);

        client.Tick("All");
        // Ticking all has to reach messages the client has not loaded yet, so it is not finished
        // with the tap itself.
        client.RunUntil(() => page.allSelected);
        // At least 130, because letters the world had before are ticked as well.
        Assert.True(page.selectedMessages >= 130);

        // One message far down the list loses its tick. After the deletion it must be the only one
        // left, which proves that the ones never scrolled to were deleted too.
        page.ToggleSelection(page.paginatedData!.items[120]!);
        page.ShowConfirmDeleteMessagesPopup();
        client.Tap("messages_confirm_deletion_button");
        client.RunUntil(() => page.paginatedData.items.Count == 1);
    }

    [Fact]
    public void Only_ticked_messages_are_archived()
    {
        var page = (MessagePaginationTabController)client.Open(DetailWindows.Messages).SetWindowTab(0)!;
        var before = page.paginatedData!.items.Select(static message => message!.id).ToList();
        page.ToggleSelection(page.paginatedData.items[0]!);

        client.Wait(page.ArchiveSelected());
        client.Run(seconds: 1);

        // The first message leaves and the others move up in the same order. Take cuts off
        // whatever further message may have filled the free place at the end.
        Assert.Equal(before.Skip(1), page.paginatedData.items.Select(static message => message!.id).Take(before.Count - 1));
        Assert.Equal(0, page.selectedMessages);
    }
}
