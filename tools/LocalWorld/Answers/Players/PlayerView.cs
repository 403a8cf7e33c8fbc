/*
 * Shows any player to whoever asks, with his places in the rankings. `PlayerView` wraps alliance,
 * villages, hero and profile in views of their own when they are read, so a reader pays just for
 * the branches it follows. The viewer is passed on because some of them depend on who asks.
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

internal sealed class PlayerRanksView(Viewer viewer, Player player)
{
    /// <summary>
    /// Place and population both come from the rankings, so they fit each other;
    /// `OwnPlayerView.population` asks the world itself.
    /// </summary>
    public int populationRank => viewer.Rankings.PlaceOf(player);
    public int population => viewer.Rankings.PeopleOf(player);
    public int attackerRank => Rankings.PlaceIn(viewer.Rankings.Attackers, player);
    public int attackerPoints => player.Deeds.Attack;
    public int defenderRank => Rankings.PlaceIn(viewer.Rankings.Defenders, player);
    public int defenderPoints => player.Deeds.Defence;
}
