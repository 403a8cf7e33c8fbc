using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>Who looks at the world. The same village shows its owner more than it shows others.</summary>
internal sealed record Viewer(GameWorld World, Player Player)
{
    /// <summary>Worked out once for each query, however many names it shows.</summary>
    public Rankings Rankings => field ??= new Rankings(World);
}
