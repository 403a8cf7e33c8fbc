/*
 * Checks how reports of battles, raids, scouts and settlers are put into words, and which actions
 * they offer. Some tests hand a built report straight to ReportReader.Read and compare the texts;
 * others let the simulated world fight, open the list and the detail window, and follow a tap to
 * the rally point or to a player. The tests share one client with its world. A change made
 * directly in the world reaches the client only with a later answer, so such tests run the client
 * or fetch player and village again before they look.
 */
using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.GraphQL.DTO;
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.RallyPoint;
using DODezade.UIComponents.Windows.Reports;
using Velmora.LocalWorld.Simulation.Military;
using Velmora.LocalWorld.Simulation.Reports;
using Velmora.Rules;
using Velmora.Screens.Kit;
using Velmora.Screens.Social.Reports;

namespace Velmora.Tests.Client.Social;

// What a report tells of a battle, and what the player does about it.
public sealed partial class ReportsTests
{
    [Fact]
    public void Whoever_lost_everybody_does_not_know_what_he_met()
    {
        // Fills the archive with example reports. Exactly one attack among the 20 newest may lack
        // the defender's units, or Single below throws.
        client.Wait(StageServiceProvider.Get<IRestApiService>().DebugApi.BaseDebugCommand(new("report --createexamplesall")));
        var reports = client.Wait(ReportInterfacePagination.PromiseGetFromOwnPlayerReports(SortOrder.DESC, 20)).Value.CreateListItems();
        var lost = ReportReader.Read(reports.OfType<AttackReport>().Single(static report => report.defenderTroop!.units is null));
        // Unknown units must show as "?", since a zero would claim that nobody was there. The next
        // line also demands that no compared figure of the attacker is "0".
        Assert.All(lost.comparisons, static figure => Assert.Equal("?", figure.defender));
        Assert.All(lost.comparisons, static figure => Assert.NotEqual("0", figure.attacker));

        // Other servers don't even say that there was somebody.
        Assert.Equal(["0 of 9 lost", "Losses unknown"], ReportReader.Read(new RaidReport { attackerTroop = new() { tribeId = 1, units = new() { totalAmount = 9 }, casualties = new() } }).losses.Select(static side => side.text));

        // Whoever sits in a trap isn't dead, and doesn't come home.
        Assert.Equal(["8 of 9 caught, 1 lost", "Losses unknown"], ReportReader.Read(new RaidReport { attackerTroop = new() { tribeId = 1, units = new() { totalAmount = 9 }, casualties = new() { totalAmount = 1 }, trapped = new() { totalAmount = 8 } } }).losses.Select(static side => side.text));

        // Scouts kill nobody, so there is nothing to tell of the dead.
        var scouted = ReportReader.Read(reports.OfType<ScoutingReport>().First());
        Assert.Equal(["There"], scouted.sides[1].lines.Select(static line => line.label));
    }

    /// <summary>
    /// An empty list of buildings means that scouts looked and found nothing, which is worth a
    /// sentence. No list at all, as when they looked at resources, must give no fact: told is null,
    /// and the expected list is empty.
    /// </summary>
    [Theory]
    [InlineData("[]", "null", "No wall, no residence")]
    [InlineData("""[{"buildingTypeId":25,"level":3}]""", "null", "Residence, level 3")]
    [InlineData("null", """{"lumber":0}""", null)]
    public void Scouts_say_so_when_nothing_defends_a_village(string buildings, string resources, string? told)
    {
        var report = new ScoutingReport();
        // With two dollar signs only double braces are filled in, so the single ones remain part
        // of the JSON.
        report.Fill<ScoutingReportDTO>($$"""{"buildings":{{buildings}},"scoutedResources":{{resources}}}""");
        Assert.Equal(told is null ? [] : [told], ReportReader.Read(report).facts.Select(static fact => fact.text));
    }

    [Fact]
    public void Who_takes_an_oasis_later_changes_no_report_of_it()
    {
        client.World.With(static world =>
        {
            // The report is written while nobody holds the oasis, and the owner is added only
            // afterwards. Swapping these two steps would no longer test that a report keeps what
            // was true when it was written.
            var target = world.Human.RaidLists.Find(static list => list.Name == "Near oases")!.Targets[0].CellId;
            world.Archive.Add(world.Human, ReportKind.Raid, icon: 1, "A raid", report => report.Battle = new()
            {
                Attacker = new() { CellId = world.CellOf(world.FindVillage(world.Human.CurrentVillageId)!).Id, PlayerId = world.Human.Id },
                Defender = new() { CellId = target },
            });
            world.State.Oases.Add(new(target, world.Human.CurrentVillageId, world.Now));
        });
        // Sorted downwards with a limit of 1, this fetches just the newest report, the one added
        // above.
        var raid = (RaidReport)client.Wait(ReportInterfacePagination.PromiseGetFromOwnPlayerReports(SortOrder.DESC, 1)).Value.CreateListItems()[0]!;
        Assert.Equal((true, null), (raid.defender!.freeOasis is not null, raid.defender.occupiedOasis));
        Assert.Equal(Player.GetNaturePlayer().nameDecoded, ReportSide.NameOf(raid.defender));
    }

    /// <summary>
    /// With no player given, the name has to come from the tribe of the troops: nature takes the
    /// name of its own player, Gauls that of the tribe.
    /// </summary>
    [Fact]
    public void Helpers_are_named_by_their_tribe() => Assert.Equal(
        [Player.GetNaturePlayer().nameDecoded, "Greencloaks"],
        new[] { Tribes.Nature, Tribes.Gauls }.Select(static tribe => new ReportSide(ReportGroundKind.Defender, "reports_helpers", who: null, new TroopInBattle { tribeId = tribe }).name));

    /// <summary>
    /// Losses are the same in each row, so they can't decide the verdict. Icon 5 makes the defender
    /// the winner in both of its rows: owner 0 reads "Victory", while owner 99, who took no part,
    /// reads the winner's name and alliance.
    /// </summary>
    [Theory]
    [InlineData(2, 0, "Victory", true)]
    [InlineData(3, 0, "Defeat", false)]
    [InlineData(5, 0, "Victory", false)]
    [InlineData(7, 0, "Defeat", true)]
    [InlineData(5, 99, "Ebbe [OAK] has won", false)]
    [InlineData(0, 99, "Ebbe [OAK] has won", false)]
    public void A_battle_has_one_winner_however_many_he_lost(int icon, int owner, string verdict, bool attackerWon)
    {
        // Three dollar signs are needed because the JSON itself closes with double braces, which
        // would otherwise end a hole.
        var report = Answers.Filled<RaidReport, RaidReportDTO>($$$"""
            {"id":5,"icon":{{{icon}}},"ownerId":{{{owner}}},
             "attacker":{"playerName":"Sunna","village":{"id":3,"name":"Hill","mapId":500}},
             "defender":{"playerName":"Ebbe","playerData":{"allianceTag":"OAK"},"village":{"id":4,"name":"Dale","mapId":600}},
             "attackerTroop":{"tribeId":1,"units":{"t1":100},"casualties":{"t1":50}},
             "defenderTroop":{"tribeId":1,"units":{"t1":20},"casualties":{"t1":20}},
             "attackerBooty":{"resources":{"lumber":30},"extraResources":{"crop":7},"carryMax":30}}
            """);

        var content = ReportReader.Read(report);

        Assert.Equal(verdict, content.verdict);
        // The attacker's side comes first. For icon 2 the pairs are (true, false) and (false,
        // true), so one side has won and the other has lost, never both.
        Assert.Equal([(attackerWon, !attackerWon), (!attackerWon, attackerWon)], content.sides.Select(static side => (side.hasWon, side.hasLost)));
        Assert.Equal(["50 of 100 lost", "20 of 20 lost"], content.losses.Select(static loss => loss.text));
        // The 30 lumber equal carryMax, hence "bags full". The 7 crop are counted apart and don't
        // add to the 30.
        Assert.Equal((30, "of 30, bags full", 7), (content.goods!.sum, content.goodsLimit, content.extraGoods!.sum));
    }

    [Fact]
    public void Whoever_attacked_is_one_tap_away()
    {
        var page = OpenList();
        page.OpenReport(page.paginatedData!.items.First(static report => report is RaidReport)!);
        client.Run(seconds: 1);
        // Names and ids are taken from the report that the window holds, so the tapped text
        // matches what is on the screen. It is the defender who is tapped here, and he needs an
        // alliance, as the tag is part of the text.
        var raid = (RaidReport)((ReportDetailWindowController)client.Windows.InstantiatedWindows[DetailWindows.ReportDetail]).report!;
        client.Program.TapText($"{raid.defender!.playerName} [{raid.defender.playerData!.allianceTag}]");
        client.Run(seconds: 1);
        Assert.Equal(raid.defender.playerData.player!.id, ((PlayerDetailsController)client.Windows.InstantiatedWindows[DetailWindows.PlayerDetailsPopup]).player!.id);
    }

    [Fact]
    public void A_raid_on_an_oasis_is_prepared_again_too()
    {
        var oasis = client.World.With(static world =>
        {
            // Gold but no plus: the first tap on "Raid again" must lead to the purchase, and the
            // 500 gold must be able to pay for it. Of the 1000 troops 500 leave, so enough stay at
            // home for the same raid once more.
            var home = world.FindVillage(world.Human.CurrentVillageId)!;
            (world.Human.Gold, world.Human.PlusUntil, home.Troops[0]) = (500, 0, 1000);
            var list = world.Human.RaidLists.Find(static list => list.Name == "Near oases")!;
            list.Targets[0].Units[0] = 500;
            // Send gives null when nothing stands against the raid, so this stops the test early
            // if the setup is wrong.
            Assert.Null(world.Raids.Send(list, list.Targets[0]));
            // Shortens the way to one second, so that the 3 seconds below bring the report.
            home.Marches[^1].ArrivesAt = world.Now + 1;
            return list.Targets[0].CellId;
        });
        client.Run(seconds: 3);
        // The world was changed behind the client's back, so its player and village are fetched
        // again. The player comes first because his current village decides which one to ask for.
        client.Wait(OwnPlayer.PromiseGet());
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        var page = OpenList();
        page.OpenReport(page.paginatedData!.items[0]!);
        client.Run(seconds: 1);
        // It takes plus, and says so until there is one.
        var options = client.Windows.OpenWindows[^1].Node.GetInChildren<ReportOptionsController>().First();
        Assert.Equal("symbols/padlock", options.repeatSign);
        client.Program.TapText("Raid again");
        client.Run(seconds: 1);
        // The button is looked up in the topmost window and tapped at its centre, so the tap goes
        // through the same input as a finger. Agree then accepts the question that follows.
        client.Program.Tap(client.Windows.OpenWindows[^1].Node.GetInChildren<Button>().First(static button => button.Text == "Start").Box.WorldRect.Center);
        client.Run(seconds: 1);
        client.Agree();
        Assert.Equal("symbols/swap-bag", options.repeatSign);
        client.Program.TapText("Raid again");
        client.Run(seconds: 2);

        var sending = client.Windows.InstantiatedWindows[DetailWindows.RallyPoint].Node.GetInChildren<SendTroopsMainController>().Single();
        // The view is Checkout and not the choice of units, because the troops at home cover the
        // whole raid.
        Assert.Equal((SendTroopsView.Checkout, oasis), (sending.activeView, sending.sendTroopInfo!.TargetMapId));

        // Whoever works through his reports goes on from there.
        client.Program.TapText("Send troops");
        client.Run(seconds: 2);
        client.Program.Press(Key.Escape);
        client.Run(seconds: 1);
        var report = (ReportDetailWindowController)client.Windows.InstantiatedWindows[DetailWindows.ReportDetail];
        Assert.True(report.IsRunning);
        // Positions count from 1, so the newest report, items[0], has position 1. Its prevReport
        // is the next older one, items[1].
        Assert.Equal((1, page.paginatedData.items[1]!.id), (report.position, report.prevReport?.id));
        client.Program.Press(Key.Escape);
        client.Run(seconds: 1);
        Assert.True(page.IsRunning);
    }

    [Fact]
    public void The_list_tells_what_scouts_were_looking_for()
    {
        client.World.With(static world =>
        {
            var home = world.FindVillage(world.Human.CurrentVillageId)!;
            // The target is emptied of troops and guests, so nobody can harm the scouts and both
            // lines end in "without losses".
            var target = world.State.Villages.First(village => village.PlayerId != home.PlayerId);
            (target.Troops, home.Marches) = (new int[11], []);
            target.Guests.Clear();
            foreach (var looksAtDefences in new[] { true, false })
            {
                // Set anew in each pass, so that the second march has its five scouts too.
                home.Troops[2] = 5;
                var march = world.Marches.Start(home, home.Troops, world.TroopOrders.Plan(home, MarchKind.Raid, world.PlaceAt(world.CellOf(target).Id), [0, 0, 5, 0, 0, 0, 0, 0, 0, 0, 0]));
                (march.LooksAtDefences, march.ArrivesAt) = (looksAtDefences, world.Now);
                // The march arrives at the present moment, so advancing to now settles it at once
                // without running the client. Both reports therefore exist before the list is
                // opened.
                world.AdvanceTo(world.Now);
            }
        });
        OpenList();
        client.Run(seconds: 1);
        client.Program.Find("Resources · Scouted without losses");
        client.Program.Find("Defences · Scouted without losses");
    }

    [Fact]
    public void Settlers_who_come_back_tell_where_they_were_and_why()
    {
        client.Wait(StageServiceProvider.Get<IRestApiService>().DebugApi.BaseDebugCommand(new("report --createexamplesall")));
        var page = OpenList();
        page.OpenReport(page.paginatedData!.items.OfType<SettlingFailedReport>().First());
        client.Run(seconds: 1);
        // Only the beginning is compared, because the coordinates after the bracket depend on the
        // example.
        Assert.Contains(client.Shown<Label>(), static label => label.Text.StartsWith("No village was founded at (", StringComparison.Ordinal));
    }

    [Fact]
    public void What_scouts_have_seen_is_raided_from_their_report()
    {
        client.World.With(static world =>
        {
            var home = world.FindVillage(world.Human.CurrentVillageId)!;
            // Only five units of index 2 are sent, which makes the raid a scouting; the exact type
            // is checked further down.
            home.Troops[2] = 5;
            var list = world.Human.RaidLists.Find(static list => list.Name == "Neighbours")!;
            (list.Targets[0].Units, home.Marches) = ([0, 0, 5, 0, 0, 0, 0, 0, 0, 0, 0], []);
            Assert.Null(world.Raids.Send(list, list.Targets[0]));
            home.Marches[^1].ArrivesAt = world.Now + 1;
        });
        client.Run(seconds: 3);
        var page = OpenList();
        var seen = Assert.IsType<ScoutingReport>(page.paginatedData!.items[0]);
        page.OpenReport(seen);
        client.Run(seconds: 1);
        client.Program.TapText("Raid");
        client.Run(seconds: 2);

        var sending = client.Windows.InstantiatedWindows[DetailWindows.RallyPoint].Node.GetInChildren<SendTroopsMainController>().Single();
        // A scouting report has no raiding troops to repeat, so the player lands at the choice of
        // units, with the target and the kind of attack already filled in.
        Assert.Equal((SendTroopsView.SelectUnits, AttackType.Raid), (sending.activeView, sending.sendTroopInfo!.attackType));
        Assert.Equal(seen.defender!.village!.id, sending.sendTroopInfo.targetVillage!.id);
    }

    /// <summary>
    /// With 1000 of each unit at home the old raid can be repeated whole and goes straight to
    /// Checkout. With 1 of each it can't, and the player has to choose.
    /// </summary>
    [Theory]
    [InlineData(1000, SendTroopsView.Checkout)]
    [InlineData(1, SendTroopsView.SelectUnits)]
    public void A_raid_is_prepared_again_with_the_troops_that_are_at_home(int atHome, SendTroopsView view)
    {
        client.World.With(world =>
        {
            world.Human.PlusUntil = world.Now + 1000;
            // Fills indices 0 to 9 and leaves the last slot as it was.
            Array.Fill(world.FindVillage(world.Human.CurrentVillageId)!.Troops, atHome, 0, 10);
        });
        client.Wait(OwnPlayer.PromiseGet());
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        var raid = OpenList().paginatedData!.items.OfType<RaidReport>().First(static raid => raid.attacker!.playerData!.id == OwnPlayer.Get().id);
        // The window is opened without a report, so its options are searched among hidden nodes
        // too and get their report by hand.
        var options = client.Open(DetailWindows.ReportDetail).Node.GetInChildren<ReportOptionsController>(includeInactive: true).Single();
        options.report = raid;
        Assert.True(options.canRepeat);

        client.Wait(options.DoRepeatAttack());

        var sending = client.Windows.InstantiatedWindows[DetailWindows.RallyPoint].Node.GetInChildren<SendTroopsMainController>().Single();
        Assert.Equal((view, raid.defender!.village!.id), (sending.activeView, sending.sendTroopInfo!.targetVillage!.id));
        var chosen = sending.sendTroopInfo.waves![0].selectableAmounts;
        // Each unit is preset with the smaller of two numbers: what the old raid sent and what is
        // at home. A unit sent 50 times with 1 at home is preset to 1.
        Assert.All(chosen.selectableUnits, unit => Assert.Equal(Math.Min(raid.attackerTroop!.amounts!.GetUnitAmount(unit.info!.tid), unit.info.amount), unit.selectedAmount));
    }

    [Fact]
    public void Nobody_is_led_against_a_village_that_has_become_his_own()
    {
        // The raid is loaded before the village is conquered and must have a target at that time.
        // canRepeat therefore has to look at the present owner, not at what the report says.
        var raid = OpenList().paginatedData!.items.OfType<RaidReport>().First(static raid => ReportOptionsController.TargetOf(raid) is not null);
        client.Wait(StageServiceProvider.Get<IRestApiService>().DebugApi.BaseDebugCommand(new($"village --conquer {raid.defender!.village!.id}")));
        var options = client.Open(DetailWindows.ReportDetail).Node.GetInChildren<ReportOptionsController>(includeInactive: true).Single();
        options.report = raid;
        client.Run(seconds: 0.5);
        Assert.False(options.canRepeat);
    }

    [Fact]
    public void Nobody_is_led_against_an_oasis_that_his_hero_has_taken()
    {
        client.World.With(static world =>
        {
            var home = world.FindVillage(world.Human.CurrentVillageId)!;
            home.Troops[0] = 1000;
            var list = world.Human.RaidLists.Find(static list => list.Name == "Near oases")!;
            list.Targets[0].Units[0] = 500;
            Assert.Null(world.Raids.Send(list, list.Targets[0]));
            home.Marches[^1].ArrivesAt = world.Now + 1;
        });
        client.Run(seconds: 3);
        // Added after the raid has arrived, so the report still tells of a free oasis while the
        // village already holds it. Adding it earlier would change the raid itself.
        client.World.With(static world => world.State.Oases.Add(new(world.Human.RaidLists.Find(static list => list.Name == "Near oases")!.Targets[0].CellId, world.Human.CurrentVillageId, world.Now)));
        var page = OpenList();
        page.OpenReport(page.paginatedData!.items[0]!);
        client.Run(seconds: 1);
        Assert.False(client.Windows.OpenWindows[^1].Node.GetInChildren<ReportOptionsController>().First().canRepeat);
    }

    [Fact]
    public void A_sitter_attacks_nobody_and_deletes_nothing_without_the_right()
    {
        // Rewrites the text of each answer from here on, so later fetches can't give the rights
        // back. The player is fetched right after this, since the client still holds the old
        // rights.
        client.World.Faults.ChangeAnswers(static answer => answer.Replace("\"isSitter\":false", "\"isSitter\":true", StringComparison.Ordinal)
            .Replace("\"deleteReportsMessages\":true", "\"deleteReportsMessages\":false", StringComparison.Ordinal)
            .Replace("\"buySpendGold\":true", "\"buySpendGold\":false", StringComparison.Ordinal), times: int.MaxValue, to: "");
        client.Wait(OwnPlayer.PromiseGet());
        Assert.True(OwnPlayer.Get().isSitter);
        var page = OpenList();
        var before = Ids();
        page.ToggleItemSelection(page.paginatedData!.items[0]);
        client.Run(seconds: 0.1);
        var delete = page.Node.GetInChildren<Button>().Single(static button => button.Needs == OwnPlayer.PermissionMask.DeleteReportsMessages);
        Assert.False(delete.Interactable);
        // A disabled button still takes the click, because it has to explain why nothing happens.
        // With a price on it the explanation is a different one.
        delete.Click();
        client.Run(seconds: 0.5);
        client.Program.Find("You look after this account, but its owner does not let you do that.");
        delete.Price = 5;
        delete.Click();
        client.Run(seconds: 0.5);
        client.Program.Find(Translate.DoTranslate("block_sitter_warning"));
        // Switches the question off and calls the deletion directly, past the button. The reports
        // must survive this way too.
        ReportsDeleteConfirmPopup.ToggleWarningPopup(true);
        page.DeleteReports();
        client.Run(seconds: 1);
        Assert.Equal(before, Ids());

        var options = client.Open(DetailWindows.ReportDetail).Node.GetInChildren<ReportOptionsController>(includeInactive: true).Single();
        options.report = new AttackReport { ownerId = OwnPlayer.Get().id, attacker = new() { playerData = new() { id = OwnPlayer.Get().id } }, defender = new() { village = new() } };
        // The two answers differ on purpose: the report can be repeated, so the option exists, but
        // this sitter may not use it.
        Assert.Equal((true, false), (options.canRepeat, options.mayRepeat));
    }
}
