/*
 * Checks how a farm list takes in the server's answer to a raid order and how a target keeps its
 * own data. Each test builds its object from JSON with Answers.Filled, then passes it an error
 * response or a second answer and reads the flags and amounts left behind. List and targets meet
 * through the shared cache, which is why Dispose resets it after each test.
 */
using DODezade.GraphQL.DTO;

namespace Velmora.Tests.Client.Model;

public sealed class FarmListTests : IDisposable
{
    public void Dispose() => CacheService.ResetCacheService();

    [Fact]
    public void Refused_raids_are_marked_on_the_targets_that_every_list_shows()
    {
        var list = Answers.Filled<FarmList, FarmListDTO>("""{"id":5,"name":"Oak &amp; Ash"}""");
        Assert.Equal("Oak & Ash", list.nameDecoded);

        // The result counts the raids that went out: target 1 with an empty error and target 2
        // with none make 2, and only target 3 is refused.
        Assert.Equal(2, list.SetErrorState(new(5, targets: [new(1, ""), new(2), new(3, "They aren&#39;t there")])));

        var shown = new[] { 1, 2, 3 }.Select(id => Target.GetById(new() { id = id })!).ToArray();
        Assert.Equal(shown, list.associatedRaids);
        Assert.Equal([false, false, true], shown.Select(target => target.hadError));
        Assert.True(list.hadError);

        // A reset drops the flags on the list and on its targets but leaves the message text in
        // place.
        list.ResetErrorState();
        Assert.Equal((false, false, "They aren't there"), (list.hadError, shown[2].hadError, shown[2].errorMessage));
    }

    [Fact]
    public void A_list_that_was_refused_as_a_whole_has_an_error()
    {
        var list = Answers.Filled<FarmList, FarmListDTO>("""{"id":5,"slotsAmount":4}""");
        // A refusal of the whole list names no targets, so none went out and all 4 slots count as
        // refused.
        Assert.Equal(0, list.SetErrorState(Velmora.Contract.CommandJson.Read<RestAPI.Model.FarmListResponse>("""{"id":5,"error":"No rally point"}""")!));
        Assert.Equal((true, 4, "No rally point"), (list.hadError, list.refusedRaids, list.errorMessage));

        list.SetErrorState(new(5, targets: []));
        Assert.Equal((false, 0, ""), (list.hadError, list.refusedRaids, list.errorMessage));
    }

    [Fact]
    public void A_target_keeps_its_troops_while_nobody_knows_their_tribe()
    {
        var target = Answers.Filled<Target, TargetDTO>("""{"id":1,"troop":{"t1":5,"t2":0,"t11":1}}""");
        Assert.Empty(target.troopAmounts.infos);

        // The tribe arrives without troops, so the earlier amounts are used: t1 and t11 appear and
        // the zero t2 is dropped. Raid amounts lose their fraction, 10.9 becoming 10, and the
        // missing clay counts as 0.
        target.Fill<TargetDTO>("""{"id":1,"troopTribe":{"id":2},"lastRaid":{"raidedResources":{"lumber":10.9,"iron":3.2,"crop":7}}}""");
        Assert.Equal([(2, 1, 5), (2, 11, 1)], target.troopAmounts.infos.Values.Select(unit => (unit.tribeId, unit.tid, unit.amount)));
        Assert.Equal([10, 0, 3, 7], target.lastRaid!.usedCapacityAmount.GetAsArray());

        target.ToggleShowError();
        target.isSelected = true;
        // Selection and the error toggle belong to the client and survive a new answer, while a
        // last raid that is left out becomes null.
        target.Fill<TargetDTO>("""{"id":1}""");
        Assert.Equal((true, true, null), (target.isSelected, target.showError, target.lastRaid));
    }
}
