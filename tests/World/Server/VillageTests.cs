/*
 * Covers what a player does with villages: choosing, founding, renaming, sorting and building in
 * them, and looking at them on the map. The constructor logs a visitor in and notes the ids of the
 * player's villages and of one foreign village, which the tests then put into requests. Results
 * are read either through queries, as a client sees them, or straight from the simulation with
 * world.With. Each test has a world of its own, with a side of 101 cells.
 */
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Military;

namespace Velmora.Tests.World.Server;

public sealed class VillageTests : IDisposable
{
    private readonly WorldServer world = TurnedWorld.Start(settings: new WorldSettings { Size = 101, IsQuiet = true });
    private readonly Visitor visitor;
    /// <summary>
    /// In the order of the player's village list, which the sorting test relies on; three villages
    /// are needed there.
    /// </summary>
    private readonly int[] own;
    private readonly int foreign;

    public VillageTests()
    {
        visitor = Visitor.LoggedIn(world);
        own = [.. world.With(it => it.VillagesOf(it.State.Players[0]).Select(village => village.Id).ToList())];
        // Takes the last village of the state, which has to belong to somebody else for the
        // refusals to mean anything.
        foreign = world.With(it => it.State.Villages[^1].Id);
    }

    [Fact]
    public void The_player_looks_at_another_village()
    {
        Assert.Equal(200, visitor.Post("village/change-current", new { newVillageId = own[1] }).Status);
        Assert.Equal(own[1], visitor.Ask("ownPlayer { currentVillageId }").GetProperty("currentVillageId").GetInt32());
    }

    /// <summary>By then so many numbers have been given out.</summary>
    [Theory]
    [InlineData(1_000_000)]
    [InlineData(5_000_000)]
    public void A_village_that_is_founded_after_months_can_be_looked_at_and_sends_its_helpers_home(int lastId)
    {
        // Raises the counter before the founding, so the new village gets an id above it, and the
        // requests below must cope with ids that large.
        world.With(it => it.State.LastId = lastId);
        Assert.Equal(200, visitor.Post("debug", new { command = "village -c" }).Status);
        // The founded village stands at the end of the list. Its cell id is fetched too, since
        // troops are sent to a place on the map.
        var (id, cell) = world.With(it => (it.State.Villages[^1].Id, it.CellOf(it.State.Villages[^1]).Id));
        Assert.True(id > lastId);
        Assert.Equal("New village", visitor.Ask($"village(id: {id}) {{ ... on Village {{ name }} }}").GetProperty("name").GetString());

        world.With(it =>
        {
            // Marches under way could come home and upset the count; with exactly 50 spearmen in
            // the village the final sum is certain.
            it.FindVillage(own[0])!.Marches.Clear();
            it.FindVillage(own[0])!.Troops = [50, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0];
        });
        Send(new { action = "troopsSend", villageId = own[0], troopType = 1, target = new { mapId = cell }, eventType = (int)MarchKind.Reinforcement, troops = new[] { new { villageId = own[0], t1 = 20 } } });
        world.Clock.Advance(8 * 3600);
        Assert.Equal(20, world.With(it => it.FindVillage(id)!.Guests.Single().Units[0]));
        // On the way back the outer villageId is the host and the inner one the home of the
        // troops, and no target is given.
        Send(new { action = "troopsSend", villageId = id, troopType = 2, eventType = (int)MarchKind.Return, troops = new[] { new { villageId = own[0], t1 = 20 } } });
        world.Clock.Advance(8 * 3600);
        // 20 of the 50 had left, so 50 at home and no guests means that all the helpers are back.
        Assert.Equal((0, 50), world.With(it => (it.FindVillage(id)!.Guests.Count, it.FindVillage(own[0])!.Troops[0])));

        // The inner Put is evaluated first and supplies the nonce for the Post with the same body.
        void Send(object body) => Assert.Equal(200, visitor.Post("troop/send", body, visitor.Put("troop/send", body).Nonce).Status);
    }

    [Fact]
    public void Villages_get_new_names_and_places_in_the_list()
    {
        Assert.Equal(200, visitor.Put("village/change-names", new { data = new[] { new { villageId = own[0], name = "Tom & <b>Jo" } } }).Status);
        // Moving the third village to place 1 pushes the others down: the order 0, 1, 2 becomes 2,
        // 0, 1.
        Assert.Equal(200, visitor.Post($"village/{own[2]}/update-sort-index", new { to = 1 }).Status);

        var villages = visitor.Ask("ownPlayer { villages { id name sortIndex } }").GetProperty("villages");
        Assert.Equal([own[2], own[0], own[1]], villages.EnumerateArray().Select(village => village.GetProperty("id").GetInt32()));
        // The renamed village is now second. Its name comes back with the HTML characters escaped,
        // so markup in a name is shown as text.
        Assert.Equal("Tom &amp; &lt;b&gt;Jo", villages[1].GetProperty("name").GetString());
        Assert.Equal([1, 2, 3], villages.EnumerateArray().Select(village => village.GetProperty("sortIndex").GetInt32()));
    }

    [Fact]
    public void A_village_of_somebody_else_stays_as_it_is()
    {
        var before = world.With(it => (it.State.Players[0].CurrentVillageId, it.FindVillage(foreign)!.Name));

        // Three requests touch the foreign village, one asks for a place below 1 and one for a
        // blank name. The renaming that mixes an own and a foreign village must fail as a whole.
        Reply[] replies =
        [
            visitor.Post("village/change-current", new { newVillageId = foreign }),
            visitor.Put("village/change-names", new { data = new[] { new { villageId = own[0], name = "Mine" }, new { villageId = foreign, name = "Mine" } } }),
            visitor.Post($"village/{foreign}/update-sort-index", new { to = 1 }),
            visitor.Post($"village/{own[0]}/update-sort-index", new { to = -3 }),
            visitor.Put("village/change-names", new { data = new[] { new { villageId = own[0], name = " " } } }),
        ];

        Assert.All(replies, reply => Assert.Equal(400, reply.Status));
        Assert.All(replies, reply => Assert.EndsWith(".", reply.Message));
        Assert.Equal(before, world.With(it => (it.State.Players[0].CurrentVillageId, it.FindVillage(foreign)!.Name)));
        // The own village came first in the mixed request, so this shows that nothing was renamed
        // before the refusal.
        Assert.NotEqual("Mine", world.With(it => it.FindVillage(own[0])!.Name));
        // A query reports its refusal as errors in the body, so Query is used here to look at the
        // raw reply.
        Assert.True(visitor.Query($"{{ ownVillage(id: {foreign}) {{ id }} }}").Json.TryGetProperty("errors", out _));
    }

    /// <summary>Whoever plays on two devices is in two villages, but only one is the current one.</summary>
    [Fact]
    public void An_order_that_names_its_village_is_carried_out_there()
    {
        var field = world.With(it =>
        {
            // Gives every own village the means for the order and the same level in slot 3, so
            // neither decides the outcome.
            it.VillagesOf(it.Human).ToList().ForEach(static village => (village.Stock, village.OnSlot(3)!.Level) = ([5000, 5000, 5000, 5000], 1));
            return it.FindVillage(own[1])!.OnSlot(3)!;
        });
        visitor.Post("village/change-current", new { newVillageId = own[0] });
        var before = Orders(own[0]);
        // From here on the visitor's requests name this village, while the current one remains
        // own[0].
        visitor.Village = own[1];
        Assert.Equal(200, visitor.Post("building/build/3", new { buildingId = field.Type }).Status);
        // The order must appear in the named village, and the number of orders in the current one
        // must not change.
        Assert.Equal((before, true), (Orders(own[0]), world.With(it => it.FindVillage(own[1])!.Orders.Exists(static order => order.Slot == 3))));

        visitor.Village = foreign;
        Assert.EndsWith(" is no longer yours.", visitor.Post("building/build/3", new { buildingId = field.Type }).Message, StringComparison.Ordinal);

        int Orders(int village) => world.With(it => it.FindVillage(village)!.Orders.Count);
    }

    [Fact]
    public void A_piece_of_the_map_changes_its_hash_only_with_its_villages()
    {
        var (x, y) = world.With(it => (it.State.Villages[0].X, it.State.Villages[0].Y));
        // Both ends are included, so this is a block of 10 by 10 cells with the first village in
        // its corner.
        string Hash() => visitor.Ask($"mapBlock(xMin: {x}, yMin: {y}, xMax: {x + 9}, yMax: {y + 9}) {{ hash }}").GetProperty("hash").GetString()!;

        var before = Hash();
        // An hour passes without a change to the villages, and the hash must stay; the renaming
        // below must alter it.
        world.Clock.Advance(3600);
        Assert.Equal(before, Hash());
        visitor.Put("village/change-names", new { data = new[] { new { villageId = own[0], name = "New Oakwater" } } });
        Assert.NotEqual(before, Hash());
    }

    [Fact]
    public void A_piece_of_the_map_may_reach_over_the_edge()
    {
        var block = visitor.Ask("mapBlock(xMin: 50, yMin: -4, xMax: 59, yMax: 5) { xMin xMax cells { x } }");

        Assert.Equal((50, 59), (block.GetProperty("xMin").GetInt32(), block.GetProperty("xMax").GetInt32()));
        // A side of 101 makes the coordinates run from -50 to 50, so the cell after 50 is -50 on
        // the opposite edge. The block still reports the limits that were asked for, 50 and 59.
        Assert.Equal([50, -50, -49], block.GetProperty("cells").EnumerateArray().Take(3).Select(cell => cell.GetProperty("x").GetInt32()));
        // A width of two billion cells has to be refused with an error.
        Assert.True(visitor.Query("{ mapBlock(xMin: 0, yMin: 0, xMax: 2000000000, yMax: 5) { hash } }").Json.TryGetProperty("errors", out _));
    }

    /// <summary>No valley of this world has eighteen croplands, so whoever asks for them finds none.</summary>
    [Theory]
    [InlineData("TYPE_9", true)]
    [InlineData("TYPE_15", true)]
    [InlineData("TYPE_18", false)]
    public void Valleys_have_as_many_croplands_as_were_asked_for(string type, bool isThere)
    {
        world.With(it => it.Human.GoldClub = true);
        var found = visitor.Ask($"croplands(first: 5, filter: {{type: {type}}}) {{ edges {{ node {{ type }} }} }}").GetProperty("edges").EnumerateArray().ToList();
        // Needed beside the next check, because Assert.All passes on an empty list.
        Assert.Equal(isThere, found.Count > 0);
        Assert.All(found, edge => Assert.Equal(type, edge.GetProperty("node").GetProperty("type").GetString()));
    }

    /// <summary>
    /// The visitor is closed before the world that answers it.
    /// </summary>
    public void Dispose()
    {
        visitor.Dispose();
        world.Dispose();
    }
}
