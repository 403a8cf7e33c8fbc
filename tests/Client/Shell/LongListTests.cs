/*
 * Tests how a paginated list asks for more rows as it is scrolled. OfferPage is shown in a small
 * view, and OfferQuery notes the cursors it is asked for and hands out pages that stay empty until
 * Answer fills them. A test therefore scrolls, lets the screen run so that the page notices, and
 * only then answers; a cursor that was not asked for cannot be answered.
 */
using DODezade.GraphQL.DTO;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows;
using RADadedudev.GraphQL.BackendCommunication;
using Velmora.Framework;
using Velmora.Tests.Client.Model;

namespace Velmora.Tests.Client.Shell;

/// <summary>A page with 25 offers that come ten at a time. The answers are given by hand.</summary>
public sealed class LongListTests : IDisposable
{
    private readonly WindowScreen screen = new();
    private readonly OfferQuery query = new();
    private readonly OfferPage page;

    public LongListTests()
    {
        screen.UseViews(("offer-page", """
            <Column controller="OfferPage">
              <Page> <Repeat list="{paginatedData/items}"> <Box height="100" /> </Repeat> </Page>
            </Column>
            """));
        // The view has to exist before the query is set, since its controller is the page that
        // receives the query.
        page = ViewLibrary.Make("offer-page", screen.Canvas).Get<OfferPage>()!;
        page.SetPaginatedDataWithQuery(query);
    }

    private PaginatedListProvider<MarketplaceOffer> List => page.paginatedData!;

    public void Dispose() => screen.Dispose();

    [Fact]
    public void It_grows_at_its_end_and_only_there()
    {
        Answer(after: null, from: 0, count: 10, hasMore: true);
        screen.Run(0.5);
        Assert.Equal((10, 25, 1), (List.items.Count, List.totalCount, query.Asked.Count));

        // Position 0 is the end of the list.
        page.scrollRect!.Position = 0;
        screen.Run(0.2);
        Assert.Equal(["", "c10"], query.Asked);
        // Twenty before the second answer has come: the ten rows on their way already take up
        // their places.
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
        // The last scroll to the end asks for nothing, as the third page said that no more follow.
        Assert.Equal(["", "c10", "c20"], query.Asked);
    }

    [Fact]
    public void Short_pages_fill_the_view_by_themselves_and_known_ones_are_there_at_once()
    {
        // Three rows do not fill the view, so the next page is asked for without any scrolling.
        Answer(after: null, from: 0, count: 3, hasMore: true, cursor: "c3");
        screen.Run(0.2);
        Assert.Equal(["", "c3"], query.Asked);
        Answer(after: "c3", from: 3, count: 10, hasMore: true);

        // The same query is set again and nothing is answered after it, so all 13 rows must come
        // from what is already known.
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
        Assert.Equal((10, true, false), (List.items.Count, List.isDataError, List.IsLoading));
        // A second has passed since the failure and still there are only two requests: the list
        // does not try again by itself.
        Assert.Equal(2, query.Asked.Count);

        // The view has to leave the end first, because only arriving there again starts a new try.
        page.scrollRect.Position = 0.5f;
        screen.Run(0.2);
        page.scrollRect.Position = 0;
        screen.Run(0.2);
        Answer(after: "c10", from: 10, count: 10, hasMore: false);
        Assert.Equal(Enumerable.Range(0, 20), Ids());
        Assert.False(List.isDataError);
    }

    private IEnumerable<int> Ids() => List.items.Select(static offer => offer!.id);

    /// <summary>
    /// Fills the page last handed out for this cursor, with null standing under the empty key.
    /// Unless given, the end cursor follows from the rows: from 10 with a count of 10 gives c20.
    /// </summary>
    private void Answer(string? after, int from, int count, bool hasMore, string? cursor = null)
    {
        var edges = string.Join(',', Enumerable.Range(from, count).Select(static id => $$"""{"node":{"id":{{id}}},"cursor":"x"}"""));
        query.Pages[after ?? ""].Fill<MarketplaceOfferPaginationDTO>(
            $$$"""{"totalCount":25,"edges":[{{{edges}}}],"pageInfo":{"hasNextPage":{{{(hasMore ? "true" : "false")}}},"hasPreviousPage":false,"endCursor":"{{{cursor ?? $"c{from + count}"}}}"}}""", 0);
    }

    private sealed class OfferQuery : IPaginatedDataQuery<MarketplaceOffer>
    {
        public List<string> Asked { get; } = [];

        public Dictionary<string, MarketplaceOfferPagination> Pages { get; } = [];

        public IPaginatedObject<MarketplaceOffer> GetPaginationPage(string? cursor, int amount, bool forceRefresh)
        {
            Asked.Add(cursor ?? "");
            // The page is made without a request to the server. Asking again for the same cursor
            // replaces the entry, so an answer goes to the newest page.
            return Pages[cursor ?? ""] = MarketplaceOfferPagination.GetNoFetchFromOwnVillageMarketplaceOffers(1, amount, cursor);
        }

        public IPaginatedObject<MarketplaceOffer> GetPaginationPageBefore(string? cursor, int amount, bool forceRefresh) => throw new NotSupportedException();

        public IPaginatedObject<MarketplaceOffer> GetPageForResult(ServerObject obj) => (MarketplaceOfferPagination)obj;
    }
}

/// <summary>
/// Gives the view in the constructor a plain class name to use as its controller.
/// </summary>
public sealed class OfferPage : DetailWindowTabControllerWithPagination<MarketplaceOffer>;
