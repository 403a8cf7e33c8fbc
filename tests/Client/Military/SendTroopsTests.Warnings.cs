/*
 * Checks the warnings on the send-troops page against the state of a simulated world. A test picks
 * or prepares villages, troops and treaties inside client.World.With, which runs on the world's
 * side, and takes out only ids, coordinates and names. Where it changed something the client may
 * already hold, it has the client fetch that again before the page is used. Then it walks the page
 * from target through troop selection to checkout, sets an attack type, lets the client run a
 * moment and reads warningMessage or looks for the text on screen. Tests share the client and page
 * fields of the class, and several go through TakeAllTo.
 */
using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.UIComponents.Windows.RallyPoint;
using Velmora.Rules;

namespace Velmora.Tests.Client.Military;

// What a player is warned of before his troops leave.
public sealed partial class SendTroopsTests
{
    [Fact]
    public void Who_is_protected_is_warned_of_villages_and_not_of_wild_animals()
    {
        var (village, oasis) = client.World.With(static world =>
        {
            world.Human.ProtectedUntil = world.Now + 3600;
            // Any village of another player will do, since the protection is the human's own. Most
            // cells hold no oasis and give null, so the first 2000 are searched for one.
            return (world.State.Villages.First(village => village.PlayerId != world.Human.Id).Id,
                Enumerable.Range(1, 2000).Select(cell => LocalWorld.Simulation.Oasis.At(world.Terrain.ById(cell))).First(static oasis => oasis is not null)!.Id);
        });
        // Protection was set in the world only; without this fetch the client could still go by
        // what it knew of the player before.
        client.Wait(OwnPlayer.PromiseGet());
        Assert.True(Warns(village));
        Assert.False(Warns(oasis));

        // Loads the target first, because Village.Get then reads what the fetch brought. The half
        // second gives the selection time to work out cannotAttackYet before it is read.
        bool Warns(int id)
        {
            var target = Village.PromiseGet(id, forceFetch: false);
            client.Wait(target);
            page.targetSelection.Setup(Village.Get(id));
            client.Run(seconds: 0.5);
            return page.targetSelection.cannotAttackYet;
        }
    }

    [Fact]
    public void Who_attacks_his_own_alliance_is_warned_and_who_helps_it_is_not()
    {
        var (x, y, name) = client.World.With(static world =>
        {
            var ally = world.MembersOf(world.AllianceOf(world.Human)!).First(ally => ally != world.Human);
            return (world.VillagesOf(ally).First().X, world.VillagesOf(ally).First().Y, ally.Name);
        });
        TakeAllTo(x, y);
        client.Run(seconds: 1);
        // TakeAllTo sets no attack type, and as long as none is chosen there is nothing to warn
        // of. This also shows that the text found below comes from the choice of type.
        Assert.Equal("", page.troopsCheckout.warningMessage);
        foreach (var type in new[] { AttackType.Attack, AttackType.Raid })
        {
            page.troopsCheckout.SetAttackType(type, resetErrors: true);
            client.Run(seconds: 1);
            client.Program.Find($"{name} is on your side: this village belongs to your alliance or its union.");
        }

        // The warning only advises: the player may still send an attack on his own alliance.
        Assert.True(page.troopsCheckout.confirmButtonEnabled);
        page.troopsCheckout.SetAttackType(AttackType.Reinforcement, resetErrors: true);
        client.Run(seconds: 1);
        Assert.Equal("", page.troopsCheckout.warningMessage);
    }

    [Fact]
    public void Who_takes_all_his_troops_to_a_raid_is_told_that_settlers_are_among_them()
    {
        var (x, y) = client.World.With(static world =>
        {
            // Slot 9 holds the settlers. Since all troops are taken along, two at home are enough
            // to bring the warning.
            world.FindVillage(world.Human.CurrentVillageId)!.Troops[9] = 2;
            // No friend, no truce and no protection: a target with any of these could add a
            // warning or a block of its own and blur what is tested.
            var stranger = world.State.Players.First(player => player != world.Human && !world.AreFriends(player, world.Human) && !world.Diplomacy.AreAtPeace(player, world.Human) && player.ProtectedUntil < world.Now);
            return (world.VillagesOf(stranger).First().X, world.VillagesOf(stranger).First().Y);
        });
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        TakeAllTo(x, y);
        page.troopsCheckout.SetAttackType(AttackType.Raid, resetErrors: true);
        client.Run(seconds: 1);
        client.Program.Find(Translate.DoTranslate("sendTroops_settlers"));
        page.troopsCheckout.SetAttackType(AttackType.Reinforcement, resetErrors: true);
        client.Run(seconds: 1);
        // Settlers may go along as reinforcements without a word; only the raid is spoken against.
        Assert.Equal("", page.troopsCheckout.warningMessage);
    }

    [Fact]
    public void Who_sends_chiefs_is_told_when_there_is_no_place_for_what_they_win()
    {
        var (x, y, home) = client.World.With(static world =>
        {
            // Three chiefs in slot 8 and culture in plenty, so that the level of the Residence
            // alone decides whether there is place for another village.
            var home = world.FindVillage(world.Human.CurrentVillageId)!;
            (home.Troops[8], world.Human.Culture) = (3, 1_000_000);
            home.Buildings.Find(static building => building.Type == BuildingTypes.Residence)!.Level = 20;
            // A capital can't be won and has a warning of its own, so it is left out, as are
            // friends, truce partners and the protected.
            var village = world.State.Villages.First(village => !village.IsCapital && world.Owner(village) is var stranger && stranger != world.Human
                && !world.AreFriends(stranger, world.Human) && !world.Diplomacy.AreAtPeace(stranger, world.Human) && stranger.ProtectedUntil < world.Now);
            return (village.X, village.Y, home.Name);
        });
        Attack();
        Assert.Equal("", page.troopsCheckout.warningMessage);
        // Nothing but the Residence changes, from 20 to 9. That is one level short of the 10 named
        // in the message, so the same attack now brings the warning.
        client.World.With(static world => world.FindVillage(world.Human.CurrentVillageId)!.Buildings.Find(static building => building.Type == BuildingTypes.Residence)!.Level = 9);
        Attack();
        client.Program.Find($"This village can't become yours yet: {home} has no place left for another one. Residence level 10 opens the next one.");

        // Fetches village and player anew on each call, because the world is changed between the
        // two attacks and the client has to see the new level.
        void Attack()
        {
            client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
            client.Wait(OwnPlayer.PromiseGet());
            TakeAllTo(x, y);
            page.troopsCheckout.SetAttackType(AttackType.Attack, resetErrors: true);
            client.Run(seconds: 1);
        }
    }

    [Fact]
    public void Who_breaks_a_truce_is_warned()
    {
        var (x, y, name) = client.World.With(static world =>
        {
            // The partner must be at peace but no friend, or the alliance warning could come
            // instead of the one about the truce.
            var partner = world.State.Players.First(player => player != world.Human && !world.AreFriends(player, world.Human) && world.Diplomacy.AreAtPeace(player, world.Human) && player.ProtectedUntil < world.Now);
            return (world.VillagesOf(partner).First().X, world.VillagesOf(partner).First().Y, partner.Name);
        });
        TakeAllTo(x, y);
        page.troopsCheckout.SetAttackType(AttackType.Raid, resetErrors: true);
        client.Run(seconds: 1);
        client.Program.Find($"Your alliance and that of {name} have agreed on a truce. Your troops would fight all the same.");
    }

    [Fact]
    public void All_that_speaks_against_an_attack_is_said_at_once()
    {
        var (x, y, name) = client.World.With(static world =>
        {
            var home = world.FindVillage(world.Human.CurrentVillageId)!;
            (home.Troops[8], home.Troops[9]) = (3, 3);
            // Seats fall to level 1, too low for another village by the rule of the chiefs' test.
            // Still the list below has no line about missing place: for a capital, the line that
            // it can't be won is the one expected.
            home.Buildings.ForEach(static building => building.Level = BuildingTypes.IsSeat(building.Type) ? 1 : building.Level);
            var capital = world.State.Villages.First(village => village.IsCapital && world.Owner(village) is var partner && partner != world.Human
                && !world.AreFriends(partner, world.Human) && world.Diplomacy.AreAtPeace(partner, world.Human) && partner.ProtectedUntil < world.Now);
            return (capital.X, capital.Y, world.Owner(capital).Name);
        });
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        TakeAllTo(x, y);
        page.troopsCheckout.SetAttackType(AttackType.Attack, resetErrors: true);
        client.Run(seconds: 1);
        // Compares the whole list, so order, bullets and the absence of any further line are
        // checked too.
        Assert.Equal(
            [
                $"• Your alliance and that of {name} have agreed on a truce. Your troops would fight all the same.",
                "• Nobody can win a capital over, so your chieftains can do nothing there.",
                "• Your settlers go along, and they can hardly fight. Leave them at home to found a village.",
            ],
            page.troopsCheckout.warningMessage.Split('\n'));
    }

    [Fact]
    public void A_hero_who_would_die_in_an_oasis_is_warned_and_one_with_enough_men_or_cages_is_not()
    {
        const int Cages = 114, Pouch = -6;
        var oasis = client.World.With(static world =>
        {
            // Slot 0 holds the spearmen and slot 10 the hero. His health of 60 matters below: a
            // loss of 40 leaves him alive, while going alone kills him.
            var home = world.FindVillage(world.Human.CurrentVillageId)!;
            (home.Troops[0], home.Troops[10], world.Human.Hero.Health) = (5000, 1, 60);
            // Takes the nearest free oasis, because the hero really marches there at the end and
            // the wait for him is limited.
            var free = Enumerable.Range(1, world.State.Settings.Size * world.State.Settings.Size).Select(world.Terrain.ById).OrderBy(cell => world.Distance(world.CellOf(home), cell))
                .Select(world.OasisAt).First(static oasis => oasis is { VillageId: null })!;
            // Sets the animals to 30 of the last kind, so the outcomes below rest on a known
            // number.
            world.Wilderness.Disturb(free, [0, 0, 0, 0, 0, 0, 0, 0, 0, 30]);
            return free.Id;
        });
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        client.Wait(Village.PromiseGet(oasis));
        OwnHero.GetFromOwnPlayerHero(forceRefresh: true);
        // The hero's refresh gives nothing to wait for here, so the client is run for a second
        // instead.
        client.Run(seconds: 1);
        Choose(spearmen: 5000);
        Assert.Equal("", page.troopsCheckout.warningMessage);
        // Thirty cages for thirty animals: none is left to fight, so even a hero without spearmen
        // gets only the note about the cages.
        client.World.With(static world => world.HeroOrders.Move(world.Human, world.Bag.Give(world.Human, Cages, 30), 30, Pouch));
        Choose(spearmen: 0);
        Assert.Equal("Your hero's cages will catch up to 30 animals. These won't fight.", page.troopsCheckout.warningMessage);

        // Two cages leave 28 animals to fight, and the hero alone would die. With two warnings
        // each gets a bullet; a single one stands without.
        client.World.With(static world => world.Human.Hero.Items.FindAll(static item => item.Type == Cages).ForEach(static item => item.Amount = 2));
        Choose(spearmen: 0);
        Assert.Equal("• Your hero's cages will catch up to 2 animals. These won't fight.\n• The animals there are too strong: your hero would die. Send more troops along.", page.troopsCheckout.warningMessage);

        client.World.With(static world => world.Human.Hero.Items.RemoveAll(static item => item.Type == Cages));
        // With no cages left, 300 spearmen share the harm and the hero loses 40 of his 60 health.
        // He would live, so he is told the cost and not that he would die.
        Choose(spearmen: 300);
        client.Program.Find("The animals there would cost your hero 40% health. Troops who go along share it.");
        Choose(spearmen: 0);
        client.Program.Find("The animals there are too strong: your hero would die. Send more troops along.");
        Tap("rallyPoint_sendTroops_sendTroopButton_4");
        // Sends him in spite of the warning and waits until no march of any village has a hero in
        // it. His death then proves that the forecast agrees with the world's own battle.
        client.RunUntil(() => client.World.With(static world => world.State.Villages.TrueForAll(static village => village.Marches.TrueForAll(static march => march.Units[10] == 0))), atMost: 7200);
        Assert.True(client.World.With(static world => world.Human.Hero.IsDead));

        // Opens the page with the hero preselected and adds spearmen. The client counts unit types
        // from 1, so type 1 here is Troops[0] in the world.
        void Choose(int spearmen)
        {
            page.StartSendingTroopsWithPreselectedType(Village.Get(oasis), AttackType.NoSelection, UnitType.Hero, -1, SendTroopsView.SelectUnits);
            page.unitsSelection.selectableAmounts!.SetUnitSelectedAmount(1, spearmen);
            client.Run(seconds: 0.5);
            Tap("sendTroops_next");
        }
    }

    [Fact]
    public void Men_who_would_all_die_in_an_oasis_are_not_sent_without_a_word()
    {
        var oasis = client.World.With(static world =>
        {
            var home = world.FindVillage(world.Human.CurrentVillageId)!;
            home.Troops[0] = 5000;
            // Nothing is sent in this test, so the distance doesn't matter and the first free
            // oasis will do.
            var free = Enumerable.Range(1, 2000).Select(cell => world.OasisAt(world.Terrain.ById(cell))).First(static oasis => oasis is { VillageId: null })!;
            world.Wilderness.Disturb(free, [0, 0, 0, 0, 0, 0, 0, 0, 0, 30]);
            return free.Id;
        });
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        client.Wait(Village.PromiseGet(oasis));
        // Eight men against 30 animals would all fall, while 5000 are enough to go without a
        // warning.
        Assert.Equal(Translate.DoTranslate("sendTroops_allDie"), Choose(spearmen: 8));
        Assert.Equal("", Choose(spearmen: 5000));

        // Preselects no unit, so no hero goes along and the warning is about the men alone.
        string Choose(int spearmen)
        {
            page.StartSendingTroopsWithPreselectedType(Village.Get(oasis), AttackType.NoSelection, UnitType.None, -1, SendTroopsView.SelectUnits);
            page.unitsSelection.selectableAmounts!.SetUnitSelectedAmount(1, spearmen);
            Tap("sendTroops_next");
            client.Run(seconds: 1);
            return page.troopsCheckout.warningMessage;
        }
    }

    [Fact]
    public void Who_is_protected_is_led_to_help_where_he_cannot_attack()
    {
        var (x, y) = client.World.With(static world =>
        {
            world.Human.ProtectedUntil = world.Now + 3600;
            var stranger = world.State.Players.First(player => player != world.Human && !world.AreFriends(player, world.Human));
            return (world.VillagesOf(stranger).First().X, world.VillagesOf(stranger).First().Y);
        });
        client.Wait(OwnPlayer.PromiseGet());
        TakeAllTo(x, y);
        client.Run(seconds: 1);
        // No attack type has been chosen yet. The tap must bring the hint that only help is
        // possible, and no request may reach the world.
        client.Program.TapText("Send troops");
        client.Run(seconds: 0.5);
        client.Program.Find(Translate.DoTranslate("sendTroops_onlyHelp"));
        Assert.Empty(client.World.Received("troop/send"));

        client.Program.TapText("Reinforcements");
        client.Program.TapText("Send troops");
        client.Run(seconds: 1);
        // Nothing had been sent before, so both requests come from this one confirmed
        // reinforcement.
        Assert.Equal(2, client.World.Received("troop/send").Count);
    }

    /// <summary>
    /// Goes to checkout with all troops and leaves the attack type to the caller. Whoever changed
    /// the troops in the world must fetch the village first, since the page selects from what the
    /// client knows.
    /// </summary>
    private void TakeAllTo(int x, int y)
    {
        (page.targetSelection.x, page.targetSelection.y) = (x, y);
        // Gives the client time to take in the new coordinates before the troop selection opens.
        client.Run(seconds: 1);
        page.ShowTroopSelection();
        page.SelectAllTroops();
        page.Checkout();
    }
}
