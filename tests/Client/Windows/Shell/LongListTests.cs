/*
 * Feeds a paginated message list with hand-made answers and checks which rows it keeps and which
 * cursors it asks for. The list asks MessageQuery for a page, which notes the cursor in Asked and
 * keeps the still empty page object in Pages. Answer fills that object and wakes its observers,
 * and screen.Run lets time pass so that the list can react. A page has to be asked for before it
 * is answered, because Answer looks it up by its cursor and the lookup throws when there is none.
 */
using DODezade.GraphQL.DTO;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows;
using RADadedudev.GraphQL.BackendCommunication;
using Velmora.Framework;

namespace Velmora.Tests.Client.Shell;

/// <summary>A page with 25 messages that come ten at a time. The answers are given by hand.</summary>
public sealed class LongListTests : IDisposable
{
    private readonly WindowScreen screen = new();
    private readonly MessageQuery query = new();
    private readonly MessagePage page;

    public LongListTests()
    {
        screen.UseViews(("message-page", """
            <Column controller="MessagePage">
              <Page> <Repeat list="{paginatedData/items}"> <Box height="100" /> </Repeat> </Page>
            </Column>
            """));
        page = ViewLibrary.Make("message-page", screen.Canvas).Get<MessagePage>()!;
        // This asks for the first page at once. That is why each test can begin with an answer for
        // the cursor null without running the screen first.
        page.SetPaginatedDataWithQuery(query);
    }

    private PaginatedListProvider<Message> List => page.paginatedData!;

    public void Dispose() => screen.Dispose();

    [Fact]
    public void It_grows_at_its_end_and_only_there()
    {
        Answer(after: null, from: 0, count: 10, hasMore: true);
        screen.Run(0.5);
        Assert.Equal((10, 25, 1), (List.items.Count, List.totalCount, query.Asked.Count));

        // Position 0 is the lower end of the list, and reaching it makes the list ask for the next
        // page.
        page.scrollRect!.Position = 0;
        screen.Run(0.2);
        Assert.Equal(["", "c10"], query.Asked);
        // The second page is asked for but not answered yet. The ten rows on their way already
        // count as items, so there are 10 + 10.
        Assert.Equal(20, List.items.Count);

        Answer(after: "c10", from: 10, count: 10, hasMore: true);
        screen.Run(0.2);
        Assert.Equal(Enumerable.Range(0, 20), Ids());
        page.scrollRect.Position = 0;
        screen.Run(0.2);
        Answer(after: "c20", from: 20, count: 5, hasMore: false);
        screen.Run(0.2);
        page.scrollRect.Position = 0;
        screen.Run(0.5);

        Assert.Equal(Enumerable.Range(0, 25), Ids());
        Assert.Equal(["", "c10", "c20"], query.Asked);
    }

    [Fact]
    public void Short_pages_fill_the_view_by_themselves_and_known_ones_are_there_at_once()
    {
        // Three rows of height 100 do not fill the view, so the list asks for "c3" although nobody
        // has scrolled.
        Answer(after: null, from: 0, count: 3, hasMore: true, cursor: "c3");
        screen.Run(0.2);
        Assert.Equal(["", "c3"], query.Asked);
        Answer(after: "c3", from: 3, count: 10, hasMore: true);

        // The same query is set again and no answer follows. The 13 rows, 3 + 10, can only come
        // from pages that were filled before.
        page.SetPaginatedDataWithQuery(query);
        screen.Run(0.5);
        Assert.Equal(Enumerable.Range(0, 13), Ids());
    }

    [Fact]
    public void After_a_failure_the_rows_on_their_way_go_and_scrolling_tries_again()
    {
        Answer(after: null, from: 0, count: 10, hasMore: true);
        screen.Run(0.2);
        page.scrollRect!.Position = 0;
        screen.Run(0.2);
        GraphQLErrorHandler.NotifyAboutError(0, query.Pages["c10"], new("on purpose"));
        screen.Run(1);
        // The ten rows that stood in for the failed page are taken out again, which leaves the ten
        // of the first answer.
        Assert.Equal((10, true, false), (List.items.Count, List.isDataError, List.IsLoading));
        // The view still rests at the end, yet a whole second brought no third request. A failed
        // page is not asked for again by itself.
        Assert.Equal(2, query.Asked.Count);

        // The list has to leave its end and come back to it before it tries the failed page once
        // more.
        page.scrollRect.Position = 0.5f;
        screen.Run(0.2);
        page.scrollRect.Position = 0;
        screen.Run(0.2);
        Answer(after: "c10", from: 10, count: 10, hasMore: false);
        Assert.Equal(Enumerable.Range(0, 20), Ids());
        Assert.False(List.isDataError);
    }

    [Fact]
    public void A_refresh_fetches_all_that_was_loaded_and_leaves_the_player_where_he_is()
    {
        Answer(after: null, from: 0, count: 10, hasMore: true);
        screen.Run(0.2);
        page.scrollRect!.Position = 0;
        screen.Run(0.2);
        Answer(after: "c10", from: 10, count: 10, hasMore: false);
        screen.Run(0.2);
        // Scrolled counts from the top. One row takes 112, so about four rows (448) lie above the
        // view and message 4 is the first one in it.
        page.scrollRect.Scrolled = 450;
        screen.Run(0.2);

        // One has come at the top, and the fourth is gone.
        List.Refresh();
        Answer(after: null, ids: [99, 0, 1, 2, 4, 5, 6, 7, 8, 9], hasMore: true, cursor: "c10");
        // While a refresh is under way the old rows stay. The new ones replace them together,
        // after the last page needed has come.
        Assert.Equal(Enumerable.Range(0, 20), Ids());
        Answer(after: "c10", from: 10, count: 10, hasMore: true);
        // Below the first one that he knows there are as many as before.
        Answer(after: "c20", from: 20, count: 1, hasMore: true);
        // Message 0 is the first row known from before, and 20 rows stood from there on. Now 0, 1,
        // 2 and 4 to 20 are 20 again, which took a third page, and 99 on top makes 21.
        Assert.Equal([99, 0, 1, 2, .. Enumerable.Range(4, 17)], Ids());
        screen.Run(0.2);
        // Above message 4 one row came and one went, so the offset stays the same.
        Assert.Equal(450, page.scrollRect.Scrolled);

        List.Refresh();
        Answer(after: null, ids: [98, 99, 0, 1, 2, 4, 5, 6, 7, 8], hasMore: true, cursor: "c10");
        // Here 99 is the first known row, with 21 rows from there on before. The first answer
        // brings 9 of them and this one 13 more, so no third page is needed.
        Answer(after: "c10", from: 9, count: 13, hasMore: true);
        screen.Run(0.2);
        // Message 98 is one row more above the view, so the offset grows by one row to keep the
        // same messages in sight.
        Assert.Equal(450 + 112, page.scrollRect.Scrolled);
    }

    /// <summary>Rows without an id are others each time. Who knows whether they were there before?</summary>
    [Fact]
    public void Where_no_row_is_known_again_the_list_stays_as_long_as_it_was()
    {
        Answer(after: null, from: 0, count: 10, hasMore: true);
        screen.Run(0.2);
        page.scrollRect!.Scrolled = 50;
        screen.Run(0.2);
        List.Refresh();
        Answer(after: null, from: 100, count: 10, hasMore: true);
        // This lookup works only because the refresh went on to "c110" after finding no known row
        // among 100 to 109. Its hundred rows are not shown: the list had ten rows and keeps ten.
        Answer(after: "c110", from: 110, count: 100, hasMore: true);
        screen.Run(0.2);
        Assert.Equal(Enumerable.Range(100, 10), Ids());
        page.scrollRect.Position = 0;
        screen.Run(0.2);
        Answer(after: "c110", from: 110, count: 10, hasMore: true);
        Assert.Equal(Enumerable.Range(100, 20), Ids());
    }

    [Fact]
    public void Whoever_always_promises_more_and_never_brings_it_is_not_asked_for_ever()
    {
        Answer(after: null, from: 0, count: 3, hasMore: true, cursor: "1");
        screen.Run(0.2);
        // Goes on only while the last answer led to another request. The limit of ten ends the
        // loop if the list should never stop asking.
        for (var pages = 1; query.Asked.Count > pages && pages < 10; pages++)
        {
            Answer(after: $"{pages}", from: 0, count: 3, hasMore: true, cursor: $"{pages + 1}");
            screen.Run(0.2);
        }

        // Three answers in a row without a new row end the asking, even though each of them
        // promised more. The repeated ids are not added a second time.
        Assert.Equal(["", "1", "2", "3"], query.Asked);
        Assert.Equal([0, 1, 2], Ids());
    }

    [Fact]
    public void What_is_gone_from_the_end_goes_when_somebody_else_has_asked()
    {
        Answer(after: null, from: 0, count: 3, hasMore: false);
        screen.Run(0.2);
        // The list has not asked again. The page object it already holds is filled anew, and the
        // list has to follow and drop the row that is gone.
        Answer(after: null, from: 0, count: 2, hasMore: false);
        screen.Run(0.2);
        Assert.Equal([0, 1], Ids());
        Answer(after: null, from: 0, count: 0, hasMore: false);
        screen.Run(0.2);
        Assert.Empty(Ids());
    }

    private IEnumerable<int> Ids() => List.items.Select(static message => message!.id);

    /// <summary>
    /// Without a cursor of its own an answer ends at "c" and the number of the next row: from 10
    /// with 10 rows gives "c20".
    /// </summary>
    private void Answer(string? after, int from, int count, bool hasMore, string? cursor = null) =>
        Answer(after, [.. Enumerable.Range(from, count)], hasMore, cursor ?? $"c{from + count}");

    private void Answer(string? after, int[] ids, bool hasMore, string cursor)
    {
        var edges = string.Join(',', ids.Select(static id => $$"""{"node":{"id":{{id}}},"cursor":"x"}"""));
        var answered = query.Pages[after ?? ""];
        answered.Fill<MessagePaginationDTO>(
            $$$"""{"totalCount":25,"edges":[{{{edges}}}],"pageInfo":{"hasNextPage":{{{(hasMore ? "true" : "false")}}},"hasPreviousPage":false,"endCursor":"{{{cursor}}}"}}""", 0);
        // Has to come after Fill, so that those who waited for the page find its data in it.
        answered.ResolveOneTimeObservers(0);
    }

    private sealed class MessageQuery : IPaginatedDataQuery<Message>
    {
        public List<string> Asked { get; } = [];

        public Dictionary<string, MessagePagination> Pages { get; } = [];

        public IPaginatedObject<Message> GetPaginationPage(string? cursor, int amount, bool forceRefresh)
        {
            Asked.Add(cursor ?? "");
            // A second request for the same cursor replaces the entry, so Answer reaches the page
            // that was asked for last.
            var page = Pages[cursor ?? ""] = MessagePagination.GetNoFetchFromOwnPlayerMessagesIncoming(amount, cursor);
            if (forceRefresh)
                page.Update();
            return page;
        }

        public IPaginatedObject<Message> GetPaginationPageBefore(string? cursor, int amount, bool forceRefresh) => throw new NotSupportedException();

        public IPaginatedObject<Message> GetPageForResult(ServerObject obj) => (MessagePagination)obj;
    }
}

/// <summary>
/// Gives the generic controller a plain name, by which the view above can ask for it.
/// </summary>
public sealed class MessagePage : DetailWindowTabControllerWithPagination<Message>;
