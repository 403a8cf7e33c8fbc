/*
 * Takes the paged lists of many windows through one course: a failing server, a retry that fails
 * too, a slow answer, a full list and an empty one. The world is prepared beforehand so that the
 * lists have entries to show. Faults and AnswerAfter steer what the server returns and when,
 * Emptied strips the entries from its answers, and Shows looks for a translated text on all
 * canvases. Each stage starts from the state the one before has left.
 */
using System.Text.Json.Nodes;
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;
using Velmora.LocalWorld.Simulation.Reports;
using Velmora.Screens.Kit;
using static DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.RallyPointTroopsOverviewItem;

namespace Velmora.Tests.Client.Shell;

/// <summary>Every long list of the game, from a server that fails to one that has nothing to tell.</summary>
public sealed class ListStateTests : IDisposable
{
    private const string Queries = "";

    private readonly HeadlessClient client = new(static world =>
    {
        world.Archive.Of(world.Human).First().Status = ReportStatus.Archived;
        var letters = world.State.Letters.Where(letter => letter.RecipientId == world.Human.Id).ToList();
        // The lists of archived and sent letters need an entry each: the first letter is archived,
        // and the second changes sides so that the human has sent it. The world must therefore
        // start with at least two letters to the human.
        letters[0].IsArchived = true;
        (letters[1].SenderId, letters[1].RecipientId) = (letters[1].RecipientId, letters[1].SenderId);
        var (home, other) = (world.VillagesOf(world.Human).First(), world.VillagesOf(world.Human).Last());
        // The shipment takes 3600 seconds, far longer than the test runs, so it is still on its
        // way when the market is opened.
        other.Shipments.Add(new() { Id = int.MaxValue, ToId = home.Id, Merchants = 1, StartedAt = world.Now, ArrivesAt = world.Now + 3600, Seconds = 3600 });
    });

    public void Dispose() => client.Dispose();

    /// <summary>
    /// A tab of -1 leaves the window as it opens. Where the text is null the test ends with the
    /// full list, without trying an empty one.
    /// </summary>
    [Theory]
    [InlineData(DetailWindows.ReportsWindow, 0, "reports_none_title")]
    [InlineData(DetailWindows.ReportsWindow, 2, "reports_around_none")]
    [InlineData(DetailWindows.ReportsWindow, 1, "reports_noneArchived")]
    [InlineData(DetailWindows.LinkReportsPopup, -1, "reports_link_none")]
    [InlineData(DetailWindows.Messages, 0, "messages_none_inbox")]
    [InlineData(DetailWindows.Messages, 1, "messages_none_sent")]
    [InlineData(DetailWindows.Messages, 2, "messages_none_archive")]
    [InlineData(DetailWindows.AllianceInfo, 3, "reports_none_title")]
    [InlineData(DetailWindows.Statistics, 0, null)]
    [InlineData(DetailWindows.Statistics, 1, null)]
    [InlineData(DetailWindows.Statistics, 2, null)]
    [InlineData(DetailWindows.CropFinderPopup, -1, "cropfinder_none")]
    [InlineData(DetailWindows.Marketplace, 2, "market_none")]
    [InlineData(DetailWindows.Marketplace, 1, "market_noneComing")]
    [InlineData(DetailWindows.RallyPoint, 1, "rallyPoint_troopsOverview_noMovements")]
    public void It_fails_fails_again_waits_and_is_full_or_empty(DetailWindows id, int tab, string? nothing)
    {
        // The large count makes the fault last through the first retry, until Clear is called.
        client.World.Faults.AnswerWith(500, int.MaxValue, Queries);
        var window = client.Open(id);
        // Windows without the troops overview have no such navigation, and the call below is then
        // skipped.
        if (tab >= 0)
            window.SetWindowTab(tab);
        (window.Node.GetInChildren<RallyPointTroopsOverviewNavigation>().FirstOrDefault())?.OpenDetailsOnCategory(Category.AdvancedCustomDetails);
        client.Run(seconds: 2);
        Assert.True(Shows("list_failed"));

        client.Program.TapText(Translate.DoTranslate("tryAgain"));
        client.Run(seconds: 1);
        Assert.True(Shows("list_failed"));

        client.World.Faults.Clear();
        // The answer takes one second, so half a second after the tap the error must be gone and
        // the loading row must be there.
        client.World.AnswerAfter(1);
        client.Program.TapText(Translate.DoTranslate("tryAgain"));
        client.Run(seconds: 0.5);
        Assert.Equal((false, true), (Shows("list_failed"), window.Node.GetInChildren<LoadingRow>().Any()));

        client.World.AnswerAfter(0);
        client.Run(seconds: 2);
        // The pages have no common type here that offers paginatedData, so it is found by
        // reflection and used as dynamic. The first page with a list that is not null counts.
        dynamic list = window.Node.GetInChildren<DetailWindowTabController>().Select(static page => page.GetType().GetProperty("paginatedData")?.GetValue(page)).First(static list => list is not null)!;
        Assert.Equal((false, false), (Shows("list_failed"), window.Node.GetInChildren<LoadingRow>().Any()));
        Assert.True(list.items.Count > 0);
        if (nothing is null)
            return;

        // The text must be missing while there are entries, otherwise finding it later would prove
        // nothing.
        Assert.False(Shows(nothing));
        client.World.Faults.ChangeAnswers(Emptied, int.MaxValue, Queries);
        list.Refresh();
        client.Run(seconds: 1);
        Assert.True(Shows(nothing));
    }

    [Fact]
    public void One_text_says_that_it_takes_longer()
    {
        client.World.AnswerAfter(seconds: 5);
        client.Open(DetailWindows.ReportsWindow);
        // The answer needs 5 seconds, so the window is still waiting. Labels that are fully
        // transparent or not running do not count, as the player cannot see them.
        client.Run(seconds: 2.5);
        var texts = Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<Label>())
            .Where(static label => label.IsRunning && label.Color.Alpha > 0 && label.Text == Translate.DoTranslate("pleaseWait"));
        Assert.Single(texts);
        client.World.AnswerAfter(seconds: 0);
    }

    private static string Emptied(string answer)
    {
        var whole = JsonNode.Parse(answer)!;
        Empty(whole);
        return whole.ToJsonString();
    }

    private static void Empty(JsonNode? node)
    {
        // An object with both edges and pageInfo is taken for a page of a list. All three values
        // change together, so the answer does not promise a total or a next page that the empty
        // list lacks.
        if (node is JsonObject page && page.ContainsKey("edges") && page.ContainsKey("pageInfo"))
            (page["edges"], page["totalCount"], page["pageInfo"]!["hasNextPage"]) = (new JsonArray(), 0, false);
        // Goes on into objects and arrays at any depth, while plain values and null end the
        // search. The page is changed before its members are walked, as a JsonObject must not
        // change during its own enumeration.
        foreach (var inner in node switch { JsonObject thing => thing.Select(static member => member.Value), JsonArray list => list, _ => [] })
            Empty(inner);
    }

    /// <summary>
    /// The whole text has to equal the translation, so a label that only contains it does not
    /// count.
    /// </summary>
    private bool Shows(string key) => Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<Label>())
        .Any(label => label.IsRunning && label.Text == Translate.DoTranslate(key));
}
