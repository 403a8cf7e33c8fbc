using Velmora.LocalWorld;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Life;
using Velmora.LocalWorld.Simulation.Military;
using Velmora.LocalWorld.Simulation.Quests;

namespace Velmora.Tests.World.Server;

/// <summary>Somebody begins a world and looks in four times a day. He sees all, but whatever he does, he orders as clients do.</summary>
public sealed class MonthOfPlayTests : IDisposable
{
    private readonly WorldServer world = TurnedWorld.Start(settings: new() { IsGrown = false, Seed = 77 });
    private readonly Visitor visitor;
    private readonly SortedDictionary<string, int> done = [];

    public MonthOfPlayTests() => visitor = new(world);

    public void Dispose()
    {
        visitor.Dispose();
        world.Dispose();
    }

    [Fact]
    public void A_month_of_orders_makes_a_town_and_nothing_fails()
    {
        for (var visit = 0; visit < 30 * 4; visit++)
        {
            visitor.Login(world.Password);
            Collect();
            Build();
            Train();
            Trade();
            SendHero();
            if (visit % 4 == 0)
                Raid();
            world.Clock.Advance(6 * 3600);
        }

        Assert.Equal(["accept", "adventure", "build", "offer", "raid", "reward", "train"], done.Keys);
        Assert.True(done["build"] > 100 && done["adventure"] > 10, string.Join(", ", done));
        var (mishaps, people, taken, experience) = world.With(static it => (it.Pulse.Mishaps, it.PeopleOf(it.Human), it.Human.Deeds.TradedIn, it.Human.HeroExperience));
        Assert.Equal(0, mishaps);
        Assert.True(people > 100 && taken > 0 && experience > 0, $"{people} people, {taken} traded, {experience} experience");
    }

    private void Build()
    {
        var wishes = world.With(static it =>
        {
            var home = Home(it);
            var field = Mayor.LowestField(home);
            return GrowthStep.All.Where(step => step.Type != 0 && home.OnSlot(step.Slot) is { } site && (site.Type == 0 || site.Type == step.Type) && site.Level < step.LevelAt(field.Level + 1))
                .Select(static step => (step.Slot, step.Type)).Append((field.Slot, field.Type)).ToList();
        });
        foreach (var (slot, type) in wishes)
            Order("build", $"building/build/{slot}", new { buildingId = type });
    }

    private void Train()
    {
        if (world.With(static it => Home(it).Buildings.Find(static building => building is { Type: BuildingTypes.Barracks, Level: > 0 }) is { } barracks ? (Home(it).Id * 100) + barracks.Slot : 0) is > 0 and var barracks)
            Order("train", $"building/{barracks}/trainUnits", new { action = "trainTroops", units = new { t1 = 3 } });
    }

    private void Trade()
    {
        var (offers, most, least) = world.With(static it =>
        {
            it.Settle(Home(it));
            var stock = Home(it).Stock;
            return (it.Offers.For(Home(it)).Take(1).Select(static entry => entry.Offer.Id).ToList(), Array.IndexOf(stock, stock.Max()), Array.IndexOf(stock, stock.Min()));
        });
        foreach (var offer in offers)
            Order("accept", $"marketplace/offers/{offer}/accept");
        string[] names = ["lumber", "clay", "iron", "crop"];
        Order("offer", "marketplace/offers", new { offering = new { resource = names[most], amount = 100 }, searching = new { resource = names[least], amount = 100 } });
    }

    private void SendHero()
    {
        if (world.With(static it => it.Human.Adventures.FirstOrDefault()?.CellId) is { } cell)
            Send("adventure", MarchKind.Adventure, cell, new { t11 = 1 });
    }

    private void Raid()
    {
        var (cell, men) = world.With(static it =>
        {
            var prey = it.State.Villages.Where(other => !it.AreFriends(it.Human, it.Owner(other)) && it.Owner(other).ProtectedUntil <= it.Now)
                .MinBy(other => it.Distance(Home(it), other));
            return (prey is null ? 0 : it.CellOf(prey).Id, Home(it).Troops[0]);
        });
        if (cell > 0 && men > 0)
            Send("raid", MarchKind.Raid, cell, new { t1 = men });
    }

    private void Collect()
    {
        foreach (var (scope, key, levels) in world.With(static it => new[] { null, Home(it) }.SelectMany(village => TaskBook.Of(village).Select(task => (village is null ? "account" : "village", task.Key, task.Steps.Count))).ToList()))
        {
            for (var level = 1; level <= levels; level++)
                Order("reward", "progressive-tasks/collectReward", new { scope, questType = key, targetLevel = level });
        }
    }

    private void Send(string name, MarchKind kind, int cell, object group)
    {
        var body = new { action = "troopsSend", eventType = (int)kind, target = new { mapId = cell }, troops = new[] { group } };
        if (visitor.Put("troop/send", body).Nonce is { } nonce)
            Order(name, "troop/send", body, nonce);
    }

    /// <summary>What the rules refuse is tried again another time.</summary>
    private void Order(string name, string path, object? body = null, string? nonce = null)
    {
        var reply = visitor.Post(path, body, nonce);
        Assert.True(reply.Status is 200 or 400, $"{path}: {reply.Status}");
        if (reply.Status == 200)
            done[name] = done.GetValueOrDefault(name) + 1;
    }

    private static Village Home(GameWorld it) => it.VillagesOf(it.Human).First();
}
