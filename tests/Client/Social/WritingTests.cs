/*
 * Drives the windows in which a player writes (message composer, message templates, descriptions,
 * notes, player reports) through a headless client with a world behind it. A test opens a window,
 * sets its fields or types through client.Program, lets time pass with Run or Wait, and then
 * compares what the window holds with what the world received. Faults.AnswerWith and AnswerAfter
 * make the world refuse or delay an answer, so that a test can act in between. Several tests go on
 * using a controller after its window was hidden and opened again, so they rely on getting the
 * same object back.
 */
using System.IO;
using DODezade.UIComponents.Popups.Search;
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.Messages;
using DODezade.UIComponents.Windows.Reports;
using Velmora.LocalWorld.Simulation.Alliances;
using Velmora.Screens.Map;

namespace Velmora.Tests.Client.Social;

/// <summary>What helps a player to write: prepared messages, and what can be put into a text.</summary>
public sealed class WritingTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each fact and each row of a theory, so no test
    /// sees the client of another.
    /// </summary>
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_message_is_kept_changed_used_again_and_deleted()
    {
        var composer = (NewMessagePopupController)client.Open(DetailWindows.NewMessage);
        composer.subject = "Market day";
        composer.ShowTemplatesPopup();
        var list = Window<MessageTemplatesPopupController>(DetailWindows.MessageTemplatesPopup);
        // With a subject but no text the promise still settles, yet no request may go out. That is
        // why the received list is empty here.
        client.Wait(list.CreateNewTemplate());
        Assert.Empty(client.World.Received("message-templates"));

        list.Hide();
        (composer.message, composer.messageTopic) = ("I have clay & iron.", MessageTopic.GENERAL_INFORMATION);
        // The recipient is no part of a template. It is added to show further down that choosing a
        // template leaves the recipients alone.
        composer.recipients.Add(new("[def]"));
        composer.ShowTemplatesPopup();
        client.Wait(list.CreateNewTemplate());
        client.Run(seconds: 1);
        // A new template is found at the end of the list, and the edited one is looked up there
        // again after saving.
        var kept = list.templates!.Last();

        list.EditTemplate(kept);
        var editor = Window<MessageTemplatesEditPopupController>(DetailWindows.MessageTemplateEditPopup);
        Assert.Equal("I have clay & iron.", editor.message);
        editor.message = "I have wood.";
        client.Wait(editor.Save());
        client.Run(seconds: 1);
        Assert.False(editor.Node.Active);

        // The composer still holds the first text here, so the comparison below shows that the
        // edited template has replaced it.
        list.SelectTemplate(list.templates!.Last());
        client.Run(seconds: 1);
        client.Agree();
        // The topic was GENERAL_INFORMATION when the template was made and must be null once it is
        // applied; the subject comes back unchanged because only the text was edited.
        Assert.Equal(("Market day", "I have wood.", null), (composer.subject, composer.message, composer.messageTopic));
        Assert.Equal("[def]", Assert.Single(composer.recipients).GetName());

        composer.ShowTemplatesPopup();
        list.EditTemplate(list.templates!.Last());
        editor.ShowDeleteTemplatePopup();
        var question = Window<ConfirmDeleteTemplatePopupController>(DetailWindows.ConfirmDeleteTemplatePopup);
        // Only the first request to delete is refused, so the second Delete below succeeds without
        // the fault being taken back.
        client.World.Faults.AnswerWith(503, times: 1, to: "message-templates/bulk-delete");
        var refused = question.Delete();
        // The rejection is expected, so it is taken here; the windows are what the test looks at.
        refused.Catch(static _ => { });
        client.Run(seconds: 1);
        // After a refusal both windows must stay, so that the player can try again from the same
        // question.
        Assert.True(question.Node.Active && editor.Node.Active);

        client.Wait(question.Delete());
        client.Run(seconds: 1);
        Assert.False(question.Node.Active || editor.Node.Active);
        Assert.DoesNotContain(list.templates!, static template => template.subjectDecoded == "Market day");

        // Nobody said which one this time.
        client.Opener.ShowPopup(DetailWindows.ConfirmDeleteTemplatePopup);
        // The requests to delete from above would otherwise still be found by the last check.
        // Without a template, Delete has to settle without an error and close its window, but send
        // nothing.
        client.World.ForgetReceived();
        Assert.Null(client.Wait(question.Delete()).Error);
        client.Run(seconds: 1);
        Assert.False(question.Node.Active);
        Assert.Empty(client.World.Received("message-templates/bulk-delete"));
    }

    /// <summary>By keys alone; with Control, Enter sends what has several lines.</summary>
    [Fact]
    public void Enter_leads_from_the_subject_to_the_text_and_then_sends()
    {
        var reader = client.Wait(Player.PromiseGet(client.World.With(static world => world.State.Players[3].Id))).Value!;
        var composer = client.Opener.ShowNewMessagePopup(reader)!;
        client.Run(seconds: 1);
        // Nothing was tapped or focused before this: with the reader already given, the window
        // itself must put the caret into the subject.
        client.Program.Type("Harvest");
        client.Program.Press(Key.Enter);
        client.Program.Type("Twelve carts");
        client.Run(seconds: 0.5);
        Assert.Equal(("Harvest", "Twelve carts"), (composer.subject, composer.message));
        client.Program.Press(Key.Enter, Modifiers.Control);
        client.Run(seconds: 1);
        // Looks into the state of the world and not only at the requests, so the letter must
        // really have been delivered with its text.
        Assert.True(client.World.With(static world => world.State.Letters.Exists(static letter => letter.Text == "Twelve carts")));
    }

    [Fact]
    public void Prepared_messages_are_listed_as_they_will_be_read()
    {
        var composer = (NewMessagePopupController)client.Open(DetailWindows.NewMessage);
        (composer.subject, composer.message) = ("Market day", "I have [b]clay[/b].");
        composer.ShowTemplatesPopup();
        client.Wait(Window<MessageTemplatesPopupController>(DetailWindows.MessageTemplatesPopup).CreateNewTemplate());
        client.Run(seconds: 1);
        // Find throws when the text is not on the screen, so it needs no assertion. The typed
        // [b]clay[/b] has to appear as <b>clay</b>, not with its square brackets.
        client.Program.Find("I have <b>clay</b>.");
    }

    [Fact]
    public void Only_groups_that_somebody_belongs_to_are_offered()
    {
        // The human becomes the only Defender and everybody else an Attacker. A group of defenders
        // would then hold nobody but the writer himself, and must not be offered.
        client.World.With(static world =>
        {
            var alliance = world.AllianceOf(world.Human)!;
            foreach (var member in alliance.Members)
                member.Role = member.PlayerId == world.Human.Id ? MemberRole.Defender : MemberRole.Attacker;
        });
        ((NewMessagePopupController)client.Open(DetailWindows.NewMessage)).SearchForRecipient();
        client.Run(seconds: 1);
        client.Program.Find("Everybody in your alliance");
        client.Program.Find("Attackers of your alliance");
        Assert.Throws<InvalidOperationException>(() => client.Program.Find("Defenders of your alliance"));
    }

    [Theory]
    [InlineData(DetailWindows.PlayerEditDescriptionPopup)]
    [InlineData(DetailWindows.PlayerDetailsEditNotePopup)]
    [InlineData(DetailWindows.AllianceDescriptionEdit)]
    [InlineData(DetailWindows.AllianceNameEdit)]
    [InlineData(DetailWindows.AllianceGeneralInfoEdit)]
    [InlineData(DetailWindows.MessageTemplateEditPopup)]
    [InlineData(DetailWindows.PlayerEditProfilePopup)]
    [InlineData(DetailWindows.ReportPlayer)]
    public void A_late_answer_leaves_open_what_is_written_since(DetailWindows id)
    {
        var popup = client.Open(id);
        Write("Once");
        (popup as ReportPlayerPopupController)?.chosenReason = 1;
        // The delay is set after the window has opened and taken back before it opens again, so it
        // is the saving that waits.
        client.World.AnswerAfter(seconds: 2);
        // The windows have different buttons for saving, so the first one of kind Main or Red is
        // tapped at its centre.
        client.Program.Tap(popup.Node.GetInChildren<Screens.Kit.Button>().First(static button => button.Kind is Screens.Kit.ButtonKind.Main or Screens.Kit.ButtonKind.Red).Box.WorldRect.Center);
        // Hidden while the answer is still on its way: from here on it belongs to a window the
        // player has left.
        popup.Hide();
        client.World.AnswerAfter(seconds: 0);

        popup = client.Open(id);
        Write("Twice");
        // Four seconds outlast the delay of two, so the late answer has come by now. It may
        // neither close the window nor put another text into the field.
        client.Run(seconds: 4);
        Assert.Equal((true, "Twice"), (popup.IsRunning, Field().Text));

        // Looked up anew on each call, because popup is assigned again halfway and the fields of
        // the first opening need not be those of the second. Fields that cannot be written in are
        // passed over.
        Screens.Kit.Input Field() => popup.Node.GetInChildren<Screens.Kit.Input>().First(static field => field.Interactable);

        void Write(string text)
        {
            // Everything is selected before typing, so the text replaces what stands in the field:
            // "Twice" and not "OnceTwice".
            Focus.Set(Field().Field.Node);
            Field().Field.SelectAll();
            client.Program.Type(text);
        }
    }

    [Fact]
    public void A_prepared_message_that_is_deleted_late_leaves_the_next_one_open()
    {
        var editor = (MessageTemplatesEditPopupController)client.Open(DetailWindows.MessageTemplateEditPopup);
        editor.ShowDeleteTemplatePopup();
        client.Run(seconds: 0.5);
        client.World.AnswerAfter(seconds: 2);
        var question = Window<ConfirmDeleteTemplatePopupController>(DetailWindows.ConfirmDeleteTemplatePopup);
        // Started without waiting. The question and the editor are both hidden before the answer
        // comes, and the editor is then opened for another text.
        question.Delete().Done();
        question.Hide();
        editor.Hide();
        client.World.AnswerAfter(seconds: 0);
        client.Open(DetailWindows.MessageTemplateEditPopup);
        editor.message = "The next one";
        // Runs past the delay of two seconds, so that the late answer meets the newly opened
        // editor.
        client.Run(seconds: 4);
        Assert.Single(client.World.Received("message-templates"));
        Assert.Equal((true, "The next one"), (editor.IsRunning, editor.message));
    }

    [Theory]
    [InlineData(DetailWindows.NewMessage)]
    [InlineData(DetailWindows.MessageTemplateEditPopup)]
    [InlineData(DetailWindows.PlayerEditDescriptionPopup)]
    [InlineData(DetailWindows.PlayerDetailsEditNotePopup)]
    [InlineData(DetailWindows.AllianceDescriptionEdit)]
    [InlineData(DetailWindows.AllianceGeneralInfoEdit)]
    [InlineData(DetailWindows.AllianceEditMemberPopup)]
    [InlineData(DetailWindows.ReportPlayer)]
    public void Neither_the_window_nor_the_program_closes_over_an_unsaved_text_without_a_question(DetailWindows id)
    {
        var window = client.Open(id);
        // Nothing has been written yet, so the window must close at once and without a question.
        window.Leave();
        Assert.False(window.IsRunning);
        client.Run(seconds: 1);

        window = client.Open(id);
        // Some windows have several fields; the last one with several lines is the one written in.
        Focus.Set(window.Node.GetInChildren<TextField>().Last(static field => field.IsMultiline).Node);
        client.Program.Type("Not yet");
        client.Program.Press(Key.Escape);
        client.Run(seconds: 1);
        Assert.True(window.HasUnsaved);
        // Escape has only raised the question. The composer words the answer for staying
        // differently from the other windows.
        client.Program.TapText(id == DetailWindows.NewMessage ? "Back to writing" : "Keep editing");
        client.Run(seconds: 1);

        // The text is still unsaved, so closing the program must ask as well, and it quits only
        // after "Throw away".
        Device.Close();
        Assert.False(Device.IsQuitting);
        client.Run(seconds: 1);
        client.Program.TapText("Throw away");
        Assert.True(Device.IsQuitting);
    }

    [Fact]
    public void Whoever_closes_the_program_again_instead_of_answering_means_it()
    {
        ((NewMessagePopupController)client.Open(DetailWindows.NewMessage)).message = "Not yet";
        Device.Close();
        // A double click is one wish.
        Device.Close();
        // Time has to pass here. The two calls before count as one and leave the program running,
        // while a call two seconds later counts as the answer and ends it.
        client.Run(seconds: 2);
        Assert.False(Device.IsQuitting);
        Device.Close();
        Assert.True(Device.IsQuitting);
    }

    [Fact]
    public void A_letter_is_there_again_after_a_look_at_the_map()
    {
        client.Opener.ShowNewMessagePopup()!.message = "Shall we";
        var cell = client.Wait(MapCell.PromiseGet(new Coordinate { x = 0, y = 0 })).Value;
        // CenterMap closes all windows by itself; the test never hides the composer, so the letter
        // must be kept on this way out too.
        client.Opener.ShowMapCell(cell)!.CenterMap();
        Assert.Empty(client.Windows.OpenWindows);
        Assert.Equal("Shall we", client.Opener.ShowNewMessagePopup()!.message);
    }

    /// <summary>By a link in his letter he may have gone to the map before the answer came.</summary>
    [Fact]
    public void A_letter_that_is_on_its_way_is_not_begun_again()
    {
        var composer = client.Opener.ShowNewMessagePopup(Player.Get(client.World.With(static world => world.State.Players[1].Id)))!;
        (composer.subject, composer.message) = ("Market day", "Shall we");
        client.Run(seconds: 1);
        // Long enough for the player to leave and come back while the letter is still being sent.
        client.World.AnswerAfter(seconds: 3);
        client.Program.TapText("Send");
        client.Windows.HideAll();
        // Checked twice: now, while the answer is outstanding, and again after five seconds, when
        // it has come. Neither time may the sent text return as an unsent letter.
        Assert.Equal("", client.Opener.ShowNewMessagePopup()!.message);
        client.Windows.HideAll();
        client.Run(seconds: 5);
        Assert.Equal("", client.Opener.ShowNewMessagePopup()!.message);
        Assert.Single(client.World.Received("message/send"));
    }

    [Fact]
    public void A_letter_that_an_earlier_version_has_kept_is_taken_up()
    {
        var composer = client.Opener.ShowNewMessagePopup()!;
        composer.message = "Who has clay?";
        composer.Hide();
        // Hiding the composer has kept the letter under a key of its own that begins with
        // unsentLetter.
        var key = Assert.Single(Preferences.Protected.Keys, static key => key.StartsWith("unsentLetter", StringComparison.Ordinal));
        // Puts the same letter into the other form, a list under the single key unsentLetters:
        // {...} becomes [{"Id":"1",...}]. The text must be read before its own key is deleted in
        // the next step.
        Preferences.Protected.SetText("unsentLetters", $"[{Preferences.Protected.GetText(key).Replace("{", "{\"Id\":\"1\",", StringComparison.Ordinal)}]");
        Preferences.Protected.Delete(key);

        Assert.Equal("Who has clay?", client.Opener.ShowNewMessagePopup()!.message);
        // Once taken up, the list must be gone, or the same letter could be taken up again.
        Assert.False(Preferences.Protected.Has("unsentLetters"));
    }

    [Fact]
    public void Two_programs_keep_each_others_letters_and_none_takes_what_the_other_writes()
    {
        const string theirs = "unsentLetter/0";
        var folder = Directory.CreateTempSubdirectory("velmora").FullName;
        // The folder is opened twice to play two programs: other keeps the first opening, while
        // the client works with the second.
        Preferences.Open(folder);
        var other = Preferences.Protected;
        Preferences.Open(folder);

        var composer = client.Opener.ShowNewMessagePopup()!;
        composer.message = "Mine";
        // Gives the client time to write the letter out before the other side reads the folder
        // again.
        client.Run(seconds: 3);
        other.ReadAgain();
        var mine = Assert.Single(other.Keys);
        // The composer is open and holds its letter, so the other side gets no claim on it.
        Assert.Null(other.Claim(mine));
        // Made from the client's own letter with only the text changed, so that it has a form the
        // composer can read.
        other.SetText(theirs, other.GetText(mine).Replace("Mine", "Theirs", StringComparison.Ordinal));
        other.Save();

        // While this claim is held, the composer may offer its own letter or an empty one, but not
        // "Theirs". Emptying "Mine" in between leaves theirs as the only letter there is.
        using (other.Claim(theirs))
        {
            composer.Hide();
            Assert.Equal("Mine", client.Opener.ShowNewMessagePopup()!.message);
            composer.message = "";
            composer.Hide();
            Assert.Equal("", client.Opener.ShowNewMessagePopup()!.message);
            composer.Hide();
        }

        // The claim has ended with the block, so the letter left behind is free to be taken up.
        Assert.Equal("Theirs", client.Opener.ShowNewMessagePopup()!.message);
        // Preferences are static, so they are turned away from the folder before it is deleted.
        Preferences.Open(null);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void What_is_missing_is_said_before_a_message_goes()
    {
        var composer = (NewMessagePopupController)client.Open(DetailWindows.NewMessage);
        Send("Choose who is to read it first.");
        composer.Setup(Player.Get(client.World.With(static world => world.State.Players[1].Id)));
        Send("Write a subject and a text first.");
        (composer.subject, composer.message) = ("Market day", "I have clay.");
        client.Run(seconds: 0.1);
        Send("Message sent");
        // Three taps on "Send", but the two that were answered with a hint must not have reached
        // the world.
        Assert.Single(client.World.Received("message/send"));

        void Send(string said)
        {
            client.Run(seconds: 0.1);
            client.Program.TapText("Send");
            client.Run(seconds: 0.5);
            client.Program.Find(said);
        }
    }

    [Fact]
    public void After_a_preview_the_player_writes_on()
    {
        var composer = (NewMessagePopupController)client.Open(DetailWindows.NewMessage);
        var field = composer.inputFields.Find(static field => field.IsMultiline)!;
        Focus.Set(field.Node);
        client.Program.Type("Hello");
        composer.TogglePreview();
        client.Run(seconds: 0.5);
        composer.TogglePreview();
        client.Run(seconds: 0.5);
        // The preview was switched on and off again. The field must take keys as before, with the
        // caret behind "Hello", or "!" would land elsewhere.
        Focus.Set(field.Node);
        client.Program.Type("!");
        client.Run(seconds: 0.1);
        Assert.Equal("Hello!", composer.message);
    }

    [Fact]
    public void Links_and_pictures_go_where_the_player_wrote_last()
    {
        var composer = (NewMessagePopupController)client.Open(DetailWindows.NewMessage);
        client.Run(seconds: 1);
        composer.message = "See  soon";
        var field = composer.inputFields.Find(static field => field.IsMultiline)!;
        Focus.Set(field.Node);
        // "See " has four characters, so the caret stands between the two spaces.
        field.State = field.State.Move(4);
        client.Run(seconds: 0.1);

        composer.InsertIcons();
        var icons = Window<IconSelectionPopupController>(DetailWindows.IconSelectionPopup);
        icons.ToggleIcon(icons.iconCfgCategories[1].iconObjects[0]);
        icons.ToggleIcon(icons.iconCfgCategories[0].iconObjects[0]);
        icons.SelectIcon();
        Assert.Equal("See [lumber][troop21] soon", composer.message);

        // No caret is set again: it must stand behind the icons just inserted, so the link follows
        // them directly.
        composer.InsertVillageLink();
        Window<VillageTargetSearchPopupController>(DetailWindows.VillageTargetSearchPopup).SelectTarget(-3, 12);
        Assert.Equal("See [lumber][troop21][xy]-3|12[/xy] soon", composer.message);

        composer.message = "";
        composer.InsertReportLink();
        client.Run(seconds: 1);
        var reports = client.Windows.GetWindow<LinkReportsController>(DetailWindows.LinkReportsPopup)!;
        var list = reports.Node.GetInChildren<LinkReportsControllerWithPagination>().Single();
        list.OpenReport(list.paginatedData!.items[0]!);
        client.Run(seconds: 1);
        var detail = Window<ReportDetailWindowController>(DetailWindows.ReportDetail);
        // Leafing to another report in the detail window must also change the selection of the
        // list below it, which is what gets linked.
        detail.OpenDifferentReport(detail.prevReport);
        detail.Hide();
        var chosen = (IShareableReportInterface)list.selectedReport!;
        Assert.Same(detail.report, list.selectedReport);
        reports.ConfirmSelection(list.selectedReport);
        // A key may begin with a bar of its own, which is cut off so that only one stands between
        // the two parts: Id 7 with key "|ab" gives [report]7|ab[/report].
        Assert.Equal($"[report]{chosen.Id}|{chosen.AuthKey!.TrimStart('|')}[/report]", composer.message);

        var read = client.Wait(ReportInterface.PromiseGetByReport(chosen.Id, chosen.AuthKey));
        Assert.Equal(detail.report!.translatedTitle, read.Value!.translatedTitle);

        // With the whole text selected, bold must enclose it instead of being inserted at the
        // caret.
        field.SelectAll();
        composer.InsertBold();
        Assert.StartsWith("[b][report]", composer.message, StringComparison.Ordinal);
    }

    [Fact]
    public void Whoever_begins_with_the_subject_at_once_can_finish_it()
    {
        var composer = client.Opener.ShowPopup<NewMessagePopupController>(DetailWindows.NewMessage)!;
        client.Run(seconds: 0.3);
        client.Program.Tap(composer.Node.GetInChildren<TextField>().First().Sibling<Box>().WorldRect.Center);
        client.Program.Type("Market");
        // The pause in the middle of the word is the point: if the focus moved to the text
        // meanwhile, " day" would end up in the message.
        client.Run(seconds: 0.5);
        client.Program.Type(" day");
        client.Run(seconds: 0.1);
        Assert.Equal(("Market day", ""), (composer.subject, composer.message));
    }

    [Fact]
    public void Bold_letters_stand_in_the_text_and_not_in_the_subject()
    {
        var composer = client.Opener.ShowPopup<NewMessagePopupController>(DetailWindows.NewMessage)!;
        client.Run(seconds: 1);
        client.Write(0, "Market day");
        // The caret is still in the subject when bold is tapped. The tags must go into the text,
        // and the caret between them, so that typing goes on inside.
        client.Tap("messages_bold");
        client.Program.Type("At noon");
        client.Run(seconds: 0.5);
        Assert.Equal(("Market day", "[b]At noon[/b]"), (composer.subject, composer.message));
    }

    /// <summary>
    /// The ! checks nothing: a window that is not found shows up as a null reference where the test
    /// first uses it.
    /// </summary>
    private T Window<T>(DetailWindows id) where T : DODezade.UIComponents.Windows.DetailWindowController => client.Windows.GetWindow<T>(id)!;
}
