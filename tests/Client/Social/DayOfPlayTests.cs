/*
 * Makes the world produce examples of reports, news and notices, opens the screens that tell of
 * them, and reads the visible labels for anything that is not plain language. Each test creates
 * its own client in the given language, and the first one also spoils the names in the world with
 * signs that are easily encoded twice. Read does the checking: it lets the screen settle, tests
 * each running label against NotForReaders and keeps the text. Coverage is checked as well, by
 * comparing the kinds found with the enums or classes that define them.
 */
using System.Text.RegularExpressions;
using DODezade.MainUI.SwipeableMenus;
using DODezade.UIComponents.Windows.AllianceInfo;
using DODezade.UIComponents.Windows.Reports;
using Velmora.Framework;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Reports;
using Velmora.Screens.Main;
using AllianceEvent = Velmora.LocalWorld.Simulation.Alliances.AllianceEvent;

namespace Velmora.Tests.Client.Social;

/// <summary>All that happens to a player and around him is told in words: no key without a text, no code, no encoded sign.</summary>
public sealed partial class DayOfPlayTests : IDisposable
{
    private readonly List<string> read = [];
    /// <summary>
    /// Not made here, because the language comes with each case. A test has to set it before
    /// anything else.
    /// </summary>
    private HeadlessClient client = null!;

    public void Dispose() => client.Dispose();

    [Theory]
    [InlineData("en-US")]
    [InlineData("de-DE")]
    public void Every_report_and_all_news_can_be_read(string language)
    {
        client = new(GiveDifficultNames, language: language);

        client.Wait(StageServiceProvider.Get<IRestApiService>().DebugApi.BaseDebugCommand(new("report --createexamplesall")));
        var page = client.Wait(ReportInterfacePagination.PromiseGetFromOwnPlayerReports(SortOrder.DESC, 200)).Value;
        // One report for each pair of type and icon is enough, as the icon tells the outcomes of
        // one type apart.
        var reports = page.edges!.Select(static edge => edge.node!).DistinctBy(static report => (report.GetType(), report.iconIndex)).ToList();
        // Compares names of the enum with names of the classes. A new type without an example
        // fails here instead of going unread.
        Assert.Equal(
            Enum.GetNames<ReportInterface.ReportType>().Except([nameof(ReportInterface.ReportType.DefaultReport)]).Order(),
            reports.Select(static report => report.GetType().Name).Distinct().Order());
        foreach (var report in reports)
        {
            var window = client.Opener.ShowPopup<ReportDetailWindowController>(DetailWindows.ReportDetail, window => window.Setup(report))!;
            Read($"{report.GetType().Name} {report.iconIndex}");
            window.Hide();
        }

        var list = client.Open(DetailWindows.ReportsWindow);
        Read("the list of reports");
        list.SetWindowTab(2);
        Read("what happened around");
        // The count of different kinds has to equal the whole enum, so a kind that is never told
        // is noticed.
        Assert.Equal(Enum.GetValues<HappeningKind>().Length, client.Wait(SurroundingReportPagination.PromiseGetFromOwnVillageSurroundingReports(OwnPlayer.Get().currentVillageId, 50)).Value.edges!
            .Select(static edge => edge.node!.type).Distinct().Count());

        var alliance = client.Open(DetailWindows.AllianceInfo);
        Read("the news of the alliance");
        Assert.Equal(Enum.GetValues<AllianceEventType>().Length, alliance.Node.GetInChildren<AllianceEventsViewModel>().Single().allianceEvents!.edges!.Select(static edge => edge.node!.typeEnum).Distinct().Count());
        // Comes last, so that it covers everything read up to here.
        Assert.DoesNotContain(Translate.DoTranslate("genericError"), read);
    }

    [Theory]
    [InlineData("en-US")]
    [InlineData("de-DE")]
    public void Every_notice_can_be_read(string language)
    {
        client = new(language: language);
        client.Wait(StageServiceProvider.Get<IRestApiService>().DebugApi.BaseDebugCommand(new("notice --createexamplesall")));
        ViewModel.GetInstanceOf<LeftMenuController>()!.swipeablePanel!.ToggleExpanded();
        var news = ViewModel.GetInstanceOf<NewsController>()!;
        // Notices arrive bit by bit, so the client runs until more than 40 are there, for at most
        // 60 seconds.
        client.RunUntil(() => news.notices!.Count > 40, atMost: 60);
        // The expected kinds are found by reflection: each subclass in the assembly needs an
        // example.
        Assert.Equal(
            typeof(InfoboxMessageInterface).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(InfoboxMessageInterface))).Select(static type => type.Name).Order(),
            news.notices!.Select(static notice => notice.GetType().Name).Distinct().Order());
        Read("the news");
        // Each value of what they tell makes another text.
        Assert.True(news.Node.GetInChildren<GameNoticeController>().Select(static row => row.Node.GetInChildren<Label>().First().Text).Distinct().Count() > 40);

        // A kind that only a newer server knows.
        var canvas = new Node("notices");
        // Read looks only beneath canvases, so the single notice needs one of its own.
        canvas.Add<Canvas>().Order = 1000;
        canvas.EnterScene(Scenes.Lasting);
        // The bare base class plays the unknown kind, since it matches none of the subclasses.
        ViewLibrary.Make("game-notice", canvas).Get<GameNoticeController>()!.notice = new InfoboxMessageInterface();
        Read("an unknown notice");
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>
    /// Puts &amp; and &lt; into names that come from players. Shown properly they pass
    /// NotForReaders, as in "Smith &amp; Co". Encoded once too often, they become "&amp;amp;" and
    /// are caught.
    /// </summary>
    private static void GiveDifficultNames(GameWorld world)
    {
        foreach (var player in world.State.Players.Where(player => player != world.Human))
            player.Name += " & Co";
        foreach (var village in world.State.Villages)
            village.Name += " <3";
        foreach (var other in world.State.Alliances)
            (other.Name, other.Tag) = (other.Name + " & Sons", other.Tag + "&");

        var home = world.FindVillage(world.Human.CurrentVillageId)!;
        var (neighbour, alliance) = (world.State.Players.First(player => player != world.Human), world.AllianceOf(world.Human)!);
        var another = world.State.Alliances.First(other => other != alliance);
        // A tag that the alliance page has to resolve. Left as it stands, it matches the pattern.
        alliance.Texts[2] = "[news]50[/news]";
        // One event of each kind, with players, alliances and a place all filled in, so that no
        // text lacks a value.
        alliance.Events = [.. Enum.GetValues<AllianceEventType>().Select(kind =>
            new AllianceEvent(world.NextId(), world.Now, (int)kind, neighbour.Id, world.Human.Id, alliance.Id, another.Id, home.X, home.Y) { Place = 2, List = 1, Artefact = "Tom & Jerry's boots" })];
        foreach (var kind in Enum.GetValues<HappeningKind>())
        {
            world.Gossip.Tell(kind, world.CellOf(home).Id, neighbour, happening => (happening.PassiveId, happening.VillageId, happening.AllianceId, happening.OldName, happening.NewName) =
                (world.Human.Id, home.Id, another.Id, "Old & Co", "New & Co"));
        }
    }

    /// <summary>
    /// Waits first, as texts may still be loading. Labels with markup are checked as plain text,
    /// because a reader does not see their tags. In others a tag would be visible and counts as a
    /// mistake. The argument only names the screen when a check fails.
    /// </summary>
    private void Read(string what)
    {
        client.Run(seconds: 1.5);
        foreach (var label in Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<Label>()).Where(static label => label.IsRunning))
        {
            var text = label.IsMarkup ? Markup.ToPlain(label.Text) : label.Text;
            Assert.False(NotForReaders().IsMatch(text), $"{what}: {text}");
            read.Add(text);
        }
    }

    /// <summary>
    /// Catches "!!", double braces, entities such as "&amp;lt;" or "&amp;#39;", the beginning of a
    /// tag such as "&lt;b" or "&lt;/b", and square tags such as "[url" or "[name=". A lone "&amp;"
    /// or "&lt;3" passes, because neither an entity nor a letter follows.
    /// </summary>
    [GeneratedRegex(@"!!|\{\{|\}\}|&\w+;|&#|</?[a-z]|\[/?(b|i|u|url|player|xy|news)\b|\[\w+[=!<>]")]
    private static partial Regex NotForReaders();
}
