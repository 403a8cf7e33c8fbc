namespace Velmora.LocalWorld.Simulation;

/// <summary>Work that begins when what was ordered before it is done.</summary>
internal interface IQueued
{
    long StartsAt { get; set; }
    long EndsAt { get; set; }
}

internal static class Queued
{
    /// <summary>What waits behind work that is gone moves forward.</summary>
    public static void CloseGaps(IEnumerable<IQueued> queue, long now)
    {
        var free = now;
        foreach (var work in queue.OrderBy(static work => work.StartsAt))
        {
            var earlier = Math.Max(0, work.StartsAt - free);
            work.StartsAt -= earlier;
            work.EndsAt -= earlier;
            free = work.EndsAt;
        }
    }
}
