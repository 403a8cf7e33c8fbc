/*
 * Tries the openers of windows in a whole client with a world behind it: whether a window opens,
 * what it is filled with, and what the player reads when it stays shut. A test changes the player
 * or the world, calls an opener or taps a text, and then looks at Open, which lists the windows in
 * the order of the client. Player objects are changed directly in the client. Changes to a village
 * go through ChangeVillage, which alters the world and then waits until the client has fetched the
 * village again.
 */
using DODezade.UIComponents.Popups.ExchangeResources;
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.GoldClub;
using DODezade.UIComponents.Windows.GoldShop;
using DODezade.UIComponents.Windows.Messages;
using DODezade.UIComponents.Windows.RallyPoint;
using DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;
using Velmora.Screens.Windows;
using Intention = DODezade.UIComponents.Popups.ExchangeResources.ExchangeResourcesController.Intention;
using LivingVillage = Velmora.LocalWorld.Simulation.Village;
using Tabs = DODezade.UIComponents.Windows.RallyPoint.RallyPointWindowController.RallyPointTabs;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace Velmora.Tests.Client.Shell;

/// <summary>Openers that decide whether their window opens, and with what.</summary>
public sealed class OpenerTests : IDisposable
{
    private readonly HeadlessClient client = new();

    private IEnumerable<DetailWindows> Open => client.Windows.OpenWindows.Select(static window => window.WindowID);

    public void Dispose() => client.Dispose();

    [Theory]
    [InlineData(DetailWindows.ProductionBonusInfoPopup, true)]
    [InlineData(DetailWindows.ConfirmDeleteMessagesPopup, true)]
    [InlineData(DetailWindows.AllianceEditPermissionsPopup, false)]
    [InlineData(DetailWindows.CreateMarketOfferPopup, false)]
    [InlineData(DetailWindows.AcceptTOSPopup, false)]
    public void A_tap_beside_a_popup_closes_it_where_nothing_is_lost(DetailWindows popup, bool closes)
    {
        client.Open(popup);
        client.Program.Tap(new(300, 60));
        client.Run(seconds: 1);
        // A popup that is to stay has to withstand a second tap too. Where the first one closed
        // it, this one must not open anything else.
        client.Program.Tap(new(300, 60));
        client.Run(seconds: 1);
        Assert.Equal(closes ? [] : [popup], Open);
    }

    [Fact]
    public void Escape_closes_a_window_right_after_a_click_in_it()
    {
        client.Open(DetailWindows.CombatSimulator);
        // The answer takes a second, so the simulation is still on its way when Escape is pressed.
        // The window has to close without waiting for it.
        client.World.AnswerAfter(seconds: 1);
        client.Program.TapText("Simulate");
        client.Program.Press(Key.Escape);
        Assert.Empty(Open);
    }

    [Fact]
    public void Who_is_banned_from_messages_writes_to_his_alliance_only()
    {
        var own = OwnPlayer.Get();
        // Only the id of the alliance makes somebody a friend: the friend has the player's own,
        // the stranger one that is higher by 1. A player without an alliance, as in the sixth
        // case, counts as a stranger.
        var (friend, stranger) = (new Player { alliance = new() { id = own.alliance!.id } }, new Player { alliance = new() { id = own.alliance.id + 1 } });
        (bool HasAlliance, Player? To, Player? Sender, bool Opens)[] cases =
        [
            (true, null, null, true), (true, friend, null, true), (true, null, friend, true),
            (true, stranger, null, false), (true, null, stranger, false), (true, new(), null, false),
            (false, null, null, false), (false, friend, null, false),
        ];
        foreach (var (i, (hasAlliance, to, sender, opens)) in cases.Index())
        {
            // The number makes each text different, so Find cannot be satisfied by a message left
            // from an earlier case.
            var details = $"No letters, says rule {i}.";
            own.messagesBan = new() { isActive = true, details = details };
            // Once set to null the alliance does not come back. The cases without one therefore
            // have to stand at the end.
            own.alliance = hasAlliance ? own.alliance : null;

            var composer = client.Opener.ShowNewMessagePopup(to, sender is null ? null : new Message { senderData = new() { player = sender } });
            client.Program.Frame();

            Assert.Equal(opens ? [DetailWindows.NewMessage] : [], Open);
            if (opens)
                Assert.Same(to ?? sender, composer!.recipients.SingleOrDefault()?.player);
            else
                client.Program.Find(details);
            // The next case expects no window but its own, so the composer has to go.
            composer?.Hide();
        }
    }

    [Fact]
    public void A_new_message_has_nothing_of_the_last_one()
    {
        client.Open(DetailWindows.Messages);
        var composer = client.Opener.ShowNewMessagePopup(Player.Get(OwnPlayer.Get().id))!;
        (composer.subject, composer.message) = ("Thrown away", "Never to be sent");
        // Discarding asks first. Only the tap on "Throw away" gives up the text.
        composer.ShowDiscardMessagesPopup();
        client.Run(seconds: 0.5);
        client.Program.TapText("Throw away");
        client.Run(seconds: 0.5);

        client.Program.TapText("Write a message");

        // It is the same composer object that runs again, so recipient, subject and text would
        // still be there if they were not cleared.
        Assert.True(composer is { IsRunning: true, subject: "", message: "", recipients.Count: 0 });
    }

    [Fact]
    public void A_message_opened_by_itself_forgets_the_list_of_the_one_before()
    {
        var inbox = (MessagePaginationTabController)client.Open(DetailWindows.Messages).SetWindowTab(0)!;
        // The second message is taken because it has one before it, which gives prevMessage a
        // value to forget.
        var message = inbox.paginatedData!.items[1]!;
        inbox.ShowMessageFullView(message);
        var window = (MessageFullViewController)client.Windows.OpenWindows[^1];
        Assert.NotNull(window.prevMessage);
        window.Hide();

        client.Opener.ShowMessageFullViewPopup(message);

        // The window object is used again. Opened without a list, it must not lead to the
        // neighbours from the inbox.
        Assert.True(window is { IsRunning: true, prevMessage: null, nextMessage: null });
    }

    [Fact]
    public void A_sitter_who_may_not_spend_gold_is_offered_nothing()
    {
        // Takes away this one permission and leaves the others as they are.
        OwnPlayer.Get().permissions &= ~OwnPlayer.PermissionMask.BuySpendGold;
        client.Opener.ShowGoldClubPopup(default);
        client.Opener.ShowGoldShopAdvantagesController(default);
        client.Program.Frame();
        Assert.Empty(Open);
        // Both openers refuse, and the player is told the reason instead of seeing nothing happen.
        client.Program.Find("You look after this account, but may not spend its gold.");
    }

    [Fact]
    public void The_rally_point_opens_where_it_is_wanted_or_is_offered_for_building()
    {
        var window = client.Opener.ShowRallyPoint(Tabs.SendTroops, suggestConstruction: false)!;
        client.Run(seconds: 0.5);
        Assert.Equal((int)Tabs.SendTroops, window.currentWindowTab);

        client.Opener.ShowRallyPointTroopsOverviewCategory(RallyPointTroopsOverviewItem.Category.OwnTroopsInVillage);
        client.Run(seconds: 0.5);
        // The window is open already, and the category is shown in that same window.
        Assert.Equal(RallyPointTroopsOverviewItem.Category.OwnTroopsInVillage, window.Node.GetInChildren<RallyPointTroopsOverviewDetailsController>().Single().currentSelectedCategory);
        window.Hide();

        ChangeVillage(static village => village.Buildings.RemoveAll(static building => building.Type == (int)TypeId.RallyPoint));
        // Without the building there is nothing to return. Whether something else opens depends on
        // suggestConstruction: here nothing does.
        Assert.Null(client.Opener.ShowRallyPoint(Tabs.Overview, suggestConstruction: false));
        Assert.Empty(Open);
        // The result is null here as well, although a window opens: it is the one for building and
        // not the rally point.
        Assert.Null(client.Opener.ShowRallyPoint(Tabs.Overview, suggestConstruction: true));
        Assert.Equal([DetailWindows.NewBuildingConstruction], Open);
        client.Run(seconds: 0.5);
        client.Program.Find("Troops gather and leave at the rally point. Build one first.");
        Assert.Empty(client.Program.Errors);
    }

    [Theory]
    [InlineData(TypeId.Warehouse, 0, Intention.Upgrade)]
    [InlineData(TypeId.Smithy, 1, Intention.Research)]
    [InlineData(TypeId.Academy, 1, Intention.Research)]
    [InlineData(TypeId.TownHall, 1, Intention.Celebration)]
    [InlineData(TypeId.Brewery, 1, Intention.Celebration)]
    public void What_lacks_resources_offers_to_exchange_them(TypeId building, int tab, Intention intention)
    {
        ChangeVillage(static village =>
        {
            // The stores are raised together with the stock. Of the four resources only the first
            // is short, with 10 against 60,000, so the lack of wood alone has to bring up the
            // offer.
            village.Buildings.FindAll(static standing => (TypeId)standing.Type is TypeId.Granary or TypeId.Warehouse).ForEach(static store => store.Level = 19);
            village.Stock = [10, 60_000, 60_000, 60_000];
        });
        BuildingWindowSamples.Open(building, tab);
        client.Run(seconds: 1);
        var offer = client.Program.Find("Exchange resources");
        // The offer may lie outside the visible part of its scroll view, where a tap on its text
        // would not reach it.
        offer.Node.GetInParents<ScrollView>()!.Reveal(offer.Box);
        client.Run(seconds: 0.5);

        client.Program.TapText("Exchange resources");

        var popup = Assert.IsType<ExchangeResourcesController>(client.Windows.OpenWindows[^1]);
        Assert.Equal(intention, popup.intention);
        // The exchange has to aim at more wood than the village has, or it would not help with
        // what is missing.
        Assert.True(popup.targetResources.wood > popup.originalResources.wood);
        Assert.Empty(client.Program.Errors);
    }

    private void ChangeVillage(Action<LivingVillage> change)
    {
        client.World.With(world => change(world.State.Villages.First(village => village.Id == world.Human.CurrentVillageId)));
        // The client keeps its own copy of the village. Without a forced fetch the windows would
        // go on showing the state from before the change.
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId, forceFetch: true));
    }
}
