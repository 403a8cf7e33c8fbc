/*
 * Checks which objects are fetched again at intervals while a page shows them. VillagePage marks
 * two properties with a query and an interval, and Polled turns what the polling manager has
 * registered into one line of text. The registrations have to follow each change of a property and
 * each time the page is shown, hidden or destroyed.
 */
using DODezade.UIComponents.Windows;
using DODezade.Utilities;

namespace Velmora.Tests.Client.Shell;

public sealed class PollingTests : IDisposable
{
    private readonly WindowScreen screen = new();

    public void Dispose() => screen.Dispose();

    [Fact]
    public void Only_what_a_shown_page_holds_is_fetched_again()
    {
        // The villages are made without a fetch, so their ids are set by hand for Polled to print.
        var (first, second) = (OwnVillage.GetNoFetch(1), OwnVillage.GetNoFetch(2));
        (first.id, second.id) = (1, 2);
        var node = new Node("page", screen.Canvas);
        var page = node.Add<VillagePage>();
        Assert.Equal("", Polled());

        page.village = first;
        Assert.Equal("1:0 every 10", Polled());
        // The same village is now held twice. The queries differ, so each keeps its own entry and
        // interval.
        page.counted = first;
        Assert.Equal("1:0 every 10, 1:11 every 5", Polled());
        page.village = second;
        Assert.Equal("1:11 every 5, 2:0 every 10", Polled());

        // Ten rounds would bring to light entries that are left behind or added twice. The last
        // round, i = 9, sets the second village, which is the one expected afterwards.
        for (var i = 0; i < 10; i++)
        {
            node.SetActive(false);
            Assert.Equal("", Polled());
            // It may be filled while nobody sees it.
            page.village = i % 2 == 0 ? first : second;
            Assert.Equal("", Polled());
            node.SetActive(true);
        }

        Assert.Equal("1:11 every 5, 2:0 every 10", Polled());
        node.DestroyNow();
        Assert.Equal("", Polled());
        Assert.Empty(screen.Program.Errors);
    }

    /// <summary>
    /// Writes the id, the number of the query and the seconds, as in "1:11 every 5". Sorting makes
    /// the text independent of the order in which the entries were registered.
    /// </summary>
    private static string Polled() => string.Join(", ",
        from entry in GraphQLDataPollingManagerForLocalPolling.Instance.RegisteredPollingIntervalsForServerIds
        from variant in entry.Value
        from interval in variant.Value.Intervals
        let text = $"{((OwnVillage)entry.Key).id}:{variant.Key} every {interval}"
        orderby text
        select text);

    private sealed class VillagePage : ViewModelWithPolling
    {
        [ObservableValue, PollForUpdates(10, (int)OwnVillage.Query.All)] public OwnVillage? village { get; set => Set(ref field, value); }

        [ObservableValue, PollForUpdates(5, (int)OwnVillage.Query.NotCollectedTasks)] public OwnVillage? counted { get; set => Set(ref field, value); }
    }
}
