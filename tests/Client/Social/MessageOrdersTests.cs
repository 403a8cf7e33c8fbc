/*
 * Gives orders about messages by taps and keys in a headless client and then reads the outcome
 * from the simulated world. The tests start with the letters Wood, Clay and Iron, all from the
 * same other player to the human one. Many of them call Open to put the letters on one page, give
 * the order, and compare the string from Letters; those that write something look at the result of
 * SentLetter instead. Client.Run lets simulated time pass so that windows and answers can arrive
 * before the next step.
 */
using DODezade.UIComponents.Windows;
using Velmora.LocalWorld.Simulation.Mail;

namespace Velmora.Tests.Client.Social;

/// <summary>Each order about messages that have come, as a player gives it with a finger.</summary>
public sealed class MessageOrdersTests : IDisposable
{
    /// <summary>
    /// These are the tab numbers for SetWindowTab. Open also compares its page with Archive to
    /// decide whether the letters are marked as archived.
    /// </summary>
    private const int Inbox = 0;
    private const int Sent = 1;
    private const int Archive = 2;

    /// <summary>
    /// The test framework builds a new instance for each test, so no order carries over to the next
    /// one. Older letters are cleared because the expected strings name every letter that is left.
    /// Posting order also sets the order of the ids by which Letters sorts.
    /// </summary>
    private readonly HeadlessClient client = new(static world =>
    {
        world.State.Letters.Clear();
        foreach (var subject in (string[])["Wood", "Clay", "Iron"])
            world.Post.Send(world.State.Players.First(player => player != world.Human), world.Human.Name, subject, "Have you got any?", null);
    });

    public void Dispose() => client.Dispose();

    /// <summary>
    /// The last value lists what is left, in order of posting. Deleting Wood and Iron leaves
    /// "Clay"; on the archive page all three start as kept, so recovering Wood and Iron gives
    /// "Wood, Clay kept, Iron".
    /// </summary>
    [Theory]
    [InlineData(Inbox, "messages_markRead", "Wood read, Clay, Iron read")]
    [InlineData(Inbox, "messages_archive", "Wood kept, Clay, Iron kept")]
    [InlineData(Inbox, "messages_confirm_deletion_button", "Clay")]
    [InlineData(Archive, "messages_recover", "Wood, Clay kept, Iron")]
    [InlineData(Archive, "messages_confirm_deletion_button", "Clay kept")]
    public void Two_of_three_are_ticked(int page, string button, string after)
    {
        Open(page);
        client.Tick("Wood");
        client.Tick("Iron");
        client.Tap(button);
        // Deletion asks first, and nothing is deleted until the popup is agreed to. Orders that
        // open no such popup must skip this, or the agreement would go to whatever window is on
        // top.
        if (client.Windows.OpenWindows[^1].WindowID == DetailWindows.ConfirmDeleteMessagesPopup)
            client.Agree();
        Assert.Equal(after, Letters());
    }

    /// <summary>
    /// The values after the question fill the params array, so the second row ticks two letters and
    /// expects the plural with its number.
    /// </summary>
    [Theory]
    [InlineData("Delete this message?", "Clay")]
    [InlineData("Delete 2 messages?", "Clay", "Iron")]
    public void Whoever_deletes_reads_how_many(string question, params string[] subjects)
    {
        Open(Inbox);
        foreach (var subject in subjects)
            client.Tick(subject);
        client.Tap("messages_confirm_deletion_button");
        // Find throws when the text is not on the screen, so this call is the assertion.
        client.Program.Find(question);
    }

    [Fact]
    public void Without_the_gold_club_ticked_ones_stay_and_the_player_reads_why()
    {
        // The membership is taken away before the window opens. Clay stays without "kept" in the
        // last check, which shows that the refused order changed nothing in the world.
        client.World.With(static world => world.Human.GoldClub = false);
        Open(Inbox);
        client.Tick("Clay");
        client.Tap("messages_archive");
        client.Program.Find("Only the gold club has an archive.");
        Assert.Equal("Wood, Clay, Iron", Letters());
    }

    /// <summary>
    /// Opening Clay from the inbox marks it as read, hence "Clay read kept" after archiving, while
    /// marking it unread brings back the plain "Clay". From the archive it comes back without
    /// "read".
    /// </summary>
    [Theory]
    [InlineData(Inbox, "reports_more", "messages_markUnread", "Wood, Clay, Iron")]
    [InlineData(Inbox, "messages_archive", null, "Wood, Clay read kept, Iron")]
    [InlineData(Inbox, "messages_confirm_deletion_button", "messages_confirm_deletion_button", "Wood, Iron")]
    [InlineData(Archive, "messages_recover", null, "Wood kept, Clay, Iron kept")]
    [InlineData(Archive, "messages_confirm_deletion_button", "messages_confirm_deletion_button", "Wood kept, Iron kept")]
    public void The_second_of_three_is_open(int page, string button, string? next, string after)
    {
        Open(page);
        client.Program.TapText("Clay");
        client.Run(seconds: 1);
        client.Tap(button);
        // Some orders take a second tap: marking as unread lies in the menu behind reports_more,
        // and deletion is confirmed by a button with the same key as the one that asked for it.
        // Null means that the first tap was enough.
        if (next is not null)
            client.Tap(next);
        Assert.Equal(after, Letters());
    }

    [Fact]
    public void The_second_of_three_is_opened_by_keys()
    {
        Open(Inbox);
        // Three steps down and one up use both directions and must end on the second row. That is
        // Clay whether the newest or the oldest letter stands first.
        client.Program.Press(Key.Down);
        client.Program.Press(Key.Down);
        client.Program.Press(Key.Down);
        client.Program.Press(Key.Up);
        client.Program.Press(Key.Enter);
        client.Run(seconds: 1);
        Assert.Equal("Clay", ((DODezade.UIComponents.Windows.Messages.MessageFullViewController)client.Windows.OpenWindows[^1]).message!.subject);
    }

    [Fact]
    public void One_is_reported_and_its_writer_ignored()
    {
        Open(Inbox);
        client.Program.TapText("Clay");
        client.Run(seconds: 1);
        client.Tap("reports_more");
        client.Tap("message_report");
        client.Tap("message_report_gold");
        client.Tick(Translate.DoTranslate("reportPlayer_alsoBlock"));
        client.Tap("reportPlayer_send");
        client.World.With(static world =>
        {
            // Sorted by id, the letters are Wood, Clay and Iron, so the reason must stand at the
            // second one alone. Letters[0] need not be Clay to name the ignored writer, because
            // all three have the same sender.
            Assert.Equal([null, "gold", null], world.State.Letters.OrderBy(static letter => letter.Id).Select(static letter => letter.SpamReason));
            Assert.Equal([world.State.Letters[0].SenderId], world.Human.Profile.Ignored);
        });
    }

    [Fact]
    public void Its_writer_is_ignored_until_the_player_changes_his_mind()
    {
        Open(Inbox);
        client.Program.TapText("Clay");
        client.Run(seconds: 1);
        client.Tap("reports_more");
        client.Tap("messages_ignore");
        client.World.With(static world => Assert.Equal([world.Post.To(world.Human).First().SenderId], world.Human.Profile.Ignored));
        // The menu is not opened again in between, so the opposite order must be within reach as
        // soon as the first one is done.
        client.Tap("messages_unignore");
        client.World.With(static world => Assert.Empty(world.Human.Profile.Ignored));
    }

    [Fact]
    public void One_is_sent_as_it_was_written()
    {
        var friend = client.World.With(static world => world.State.Players[3].Id);
        client.Opener.OpenPlayerProfilePopup(friend);
        client.Run(seconds: 1);
        client.Tap("messages_write");
        client.Write(0, "Friday");
        client.Write(1, "We come at dawn.");
        // The topic list is opened by its placeholder. Two steps down reach the entry that the
        // world stores as "attacks", so a change in the order of the topics changes the value
        // expected below.
        client.Program.TapText(Translate.DoTranslate("messages_messageTopic_noTopic"));
        client.Program.Press(Key.Down);
        client.Program.Press(Key.Down);
        client.Program.Press(Key.Enter);
        client.Agree();
        var sent = SentLetter();
        Assert.Equal((friend, "Friday", "We come at dawn.", "attacks"), (sent.RecipientId, sent.Subject, sent.Text, sent.Topic));
    }

    /// <summary>He has looked at the others before, and the answer takes its time.</summary>
    [Fact]
    public void What_was_written_from_the_list_of_sent_ones_stands_there_at_once()
    {
        var friend = client.World.With(static world => world.State.Players.Last(player => player != world.Human && player.Name.Length > 3).Name);
        Open(Inbox);
        // Looking at the sent page first leaves a list in the client that does not know the new
        // letter. It must be brought up to date after sending, not merely loaded for the first
        // time.
        client.Windows.OpenWindows[^1].SetWindowTab(Sent);
        client.Run(seconds: 1);
        client.Tap("messages_write");
        client.Search(friend);
        client.Write(0, "Friday");
        client.Write(1, "We come at dawn.");
        client.World.AnswerAfter(seconds: 1);
        client.Agree();
        // With each answer a second late, four seconds leave room for the sending and for a reload
        // of the list after it.
        client.Run(seconds: 4);
        Assert.Equal(DetailWindows.Messages, client.Windows.OpenWindows[^1].WindowID);
        client.Reads("Friday");
    }

    [Fact]
    public void An_answer_goes_to_whoever_wrote()
    {
        Open(Inbox);
        client.Program.TapText("Clay");
        client.Run(seconds: 1);
        client.Tap("messages_answer");
        client.Write(1, "Plenty");
        client.Agree();
        var sent = SentLetter();
        // Only field 1, the text, was written. The recipient and the subject "RE: Clay" must
        // therefore have been filled in from the letter that was answered.
        Assert.Equal((client.World.With(static world => world.Post.To(world.Human).First().SenderId), "RE: Clay", "Plenty"), (sent.RecipientId, sent.Subject, sent.Text));
    }

    [Fact]
    public void All_members_of_the_alliance_are_written_to_at_once()
    {
        client.Open(DetailWindows.AllianceInfo).SetWindowTab(1);
        client.Run(seconds: 1);
        client.Tap("alliance_writeToAll");
        client.Write(0, "Friday");
        client.Write(1, "We come at dawn.");
        client.Agree();
        // SentLetter fails on more than one letter, so writing to all members must leave a single
        // letter of the alliance kind and not one for each member.
        Assert.Equal(LetterKind.Alliance, SentLetter().Kind);
    }

    [Fact]
    public void What_was_begun_to_one_player_does_not_go_to_the_whole_alliance()
    {
        var begun = client.Opener.ShowNewMessagePopup(Player.Get(client.World.With(static world => world.State.Players[3].Id)))!;
        begun.message = "Nobody else must know.";
        client.Run(seconds: 1);
        client.Windows.HideAll();
        client.Open(DetailWindows.AllianceInfo).SetWindowTab(1);
        client.Run(seconds: 1);
        client.Tap("alliance_writeToAll");
        var toAll = (DODezade.UIComponents.Windows.Messages.NewMessagePopupController)client.Windows.OpenWindows[^1];
        // Both halves matter: the text begun for one player must be gone, and the only recipient
        // must be the alliance marker. Were the old text still there, the next tap on send would
        // show private words to every member.
        Assert.Equal(("", "[ally]"), (toAll.message, Assert.Single(toAll.recipients).specialRecipient));
        // Nothing is written yet, so nothing can be lost.
        toAll.Leave();
        client.Run(seconds: 1);
        Assert.Equal(DetailWindows.AllianceInfo, client.Windows.OpenWindows[^1].WindowID);
    }

    /// <summary>
    /// The letters from the setup come from another player and are not counted. Single also catches
    /// an order that sent nothing or sent twice.
    /// </summary>
    private Letter SentLetter() => client.World.With(static world => Assert.Single(world.Post.From(world.Human)));

    private void Open(int page)
    {
        // The flag is set or cleared on all letters, so that the chosen page holds all three. This
        // comes before the window opens, so that its first load already sees it.
        client.World.With(world => world.State.Letters.ForEach(letter => letter.IsArchived = page == Archive));
        client.Open(DetailWindows.Messages).SetWindowTab(page);
        client.Run(seconds: 1);
    }

    /// <summary>
    /// Sorting by id keeps the order of posting, however the client sorts its list. A letter that
    /// is read and archived gives "Clay read kept", an untouched one just "Clay", and a deleted one
    /// is missing.
    /// </summary>
    private string Letters() => client.World.With(static world => string.Join(", ", world.Post.To(world.Human).OrderBy(static letter => letter.Id)
        .Select(static letter => $"{letter.Subject}{(letter.IsRead ? " read" : "")}{(letter.IsArchived ? " kept" : "")}")));
}
