using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Military;
using Velmora.LocalWorld.Simulation.Reports;

namespace Velmora.Tests.World.Simulation;

public sealed class FirstDayTests
{
    /// <summary>A newcomer opens any window and finds something in it.</summary>
    [Theory]
    [InlineData(5, 201)]
    [InlineData(12, 101)]
    public void A_new_world_has_a_past(int seed, int size)
    {
        var world = Founding.Found(new WorldSettings { Seed = seed, Size = size }, 1_800_000_000);

        var reports = world.Archive.Of(world.Human).ToList();
        Assert.Contains(reports, report => report.Kind == ReportKind.Raid);
        Assert.Contains(reports, report => report.Kind == ReportKind.Scouting);
        Assert.Contains(reports, report => report.Kind == ReportKind.Adventure);
        Assert.Contains(reports, report => report.Kind == ReportKind.Reinforcement);
        Assert.Contains(world.VillagesOf(world.Human).SelectMany(village => village.Marches), march => march.Kind == MarchKind.Raid);
        Assert.Contains(world.VillagesOf(world.Human).SelectMany(world.Marches.To), entry => entry.March.IsHostile);
        Assert.NotEmpty(world.Gossip.Around(world.VillagesOf(world.Human).First()));
        Assert.NotEmpty(world.Human.Adventures);
        Assert.False(world.Human.Hero.IsDead);
    }

    /// <summary>Where players usually live, there is nothing but sea and mountains in these worlds.</summary>
    [Theory]
    [InlineData(43_626)]
    [InlineData(549_952)]
    public void There_is_always_a_place_to_begin(int seed)
    {
        var world = Founding.Found(new WorldSettings { Seed = seed, Size = 201, IsGrown = false }, 1_800_000_000);

        var home = world.VillagesOf(world.Human).Single();
        Assert.Contains(world.State.Villages, village => village != home && Math.Abs(village.X - home.X) <= 7 && Math.Abs(village.Y - home.Y) <= 7);
    }
}
