/*
 * Selects the world-wide notifications that are due and that the viewer's player has not read yet.
 * `Of` lists each with its id, its condition and its view, then filters on the first two and hands
 * on the view. The end of the world has two forms: the view for a player's victory extends the one
 * for the natives' with the winner and what is his.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>What the whole world has been told, until the player has read it.</summary>
internal static class NotificationViews
{
    public static IEnumerable<object> Of(Viewer viewer)
    {
        var world = viewer.World;
        // All three views are constructed before the filter runs, even in a young world, so their
        // constructors must not rely on the world having ended.
        List<(int Id, bool HasCome, object View)> all =
        [
            (1, world.Age >= Calendar.Artefacts, new ArtefactsSpawnedNotificationView(1, world.State.FoundedAt + (long)Calendar.Artefacts * Duration.Day)),
            (2, world.Age >= Calendar.Plans, new ConstructionPlansNotificationView(2, world.State.FoundedAt + (long)Calendar.Plans * Duration.Day)),
            (3, world.HasEnded, world.State.Victory is { } victory ? new WorldEndPlayerWonNotificationView(viewer, victory) : new WorldEndNativesWonNotificationView(viewer)),
        ];
        return all.Where(entry => entry.HasCome && !viewer.Player.ReadNotifications.Contains(entry.Id)).Select(static entry => entry.View);
    }
}

internal sealed record ArtefactsSpawnedNotificationView(int id, long spawnTime);

internal sealed record ConstructionPlansNotificationView(int id, long spawnTime);

internal class WorldEndNativesWonNotificationView(Viewer viewer)
{
    private const int Best = 3;

    protected Viewer Viewer { get; } = viewer;

    /// <summary>
    /// Must equal the id of the third entry in `NotificationViews.Of`, since that one is compared
    /// with `ReadNotifications`.
    /// </summary>
    public int id => 3;
    public IEnumerable<PlayerView> topPlayers => Viewer.Rankings.Players.Take(Best).Select(player => new PlayerView(Viewer, player));
    /// <summary>
    /// Needs at least one ranked attacker, and the next line one defender, whereas `Take` above
    /// makes do with fewer than three players.
    /// </summary>
    public PlayerView topAttacker => new(Viewer, Viewer.Rankings.Attackers[0]);
    public PlayerView topDefender => new(Viewer, Viewer.Rankings.Defenders[0]);
    public long worldEndTime => Viewer.World.EndsAt;
}

internal sealed class WorldEndPlayerWonNotificationView(Viewer viewer, Victory victory) : WorldEndNativesWonNotificationView(viewer)
{
    /// <summary>
    /// Looked up once, on construction; the player named in the victory must still exist.
    /// </summary>
    private readonly Player winner = viewer.World.FindPlayer(victory.PlayerId)!;

    public TribeView tribe => new(Catalogue.Tribe(winner.Tribe), Viewer.World.Speed);
    public VillageView village => new(Viewer, Viewer.World.FindVillage(victory.VillageId)!);
    public PlayerView player => new(Viewer, winner);

    /// <summary>Clients expect one; that of somebody who stands alone has no name.</summary>
    public AllianceView alliance => new(Viewer, Viewer.World.AllianceOf(winner) ?? new Alliance());
}
