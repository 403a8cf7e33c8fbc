using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation;

/// <summary>
/// A world that lives: time passes in it, and what was ordered happens on time, whether somebody looks or not.
/// It knows nothing of requests; whoever uses it keeps others out meanwhile.
/// </summary>
public sealed class GameWorld
{
    private readonly Dictionary<int, Player> players;
    private readonly Dictionary<int, Village> villages;
    private readonly Dictionary<int, Village> villagesByCell;

    public GameWorld(WorldState state, Terrain? terrain = null)
    {
        State = state;
        Terrain = terrain ?? TerrainBuilder.Build(state.Settings.Seed, state.Settings.Size);
        players = state.Players.ToDictionary(player => player.Id);
        villages = state.Villages.ToDictionary(village => village.Id);
        villagesByCell = state.Villages.ToDictionary(village => Terrain[village.X, village.Y].Id);
        Builders = new Builders(this);
        Training = new Training(this);
        Studies = new Studies(this);
    }

    public WorldState State { get; }
    public Terrain Terrain { get; }
    public Builders Builders { get; }
    public Training Training { get; }
    public Studies Studies { get; }
    public WorldSettings Settings => State.Settings;
    public int Speed => Settings.Speed;

    /// <summary>The world's time in whole seconds since 1970.</summary>
    public long Now => State.Now;

    /// <summary>Whole days since the beginning.</summary>
    public int Age => (int)((Now - State.FoundedAt) / 86_400);

    public Player? FindPlayer(int id) => players.GetValueOrDefault(id);

    public Player Owner(Village village) => players[village.PlayerId];

    public Village? FindVillage(int id) => villages.GetValueOrDefault(id);

    public Village? VillageAt(int cellId) => villagesByCell.GetValueOrDefault(cellId);

    public Alliance? AllianceOf(Player player) => State.Alliances.Find(alliance => alliance.Id == player.AllianceId);

    /// <summary>A player's villages in the order that the player has given them.</summary>
    public IEnumerable<Village> VillagesOf(Player player) =>
        State.Villages.Where(village => village.PlayerId == player.Id).OrderBy(village => village.SortIndex);

    public int PeopleOf(Player player) =>
        State.Villages.Where(village => village.PlayerId == player.Id).Sum(village => village.People);

    public IEnumerable<Player> MembersOf(Alliance alliance) => State.Players.Where(player => player.AllianceId == alliance.Id);

    public int PeopleOf(Alliance alliance) => MembersOf(alliance).Sum(PeopleOf);

    public Oasis? OasisAt(Cell cell) => Oasis.At(cell, State.Oases.Find(taken => taken.CellId == cell.Id));

    public IEnumerable<Oasis> OasesOf(Village village) =>
        State.Oases.Where(taken => taken.VillageId == village.Id).Select(taken => Oasis.At(Terrain.ById(taken.CellId), taken)!);

    public Production Production(Village village) => ProductionAt(village, Now);

    /// <summary>Crop that the fields yield beyond what the people eat, with those who will move in.</summary>
    public int FreeCrop(Village village) => Production(village).Amounts[3] - village.People
        - village.Orders.Where(order => !order.IsWaiting).Sum(order => Catalogue.Building(order.Type).NewPeople(order.Level));

    /// <summary>Cells between two villages; the world's edge is no obstacle.</summary>
    public float Distance(Village from, Village to) =>
        Rules.WorldMap.Distance((from.X, from.Y), (to.X, to.Y), Settings.Size, Settings.Size, overTheEdge: true);

    public int NextId() => ++State.LastId;

    /// <summary>Lets everything happen that is due until a moment, one thing after the other.</summary>
    public void AdvanceTo(long moment)
    {
        while (NextEvent() is { } next && next.At <= moment)
        {
            State.Now = Math.Max(Now, next.At);
            next.Happen();
        }
        State.Now = Math.Max(Now, moment);
        State.Villages.ForEach(Training.Collect);
    }

    /// <summary>Brings a village's stock up to now.</summary>
    public void Settle(Village village) => village.Settle(Now, ProductionAt(village, village.StockAt));

    /// <summary>Takes a price out of a village's stores, or refuses.</summary>
    public void Pay(Village village, Goods cost)
    {
        Settle(village);
        if (!village.Has(cost))
            throw new RefusedException("You do not have enough resources.");

        village.Pay(cost);
    }

    /// <summary>A player's culture points as of now.</summary>
    public double CultureOf(Player player) =>
        player.Culture + VillagesOf(player).Sum(village => village.Culture) * (Now - player.CultureAt) / 86_400.0;

    /// <summary>Takes a player's culture points down, before something changes how many there will be.</summary>
    public void SettleCulture(Player player) => (player.Culture, player.CultureAt) = (CultureOf(player), Now);

    /// <summary>The end of something bought for some days: from now on, or behind what is left of it.</summary>
    public long Prolong(long until) => Math.Max(Now, until) + (Speed > 1 ? 3 : 7) * 86_400;

    /// <summary>Lets a resource grow faster in all villages of a player for some days.</summary>
    public void Boost(Player player, int resource)
    {
        foreach (var village in VillagesOf(player))
            Settle(village);
        player.BonusUntil[resource] = Prolong(player.BonusUntil[resource]);
    }

    private Production ProductionAt(Village village, long moment) =>
        Simulation.Production.Of(village, Owner(village), OasesOf(village), Speed, moment);

    private WorldEvent? NextEvent()
    {
        WorldEvent? next = null;
        foreach (var village in State.Villages)
        {
            if (village.Orders.Count > 0)
                next = Earlier(next, Builders.NextEvent(village));
            if (village.Batches.Count > 0)
                next = Earlier(next, Training.NextEvent(village));
            if (village.Studies.Count > 0)
                next = Earlier(next, Studies.NextEvent(village));
        }
        foreach (var player in State.Players)
        {
            foreach (var until in player.BonusUntil)
            {
                if (until > Now && (next is null || until < next.At))
                    next = new WorldEvent(until, () => EndBonus(player));
            }
        }
        return next;
    }

    private static WorldEvent? Earlier(WorldEvent? one, WorldEvent? other) =>
        one is null || (other is not null && other.At < one.At) ? other : one;

    /// <summary>Until here the stocks grew faster; from here on the production is computed without the bonus.</summary>
    private void EndBonus(Player player)
    {
        foreach (var village in VillagesOf(player))
            Settle(village);
    }
}
