/*
 * Tests the page of a player, its menu of options and the popup in which the human player edits
 * his own profile. A test usually changes the simulated world first, opens the page with Open,
 * acts through the controller or by taps, and reads the result from the page, from the world or
 * from both. Open and Choose let time pass after acting, so callers find the page loaded and the
 * order carried out. Tests that look at villages must switch the page to its Villages tab first.
 */
using DODezade.UIComponents.Windows;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Social;

/// <summary>What can be done on the page of a player.</summary>
public sealed class PlayerPageTests : IDisposable
{
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_village_gets_a_new_name_everywhere_and_leads_to_the_map()
    {
        var page = Open(OwnPlayer.Get().id);
        page.currentTab = (int)PlayerDetailsController.Tab.Villages;
        client.Run(seconds: 0.5);
        // Editing begins on one row and then on another without saving. The second call must end
        // the first, so that exactly one row is in edit mode.
        page.ActivateEditMode(page.villages.First(static row => row.village.nameDecoded == "Hollowfield"));
        page.ActivateEditMode(page.villages.First(static row => row.village.id == OwnPlayer.Get().currentVillageId));
        Assert.Single(page.villages, static row => row.editMode);
        client.Run(seconds: 1);
        // All of the old name is selected for another one.
        client.Program.Press(Key.End);
        client.Program.Type(" & Sons");
        client.Wait(page.SaveEdit());
        client.Run(seconds: 1);
        // End dropped the selection and kept the old name, so the typed part was added to it. The
        // ampersand must come back as a plain character.
        Assert.Equal("Oakwater & Sons", OwnVillage.GetCurrent()!.nameDecoded);

        page.sortedBy = (int)PlayerDetailsController.SortBy.VillageName;
        // The renamed village must be sorted by its new name together with the others.
        Assert.Equal(["Ashford", "Hollowfield", "Oakwater & Sons"], page.villages.Select(static row => row.village.nameDecoded));
        client.Run(seconds: 0.5);
        client.Program.TapText("Hollowfield");
        client.Run(seconds: 1);
        Assert.True(client.Windows.InstantiatedWindows[DetailWindows.MapCellInfo].Node.Active);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void Whoever_ignores_as_many_as_he_may_has_to_stop_with_one_of_them_first()
    {
        var (ignored, other) = client.World.With(static world =>
        {
            // Twenty ignored players are the limit that this test relies on. Index 3 is one of
            // them and index 25 is not, so the world needs at least 26 other players.
            var all = world.State.Players.Where(player => player != world.Human).Select(static player => player.Id).ToList();
            world.Human.Profile.Ignored.AddRange(all[..20]);
            return (all[3], all[25]);
        });
        Open(other);
        client.Tap("reports_more");
        // At the limit the option is still shown but cannot be chosen.
        Assert.False(client.Shown<ListRow>().Single(static row => Hand.NameOf(row) == "Ignore this player").Interactable);
        client.Windows.HideAll();

        Open(ignored);
        client.Tap("reports_more");
        client.Tap("messages_unignore");
        client.Windows.HideAll();

        Open(other);
        client.Tap("reports_more");
        client.Tap("messages_ignore");
        // Stopping with one leaves 19, so the new player fits in again and is added at the end of
        // the list.
        Assert.Equal(other, client.World.With(static world => world.Human.Profile.Ignored[^1]));
    }

    [Fact]
    public void The_largest_village_stands_first_when_they_are_sorted_by_people()
    {
        // The order comes from the world and not from the page, so the page cannot confirm its own
        // mistake.
        var expected = client.World.With(static world => world.VillagesOf(world.Human).OrderByDescending(static village => village.People).Select(static village => village.Name).ToArray());
        var page = Open(OwnPlayer.Get().id);
        page.currentTab = (int)PlayerDetailsController.Tab.Villages;
        page.sortedBy = (int)PlayerDetailsController.SortBy.PopulationSize;
        Assert.Equal(expected, page.villages.Select(static row => row.village.nameDecoded));
    }

    /// <summary>The map and other pages ask for both, each when it needs them.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void As_many_people_are_counted_as_live_in_the_villages_below(bool isPlayerAskedFor)
    {
        // Only a player with several villages shows whether the total holds when just one of them
        // is fetched again.
        var other = client.World.With(static world => world.State.Players.First(player => player != world.Human && world.VillagesOf(player).Count() > 1)).Id;
        var page = Open(other);
        var (village, people) = client.World.With(world =>
        {
            var grown = world.VillagesOf(world.FindPlayer(other)!).Last();
            // The village grows in the world without the client being told. The check below makes
            // sure that the page still has the old number, or the refresh would prove nothing.
            grown.Buildings[0].Level += 3;
            return (grown, world.PeopleOf(world.FindPlayer(other)!));
        });
        Assert.NotEqual(people, page.player!.ranks!.population);
        // Only one of the two is fetched again, yet both numbers must follow: the population of
        // the player and the sum over his villages.
        if (isPlayerAskedFor)
            Player.Get(forceRefresh: true, other);
        else
            Village.Get(forceRefresh: true, village.Id);
        client.Run(seconds: 1);
        Assert.Equal((people, people), (page.player.ranks.population, page.villages.Sum(static row => row.village.population)));
    }

    [Fact]
    public void Somebody_is_ignored_and_invited_once()
    {
        // The player comes from outside the human player's alliance, so that there is somebody to
        // invite.
        var other = client.World.With(static world => world.State.Players.First(player => player.AllianceId != world.Human.AllianceId)).Id;
        var page = Open(other);
        Choose(page, "Ignore this player");
        Choose(page, "Invite to your alliance");
        Assert.Equal((true, true), (page.player!.profile!.isPlayerIgnoring, page.player.profile.isPlayerInvited));
        page.ShowMoreOptions();
        client.Run(seconds: 0.5);
        client.Program.Find("Stop ignoring this player");
        // After the orders the menu offers the opposite of ignoring, and it no longer offers an
        // invitation that has already been sent.
        Assert.Throws<InvalidOperationException>(() => client.Program.Find("Invite to your alliance"));
    }

    [Fact]
    public void Somebody_is_reported_with_the_reason_and_the_words_that_the_player_chose()
    {
        var other = client.World.With(static world => world.State.Players[3].Id);
        Choose(Open(other), "Report this player");
        client.Program.TapText(Translate.DoTranslate("reportPlayer_reasonPlaceholder"));
        // Four steps down reach the reason whose label is looked up below. The request names the
        // same reason "inappropriateContent", so the label and the value sent are checked
        // separately.
        for (var reason = 0; reason < 4; reason++)
            client.Program.Press(Key.Down);
        client.Program.Press(Key.Enter);
        client.Program.Find(Translate.DoTranslate("spam.insults"));
        client.Write(0, "He sings at night");
        client.Tick(Translate.DoTranslate("reportPlayer_alsoBlock"));
        client.Tap("reportPlayer_send");
        // One report is counted, and the tick for blocking has put exactly this player on the
        // ignored list.
        Assert.Equal((1, other), client.World.With(static world => (world.Human.Accusations, Assert.Single(world.Human.Profile.Ignored))));
        var report = Assert.Single(client.World.Received($"accusePlayer/{other}")).Body;
        Assert.Contains("inappropriateContent", report);
        Assert.Contains("He sings at night", report);
    }

    [Fact]
    public void A_note_belongs_to_the_player_whose_page_is_open()
    {
        var other = client.World.With(static world => world.State.Players[3].Id);
        Choose(Open(other), "Write a note");
        client.Write(0, "Owes me iron");
        client.Tap("profile_save");
        // Notes are kept by player id, so a note saved for the wrong page would not be found under
        // this key.
        Assert.Equal("Owes me iron", client.World.With(world => world.Human.Profile.Notes[other]));
    }

    [Fact]
    public void What_the_player_chooses_about_himself_is_what_others_read()
    {
        client.Open(DetailWindows.PlayerEditProfilePopup);
        client.Program.TapText(Translate.DoTranslate("player_gender2"));
        client.Write(0, "By the river");
        client.Tap("playerDetails_editLanguages");
        // Field 0 now belongs to the language chooser, which lies on top of the profile popup.
        client.Write(0, "Norsk");
        client.Tap(client.Shown<ListRow>().First());
        // Escape closes only the chooser. The popup below must be in front again before its save
        // button can be tapped.
        client.Program.Press(Key.Escape);
        client.Run(seconds: 1);
        client.Tap("profile_save");
        // The language is typed by its own name, "Norsk", and stored as the code "no".
        Assert.Equal("female, By the river, no", client.World.With(static world =>
            $"{world.Human.Profile.Gender}, {world.Human.Profile.Location}, {string.Join(' ', world.Human.Profile.Languages)}"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Where_somebody_lives_and_his_villages_stand_there_at_the_second_look_too(bool isOwn)
    {
        var (id, village) = client.World.With(world =>
        {
            var player = isOwn ? world.Human : world.State.Players.First(other => other != world.Human && world.VillagesOf(other).Any());
            player.Profile.Location = "By the river";
            return (player.Id, world.VillagesOf(player).Last().Name);
        });
        // The first look has to load the player, while the later ones can meet data that the
        // client already holds. The number of the look is in the message, so a failure tells which
        // case it was.
        for (var look = 1; look <= 3; look++)
        {
            var page = Open(id);
            Assert.True(Reads("By the river"), $"look {look}");
            // On the page of somebody else there is a main button that can be pressed, on the
            // player's own page there is none. The rename buttons below are the other way round.
            Assert.Equal(!isOwn, client.Shown<Button>().Any(static button => button is { Kind: ButtonKind.Main, Interactable: true }));
            page.currentTab = (int)PlayerDetailsController.Tab.Villages;
            client.Run(seconds: 0.5);
            Assert.True(Reads(village), $"look {look}");
            Assert.Equal(isOwn, client.Shown<IconButton>().Any(static button => Hand.NameOf(button) == Translate.DoTranslate("player_renameVillage")));
            // The page is closed after each look, so the next round really opens it again.
            client.Program.Press(Key.Escape);
            client.Run(seconds: 1);
        }

        bool Reads(string text) => client.Shown<Label>().Any(label => label.Text == text);
    }

    [Fact]
    public void A_new_name_can_be_called_off_before_another_is_given()
    {
        Open(OwnPlayer.Get().id).currentTab = (int)PlayerDetailsController.Tab.Villages;
        client.Run(seconds: 0.5);
        var before = Names();
        // The buttons are counted from 0, so 1 is the second village.
        client.Tap("player_renameVillage", which: 1);
        client.Program.Type("Nowhere");
        client.Program.Press(Key.Escape);
        client.Run(seconds: 1);
        // Escape ends only the renaming: the page stays open and no input field is left in it.
        Assert.Equal(DetailWindows.PlayerDetailsPopup, client.Windows.OpenWindows[^1].WindowID);
        Assert.Empty(client.Shown<Input>());

        client.Tap("player_renameVillage", which: 2);
        client.Program.Type("Somewhere");
        client.Program.Press(Key.Enter);
        client.Run(seconds: 1);
        // The third village alone has a new name. "Nowhere" must not turn up, neither at the
        // second village nor anywhere else.
        Assert.Equal([before[0], before[1], "Somewhere"], Names());

        string[] Names() => client.World.With(static world => world.VillagesOf(world.Human).Select(static village => village.Name).ToArray());
    }

    [Fact]
    public void Of_his_languages_all_but_the_last_can_be_taken_away()
    {
        // With two languages both chips have a cross; once one is taken away, the last has none,
        // so the list cannot become empty this way.
        client.World.With(static world => world.Human.Profile.Languages = ["en", "de"]);
        client.Open(DetailWindows.PlayerEditProfilePopup);
        client.Tap("playerDetails_editLanguages");
        Assert.Equal([true, true], Crosses());
        client.Tap(client.Shown<Chip>().First());
        Assert.Equal([false], Crosses());

        bool[] Crosses() => [.. client.Shown<Chip>().Select(static chip => chip.Removable)];
    }

    [Fact]
    public void What_the_player_says_about_himself_is_kept_or_thrown_away_as_he_wants()
    {
        client.World.With(static world => world.Human.Profile.Languages = ["en"]);
        // Edit ends with an Escape on a changed profile, so the question about unsaved changes is
        // already open when it returns.
        Edit();
        client.Tap("unsaved_back");
        // Going back must keep the typed text. Only the second Escape, answered with discard,
        // throws it away.
        Assert.Equal("By the river", client.Shown<Input>().First().Text);
        client.Program.Press(Key.Escape);
        client.Run(seconds: 1);
        client.Tap("messages_discard");
        Assert.Empty(client.Windows.OpenWindows);

        var page = (PlayerEditProfilePopupController)client.Open(DetailWindows.PlayerEditProfilePopup);
        // A newly opened popup has neither the place nor the added language, only "en" from the
        // setup.
        Assert.Equal(("", 1), (page.currentLocation, page.languages.Count));

        void Edit()
        {
            client.Open(DetailWindows.PlayerEditProfilePopup);
            client.Write(0, "By the river");
            client.Tap("playerDetails_editLanguages");
            // "germ" must find the row that is labelled "Deutsch", so the search cannot go by the
            // label alone.
            client.Write(0, "germ");
            client.Tap(client.Shown<ListRow>().First(static row => Hand.NameOf(row) == "Deutsch"));
            // The first Escape closes the language chooser, the second one tries to leave the
            // profile and brings up the question.
            client.Program.Press(Key.Escape);
            client.Run(seconds: 1);
            client.Program.Press(Key.Escape);
            client.Run(seconds: 1);
        }
    }

    [Fact]
    public void The_page_is_headed_with_tribe_and_alliance()
    {
        Open(OwnPlayer.Get().id);
        // The name of the tribe and the short name of the alliance in brackets must stand together
        // in one text.
        client.Program.Find("Greencloaks [EMBR]");
    }

    [Fact]
    public void Nobody_has_no_page()
    {
        // No player has this number. The controller is still returned, but its page must have
        // closed by the time Open comes back, with a message in its place.
        var page = Open(int.MaxValue);
        Assert.False(page.Node.Active);
        client.Program.Find("Nobody here has this number.");
    }

    /// <summary>
    /// The opener must return a controller even for an unknown player. The second that passes lets
    /// the answers arrive, so callers can read the page at once.
    /// </summary>
    private PlayerDetailsController Open(int player)
    {
        var page = client.Opener.OpenPlayerProfilePopup(player)!;
        client.Run(seconds: 1);
        return page;
    }

    /// <summary>
    /// The menu needs half a second to appear before its text can be tapped. The option is given as
    /// the text on the screen, not as a translation key.
    /// </summary>
    private void Choose(PlayerDetailsController page, string option)
    {
        page.ShowMoreOptions();
        client.Run(seconds: 0.5);
        client.Program.TapText(option);
        client.Run(seconds: 1);
    }
}
