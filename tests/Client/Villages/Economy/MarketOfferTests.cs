using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.MarketplaceBuilding;
using Velmora.LocalWorld.Simulation.Trade;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Economy;

/// <summary>What the player types is what stands on the market.</summary>
public sealed class MarketOfferTests : IDisposable
{
    private readonly HeadlessClient client = new(static world =>
    {
        var home = world.VillagesOf(world.Human).First();
        home.Offers.Clear();
        home.Shipments.Clear();
        home.Stock = [5000, 5000, 5000, 5000];
    });

    private readonly DetailWindowController popup;

    public MarketOfferTests() => popup = client.Open(DetailWindows.CreateMarketOfferPopup);

    public void Dispose() => client.Dispose();

    [Theory]
    [InlineData("1000", "1500", 1500)]
    [InlineData("1000", "700", 700)]
    [InlineData("1000", "500", 500)]
    [InlineData("1000", "9000", 2000)]
    [InlineData("1000", "80", 500)]
    public void Both_amounts_are_typed(string given, string wanted, int offered)
    {
        Type(0, given);
        Type(1, wanted);
        // The stocks grow meanwhile, and the limits are counted anew.
        client.Run(seconds: 12);
        client.Program.TapText("Make the offer");
        client.Run(seconds: 1);
        var offer = Assert.Single(Offers);
        Assert.Equal((int.Parse(given, System.Globalization.CultureInfo.InvariantCulture), offered), (offer.OfferedAmount, offer.WantedAmount));
    }

    [Fact]
    public void Enter_after_the_first_amount_gives_nothing_away()
    {
        Type(0, "1000");
        client.Program.Press(Key.Enter);
        client.Run(seconds: 1);
        Assert.Empty(Offers);

        Type(1, "900");
        client.Program.Press(Key.Enter);
        client.Run(seconds: 1);
        Assert.Equal(900, Assert.Single(Offers).WantedAmount);
    }

    [Theory]
    [InlineData("600", false)]
    [InlineData("1900", true)]
    public void A_bargain_is_green_for_the_one_who_makes_it(string wanted, bool isGood)
    {
        Type(0, "1000");
        Type(1, wanted);
        Assert.Equal(isGood ? Meaning.Good : Meaning.Careful, popup.Node.GetInChildren<Chip>().Single(static chip => chip.Node.Active).Meaning);
    }

    [Fact]
    public void The_sliders_count_merchants()
    {
        var load = (int)((CreateOfferController)popup).merchantsInfo!.capacity;
        Slide(0, merchants: 3);
        // Nobody can want less than half: the first step is a whole load above that.
        Slide(1, merchants: 1);
        client.Program.TapText("Make the offer");
        client.Run(seconds: 1);
        var offer = Assert.Single(Offers);
        Assert.Equal((3 * load, 2 * load, 3), (offer.OfferedAmount, offer.WantedAmount, offer.Merchants));
    }

    [Fact]
    public void Beginners_are_told_why_one_amount_changes_the_other()
    {
        client.World.With(static world => world.Human.ProtectedUntil = world.Now + 3600);
        client.Wait(OwnPlayer.PromiseGet());
        client.Open(DetailWindows.CreateMarketOfferPopup);
        Type(0, "1000");
        Type(1, "300");
        Assert.Equal(["300", "300"], popup.Node.GetInChildren<AmountInput>().Select(static amount => $"{amount.Value}"));
        client.Program.Find("While you are protected, you get as much as you give.");
    }

    private List<Offer> Offers => client.World.With(static world => world.VillagesOf(world.Human).First().Offers.ToList());

    private void Type(int field, string amount)
    {
        client.Program.Tap(popup.Node.GetInChildren<AmountInput>().ElementAt(field).Node.GetInChildren<Input>().First().Node.Get<Box>()!.WorldRect.Center);
        foreach (var digit in amount)
            client.Program.Type($"{digit}");
        client.Run(seconds: 0.1);
    }

    /// <summary>From 0, a merchant further with each key.</summary>
    private void Slide(int slider, int merchants)
    {
        Focus.Set(popup.Node.GetInChildren<Slider>().Where(static slider => slider.Node.Active).ElementAt(slider).Node);
        for (var i = 0; i < merchants; i++)
            client.Program.Press(Key.Right);
        client.Run(seconds: 0.1);
    }
}
