/*
 * Marks an oasis as occupied and gives finishedAt, or 0 without one, as its update time.
 */
using DODezade.Interfaces;

namespace DODezade.Generated.GraphQL;

public partial class OccupiedOasis : ITimedUpdater
{
    protected override OasisStatus Status => OasisStatus.OccupiedOasis;

    public int GetRequiredUpdateTime() => finishedAt ?? 0;
}
