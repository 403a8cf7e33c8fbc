
/*
 * Checks that the smithy and the academy of a village the player is not looking at show the right
 * orders and ask again when one ends. The constructor picks that village and sets a unit level in
 * the world. Since no real orders are given, Answer writes them into the server's replies, and
 * each test then moves the clock past their end.
 */
namespace Velmora.Tests.Client.Model;

public sealed class MilitaryBuildingTests : IDisposable
{
    private readonly ConnectedClient client = new();
    private readonly int home;

    public MilitaryBuildingTests()
    {
        // The player looks at another village, where the units have other levels.
        home = client.World.With(world =>
        {
            // The first player's last village must not be his current one, or levels taken from
            // the wrong village would go unnoticed. Index 2 holds the level of t3.
            var village = world.State.Villages.Last(village => village.PlayerId == world.State.Players[0].Id);
            Assert.NotEqual(village.Id, world.State.Players[0].CurrentVillageId);
            village.UnitLevels[2] = 5;
            return village.Id;
        });
    }

    public void Dispose() => client.Dispose();

    [Fact]
    public void Upgrades_lead_on_from_the_levels_of_their_own_village()
    {
        var now = GameHelper.GetTimestamp();
        // Both orders for t3 start from level 5, so they lead to 6 and then, counting the one
        // before, to 7. For t44 the expected level is 0.
        Answer("unitsUnderResearch\":[", $$"""{"eventId":1,"unitId":"t3","finishedAt":{{now + 60}}},{"eventId":2,"unitId":"t3","finishedAt":{{now + 90}}},{"eventId":3,"unitId":"t44","finishedAt":{{now + 90}}}""");

        var smithy = client.Wait(Smithy.PromiseGetFromOwnVillageSmithy(home)).Value;
        client.Run(seconds: 1);

        var village = OwnVillage.GetNoFetch(home);
        var upgrades = smithy.unitsUnderResearch!;
        Assert.Equal([(3, 6), (3, 7), (44, 0)], upgrades.Select(upgrade => (upgrade.id, upgrade.upgradeToLevel)));
        Assert.All(upgrades, upgrade => Assert.Equal((village.tribeId, upgrade.id), (upgrade.troopInfo!.tribeId, upgrade.troopInfo.tid)));

        // The first one is done: the smithy asks again, and the next one leads on from the new level.
        client.World.ForgetReceived();
        // The order exists only in the rewritten answer, so the world never raises the level
        // itself and it has to be set here.
        client.World.With(world => world.FindVillage(home)!.UnitLevels[2] = 6);
        Answer("unitsUnderResearch\":[", $$"""{"eventId":2,"unitId":"t3","finishedAt":{{now + 90}}}""");
        // This passes the first end at 60 seconds but not the second at 90, so exactly one new
        // smithy query is expected.
        client.Run(seconds: 65);
        Assert.Single(client.World.ReceivedQueries("smithy"));
        client.Wait(OwnVillage.PromiseGet(home));
        Assert.Equal(7, Assert.Single(smithy.unitsUnderResearch!).upgradeToLevel);
    }

    [Fact]
    public void An_idle_academy_waits_for_nothing()
    {
        var academy = client.Wait(Academy.PromiseGetFromOwnVillageAcademy(home)).Value;
        Assert.Null(academy.unitInDevelopment);

        var now = GameHelper.GetTimestamp();
        // An idle academy answers null, and that null has to be replaced; text merely inserted
        // before it would break the JSON.
        Answer("unitInDevelopment\":", $$"""{"eventId":1,"unitId":"t4","finishedAt":{{now + 30}}}""", instead: "null");
        client.Wait(Academy.PromiseGetFromOwnVillageAcademy(home));
        client.Run(seconds: 1);
        Assert.Equal(4, academy.unitInDevelopment!.troopInfo!.tid);

        // With the rewriting gone, the world answers null again. Running past the 30 seconds must
        // make the academy ask by itself and drop the finished unit.
        client.World.Faults.Clear();
        client.Run(seconds: 40);
        Assert.Null(academy.unitInDevelopment);
    }

    /// <summary>
    /// Puts text behind a piece of the answer, replacing what instead names. Earlier changes are
    /// cleared first, so each call takes the place of the last one.
    /// </summary>
    private void Answer(string after, string text, string instead = "")
    {
        client.World.Faults.Clear();
        client.World.Faults.ChangeAnswers(answer => answer.Replace(after + instead, after + text), times: int.MaxValue, to: "");
    }
}
