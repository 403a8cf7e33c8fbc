/*
 * Plays once as a sitter and once as the owner who looks for one. The tests prepare the account in
 * the world, act through the windows and check both the control on screen and the state behind it.
 */
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Social;

/// <summary>Who looks after an account, and what he may not do there.</summary>
public sealed class SitterTests : IDisposable
{
    private const int Evasion = 4;

    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_sitter_switches_on_nothing_that_spends_gold_later_but_may_end_it()
    {
        // Both bonuses run, but only clay is prolonged. That gives the sitter one tick to set,
        // which is refused, and one to remove, which is allowed.
        client.World.With(static world =>
        {
            world.Human.BonusUntil[0] = world.Human.BonusUntil[1] = world.Now + 100_000;
            world.Human.Prolongs = ["productionboostClay"];
        });
        client.LookAfter("sendRaids");
        var fields = client.Open(DetailWindows.ResourceOverview);
        var extends = Translate.DoTranslate("production_extends");
        client.Tick(extends);
        Assert.False(client.Shown<TickBox>().Single().IsOn);
        // The refused tick must leave the world alone too: the one entry from above is still
        // there.
        Assert.Equal(1, Prolonged());
        fields.SetWindowTab(1);
        client.Run(seconds: 1);
        client.Tick(extends);
        Assert.Equal(0, Prolonged());

        client.Open(DetailWindows.RallyPoint).SetWindowTab(Evasion);
        client.Run(seconds: 1);
        var evades = client.Shown<Switch>().Single();
        client.Tap(evades);
        // Neither the switch nor the world may have changed, and the warning has to say why.
        Assert.False(evades.IsOn || client.World.With(static world => world.Human.Evades));
        client.Program.Find(Translate.DoTranslate("block_sitter_warning"));
    }

    [Fact]
    public void Whoever_is_a_sitter_already_is_not_found_and_the_player_reads_why()
    {
        var ally = client.World.With(static world => world.AllianceOf(world.Human)!.Members.Select(member => world.FindPlayer(member.PlayerId)!).First(player => player != world.Human && player.Name.Length > 4));
        // The ally becomes a sitter before the search, so his exact name finds nobody although he
        // is in the alliance.
        client.Wait(StageServiceProvider.Get<IRestApiService>().SitterApi.SitterAddSitter(new(ally.Id, new())));
        client.Open(DetailWindows.Settings).SetWindowTab(1);
        client.Run(seconds: 1);
        client.Tap("search_chooseSitter");
        client.Write(0, ally.Name);
        client.Run(seconds: 2);
        client.Program.Find("Nobody found.\nOnly players of your alliance or union who aren't your sitters yet.");
    }

    private int Prolonged() => client.World.With(static world => world.Human.Prolongs.Count);
}
