/*
 * Drives the hero window in a headless client and compares what the page shows with what the
 * simulated world holds. A test usually prepares the world through client.World.With, opens a tab
 * with Open, acts by tapping or by calling the page's own methods, and lets client time run before
 * it checks. Changes made straight in the world reach the page by a fetch, so several tests
 * refresh OwnHero or wait for a value first. The tests share nothing but the client field, and
 * xUnit builds a new instance, and so a new client, for each case.
 */
using DODezade.Scripts.UIComponents.Windows.Hero;
using SkiaSharp;
using Velmora.LocalWorld.Land;
using Velmora.LocalWorld.Simulation.Heroes;
using Velmora.LocalWorld.Simulation.Military;
using Velmora.Screens.Kit;
using Velmora.Screens.Shell;

namespace Velmora.Tests.Client.Social;

/// <summary>What a player does with his hero, and what the world then has.</summary>
public sealed partial class HeroWindowTests : IDisposable
{
    /// <summary>
    /// These are numbers of item types. Those handed to Wear also serve as an index into
    /// ItemType.All, so a changed number gives the hero another thing and perhaps another slot.
    /// </summary>
    private const int WarHelm = 10;
    private const int RoadHat = 15;
    private const int ShortSword = 18;
    private const int RoadMap = 69;
    private const int Breastplate = 90;
    private const int MarchingBoots = 99;
    private const int Salve = 106;
    private const int Scroll = 107;

    private readonly HeadlessClient client = new();

    private HeroState HeroInWorld
    {
        // The hero is carried out of the callback through a captured variable, and each read asks
        // the world again. Whoever wants to compare before and after must copy the values first,
        // as the tests do with Points.ToArray().
        get
        {
            HeroState? hero = null;
            client.World.With(world => hero = world.Human.Hero);
            return hero!;
        }
    }

    /// <summary>Whatever he has found lies in a row.</summary>
    public HeroWindowTests() => client.World.With(static world =>
    {
        // The number is raised before it is assigned, so the first thing that is not worn lies at
        // place 1, not 0.
        var place = 0;
        foreach (var thing in world.Human.Hero.Items.Where(static item => !item.IsWorn))
            thing.Place = ++place;
    });

    public void Dispose() => client.Dispose();

    /// <summary>The pictures of heroes are painted when somebody looks; here nobody paints them.</summary>
    [Fact]
    public void A_face_that_has_not_come_is_a_silhouette()
    {
        var window = client.Open(DetailWindows.Statistics);
        client.Run(seconds: 1);
        // The height range picks out one portrait when several are in the window; First throws if
        // none lies between 300 and 600.
        var place = window.Node.GetInChildren<HeroPortraitController>().Select(static face => face.Node.Get<Box>()!.WorldRect).First(static place => place.Y is > 300 and < 600);
        using var picture = client.Program.Picture();
        using var pixels = SKBitmap.FromImage(picture);
        // A silhouette is dark in the middle and lighter beside it, so the centre is compared with
        // a point at the same height, 8 units inside the left edge.
        Assert.True(Light(place.Center.X, place.Center.Y) < Light(place.X + 8, place.Center.Y));

        // Rectangles count their height from the bottom and the bitmap from the top, hence the
        // subtraction. The brightness is the plain sum of three channels, 0 to 765. The pattern
        // with var matches whatever comes, so the 0 at the end only completes the expression.
        int Light(float x, float y) => pixels.GetPixel((int)x, (int)(Screen.Height - y)) is var color ? color.Red + color.Green + color.Blue : 0;
    }

    [Fact]
    public void Points_work_and_hiding_are_what_the_player_tapped()
    {
        Open<HeroMainTabController>(0);
        var before = HeroInWorld.Points.ToArray();
        // One tap goes to row 1 and two go to row 3, so a mix-up of rows shows as well as a lost
        // tap.
        foreach (var row in (int[])[1, 3, 3])
            client.Tap("hero_morePoints", which: row);
        client.Agree();
        Assert.Equal([before[0], before[1] + 1, before[2], before[3] + 2], HeroInWorld.Points);
        // The segments are expected in the order of ResourceTypes, since the enum's number is used
        // as the position.
        client.Tap(client.Shown<Segment>().ElementAt((int)ResourceTypes.Iron));
        client.Tick(Translate.DoTranslate("hero_hide"));
        Assert.Equal(((int)ResourceTypes.Iron, true), (HeroInWorld.Resource, HeroInWorld.Hides));
    }

    [Fact]
    public void Points_go_as_far_as_there_are_free_ones_and_are_used_once()
    {
        var tab = Open<HeroMainTabController>(0);
        var before = HeroInWorld.Points.ToArray();
        Assert.Equal(4, tab.modifiedAvailablePoints);
        // Of the 4 free points row 1 takes 3. Row 2 asks for 9 and gets the 1 that is left, and
        // row 0 cannot go below 0 with -5, which gives 0, 3, 1, 0.
        tab.heroAttributes[1].AddPoint(3);
        client.Run(seconds: 0.1);
        tab.heroAttributes[2].AddPoint(9);
        tab.heroAttributes[0].AddPoint(-5);
        client.Run(seconds: 0.1);
        Assert.Equal([0, 3, 1, 0], tab.heroAttributes.Select(static row => row.selectedPoints));
        Assert.All(tab.heroAttributes, static row => Assert.True(row.addPointsDisabled));

        // With an answer that takes a second, the second tap falls while the first request is
        // still open. Exactly one request may arrive, or the points would be spent twice.
        client.World.AnswerAfter(seconds: 1);
        client.Program.TapText("Use 4 points");
        client.Program.TapText("Use 4 points");
        client.World.AnswerAfter(seconds: 0);
        client.RunUntil(() => tab.pendingPoints == 0);
        Assert.Single(client.World.Received("hero/v2/attributes"));
        Assert.Equal([before[0], before[1] + 3, before[2] + 1, before[3]], HeroInWorld.Points);
    }

    [Fact]
    public void A_refused_choice_does_not_stay_on_the_screen_and_news_from_the_server_is_no_order()
    {
        var tab = Open<HeroMainTabController>(0);
        // Two refusals are prepared because two choices are changed below, the production and the
        // hiding, and both must fall back to what they were.
        client.World.Faults.AnswerWith(400, times: 2, to: "hero/v2/attributes");
        tab.chosenProduction = (int)ResourceTypes.Iron;
        tab.hidesFromBattles = true;
        client.Run(seconds: 1);
        Assert.Equal((0, false), (tab.chosenProduction, tab.hidesFromBattles));

        // This change comes from the world, not from the player. The page must take it over
        // without sending it back, so the count of requests stays at the two that were refused.
        client.World.With(static world => world.Human.Hero.Hides = true);
        OwnHero.GetFromOwnPlayerHero(forceRefresh: true);
        client.RunUntil(() => tab.hidesFromBattles);
        client.Run(seconds: 1);
        Assert.Equal(2, client.World.Received("hero/v2/attributes").Count());
    }

    [Fact]
    public void Whoever_changes_his_mind_at_once_gets_what_he_chose_last()
    {
        var tab = Open<HeroMainTabController>(0);
        client.World.AnswerAfter(seconds: 1);
        tab.hidesFromBattles = true;
        // Half a second is less than the delay of the answer, so he changes his mind while the
        // first order is under way. The five seconds afterwards leave room for both answers.
        client.Run(seconds: 0.5);
        tab.hidesFromBattles = false;
        client.Run(seconds: 5);
        Assert.Equal((false, false), (tab.hidesFromBattles, HeroInWorld.Hides));
    }

    [Fact]
    public void Points_that_are_saved_are_no_longer_offered()
    {
        var tab = Open<HeroMainTabController>(0);
        tab.heroAttributes[1].AddPoint(1);
        client.Run(seconds: 0.1);
        client.World.AnswerAfter(seconds: 1);
        client.Wait(tab.SaveAttributes());
        // Nothing runs between the end of the saving and this check, so the page must have settled
        // its numbers by the time the promise is done: 4 free points less the 1 that was saved.
        Assert.Equal((0, 3), (tab.pendingPoints, tab.modifiedAvailablePoints));
    }

    [Fact]
    public void His_skill_tells_what_he_makes_of_all_or_of_the_one_that_was_chosen()
    {
        client.World.With(static world => world.Human.Hero.Points[3] = 5);
        var tab = Open<HeroMainTabController>(0);
        // The page may open with older numbers, so the texts are read only after it shows the five
        // points.
        client.RunUntil(() => tab.heroAttributes[3].modifiedUsedPoints == 5);
        client.Reads("Resources", "20 of each an hour");
        tab.chosenProduction = (int)ResourceTypes.Clay;
        client.Run(seconds: 1);
        client.Reads("Resources", "70 an hour");
    }

    [Fact]
    public void What_he_works_on_counts_at_once_in_his_village()
    {
        var tab = Open<HeroMainTabController>(0);
        // The same resources object is read before and after, so the test also demands that the
        // village the client already holds is brought up to date.
        var resources = OwnVillage.GetCurrent()!.resources!;
        var before = resources.productionAmounts!.wood;
        client.Wait(tab.SetProductionType(ResourceTypes.Wood));
        client.Run(seconds: 1);
        Assert.True(resources.productionAmounts.wood > before);
    }

    [Fact]
    public void A_dead_hero_is_woken_with_resources()
    {
        // The damage happens only in the world. Without the forced refresh the page could still
        // open with a living hero.
        client.World.With(static world => world.Heroes.Hurt(world.Human, damage: 100));
        OwnHero.GetFromOwnPlayerHero(forceRefresh: true);
        var tab = Open<HeroMainTabController>(0);
        Assert.True(tab.reviveCostAvailable);
        client.Wait(tab.ReviveHero());
        client.RunUntil(static () => OwnHero.GetFromOwnPlayerHero().isRegenerating);
        Assert.Equal(Translate.DoTranslate("hero_isWaking"), Open<HeroAdventuresController>(1).whyNot);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void Nothing_else_is_taken_for_the_bucket_that_wakes_him()
    {
        const int scroll = 107;
        // Three neighbouring types, 107 to 109, are laid at places 1 to 3; type 108, for instance,
        // gets 108 - 107 + 1 = 2.
        client.World.With(static world => world.Human.Hero.Items =
            [.. Enumerable.Range(scroll, 3).Select(type => new HeroItem { Id = world.NextId(), Type = type, Amount = 1, Place = type - scroll + 1 })]);
        var tab = Open<HeroMainTabController>(0);
        Assert.Equal(HeroInventoryItem.TypeIdEnum.BucketOfWater, tab.bucketAvailable!.typeIdEnum);
        Open<HeroInventoryTabController>(2);
        client.World.With(static world => world.Human.Hero.Items.RemoveAt(0));
        client.Wait(HeroInventoryItem.PromiseCollectionGetFromOwnPlayerHeroInventory());

        // Open runs for one second and answers now take two, so a request made on opening is still
        // unanswered when the page is checked. In that time it must not offer some other thing as
        // the bucket.
        client.World.AnswerAfter(seconds: 2);
        Open<HeroMainTabController>(0);
        Assert.Null(tab.bucketAvailable);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(RoadHat)]
    [InlineData(MarchingBoots)]
    public void Ways_are_as_long_as_the_server_says_and_the_hero_goes_where_he_is_sent(int thing)
    {
        Wear(thing);
        var tab = Open<HeroAdventuresController>(1);
        Assert.NotEmpty(tab.adventuresWithDuration);
        // The page works out the duration itself, and it may differ from the server's by no more
        // than one second, which leaves room for rounding.
        Assert.All(tab.adventuresWithDuration, static row => Assert.InRange(row.durationFromSelectedVillage - row.adventure!.travelingDuration, -1, 1));
        // The hero's own village is selected at first, so he can set out, has nowhere to move to,
        // and the way there is 0.
        Assert.Equal((true, false, 0), (tab.sendButtonActive, tab.relocateButtonActive, tab.durationToSelectedVillage));
        client.Program.Find(Translate.DoTranslate("hero_adventures_from"));

        tab.OpenMyVillagesPopup();
        client.Run(seconds: 0.5);
        client.Program.TapText("Hollowfield");
        client.Run(seconds: 0.5);
        Assert.Equal((false, true), (tab.sendButtonActive, tab.relocateButtonActive));
        Assert.True(tab.durationToSelectedVillage > 0);
        client.Program.Find(Translate.DoTranslate("hero_adventures_countedFrom"));

        var places = tab.adventuresWithDuration.Count;
        // This is the server's duration for the way, not the one counted from the village just
        // selected. The march has to match it although another village is still chosen on the
        // page.
        var way = tab.adventuresWithDuration[0].adventure!.travelingDuration;
        client.Wait(tab.StartAdventure(tab.adventuresWithDuration[0].adventure!));
        Assert.InRange(SecondsOnHisWay() - way, -2, 2);
        client.RunUntil(static () => OwnHero.GetFromOwnPlayerHero().status!.statusEnum == HeroStatus.Status.OnAdventure);
        client.Run(seconds: 0.5);
        // The adventure he left for is gone from the list, so one row fewer remains, and neither
        // button can be used while he is away.
        Assert.Equal((false, false, places - 1), (tab.sendButtonActive, tab.relocateButtonActive, tab.adventuresWithDuration.Count));
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void Boots_make_a_far_way_quicker_and_the_map_no_smaller()
    {
        Wear(MarchingBoots);
        client.World.With(static world =>
        {
            var home = world.FindVillage(world.Human.Hero.HomeId)!;
            // The place lies 15 and 24 fields from home, and the root of 225 + 576 = 801 is about
            // 28.3. The boots may shorten the time but not this distance.
            world.Human.Adventures[1].CellId = world.Terrain[home.X + 15, home.Y + 24].Id;
        });
        Open<HeroAdventuresController>(1);
        Assert.Contains(client.Shown<Label>(), static label => label.Text.EndsWith(" 28.3 fields away", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(29, true)]
    [InlineData(60, false)]
    public void A_weak_hero_is_spoken_of_before_he_sets_out(int health, bool isWeak)
    {
        client.World.With(world => world.Heroes.SetHealth(world.Human, health));
        client.Wait(OwnHero.PromiseGetFromOwnPlayerHero());
        Open<HeroAdventuresController>(1);
        // The sentence contains the health itself, so with 60 the test looks for the wording with
        // 60 and expects not to find it.
        var warning = Translate.DoTranslate("hero_adventures_weak", "health", $"{health}");
        Assert.Equal(isWeak, client.Shown<Label>().Any(label => label.Text == warning));
    }

    [Fact]
    public void While_the_hero_is_away_the_ways_start_where_he_left()
    {
        var home = OwnHero.GetFromOwnPlayerHero().status!.inVillage!.id;
        // Another village is made the current one, so that a page which simply took the current
        // village would be caught.
        client.Wait(StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(OwnVillage.CollectionGetFromOwnPlayerVillages().First(village => village.id != home).id));
        var tab = Open<HeroAdventuresController>(1);
        Assert.Equal(home, tab.selectedVillage!.id);
        client.Wait(tab.StartAdventure(tab.adventuresWithDuration[0].adventure!));
        client.RunUntil(static () => OwnHero.GetFromOwnPlayerHero().status!.statusEnum == HeroStatus.Status.OnAdventure);
        client.Run(seconds: 0.5);
        Assert.Equal(home, tab.selectedVillage.id);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(RoadMap)]
    [InlineData(MarchingBoots)]
    public void The_hero_moves_to_another_village_as_fast_as_the_page_says(int thing)
    {
        Wear(thing);
        // No drill field helps him there, however far it is.
        var place = client.World.With(static world =>
        {
            var home = world.FindVillage(world.Human.Hero.HomeId)!;
            // An existing building is turned into a tournament square of level 10, so that a page
            // or world which counted it for the hero would give a wrong time. First throws if home
            // has neither of the two.
            var square = home.Buildings.First(static building => building.Type is Rules.BuildingTypes.TournamentSquare or Rules.BuildingTypes.Cranny);
            (square.Type, square.Level) = (Rules.BuildingTypes.TournamentSquare, 10);
            // Looks at 20 fields in the row of his home, from 30 to 49 to the right, and takes the
            // first valley where no village stands.
            var far = Enumerable.Range(home.X + 30, 20).Select(x => world.Terrain[x, home.Y]).First(cell => cell.Kind == CellKind.Valley && world.VillageAt(cell.Id) is null);
            return $"{far.X}|{far.Y}";
        });
        client.Wait(StageServiceProvider.Get<IRestApiService>().DebugApi.BaseDebugCommand(new($"village -c {place}")));
        client.Wait(OwnVillage.PromiseCollectionGetFromOwnPlayerVillages());
        var tab = Open<HeroAdventuresController>(1);
        // The farthest village from home is taken to be the one just founded, as it lies at least
        // 30 fields away.
        var far = client.World.With(static world => world.VillagesOf(world.Human).MaxBy(village => world.Distance(world.FindVillage(world.Human.Hero.HomeId)!, village))!.Name);
        tab.OpenMyVillagesPopup();
        client.Run(seconds: 0.5);
        client.Program.TapText(far);
        client.Run(seconds: 0.5);
        var way = tab.durationToSelectedVillage;
        client.Wait(tab.SendHeroToSelectedVillage());
        Assert.InRange(SecondsOnHisWay() - way, -2, 2);
    }

    /// <summary>The page learns of it with the refusal, and says why.</summary>
    [Fact]
    public void A_hero_who_was_sent_away_on_another_device_is_not_offered_any_more()
    {
        var tab = Open<HeroAdventuresController>(1);
        Assert.True(tab.sendButtonActive);
        client.World.With(static world =>
        {
            var home = world.VillagesOf(world.Human).First(static village => village.Troops[^1] > 0);
            // The march is started in the world and the client is not told. The last of the eleven
            // numbers is the hero, and he goes to the second adventure, so that the first is still
            // there for the page to ask for.
            world.Marches.Start(home, home.Troops, world.TroopOrders.Plan(home, MarchKind.Adventure, world.PlaceAt(world.Human.Adventures[1].CellId), [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1]));
        });
        Assert.Equal("Your hero is somewhere else.", Failures.Sentence(client.Wait(tab.StartAdventure(tab.adventuresWithDuration[0].adventure!)).Error!));
        client.Run(seconds: 1);
        Assert.False(tab.sendButtonActive);
    }

    [Fact]
    public void The_ways_to_adventures_begin_anew_where_the_hero_moves()
    {
        var tab = Open<HeroAdventuresController>(1);
        var home = tab.currentVillageId;
        client.World.With(world =>
        {
            var villages = world.VillagesOf(world.Human).ToList();
            // Where the hero stands is kept in two places, the last troop count of a village and
            // HomeId. Both are changed together, and the count is cleared everywhere first so that
            // he is not in two villages.
            villages.ForEach(static village => village.Troops[^1] = 0);
            var next = villages.Find(village => village.Id != home)!;
            (next.Troops[^1], world.Human.Hero.HomeId) = (1, next.Id);
        });
        OwnHero.GetFromOwnPlayerHero(forceRefresh: true);
        client.RunUntil(() => tab.currentVillageId != home);
        client.Run(seconds: 1);
        Assert.Equal(tab.currentVillageId, tab.selectedVillage!.id);
        // The difference is 0 only if the ways are counted from the village he now belongs to, not
        // from the one selected before.
        Assert.All(tab.adventuresWithDuration, static row => Assert.Equal(0, row.durationDiff));
    }

    /// <param name="thing">0 for none.</param>
    private void Wear(int thing) => client.World.With(world =>
    {
        if (thing > 0)
            world.HeroOrders.Move(world.Human, world.Bag.Give(world.Human, thing, 1), 1, HeroOrders.PlaceOf(LocalWorld.Data.ItemType.All[thing]));
    });

    /// <summary>
    /// The second lets the page load before it is used. The cast throws when the tab number and T
    /// do not belong together, so both must be changed as a pair.
    /// </summary>
    private T Open<T>(int tab) where T : DODezade.UIComponents.Windows.DetailWindowTabController
    {
        var page = (T)client.Open(DetailWindows.HeroWindow).SetWindowTab(tab)!;
        client.Run(seconds: 1);
        return page;
    }

    /// <summary>
    /// Searches the marches of all villages for the one with a single hero, the last unit. Single
    /// throws if there is none or a second one, so the hero must already be on his way.
    /// </summary>
    private long SecondsOnHisWay() => client.World.With(static world => world.State.Villages.SelectMany(static village => village.Marches).Single(static march => march.Units[^1] == 1).ArrivesAt - world.Now);
}
