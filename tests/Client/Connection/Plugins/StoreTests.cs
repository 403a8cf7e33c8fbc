using PluginFramework.Modules.StageIAP.Code;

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
        Later.Run();
        Assert.Equal(["ready", "book gold-100 0 EUR 2 GOOGLE"], told);

        Stage.Clear();
        store = Start();
        Assert.Equal(["ready", "book gold-100 0 EUR 2 GOOGLE"], told.Skip(2));
        Assert.Contains("gold-100", store.GetPayloadByProductId("gold-100").receipt);
        Assert.DoesNotContain("gold-100", store.GetPayloadByProductId("gold-100").ToString());
        store.FinishTransaction("gold-100", blockTracking: true);

        Stage.Clear();
        store = Start();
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

    private InAppPurchaseService Start()
    {
        var store = InAppPurchaseService.Instance!;
        store.IapReady += () => told.Add("ready");
        store.BookProduct += (id, paid) => told.Add($"book {id} {paid.price} {paid.currency} {paid.shopId} {paid.method}");
        store.Init(["gold-100", "gold-500"], dispatchUnfinishedTransactions: true);
        return store;
    }
}
