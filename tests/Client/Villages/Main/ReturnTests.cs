/*
 * Checks what a player finds when he comes back after things happened without him. Two tests let
 * the world's clock run on with no client open and then start a new one; the third starts with a
 * hero who is already dead. They read the news panel or the hero's portrait, and look as much for
 * what must not be told as for what must.
 */
using DODezade.MainUI.SwipeableMenus;
using DODezade.Scripts.UIComponents.Windows.Hero;
using Velmora.LocalWorld.Simulation.Heroes;
using Velmora.Screens.Kit;
using Velmora.Screens.Main;

namespace Velmora.Tests.Client.Main;

public sealed class ReturnTests
{
    /// <summary>What ended days ago is news to whoever wasn't there.</summary>
    [Fact]
    public void After_a_week_the_player_hears_what_has_ended()
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101 });
        // This client is disposed before the clock goes on, while the world lives on, so the days
        // that follow pass unseen.
        using (var evening = new HeadlessClient(world: world))
        {
            // Protection and Plus end 2 and 3 days later, within the 8 days of absence, and are
            // told. The bonus ended an hour before this evening and isn't.
            world.With(static it => (it.Human.ProtectedUntil, it.Human.PlusUntil, it.Human.BonusUntil[0]) = (it.Now + 2 * 86_400, it.Now + 3 * 86_400, it.Now - 3600));
            evening.Run(seconds: 5);
        }

        world.Clock.Advance(seconds: 8 * 86_400);
        using var client = new HeadlessClient(world: world);
        client.Run(seconds: 2);
        Assert.True(ViewModel.GetInstanceOf<GraveNoticesController>()!.isGrave);
        ViewModel.GetInstanceOf<LeftMenuController>()!.swipeablePanel!.ToggleExpanded();
        client.Run(seconds: 2);
        client.Program.Find("Your protection has ended. Others can attack you now.");
        client.Program.Find("Your Plus features have ended.");
        Assert.Throws<InvalidOperationException>(() => client.Program.Find("Your bonus for wood has ended."));

        // Neither does a second absence hide it, nor does it stay for ever.
        client.Program.ShiftClock(TimeSpan.FromHours(10));
        client.Run(seconds: 60);
        client.Program.Find("Your Plus features have ended.");
        // 10 and 15 hours make 25 since the return, so what was news for a day is gone.
        client.Program.ShiftClock(TimeSpan.FromHours(15));
        client.Run(seconds: 60);
        Assert.Throws<InvalidOperationException>(() => client.Program.Find("Your Plus features have ended."));
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void Of_a_world_that_ended_meanwhile_only_its_end_is_told()
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101 });
        // 217 days and 8 more make 225, past the world's 220. Protection ended after one of those
        // days, before the world did, and is still left out.
        world.With(static it => (it.State.FoundedAt, it.Human.ProtectedUntil) = (it.Now - 217 * 86_400L, it.Now + 86_400));
        world.Clock.Advance(seconds: 8 * 86_400);
        using var client = new HeadlessClient(world: world);
        client.Run(seconds: 2);
        ViewModel.GetInstanceOf<LeftMenuController>()!.swipeablePanel!.ToggleExpanded();
        client.Run(seconds: 2);
        client.Program.Find("This game world has ended. You can still look around.");
        Assert.Throws<InvalidOperationException>(() => client.Program.Find("Your protection has ended. Others can attack you now."));
    }

    /// <summary>Raiders killed him meanwhile: the first look tells, until somebody wakes him.</summary>
    [Fact]
    public void A_dead_hero_is_seen_on_the_main_screen()
    {
        using var client = new HeadlessClient(static world =>
        {
            var hero = world.Human.Hero;
            // Spends the free points first, so that none are left open when the portrait's badge
            // is read.
            hero.Points[0] += HeroOrders.FreePoints(world.Human);
            (hero.IsDead, hero.Health) = (true, 0);
            foreach (var village in world.VillagesOf(world.Human))
                village.Troops[^1] = 0;
        });
        client.Run(seconds: 2);
        var hero = ViewModel.GetInstanceOf<TopMenuController>()!.Node.GetInChildren<HeroPortraitController>().First().Node.Get<SealButton>()!;
        Assert.Equal((true, -1, "Your hero is dead"), (hero.IsOff, hero.Badge, hero.Node.Get<Tip>()!.Text));

        client.Program.Tap(hero.Box.WorldRect.Center);
        client.Run(seconds: 2);
        client.Tap("hero_status_reviveWithRes");
        // Being revived takes time, so the portrait stays off below, but its badge goes from -1 to
        // 0.
        Assert.True(client.World.With(static it => it.Human.Hero.RevivedAt > it.Now));
        client.Run(seconds: 2);
        Assert.Equal((true, 0), (hero.IsOff, hero.Badge));
    }
}
