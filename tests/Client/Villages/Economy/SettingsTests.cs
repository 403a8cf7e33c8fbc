using DODezade;
using DODezade.Scripts.UIComponents.Windows.Settings;
using DODezade.UIComponents.Popups.Search;

namespace Velmora.Tests.Client.Economy;

/// <summary>The settings with the language and the players who look after each other's villages.</summary>
public sealed class SettingsTests : IDisposable
{
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_player_of_the_alliance_becomes_sitter_with_the_usual_rights_and_keeps_new_ones()
    {
        client.Open(DetailWindows.Settings);
        client.Program.TapText("Choose a sitter");
        client.Run(seconds: 0.5);
        var ally = client.World.With(static world => world.State.Players.First(player => player.AllianceId == world.State.Players[0].AllianceId && player != world.State.Players[0]).Name);
        ViewModel.GetInstanceOf<PlayerSearchPopupController>()!.searchInput = ally;
        client.Run(seconds: 1);
        client.Program.TapText(ally);
        client.Program.TapText("Choose");
        client.Run(seconds: 1);

        client.Program.TapText("Buy and spend gold");
        // A look at the other page, and every answer that comes meanwhile, leaves what is not saved yet.
        client.Program.TapText("You look after");
        client.Run(seconds: 1);
        client.Program.TapText("Your sitters");
        client.Run(seconds: 1);
        client.Program.TapText("Save permissions");
        client.Run(seconds: 1);
        var rights = client.World.With(static world => world.State.Players[0].Profile.Sitters.Single().Rights);
        Assert.Equal(["sendRaids", "sendReinforcements", "sendResources", "buyAndSpendGold", "readAndSendMessages", "contributeResources"], rights);

        client.Program.TapText("You look after");
        client.Run(seconds: 0.5);
        client.Program.Find("You look after nobody's account");
        Assert.Equal(SitterSettingsController.Tab.SittingFor, ViewModel.GetInstanceOf<SitterSettingsController>()!.tab);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void Whoever_looks_for_another_sitter_while_the_first_is_asked_for_goes_on()
    {
        client.Open(DetailWindows.Settings);
        client.Program.TapText("Choose a sitter");
        client.Run(seconds: 0.5);
        var ally = client.World.With(static world => world.State.Players.First(player => player != world.Human && world.AreFriends(player, world.Human)).Name);
        var search = ViewModel.GetInstanceOf<PlayerSearchPopupController>()!;
        search.searchInput = ally;
        client.Run(seconds: 1);
        client.Program.TapText(ally);
        client.World.AnswerAfter(seconds: 2);
        client.Program.TapText("Choose");
        client.Program.Press(Key.Escape);
        client.Run(seconds: 0.5);
        client.Program.TapText("Choose a sitter");
        client.Run(seconds: 0.5);
        client.Program.Type("Mar");
        client.Run(seconds: 4);
        Assert.Single(client.World.With(static world => world.Human.Profile.Sitters));
        Assert.Equal((true, "Mar"), (search.IsRunning, search.searchInput));
    }

    [Fact]
    public void The_game_speaks_the_language_that_was_chosen()
    {
        client.Open(DetailWindows.Settings);
        client.Program.TapText("English");
        client.Program.Press(Key.Down);
        client.Program.Press(Key.Enter);
        client.Run(seconds: 2);
        // Only a world on this device follows at once.
        client.Program.Find("Das Spiel spricht jetzt Deutsch. Die Welt selbst folgt, wenn du dich neu anmeldest.");
        client.Program.Find("Einstellungen");
        client.Program.Find("Dorf");
    }

    [Fact]
    public void Only_what_the_player_switches_is_allowed_or_forbidden()
    {
        (DataConsentPopup.AdvertisingConsentGiven, DataConsentPopup.AnalyticsConsentGiven) = (false, false);
        client.Open(DetailWindows.Settings);
        client.Program.TapText(Translate.DoTranslate("settings_openConsentWindow"));
        client.Run(seconds: 1);
        client.Tick(Translate.DoTranslate("gdpr_advertisement"));
        client.Tap("gdpr_save_and_exit");
        Assert.Equal((true, false), (DataConsentPopup.AdvertisingConsentGiven, DataConsentPopup.AnalyticsConsentGiven));
    }

    [Fact]
    public void Only_who_can_have_another_sitter_is_led_to_the_search()
    {
        var allies = client.World.With(static world => world.State.Players.Where(player => player != world.Human && world.AreFriends(player, world.Human)).Take(2).Select(static player => player.Id).ToArray());
        foreach (var ally in allies)
            client.Wait(StageServiceProvider.Get<IRestApiService>().SitterApi.SitterAddSitter(new(ally, new())));
        client.Open(DetailWindows.Settings);
        client.Run(seconds: 1);
        Assert.Throws<InvalidOperationException>(() => client.Program.Find("Choose a sitter"));

        client.World.With(static world =>
        {
            world.Human.Profile.Sitters.Clear();
            world.Leagues.Leave(world.Human);
        });
        client.Wait(OwnPlayer.PromiseGet());
        client.Open(DetailWindows.Settings);
        client.Run(seconds: 1);
        client.Program.TapText("Choose a sitter");
        client.Run(seconds: 0.5);
        client.Program.Find(Translate.DoTranslate("settings_sitter_needsAlliance"));
        Assert.Equal(DetailWindows.Settings, client.Windows.OpenWindows[^1].WindowID);
    }

    /// <summary>He has two sitters, and looks after the accounts of two others.</summary>
    [Theory]
    [InlineData("settings_sitterTab_yourSitters", "remove", "first; first second")]
    [InlineData("settings_sitterTab_SittingFor", "settings_sitterFor_confirm_remove_header", "first second; first")]
    public void The_second_of_two_looks_after_nobody_any_more(string page, string button, string after)
    {
        var others = client.World.With(static world =>
        {
            var others = world.State.Players.Where(player => player != world.Human && world.AreFriends(player, world.Human)).Take(2).ToArray();
            foreach (var other in others)
            {
                world.Human.Profile.Sitters.Add(new() { Id = world.NextId(), PlayerId = other.Id, Since = world.Now });
                other.Profile.Sitters.Add(new() { Id = world.NextId(), PlayerId = world.Human.Id, Since = world.Now });
            }

            return others.Select(static other => other.Id).ToArray();
        });
        client.Open(DetailWindows.Settings);
        client.Program.TapText(Translate.DoTranslate(page));
        client.Run(seconds: 1);
        client.Tap(button, which: 1);
        client.Agree();
        Assert.Equal(after, client.World.With(world =>
            Names(world.Human.Profile.Sitters.Select(static sitter => sitter.PlayerId)) + "; "
            + Names(others.Where(other => world.FindPlayer(other)!.Profile.Sitters.Exists(sitter => sitter.PlayerId == world.Human.Id)))));

        string Names(IEnumerable<int> players) => string.Join(' ', players.Select(player => player == others[0] ? "first" : "second"));
    }

    [Fact]
    public void The_one_who_is_asked_about_goes_whatever_has_become_of_the_list()
    {
        var allies = client.World.With(static world => world.State.Players.Where(player => player != world.Human && world.AreFriends(player, world.Human)).Take(2).Select(static player => player.Id).ToArray());
        foreach (var ally in allies)
            client.Wait(StageServiceProvider.Get<IRestApiService>().SitterApi.SitterAddSitter(new(ally, new())));
        client.Open(DetailWindows.Settings);
        client.Run(seconds: 1);
        var page = ViewModel.GetInstanceOf<YourSittersSettingsController>()!;
        var first = page.newSitterSettings[0].sittingId;
        page.RemoveSitter(page.newSitterSettings[0]);
        client.World.With(static world => world.Human.Profile.Sitters.RemoveAt(0));
        page.SyncSitters();
        client.Run(seconds: 1);

        ViewModel.GetInstanceOf<ConfirmRemoveSitterPopupController>()!.Remove();
        client.Run(seconds: 1);
        Assert.Contains($"{first}", Assert.Single(client.World.Received("sittings/remove-sitter")).Body);
        Assert.Single(page.newSitterSettings);
    }

    [Fact]
    public void All_rights_are_saved_as_they_were_whoever_closes_the_window_meanwhile()
    {
        var allies = client.World.With(static world => world.State.Players.Where(player => player != world.Human && world.AreFriends(player, world.Human)).Take(2).Select(static player => player.Id).ToArray());
        foreach (var ally in allies)
            client.Wait(StageServiceProvider.Get<IRestApiService>().SitterApi.SitterAddSitter(new(ally, new())));
        var window = client.Open(DetailWindows.Settings);
        client.Run(seconds: 1);
        var page = ViewModel.GetInstanceOf<YourSittersSettingsController>()!;
        foreach (var sitter in page.newSitterSettings)
        {
            sitter.permissions!.buyAndSpendGold = true;
            page.SetSitterSettingsChanged(sitter);
        }

        client.World.Faults.LoseAnswers(to: "sittings/change-permissions");
        var saved = page.SaveSitterPermissionChanges();
        client.Run(seconds: 0.2);
        window.Hide();
        client.Opener.ShowWindow(DetailWindows.Settings);
        client.Wait(saved);
        Assert.All(client.World.With(static world => world.Human.Profile.Sitters.ToArray()), static sitter => Assert.Contains("buyAndSpendGold", sitter.Rights));
    }

    [Fact]
    public void Rights_that_were_taken_away_are_saved_in_sight_or_dropped_after_a_question()
    {
        foreach (var ally in client.World.With(static world => world.State.Players.Where(player => player != world.Human && world.AreFriends(player, world.Human)).Take(2).Select(static player => player.Id).ToArray()))
            client.Wait(StageServiceProvider.Get<IRestApiService>().SitterApi.SitterAddSitter(new(ally, new(sendRaids: true))));
        var settings = client.Open(DetailWindows.Settings);
        client.Run(seconds: 1);
        client.Program.TapText("Send raids");
        client.Run(seconds: 0.5);
        Assert.InRange(client.Program.Find("Save permissions").Box.WorldRect.Center.Y, 0, 960);

        client.Program.Press(Key.Escape);
        client.Run(seconds: 0.5);
        client.Program.TapText(Translate.DoTranslate("unsaved_back"));
        client.Run(seconds: 0.5);
        client.Program.TapText("Save permissions");
        client.Run(seconds: 1);
        Assert.Equal(1, Raiders());

        // The box itself does the same as the words beside it.
        client.Tick("Send raids");
        client.Run(seconds: 0.5);
        client.Program.Press(Key.Escape);
        client.Run(seconds: 0.5);
        client.Program.TapText("Throw away");
        client.Run(seconds: 1);
        Assert.False(settings.IsRunning);
        Assert.Equal(1, Raiders());

        int Raiders() => client.World.With(static world => world.Human.Profile.Sitters.Count(static sitter => sitter.Rights.Contains("sendRaids")));
    }

    [Fact]
    public void A_right_that_is_given_while_others_are_saved_waits_for_the_next_time()
    {
        var ally = client.World.With(static world => world.State.Players.First(player => player != world.Human && world.AreFriends(player, world.Human)).Id);
        client.Wait(StageServiceProvider.Get<IRestApiService>().SitterApi.SitterAddSitter(new(ally, new())));
        client.Open(DetailWindows.Settings);
        client.Run(seconds: 1);
        var page = ViewModel.GetInstanceOf<YourSittersSettingsController>()!;
        var sitter = page.newSitterSettings[0];
        sitter.permissions!.sendRaids = true;
        page.SetSitterSettingsChanged(sitter);
        client.World.AnswerAfter(seconds: 1);
        var saved = page.SaveSitterPermissionChanges();
        client.Run(seconds: 0.5);
        sitter.permissions.buyAndSpendGold = true;
        page.SetSitterSettingsChanged(sitter);
        client.Wait(saved);
        client.Run(seconds: 3);
        Assert.True(page.sitterSettingsChanged && page.newSitterSettings[0].permissions!.buyAndSpendGold);

        // When he is no sitter any more, there is nothing left to save.
        page.RemoveSitter(page.newSitterSettings[0]);
        ViewModel.GetInstanceOf<ConfirmRemoveSitterPopupController>()!.Remove();
        client.Run(seconds: 8);
        Assert.Empty(page.newSitterSettings);
        Assert.False(page.sitterSettingsChanged);
    }
}
