using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>What the whole world has been told, until the player has read it.</summary>
internal static class NotificationViews
{
    private const int Day = 86_400;

    public static IEnumerable<object> Of(Viewer viewer)
    {
        var world = viewer.World;
        List<(int Id, bool HasCome, object View)> all =
        [
            (1, world.Age >= Calendar.Artefacts, new ArtefactsSpawnedNotificationView(1, world.State.FoundedAt + (long)Calendar.Artefacts * Day)),
            (2, world.Age >= Calendar.Plans, new ConstructionPlansNotificationView(2, world.State.FoundedAt + (long)Calendar.Plans * Day)),
            (3, world.HasEnded, new WorldEndNativesWonNotificationView(viewer)),
        ];
        return all.Where(entry => entry.HasCome && !viewer.Player.ReadNotifications.Contains(entry.Id)).Select(static entry => entry.View);
    }
}

internal sealed record ArtefactsSpawnedNotificationView(int id, long spawnTime);

internal sealed record ConstructionPlansNotificationView(int id, long spawnTime);

internal sealed class WorldEndNativesWonNotificationView(Viewer viewer)
{
    private const int Best = 3;

    public int id => 3;
    public IEnumerable<PlayerView> topPlayers => viewer.Rankings.Players.Take(Best).Select(player => new PlayerView(viewer, player));
    public PlayerView topAttacker => new(viewer, viewer.Rankings.Attackers[0]);
    public PlayerView topDefender => new(viewer, viewer.Rankings.Defenders[0]);
    public long worldEndTime => viewer.World.EndsAt;
}
