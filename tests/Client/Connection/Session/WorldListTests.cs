/*
 * Checks the way to a world before the login: how LoginFlowController sorts worlds into regions,
 * which screen it begins on, and what it does when the list is late, moved, broken or refused. The
 * constructor begins a headless game, gives it a second and fetches the flow, and the tests work
 * on these two. Some pass worlds made by World straight to FillServerInfos; others change the
 * answers of the game's own server through Faults and let ShowServerList fetch them. Game.Run lets
 * time pass between a step and its check.
 */
using System.Text.Json;
using DODezade;
using RADadedudev.GraphQL;
using Velmora.LocalWorld;

namespace Velmora.Tests.Client.Session;

public sealed class WorldListTests : IDisposable
{
    /// <summary>
    /// Becomes the start of the worlds that World makes: one day after the epoch in seconds, so
    /// they have long begun.
    /// </summary>
    private const string Day = "86400";
    private readonly HeadlessGame game = new();
    private readonly LoginFlowController flow;

    public WorldListTests()
    {
        LoginFlowController.AcceptEverything();
        game.Begin();
        game.Run(seconds: 1);
        flow = ViewModel.GetInstanceOf<LoginFlowController>()!;
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Both late starts hide the world because they count as seconds: read as milliseconds,
    /// 1700000000000 would be in the past and the world would show. A domain of "3" has to count as
    /// unknown, although .NET's enum parsing accepts numbers. An unknown domain leaves the world
    /// listed without a region, unless its groups name some.
    /// </summary>
    [Theory]
    [InlineData("""{"domain":"europe"}""", "Europe", "Europe")]
    [InlineData("""{"domain":"nowhere"}""", "", "None")]
    [InlineData("""{"domain":"3"}""", "", "None")]
    [InlineData("""{"domain":"Berlin","metadata":{"name":"A","type":"LocalServer","mainpageGroups":["Asia","Europe"]}}""", "Asia Europe", "Europe")]
    [InlineData("""{"domain":"Asia","flags":{"showInApp":"false"}}""", "hidden", "")]
    [InlineData("""{"domain":"Asia","start":99999999999}""", "hidden", "")]
    [InlineData("""{"domain":"Asia","start":1700000000000}""", "hidden", "")]
    public void A_world_is_listed_in_its_regions(string json, string regions, string domain)
    {
        // Fills in an id, and flags and metadata where the row has none, so that each row states
        // just what it is about.
        var data = JsonSerializer.Deserialize<ServerData>(json)!;
        (data.uuid, data.flags, data.metadata) = ("w", data.flags ?? new() { ["showInApp"] = "1" }, data.metadata ?? new() { name = "A" });
        flow.FillServerInfos([data]);

        var world = flow.allServers.Find(server => server.uuid == "w");
        // The word "hidden" keeps a world that is missing apart from one that is listed in no
        // region.
        Assert.Equal(regions, world is null ? "hidden" : string.Join(' ', flow.regions.Select(region => region.domain)));
        Assert.Equal(domain, world?.domain.ToString() ?? "");
    }

    [Theory]
    [InlineData("", "RegionSelection", "")]
    [InlineData("b", "LoginScreen", "b")]
    [InlineData("a b", "MyServersScreen", "")]
    public void The_choice_begins_where_the_player_left_it(string saved, string state, string chosen)
    {
        // Has to come before FillServerInfos, which picks the first screen by the saved worlds:
        // none leads to the regions, one straight to its login, two to the player's own list.
        flow.PutSavedServerStrings([.. saved.Split(' ', StringSplitOptions.RemoveEmptyEntries)]);
        flow.FillServerInfos([World("a", "Europe"), World("b", "Asia"), World("c", "Asia")]);
        Assert.Equal(state, flow.loginState.ToString());
        if (chosen.Length > 0)
            Assert.Equal(chosen, flow.selectedServer!.uuid);
    }

    [Fact]
    public void Whoever_only_looks_at_the_other_worlds_can_go_back_to_his()
    {
        flow.SelectServer(flow.allServers[0]);
        game.Run(seconds: 0.5);
        game.Program.TapText("Change");
        game.Run(seconds: 0.5);
        Assert.Equal(LoginFlowController.LoginState.ServerSelection, flow.loginState);
        game.Program.Press(Key.Escape);
        // Looking round must not drop the former choice, since Escape leads back to the login of
        // that same world.
        Assert.Equal((LoginFlowController.LoginState.LoginScreen, flow.allServers[0]), (flow.loginState, flow.selectedServer));
    }

    /// <summary>However long ago that was.</summary>
    [Fact]
    public void A_world_that_has_ended_says_so_wherever_it_is_listed()
    {
        const string ended = "Ended on day 143";
        var over = World("a", "Europe", game.World.Address.ToString());
        // An end 143 full days and one hour after the start: the text counts whole days, so the
        // hour doesn't make it 144.
        over.end = over.start + (143 * 86_400) + 3600;
        flow.PutSavedServerStrings(["a", "b"]);
        flow.FillServerInfos([over, World("b", "Europe")]);
        // The first step does nothing, because two saved worlds already lead to the player's own
        // list. The others go on to the region's list and to the world's login, and the text has
        // to be found at each stop.
        foreach (var go in new Action[] { static () => { }, () => flow.SelectRegion(ServerDomain.Europe), () => flow.SelectServer(flow.allServers[0]) })
        {
            go();
            game.Run(seconds: 1);
            game.Program.Find(ended);
        }
    }

    [Theory]
    [InlineData("worlds.example")]
    [InlineData("http://")]
    public void A_world_at_an_odd_address_can_be_chosen_all_the_same(string address)
    {
        var data = World("a", "Asia");
        data.metadata!.url = address;
        // One address lacks its scheme and the other its host, so neither makes an absolute Uri. A
        // list of one world selects it without a tap, and that must still happen.
        flow.FillServerInfos([data]);
        Assert.Equal("a", flow.selectedServer?.uuid);
    }

    [Fact]
    public void A_world_without_an_id_takes_nothing_else_with_it()
    {
        flow.PutSavedServerStrings(["", "a"]);
        flow.FillServerInfos([World("", "Asia"), World("a", "Asia")]);
        // Removes the world with the empty id; the saved "a" must survive it.
        flow.RemoveSavedServer(flow.allServers[0]);
        Assert.Equal(["a"], flow.GetSavedServerStrings());
        Assert.False(LoginFlowController.CheckForTosNotAccepted());
    }

    /// <summary>
    /// A count isn't the highest id, as 4 and 5 are left out: five tribes are 1, 2, 3, 6 and 7, and
    /// a sixth adds 8.
    /// </summary>
    [Theory]
    [InlineData(3, "1 2 3")]
    [InlineData(5, "1 2 3 6 7")]
    [InlineData(6, "1 2 3 6 7 8")]
    public void The_number_of_tribes_says_which(int count, string tribes)
    {
        var world = new ServerInfo();
        world.Describe(new() { tribes = count });
        Assert.Equal(tribes, string.Join(' ', world.tribes));
    }

    [Fact]
    public void One_broken_entry_costs_only_itself()
    {
        // Puts two broken entries ahead of the real one, a bare number and an object whose flags
        // are a number. Each is reported once, hence the two errors, and the real world still
        // arrives.
        game.World.Faults.ChangeAnswers(list => list.Replace("[{", """[7,{"uuid":"y","flags":7},{""", StringComparison.Ordinal), to: "worlds");
        game.Wait(flow.ShowServerList(showAnimation: true));
        Assert.Equal("Amber Coast", Assert.Single(flow.allServers).name);
        Assert.Equal(2, game.Program.Errors.Count);
    }

    /// <summary>
    /// The values have the wrong type or size: a text for a list, an object for a language, a text
    /// for the speed. 1e30 is beyond the range of a long and, unlike a late start that fits, must
    /// not hide the world.
    /// </summary>
    [Theory]
    [InlineData("\"languages\":\"en\"")]
    [InlineData("\"languages\":[{}]")]
    [InlineData("\"start\":1e30")]
    [InlineData("\"end\":0", "\"fast\"")]
    public void One_odd_value_keeps_no_world_out(string odd, string speed = "3")
    {
        game.World.Faults.ChangeAnswers(
            list => list.Replace("[{", $$$"""[{"uuid":"x","flags":{"showInApp":"1"},"metadata":{"name":"Salt Road","speed":{{{speed}}}},{{{odd}}}},{""", StringComparison.Ordinal), to: "worlds");
        game.Wait(flow.ShowServerList(showAnimation: false));
        Assert.Equal(["Salt Road", "Amber Coast"], flow.allServers.Select(static world => world.name));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    public void A_list_that_has_moved_is_followed_to_its_new_place(int secondsOfSilence)
    {
        // Shares the game's clock, so that time passes for both servers alike.
        using var old = WorldServer.Start(new() { Clock = game.World.Clock, Settings = new() { Size = 101 } });
        old.Faults.LoseAnswers(int.MaxValue);
        ConfigGraphQL.Current.serverListUrl = old.ListAddress.ToString();
        var list = flow.ShowServerList(showAnimation: false);
        game.Run(secondsOfSilence);
        // Set after the request has begun, at once or after four seconds of silence, so the flow
        // has to find the new place even if the old one kept quiet at first.
        old.Faults.Redirect = game.World.ListAddress.ToString();
        game.Wait(list);
        Assert.False(flow.errorGettingServerList);
        Assert.Equal("Amber Coast", Assert.Single(flow.allServers).name);

        // Mostly it has moved on to "https": here nobody there can be trusted.
        using var safe = new Stranger();
        old.Faults.Redirect = safe.Address.ToString();
        flow.ShowServerList(showAnimation: false).Done();
        game.Run(seconds: 0.2);
        Assert.Equal("serverDoubtful", flow.listExcuse);
    }

    [Fact]
    public void Of_many_worlds_a_few_are_asked_at_once_and_all_in_the_end()
    {
        // Drops what was asked while the game began, or the count of six would be off.
        game.World.ForgetReceived();
        game.World.AnswerAfter(seconds: 1);
        flow.FillServerInfos([.. Enumerable.Range(0, 30).Select(number => World($"{number}", "Asia", game.World.Address.ToString()))]);
        game.Run(seconds: 0.5);
        Assert.Equal(6, game.World.Received("info").Count);
        // Thirty worlds, six at a time and one second an answer, make five rounds or about five
        // seconds; the 8.5 seconds in all leave room.
        game.Run(seconds: 8);
        Assert.All(flow.allServers, static world => Assert.NotNull(world.detailedInfo));
    }

    [Theory]
    [InlineData("{}", 0)]
    [InlineData("""{"artefactsDate":1700000000,"artefactsInDays":0}""", 1)]
    public void Only_what_a_world_has_a_date_for_is_announced(string info, int announced)
    {
        // Both worlds ask the same server, so the changed answer has to hold for more than one
        // request.
        game.World.Faults.ChangeAnswers(_ => info, times: int.MaxValue, to: "info");
        // Two worlds, because a single one would be selected at once and its list with the details
        // skipped.
        flow.FillServerInfos([World("a", "Asia", game.World.Address.ToString()), World("b", "Asia", game.World.Address.ToString())]);
        flow.SelectRegion(flow.regions[0].domain);
        game.Run(seconds: 1);
        flow.SwitchServerDetailsOpen(flow.allServers[0]);
        game.Run(seconds: 1);
        var here = Translate.DoTranslate("loginPage_here");
        // Counts the labels with this text on all canvases: none without a date, one for the
        // single date given.
        Assert.Equal(announced, Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<Label>()).Count(label => label.Text == here));
    }

    /// <summary>
    /// Six tribes are all known and get their names; nine are more than the game can name, so the
    /// bare number is shown.
    /// </summary>
    [Theory]
    [InlineData(6, "Forest Kin")]
    [InlineData(9, "9")]
    public void A_world_names_its_tribes_if_all_are_known(int tribes, string said)
    {
        game.World.Faults.ChangeAnswers(_ => $$"""{"tribes":{{tribes}},"wwLevel":43}""", times: int.MaxValue, to: "info");
        flow.FillServerInfos([World("a", "Asia", game.World.Address.ToString()), World("b", "Asia", game.World.Address.ToString())]);
        flow.SelectRegion(flow.regions[0].domain);
        game.Run(seconds: 1);
        flow.SwitchServerDetailsOpen(flow.allServers[0]);
        game.Run(seconds: 1);
        game.Program.Find(said);
        game.Program.Find("Level 43");
    }

    [Fact]
    public void Somebody_who_can_not_prove_to_be_the_server_is_not_called_a_bad_line()
    {
        using var stranger = new Stranger();
        // The certificate is self-signed, so the handshake fails before any list is sent. The
        // excuse must speak of a doubtful server, as a refused certificate says nothing about the
        // line.
        ConfigGraphQL.Current.serverListUrl = stranger.Address.ToString();
        flow.ShowServerList(showAnimation: false).Done();
        game.Run(seconds: 0.2);
        Assert.Equal("serverDoubtful", flow.listExcuse);
    }

    /// <summary>
    /// An empty array is well-formed, but a list without worlds counts as an error just as a page
    /// or an object does.
    /// </summary>
    [Theory]
    [InlineData("<html>Closed</html>")]
    [InlineData("{}")]
    [InlineData("[]")]
    public void What_is_no_list_is_an_error(string answer)
    {
        game.World.Faults.ChangeAnswers(_ => answer, to: "worlds");
        game.Wait(flow.ShowServerList(showAnimation: false));
        Assert.True(flow.errorGettingServerList);
    }

    /// <summary>He can do nothing about his connection.</summary>
    [Theory]
    [InlineData(503, "The game server is in trouble. Please try again in a moment.")]
    [InlineData(429, "The game server is in trouble. Please try again in a moment.")]
    [InlineData(404, "The list of worlds doesn't come. Check your connection and try again.")]
    public void A_server_in_trouble_is_not_called_a_bad_connection(int status, string told)
    {
        game.World.Faults.AnswerWith(status, to: "worlds", body: "<html>");
        game.Wait(flow.ShowServerList(showAnimation: false));
        flow.SetLoginState(LoginFlowController.LoginState.ServerSelection);
        game.Run(seconds: 0.5);
        game.Program.Find(told);
        game.Program.TapText("Try again");
        game.Run(seconds: 1);
        // The second try gets a proper list, and the error of the first must not stay behind.
        Assert.False(flow.errorGettingServerList);
    }

    /// <summary>From his own worlds he comes to all of them, and back.</summary>
    [Theory]
    [InlineData("Europe", "ServerSelection")]
    [InlineData("Asia", "RegionSelection")]
    public void Of_one_region_nobody_is_asked_for_it(string second, string state)
    {
        // Two saved worlds make the flow begin at the player's own list, where "Add a world" is
        // found. If both are in Europe, the choice of a region is skipped; with one in Asia it has
        // to be made.
        flow.PutSavedServerStrings(["a", "b"]);
        flow.FillServerInfos([World("a", "Europe"), World("b", second)]);
        game.Run(seconds: 0.5);
        game.Program.TapText("Add a world");
        game.Run(seconds: 0.5);
        Assert.Equal(state, flow.loginState.ToString());
        game.Program.TapText("My worlds (2)");
        Assert.Equal(LoginFlowController.LoginState.MyServersScreen, flow.loginState);
    }

    [Fact]
    public void The_way_into_the_last_world_of_a_full_page_is_on_the_screen()
    {
        // Seven worlds, numbered 0 to 6, so "World 6" is the last row; after it is chosen,
        // "Continue" must still be within reach of a tap.
        flow.FillServerInfos([.. Enumerable.Range(0, 7).Select(number => World($"World {number}", "Asia", game.World.Address.ToString()))]);
        game.Run(seconds: 1);
        game.Program.TapText("World 6");
        game.Run(seconds: 1);
        game.Program.TapText("Continue");
        Assert.Equal("World 6", flow.selectedServer?.uuid);
    }

    /// <summary>
    /// The id serves as the name too, which lets a test tap a world by its id. Without an address
    /// the url stays null; tests that need a world's details pass the address of the game's own
    /// server.
    /// </summary>
    private static ServerData World(string id, string domain, string? address = null) =>
        new() { uuid = id, domain = domain, flags = new() { ["showInApp"] = "true" }, metadata = new() { name = id, url = address }, start = long.Parse(Day, System.Globalization.CultureInfo.InvariantCulture) };
}
