/*
 * Keeps a shared list of happenings, newest first, in which three groups are trimmed apart from
 * each other, and picks out what happened near a village or cell.
 */
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Reports;

/// <summary>What is told about a region, newest first.</summary>
public sealed class Gossip(GameWorld world)
{
    /// <summary>Of the player's attacks, of those of others, and of all else.</summary>
    private const int Most = 200;

    private const int Reach = 12;

    public void Tell(HappeningKind kind, int cellId, Player active, Action<Happening>? more = null)
    {
        var happening = new Happening { Id = world.NextId(), Time = world.Now, Kind = kind, CellId = cellId, ActiveId = active.Id };
        // The callback adds the details of its kind before the entry is listed and its group is
        // worked out.
        more?.Invoke(happening);
        world.State.Happenings.Insert(0, happening);
        world.State.Happenings.KeepNewest(Most, other => GroupOf(other) == GroupOf(happening));
    }

    /// <summary>
    /// An attack by the player gives (true, true), one by anybody else (true, false), and all other
    /// kinds share (false, false).
    /// </summary>
    private (bool IsAttack, bool IsPlayers) GroupOf(Happening happening) =>
        happening.Kind == HappeningKind.Attacked ? (true, happening.ActiveId == world.Human.Id) : default;

    public IEnumerable<Happening> Around(Village village) => Around(world.Terrain[village.X, village.Y]);

    public IEnumerable<Happening> Around(Cell place) =>
        world.State.Happenings.Where(happening => world.Distance(place, world.Terrain.ById(happening.CellId)) <= Reach);
}
