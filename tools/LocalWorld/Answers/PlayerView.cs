/*
 * Shows a player as others may see him, with profile and rank. The viewer goes along into the
 * nested views, because the profile depends on who is looking. Numbers such as villages and
 * population are counted from the world at each access.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>A player as everybody sees him.</summary>
internal sealed class PlayerView(Viewer viewer, Player player)
{
    public int id => player.Id;
    public int tribeId => player.Tribe;
    public string name => Wire.Encode(player.Name);
    public AllianceView? alliance => viewer.World.AllianceOf(player) is { } found ? new AllianceView(viewer, found) : null;
    public ProfileView profile => new(viewer, player);
    public HeroView hero => new(player);
    public PlayerRanksView ranks => new(viewer, player);
    public int villagesCount => viewer.World.VillagesOf(player).Count();
    public long? noobProtection => player.ProtectedUntil > viewer.World.Now ? player.ProtectedUntil : null;
    public IEnumerable<VillageView> villages => viewer.World.VillagesOf(player).Select(village => new VillageView(viewer, village));
}

internal sealed class ProfileView(Viewer viewer, Player player)
{
    /// <summary>
    /// Decides the three flags below: one's own profile can be edited, while only others can be
    /// dealt with.
    /// </summary>
    private readonly bool isOwn = player == viewer.Player;

    public bool ownProfile => isOwn;
    public bool allowEdit => isOwn;
    public bool interactionPossible => !isOwn;
    public string language => "en";
    /// <summary>
    /// Without an alliance this is false, so two players who both have none don't pass as allies.
    /// </summary>
    public bool isAllianceMember => player.AllianceId is { } alliance && alliance == viewer.Player.AllianceId;
    public int daysPlaying => viewer.World.Age;
}

internal sealed class PlayerRanksView(Viewer viewer, Player player)
{
    /// <summary>
    /// Counts those with strictly more people, so equals share a rank: 500, 300, 300 and 100 give
    /// the ranks 1, 2, 2 and 4.
    /// </summary>
    public int populationRank => 1 + viewer.World.State.Players.Count(other => viewer.World.PeopleOf(other) > population);
    public int population => viewer.World.PeopleOf(player);
}
