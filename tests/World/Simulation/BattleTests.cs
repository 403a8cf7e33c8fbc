/*
 * Checks the battle arithmetic with fixed armies and expected numbers, without a world or a
 * server. Armies are a tribe and eleven counts by unit; a fight yields strengths and loss shares,
 * which Army.Losses turns into dead per unit.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation.Military;

namespace Velmora.Tests.World.Simulation;

public sealed class BattleTests
{
    private static readonly Army Attackers = Troops(3, swordsmen: 100, riders: 40);
    private static readonly Army[] Defenders = [new(3, [120, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0]), new(1, [0, 30, 0, 0, 0, 0, 0, 0, 0, 0, 0])];
    private static readonly Ground Village = new() { Wall = BuildingTypes.Palisade, WallLevel = 5, Hardness = 1.2, Guard = 80 };

    /// <summary>
    /// In a full attack the defenders are wiped out, 120 and 30. In a raid about 30 percent fall,
    /// 36 and 9, and the attackers' losses are roughly halved.
    /// </summary>
    [Theory]
    [InlineData(false, 31, 13, 120, 30)]
    [InlineData(true, 15, 6, 36, 9)]
    public void The_stronger_side_loses_less_and_a_raid_ends_early(bool isRaid, int swordsmen, int riders, int spearmen, int guards)
    {
        var battle = Battle.Fight(Attackers, Defenders, Village, isRaid);
        // The same strengths are expected in both cases, so a raid changes the losses but not the
        // attack or defence.
        Assert.Equal((9580, 6972.1), (battle.Attack, Math.Round(battle.Defence, 1)));
        var dead = battle.Attacker.Losses(battle.AttackerLoss);
        Assert.Equal((swordsmen, riders), (dead[1], dead[3]));
        Assert.Equal((spearmen, guards), (Defenders[0].Losses(battle.DefenderLoss)[0], Defenders[1].Losses(battle.DefenderLoss)[1]));
    }

    /// <summary>
    /// 50 traps for 200 soldiers in two equal groups take 25 from each; the hero's power adds
    /// nobody to the trapped.
    /// </summary>
    [Fact]
    public void Traps_take_evenly_and_never_a_hero()
    {
        var battle = Battle.Fight(Troops(3, swordsmen: 100, riders: 100) with { HeroPower = 500 }, [], new Ground { FreeTraps = 50 }, isRaid: false);
        Assert.Equal([0, 25, 0, 25, 0, 0, 0, 0, 0, 0, 0], battle.Trapped);
    }

    [Theory]
    [InlineData(450, 100, 1.125)]
    [InlineData(200, 100, 1)]
    [InlineData(9000, 100, 1.25)]
    public void A_small_defender_fights_with_more_courage(int attacking, int defending, double factor)
    {
        // Without numbers of people there is no bonus, so dividing by this defence leaves the bare
        // factor: none at 2 to 1, 1.125 at 4.5 to 1, and a limit of 1.25.
        var plain = Battle.Fight(Attackers, Defenders, Village, isRaid: true);
        var brave = Battle.Fight(Attackers, Defenders, Village with { AttackingPeople = attacking, DefendingPeople = defending }, isRaid: true);
        Assert.Equal(factor, brave.Defence / plain.Defence, 6);
    }

    [Fact]
    public void Rams_catapults_and_scouts_work_as_the_tables_say()
    {
        // The twelve rams count by the attack's share of both strengths, 9580 of 16552.1, which
        // makes about 6.95.
        Assert.Equal(3, Battle.AfterRams(5, 12 * 9580 / (9580 + 6972.1), 1.2));
        Assert.Equal(3, Battle.AfterCatapults(8, 20, 1));
        Assert.Equal(8, Battle.AfterCatapults(8, 4.9, 1));
        // The loss is a share of the scouts: 20 against 12 lose 4, while 5 against 12 lose
        // everyone, a share of 1.
        Assert.Equal(4, new Army(3, [0, 0, 20, 0, 0, 0, 0, 0, 0, 0, 0]).Losses(Battle.ScoutLoss(20, 12))[2]);
        Assert.Equal(1, Battle.ScoutLoss(5, 12));
    }

    /// <summary>
    /// The first resource can give just 10 of its even share of 400, so the remaining 390 are split
    /// between the two full ones, 195 each.
    /// </summary>
    [Fact]
    public void Loot_that_one_resource_lacks_comes_from_the_others() =>
        Assert.Equal(new Goods(10, 195, 195, 0), Goods.Of(Share.Evenly(400, [10, 300, 300, 0])));

    private static Army Troops(int tribe, int swordsmen, int riders) => new(tribe, [0, swordsmen, 0, riders, 0, 0, 0, 0, 0, 0, 0]);
}
