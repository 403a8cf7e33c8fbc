using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Reports;

/// <summary>What is told about a region, newest first.</summary>
public sealed class Gossip(GameWorld world)
{
    private const int Most = 400;
    private const int Reach = 12;

    public void Tell(HappeningKind kind, int cellId, Player active, Action<Happening>? more = null)
    {
        var happening = new Happening { Id = world.NextId(), Time = world.Now, Kind = kind, CellId = cellId, ActiveId = active.Id };
        more?.Invoke(happening);
        world.State.Happenings.Insert(0, happening);
        if (world.State.Happenings.Count <= Most)
            return;

        // There are many attacks, and few remember an old one.
        var attack = world.State.Happenings.FindLastIndex(static old => old.Kind == HappeningKind.Attacked);
        world.State.Happenings.RemoveAt(attack >= 0 ? attack : Most);
    }

    public IEnumerable<Happening> Around(Village village) => Around(world.Terrain[village.X, village.Y]);

    public IEnumerable<Happening> Around(Cell place) =>
        world.State.Happenings.Where(happening => world.Distance(place, world.Terrain.ById(happening.CellId)) <= Reach);
}
