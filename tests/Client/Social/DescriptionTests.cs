/*
 * Runs a headless client against a simulated world and checks how texts that alliances and players
 * write about themselves are loaded, saved and shown. A test mostly seeds the world through
 * client.World.With, opens a window, acts on its controller and then reads the controller's fields
 * or the world again. The client holds its own copy of the data, so some tests fetch the own
 * alliance before they open a window. World.AnswerAfter sets how long answers take, which lets a
 * test save before the data has come. xunit builds a new instance, and so a new client, for each
 * test case.
 */
using DODezade.BBCodes;
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.AllianceInfo;

namespace Velmora.Tests.Client.Social;

public sealed class DescriptionTests : IDisposable
{
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_text_that_has_not_come_yet_is_never_overwritten()
    {
        // This first visit happens before the text changes in the world, so whatever the client
        // took from it is older than the friend's text. Saving that older text would wipe out the
        // newer one.
        client.Open(DetailWindows.AllianceDescriptionEdit).Hide();
        client.World.With(world => world.AllianceOf(world.Human)!.Texts[0] = "Written by a friend");
        // The save follows the opening at once while answers take two seconds, so the popup is
        // asked to save a text it has not received. The five seconds run below outlast that delay.
        client.World.AnswerAfter(seconds: 2);
        var popup = client.Opener.ShowPopup<AllianceDescriptionEditPopup>(DetailWindows.AllianceDescriptionEdit)!;
        client.Wait(popup.SaveChanges());
        client.Run(seconds: 5);
        Assert.Equal("Written by a friend", popup.currentColumn1);

        client.World.AnswerAfter(seconds: 0);
        // Now that the text is loaded, saving must work. The < has a meaning in markup, and the
        // world must still receive it as typed.
        popup.currentColumn1 += " and me <3";
        client.Wait(popup.SaveChanges());
        client.World.With(world => Assert.Equal("Written by a friend and me <3", world.AllianceOf(world.Human)!.Texts[0]));
    }

    /// <summary>
    /// The expected string is the list of stored texts joined by bars. An alliance has four: one
    /// window writes the first two, the other the last two, so "||Above|Below" means two empty
    /// texts followed by the written ones. A player has two.
    /// </summary>
    [Theory]
    [InlineData(DetailWindows.AllianceDescriptionEdit, "Above|Below||")]
    [InlineData(DetailWindows.AllianceGeneralInfoEdit, "||Above|Below")]
    [InlineData(DetailWindows.PlayerEditDescriptionPopup, "Above|Below")]
    public void Two_texts_are_kept_where_they_were_written(DetailWindows window, string after)
    {
        client.World.With(static world =>
        {
            // Emptying the texts first makes a slot that the window should not touch visible as
            // nothing between two bars.
            Array.Fill(world.AllianceOf(world.Human)!.Texts, "");
            Array.Fill(world.Human.Profile.Texts, "");
        });
        client.Open(window);
        client.Write(0, "Above");
        client.Write(1, "Below");
        client.Tap("profile_save");
        Assert.Equal(after, client.World.With(world => string.Join('|', window == DetailWindows.PlayerEditDescriptionPopup ? world.Human.Profile.Texts : world.AllianceOf(world.Human)!.Texts)));
    }

    [Fact]
    public void What_a_player_tells_of_himself_stays_as_he_wrote_it()
    {
        // The ampersand would come back changed if the text were escaped or unescaped once too
        // often between loading and saving.
        const string text = "Salt & Pepper";
        client.World.With(world => (world.Human.Profile.Location, world.Human.Profile.Texts[0], world.Human.Profile.Texts[1]) = (text, text, text));

        var profile = (PlayerEditProfilePopupController)client.Open(DetailWindows.PlayerEditProfilePopup);
        // Nothing is edited before either save, so each popup sends back what it loaded and the
        // world must end up as it began.
        client.Wait(profile.Save());
        var description = (PlayerEditDescriptionPopup)client.Open(DetailWindows.PlayerEditDescriptionPopup);
        client.Wait(description.SaveChanges());

        client.World.With(world => Assert.Equal((text, text, text), (world.Human.Profile.Location, world.Human.Profile.Texts[0], world.Human.Profile.Texts[1])));
        var shown = (PlayerDetailsController)client.Open(DetailWindows.PlayerDetailsPopup);
        shown.currentTab = (int)PlayerDetailsController.Tab.Description;
        client.Run(seconds: 1);
        // The result is not used: the search itself is the check that the text is on the screen
        // unchanged.
        client.Program.Find(text);
    }

    [Fact]
    public void A_profile_that_has_not_come_yet_is_never_overwritten()
    {
        client.World.With(world => (world.Human.Profile.Location, world.Human.Profile.ShowsFlag) = ("By the river", false));
        client.World.AnswerAfter(seconds: 2);
        var profile = client.Opener.ShowPopup<PlayerEditProfilePopupController>(DetailWindows.PlayerEditProfilePopup)!;
        // The first save comes before the profile has arrived, the second after it. The one
        // comparison at the end covers both, since neither may change the location or the flag.
        client.Wait(profile.Save());
        client.Run(seconds: 5);
        client.World.AnswerAfter(seconds: 0);
        client.Wait(profile.Save());
        client.World.With(world => Assert.Equal(("By the river", false), (world.Human.Profile.Location, world.Human.Profile.ShowsFlag)));
    }

    [Fact]
    public void A_sign_goes_to_the_end_of_the_first_text_when_nothing_was_written_yet()
    {
        var popup = (AllianceGeneralInfoEditPopup)client.Open(DetailWindows.AllianceGeneralInfoEdit);
        // The popup may already hold a text from the world, so the sign is expected after whatever
        // stands there instead of alone.
        var before = popup.currentInfo1;
        popup.OpenBbCodes();
        // The picker is looked up among the instantiated windows, so OpenBbCodes has to run first.
        var picker = (AllianceInfoBbCodesPicker)client.Windows.InstantiatedWindows[DetailWindows.AllianceInfoBbCodesPicker];
        picker.CodeClicked(picker.bbCodes!.Find(static code => code.Code.Example == "[diplomatie]")!);
        client.Run(seconds: 0.1);
        Assert.Equal(before + "[diplomatie]", popup.currentInfo1);
    }

    [Fact]
    public void Signs_in_the_texts_of_the_alliance_show_its_news_friends_and_figures()
    {
        // The example contains a translated placeholder for the alliance tag. Replacing it with
        // OAK makes the sign name an actual alliance, without which the casualties view could not
        // show figures.
        var losses = new BBCodeCasualties().Example.Replace(Translate.DoTranslate("bbcode.alliance_tag"), "OAK", StringComparison.Ordinal);
        var text = "[news]3[/news][diplomatie]" + new BBCodeAllianceStats().Example + losses;
        client.World.With(world => world.AllianceOf(world.Human)!.Texts[2] = text);
        // Fetches the alliance again so that the client knows the new text before the window
        // opens.
        client.Wait(OwnAlliance.PromiseGet(OwnPlayer.Get().alliance!.id));
        var window = client.Open(DetailWindows.AllianceInfo);
        client.Run(seconds: 1);

        // The number inside the news sign is how many events are shown, so [news]3[/news] gives
        // three edges. Single also demands that one sign makes one view.
        Assert.Equal(3, window.Node.GetInChildren<AllianceEventsViewModel>().Single().allianceEvents!.edges!.Count);
        Assert.True(window.Node.GetInChildren<AllianceDiplomacyViewModel>().Single() is { anyWar: true, anyNap: true });
        Assert.NotEmpty(window.Node.GetInChildren<AllianceStatsViewModel>().Single().days!);
        Assert.True(window.Node.GetInChildren<AllianceCasualtiesViewModel>().Single() is { hadError: false, own.Count: > 0 });
    }

    [Fact]
    public void In_a_folded_profile_the_second_text_begins_below_the_news_of_the_first()
    {
        client.World.With(static world =>
        {
            var texts = world.AllianceOf(world.Human)!.Texts;
            (texts[0], texts[1]) = ("We are many.\n[news]9[/news]", "The second text.");
        });
        var window = client.Open(DetailWindows.AllianceInfo);
        window.SetWindowTab(1);
        client.Run(seconds: 1);
        var news = window.Node.GetInChildren<AllianceEventsViewModel>().Single();
        // Y is the lower edge of a rectangle and grows upwards, so the second text lies below the
        // news when its Top is smaller than the Y of the news.
        Assert.True(client.Program.Find("The second text.").Sibling<Box>().WorldRect.Top < news.Sibling<Box>().WorldRect.Y);
    }

    [Fact]
    public void News_in_a_text_are_those_of_each_look_at_it()
    {
        client.World.With(static world => world.AllianceOf(world.Human)!.Texts[2] = "[news]3[/news]");
        client.Wait(OwnAlliance.PromiseGet(OwnPlayer.Get().alliance!.id));
        // This first look builds the news before the invitation exists. The second look must show
        // the invited player's name, so news kept from the first would fail the test.
        client.Open(DetailWindows.AllianceInfo).Hide();
        var friend = client.World.With(static world =>
        {
            var alliance = world.AllianceOf(world.Human)!;
            var friend = world.State.Players.Last(player => player.AllianceId != alliance.Id);
            world.Leagues.Invite(world.Human, friend);
            return friend.Name;
        });
        client.Open(DetailWindows.AllianceInfo);
        Assert.Contains(client.Windows.OpenWindows[^1].Node.Says(), text => text.Contains(friend, StringComparison.Ordinal));
    }

    [Fact]
    public void A_text_that_consists_of_views_opens_all_the_same()
    {
        // Three hundred signs are written but twenty views are expected, so the number of views
        // made from a text is capped. The 20 below has to follow that cap.
        client.World.With(static world => world.AllianceOf(world.Human)!.Texts[2] = string.Concat(Enumerable.Repeat("[news]9[/news]", 300)));
        client.Wait(OwnAlliance.PromiseGet(OwnPlayer.Get().alliance!.id));
        Assert.Equal(20, client.Open(DetailWindows.AllianceInfo).Node.GetInChildren<AllianceEventsViewModel>().Count());
    }

    [Fact]
    public void A_medal_stands_in_the_text_once()
    {
        client.World.With(world => world.Human.Medals.AddRange([new(901, 1, 1, 8, 0, 50), new(902, 2, 3, 8, 0, 20)]));
        var popup = (PlayerEditDescriptionPopup)client.Open(DetailWindows.PlayerEditDescriptionPopup);
        var before = popup.availableMedalsCount;
        // Writing a medal's sign by hand uses the medal up just as picking it does. If only these
        // two medals are available, the count goes from 2 to 1 here and to 0 after the pick.
        popup.currentColumn2 = "Won [#902]";
        Assert.Equal(before - 1, popup.availableMedalsCount);

        popup.OpenMedals();
        var picker = (MedalsPicker)client.Windows.InstantiatedWindows[DetailWindows.MedalsPicker];
        picker.SelectMedal(picker.medals.Find(static medal => medal.id == 901)!);
        client.Run(seconds: 0.1);
        Assert.Equal(("[#901]", before - 2), (popup.currentColumn1, popup.availableMedalsCount));
    }

    [Fact]
    public void Four_languages_at_most_and_one_at_least()
    {
        var popup = (PlayerEditLanguagesController)client.Open(DetailWindows.PlayerEditLanguagesPopup);
        Assert.Equal(63, popup.AllLanguages.Count);
        while (popup.selectedLanguages.Count < 4)
            popup.AddLanguage(popup.availableLanguages[0]);
        // Four are already chosen, so this fifth call must leave the selection as it is.
        popup.AddLanguage(popup.availableLanguages[0]);
        Assert.Equal(4, popup.selectedLanguages.Count);

        // A fragment in capitals must still find the country, and it must leave only the entry
        // with the AT flag.
        popup.languageFilter = "ÖSTERR";
        Assert.Equal(CountryFlagEnum.AT, Assert.Single(popup.availableLanguages).flag);
        // The copy is needed because RemoveLanguage changes the list being walked. Removal is
        // tried for all four, and the last one must be refused.
        foreach (var language in popup.selectedLanguages.ToList())
            popup.RemoveLanguage(language);
        Assert.Single(popup.selectedLanguages);
    }
}
