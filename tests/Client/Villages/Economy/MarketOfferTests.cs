/*
 * Types, slides and taps through the popup for a new market offer and compares what it shows with
 * the offer that then stands in the simulated world. The constructor opens the popup in a world
 * whose first village has full stores and no offers or shipments, so a test starts with its
 * merchants at home. Type and Slide enter amounts, Field reads them back from the page, and Offers
 * reads what has really been made. Most tests turn on one rule: at least half and at most double
 * of what is given can be wanted.
 */
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.MarketplaceBuilding;
using Velmora.LocalWorld.Simulation.Trade;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Economy;

/// <summary>What the player types is what stands on the market.</summary>
public sealed class MarketOfferTests : IDisposable
{
    /// <summary>
    /// Runs before the client starts. With the old offers gone, Single below can only find the
    /// test's own, and with no shipments on the road no merchants are missing.
    /// </summary>
    private readonly HeadlessClient client = new(static world =>
    {
        var home = world.VillagesOf(world.Human).First();
        home.Offers.Clear();
        home.Shipments.Clear();
        home.Stock = [5000, 5000, 5000, 5000];
    });

    private readonly DetailWindowController popup;

    /// <summary>
    /// The field initialiser of the client has run by now, so the popup can be opened from here.
    /// </summary>
    public MarketOfferTests() => popup = client.Open(DetailWindows.CreateMarketOfferPopup);

    public void Dispose() => client.Dispose();

    /// <summary>
    /// For 1000 given, between 500 and 2000 may be wanted. 1500, 700 and 500 stay as typed, while
    /// 9000 is cut to 2000.
    /// </summary>
    [Theory]
    [InlineData("1000", "1500", 1500)]
    [InlineData("1000", "700", 700)]
    [InlineData("1000", "500", 500)]
    [InlineData("1000", "9000", 2000)]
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

    /// <summary>More is given than before, so at least half of that is wanted, and the stores grow meanwhile.</summary>
    [Fact]
    public void What_goes_out_is_what_the_page_has_shown_for_a_while()
    {
        Type(0, "600");
        Type(1, "700");
        client.Tap(client.Shown<Button>().First(static button => button.Text.StartsWith("Max", StringComparison.Ordinal)));
        // Kept as it was when "Max" was tapped. The stores grow in the 12 seconds that follow, but
        // the amounts on the page must not follow them.
        var most = ((CreateOfferController)popup).offeringResourceMax;
        client.Run(seconds: 12);
        Assert.Equal(($"{most}", $"{most / 2}"), (Field(0).Text, Field(1).Text));
        client.Tap("market_makeOffer");
        Assert.Equal((most, most / 2), Offers.Select(static offer => (offer.OfferedAmount, offer.WantedAmount)).Single());
    }

    /// <summary>
    /// After the first Enter nothing is wanted yet, so no offer may go out for nothing. With 900
    /// typed, the same key makes it.
    /// </summary>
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

    /// <summary>
    /// 80 is less than half of 1000. The first consent only puts 500 into the field, so that the
    /// player sees it, and the second one makes the offer. The key and the button must behave
    /// alike.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_wants_too_little_sees_first_what_he_will_want(bool hasKeyboard)
    {
        Type(0, "1000");
        Type(1, "80");
        client.Run(seconds: 12);
        Agree();
        Assert.Empty(Offers);
        Assert.Equal("500", Field(1).Text);
        Agree();
        Assert.Equal(500, Assert.Single(Offers).WantedAmount);

        void Agree()
        {
            if (hasKeyboard)
                client.Program.Press(Key.Enter);
            else
                client.Program.TapText("Make the offer");
            client.Run(seconds: 0.5);
        }
    }

    /// <summary>
    /// 600 for 1000 gets the careful colour and 1900 for 1000 the good one: it is judged from the
    /// side of the one who offers.
    /// </summary>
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
        // Three steps from 0 are three full loads. Half of that is 1.5 loads, so the first step of
        // the other slider lands on 2.
        Slide(0, merchants: 3);
        // Nobody can want less than half: the first step is a whole load above that.
        Slide(1, merchants: 1);
        client.Program.TapText("Make the offer");
        client.Run(seconds: 1);
        var offer = Assert.Single(Offers);
        Assert.Equal((3 * load, 2 * load, 3), (offer.OfferedAmount, offer.WantedAmount, offer.Merchants));
    }

    /// <summary>
    /// Tabbing through the field leaves 0 and hasSaidWhatHeWants false. Once 7 has been typed,
    /// leaving the field lifts it to half of what is given: 2592 / 2 = 1296.
    /// </summary>
    [Fact]
    public void What_is_wanted_is_nothing_until_somebody_says_it()
    {
        Type(0, "2592");
        Assert.Equal("0", Field(1).Text);
        // Passing by says nothing.
        client.Program.Press(Key.Tab);
        client.Program.Press(Key.Tab);
        client.Run(seconds: 0.1);
        Assert.Equal(("0", false), (Field(1).Text, ((CreateOfferController)popup).hasSaidWhatHeWants));
        Type(1, "7");
        client.Program.Press(Key.Tab);
        client.Run(seconds: 0.1);
        Assert.Equal("1296", Field(1).Text);
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(2, 2)]
    public void One_merchant_needs_no_slider(int merchants, int sliders)
    {
        client.World.With(world =>
        {
            var home = world.VillagesOf(world.Human).First();
            // Sends away all free merchants but the number under test. With one left both sliders
            // are gone; with two both are there.
            home.Shipments.Add(new() { Id = world.NextId(), ToId = world.VillagesOf(world.Human).Last().Id, Merchants = world.Market.Merchants(home).Free - merchants, ArrivesAt = world.Now + 3600, Seconds = 3600 });
        });
        // The popup is opened again so that it counts the merchants after the change.
        popup.Hide();
        client.Open(DetailWindows.CreateMarketOfferPopup);
        Assert.Equal(sliders, client.Shown<Slider>().Count());
    }

    [Fact]
    public void A_limited_way_takes_an_hour_at_least()
    {
        Type(0, "1000");
        Type(1, "900");
        client.Program.TapText("Limit the travel time");
        client.Run(seconds: 0.5);
        Assert.Equal("1", Field(2).Text);
        // 0 hours would be no time at all, so the offer is made with one hour, 3600 seconds.
        Type(2, "0");
        client.Program.TapText("Make the offer");
        client.Run(seconds: 1);
        Assert.Equal(3600, Assert.Single(Offers).MaxSeconds);
    }

    /// <summary>
    /// 0 is what is given, 1 what is wanted, and 2 the hours, which can be found only after the
    /// limit has been switched on.
    /// </summary>
    private Input Field(int index) => popup.Node.GetInChildren<AmountInput>().ElementAt(index).Node.GetInChildren<Input>().First();

    /// <summary>
    /// Under protection goods go one for one, so the 300 typed second also replaces the 1000 typed
    /// first.
    /// </summary>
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

    /// <summary>
    /// Asks the world anew at every use and hands out a list of its own, so a test can compare
    /// before and after a tap.
    /// </summary>
    private List<Offer> Offers => client.World.With(static world => world.VillagesOf(world.Human).First().Offers.ToList());

    /// <summary>
    /// Taps the field as a finger would, then sends one digit at a time, so the page recounts on
    /// half-typed amounts too, such as the 1 and 10 on the way to 1000.
    /// </summary>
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
        // Counts only the sliders that are active, and gives the focus to the one the keys are
        // meant for.
        Focus.Set(popup.Node.GetInChildren<Slider>().Where(static slider => slider.Node.Active).ElementAt(slider).Node);
        for (var i = 0; i < merchants; i++)
            client.Program.Press(Key.Right);
        client.Run(seconds: 0.1);
    }
}
