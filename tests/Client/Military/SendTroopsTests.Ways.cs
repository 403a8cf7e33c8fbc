/*
 * Checks that the arrival time the troop page shows matches the march that the simulated world
 * then holds. Each test picks a target and troops by taps or by calls on the page controller,
 * reads the duration of a wave, sends, and looks up the march in the state of the world. The later
 * tests cover waves: copied, refused or revisited, they must keep their targets, their amounts and
 * a readable error. The client, the page and the helpers for tapping and choosing come from the
 * other part of the class, whose constructor has already opened the page.
 */
using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows.RallyPoint;
using Velmora.LocalWorld.Simulation.Military;

namespace Velmora.Tests.Client.Military;

// Troops arrive when and where the page says.
public sealed partial class SendTroopsTests
{
    /// <summary>
    /// Taps "all", overwrites one unit by typing, taps "all" again and then visits the units one by
    /// one. The march must still carry what the first "all" chose, so neither looking at a unit nor
    /// an earlier typed amount may leave a trace.
    /// </summary>
    [Fact]
    public void All_troops_march_also_those_that_were_looked_at_and_arrive_when_the_page_says()
    {
        ChooseOwnVillage();
        Tap("troops_takeTarget");
        Tap("sendTroops_all");
        // ToArray takes the amounts now; a lazy query would be read only at the comparison, after
        // the later taps have worked on the same unit objects.
        var chosen = page.unitsSelection.selectableAmounts!.selectableUnits.Select(static unit => unit.selectedAmount).ToArray();
        // Whoever has tapped a unit types at once how many.
        Tap(page.unitsSelection.selectableAmounts.GetUnit(3)!.info!.translateKey);
        // The first digit has to replace what "all" had selected and the second has to be
        // appended, or the result would not be 10.
        client.Program.Type("1");
        client.Program.Type("0");
        Assert.Equal(10, page.unitsSelection.selectableAmounts.GetUnitSelectedAmount(3));
        Tap("sendTroops_all");
        foreach (var unit in page.unitsSelection.selectableAmounts.selectableUnits.Where(static unit => unit.info!.amount > 1).Reverse())
            Tap(unit.info!.translateKey);
        Tap("sendTroops_next");
        // The page is read for a minute, and the time on it goes on.
        client.Run(seconds: 60);
        // Duration is in seconds and counts from the moment of sending, so it is added to the
        // client's clock after the minute has passed. With the clock at 1000 and a duration of 600
        // the page promises 1600.
        var wave = page.sendTroopInfo!.waves!.Single();
        var shown = DateTimeOffset.FromUnixTimeSeconds(GameHelper.GetTimestamp() + wave.duration);
        Tap("rallyPoint_sendTroops_sendTroopButton_5");

        var march = client.World.With(static world => world.State.Villages.SelectMany(static village => village.Marches).Single(static march => march.Kind == MarchKind.Reinforcement));
        Assert.Equal(chosen, march.Units);
        // The march may start up to two seconds after the reading, because tapping lets time run
        // on. It may not arrive before the promised second.
        Assert.InRange(march.ArrivesAt - shown.ToUnixTimeSeconds(), 0, 2);
    }

    /// <summary>
    /// Covers two ways onto the page: own troops leave for a foreign village, while guests standing
    /// in the current village are sent home or forwarded. Each case must give the right kind of
    /// march with five units.
    /// </summary>
    [Theory]
    [InlineData(AttackType.Attack, MarchKind.Attack)]
    [InlineData(AttackType.Raid, MarchKind.Raid)]
    [InlineData(AttackType.SendHome, MarchKind.Return)]
    [InlineData(AttackType.Forward, MarchKind.Forwarding)]
    public void Whoever_is_sent_arrives_when_the_page_says(AttackType type, MarchKind kind)
    {
        var home = OwnVillage.GetCurrent()!;
        var others = OwnVillage.CollectionGetFromOwnPlayerVillages().Where(village => village.id != home.id).ToList();
        // Takes the first foreign village whose owner is no longer under protection.
        var enemy = client.World.With(static world => world.State.Villages.First(village => village.PlayerId != world.Human.Id && world.Owner(village).ProtectedUntil < world.Now).Id);
        if (type is AttackType.Attack or AttackType.Raid)
        {
            page.StartSendingTroopsWithPreselectedTroops(Wait(enemy), type, Spearmen(home.tribeId), SendTroopsView.Checkout);
        }
        else
        {
            // The five guests are written straight into the world, in the first of eleven slots.
            // That is unit 1, the one Spearmen selects, and the tribe passed later is that of
            // their home village, not of the village where they stand.
            client.World.With(world => world.FindVillage(home.id)!.Guests.Add(new Garrison { HomeId = others[0].id, Units = [5, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0] }));
            if (type == AttackType.SendHome)
                page.WithdrawTroops(Spearmen(others[0].tribeId), home.mapId, others[0].id, home.id);
            else
                page.ForwardTroops(Spearmen(others[0].tribeId), home.mapId, others[0].id, home.id);
            client.Run(seconds: 1);
            // A return already has its target, but forwarding still needs one. It has to be a
            // third village, since the troops stand in the first and belong to the second.
            if (type == AttackType.Forward)
                page.targetSelection.Setup(Wait(others[1].id));
            page.Checkout();
        }

        client.Run(seconds: 1);
        var arrival = page.sendTroopInfo!.waves!.Single().duration + GameHelper.GetTimestamp();
        client.Wait(page.troopsCheckout.SendTroops());
        // The march with the highest Id is taken for the one just sent; the next assertion on kind
        // and amount would expose a wrong pick.
        var march = client.World.With(world => world.State.Villages.SelectMany(static village => village.Marches).OrderBy(static march => march.Id).Last());
        Assert.Equal((kind, 5), (march.Kind, march.Units.Sum()));
        Assert.InRange(march.ArrivesAt - arrival, 0, 2);

        // Loads the village and lets the client run until the answer is there, because Village.Get
        // is read right after it.
        Village Wait(int id)
        {
            var answer = Village.PromiseGet(id);
            client.Wait(answer);
            return Village.Get(id);
        }

        static TroopAmounts Spearmen(int tribe)
        {
            var troops = new TroopAmounts(tribe, filterZero: false, includeHero: true);
            troops.SetUnitAmount(tribe, 1, 5);
            return troops;
        }
    }

    [Fact]
    public void Settlers_found_their_village_when_the_page_says()
    {
        var valley = client.World.With(static world =>
        {
            // Everything a new village asks for is written into the state: three settlers in slot
            // 9, culture, a high residence and full stocks. Then neither the page nor the world
            // has a reason to refuse.
            var home = world.FindVillage(world.Human.CurrentVillageId)!;
            (home.Troops[9], world.Human.Culture) = (3, 1e6);
            home.Buildings.First(static building => building.Type == Rules.BuildingTypes.Residence).Level = 20;
            Array.Fill(home.Stock, 5000);
            // Cell ids run from 1 to Size times Size, so a world of size 10 has cells 1 to 100.
            // The nearest empty valley keeps the journey that is simulated below short.
            return Enumerable.Range(1, world.State.Settings.Size * world.State.Settings.Size).Select(world.Terrain.ById)
                .Where(cell => cell.Kind == LocalWorld.Land.CellKind.Valley && world.VillageAt(cell.Id) is null).MinBy(cell => world.Distance(world.CellOf(home), cell))!;
        });
        // The client read its village when it started, so it has to fetch it again to learn of the
        // settlers and stocks set above.
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id, forceFetch: true));
        client.Wait(OwnPlayer.PromiseGet());
        page.StartSendingTroopsWithPreselectedType(new MapCell { id = valley.Id, x = valley.X, y = valley.Y }, AttackType.Settle, UnitType.Settler, 3, SendTroopsView.Checkout);
        client.Run(seconds: 1);
        var arrival = page.sendTroopInfo!.waves!.Single().duration + GameHelper.GetTimestamp();
        Tap("rallyPoint_sendTroops_sendTroopButton_10");
        var march = client.World.With(static world => world.State.Villages.SelectMany(static village => village.Marches).Single(static march => march.Kind == MarchKind.Settling));
        Assert.Equal((valley.Id, 3), (march.ToCell, march.Units[9]));
        Assert.InRange(march.ArrivesAt - arrival, 0, 2);

        // Stops three seconds before the promised arrival, when the valley must still be empty.
        // The next eight seconds end five seconds after it, which covers the two seconds of delay
        // allowed above.
        client.Run(seconds: arrival - GameHelper.GetTimestamp() - 3);
        Assert.Null(client.World.With(world => world.VillageAt(valley.Id)));
        client.Run(seconds: 8);
        Assert.NotNull(client.World.With(world => world.VillageAt(valley.Id)));
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void A_copied_wave_aims_where_the_first_one_does()
    {
        var target = client.World.With(static world =>
        {
            // Forty catapults are just enough for two waves of twenty.
            world.FindVillage(world.Human.CurrentVillageId)!.Troops[7] = 40;
            return world.State.Villages.First(village => village.PlayerId != world.Human.Id && world.Owner(village).ProtectedUntil < world.Now).Id;
        });
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id, forceFetch: true));
        client.Wait(Village.PromiseGet(target));
        page.StartSendingTroopsWithPreselectedType(Village.Get(target), AttackType.Attack, UnitType.Catapult, 20, SendTroopsView.Checkout);
        // The wave must exist before its targets can be set, and they must be set before the copy
        // is made, since the copy is expected to take them over.
        client.Run(seconds: 1);
        (page.sendTroopInfo!.waves![0].selectedKata, page.sendTroopInfo.waves[0].selectedKata2) = (Rules.BuildingTypes.Marketplace, Rules.BuildingTypes.Barracks);
        Tap("rallyPoint_button_copyWave");
        Tap("rallyPoint_sendTroops_sendTroopButton_3");
        var marches = client.World.With(static world => world.State.Villages.SelectMany(static village => village.Marches)
            .Where(static march => march.Kind == MarchKind.Attack && march.Units[7] == 20).Select(static march => march.Targets).ToList());
        // Comparing whole lists also proves that exactly two such marches left, each with both
        // targets in the chosen order.
        Assert.Equal([[Rules.BuildingTypes.Marketplace, Rules.BuildingTypes.Barracks], [Rules.BuildingTypes.Marketplace, Rules.BuildingTypes.Barracks]], marches);
    }

    [Fact]
    public void What_the_server_says_of_the_way_stands_on_the_page_and_a_lost_connection_stops_nobody()
    {
        ChooseOwnVillage();
        Tap("troops_takeTarget");
        Choose(1);
        // Only the next question about the way is refused; the page has to show that answer and
        // block sending.
        client.World.Faults.AnswerWith(400, times: 1, to: "troop/distanceSpeedAndDuration");
        Tap("sendTroops_next");
        Assert.NotEmpty(page.troopsCheckout.sendTroopsResponseError);
        Assert.False(page.troopsCheckout.confirmButtonEnabled);

        client.World.Faults.LoseAnswers(to: "troop/distanceSpeedAndDuration");
        // Clearing the old refusal first means that an error seen afterwards could only stem from
        // the lost answer, which must not block the button.
        page.troopsCheckout.SetAttackType(AttackType.Reinforcement, resetErrors: true);
        client.Run(seconds: 1);
        Assert.Empty(page.troopsCheckout.sendTroopsResponseError);
        Assert.True(page.troopsCheckout.confirmButtonEnabled);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_refusal_can_be_read_below_any_number_of_waves(int waves)
    {
        ChooseOwnVillage();
        Tap("troops_takeTarget");
        Choose(5);
        Tap("sendTroops_next");
        // The first wave is already there, so one wave needs no copy and two waves need one.
        for (var wave = 1; wave < waves; wave++)
            client.Tap("rallyPoint_button_copyWave");
        client.World.Faults.AnswerWith(400, to: "troop/send");
        client.Tap("rallyPoint_sendTroops_sendTroopButton_5");
        var note = client.Program.Find("The world misbehaves, as it was told to.").Box.WorldRect;
        var seen = page.troopsCheckout.Node.GetInChildren<ScrollView>().First().Sibling<Box>().WorldRect;
        // Only the lower and upper edges are compared: the whole height of the note must lie
        // within the visible part of the scrolled page.
        Assert.True(note.Y >= seen.Y && note.Top <= seen.Top, $"{note} lies outside of {seen}.");
    }

    [Fact]
    public void Two_waves_arrive_however_often_the_player_looks_back()
    {
        ChooseOwnVillage();
        Tap("troops_takeTarget");
        Choose(10);
        Tap("sendTroops_next");
        Tap("rallyPoint_button_newWave");
        Choose(5);
        Tap("sendTroops_next");
        // Goes back over both earlier steps and forward again without choosing amounts anew, so
        // the waves must keep their 10 and 5 by themselves.
        TapStep("sendTroops_troops");
        TapStep("sendTroops_target");
        Tap("troops_takeTarget");
        Tap("sendTroops_next");
        Tap("rallyPoint_sendTroops_sendTroopButton_5");

        Assert.Equal([10, 5], client.World.With(static world => world.State.Villages.SelectMany(static village => village.Marches)
            .Where(static march => march.Kind == MarchKind.Reinforcement).Select(static march => march.Units.Sum()).ToArray()));
        Assert.Empty(client.Program.Errors);
    }
}
