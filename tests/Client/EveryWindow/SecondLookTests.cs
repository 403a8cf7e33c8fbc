using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;
using Velmora.Rules;

namespace Velmora.Tests.Client;

/// <summary>Most pages are right at the first look. These look again: at once, after others have been at work, and in another village.</summary>
public sealed class SecondLookTests
{
    [Fact]
    public void A_page_says_the_same_each_time_it_is_opened()
    {
        using var world = MakeWorld();
        // Some samples order something first.
        using (var client = new HeadlessClient(world: world))
            Pages.Read(client);
        world.Clock.IsStopped = true;
        var wrong = new List<string>();
        // Nobody has asked for anything when he opens the first of those that belong together.
        foreach (var kin in Pages.All.GroupBy(static window => (int)window / 100))
        {
            using var player = new HeadlessClient(world: world);
            foreach (var window in kin)
            {
                var looks = Enumerable.Range(0, 3).Select(_ => Pages.Read(player, window)).ToArray();
                wrong.AddRange(looks[1].DifferencesFrom(looks[0]).Concat(looks[2].DifferencesFrom(looks[1])));
            }
        }

        Check(wrong);
    }

    [Fact]
    public void A_page_that_is_opened_again_says_what_has_changed_behind_its_back() => CompareWithNewcomer(static (_, world) => world.With(Change));

    [Fact]
    public void A_page_that_is_opened_again_says_what_is_true_in_another_village() => CompareWithNewcomer(static (client, _) => GoToOtherVillage(client));

    /// <summary>Whoever opens a page again after a change reads the same as somebody who logs in now.</summary>
    private static void CompareWithNewcomer(Action<HeadlessClient, WorldServer> change)
    {
        using var world = MakeWorld();
        // What samples order stays under way while the world stands still, in both villages.
        world.Clock.IsStopped = true;
        using (var client = new HeadlessClient(world: world))
        {
            for (var i = 0; i < 2; i++)
            {
                Pages.Read(client);
                GoToOtherVillage(client);
            }
        }

        Pages here;
        List<double[]> stocks;
        double seconds;
        using (var client = new HeadlessClient(world: world))
        {
            Pages.Read(client);
            change(client, world);
            // The longest that a page may wait.
            client.Run(seconds: 31);
            seconds = Clock.RealTime;
            stocks = world.With(static world => world.State.Villages.ConvertAll(static village => village.Stock.ToArray()));
            here = Pages.Read(client);
        }

        using var newcomer = new HeadlessClient(world: world, prepare: world =>
        {
            for (var i = 0; i < stocks.Count; i++)
                world.State.Villages[i].Stock = stocks[i];
        });
        newcomer.Run(seconds - Clock.RealTime);
        Check([.. here.DifferencesFrom(Pages.Read(newcomer))]);
    }

    private static void GoToOtherVillage(HeadlessClient client)
    {
        var villages = OwnVillage.CollectionGetFromOwnPlayerVillages();
        client.Wait(StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(villages[villages[0] == OwnVillage.GetCurrent() ? 1 : 0].id));
        client.Run(seconds: 1);
    }

    private static void Check(IReadOnlyCollection<string> wrong) =>
        Assert.True(wrong.Count == 0, string.Join(Environment.NewLine, wrong.Prepend($"{wrong.Count} pages:")));

    /// <summary>The player has told everything about himself and has something of everything.</summary>
    private static WorldServer MakeWorld()
    {
        var world = HeadlessGame.MakeWorld(new() { Size = 101, IsQuiet = true });
        world.With(Fill);
        return world;
    }

    private static void Fill(GameWorld world)
    {
        var (player, neighbour) = (world.Human, world.State.Players[5]);
        foreach (var one in new[] { player, neighbour })
        {
            (one.Profile.Gender, one.Profile.Location, one.Profile.Languages) = ("MALE", $"{one.Name}'s house", ["de", "en"]);
            one.Profile.Texts = ["The first column", "The second one"];
        }

        player.Profile.Notes[neighbour.Id] = "He owes me wood.";
        var theirs = world.VillagesOf(neighbour).First();
        foreach (var village in world.VillagesOf(player))
        {
            village.Wounded[1] = 4;
            village.Traps = 30;
            village.Guests.Add(new() { HomeId = theirs.Id, Units = [5, 0, 3, 0, 0, 0, 0, 0, 0, 0, 0], IsCaptive = true, Since = world.Now });
            village.Guests.Add(new() { HomeId = theirs.Id, Units = [0, 7, 0, 0, 0, 0, 0, 0, 0, 0, 0], Since = world.Now });
        }
    }

    /// <summary>What another device of the player, his neighbours and a day can change.</summary>
    private static void Change(GameWorld world)
    {
        world.State.Players.Skip(1).ToList().ForEach(static player => player.Name += "x");
        foreach (var player in world.State.Players)
        {
            player.Profile.Texts = ["New words", "and more"];
            player.Profile.Location += "x";
            player.HeroExperience += 50;
        }

        foreach (var village in world.State.Villages)
        {
            village.Name += "x";
            village.Troops[0] += 7;
            village.Wounded[0] += 3;
            village.Loyalty -= 5;
            village.Guests.ForEach(static guest => guest.Units[0] += 2);
            village.Buildings.FindAll(static building => building.Type == BuildingTypes.Warehouse).ForEach(static store => store.Level++);
        }

        foreach (var alliance in world.State.Alliances)
        {
            (alliance.Name, alliance.Tag) = (alliance.Name + "x", alliance.Tag + "x");
            alliance.Texts = ["One", "Two", "Three", "Four"];
            alliance.Donated[0] += 1000;
        }

        var human = world.Human;
        human.Gold += 11;
        human.RaidLists.ForEach(static list => list.Name += "x");
        human.Hero.Items.ForEach(static item => item.Amount++);
        human.Templates.ForEach(static template => template.Subject += "x");
    }
}
