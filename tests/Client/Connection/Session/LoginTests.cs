/*
 * Plays the way from the start of the program through consent, choice of world and login to the
 * village and back, with a real world server whose answers can be lost, delayed or changed. It
 * also holds what the whole test class stands on: the `device` folder, which carries stored values
 * from one program to the next, the `world`, and the steps Start, AwaitLogin, LogIn, LogOut and
 * StayLoggedIn. A test starts a game, acts through taps, keys or the controllers, lets the game
 * run so that it can react, and then looks for texts, windows and received requests. Faults are
 * set before the step they should meet and cleared before the next try.
 */
using System.IO;
using DODezade;
using Velmora.Game.Session;
using Velmora.LocalWorld;
using Velmora.Screens.Main;

namespace Velmora.Tests.Client.Session;

/// <summary>From the start of the program to the village and back, as a player goes.</summary>
public sealed partial class LoginTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test and each row of a theory, so folder and server are
    /// never shared between them.
    /// </summary>
    private readonly string device = Directory.CreateTempSubdirectory("velmora-").FullName;
    private readonly WorldServer world = HeadlessGame.MakeWorld();

    /// <summary>
    /// Runs after the test method has returned, when its games, held by `using`, are already closed
    /// and no longer need the folder.
    /// </summary>
    public void Dispose()
    {
        world.Dispose();
        Directory.Delete(device, recursive: true);
    }

    [Fact]
    public void A_new_player_agrees_logs_in_and_logs_out()
    {
        // No callback, so nothing has been accepted yet and the questions of a first start appear.
        using var game = Start();
        // Whoever can't read the question changes its language first.
        game.Program.TapText("English");
        // The button bears the name of the current language, and a tap moves on to the other:
        // "English" leads to German, "Deutsch" back again.
        game.Run(seconds: 1);
        game.Program.Find("Alles ablehnen");
        game.Program.TapText("Deutsch");
        game.Run(seconds: 1);
        game.Program.TapText("Reject all");
        game.Run(seconds: 1);
        game.Program.TapText("Accept and play");
        game.Run(seconds: 1);

        LogIn(game);
        game.Program.Find("Oakwater");

        LogOut(game);
        game.Program.Find("Welcome back");
        Assert.Single(world.Received("auth/logout"));
        // The session must be gone on the server too. Forgetting the cookie on the device would
        // also show the login, but leave the session usable.
        Assert.Equal(0, world.With(it => it.State.Sessions.Count));
        Assert.Empty(game.Program.Errors);
    }

    /// <summary>
    /// With 0 no fault is set, and the server itself refuses the wrong password. A message from the
    /// server is shown as plain text: tags are dropped and &amp;amp; becomes &amp;, which gives
    /// "Come back at 6 &amp; rest." Where the body is a page, or JSON without a message, a general
    /// text has to stand in, even when the status is 200.
    /// </summary>
    [Theory]
    [InlineData(0, "Username or password incorrect")]
    [InlineData(503, "The game server is in trouble. Please try again in a moment.")]
    [InlineData(446, "Login blocked", "<html>")]
    [InlineData(446, "Come back at 6 & rest.", "{\"message\":\"Come back at <b>6</b> &amp; <a href='x'>rest</a>.\"}")]
    [InlineData(463, "Your account is banned")]
    [InlineData(470, "The game world no longer speaks to this version. Please update the game to go on playing.")]
    [InlineData(470, "The game world no longer speaks to this version. Please update the game to go on playing.", "<html>")]
    [InlineData(429, "The game server is in trouble. Please try again in a moment.", "")]
    [InlineData(429, "Too many tries. Wait ten minutes.", "{\"message\":\"Too many tries. Wait ten minutes.\"}")]
    [InlineData(502, "The game server is in trouble. Please try again in a moment.", "<html>")]
    [InlineData(200, "The game server is in trouble. Please try again in a moment.", "<html>")]
    [InlineData(200, "The game server is in trouble. Please try again in a moment.", "{}")]
    public void A_refused_login_says_why_and_the_next_try_works(int status, string message, string? body = null)
    {
        using var game = Start(LoginFlowController.AcceptEverything);
        if (status > 0)
            world.Faults.AnswerWith(status, to: "auth/login", body: body);
        LogIn(game, "wrong");
        game.Program.Find(message);
        // Some have more to say; what the server said lies over all else.
        if (status == 446 && body != "<html>")
            Assert.Contains(message, game.Windows.OpenWindows[^1].Node.Says());
        // The ids of all open windows are joined, so a second window would lengthen the text and
        // fail the comparison. The default branch asks for no window at all.
        Assert.Equal(status switch { 463 => "BannedPopup", 470 => "ForceUpdatePopup", 446 => "UserLoginBlockedPopup", _ => "" }, string.Concat(game.Windows.OpenWindows.Select(static window => window.WindowID)));
        game.Program.Press(Key.Escape);
        game.Run(seconds: 1);

        LogIn(game);
        game.Program.Find("Oakwater");
        // One wrong and one right attempt. A higher count would mean that the game repeats a
        // refused login by itself.
        Assert.Equal(2, world.Received("auth/login").Count);
    }

    [Fact]
    public void Whoever_writes_over_the_name_that_was_ready_gets_it_back()
    {
        using var game = Start(() =>
        {
            LoginFlowController.AcceptEverything();
            OwnWorlds.Know(world.Address.Authority, world.PlayerName, world.Password);
        });
        try
        {
            // Only the name is written over. The test types nothing else, so the button "Be ...
            // again" has to bring back everything the second login needs.
            ViewModel.GetInstanceOf<LoginPanelController>()!.username!.Text = "Tomas";
            game.Program.TapText("Log in");
            game.Run(seconds: 1);
            game.Program.TapText($"Be {world.PlayerName} again");
            game.Run(seconds: 0.5);
            game.Program.TapText("Log in");
            game.Run(seconds: 1);
            game.Program.Find("Oakwater");
        }
        finally
        {
            // OwnWorlds is static; what it knows would otherwise reach the tests that follow, even
            // after a failed check.
            OwnWorlds.Forget();
        }
    }

    [Fact]
    public void A_start_without_network_says_so_and_goes_on_with_one_button()
    {
        StayLoggedIn();
        world.Faults.LoseAnswers(int.MaxValue, to: "");
        using var game = Start();
        AwaitLogin(game);
        game.Program.Find("Lost connection to the game server.");

        // It is still not there.
        game.Program.TapText("Try again");
        // Gives the game's own attempts time to run out. The text then differs from that of the
        // failed start, since now the fetching of the data has given up.
        game.Run(seconds: 30);
        game.Program.Find("Error in getting the data from the server");
        world.Faults.Clear();
        game.Program.TapText("Try again");
        game.Run(seconds: 2);
        game.Program.Find("Oakwater");
        // Two failures in a row, and still the old session is used once the answers are back.
        Assert.Empty(world.Received("auth/login"));
    }

    [Fact]
    public void Whoever_has_lost_his_last_village_reads_so()
    {
        world.With(static it =>
        {
            // ToList collects the villages before the first one changes hands, since the loop
            // alters the very owner by which they belong to the player. They go to whoever owns
            // the last village of the world.
            it.VillagesOf(it.Human).ToList().ForEach(village => village.PlayerId = it.State.Villages[^1].PlayerId);
            it.Human.CurrentVillageId = 0;
        });
        using var game = Start(LoginFlowController.AcceptEverything);
        LogIn(game);
        game.Run(seconds: 2);
        game.Program.Find("You have no village left in this world. You can begin anew in another one.");
    }

    [Fact]
    public void The_player_chooses_among_worlds_and_removes_one_from_their_own()
    {
        using var other = HeadlessGame.MakeWorld(new() { Name = "Salt Road", Speed = 3, Size = 101 });
        world.List(other);
        using var game = Start(LoginFlowController.AcceptEverything);
        game.Program.TapText("Salt Road");
        game.Run(seconds: 0.5);
        game.Program.TapText("Continue");
        game.Run(seconds: 0.5);
        LogIn(game);
        Assert.Single(other.Received("auth/login"));
        Assert.Empty(world.Received("auth/login"));
        LogOut(game);

        game.Program.TapText("Change");
        game.Run(seconds: 0.5);
        // One world, the one that was logged in to. The other was only offered in the list and
        // doesn't count as the player's own.
        game.Program.TapText("My worlds (1)");
        game.Run(seconds: 0.5);
        ViewModel.GetInstanceOf<LoginFlowController>()!.RemoveSavedServerClick(ViewModel.GetInstanceOf<LoginFlowController>()!.savedServerInfos[0]);
        game.Run(seconds: 1);
        // The click above only asks; the world is removed when the player confirms it here.
        game.Program.TapText("Remove from my worlds");
        game.Run(seconds: 1);
        game.Program.Find("Choose a world");
        Assert.Equal("[]", Preferences.Plain.GetText("savedServers"));
        // Nothing is left of it: no rules, no map, no name.
        Assert.DoesNotContain(Preferences.Plain.Keys, static key => key.Contains("Salt Road", StringComparison.Ordinal) || key.StartsWith("BootstrapJson", StringComparison.Ordinal));
        Assert.Empty(game.Program.Errors);
    }

    [Theory]
    [InlineData("worlds", "No list of worlds")]
    [InlineData("auth/login", "Lost connection to the game server.")]
    [InlineData("", "Error in getting the data from the server")]
    public void Without_answers_the_player_hears_it_and_can_try_again(string silent, string message)
    {
        world.Faults.LoseAnswers(times: 100, to: silent);
        using var game = Start(LoginFlowController.AcceptEverything);
        // Without a list of worlds there is no form to fill in yet.
        if (silent != "worlds")
            LogIn(game);
        game.Run(seconds: 30);
        game.Program.Find(message);

        world.Faults.Clear();
        // After a lost login the form is still there and serves as the next try. In the other
        // cases the button has to fetch what is missing first.
        if (silent != "auth/login")
        {
            game.Program.TapText("Try again");
            game.Run(seconds: 2);
        }

        // Whoever was let in needs no second login.
        if (silent.Length > 0)
            LogIn(game);
        game.Program.Find("Oakwater");
    }

    /// <summary>
    /// The clock is put an hour back or forward. The third row also makes the next two answers
    /// fail, so the time can't be set right at once.
    /// </summary>
    [Theory]
    [InlineData(-3600)]
    [InlineData(3600)]
    [InlineData(3600, 503)]
    public void Countdowns_stay_right_when_somebody_moves_the_devices_clock(int seconds, int trouble = 0)
    {
        using var game = Start(LoginFlowController.AcceptEverything);
        LogIn(game);
        // The world is elsewhere, and has a clock of its own.
        Scenes.Lasting.Roots.Single(static node => node.Name == "Time of the world").SetActive(false);
        var before = GameHelper.GetTimestamp();
        game.Program.ShiftClock(TimeSpan.FromSeconds(seconds));
        if (trouble > 0)
            world.Faults.AnswerWith(trouble, times: 2, to: "");
        // With trouble the game needs longer, as it has to ask again after the failed answers.
        game.Run(seconds: trouble > 0 ? 40 : 3);
        // At most 40 seconds are run, and 2 more are allowed for rounding and delay. A clock that
        // followed the device would be off by 3600.
        Assert.InRange(GameHelper.GetTimestamp(), before - 1, before + 42);
    }

    [Theory]
    [InlineData("tribes", 0)]
    [InlineData("languages", 1)]
    public void Only_whole_rules_are_kept_for_the_next_login(string missing, int kept)
    {
        using var game = Start(LoginFlowController.AcceptEverything);
        // The list becomes null and its content moves to a key "other", so the JSON stays valid
        // and only the one rule is missing. Rules without tribes must not be kept; those without
        // languages may.
        world.Faults.ChangeAnswers(answer => answer.Replace($"\"{missing}\":[", $"\"{missing}\":null,\"other\":[", StringComparison.Ordinal), to: "");
        LogIn(game);
        Assert.Equal(kept, Preferences.Plain.Keys.Count(static key => key.StartsWith("BootstrapJson", StringComparison.Ordinal)));
    }

    [Fact]
    public void The_time_that_came_over_a_poor_connection_is_asked_for_again()
    {
        using var game = Start(LoginFlowController.AcceptEverything);
        LogIn(game);
        world.Faults.CutAnswers(6, to: "");
        game.Wait(ServerClock.Measure());
        // The measurement ends without an error but is 2 to 5 seconds off. The clock has to notice
        // by itself that it was poor: within the next 40 seconds it must come to within one
        // second, with no further call from here.
        Assert.InRange(GameHelper.serverTimeDiff, 2, 5);

        game.Run(seconds: 40);
        Assert.InRange(GameHelper.serverTimeDiff, -1, 1);
    }

    [Fact]
    public void Whoever_asks_twice_gets_one_of_each()
    {
        using var game = Start(LoginFlowController.AcceptEverything);
        // The start has already asked for the list, so its request has to be forgotten before
        // counting.
        world.ForgetReceived();
        var flow = ViewModel.GetInstanceOf<LoginFlowController>()!;
        // Done lets the first call run on without waiting for it, so the second arrives while the
        // first is still open. One request and one entry show that they were joined; otherwise the
        // world would be listed twice.
        flow.ShowServerList(showAnimation: true).Done();
        game.Wait(flow.ShowServerList(showAnimation: false));
        Assert.Single(world.Received("worlds"));
        Assert.Single(flow.allServers);

        var form = ViewModel.GetInstanceOf<LoginPanelController>()!;
        (form.username!.Text, form.password!.Text) = (world.PlayerName, world.Password);
        // The same with the login, as when the button is tapped twice: the second call must not
        // send the password again.
        form.Login().Done();
        game.Wait(form.Login());
        game.Run(seconds: 0.5);
        game.Program.Find("Oakwater");
        Assert.Single(world.Received("auth/login"));
        Assert.Empty(game.Program.Errors);
    }

    [Fact]
    public void The_keyboard_is_enough()
    {
        using var game = Start(LoginFlowController.AcceptEverything);
        // Nothing is tapped in this test. Tab has to lead from the name to the password, and Enter
        // has to send the form.
        Focus.Set(ViewModel.GetInstanceOf<LoginPanelController>()!.username!.Field.Node);
        game.Program.Type(world.PlayerName);
        game.Program.Press(Key.Tab);
        game.Program.Type(world.Password);
        game.Program.Press(Key.Enter);
        game.Run(seconds: 1);
        game.Program.Find("Oakwater");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void After_a_wrong_password_the_right_one_is_just_typed(bool isFieldTapped)
    {
        using var game = Start(LoginFlowController.AcceptEverything);
        var form = ViewModel.GetInstanceOf<LoginPanelController>()!;
        form.username!.Text = world.PlayerName;
        Focus.Set(form.password!.Field.Node);
        game.Program.Type("wrong one");
        game.Program.Press(Key.Enter);
        game.Run(seconds: 1);
        if (isFieldTapped)
            game.Program.Tap(form.password.Field.Box.WorldRect.Center);
        // The typed text must replace the refused one. Were it added, the field would hold "wrong
        // one" followed by the right password, and the login would fail again. This has to work
        // both with the focus left after the failure and after a tap into the field.
        game.Program.Type(world.Password);
        game.Program.Press(Key.Enter);
        game.Run(seconds: 1);
        game.Program.Find("Oakwater");
    }

    [Fact]
    public void Another_language_is_there_at_once_and_at_the_next_start()
    {
        using (var game = Start(LoginFlowController.AcceptEverything))
        {
            // The list of worlds speaks the language in which it is asked for.
            var shown = ViewModel.GetInstanceOf<LoginFlowController>()!.allServers[0];
            Assert.Contains("Two months old", shown.subtitle);
            game.Program.TapText("English");
            game.Run(seconds: 0.5);
            game.Program.Find("Passwort");
            // `shown` was taken before the change of language, so the entry itself must be brought
            // up to date, not only replaced by a new one in the list.
            Assert.Contains("Zwei Monate alt", shown.subtitle);
        }

        // Nothing is set beforehand, so the language can only come from the device.
        using var next = Start();
        next.Program.Find("Passwort");
        Assert.Empty(next.Program.Errors);
    }

    [Fact]
    public void Whoever_waits_for_a_silent_server_reads_why()
    {
        StayLoggedIn();
        world.AnswerAfter(seconds: 1000);
        using var game = Start();
        // Long enough for the notice to appear while the first answer is still outstanding.
        game.Run(seconds: 12);
        game.Program.Find(Translate.DoTranslate("main_noConnection"));

        // A world that lives through weeks is no line that is broken, and nothing hides how far it is.
        Velmora.Screens.Shell.CatchingUpNotice.Show(0.1f);
        // The progress is reported a second time after more than a second, and the text about the
        // connection must not have returned by the check.
        game.Run(seconds: 1.1);
        Velmora.Screens.Shell.CatchingUpNotice.Show(0.3f);
        game.Run(seconds: 0.5);
        Assert.Throws<InvalidOperationException>(() => game.Program.Find(Translate.DoTranslate("main_noConnection")));
        // Both texts are on the screen; the one about the world has to lie on the higher canvas,
        // or the waiting sign would cover it.
        Assert.True(Order("shell_worldCatchesUp") > Order("pleaseWait"));

        // Once it is there, those who have waited are answered with their next attempt.
        Velmora.Screens.Shell.CatchingUpNotice.Show(1);
        game.Run(seconds: 0.5);
        Assert.Throws<InvalidOperationException>(() => game.Program.Find(Translate.DoTranslate("main_noConnection")));
        // The catching up is over, but the server stays silent, so after a while the usual text
        // must come back.
        game.Run(seconds: 6);
        game.Program.Find(Translate.DoTranslate("main_noConnection"));

        // Finds the text and returns the order of the canvas it stands on; a higher number lies
        // further up. Find throws if the text is missing.
        int Order(string key) => game.Program.Find(Translate.DoTranslate(key)).Node.GetInParents<Canvas>()!.Order;
    }

    /// <summary>It hangs, or runs on another device with the same home folder.</summary>
    [Fact]
    public void Whoever_waits_for_worlds_that_another_program_keeps_reads_what_to_do()
    {
        const string told = "Another Velmora keeps your worlds and doesn't answer yet. After weeks away it needs a while. If it stays silent, close it, then they open here.";
        StayLoggedIn();
        // The last argument answers whether another program keeps the worlds. With true, the game
        // must give this explanation in place of the usual ones about a lost connection.
        OwnWorlds.Know(world.Address.Authority, world.PlayerName, world.Password, static () => true);
        try
        {
            world.Faults.LoseAnswers(int.MaxValue);
            using var game = Start();
            game.Program.Find(told);
            // The same text is expected at each stage: during the start, at the login while the
            // list is being fetched, and once the list has failed.
            game.RunUntil(static () => ViewModel.GetInstanceOf<LoginFlowController>() is { IsRunning: true }, atMost: 60);
            game.Run(seconds: 2);
            game.Program.Find(told);
            game.RunUntil(static () => ViewModel.GetInstanceOf<LoginFlowController>()!.errorGettingServerList, atMost: 60);
            game.Run(seconds: 0.5);
            game.Program.Find(told);

            world.Faults.Clear();
            game.Program.TapText("Try again");
            game.Run(seconds: 1);
            game.Program.TapText("Log in");
            game.Run(seconds: 1);
            // The answers were back just long enough to get past the list. They are lost again so
            // that now the login itself meets the silence.
            world.Faults.LoseAnswers(int.MaxValue);
            LogIn(game);
            game.Run(seconds: 2);
            game.Program.Find(told);
        }
        finally
        {
            OwnWorlds.Forget();
        }
    }

    [Fact]
    public void Whoever_logs_in_to_a_world_that_catches_up_reads_no_word_of_a_broken_line()
    {
        using var game = Start(LoginFlowController.AcceptEverything);
        var form = ViewModel.GetInstanceOf<LoginPanelController>()!;
        world.AnswerAfter(seconds: 1000);
        Velmora.Screens.Shell.CatchingUpNotice.Show(0.1f);
        LogIn(game);
        // In the test of the silent server the same 12 seconds are enough for the text about the
        // connection. Here the notice has to hold it back.
        game.Run(seconds: 12);
        Assert.Equal("", form.errorText);
        Velmora.Screens.Shell.CatchingUpNotice.Show(1);
        // From now on the silence counts as a broken line again, and the login still waiting must
        // end with that text.
        game.Run(seconds: 20);
        Assert.Equal(Translate.DoTranslate("main_noConnection"), form.errorText);
    }

    [Fact]
    public void A_survey_is_offered_until_the_player_has_answered_it()
    {
        using var game = Start(LoginFlowController.AcceptEverything);
        // Set after the start and before the login. The settings are then read from the world
        // server, which answers as the next line says.
        Velmora.Game.Plugins.OutsideServices.RemoteConfiguration = new Velmora.Game.Plugins.WebConfiguration(new(world.ListAddress, "settings.json"));
        // The entry "odd" is a list where the survey is a text; a value of another kind must not
        // spoil the settings beside it.
        world.Faults.AnswerWith(200, times: int.MaxValue, to: "settings.json", body: """{"player_survey":"https://velmora.example/opinion","odd":[1]}""");
        LogIn(game);
        // Waits until the sign "more" bears a badge, which shows that the settings have arrived.
        // Opened earlier, the menu might not have the survey yet.
        game.RunUntil(static () => Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<BarSymbol>()).Any(static sign => sign is { Node.Name: "more", Badge: not 0 }));
        game.Opener.ShowPopup(DetailWindows.MainMenuPopup);
        game.Run(seconds: 1);
        game.Program.TapText("Survey");
        Assert.StartsWith("https://velmora.example/opinion?player=", Assert.Single(game.Program.Pages).ToString(), StringComparison.Ordinal);

        // Opening the page is no answer, so the survey is still offered. Only "Answered" takes it
        // away.
        game.Run(seconds: 1);
        game.Program.TapText("Survey");
        game.Run(seconds: 1);
        game.Program.TapText("Answered");
        game.Run(seconds: 1);
        Assert.Throws<InvalidOperationException>(() => game.Program.Find("Survey"));
    }

    /// <summary>
    /// Starts a program on the device and lets it run for two seconds. `beforehand` is called after
    /// the game was made with the folder and before Begin, so that it can change stored values
    /// before the start uses them. Earlier requests are forgotten, so later counts belong to this
    /// program. The caller owns the game and has to dispose of it before the next one starts on the
    /// same folder.
    /// </summary>
    private HeadlessGame Start(Action? beforehand = null)
    {
        world.ForgetReceived();
        var game = new HeadlessGame(world: world, dataFolder: device);
        beforehand?.Invoke();
        game.Begin();
        game.Run(seconds: 2);
        return game;
    }

    /// <summary>The start has given up, and the player can read why.</summary>
    private static void AwaitLogin(HeadlessGame game)
    {
        // The controller may not exist yet, and the pattern is simply false for null. The half
        // second afterwards lets the reason appear on the form.
        game.RunUntil(static () => ViewModel.GetInstanceOf<LoginPanelController>() is { IsRunning: true }, atMost: 60);
        game.Run(seconds: 0.5);
    }

    /// <summary>
    /// Fills in the form directly and taps the button; without a password the right one is taken.
    /// The login has to be open already. Success is not checked, so that refused logins can use it
    /// too, and callers must look for the result themselves.
    /// </summary>
    private void LogIn(HeadlessGame game, string? password = null)
    {
        var form = ViewModel.GetInstanceOf<LoginPanelController>()!;
        (form.username!.Text, form.password!.Text) = (world.PlayerName, password ?? world.Password);
        game.Program.TapText("Log in");
        game.Run(seconds: 1);
    }

    /// <summary>
    /// Goes through the main menu as a player does, so the game has to be in the village.
    /// </summary>
    private static void LogOut(HeadlessGame game)
    {
        game.Opener.ShowPopup(DetailWindows.MainMenuPopup);
        game.Run(seconds: 1);
        game.Program.TapText("Log out");
        game.Run(seconds: 1);
    }

    /// <summary>
    /// Runs one whole program and closes it, so that its session is on the device for the next
    /// Start. It toggles the checkboxes and doesn't set them, which works because they are off on a
    /// fresh device; call it once, before other logins. The toggles come before LogIn, since the
    /// login is what should respect them.
    /// </summary>
    private void StayLoggedIn(bool isPasswordKept = false)
    {
        using var game = Start(LoginFlowController.AcceptEverything);
        var form = ViewModel.GetInstanceOf<LoginPanelController>()!;
        form.ToggleStayLoggedInCheckbox();
        if (isPasswordKept)
            form.ToggleRememberPasswordCheckbox();
        LogIn(game);
    }
}
