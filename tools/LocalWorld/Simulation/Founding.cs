using System.Globalization;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation;

/// <summary>Puts people into an empty world: everybody with one village, all at the same time, or into one that has grown for some weeks.</summary>
internal sealed partial class Founding
{
    private const int Hour = 3600;

    /// <summary>Days in which nobody can be attacked. In a fast world they are as short as everything.</summary>
    private const int Protection = 5;

    private const int StockAtFirst = 750;
    private const int GoldAtFirst = 150;

    /// <summary>The kind of land that has some of everything.</summary>
    private const int EvenLand = 3;

    /// <summary>How far around his place a good one is looked for, and how much of the country counts.</summary>
    private const int Search = 12;

    private const int Sight = 5;

    /// <summary>How far somebody goes for land that touches no other village.</summary>
    private const int Elbowroom = 16;

    /// <summary>Of the 121 cells that he sees.</summary>
    private const int EnoughValleys = 40;

    /// <summary>Where the player lives if the ground allows it.</summary>
    private static readonly (int X, int Y) Home = (-12, 48);

    private readonly WorldState state;
    private readonly Terrain terrain;
    private readonly TimeZoneInfo? zone;
    private readonly HashSet<int> taken = [];
    private readonly HashSet<string> usedNames = [];

    private Founding(WorldState state, Terrain terrain, TimeZoneInfo? zone) => (this.state, this.terrain, this.zone) = (state, terrain, zone);

    private int Seed => state.Settings.Seed;

    /// <param name="settings">How it is to be.</param>
    /// <param name="now">The moment at which the player comes.</param>
    /// <param name="language">In which its people have written before.</param>
    /// <param name="zone">Where its clocks hang; without one they show universal time.</param>
    public static GameWorld Found(WorldSettings settings, long now, string language = "en", TimeZoneInfo? zone = null)
    {
        if (settings.Size is < 101 or > 801 || settings.Size % 10 != 1)
            throw new ArgumentException($"A world has 101, 111, 121 ... 801 cells along each side, not {settings.Size}.", nameof(settings));

        var terrain = TerrainBuilder.Build(settings.Seed, settings.Size);
        var state = new WorldState { Settings = settings, FoundedAt = BeginningOf(settings, now), Now = now, IsUntouched = true, Language = language };
        var founding = new Founding(state, terrain, zone);
        return settings.IsGrown ? founding.Grow(now) : founding.Begin();
    }

    /// <summary>The first day of a world that is founded at a moment.</summary>
    public static long BeginningOf(WorldSettings settings, long now) => settings.IsGrown ? now - AgeInDays * Duration.Day : now;

    /// <summary>Nobody is ahead of anybody.</summary>
    private GameWorld Begin()
    {
        var player = AddPlayer(state.Settings.PlayerName, state.Settings.Tribe);
        (player.Gold, player.LastAdventure) = (GoldAtFirst, -Adventures.AtFirst);
        var (homeX, homeY) = OpenCountry();
        AddVillage(player, homeX, homeY, Names.Villages[0].First(), strength: 0);
        player.Hero.HomeId = state.Villages[0].Id;
        state.Villages[0].Troops[Units.Hero - 1] = 1;
        foreach (var (neighbour, (x, y), i) in Neighbours())
            AddVillage(neighbour, x, y, Names.FreshVillage(neighbour.Tribe, i, usedNames.Contains), strength: 0);
        foreach (var village in state.Villages)
        {
            // Heroes can set out at once.
            var fire = village.OnSlot(Village.RallySlot)!;
            (fire.Type, fire.Level) = (BuildingTypes.RallyPoint, 1);
            village.Stock = [StockAtFirst, StockAtFirst, StockAtFirst, StockAtFirst];
        }

        foreach (var anybody in state.Players)
            anybody.ProtectedUntil = state.Now + Protection * Duration.Day / state.Settings.Speed;

        var world = new GameWorld(state, terrain, zone);
        world.Adventures.Appear(player);
        var (occasion, unit, length) = state.Settings.Speed == 1 ? ("beginning", "days", Protection) : ("beginning_fast", "hours", Math.Max(1, Protection * Duration.Day / state.Settings.Speed / Hour));
        world.Post.Welcome(occasion, ("village", state.Villages[0].Name), (unit, length.ToString(CultureInfo.InvariantCulture)));
        return world;
    }

    /// <summary>A new player lives where others can live too, not between mountains or on an island, and beside an oasis if there is such a place.</summary>
    private (int X, int Y) OpenCountry()
    {
        // In some worlds there is nothing but sea for a while.
        for (var reach = Search; ; reach += Search)
        {
            var around = Enumerable.Range(-reach, 2 * reach + 1).ToList();
            var (best, valleys) = around.SelectMany(_ => around, (x, y) => terrain[Home.X + x, Home.Y + y])
                .Where(static cell => cell is { Kind: CellKind.Valley, Layout: EvenLand } && !Terrain.IsCore(cell.X, cell.Y))
                .Select(cell => (cell, Valleys: Valleys(cell.X, cell.Y)))
                .DefaultIfEmpty().MaxBy(place => (place.Valleys >= EnoughValleys && HasOasis(place.cell.X, place.cell.Y), place.Valleys));
            if (valleys >= EnoughValleys || (valleys > 0 && reach > terrain.Radius))
                return (best.X, best.Y);
            if (reach > terrain.Radius)
                throw new InvalidOperationException("Nobody can live in this world.");
        }

        bool HasOasis(int x, int y)
        {
            var near = Enumerable.Range(-Oases.Reach, 2 * Oases.Reach + 1).ToList();
            return near.Exists(dx => near.Exists(dy => terrain[x + dx, y + dy] is { Kind: CellKind.Oasis } oasis && Oases.IsInReach((x, y), (oasis.X, oasis.Y))));
        }

        int Valleys(int x, int y) => Enumerable.Range(-Sight, 2 * Sight + 1)
            .Sum(dx => Enumerable.Range(-Sight, 2 * Sight + 1).Count(dy => terrain[x + dx, y + dy].Kind == CellKind.Valley));
    }

    /// <summary>Neighbours sit in a widening spiral around the player.</summary>
    private IEnumerable<(Player Player, (int X, int Y) Place, int Number)> Neighbours()
    {
        var home = state.Villages[0];
        var names = Names.Players.Where(name => name != state.Settings.PlayerName).ToList();
        for (var i = 0; i < names.Count; i++)
        {
            var distance = (state.Settings.IsGrown ? 5 : 1) + 27 * Math.Sqrt((i + 1.0) / names.Count);
            yield return (
                AddPlayer(names[i], Tribes.Playable[(int)(Chance.Hash(Seed, i, 1) % Tribes.Playable.Count)]),
                (home.X + (int)(distance * Math.Cos(i * 2.39996)), home.Y + (int)(distance * Math.Sin(i * 2.39996))), i);
        }
    }

    private Player AddPlayer(string name, int tribe)
    {
        var player = new Player { Id = NextId(), Name = name, Tribe = tribe, CultureAt = state.Now };
        state.Players.Add(player);
        return player;
    }

    private void AddVillage(Player player, int x, int y, string name, double strength)
    {
        var cell = FreeValley(x, y);
        taken.Add(cell.Id);
        usedNames.Add(name);
        var village = Settlement.Build(NextId(), player, cell, name, strength, state.Now);
        village.SortIndex = state.Villages.Count(other => other.PlayerId == player.Id) + 1;
        village.IsCapital = village.SortIndex == 1;
        village.FoundedAt = state.FoundedAt + (village.SortIndex - 1) * 10 * Duration.Day;
        if (village.IsCapital)
            player.CurrentVillageId = village.Id;
        state.Villages.Add(village);
    }

    /// <summary>The free valley next to a place, with free land around it if there is any near.</summary>
    private Cell FreeValley(int x, int y) => FindValley(x, y, Elbowroom, HasRoom) ?? FindValley(x, y, terrain.Radius, static _ => true)
        ?? throw new InvalidOperationException("This world has no free valley left.");

    /// <summary>Looks in growing squares.</summary>
    private Cell? FindValley(int x, int y, int farthest, Predicate<Cell> fits)
    {
        for (var reach = 0; reach <= farthest; reach++)
        {
            for (var dy = -reach; dy <= reach; dy++)
            {
                for (var dx = -reach; dx <= reach; dx += Math.Abs(dy) == reach ? 1 : 2 * reach)
                {
                    var cell = terrain[x + dx, y + dy];
                    if (cell.Kind == CellKind.Valley && !taken.Contains(cell.Id) && !Terrain.IsCore(cell.X, cell.Y) && (state.Settings.IsGrown || cell.Layout == EvenLand) && fits(cell))
                        return cell;
                }
            }
        }
        return null;
    }

    /// <summary>Nobody lives wall to wall with it.</summary>
    private bool HasRoom(Cell cell)
    {
        for (var dy = -1; dy <= 1; dy++)
        {
            for (var dx = -1; dx <= 1; dx++)
            {
                if (taken.Contains(terrain[cell.X + dx, cell.Y + dy].Id))
                    return false;
            }
        }
        return true;
    }

    private int NextId() => ++state.LastId;
}
