using DODezade.MainUI.SwipeableMenus;
using DODezade.Scripts.UIComponents.Popups.Cancel;
using DODezade.Scripts.UIComponents.Windows.EmbassyWindow;
using DODezade.Scripts.UIComponents.Windows.WoWWindow;
using DODezade.UIComponents.Popups.ExchangeResources;
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.MarketplaceBuilding;

namespace Velmora.Tests.Client.Economy;

/// <summary>Whoever is refused reads the world's own reason, and finds all that he has typed or chosen.</summary>
public sealed class RefusalTests : IDisposable
{
    private const string Reason = "The world misbehaves, as it was told to.";

    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Goods_for_another_village()
    {
        var popup = (SendResourcesController)client.Open(DetailWindows.SendResourcesPopup);
        ChooseGoods(popup);
        popup.repeatAmount = 2;
        popup.SetCurrentStep((int)SendResourcesController.Step.Confirmation);
        Refuse(popup, popup.ConfirmSend, () => (popup.selectedResources.wood, popup.selectedResources.iron, popup.repeatAmount, popup.targetVillage!.id));
    }

    [Fact]
    public void A_trade_route()
    {
        var popup = (TradeRouteAddController)client.Open(DetailWindows.TradeRouteAddPopup);
        ChooseGoods(popup);
        (popup.tradeRouteInfo.hours, popup.tradeRouteInfo.minutes) = (7, 30);
        popup.SetCurrentStep((int)SendResourcesController.Step.Confirmation);
        Refuse(popup, popup.ConfirmCreate, () => (popup.selectedResources.wood, popup.selectedResources.iron, popup.tradeRouteInfo.hours, popup.tradeRouteInfo.minutes));
    }

    [Fact]
    public void An_offer_on_the_market()
    {
        var popup = (CreateOfferController)client.Open(DetailWindows.CreateMarketOfferPopup);
        client.Run(seconds: 1);
        (popup.offeringResourceAmount, popup.searchingResourceAmount) = (400, 300);
        popup.ToggleOwnAllianceOnly();
        Refuse(popup, popup.CreateOffer, () => (popup.offeringResourceAmount, popup.searchingResourceAmount, popup.ownAllianceOnly));
        Assert.Equal((400, 300, true), (popup.offeringResourceAmount, popup.searchingResourceAmount, popup.ownAllianceOnly));
    }

    [Fact]
    public void An_offer_that_somebody_else_has_taken_goes_from_the_list()
    {
        var page = (MarketOffersController)client.Open(DetailWindows.Marketplace).SetWindowTab(2)!;
        client.Run(seconds: 1);
        var gone = page.paginatedData!.items[0]!;
        client.World.With(world => world.State.Villages.ForEach(village => village.Offers.RemoveAll(offer => offer.Id == gone.id)));
        page.AcceptOffer(gone).Done();
        client.Run(seconds: 1);
        Assert.DoesNotContain(gone, page.paginatedData.items);
        Assert.NotEmpty(page.paginatedData.items);
    }

    [Fact]
    public void Research_that_was_cancelled_elsewhere_goes_from_the_page()
    {
        client.Open(DetailWindows.Academy).SetWindowTab(1);
        client.Run(seconds: 1);
        client.Program.TapText(Translate.DoTranslate("academy_start"));
        client.Run(seconds: 1);
        var academy = Academy.GetFromOwnVillageAcademy(OwnVillage.GetCurrent()!.id);
        client.Opener.ShowCancelPopupResearch(DetailWindows.CancelPopup, academy.unitInDevelopment!);
        client.World.With(static world => world.State.Villages.ForEach(static village => village.Studies.Clear()));
        ViewModel.GetInstanceOf<CancelPopupController>()!.CancelUpgrade();
        client.Run(seconds: 1);
        Assert.Null(academy.unitInDevelopment);
    }

    [Fact]
    public void Resources_for_others()
    {
        var popup = (ExchangeResourcesController)client.Open(DetailWindows.ExchangeResources);
        popup.SwitchTab(ExchangeResourcesController.Tab.Manual);
        client.Write(0, "9000");
        Refuse(popup, popup.Exchange, () => (popup.resourcesWanted.wood, popup.resourcesWanted.clay, popup.resourcesWanted.iron, popup.resourcesWanted.crop));
    }

    [Fact]
    public void A_new_alliance()
    {
        var popup = (FoundAlliancePopup)client.Open(DetailWindows.FoundAlliance);
        (popup.allianceName, popup.allianceTag) = ("Copper Kettle", "CK");
        Refuse(popup, () => popup.FoundAlliance(popup.allianceTag, popup.allianceName), () => (popup.allianceName, popup.allianceTag));
        Assert.Equal(("Copper Kettle", "CK"), (popup.allianceName, popup.allianceTag));
    }

    [Fact]
    public void A_short_name_that_is_too_long_says_so_with_every_letter()
    {
        var popup = (FoundAlliancePopup)client.Open(DetailWindows.FoundAlliance);
        var field = popup.Node.GetInChildren<Velmora.Screens.Kit.Input>().Last();
        Focus.Set(field.Field.Node);
        client.Program.Type("OAKFRIENDS");
        client.Run(seconds: 0.2);
        Assert.Equal(Translate.DoTranslate("maximumLengthError", "max", "5"), field.Error);
    }

    [Fact]
    public void The_name_of_a_village_and_that_of_a_wonder()
    {
        var menu = ViewModel.GetInstanceOf<VillageOverviewMenuController>()!;
        menu.SwitchRenaming();
        menu.currentVillageName = "High Ford";
        Refuse(null, menu.RenameVillage, () => (menu.currentVillageName, menu.renamingActive));
        Assert.Equal(("High Ford", true), (menu.currentVillageName, menu.renamingActive));

        var wonder = (WonderOfTheWorldWindowController)client.Open(DetailWindows.WonderOfTheWorld);
        wonder.wowName = "The long shadow";
        Refuse(wonder, wonder.SaveNameChange, () => wonder.wowName);
        Assert.Equal("The long shadow", wonder.wowName);
    }

    private void ChooseGoods(SendResourcesController popup)
    {
        client.Program.TapText("Hollowfield");
        client.RunUntil(() => popup is { currentStep: SendResourcesController.Step.ResourceSelection, merchantsInfo: not null });
        popup.AddOneCapacityToResource(1);
        popup.AddOneCapacityToResource(3);
        client.Run(seconds: 0.2);
        Assert.True(popup.selectedResources is { wood: > 0, iron: > 0 });
    }

    private void Refuse<T>(DetailWindowController? window, Func<Promise> order, Func<T> entered)
    {
        client.Run(seconds: 0.5);
        var before = entered();
        client.World.Faults.AnswerWith(400);
        order().Done();
        client.Run(seconds: 0.5);
        Assert.NotNull(client.Program.Find(Reason));
        // Whatever is fetched again meanwhile changes nothing.
        client.Run(seconds: 20);
        Assert.Equal(before, entered());
        Assert.True(window?.IsRunning != false);
    }
}
