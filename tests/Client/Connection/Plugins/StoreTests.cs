/*
 * Checks that a paid product is offered for booking at every start until its transaction is
 * finished, and that an early, repeated or unreadable request does no harm to others. Start
 * subscribes to the events, opens the store and writes what it hears into told. Stage.Clear
 * followed by Start plays a restart of the program, and SlowStore leaves the moment of opening to
 * the test.
 */
using PluginFramework.Modules.StageIAP.Code;
using Velmora.Game.Plugins;

namespace Velmora.Tests.Client.Plugins;

public sealed class StoreTests : IDisposable
{
    private readonly List<string> told = [];

    public void Dispose()
    {
        Stage.Clear();
        Preferences.Open(null);
    }

    [Fact]
    public void What_was_paid_is_handed_out_at_each_start_until_it_is_booked()
    {
        var store = Start();
        Assert.Equal(["ready"], told);
        store.PurchaseProduct("gold-100");
        // The purchase is answered later, not within the call, so the booking is heard only after
        // this.
        Later.Run();
        Assert.Equal(["ready", "book gold-100 0 EUR 2 GOOGLE"], told);

        // The purchase must outlive this. Start subscribes anew, so a single "ready" afterwards
        // also shows that the old service with its handlers is gone.
        Stage.Clear();
        store = Start();
        Assert.Equal(["ready", "book gold-100 0 EUR 2 GOOGLE"], told.Skip(2));
        Assert.Contains("gold-100", store.GetPayloadByProductId("gold-100").receipt);
        // The receipt contains the product id, so its absence here shows that the text form, which
        // may end up in a log, leaves the receipt out.
        Assert.DoesNotContain("gold-100", store.GetPayloadByProductId("gold-100").ToString());
        store.FinishTransaction("gold-100", blockTracking: true);

        Stage.Clear();
        store = Start();
        // Skips two lines from each of the first two runs. Once finished, the product isn't
        // offered again and can't be finished a second time.
        Assert.Equal(["ready"], told.Skip(4));
        Assert.Equal(
            "There is no pending transaction for the product with the id: gold-100",
            Assert.Throws<InvalidOperationException>(() => store.FinishTransaction("gold-100", blockTracking: true)).Message);
    }

    [Fact]
    public void Nothing_is_sold_before_the_store_is_open() =>
        Assert.Equal(
            "IAP service needs to be initialized first!",
            Assert.Throws<InvalidOperationException>(() => InAppPurchaseService.Instance!.PurchaseProduct("gold-100")).Message);

    [Fact]
    public void Who_asks_while_the_store_still_opens_gets_what_is_unfinished_too()
    {
        var outside = new SlowStore();
        OutsideServices.Store = outside;
        var store = InAppPurchaseService.Instance!;
        store.BookProduct += (id, _) => told.Add(id);

        store.Init(["gold-100"], dispatchUnfinishedTransactions: false);
        // The second call comes while the first still waits for the store. Its wish for unfinished
        // purchases must be kept, yet the product may be handed out only once.
        store.Init(["gold-100"], dispatchUnfinishedTransactions: true);
        // A receipt marks the product as paid but not finished. Its payload is JSON inside a JSON
        // string, and the "json" part is a string once more, hence the escaped quotes.
        outside.Opening.Resolve([new("gold-100", new("1 €", "", "", "EUR", 1)) { Receipt = """{"Payload":"{\"json\":\"{}\",\"signature\":\"\"}"}""" }]);

        Assert.Equal(["gold-100"], told);
    }

    [Fact]
    public void A_purchase_that_cannot_be_read_keeps_no_other_from_being_booked()
    {
        var outside = new SlowStore();
        OutsideServices.Store = outside;
        Start();
        // The first receipt isn't JSON and stands before the good one, so an exception that ended
        // the loop would lose gold-500.
        outside.Opening.Resolve([new("gold-100", new("1 €", "", "", "EUR", 1)) { Receipt = "<odd>" }, new("gold-500", new("5 €", "", "", "EUR", 5)) { Receipt = """{"Payload":"{\"json\":\"{}\",\"signature\":\"\"}"}""" }]);
        Assert.Equal(["ready", "book gold-500 5 EUR 2 GOOGLE"], told);
    }

    private InAppPurchaseService Start()
    {
        var store = InAppPurchaseService.Instance!;
        // The handlers must be in place before Init, which may raise both events before it
        // returns.
        store.IapReady += () => told.Add("ready");
        store.BookProduct += (id, paid) => told.Add($"book {id} {paid.price} {paid.currency} {paid.shopId} {paid.method}");
        store.Init(["gold-100", "gold-500"], dispatchUnfinishedTransactions: true);
        return store;
    }

    private sealed class SlowStore : IStore
    {
        public event Action<StoreProduct>? Paid { add { } remove { } }

        public event Action? PurchaseFailed { add { } remove { } }

        public Promise<IReadOnlyList<StoreProduct>> Opening { get; } = new();

        public Promise<IReadOnlyList<StoreProduct>> Open(IReadOnlyList<string> productIds) => Opening;

        public void Purchase(StoreProduct product) => throw new NotSupportedException();

        public void Confirm(StoreProduct product) => throw new NotSupportedException();
    }
}
