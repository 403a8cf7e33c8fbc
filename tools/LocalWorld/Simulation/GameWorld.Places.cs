using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation;

// Who lives where, and who belongs to whom.
public sealed partial class GameWorld
{
    public Player? FindPlayer(int id) => players.GetValueOrDefault(id);

    public Player Owner(Village village) => players[village.PlayerId];

    public Village? FindVillage(int id) => villages.GetValueOrDefault(id);

    public Village? VillageAt(int cellId) => villagesByCell.GetValueOrDefault(cellId);

    public Alliance? AllianceOf(Player player) => State.Alliances.Find(alliance => alliance.Id == player.AllianceId);

    /// <summary>Friends are one player, or allies.</summary>
    public bool AreFriends(Player one, Player other) => one == other || (one.AllianceId is { } alliance && alliance == other.AllianceId);

    /// <summary>A player's villages in the order that the player has given them.</summary>
    public IEnumerable<Village> VillagesOf(Player player)
    {
        // Asked all the time, and they mostly lie in that order.
        var own = villagesByOwner[player.Id].ToArray();
        for (var i = 1; i < own.Length; i++)
        {
            if (own[i].SortIndex < own[i - 1].SortIndex)
                return own.OrderBy(static village => village.SortIndex);
        }
        return own;
    }

    public int PeopleOf(Player player) => villagesByOwner[player.Id].Sum(static village => village.People);

    public IEnumerable<Player> MembersOf(Alliance alliance) => State.Players.Where(player => player.AllianceId == alliance.Id);

    public int PeopleOf(Alliance alliance) => MembersOf(alliance).Sum(PeopleOf);

    public Oasis? OasisAt(Cell cell) => Oasis.At(cell, State.Oases.Find(taken => taken.CellId == cell.Id));

    public IEnumerable<Oasis> OasesOf(Village village) =>
        State.Oases.Where(taken => taken.VillageId == village.Id).Select(taken => Oasis.At(Terrain.ById(taken.CellId), taken)!);

    public bool IsInOasisOf(Village village, int cellId) => State.Oases.Exists(taken => taken.CellId == cellId && taken.VillageId == village.Id);

    public Cell CellOf(Village village) => Terrain[village.X, village.Y];

    internal Place PlaceAt(int cellId) => new(this, Terrain.ById(cellId));

    /// <summary>Cells between two places; the world's edge is no obstacle.</summary>
    public float Distance(Cell from, Cell to) =>
        Rules.WorldMap.Distance((from.X, from.Y), (to.X, to.Y), Settings.Size, Settings.Size, overTheEdge: true);

    public float Distance(Village from, Village to) =>
        Rules.WorldMap.Distance((from.X, from.Y), (to.X, to.Y), Settings.Size, Settings.Size, overTheEdge: true);

    /// <summary>Where troops of a village stand besides at home.</summary>
    public IEnumerable<(int CellId, Garrison Garrison)> GarrisonsOf(Village home) =>
        State.Villages.SelectMany(village => village.Guests.Select(guest => (CellOf(village).Id, guest)))
            .Concat(State.Oases.SelectMany(taken => taken.Guests.Select(guest => (taken.CellId, guest))))
            .Where(entry => entry.Item2.HomeId == home.Id);

    /// <summary>Who has sent a garrison, and whom.</summary>
    public (Player Owner, int Tribe, int[] Units) ForceOf(Garrison garrison)
    {
        var home = villages[garrison.HomeId];
        return (Owner(home), home.Tribe, garrison.Units);
    }

    /// <summary>All whom a village feeds besides those at home: its helpers, and whoever stands in its oases.</summary>
    public IEnumerable<Garrison> GuestsOf(Village host)
    {
        foreach (var guest in host.Guests)
        {
            if (!guest.IsCaptive)
                yield return guest;
        }
        foreach (var taken in State.Oases)
        {
            if (taken.VillageId != host.Id)
                continue;
            foreach (var guest in taken.Guests)
                yield return guest;
        }
    }

    public void ForgetEmptyGarrisons()
    {
        foreach (var guests in State.Villages.Select(village => village.Guests).Concat(State.Oases.Select(taken => taken.Guests)))
            guests.RemoveAll(guest => guest.Units.All(amount => amount == 0));
    }

    /// <summary>Somebody else comes to live here. He needs a village next.</summary>
    internal void Add(Player player)
    {
        State.Players.Add(player);
        players[player.Id] = player;
        villagesByOwner[player.Id] = [];
    }

    /// <summary>A new village stands on the map.</summary>
    public void Add(Village village)
    {
        State.Villages.Add(village);
        villagesByOwner[village.PlayerId].Add(village);
        villages[village.Id] = village;
        villagesByCell[CellOf(village).Id] = village;
    }

    /// <summary>A village follows somebody else from now on. Its own troops scatter, its guests go home.</summary>
    internal void HandOver(Village village, Player winner, Village conqueror)
    {
        var loser = Owner(village);
        if (villagesByOwner[loser.Id].Count == 1)
            throw new RefusedException("Nobody loses his last village.");
        SettleCulture(loser);
        SettleCulture(winner);
        Relics.Follow(village, winner);
        foreach (var guest in village.Guests)
            Marches.Return(villages[guest.HomeId], CellOf(village).Id, guest.Units);
        if (village.Troops[^1] > 0 || village.Marches.Exists(march => march.Units[^1] > 0) || GarrisonsOf(village).Any(entry => entry.Garrison.Units[^1] > 0))
            loser.Hero.IsDead = true;
        foreach (var (cellId, garrison) in GarrisonsOf(village).ToList())
            PlaceAt(cellId).Guests!.Remove(garrison);
        if (villages.GetValueOrDefault(village.FoundedFrom) is { } mother)
            mother.Daughters--;

        // What the loser founded from here took places of his; the winner's are free.
        State.Villages.ForEach(other => other.FoundedFrom = other.FoundedFrom == village.Id ? 0 : other.FoundedFrom);
        village.Daughters = 0;

        // Nobody trades in the name of somebody else.
        village.Offers.ToList().ForEach(offer => Offers.Withdraw(village, offer));
        village.Shipments.ForEach(static shipment => shipment.Runs = 1);
        village.Guests.Clear();
        village.Marches.Clear();
        village.DropOrders();
        village.Routes.Clear();
        foreach (var other in villagesByOwner[loser.Id])
        {
            other.Routes.RemoveAll(route => route.ToId == village.Id);
            other.Shipments.FindAll(shipment => shipment.ToId == village.Id).ForEach(static shipment => shipment.Runs = 1);
        }
        loser.RaidLists.RemoveAll(list => list.VillageId == village.Id);
        winner.RaidLists.ForEach(list => list.Targets.RemoveAll(target => target.CellId == CellOf(village).Id));
        village.Troops = new int[11];
        village.Wounded = new int[6];
        village.Loyalty = 25;
        villagesByOwner[loser.Id].Remove(village);
        villagesByOwner[winner.Id].Add(village);
        village.PlayerId = winner.Id;
        village.SortIndex = VillagesOf(winner).Count();
        (village.FoundedFrom, village.FoundedAt) = (conqueror.Id, Now);
        conqueror.Daughters++;
        if (loser.CurrentVillageId == village.Id)
            (loser.CurrentVillageId, loser.LostVillage) = (VillagesOf(loser).First().Id, village.Name);
    }
}
