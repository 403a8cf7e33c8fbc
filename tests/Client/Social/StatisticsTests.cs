/*
 * Covers the statistics windows in two ways. The theories at the top call the pure calculations
 * for colours, shares and graphs directly, without opening a window. The other tests prepare
 * figures in the simulated world, open a tab, let the client run for the answers and compare the
 * page with those figures. Sections of the general tab are opened with ToggleView and then fetched
 * with Panel.
 */
using DODezade.UIComponents.Popups.Search;
using DODezade.UIComponents.Windows.Statistics;
using Velmora.Screens.Kit;
using static DODezade.UIComponents.Windows.Statistics.GeneralStatisticsTabController;

namespace Velmora.Tests.Client.Social;

public sealed class StatisticsTests : IDisposable
{
    /// <summary>
    /// Tabs are chosen by index, so these two must follow the order of the tabs in the statistics
    /// window.
    /// </summary>
    private const int MineTab = 3;
    private const int WondersTab = 4;

    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    /// <summary>
    /// The indices rise and stay below the number of colours. With two slices of five the result is
    /// 1 and 4, not the neighbours 0 and 1; with as many slices as colours each is used once.
    /// </summary>
    [Theory]
    [InlineData(2, 5, new[] { 1, 4 })]
    [InlineData(2, 4, new[] { 0, 2 })]
    [InlineData(3, 5, new[] { 0, 2, 4 })]
    [InlineData(5, 5, new[] { 0, 1, 2, 3, 4 })]
    public void Few_slices_of_culture_have_colours_far_apart(int slices, int colors, int[] indices) =>
        Assert.Equal(indices, CulturePointsStatisticsController.ColorIndices(slices, colors));

    /// <summary>
    /// All slices but the last count up from 0, and the last takes index colors - 1. Four slices of
    /// six colours give 0, 1, 2 and then 5.
    /// </summary>
    [Theory]
    [InlineData(2, new[] { 0, 5 })]
    [InlineData(4, new[] { 0, 1, 2, 5 })]
    public void The_last_slice_of_resources_has_the_last_colour(int slices, int[] indices) =>
        Assert.Equal(indices, ResourceRankStatisticsController.ColorIndices(slices, colors: 6));

    /// <summary>
    /// Rounded to the nearest whole percent: 90 of 99 is 90.9 and gives 91. Exactly half goes up,
    /// so 1 of 200 is 1 and not 0. A divider of zero gives 0 instead of an error.
    /// </summary>
    [Theory]
    [InlineData(9, 99, 9)]
    [InlineData(90, 99, 91)]
    [InlineData(1, 200, 1)]
    [InlineData(5, 0, 0)]
    public void Shares_are_whole_numbers(int value, int divider, int share) => Assert.Equal(share, StatisticShares.CalculatePercentage(value, divider));

    /// <summary>
    /// Places are drawn as negative numbers so that a better one lies higher. The best place is the
    /// upper end and the view reaches at least two places down: 41 and 40 give -42 to -40.
    /// </summary>
    [Theory]
    [InlineData(new[] { 12, 12 }, -14f, -12f)]
    [InlineData(new[] { 41, 40 }, -42f, -40f)]
    public void Places_that_hardly_change_make_no_mountains(int[] places, float from, float to)
    {
        var view = PopulationStatisticsController.GraphOf(Days(places))!.Upwards!.Value;
        Assert.Equal((from, to), (view.Origin, view.End));
    }

    [Fact]
    public void Places_are_written_without_their_sign()
    {
        var graph = PopulationStatisticsController.GraphOf(Days(45, 40))!;
        // Five places of difference are enough for the graph to do without a fixed view. Labels
        // drop the minus sign, zero gets no label as there is no such place, and without any days
        // there is no graph.
        Assert.Null(graph.Upwards);
        Assert.Equal(("40", ""), (graph.NumberUpwards(-40), graph.NumberUpwards(0)));
        Assert.Null(PopulationStatisticsController.GraphOf([]));
    }

    [Fact]
    public void Who_is_searched_for_is_marked_and_in_sight_and_the_same_ranking_leads_back()
    {
        var page = (StatisticsPlayerTabController)client.Open(DetailWindows.Statistics).SetWindowTab(0)!;
        client.Run(seconds: 1);
        // The fewest people among those who have a village, which means the bottom of the ranking.
        // That row is in sight only if the page has really gone there and scrolled.
        var first = client.World.With(static world => world.State.Players.Where(player => world.VillagesOf(player).Any()).MinBy(world.PeopleOf)!.Id);
        var last = client.Wait(Player.PromiseGet(first)).Value;

        page.OpenPlayerSearch();
        var search = client.Windows.GetWindow<PlayerSearchPopupController>(DetailWindows.PlayerSearchPopup)!;
        search.SelectObject(last);
        search.ConfirmSelection();
        client.Run(seconds: 1);
        Assert.Equal(last.id, page.soughtId);
        var row = Assert.Single(page.scrollRect!.Node.GetInChildren<ListRow>(), static row => row.Chosen).Sibling<Box>().WorldRect;
        var view = page.scrollRect.Sibling<Box>().WorldRect;
        // The whole row must lie inside the view: its upper edge not above that of the view, its
        // lower edge not below.
        Assert.True(row.Top <= view.Top && row.Y >= view.Y);

        // What lies above leaves it there, another page doesn't.
        var place = page.scrollRect.Position;
        client.Open(DetailWindows.CropFinderPopup).Hide();
        client.Run(seconds: 0.5);
        Assert.Equal(place, page.scrollRect.Position);

        // This ranking is already the chosen one. Tapping it again must still clear the player
        // searched for and return to the page with the player's own row.
        client.Program.TapText(Translate.DoTranslate("statistics_people"));
        client.Run(seconds: 1);
        Assert.Equal(0, page.soughtId);
        Assert.Contains(page.paginatedData!.items, row => row!.player!.id == page.ownId);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_best_place_may_be_that_of_an_earlier_day_or_of_today(bool isToday)
    {
        // A flat history at place 50 leaves one candidate for the best place: the 3 set nine
        // entries from the end, or else today's place. The latter holds only while today's place
        // is 50 or better.
        client.World.With(world =>
        {
            var history = world.State.History;
            for (var i = 0; i < history.Count; i++)
                history[i] = history[i] with { Rank = 50 };
            if (!isToday)
                history[^9] = history[^9] with { Rank = 3 };
        });
        var page = (GeneralStatisticsTabController)client.Open(DetailWindows.Statistics).SetWindowTab(MineTab)!;
        client.Run(seconds: 1);
        page.ToggleView(StatisticView.PopulationRank);
        client.Run(seconds: 1);
        client.Program.Find($"Your best place so far: {(isToday ? Panel<PopulationStatisticsController>(page).populationRank!.currentWorldPosition : 3)}");
    }

    [Fact]
    public void One_section_at_a_time_asks_for_its_figures()
    {
        var page = (GeneralStatisticsTabController)client.Open(DetailWindows.Statistics).SetWindowTab(MineTab)!;
        client.Run(seconds: 1);
        Assert.Equal(StatisticView.ServerProgression, page.currentView);
        var tribes = Panel<ServerProgressionStatisticsController>(page).slices!;
        Assert.Equal(tribes.OrderByDescending(static tribe => tribe.Value), tribes);
        // No request for the resources may have gone out before their section is opened.
        Assert.Empty(client.World.ReceivedQueries("resourcesRank"));

        // Robbed and lost add up to 4000, so the shares are 1000 / 4000 = 25 and 75 percent.
        client.World.With(static world => (world.Human.Deeds.Robbed, world.Human.Deeds.RobbedFrom) = (1000, 3000));
        page.ToggleView(StatisticView.ResourcesRank);
        client.Run(seconds: 1);
        var resources = Panel<ResourceRankStatisticsController>(page);
        Assert.Equal([25, 75], resources.percentageValues);
        resources.ChangeTimeFrame(StatisticsTimeFrame.PerDay);
        client.Run(seconds: 1);
        // Loot is not counted by days, so choosing days has to switch the view to production.
        Assert.Equal(ResourceRankStatisticsController.ResourceRankView.Production, resources.activeView);
        // Each share is rounded by itself, so the sum may miss 100 by a little.
        Assert.InRange(resources.percentageValues.Sum(), 98, 102);
        resources.ChangeView(ResourceRankStatisticsController.ResourceRankView.Bounty);
        client.Run(seconds: 1);
        // Going back to loot must show the shares of the whole time again, not those of a day.
        Assert.Equal([25, 75], resources.percentageValues);

        // Toggling the section that is open closes it: no view is current and its panel stops.
        page.ToggleView(StatisticView.ResourcesRank);
        client.Run(seconds: 0.1);
        Assert.Equal(StatisticView.None, page.currentView);
        Assert.False(resources.IsRunning);
    }

    [Fact]
    public void On_the_first_day_nobody_has_grown_yet()
    {
        // Growth needs earlier days to compare with. Without history a text has to stand in place
        // of the chart.
        client.World.With(static world => world.State.History.Clear());
        client.Open(DetailWindows.Statistics).SetWindowTab(MineTab);
        client.Run(seconds: 1);
        client.Program.TapText(Translate.DoTranslate("statistics_culture"));
        client.Run(seconds: 1);
        client.Tap("statistics_growth");
        client.Program.Find(Translate.DoTranslate("statistics_noGrowthYet"));
        Assert.Empty(client.Shown<LineChart>());
    }

    /// <summary>Nobody is ranked by loot or by trade; nobody counts them by days, or adds what was won to what was lost.</summary>
    [Theory]
    [InlineData("statistics_raids", false)]
    [InlineData("statistics_trade", false)]
    [InlineData("statistics_production", true)]
    public void Only_production_has_a_place_a_sum_and_a_share_of_each_day(string view, bool isProduction)
    {
        client.Open(DetailWindows.Statistics).SetWindowTab(MineTab);
        client.Run(seconds: 1);
        client.Program.TapText(Translate.DoTranslate("statistics_resources"));
        client.Run(seconds: 1);
        client.Tap(view);
        Assert.Equal(isProduction, client.Shown<Label>().Any(static label => label.Text == Translate.DoTranslate("statistics_place_world")));
        Assert.Equal(isProduction, client.Shown<Segment>().Any(static segment => segment.Text == Translate.DoTranslate("statistics_perDay")));
        Assert.Equal(isProduction, client.Shown<PieChart>().Single().Total.Length > 0);
    }

    [Fact]
    public void The_strongest_village_is_shown_even_if_another_one_cannot_be_had()
    {
        var page = (GeneralStatisticsTabController)client.Open(DetailWindows.Statistics).SetWindowTab(MineTab)!;
        var strongest = 0;
        client.World.With(world =>
        {
            // So many troops in one village put it first with nobody ahead, and its share comes to
            // 100 in whole numbers while the other slice shows 0.
            var village = world.VillagesOf(world.Human).Last();
            (strongest, village.Troops[0]) = (village.Id, 90_000);
        });

        page.ToggleView(StatisticView.MilitaryStrength);
        client.Run(seconds: 1);

        var military = Panel<MilitaryStrengthStatisticsController>(page);
        Assert.Equal((strongest, 1, 0), (military.villageId, military.rank, military.betterValue));
        Assert.Equal([0, 100], military.slices!.Select(static slice => slice.Percent));
    }

    [Fact]
    public void A_wonder_leads_to_its_place()
    {
        var name = "";
        client.World.With(world =>
        {
            var village = world.State.Villages.First(village => village.PlayerId != world.Human.Id);
            name = village.Name;
            village.Buildings.Add(new() { Slot = 39, Type = 40, Level = 7 });
            // The ampersand checks that the name appears as it was written, without any escaping.
            village.WonderName = "Salt & Sea";
        });
        var page = (StatisticsWonderOfTheWorldTabController)client.Open(DetailWindows.Statistics).SetWindowTab(WondersTab)!;
        client.Run(seconds: 1);
        client.Program.Find("Salt & Sea");

        var wonder = Assert.Single(page.worldOfWonders!);
        Assert.Equal((7, name), (wonder.level, wonder.village!.nameDecoded));
        client.World.AnswerAfter(seconds: 1);
        var asked = page.ClickBehaviour(wonder);
        // The windows close while the answer is still a second away. When it comes, it must not
        // open the map cell over a screen that the player has left.
        client.Windows.HideAll();
        client.Wait(asked);
        Assert.Empty(client.Windows.OpenWindows);

        client.Open(DetailWindows.Statistics).SetWindowTab(WondersTab);
        // The same click with the window left open does lead to the cell, so the empty result
        // above comes from leaving.
        client.Wait(page.ClickBehaviour(wonder));
        Assert.Equal(wonder.village.x, client.Windows.GetWindow<DODezade.UIComponents.Windows.MapCellInfoWindowController>(DetailWindows.MapCellInfo)!.mapCellData!.x);
    }

    /// <summary>
    /// Days are numbered from 0 in the order of the places given.
    /// </summary>
    private static List<DailyRank> Days(params int[] places) => [.. places.Select(static (place, day) => new DailyRank { day = day, rank = place })];

    /// <summary>
    /// Closed sections are searched as well, because a panel may be inactive. Single throws unless
    /// the page has exactly one panel of the type.
    /// </summary>
    private static T Panel<T>(GeneralStatisticsTabController page) where T : BaseStatisticsController => page.Node.GetInChildren<T>(includeInactive: true).Single();
}
