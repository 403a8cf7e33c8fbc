/*
 * Supplies the pieces that reports are put together from: the sides of a battle, troops, losses,
 * booty and the talk of a region. They combine what was recorded at the time with lookups in the
 * world of today, so a recorded name can outlast its player, and links to things that are gone
 * become null. `MapReportsView` collects regional happenings and the viewer's own reports for one
 * cell.
 */
using System.Globalization;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>One side of a battle: a village or an oasis, and whose it was.</summary>
internal sealed class ReportParticipantView(Viewer viewer, ReportedSide side)
{
    private readonly Place place = viewer.World.PlaceAt(side.CellId);

    /// <summary>As it was then, whoever has it now.</summary>
    public FreeOasisView? freeOasis => place.Oasis is { } oasis && side.PlayerId is null ? new FreeOasisView(viewer, oasis) : null;
    /// <summary>
    /// The recorded player id decides between this and `freeOasis`, so an oasis has exactly one of
    /// the two, whoever has conquered it since.
    /// </summary>
    public OccupiedOasisView? occupiedOasis => place.Oasis is { } oasis && side.PlayerId is { } lord ? new OccupiedOasisView(viewer, oasis, lord) : null;
    /// <summary>
    /// Unlike the oasis, the village is the one that stands on the cell now, and null if there is
    /// none.
    /// </summary>
    public VillageView? village => place.Village is { } village ? new VillageView(viewer, village) : null;
    /// <summary>
    /// A recorded tribe of 0 is shown as Nature.
    /// </summary>
    public TribeView playerTribe => new(Catalogue.Tribe(side.Troop.Tribe == 0 ? Tribes.Nature : side.Troop.Tribe), viewer.World.Speed);
    public string playerName => Wire.Encode(side.PlayerName);
    public RemovablePlayerView? playerData => side.PlayerId is { } id ? new RemovablePlayerView(viewer, id, side.PlayerName) : null;
}

/// <summary>Somebody whom something older tells of.</summary>
internal sealed class RemovablePlayerView(Viewer viewer, int playerId, string? nameThen = null)
{
    /// <summary>
    /// Null if the player is no longer found; then id and recorded name remain, while alliance and
    /// player become null.
    /// </summary>
    private readonly Player? now = viewer.World.FindPlayer(playerId);

    public int id => playerId;
    /// <summary>
    /// The name recorded at the time goes first, then the present one, then an empty text.
    /// </summary>
    public string name => Wire.Encode(nameThen ?? now?.Name ?? "");
    public string? allianceId => now?.AllianceId?.ToString(CultureInfo.InvariantCulture);
    public string? allianceTag => now is not null && viewer.World.AllianceOf(now) is { } alliance ? Wire.Encode(alliance.Tag) : null;
    public PlayerView? player => now is null ? null : new PlayerView(viewer, now);
}

internal sealed class ReportInformationItemView(string text)
{
    public string message => Wire.Encode(Sentences.Translate(text));
}

internal sealed class TroopInBattleView(ReportedTroop troop)
{
    public int tribeId => troop.Tribe;
    public UnitsAmountView? units => Of(troop.Units);
    public UnitsAmountView? casualties => Of(troop.Dead);
    public UnitsAmountView? trapped => Of(troop.Trapped);
    public UnitsAmountView? wounded => Of(troop.Wounded);

    /// <summary>
    /// Keeps null as null, so that numbers that weren't recorded don't look like a troop of zeros.
    /// </summary>
    private static UnitsAmountView? Of(int[]? amounts) => amounts is null ? null : new UnitsAmountView(amounts);
}

internal sealed class ReportBattleStatisticsView(ReportedBattle battle)
{
    public ReportBattleStatisticsEntryView attacker => new(battle.Attacker);
    /// <summary>
    /// Left out if the report holds no units for the defender, instead of showing figures for an
    /// unknown troop.
    /// </summary>
    public ReportBattleStatisticsEntryView? defender => battle.Defender.Troop.Units is null ? null : new(battle.Defender);
}

internal sealed class ReportBattleStatisticsEntryView(ReportedSide side)
{
    public int strength => side.Strength;
    public int supplyBefore => side.Supply;
    public int supplyLost => side.SupplyLost;
    public int resourcesLost => side.ResourcesLost;
}

internal sealed class BootyView(ReportedBattle battle)
{
    public IEnumerable<ResourceAmountView> normalResources => ResourceAmountView.All(battle.Loot.Amounts);
    public ResourcesAmountView resources => new(battle.Loot);
    public int carryMax => battle.CarryMax;
}

/// <summary>Something that people in the region talk about.</summary>
internal sealed class SurroundingReportView(Viewer viewer, Happening happening)
{
    private readonly GameWorld world = viewer.World;

    public int id => happening.Id;
    public long time => happening.Time;
    public int type => (int)happening.Kind;
    public int cellId => happening.CellId;
    public PlayerView? activePlayer => Find(happening.ActiveId);
    public string? activePlayerName => activePlayer?.name;
    public PlayerView? passivePlayer => Find(happening.PassiveId);
    public string? passivePlayerName => passivePlayer?.name;
    /// <summary>
    /// Takes the recorded old name, else the village's present name, else the alliance's.
    /// </summary>
    public string? name1 => happening.OldName ?? village?.name ?? alliance1?.name;
    public string? name2 => happening.NewName;
    /// <summary>
    /// A missing id is looked up as 0, as in `Find` below, so this relies on no village or player
    /// having the id 0.
    /// </summary>
    public VillageView? village => world.FindVillage(happening.VillageId ?? 0) is { } found ? new VillageView(viewer, found) : null;
    public AllianceView? alliance1 => world.State.Alliances.Find(alliance => alliance.Id == happening.AllianceId) is { } found ? new AllianceView(viewer, found) : null;

    private PlayerView? Find(int? id) => world.FindPlayer(id ?? 0) is { } player ? new PlayerView(viewer, player) : null;
}

internal sealed class MapReportsView(Viewer viewer, int cellId, int count)
{
    private const int Usual = 5;
    /// <summary>
    /// Zero or a negative count means 5; a count of 12 stays 12. The limit holds for each of the
    /// two lists by itself.
    /// </summary>
    private readonly int most = count > 0 ? count : Usual;

    public IEnumerable<SurroundingReportView> surroundingReports => viewer.World.Gossip.Around(viewer.World.Terrain.ById(cellId))
        .Take(most).Select(happening => new SurroundingReportView(viewer, happening));

    /// <summary>
    /// A report belongs to the cell if it names it itself or if either side of its battle came from
    /// there. Without a battle the last two comparisons are with null, and so false.
    /// </summary>
    public IEnumerable<ReportInterfaceView> mapCellReports => viewer.World.Archive.Of(viewer.Player)
        .Where(report => report.CellId == cellId || report.Battle?.Attacker.CellId == cellId || report.Battle?.Defender.CellId == cellId)
        .Take(most).Select(report => ReportInterfaceView.Of(viewer, report));
}
