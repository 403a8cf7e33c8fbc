/*
 * Checks how the main screen tells what a player mustn't miss, such as the end of protection, of
 * Plus or of the whole game world. The tests put a deadline into the simulated world or its
 * answers, let time pass with Run or ShiftClock, and then read the controllers or the texts on the
 * screen. The deadlines lie seconds before or after the moment of a look, so changing the length
 * of a Run can change what a test proves. Tests that set the world's age count its life as 220
 * days from FoundedAt.
 */
using DODezade.MainUI;
using DODezade.MainUI.SwipeableMenus;
using Velmora.Rules;
using Velmora.Screens.Main;
using Village = Velmora.LocalWorld.Simulation.Village;

namespace Velmora.Tests.Client.Main;

public sealed class GraveNoticeTests
{
    [Fact]
    public void What_nobody_may_miss_shows_while_the_panel_is_closed()
    {
        using var client = new HeadlessClient();
        var sign = ViewModel.GetInstanceOf<GraveNoticesController>()!;
        client.Run(seconds: 1);
        Assert.False(sign.isGrave);

        // Here the answers are altered instead of the world: a notice about building plans arrives
        // as one about deleting the account, with its date under the name which that kind uses.
        // int.MaxValue keeps this up however many other requests come first.
        client.World.Faults.ChangeAnswers(
            static answer => answer.Replace("BuildingPlansAppearInfoboxMessage", "AccountDeletionInfoboxMessage", StringComparison.Ordinal).Replace("\"appearAt\"", "\"deleteAt\"", StringComparison.Ordinal),
            times: int.MaxValue, to: "");
        // They are asked for every minute, or a quarter later when that spares a request.
        client.Run(seconds: 80);

        Assert.True(sign.isGrave);
        Assert.True(sign.Node.Active);
        Assert.True(ViewModel.GetInstanceOf<LeftMenuController>()!.messagesExpanded);
    }

    /// <summary>Of what protects him or helps him a player hears once, also if he never looks for news.</summary>
    [Fact]
    public void The_last_day_of_protection_shows_until_the_panel_was_opened()
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101 });
        // 25 hours are left at first and 23 after the helper's two, so the sign must come on in
        // between.
        world.With(static it => it.Human.ProtectedUntil = it.Now + 25 * 3600);
        using var client = new HeadlessClient(world: world);
        var sign = ViewModel.GetInstanceOf<GraveNoticesController>()!;
        AssertAppearsWithinTwoHours(client, sign);

        var panel = ViewModel.GetInstanceOf<LeftMenuController>()!.swipeablePanel!;
        panel.ToggleExpanded();
        client.Run(seconds: 2);
        client.Program.Find("From the game");
        var key = Preferences.Plain.Keys.Single(static key => key.StartsWith("NoticesReadAt", StringComparison.Ordinal));
        // The time of reading may be stored when the panel opens, but must be the same five
        // seconds later, or an open panel would go on writing it.
        var readAt = Preferences.Plain.GetInt(key);
        client.Run(seconds: 5);
        Assert.Equal(readAt, Preferences.Plain.GetInt(key));
        panel.ToggleExpanded();
        client.Run(seconds: 2);
        Assert.False(sign.isGrave);

        // A notice that comes after the reading counts as unread again. Plus ends after 30
        // seconds, and the rest of the 120 leaves time to ask for notices.
        world.With(static it => it.Human.PlusUntil = it.Now + 30);
        client.Run(seconds: 120);
        Assert.True(sign.isGrave);
    }

    [Fact]
    public void The_last_day_of_a_world_is_marked_at_the_news()
    {
        // An age of 219 days less an hour leaves 25 of the world's hours, as in the test on
        // protection.
        using var client = new HeadlessClient(static world => world.State.FoundedAt = world.Now - 219 * 86_400L + 3600);
        var sign = ViewModel.GetInstanceOf<GraveNoticesController>()!;
        AssertAppearsWithinTwoHours(client, sign);
    }

    [Fact]
    public void After_the_last_day_the_main_screen_says_so_and_leads_to_the_ranking()
    {
        // The world has 30 seconds left. After 5 of them it still counts down; after 60 more it
        // has been over for about 35.
        using var client = new HeadlessClient(static world => (world.State.FoundedAt, world.Human.Culture) = (world.Now - 220 * 86_400L + 30, 0));
        client.Run(seconds: 5);
        Assert.Contains("next in", ViewModel.GetInstanceOf<VillageOverviewMenuController>()!.places, StringComparison.Ordinal);
        const string over = "This game world has ended. You can still look around.";
        // Find throws when the text isn't on the screen, which is how these tests assert that
        // something is not shown.
        Assert.Throws<InvalidOperationException>(() => client.Program.Find(over));
        var movements = ViewModel.GetInstanceOf<TroopsMovementMainUI>()!;
        Assert.True(movements.IsRunning);
        client.Run(seconds: 60);
        client.Program.Find(over);
        // Nobody arrives any more, and no builder can be hurried.
        Assert.Equal((false, false), (movements.IsRunning, ViewModel.GetInstanceOf<BuildingQueueController>()?.IsRunning == true));
        Assert.False(ViewModel.GetInstanceOf<VillageOverviewMenuController>()!.anyVillageUnderAttack);
        Assert.DoesNotContain("next in", ViewModel.GetInstanceOf<VillageOverviewMenuController>()!.places, StringComparison.Ordinal);
        client.Program.TapText("Statistics");
        client.Run(seconds: 1);
        Assert.Equal(DetailWindows.Statistics, Assert.Single(client.Windows.OpenWindows).WindowID);
    }

    /// <summary>His wonder needn't stand in the village on the screen.</summary>
    [Fact]
    public void Whoever_finishes_a_wonder_reads_at_once_that_he_has_won()
    {
        using var client = new HeadlessClient(static world =>
        {
            var village = world.VillagesOf(world.Human).Last();
            village.HasWonderSite = true;
            (village.OnSlot(Village.WonderSlot)!.Type, village.OnSlot(Village.WonderSlot)!.Level) = (BuildingTypes.WonderOfTheWorld, 99);
            // The last level is ordered straight in the world and ends in 20 seconds: not yet
            // after 15, done after 25.
            village.Orders = [new() { Id = world.NextId(), Slot = Village.WonderSlot, Type = BuildingTypes.WonderOfTheWorld, Level = 100, StartsAt = world.Now, EndsAt = world.Now + 20 }];
        });
        client.Run(seconds: 15);
        Assert.False(ViewModel.GetInstanceOf<WorldEndController>()!.hasEnded);
        client.Run(seconds: 10);
        client.Program.Find("You have won this game world! You can still look around.");
    }

    /// <summary>Time stands still in that world, and goes on for whoever looks in.</summary>
    [Fact]
    public void Weeks_after_the_end_the_winner_is_named_and_the_clocks_show_today()
    {
        using var world = HeadlessGame.MakeWorld();
        var winner = world.With(static it =>
        {
            var village = it.State.Villages.First(village => village.PlayerId != it.Human.Id);
            it.EndWith(village);
            return it.Owner(village).Name;
        });
        // No client runs during these 21 days, so the one made afterwards has to find both the end
        // and today's time by itself.
        world.Clock.Advance(21 * 86_400);
        using var client = new HeadlessClient(world: world);
        client.Run(seconds: 3);
        client.Program.Find($"{winner} has won this game world. You can still look around.");
        Assert.Equal(Clock.Now.ToUnixTimeSeconds(), ViewModel.GetInstanceOf<LeftMenuController>()!.localTimestamp, tolerance: 1);
    }

    /// <summary>Whoever plays at that moment reads it, also when he has the news open, and others for a day.</summary>
    [Fact]
    public void The_end_of_protection_is_told()
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101 });
        using var client = new HeadlessClient(world: world);
        client.Run(seconds: 1);
        var notices = ViewModel.GetInstanceOf<GraveNoticesController>()!.notices!;
        var protection = notices.OfType<NoobProtectionInfoboxMessage>().Single();
        // Goes to 10 seconds before the end. After running 5 and 2 seconds, 3 are left and the
        // text must still be absent; 6 more put the next look 3 seconds past the end.
        client.Program.ShiftClock(TimeSpan.FromSeconds(protection.expiresAt - GameHelper.GetTimestamp() - 10));
        client.Run(seconds: 5);
        ViewModel.GetInstanceOf<LeftMenuController>()!.swipeablePanel!.ToggleExpanded();
        client.Run(seconds: 2);
        const string over = "Your protection has ended. Others can attack you now.";
        Assert.Throws<InvalidOperationException>(() => client.Program.Find(over));
        client.Run(seconds: 6);
        client.Program.Find(over);
        client.Program.ShiftClock(TimeSpan.FromDays(1));
        client.Run(seconds: 80);
        // This is the list taken at the start, so the controller has to change it in place; a
        // replaced list would leave the old notice here.
        Assert.Empty(notices.OfType<NoobProtectionInfoboxMessage>());
    }

    [Fact]
    public void The_end_of_the_world_is_read_in_open_news()
    {
        // The end comes in 12 seconds: 4 pass before the answers are held back and 10 afterwards,
        // so the news are read about 2 seconds past it.
        using var client = new HeadlessClient(static world => world.State.FoundedAt = world.Now - 220 * 86_400L + 12);
        client.Run(seconds: 2);
        ViewModel.GetInstanceOf<LeftMenuController>()!.swipeablePanel!.ToggleExpanded();
        client.Run(seconds: 2);
        client.Program.Find("From the game");
        // Its news are only asked for once more some seconds later.
        client.World.AnswerAfter(seconds: 60);
        client.Run(seconds: 10);
        // The answers are held back for longer than the test runs, so the change from WorldEnd to
        // WorldEnded has to be made in the client.
        var news = ViewModel.GetInstanceOf<LeftMenuController>()!.Node.GetInChildren<GameNoticeController>().Select(static notice => notice.kind).ToList();
        Assert.Contains("WorldEnded", news);
        Assert.DoesNotContain("WorldEnd", news);
    }

    /// <summary>Such pages only ask when they open, and nothing new comes any more.</summary>
    [Theory]
    [InlineData(DetailWindows.DailyQuests, "New quests in ")]
    [InlineData(DetailWindows.AllianceInfo, "Reset in: ")]
    public void A_page_that_is_open_at_the_end_of_the_world_stops_counting_down(DetailWindows window, string countdown)
    {
        using var client = new HeadlessClient(static world => world.State.FoundedAt = world.Now - 220 * 86_400L + 20);
        var page = client.Open(window).Node;
        // The countdown has to be there first, or its absence after the end would prove nothing.
        Assert.Contains(page.Says(), text => text.StartsWith(countdown, StringComparison.Ordinal));
        client.Run(seconds: 30);
        Assert.DoesNotContain(page.Says(), text => text.StartsWith(countdown, StringComparison.Ordinal));
    }

    /// <summary>
    /// Expects a deadline a little over a day ahead, such as 25 hours: the sign is off at first and
    /// on once two hours are taken away. The first run gives the client time to get its notices, so
    /// that off means more than not loaded yet.
    /// </summary>
    private static void AssertAppearsWithinTwoHours(HeadlessClient client, GraveNoticesController sign)
    {
        client.Run(seconds: 2);
        Assert.False(sign.isGrave);
        client.Program.ShiftClock(TimeSpan.FromHours(2));
        client.Run(seconds: 2);
        Assert.True(sign.isGrave);
    }
}
