/*
 * Gives a free oasis its map id, worked out from its coordinates after server data arrives, and
 * its animals as troop amounts of the Nature tribe.
 */
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.Generated.GraphQL;

public partial class FreeOasis
{
    [ObservableValue] public int mapId { get; private set => Set(ref field, value); }

    protected override OasisStatus Status => OasisStatus.FreeOasis;

    /// <summary>The animals that live here.</summary>
    public TroopAmounts GetFreeOasisTroopInfos() => new(troops, (int)OwnPlayer.TribeId.Nature, filterZero: true, includeHero: true, allowUnknown: false);

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        // The id is 0 while the map's size is unknown or unusable.
        mapId = MapIdUtility.CoordinatesToId((x, y), BootstrapData.GetNoFetch().mapConfiguration);
    }
}
