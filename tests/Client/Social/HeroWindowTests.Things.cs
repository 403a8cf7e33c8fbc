/*
 * Tests the hero's bag and equipment: dragging things between cells, using them up, unloading
 * resources into the village stores and summing up equipment effects. Slots finds the visible
 * cells, Cell and Slot pick one of them, and Carry drags from one to another with simulated
 * touches. While a move awaits its answer, the static DraggableObject.GloballyDisable blocks all
 * dragging, so tests check that it is released again. Results are read from the tab, the popups or
 * the hero in the world.
 */
using System.Numerics;
using DODezade.GraphQL.DTO;
using DODezade.Scripts.UIComponents.Windows.Hero;
using DODezade.Utilities;
using Velmora.LocalWorld.Simulation.Heroes;
using Category = DODezade.Generated.GraphQL.HeroInventoryItem.HeroItemCategory;

namespace Velmora.Tests.Client.Social;

// What he carries and wears.
public sealed partial class HeroWindowTests
{
    [Fact]
    public void A_thing_is_carried_to_another_cell_and_changes_places_with_what_lies_there()
    {
        var tab = Open<HeroInventoryTabController>(2);
        var (first, second) = (tab.inventoryItems[1]!.id, tab.inventoryItems[2]!.id);
        Carry(Cell(1), Cell(2));
        client.Run(seconds: 0.1);
        // The answer is still outstanding a tenth of a second after the drop, and no other drag
        // may start until it has come.
        Assert.True(DraggableObject.GloballyDisable);
        client.RunUntil(static () => !DraggableObject.GloballyDisable);
        Assert.Equal((second, first), (tab.inventoryItems[1]!.id, tab.inventoryItems[2]!.id));
        AssertAllInPlace();
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>
    /// Eight are given and five chosen, so three stay in the bag either way. The scroll's five are
    /// gone, while the salve's five move to the hero.
    /// </summary>
    [Theory]
    [InlineData(Scroll, "3 in the bag")]
    [InlineData(Salve, "3 in the bag, 5 at hand")]
    public void Five_of_eight_are_used_up_or_taken_along(int thing, string after)
    {
        client.World.With(world =>
        {
            // With the bag emptied first, the thing given next lies in cell 0, which is tapped
            // below.
            world.Human.Hero.Items.Clear();
            world.Bag.Give(world.Human, thing, 8);
        });
        Open<HeroInventoryTabController>(2);
        client.Program.Tap(Cell(0).Node.Get<Box>()!.WorldRect.Center);
        client.Run(seconds: 1);
        client.Agree();
        client.Write(0, "5");
        client.Agree();
        // Worn items have negative places, so sorting by place in descending order lists the bag
        // first.
        Assert.Equal(after, string.Join(", ", HeroInWorld.Items.OrderByDescending(static item => item.Place).Select(static item => $"{item.Amount} {(item.IsWorn ? "at hand" : "in the bag")}")));
    }

    [Fact]
    public void A_refused_move_puts_both_things_back()
    {
        var tab = Open<HeroInventoryTabController>(2);
        var before = tab.inventoryItems.Select(static item => item?.id).ToList();
        // Only the next move request is refused; later ones are answered normally.
        client.World.Faults.AnswerWith(400, times: 1, to: "hero/v2/inventory/move-item");
        Carry(Cell(1), Cell(2));
        client.Run(seconds: 1);
        Assert.False(DraggableObject.GloballyDisable);
        Assert.Equal(before, tab.inventoryItems.Select(static item => item?.id));
        AssertAllInPlace();
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void A_helmet_fits_on_the_head_only_and_a_closed_window_lets_go_of_everything()
    {
        var tab = Open<HeroInventoryTabController>(2);
        // The thing tried here is a pair of boots, which the bag must contain from the start.
        var boots = Slot(tab.inventoryItems.First(static item => item?.heroItemCategory == Category.Boots)!);
        var dragged = boots.ItemSceneNode!.Get<DraggableObject>()!;
        // Inventory cells are left out. Of the slots on the hero, just the one for boots may
        // accept them.
        Assert.Equal([Category.Boots], Slots().Where(slot => !slot.isInventorySlot && slot.IsDroppable(dragged)).Select(static slot => slot.fittingCategory));

        Carry(boots, Slots().First(static slot => slot.fittingCategory == Category.Boots));
        client.Run(seconds: 0.1);
        // The window closes while the move is still under way. The lock is static, so if it stayed
        // set, nothing could be dragged in any later window. The move itself must still reach the
        // world, where -5 is the place of worn boots.
        tab.parentWindowController!.Hide();
        client.Run(seconds: 1);
        Assert.False(DraggableObject.GloballyDisable);
        Assert.Contains(HeroInWorld.Items, static item => item.Place == -5);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void What_the_hero_carries_goes_into_the_stores_as_far_as_there_is_room()
    {
        client.World.With(static world =>
        {
            var village = world.FindVillage(world.Human.CurrentVillageId)!;
            world.Settle(village);
            // Leaves room for 30 clay, while the bag carries more than 40, so the store and not
            // the bag sets the limit.
            village.Stock[1] = village.StorageCapacity - 30;
            world.Bag.Give(world.Human, LocalWorld.Data.Goods.All(100));
        });
        // The client still knows the old stock, so the village is fetched again before the popup
        // works out its limits.
        OwnVillage.Get(forceRefresh: true, OwnPlayer.Get().currentVillageId);
        client.Run(seconds: 1);
        Open<HeroInventoryTabController>(2);
        var popup = (HeroResourceTransferPopupController)client.Open(DetailWindows.HeroResourceTransferPopup);
        var carried = popup.resourcesMax.clay;
        Assert.True(carried > 40);
        // Clay has index 2 in amount but index 1 in the village's stock. The huge number must be
        // cut down to the room left.
        popup.resourcesSelected.amount![2] = 1_000_000;
        // A range is checked because the room need not be exactly 30 any more by the time the
        // popup measures it.
        Assert.InRange(popup.resourcesSelected.clay, 1, 30);
        // Clay is at its limit, but storageFull stays false since the other stores still have
        // room.
        Assert.Equal((true, false), (popup.resourcesAtMax[2], popup.storageFull));

        client.Wait(popup.TransferSelected());
        client.Run(seconds: 0.5);
        Assert.False(popup.IsRunning);
        Assert.InRange(HeroInWorld.Items.Find(static item => item.Type == 146)!.Amount, carried - 30, carried - 1);
    }

    [Fact]
    public void How_much_is_unloaded_can_be_typed()
    {
        CarryToEmptyStores(100);
        var popup = (HeroResourceTransferPopupController)client.Open(DetailWindows.HeroResourceTransferPopup);
        client.Run(seconds: 0.5);
        // No field is tapped before typing, so the digits must land in the wood field on their own
        // and leave clay at zero.
        client.Program.Type("37");
        Assert.Equal((37, 0), (popup.resourcesSelected.wood, popup.resourcesSelected.clay));
    }

    [Fact]
    public void What_would_fill_all_stores_can_be_unloaded()
    {
        CarryToEmptyStores(1_000_000);
        Open<HeroInventoryTabController>(2);
        var popup = (HeroResourceTransferPopupController)client.Open(DetailWindows.HeroResourceTransferPopup);
        // The bag holds more than the stores can take, so resourcesMax is the free room. Filling
        // it completely has to count as full and still be allowed.
        popup.resourcesSelected.Set(popup.resourcesMax);
        client.Run(seconds: 0.1);
        Assert.Equal((true, true), (popup.storageFull, popup.canTransfer));
    }

    [Fact]
    public void Equal_effects_are_added_up_and_only_whole_numbers_change()
    {
        var popup = new Node("benefits").Add<EquipmentBenefitsPopupController>();
        popup.Setup(Answers.Filled<HeroEquipment, HeroEquipmentDTO>("""
            {"helmet":{"attributes":[{"value":5,"effectType":"LESS_DAMAGE","effectDescription":"5 less within 15 days"}]},
             "shoes":{"attributes":[{"value":5,"effectType":"LESS_DAMAGE","effectDescription":"5 less"},{"value":2,"effectType":"MORE_EXPERIENCE","effectDescription":"&plus;2 %"}]},
             "bag":{"attributes":[{"value":9,"effectType":"LESS_DAMAGE","effectDescription":"9 less"}]}}
            """));
        // The two effects of 5 become 10 and keep the first description. The 5 inside "15 days"
        // stays, because only a whole number equal to the value is replaced. The bag's 9 is not
        // counted, as it is not worn, and &plus; is shown as a plus sign.
        Assert.Equal(["10 less within 15 days", "+2 %"], popup.equipmentBenefits);
    }

    [Theory]
    [InlineData("en-US", "+2,730 fighting strength")]
    [InlineData("de-DE", "+2.730 Kampfkraft")]
    public void Large_numbers_are_added_up_as_they_are_written(string language, string sum)
    {
        // The first client is shut down before another starts, since both would share static state
        // such as OwnPlayer. The second one needs its own language and three worn items, at places
        // -2, -3 and -4.
        client.Dispose();
        using HeadlessClient other = new(
            static world => world.Human.Hero.Items = [.. new[] { WarHelm, ShortSword, Breastplate }.Select((type, index) => new HeroItem { Id = world.NextId(), Type = type, Amount = 1, Place = -2 - index })],
            language: language);
        other.Open(DetailWindows.HeroWindow).SetWindowTab<HeroInventoryTabController>()!.OpenEquipmentBenefits();
        other.Run(seconds: 1);
        // The sum has to be read and written with the language's own thousands separator: 2,730 in
        // English, 2.730 in German.
        other.Program.Find(sum);
    }

    /// <summary>The hero has so much of each resource in his bag.</summary>
    private void CarryToEmptyStores(int amount)
    {
        client.World.With(world =>
        {
            var village = world.FindVillage(world.Human.CurrentVillageId)!;
            world.Settle(village);
            Array.Fill(village.Stock, 10);
            world.Bag.Give(world.Human, LocalWorld.Data.Goods.All(amount));
        });
        // Without the forced refresh the client would go on working with the stock it loaded
        // earlier.
        OwnVillage.Get(forceRefresh: true, OwnPlayer.Get().currentVillageId);
        client.Run(seconds: 1);
    }

    /// <summary>
    /// Instances are collected from all windows, so slots on inactive nodes have to be filtered
    /// out.
    /// </summary>
    private static List<InventoryDroppable> Slots() => ViewModel.GetInstancesOf<InventoryDroppable>().FindAll(static slot => slot.Node.Active);

    private static InventoryDroppable Cell(int place) => Slots().First(slot => slot.isInventorySlot && slot.placeId == place);

    /// <summary>
    /// Compares by reference, so the item must come from the tab's current list and not from an
    /// earlier load.
    /// </summary>
    private static InventoryDroppable Slot(HeroInventoryItem item) => Slots().First(slot => ReferenceEquals(slot.item, item));

    /// <summary>
    /// Each visible slot must own its item node and share its rectangle exactly. A thing left
    /// hanging where it was dropped would fail one or the other.
    /// </summary>
    private static void AssertAllInPlace() => Assert.All(Slots(), static slot =>
        Assert.Equal((slot.Node, slot.Node.Get<Box>()!.WorldRect), (slot.ItemSceneNode!.Parent, slot.ItemSceneNode.Get<Box>()!.WorldRect)));

    private void Carry(InventoryDroppable from, InventoryDroppable to)
    {
        // Both centres are taken before the press, because the thing starts to move once it is
        // dragged.
        var (start, end) = (from.Node.Get<Box>()!.WorldRect.Center, to.Node.Get<Box>()!.WorldRect.Center);
        client.Program.Press(start);
        // The finger rests for half a second before moving, so that the press can turn into a
        // drag.
        client.Run(seconds: 0.5);
        for (var i = 1; i <= 10; i++)
        {
            var place = Vector2.Lerp(start, end, i / 10f);
            // Touches are reported with y counted from the opposite edge, so it is flipped: on a
            // screen 1000 high, 300 becomes 700. The last step has i / 10f = 1 and ends exactly on
            // the target.
            InputState.ReportTouchMove(0, place.X, Screen.Height - place.Y);
            client.Program.Frame();
        }

        client.Program.Release(end);
    }
}
