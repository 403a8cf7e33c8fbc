/*
 * Plays through writing and reading letters in a headless client, and checks the page, the letters
 * in the world and the requests it received. SomebodyElse picks other players whose names can be
 * found on the screen without confusion, and most steps are then taps, typed text and running
 * time. Letters are opened by tapping their subject, so the tests depend on what the world's post
 * holds. Each test gets its own client, which is disposed at its end.
 */
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.Messages;

namespace Velmora.Tests.Client.Social;

/// <summary>Whom a letter is for, and from whom: as the player reads it.</summary>
public sealed class LetterTests : IDisposable
{
    /// <summary>
    /// The title of the template and the subject it fills in are the same text, so it serves both
    /// for tapping and for checking.
    /// </summary>
    private const string Prepared = "I need shields";

    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Whoever_writes_a_message_first_types_to_whom()
    {
        var friend = SomebodyElse();
        client.Open(DetailWindows.Messages);
        client.Tap("messages_write");
        client.Program.Type(friend.Name);
        client.Run(seconds: 2);
        // Enter accepts the name and moves on to the subject, and the next one moves on to the
        // text. The words are typed without tapping a field, so this order matters.
        client.Program.Press(Key.Enter);
        client.Run(seconds: 1);
        client.Program.Type("Harvest");
        client.Program.Press(Key.Enter);
        client.Program.Type("Twelve carts");
        client.Run(seconds: 0.5);
        client.Tap("messages_sendAll");
        // Single also makes sure that exactly one letter was sent.
        Assert.Equal((friend.Id, "Harvest", "Twelve carts"), client.World.With(static world => world.Post.From(world.Human).Select(static letter => (letter.RecipientId, letter.Subject, letter.Text)).Single()));

        client.Open(DetailWindows.Messages).SetWindowTab(1);
        client.Run(seconds: 1);
        client.Program.TapText("Harvest");
        client.Run(seconds: 1);
        client.Program.Find(friend.Name);
        client.Program.Find("To");
    }

    /// <summary>It was prepared for the whole alliance.</summary>
    [Fact]
    public void A_prepared_message_sends_no_private_letter_to_everybody_and_asks_before_written_words_go()
    {
        var friend = SomebodyElse();
        client.Opener.OpenPlayerProfilePopup(friend.Id);
        client.Run(seconds: 1);
        client.Tap("messages_write");
        // The window opened last stands at the end of the list. It is kept so that it can be seen
        // later whether the same letter is still on top.
        var letter = (NewMessagePopupController)client.Windows.OpenWindows[^1];
        client.Write(1, "Between you and me");
        // His own words are already there, so the template has to ask first. Leaving the question
        // must change neither subject nor text.
        Take();
        client.Tap("messages_exitPreview");
        Assert.Equal(("", "Between you and me"), (letter.subject, letter.message));

        Take();
        client.Tap("messages_replace");
        // Replacing changes the words only: the letter goes on being for the one friend, not for
        // the alliance the template was made for.
        Assert.Equal((Prepared, friend.Id), (letter.subject, Assert.Single(letter.recipients).player!.id));
        // These aren't his own words.
        Take();
        Assert.Same(letter, client.Windows.OpenWindows[^1]);

        // Tapping the name takes the friend out. Only with nobody chosen may the template bring
        // its own recipient.
        client.Program.TapText(friend.Name);
        Take();
        Assert.Equal("[ally]", Assert.Single(letter.recipients).specialRecipient);

        void Take()
        {
            client.Tap("messages_template_title");
            client.Tap(Prepared);
        }
    }

    [Fact]
    public void A_letter_that_is_found_again_says_whom_it_is_for()
    {
        var (known, unknown) = (SomebodyElse(), SomebodyElse(20));
        // The text is set but never sent, and closing all windows is what leaves it behind as an
        // unsent letter.
        client.Opener.ShowNewMessagePopup(Player.Get(known.Id))!.message = "Shall we trade?";
        client.Run(seconds: 1);
        client.Windows.HideAll();
        // At the next start nothing but his number is known.
        var kept = Assert.Single(Preferences.Protected.Keys, static key => key.StartsWith("unsentLetter/", StringComparison.Ordinal));
        // The stored number is exchanged for that of another player, so the page must find the
        // name by the number; the name of the first player would be wrong.
        Preferences.Protected.SetText(kept, Preferences.Protected.GetText(kept).Replace($"[{known.Id}]", $"[{unknown.Id}]", StringComparison.Ordinal));
        client.Open(DetailWindows.Messages);
        client.Tap("messages_write");
        Assert.Equal(unknown.Name, Assert.Single(client.Shown<Screens.Kit.Chip>()).Text);
    }

    [Fact]
    public void A_late_answer_closes_no_letter_that_is_read_again()
    {
        client.Open(DetailWindows.Messages);
        Read();
        client.Tap("reports_more");
        // The answer to marking comes after three seconds. By then the letter has been closed and
        // opened again, and the eight seconds below outlast the answer.
        client.World.AnswerAfter(seconds: 3);
        client.Tap("messages_markUnread");
        client.Program.Press(Key.Escape);
        client.Run(seconds: 0.5);
        Read();
        client.Run(seconds: 8);
        Assert.IsType<MessageFullViewController>(client.Windows.OpenWindows[^1]);

        void Read()
        {
            client.Program.TapText(client.World.With(static world => world.Post.To(world.Human).First().Subject));
            client.Run(seconds: 1);
        }
    }

    /// <summary>Only what those send who run the game bears their seal.</summary>
    [Fact]
    public void A_player_who_calls_himself_support_has_no_seal()
    {
        client.World.With(static world =>
        {
            world.State.Letters.RemoveAll(static letter => letter.SenderId > 0);
            // Only one letter without a player as sender is left, so the list holds just that one
            // and the liar's. The call throws if there was none to keep.
            world.State.Letters.RemoveRange(1, world.State.Letters.Count - 1);
            var liar = world.State.Players.First(player => player != world.Human);
            liar.Name = Translate.DoTranslate("nachrichten.support");
            world.Post.Send(liar, world.Human.Name, "Your password", "Send it to me.", null);
        });
        client.Open(DetailWindows.Messages);
        Assert.Single(client.Shown<Screens.Kit.Seal>(), static seal => seal.Symbol == "wax-seal");
        client.Program.TapText("Your password");
        client.Run(seconds: 1);
        // Find throws when the text is not on the screen, which here is the wanted result.
        Assert.Throws<InvalidOperationException>(() => client.Program.Find(Translate.DoTranslate("messages_official")));
        // The key turns to the other letter, the genuine one, to show that the mark is there when
        // it should be.
        client.Program.Press(Key.Right);
        client.Run(seconds: 1);
        client.Program.Find(Translate.DoTranslate("messages_official"));
    }

    [Fact]
    public void A_sitter_reads_no_letters_without_the_right()
    {
        client.LookAfter("deleteReportsMessages");
        client.Open(DetailWindows.Messages);
        client.Program.TapText(client.World.With(static world => world.Post.To(world.Human).First().Subject));
        client.Run(seconds: 1);
        // The list is still the topmost window, so no letter was opened, and no request to mark
        // one as read went out either.
        Assert.Equal(DetailWindows.Messages, client.Windows.OpenWindows[^1].WindowID);
        Assert.Empty(client.World.Received("message/mark"));
    }

    /// <summary>
    /// Names of up to four letters and names contained in another player's name, whatever the case,
    /// are left out, since a search or a tap on the text could hit somebody else. The number counts
    /// from 0 among those left, and ElementAt throws if there are too few.
    /// </summary>
    private (int Id, string Name) SomebodyElse(int which = 0) => client.World.With(world => world.State.Players
        .Where(player => player != world.Human && player.Name.Length > 4 && !world.State.Players.Exists(other => other != player && other.Name.Contains(player.Name, StringComparison.OrdinalIgnoreCase)))
        .Select(static player => (player.Id, player.Name)).ElementAt(which));
}
