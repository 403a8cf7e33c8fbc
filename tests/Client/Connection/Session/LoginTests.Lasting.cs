/*
 * Plays whole programs without a screen against a local world server, to see what a stored session
 * does at the next start: it leads into the village, is renewed, or gives way to the login with a
 * reason. The usual path is StayLoggedIn, which leaves a session in the `device` folder, then some
 * damage to the server's sessions, its answers or the stored values, then Start on the same
 * folder. Results are read from the texts on the screen and from the requests the world has
 * received. Start clears that record, so counts concern the latest program alone. StoredSession,
 * Preferences and OwnWorlds are static, which is why changes to them go into the callback of
 * Start, between making the game and its beginning.
 */
using System.IO;
using DODezade;
using DODezade.UIComponents.Windows;
using RestAPI.Client;
using Velmora.Game.Session;

namespace Velmora.Tests.Client.Session;

// Sessions that outlive the program, and what is there again after one was lost.
public sealed partial class LoginTests
{
    /// <summary>
    /// Three kinds of damage: JSON that breaks off and can't be parsed, whole JSON in which the
    /// other rules are missing, and a valid null, which parses but yields no object.
    /// </summary>
    [Theory]
    [InlineData("""{"tribes":[{"id":1""")]
    [InlineData("""{"tribes":[{"id":1}]}""")]
    [InlineData("null")]
    public void Who_stays_logged_in_is_in_the_village_at_once(string damaged)
    {
        StayLoggedIn();
        using (var game = Start())
        {
            game.Program.Find("Oakwater");
            Assert.Empty(world.Received("auth"));
            // The rules of the world are on the device.
            Assert.All(world.ReceivedQueries("bootstrapData"), query => Assert.DoesNotContain("buildings", query.Body, StringComparison.Ordinal));
        }

        // A cookie that has run out is renewed on the way, and rules that were damaged are asked for again.
        world.ExpireSessions();
        world.ForgetReceived();
        // All files in this folder are written over, and still the session has to survive, since
        // the start below must reach the village without a login. It happens between two programs,
        // so that no running game can write its good rules over the damage.
        foreach (var rules in Directory.EnumerateFiles(Path.Combine(device, "preferences")))
            File.WriteAllText(rules, damaged);
        using (var game = Start())
        {
            game.Program.Find("Oakwater");
            // Only the login is ruled out this time, not auth as a whole: the expired cookie has
            // to be renewed, and that goes through auth/refresh.
            Assert.Empty(world.Received("auth/login"));
            // Before anything that needs them.
            Assert.Contains("buildings", world.ReceivedQueries("bootstrapData")[0].Body, StringComparison.Ordinal);
        }
    }

    /// <summary>Whoever keeps it finds out while the program starts.</summary>
    [Fact]
    public void Who_stays_logged_in_to_a_world_that_was_deleted_comes_to_the_login()
    {
        StayLoggedIn();
        world.ForgetReceived();
        // Start doesn't fit here, because it begins without a promise. This test needs the moment
        // in between: the game runs for a second while the promise is open, the stored cookie
        // changes, and only then may the start go on.
        using var game = new HeadlessGame(world: world, dataFolder: device);
        var worldsAreUp = new Promise();
        game.Begin(worldsAreUp);
        game.Run(seconds: 1);
        StoredSession.Cookie = "";
        worldsAreUp.Resolve();
        AwaitLogin(game);
        // No query for the player at all shows that the start looks at the session after the
        // promise is resolved. Had it read the cookie at Begin, it would have asked with the old
        // one.
        Assert.Empty(world.ReceivedQueries("ownPlayer"));
    }

    /// <summary>
    /// Both rows send the same HTML page. A status of 200 must not pass for success when the body
    /// is no answer of the game.
    /// </summary>
    [Theory]
    [InlineData(503)]
    [InlineData(200)]
    public void Who_stays_logged_in_reads_that_the_server_is_closed_and_goes_on_when_it_opens(int status)
    {
        StayLoggedIn();
        world.Faults.AnswerWith(status, int.MaxValue, to: "", body: "<html>");
        using var game = Start();
        AwaitLogin(game);
        game.Program.Find("The game server is in trouble. Please try again in a moment.");

        world.Faults.Clear();
        game.Program.TapText("Try again");
        game.Run(seconds: 2);
        // Nobody logs in again here, so reaching the village shows that the trouble has left the
        // stored session alone.
        game.Program.Find("Oakwater");
    }

    [Theory]
    [InlineData("")]
    [InlineData("auth")]
    public void Who_was_banned_while_away_reads_so(string where)
    {
        StayLoggedIn();
        world.ExpireSessions();
        // The ban is met at different addresses, one of them auth, where the expired session would
        // be renewed. Both ways must end in the same window.
        world.Faults.AnswerWith(463, int.MaxValue, to: where);
        using var game = Start();
        AwaitLogin(game);
        game.Program.Find("Your account is banned");
        // The whole list is compared, so that a second window, or the same one opened twice, fails
        // as well.
        Assert.Equal([DetailWindows.BannedPopup], game.Windows.OpenWindows.Select(static window => window.WindowID));
    }

    [Fact]
    public void Of_two_programs_in_two_worlds_the_next_start_follows_one_as_a_whole()
    {
        Preferences.Open(device);
        (StoredSession.Address, StoredSession.StaysLoggedIn, StoredSession.Cookie) = ("near.example", true, "near");
        Preferences.SaveAll();
        // These two hold on to the stores of the first opening. After the next Open they play the
        // other program, while StoredSession works with the newly opened stores; so one process
        // can act as two.
        var (plain, secret) = (Preferences.Plain, Preferences.Protected);
        Preferences.Open(device);

        plain.SetText("lastServerBaseUrl", "far.example");
        plain.SetInt("stayLoggedIn", 0);
        secret.SetText("lastCookie", "far");
        plain.Save();
        secret.Save();
        // Only the cookie is set anew, yet address and flag must come back as well. Joined key by
        // key, the device would hold far.example, 0 and "near, renewed": the cookie of one world
        // with the address of another.
        StoredSession.Cookie = "near, renewed";
        Preferences.SaveAll();
        Preferences.Open(device);
        Assert.Equal(("near.example", true, "near, renewed"), (StoredSession.Address, StoredSession.StaysLoggedIn, StoredSession.Cookie));

        // Nor does the second make a key of its own, with which the first could no longer read its passwords.
        secret.SetText("passwordKey", "first");
        secret.Save();
        new Credentials("Salt Road", "1").Password = "kept";
        Assert.Equal("first", Preferences.Protected.GetText("passwordKey"));
        // Preferences is static and would otherwise stay open on a folder that Dispose is about to
        // delete.
        Preferences.Open(null);
    }

    /// <summary>The rules on the device are from winter, and hold the world's time zone as it was then.</summary>
    [Fact]
    public void After_the_change_to_summer_time_the_clock_of_the_world_is_right()
    {
        StayLoggedIn();
        // The closing quote belongs to the pattern, so only the end of a JSON text is changed: an
        // offset of +00:00 becomes +01:00, which is the 3600 seconds expected below. The rules on
        // the device were fetched before this line and still have the old offset.
        world.Faults.ChangeAnswers(static answer => answer.Replace("00:00\"", "01:00\"", StringComparison.Ordinal), times: int.MaxValue, to: "");
        using var game = Start();
        game.Program.Find("Oakwater");
        Assert.Equal(3600, BootstrapData.Get().serverTimeUtcOffsetSeconds);
    }

    /// <summary>
    /// Each row spoils one value, and null keeps the other as it was stored. A host can't contain a
    /// space, nor a header a line break, so the failure comes while the request is being made and
    /// not from the server.
    /// </summary>
    [Theory]
    [InlineData("a b", null)]
    [InlineData(null, "a\nb")]
    public void A_session_that_makes_no_sense_leads_to_the_login(string? address, string? cookie)
    {
        StayLoggedIn();
        using var game = Start(() => (StoredSession.Address, StoredSession.Cookie) = (address ?? StoredSession.Address, cookie ?? StoredSession.Cookie));
        game.Run(seconds: 5);
        game.Program.Find("Welcome back");
    }

    [Fact]
    public void Another_world_never_sees_the_session_and_password_of_this_one()
    {
        StayLoggedIn(isPasswordKept: true);
        using var other = HeadlessGame.MakeWorld(new() { Name = "Salt Road", Speed = 3, Size = 101 });
        world.List(other);
        // The player tries another world, and closes the game because nobody answers there.
        using (var game = Start(static () => StoredSession.StaysLoggedIn = false))
        {
            var worlds = ViewModel.GetInstanceOf<LoginFlowController>()!;
            worlds.SelectServer(worlds.allServers.Single(static it => it.name == "Salt Road"));
            game.Run(seconds: 0.5);
            // The flag was set to false before the start, so this one toggle turns it on again.
            // Now the player wants to stay logged in, Salt Road is chosen, and the only session
            // ever granted is that of the first world.
            ViewModel.GetInstanceOf<LoginPanelController>()!.ToggleStayLoggedInCheckbox();
            // The login goes out but its answer is lost, so the game gets no session from Salt
            // Road that it could rightly use later.
            other.Faults.LoseAnswers(times: 100, to: "auth/login");
            LogIn(game);
        }

        other.Faults.Clear();
        // Start clears the record of `world` alone. Without this line the login tried above would
        // still be counted against the next program.
        other.ForgetReceived();
        using (var game = Start())
            game.Program.Find("Welcome back");
        Assert.Empty(other.Received("auth"));
        Assert.Empty(other.ReceivedQueries(""));
    }

    [Fact]
    public void Where_a_world_has_moved_the_session_goes_on_at_its_new_address()
    {
        StayLoggedIn();
        // Only the address is wrong; cookie and world id stay as stored. The first attempt fails
        // there, and the second has to take the address at which the world is listed now, without
        // a new login.
        using var game = Start(static () => StoredSession.Address = "127.0.0.1:9");
        AwaitLogin(game);
        game.Program.TapText("Try again");
        game.Run(seconds: 2);
        game.Program.Find("Oakwater");
        Assert.Empty(world.Received("auth/login"));
    }

    [Fact]
    public void Whoever_was_in_a_world_that_is_no_more_hears_so_before_another_is_offered()
    {
        StayLoggedIn();
        using var other = HeadlessGame.MakeWorld(new() { Name = "Salt Road", Size = 101 });
        world.Faults.LoseAnswers(int.MaxValue, to: "");
        // Made by hand, since Start plays on `world`. This program is given Salt Road, while the
        // session on the device belongs to a world that is not listed and doesn't answer either.
        using var game = new HeadlessGame(world: other, dataFolder: device);
        game.Begin();
        AwaitLogin(game);
        game.Program.Find($"{StoredSession.WorldName} is no longer in the list of worlds.");
        game.Program.Find("Salt Road");
        // Find throws when a text is not on the screen. The old world is silent as well as gone,
        // and the player should read only the reason that explains it.
        Assert.Throws<InvalidOperationException>(() => game.Program.Find("Lost connection to the game server."));
    }

    [Fact]
    public void A_session_whose_world_is_forgotten_is_tried_nowhere()
    {
        StayLoggedIn();
        // Cookie and address stay as they were. The changed world id alone must be enough to keep
        // the session from being sent anywhere.
        using var game = Start(static () => StoredSession.WorldId = "");
        game.Program.Find("Log in");
        Assert.Empty(world.Received("auth"));
    }

    [Theory]
    [InlineData(true, "Oakwater")]
    [InlineData(false, "Welcome back")]
    public void A_session_that_is_gone_begins_anew_with_the_remembered_password(bool isPasswordKept, string seen)
    {
        StayLoggedIn(isPasswordKept);
        // Harder than ExpireSessions, after which a cookie can still be renewed: here the server
        // no longer knows the session, and only a new login helps.
        world.With(it => it.State.Sessions.Clear());
        using var game = Start();
        game.Program.Find(seen);
        // The test itself doesn't log in after Start, so the one login with a kept password is the
        // program's own. Without a password there is none, and the player reads the reason at the
        // form.
        Assert.Equal(isPasswordKept ? 1 : 0, world.Received("auth/login").Count);
        if (!isPasswordKept)
            game.Program.Find("Your session has ended. Please log in again.");
    }

    [Fact]
    public void Whoever_stays_logged_in_hears_of_a_new_version_and_keeps_the_session()
    {
        StayLoggedIn();
        world.Faults.AnswerWith(470, int.MaxValue, to: "");
        using var game = Start();
        game.Program.Find("There is a new version");
        world.Faults.Clear();
        // The window has to be closed before the button of the login beneath it is used. The
        // answers are already right again by then, so the next attempt goes through.
        game.Program.Press(Key.Escape);
        game.Run(seconds: 1);
        game.Program.TapText("Try again");
        game.Run(seconds: 2);
        game.Program.Find("Oakwater");
    }

    [Fact]
    public void Whoever_stays_logged_in_is_asked_for_new_terms()
    {
        StayLoggedIn();
        using var game = Start(static () => Preferences.Plain.SetInt("TOSaccepted", 1));
        game.Program.Find("Oakwater");
        game.Program.TapText("Accept and play");
        game.Run(seconds: 1);
        Assert.Empty(game.Windows.OpenWindows);
        // A closed window alone would not show that the consent was kept, so the state is asked
        // for as well.
        Assert.False(LoginFlowController.CheckForTosNotAccepted());
    }

    [Fact]
    public void A_cookie_of_somebody_else_hides_no_session()
    {
        world.Faults.CookieBefore = "route=b7; Path=/";
        using var game = Start(LoginFlowController.AcceptEverything);
        LogIn(game);
        game.Program.Find("Oakwater");
        world.ExpireSessions();
        // The caller notices nothing of the expired session: the command waits for the renewal and
        // ends without an error. That works only if the game has picked its own cookie out from
        // beside the foreign one.
        Assert.Null(game.Wait(StageServiceProvider.Get<IRestApiService>().DebugApi.BaseDebugCommand(new("resource --fillup"))).Error);
        Assert.Single(world.Received("auth/refresh"));
        game.Program.Find("Oakwater");
    }

    [Fact]
    public void A_hiccup_at_the_start_ends_no_session()
    {
        StayLoggedIn();
        // Without rules on the device the start has to fetch them, so the failed answer meets a
        // program that can't do without it.
        foreach (var rules in Directory.EnumerateFiles(Path.Combine(device, "preferences")))
            File.Delete(rules);
        world.Faults.AnswerWith(500, to: "");
        using (var game = Start())
            game.Program.Find("Oakwater");
        // The second start shows that the failure has not cost the stored session, which the first
        // alone could hide behind a new login.
        using (var game = Start())
        {
            game.Program.Find("Oakwater");
            Assert.Empty(world.Received("auth/login"));
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(503)]
    [InlineData(403, "<html>")]
    [InlineData(200, "<html>")]
    public void A_renewal_that_finds_nobody_is_tried_again(int status, string? page = null)
    {
        using var game = Start(LoginFlowController.AcceptEverything);
        LogIn(game);
        world.ExpireSessions();
        if (status > 0)
            world.Faults.AnswerWith(status, times: 3, to: "auth/refresh", body: page);
        else
            world.Faults.LoseAnswers(times: 3, to: "auth/refresh");

        var command = StageServiceProvider.Get<IRestApiService>().DebugApi.BaseDebugCommand(new("resource --fillup"));
        // Asked while the command is still open, so that two requests meet the expired session at
        // the same time.
        OwnPlayer.Get(forceRefresh: true);
        Assert.Null(game.Wait(command).Error);
        game.Run(seconds: 1);
        game.Program.Find("Oakwater");
        // Three failures and one success make 4. The two requests have to share a renewal; if each
        // renewed for itself, the count would be higher.
        Assert.Equal(4, world.Received("auth/refresh").Count);
    }

    [Fact]
    public void A_session_that_ends_while_playing_leads_back_to_the_login()
    {
        using var game = Start(LoginFlowController.AcceptEverything);
        // The password is remembered, so the game would be able to log in by itself. The last
        // check of the test shows that it leaves this to the player.
        ViewModel.GetInstanceOf<LoginPanelController>()!.ToggleRememberPasswordCheckbox();
        LogIn(game);
        world.With(it => it.State.Sessions.Clear());
        world.ForgetReceived();

        // ToArray sends the three commands now. Select alone is lazy and would send them only when
        // the check below goes through them, long after the session has ended. Each must then fail
        // with an error instead of waiting for ever.
        var commands = Enumerable.Range(0, 3).Select(static _ => StageServiceProvider.Get<IRestApiService>().DebugApi.BaseDebugCommand(new("resource --fillup"))).ToArray();
        OwnPlayer.Get(forceRefresh: true);
        game.Run(seconds: 2);
        game.Program.Find("Welcome back");
        game.Program.Find("Your session has ended. Please log in again.");
        Assert.All(commands, static command => Assert.IsType<ApiException>(command.Error));
        Assert.DoesNotContain(game.Program.Errors, static error => error.ToString().Contains("registry", StringComparison.Ordinal));
        // The player decides whether to go on.
        Assert.Empty(world.Received("auth/login"));
    }

    /// <summary>As when another window has logged out, or the device has slept for a month.</summary>
    [Fact]
    public void In_a_world_of_this_device_the_game_goes_on_without_a_login()
    {
        StayLoggedIn();
        // With address, name and password known to OwnWorlds, the game can log in without asking.
        // That is the difference to the test before, where a lost session leads to the form.
        using var game = Start(() => OwnWorlds.Know(world.Address.Authority, world.PlayerName, world.Password));
        try
        {
            world.With(static it => it.State.Sessions.Clear());
            var order = StageServiceProvider.Get<IRestApiService>().DebugApi.BaseDebugCommand(new("resource --fillup"));
            OwnPlayer.Get(forceRefresh: true);
            Assert.Null(game.Wait(order).Error);
            game.Run(seconds: 2);
            game.Program.Find("Oakwater");
            Assert.Single(world.Received("auth/login"));

            LogOut(game);
            game.Program.Find("Log in");
            Assert.Empty(StoredSession.Cookie);
            // Still 1, the login from before: after a logout the game must not use the known
            // password to go straight back in.
            Assert.Single(world.Received("auth/login"));
        }
        finally
        {
            OwnWorlds.Forget();
        }
    }

    [Fact]
    public void A_letter_that_was_being_written_when_the_session_ended_is_there_again()
    {
        using var game = Start(LoginFlowController.AcceptEverything);
        LogIn(game);
        var friend = world.With(static it => it.State.Players[1].Id);
        var letter = game.Opener.ShowNewMessagePopup(Player.Get(friend))!;
        (letter.subject, letter.message) = ("The road", "Shall we");
        game.Run(seconds: 1);
        world.With(static it => it.State.Sessions.Clear());
        OwnPlayer.Get(forceRefresh: true);
        game.Run(seconds: 2);
        game.Program.Find("Welcome back");

        LogIn(game);
        // Opened without a recipient this time, so the friend checked below can only come from the
        // kept letter.
        letter = game.Opener.ShowNewMessagePopup()!;
        game.Run(seconds: 1);
        Assert.Equal(("The road", "Shall we", friend), (letter.subject, letter.message, letter.recipients.Single().player!.id));
        letter.Leave();
        game.Run(seconds: 1);
        game.Program.TapText("Throw away");
        Assert.Equal("", game.Opener.ShowNewMessagePopup()!.message);
    }

    [Fact]
    public void A_letter_that_the_end_of_the_program_took_is_there_at_the_next_start()
    {
        using (var game = Start(LoginFlowController.AcceptEverything))
        {
            LogIn(game);
            var begun = game.Opener.ShowNewMessagePopup()!;
            (begun.subject, begun.message) = ("The road", "Shall we");
            // The letter has to be kept while it is being written. The check comes before Quit, so
            // it can't be satisfied by something that is saved only on the way out. It looks
            // through the texts and needs no name of a key.
            game.Run(seconds: 3);
            // Some ends come without a word.
            Assert.Contains(Preferences.Protected.Keys, static key => Preferences.Protected.GetText(key).Contains("Shall we", StringComparison.Ordinal));
            Device.Quit();
        }

        using (var game = Start())
        {
            LogIn(game);
            Assert.Equal("Shall we", game.Opener.ShowNewMessagePopup()!.message);
            game.Run(seconds: 1);
            // Unlike Quit above, Close first asks about the open letter. The program may end only
            // after the answer, and the thrown away letter must not return at the third start.
            Device.Close();
            game.Run(seconds: 1);
            game.Program.TapText("Throw away");
            Assert.True(Device.IsQuitting);
        }

        using (var game = Start())
        {
            LogIn(game);
            Assert.Equal("", game.Opener.ShowNewMessagePopup()!.message);
        }
    }

    [Fact]
    public void Whoever_wants_to_stay_logged_in_need_not_say_so_after_each_lost_session()
    {
        StayLoggedIn();
        using (var game = Start())
        {
            world.With(it => it.State.Sessions.Clear());
            OwnPlayer.Get(forceRefresh: true);
            game.Run(seconds: 2);
            // Only name and password are filled in; the checkbox is not touched. The next program
            // must still find its session, so the wish to stay has outlived the lost one.
            LogIn(game);
            game.Program.Find("Oakwater");
        }

        using (var game = Start())
        {
            game.Program.Find("Oakwater");
            Assert.Empty(world.Received("auth/login"));
            LogOut(game);
            Assert.Equal("", ViewModel.GetInstanceOf<LoginPanelController>()!.errorText);
        }

        // The logout before was the player's own, and it ends the staying too: this start stops at
        // the login.
        using (var game = Start())
            game.Program.Find("Welcome back");
    }
}
