/*
 * Groups the marches that concern a player by target cell, so that the map can mark who is on the
 * way there.
 */
namespace Velmora.LocalWorld.Answers;

/// <summary>What only one player sees on a cell: who is on the way there.</summary>
internal sealed record MapPlayerDataView(int cellId, IEnumerable<string> movementTypes)
{
    public static IEnumerable<MapPlayerDataView> In(Viewer viewer, IReadOnlySet<int> cells)
    {
        var world = viewer.World;
        var own = world.VillagesOf(viewer.Player).ToList();
        // A march between two of the player's own villages turns up in both halves, hence
        // Distinct. Scouting is dropped from the incoming half alone: the player's own scouts
        // still show through the first half, while those of others stay unseen.
        return own.SelectMany(village => village.Marches)
            .Concat(own.SelectMany(world.Marches.To).Select(entry => entry.March).Where(march => march.Kind != MarchKind.Scouting)).Distinct()
            .Where(march => cells.Contains(march.ToCell) && NameOf(march.Kind) is not null)
            .GroupBy(march => march.ToCell, march => NameOf(march.Kind)!).Select(cell => new MapPlayerDataView(cell.Key, cell.Distinct()));
    }

    private static string? NameOf(MarchKind kind) => kind switch
    {
        MarchKind.Attack => "attack",
        MarchKind.Raid => "raid",
        MarchKind.Scouting or MarchKind.Adventure => "spy",
        MarchKind.Reinforcement or MarchKind.Forwarding => "reinforcement",
        MarchKind.Return => "return",
        _ => null,
    };
}
