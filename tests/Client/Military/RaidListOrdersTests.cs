using Velmora.LocalWorld.Simulation.RaidLists;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Military;

/// <summary>Each order about raid lists, as the player gives it with a finger, and what his lists are then.</summary>
public sealed class RaidListOrdersTests : IDisposable
{
    private readonly HeadlessClient client = new(static world =>
    {
        var villages = world.VillagesOf(world.Human).ToList();
        foreach (var village in villages)
        {
            village.Marches.Clear();
            village.Troops[0] = 500;
        }

        world.Human.RaidLists.Add(new() { Id = world.NextId(), Name = "Far away", VillageId = villages[^1].Id });
    });

    public RaidListOrdersTests() => OpenPage();

    public void Dispose() => client.Dispose();

    [Theory]
    [InlineData("raids_newList", "rallyPoint_farmList_addTroopsButton", "rallyPoint_farmList_createListButton", "Neighbours 20 0; Near oases 10 0; Sleepers 5 0; Far away 0 0; River & wood 0 12")]
    [InlineData("raids_list", "rallyPoint_farmList_editTroopsButton", "raids_saveList", "River & wood 20 12; Near oases 10 0; Sleepers 5 0; Far away 0 0")]
    public void A_list_is_made_and_changed(string open, string troops, string save, string after)
    {
        client.Tap(open);
        client.Write(0, "River & wood");
        client.Tap(troops);
        SetSecondUnit("12");
        client.Tap(save);
        Assert.Equal(after, client.World.With(static world => string.Join("; ", world.Human.RaidLists.Select(static list => $"{list.Name} {list.Units[0]} {list.Units[1]}"))));
    }

    [Fact]
    public void A_list_is_deleted()
    {
        client.Tap("raids_list", which: 1);
        client.Tap("rallyPoint_farmList_deleteList");
        client.Agree();
        Assert.Equal("Neighbours; Sleepers; Far away", Names());
    }

    /// <summary>On a slow line the player is at the next list by the time that the first one is gone.</summary>
    [Fact]
    public void A_late_answer_leaves_the_list_alone_that_is_open_by_then()
    {
        client.Tap("raids_list", which: 1);
        client.Tap("rallyPoint_farmList_deleteList");
        client.World.AnswerAfter(seconds: 3);
        client.Agree();
        client.Windows.OpenWindows[^1].Hide();
        client.Tap("raids_list");
        client.Write(0, "Their stores");
        client.Run(seconds: 3);
        client.World.AnswerAfter(seconds: 0);
        client.Tap("raids_saveList");
        Assert.Equal("Their stores; Sleepers; Far away", Names());
    }

    /// <summary>The lists of all villages have one order; the player sees those of each village by themselves.</summary>
    [Fact]
    public void A_held_list_is_carried_to_another_place()
    {
        client.Program.TapText(client.World.With(static world => world.VillagesOf(world.Human).Last().Name));
        client.Run(seconds: 0.5);
        var (from, to) = (client.Program.Find("Sleepers").Box.WorldRect.Center, client.Program.Find("Far away").Box.WorldRect.Center);
        client.Program.Press(from);
        client.Run(seconds: 1);
        client.Program.Move(to);
        client.Program.Release(to);
        client.Run(seconds: 1);
        Assert.Equal("Neighbours; Near oases; Far away; Sleepers", Names());
    }

    [Fact]
    public void All_lists_start()
    {
        client.Tap("rallyPoint_farmList_startAllLists");
        Assert.Equal("Neighbours; Near oases; Sleepers", client.World.With(static world => string.Join("; ", world.Human.RaidLists
            .Where(list => list.Targets.Exists(target => world.Raids.Running(list, target).Any())).Select(static list => list.Name))));
    }

    [Fact]
    public void A_target_is_put_on_a_list()
    {
        var place = PlaceOfNobodyOnAList();
        client.Program.TapText("Neighbours");
        client.Run(seconds: 1);
        client.Tap("raids_add");
        WritePlace(place);
        client.Tap("rallyPoint_farmList_editTroopsButton");
        SetSecondUnit("12");
        client.Tap("rallyPoint_farmList_AddTargetTitle");
        var target = Lists()[0].Targets[^1];
        Assert.Equal((4, place.Id, 20, 12, true), (Lists()[0].Targets.Count, target.CellId, target.Units[0], target.Units[1], target.IsActive));
    }

    [Fact]
    public void A_place_stands_on_a_list_only_once()
    {
        client.Program.TapText("Neighbours");
        client.Run(seconds: 1);
        client.Tap("raids_add");
        WritePlace(client.World.With(static world => world.Terrain.ById(world.Human.RaidLists[0].Targets[1].CellId)));
        client.Program.Find(Translate.DoTranslate("rallyPoint_farmList_targetAlreadyOnList"));
        Assert.False(client.Shown<Button>().Last().Interactable);
    }

    /// <summary>Another place, other troops, another list, and a rest.</summary>
    [Fact]
    public void All_of_a_target_is_changed_at_once()
    {
        var place = PlaceOfNobodyOnAList();
        var (changed, others) = (Lists()[0].Targets[1].Id, Lists()[0].Targets.Where(static (_, index) => index != 1).Select(static target => target.Id).ToList());
        Tick(changed);
        client.Tap("Edit 1");
        WritePlace(place);
        client.Program.TapText("Neighbours");
        client.Run(seconds: 1);
        client.Program.TapText("Near oases");
        client.Run(seconds: 1);
        client.Tap("rallyPoint_farmList_editTroopsButton");
        SetSecondUnit("12");
        client.Program.TapText("Pause target");
        client.Tap("Save target");
        Assert.Equal(others, Lists()[0].Targets.Select(static target => target.Id));
        var target = Lists()[1].Targets[^1];
        Assert.Equal((changed, place.Id, 20, 12, false), (target.Id, target.CellId, target.Units[0], target.Units[1], target.IsActive));
    }

    [Fact]
    public void All_ticked_targets_are_deleted()
    {
        var targets = Lists()[0].Targets.ConvertAll(static target => target.Id);
        Tick(targets[0], targets[2]);
        client.Tap("Edit 2");
        client.Tap("Delete targets");
        client.Agree();
        Assert.Equal(targets[1], Assert.Single(Lists()[0].Targets).Id);
    }

    [Fact]
    public void What_each_line_shows_is_remembered()
    {
        client.Program.TapText("Neighbours");
        client.Run(seconds: 1);
        client.Tap("raids_shown");
        client.Program.TapText(Translate.DoTranslate("rallyPoint_farmList_filterShowDistanceTitle"));
        client.Windows.OpenWindows[^1].Hide();
        client.Run(seconds: 1);
        Assert.Equal((0, 3), Shown());

        client.Windows.DestroyWindow(DetailWindows.RaidsFiltersPopup);
        client.Windows.DestroyWindow(DetailWindows.RallyPoint);
        OpenPage();
        client.Program.TapText("Neighbours");
        client.Run(seconds: 1);
        Assert.Equal((0, 3), Shown());

        (int Distances, int People) Shown() => (Count(" fields"), Count(" people"));
        int Count(string end) => client.Shown<Label>().Count(label => label.Text.EndsWith(end, StringComparison.Ordinal));
    }

    private void OpenPage()
    {
        client.Open(DetailWindows.RallyPoint).SetWindowTab(3);
        client.Run(seconds: 0.5);
    }

    private void SetSecondUnit(string amount)
    {
        client.Tap(client.Shown<Tile>().ElementAt(1));
        client.Write(0, amount);
        client.Tap("rallyPoint_farmList_setTroopsButton");
    }

    private void WritePlace(Velmora.LocalWorld.Land.Cell place)
    {
        client.Write(0, FormattableString.Invariant($"{place.X}"));
        client.Write(1, FormattableString.Invariant($"{place.Y}"));
        client.Run(seconds: 1);
    }

    /// <summary>On the first list, whatever their order is there.</summary>
    private void Tick(params int[] targets)
    {
        client.Program.TapText("Neighbours");
        client.Run(seconds: 1);
        foreach (var target in targets)
        {
            client.Program.TapText(client.World.With(world => world.VillageAt(Lists()[0].Targets.Single(other => other.Id == target).CellId)!.Name));
            client.Run(seconds: 0.5);
        }
    }

    private Velmora.LocalWorld.Land.Cell PlaceOfNobodyOnAList() => client.World.With(static world => world.CellOf(world.State.Villages.First(village =>
        !world.AreFriends(world.Human, world.Owner(village)) && !world.Human.RaidLists.Exists(list => list.Targets.Exists(target => target.CellId == world.CellOf(village).Id)))));

    private List<RaidList> Lists() => client.World.With(static world => world.Human.RaidLists);

    private string Names() => string.Join("; ", Lists().Select(static list => list.Name));
}
