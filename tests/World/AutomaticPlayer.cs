/*
 * Plays the human's part in a local world for one visit at a time. What to do is decided inside
 * world.With, straight from the simulation's state, but each order goes out through the visitor as
 * a request, so the server's rules decide about it. Visit logs in first, then makes one village
 * after another the current one, because the helpers find their village by that choice. Orders
 * meet in Order, which counts what was accepted; marches pass through Send before that. The counts
 * stay in the object and add up over several visits.
 */
using Velmora.LocalWorld;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Life;
using Velmora.LocalWorld.Simulation.Military;
using Velmora.LocalWorld.Simulation.Quests;
using Village = Velmora.LocalWorld.Simulation.Village;

namespace Velmora.Tests.World;

/// <summary>Somebody who plays as simply as one can. He sees all, but whatever he does, he orders as clients do.</summary>
internal sealed class AutomaticPlayer(WorldServer world, Visitor visitor)
{
    /// <summary>
    /// How many of the nearest villages are looked at before the fullest stores among them are
    /// preferred.
    /// </summary>
    private const int Prey = 12;

    /// <summary>Of what his stores could pay for.</summary>
    private const double Recruits = 0.3;

    /// <summary>He attacks nobody who would kill more of his men.</summary>
    private const double Bearable = 0.2;

    /// <summary>
    /// In the order of the stock's indices, so that Trade can turn a place in Stock into the name a
    /// request needs. Index 0 is paid as wood and is called lumber here.
    /// </summary>
    private static readonly string[] Resources = ["lumber", "clay", "iron", "crop"];

    private readonly SortedDictionary<string, int> done = [];

    /// <summary>How often each kind of order was accepted.</summary>
    public IReadOnlyDictionary<string, int> Done => done;

    /// <summary>He logs in, looks after all his villages and is gone again.</summary>
    /// <param name="isLeaving">Whoever stays for a while builds, and trains soldiers with what is left when he goes.</param>
    public void Visit(bool isLeaving = true)
    {
        // The login comes first, as the requests after it are made in this session. The ids are
        // copied to a list, so no village object is held outside world.With.
        visitor.Login(world.Password);
        JoinAlliance();
        AskForHelp();
        foreach (var id in world.With(static it => it.VillagesOf(it.Human).Select(static village => village.Id).ToList()))
        {
            // Without this change the helpers below would decide for the village before, since
            // Here reads CurrentVillageId. The reply isn't looked at.
            visitor.Post("village/change-current", new { newVillageId = id });
            SendHero();
            Collect();
            Build();
            if (isLeaving)
                Train();
            Trade();
            Raid();
        }
    }

    private static Village Here(GameWorld it) => it.FindVillage(it.Human.CurrentVillageId)!;

    private void JoinAlliance()
    {
        // The id is null when no alliance has invited him, and then nothing is sent.
        if (world.With(static it => it.State.Alliances.SelectMany(static alliance => alliance.Invitations).FirstOrDefault(invitation => invitation.PlayerId == it.Human.Id)?.Id) is { } invitation)
            Order("join", "alliance/invitation/accept", new { id = invitation });
    }

    private void AskForHelp()
    {
        // Needs both an alliance to call and an attack or raid on its way to one of his villages.
        // As long as that holds, the call goes out again with each visit.
        if (world.With(static it => it.AllianceOf(it.Human) is not null && it.VillagesOf(it.Human).Any(village => it.Marches.To(village).Any(static entry => entry.March.Kind is MarchKind.Attack or MarchKind.Raid))))
            Order("call for help", "message/send", new { recipients = new[] { "[ally]" }, subject = "They are coming", message = "Who can spare some shields?" });
    }

    private void Build()
    {
        var wishes = world.With(static it =>
        {
            // The lowest field sets the pace: a step is wished for while its building is below the
            // level that LevelAt gives for the field's next level. Slots taken by another type are
            // passed over. The field comes last, so buildings ask for the stores first.
            var field = Mayor.LowestField(Here(it));
            return GrowthStep.All.Where(step => step.Type != 0 && Here(it).OnSlot(step.Slot) is { } site && (site.Type == 0 || site.Type == step.Type) && site.Level < step.LevelAt(field.Level + 1))
                .Select(static step => (step.Slot, step.Type)).Append((field.Slot, field.Type)).ToList();
        });
        foreach (var (slot, type) in wishes)
            Order("build", $"building/build/{slot}", new { buildingId = type });
    }

    private void Train()
    {
        var (barracks, recruits) = world.With(static it =>
        {
            // Settled first, so that the stock read below is the one of now.
            it.Settle(Here(it));
            var (stock, cost) = (Here(it).Stock, Catalogue.Unit(Here(it).Tribe, 1).Cost);
            // The scarcest resource decides. If it pays for 50 men, 50 * 0.3 allows 15; if the
            // crop left after upkeep is only 10, 10 are trained. When upkeep exceeds production
            // the number is negative, and no order follows.
            var paid = Math.Min(Math.Min(stock[0] / cost.Wood, stock[1] / cost.Clay), Math.Min(stock[2] / cost.Iron, stock[3] / cost.Crop)) * Recruits;
            var fed = it.Production(Here(it)).Amounts[3] - it.UpkeepOf(Here(it));
            // The address of a building is made of village and slot: slot 22 of village 7 is 722.
            // Zero means that no barracks stands here.
            return (Here(it).Buildings.Find(static building => building is { Type: BuildingTypes.Barracks, Level: > 0 }) is { } house ? (Here(it).Id * 100) + house.Slot : 0, (int)Math.Min(paid, fed));
        });
        if (barracks > 0 && recruits > 0)
            Order("train", $"building/{barracks}/trainUnits", new { action = "trainTroops", units = new { t1 = recruits } });
    }

    private void Trade()
    {
        var (offers, most, least) = world.With(static it =>
        {
            it.Settle(Here(it));
            var stock = Here(it).Stock;
            // At most one offer is accepted. Of equal stocks the first index is taken, and both
            // indices are fixed before that acceptance changes anything.
            return (it.Offers.For(Here(it)).Take(1).Select(static entry => entry.Offer.Id).ToList(), Array.IndexOf(stock, stock.Max()), Array.IndexOf(stock, stock.Min()));
        });
        foreach (var offer in offers)
            Order("accept", $"marketplace/offers/{offer}/accept");
        Order("offer", "marketplace/offers", new { offering = new { resource = Resources[most], amount = 100 }, searching = new { resource = Resources[least], amount = 100 } });
    }

    private void SendHero()
    {
        // Null when no adventure waits. The hero is the eleventh kind of unit, hence t11.
        if (world.With(static it => it.Human.Adventures.FirstOrDefault()?.CellId) is { } cell)
            Send("adventure", MarchKind.Adventure, cell, new { t11 = 1 });
    }

    /// <summary>With all who are at home, to the fullest stores nearby whose guards he can beat.</summary>
    private void Raid()
    {
        var (cell, men) = world.With(static it =>
        {
            var (home, assaults) = (Here(it), new Assaults(it));
            // The default is cell 0, which sends nobody.
            if (home.Troops[0] == 0)
                return default;
            // Take comes before the second sorting, so a rich village far away is no prey. Battles
            // are foretold from the fullest stores downwards, only until one is good enough.
            var prey = it.State.Villages.Where(other => !it.AreFriends(it.Human, it.Owner(other)) && it.Owner(other).ProtectedUntil <= it.Now)
                .OrderBy(other => it.Distance(home, other)).Take(Prey).OrderByDescending(static other => other.Stock.Sum())
                .FirstOrDefault(other => assaults.Foretell(home, other) is { IsWon: true, AttackerLoss: < Bearable });
            return (prey is null ? 0 : it.CellOf(prey).Id, home.Troops[0]);
        });
        if (cell > 0)
            Send("raid", MarchKind.Raid, cell, new { t1 = men });
    }

    private void Collect()
    {
        // The missing village stands for the tasks of the account. Each level is asked for,
        // reached or not, and a refusal costs nothing but the request.
        foreach (var (scope, key, levels) in world.With(static it => new[] { null, Here(it) }.SelectMany(village => TaskBook.Of(village).Select(task => (village is null ? "account" : "village", task.Key, task.Steps.Count))).ToList()))
        {
            for (var level = 1; level <= levels; level++)
                Order("reward", "progressive-tasks/collectReward", new { scope, questType = key, targetLevel = level });
        }
    }

    private void Send(string name, MarchKind kind, int cell, object group)
    {
        // The same body is sent twice: the PUT prepares the march and yields a nonce, the POST
        // confirms it with that nonce. Without a nonce the march was not granted, and nothing is
        // confirmed or counted.
        var body = new { action = "troopsSend", eventType = (int)kind, target = new { mapId = cell }, troops = new[] { group } };
        if (visitor.Put("troop/send", body).Nonce is { } nonce)
            Order(name, "troop/send", body, nonce);
    }

    /// <summary>What the rules refuse is tried again another time.</summary>
    private void Order(string name, string path, object? body = null, string? nonce = null)
    {
        // A 200 is counted and a 400 is a refusal by the rules. Any other status throws, so a
        // broken request can't pass for a refusal.
        var reply = visitor.Post(path, body, nonce);
        if (reply.Status is not (200 or 400))
            throw new InvalidOperationException($"{path}: {reply.Status}");
        if (reply.Status == 200)
            done[name] = done.GetValueOrDefault(name) + 1;
    }
}
