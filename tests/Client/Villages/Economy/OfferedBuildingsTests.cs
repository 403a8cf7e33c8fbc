/*
 * Compares what the client offers on the places of a village with what the world does when the
 * order is really given. One side is BuildingInfo and the window for new buildings, the other is
 * Try, which gives an order in the world, notes the refusal and takes everything back. The tests
 * first shape the world, then wait for the player and the village to be fetched, since the client
 * judges by its own copy. They count on the player's current village being the first one that
 * VillagesOf returns.
 */
using DODezade.UIComponents.Windows;
using DODezade.VillageView;
using Velmora.LocalWorld.Simulation;
using Building = DODezade.Generated.GraphQL.Building;

namespace Velmora.Tests.Client.Economy;

/// <summary>What is offered on every place of a village is what the world accepts there, and nothing else.</summary>
public sealed class OfferedBuildingsTests : IDisposable
{
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Theory]
    [InlineData(3, false)]
    [InlineData(7, true)]
    public void Nobody_has_to_do_without_a_house_that_his_tribe_does_not_build(int tribe, bool knowsIt)
    {
        client.World.With(world =>
        {
            world.Human.Tribe = tribe;
            foreach (var village in world.VillagesOf(world.Human))
            {
                Settlement.Adopt(village, tribe);
                village.Buildings.RemoveAll(static building => Rules.BuildingTypes.IsSeat(building.Type));
            }
        });
        client.Wait(OwnPlayer.PromiseGet());
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        var window = client.Opener.ShowNewBuilding(NewBuildingOpener.FreeSlot()!.Value)!;
        client.Run(seconds: 1);
        // A requirement with a negative type id is taken as a building that must not stand, in
        // contrast to one that is needed first.
        var forbidden = window.buildingsInCategory.Values.SelectMany(static list => list).SelectMany(static entry => entry.requiredBuildings ?? []).Where(static needed => needed.buildingTypeId < 0).ToList();
        // Without this, a page that lists nothing would pass for the tribe that is not to hear of
        // the command center.
        Assert.NotEmpty(forbidden);
        Assert.Equal(knowsIt, forbidden.Exists(static needed => needed.buildingTypeIdEnum == Building.TypeId.CommandCenter) || window.buildingsInCategory.Values.Any(static list => list.Any(static entry => entry.building!.typeIdEnum == Building.TypeId.CommandCenter)));
    }

    [Fact]
    public void Only_what_can_be_built_says_when_it_begins()
    {
        client.World.With(static world =>
        {
            var first = world.VillagesOf(world.Human).First();
            (world.Human.PlusUntil, first.Stock) = (world.Now + 100_000, [6000, 6000, 6000, 6000]);
            // A running order makes the next one wait, and Plus lets that next one be accepted at
            // all. Without both, no building could say that it begins later.
            world.Builders.Order(first, slot: 26, Rules.BuildingTypes.MainBuilding, masterBuilder: false);
        });
        client.Wait(OwnPlayer.PromiseGet());
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        var window = client.Opener.ShowNewBuilding(NewBuildingOpener.FreeSlot()!.Value)!;
        client.Run(seconds: 1);
        var said = new List<(bool CanBuild, bool SaysBegin)>();
        // A copy is walked, because the client runs on inside the loop and a list that changed
        // meanwhile would break it off.
        foreach (var entry in window.buildingsInCategory.Values.SelectMany(static list => list).ToList())
        {
            window.OpenDetailPopup(entry);
            client.Run(seconds: 0.2);
            said.Add((entry.upgradeError == GeneralErrorType.None, window.Node.Says().Any(static text => text.StartsWith("Begins in", StringComparison.Ordinal))));
        }

        // False sorts before True. Both pairs have to occur, and a building that can be built
        // without saying when, or says when although it can't be built, would add a third.
        Assert.Equal([(false, false), (true, true)], said.Distinct().Order());
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    [InlineData(3, true)]
    public void Nothing_is_offered_in_vain(int tribe, bool hasPlus)
    {
        client.World.With(world =>
        {
            (world.Human.Tribe, world.Human.PlusUntil) = (tribe, hasPlus ? world.Now + 100_000 : 0);
            foreach (var each in world.VillagesOf(world.Human))
            {
                Settlement.Adopt(each, tribe);
                world.Settle(each);
                // Written after Settle, so that nothing it does to the stock can alter these
                // amounts.
                each.Stock = [6000, 9000, 5000, 6000];
            }

            // Plus leaves room for one more.
            var first = world.VillagesOf(world.Human).First();
            if (hasPlus)
                world.Builders.Order(first, slot: 1, first.OnSlot(1)!.Type, masterBuilder: false);
        });
        client.Wait(OwnPlayer.PromiseGet());
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        // Fetched once for both loops. That works because Try leaves neither an order nor a
        // changed stock behind.
        var village = OwnVillage.GetCurrent()!;
        List<string> differences = [];
        var accepted = 0;
        foreach (var building in village.buildings!.Where(static building => building.buildingTypeId > 0))
        {
            // A building that stands is judged directly by its BuildingInfo, without opening a
            // window.
            var info = new BuildingInfo(village.tribeId, building);
            info.UpdateUpgradeAvailability(village);
            Compare(building.slotId, building.typeIdEnum, info);
        }

        foreach (var slot in village.buildings!.Where(static building => building.buildingTypeId == 0).Select(static building => building.slotId).ToList())
        {
            var window = client.Opener.ShowNewBuilding(slot)!;
            client.Run(seconds: 0.2);
            var listed = window.buildingsInCategory.Values.SelectMany(static list => list).ToList();
            // Types that the window does not list are tried as well, so a building that is wrongly
            // left out is found too.
            foreach (var type in Enum.GetValues<Building.TypeId>().Where(static type => !Building.IsResourceField(type)))
                Compare(slot, type, listed.Find(entry => entry.building!.typeIdEnum == type));
            window.Hide();
        }

        Assert.Empty(differences);
        // If the world refused everything and the client offered nothing, there would be no
        // differences either. At least five accepted orders show that the comparison meant
        // something.
        Assert.InRange(accepted, 5, 200);

        void Compare(int slot, Building.TypeId type, BuildingInfo? shown)
        {
            var refusal = Try(slot, type);
            accepted += refusal is null ? 1 : 0;
            // For a type that is not listed the right side is false, as null is not None. Refused
            // and not listed gives false != false, so they agree; accepted and not listed gives
            // true != false and is noted.
            if (refusal is null != (shown?.upgradeError == GeneralErrorType.None))
                differences.Add($"{type} on {slot}: {shown?.upgradeError.ToString() ?? "not listed"}, but {refusal ?? "accepted"}");
        }
    }

    /// <summary>Tribe 1 builds a field and a house side by side; everywhere else the second order waits.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(3, true)]
    public void The_page_says_when_an_order_begins(int tribe, bool waits)
    {
        client.World.With(world =>
        {
            (world.Human.Tribe, world.Human.PlusUntil) = (tribe, world.Now + 100_000);
            var village = world.VillagesOf(world.Human).First();
            Settlement.Adopt(village, tribe);
            // Orders left from before could delay the house by themselves and hide what the field
            // does.
            village.Orders.Clear();
            world.Settle(village);
            village.Stock = [6000, 9000, 5000, 6000];
            world.Builders.Order(village, slot: 1, village.OnSlot(1)!.Type, masterBuilder: false);
        });
        client.Wait(OwnPlayer.PromiseGet());
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        var house = OwnVillage.GetCurrent()!.GetBuilding(Building.TypeId.RallyPoint)!;
        var info = new BuildingInfo(tribe, house);
        // Worked out before the world receives the order for the house, so that it is a forecast
        // which the real start can confirm.
        info.UpdateUpgradeAvailability(OwnVillage.GetCurrent()!);

        var (start, now) = client.World.With(world =>
            (world.Builders.Order(world.VillagesOf(world.Human).First(), house.slotId, house.buildingTypeId, masterBuilder: false).StartsAt, world.Now));
        // Tribe 1 has to give (False, 0): the house starts at once, and beginsAt is 0 for that.
        // Tribe 3 has to give True and the very moment that the world has set.
        Assert.Equal((waits, waits ? start : 0), (start > now, info.beginsAt));
    }

    /// <summary>Why the world refuses it; none when it would not. Nothing stays ordered.</summary>
    private string? Try(int slot, Building.TypeId type) => client.World.With(world =>
    {
        var village = world.VillagesOf(world.Human).First();
        // The stock is copied, since an order may change the array in place. The copy and the old
        // type go back in the finally block, whether the order was accepted or refused.
        var (stock, site) = (village.Stock.ToArray(), village.OnSlot(slot)!);
        var stood = site.Type;
        try
        {
            // When Order throws, Remove is not reached, so a refused order needs no removal.
            village.Orders.Remove(world.Builders.Order(village, slot, (int)type, masterBuilder: false));
            return null;
        }
        catch (RefusedException refusal)
        {
            return refusal.Message;
        }
        finally
        {
            (village.Stock, site.Type) = (stock, stood);
        }
    });
}
