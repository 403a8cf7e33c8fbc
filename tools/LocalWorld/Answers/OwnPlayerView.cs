/*
 * Shows the viewer's own account: purse, bonuses, culture points, reports and villages.
 * OwnPlayerView takes world and player from the viewer and builds the smaller views anew at each
 * access. Time limits are compared with the world's clock, not with that of the machine. Both
 * report lists go through ReportPage, which settles their direction and cuts the page.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

internal sealed class OwnPlayerView(Viewer viewer)
{
    private readonly GameWorld world = viewer.World;
    private readonly Player player = viewer.Player;

    public int id => player.Id;
    public int tribeId => player.Tribe;
    public string name => Wire.Encode(player.Name);
    public int currentVillageId => player.CurrentVillageId;
    public OwnAllianceView? alliance => world.AllianceOf(player) is { } own ? new OwnAllianceView(viewer, own) : null;
    public WalletView wallet => new(player);
    public PlayerGoldFeaturesView goldFeatures => new(player, world.Now);
    public CulturalPointsOverviewView culturalPointsOverview => new(viewer);
    /// <summary>
    /// A fixed number that no accusation lowers; the same holds for the reports on others below.
    /// </summary>
    public int accusingOthersLeft => 10;
    public int reportingOthersLeft => 10;
    public object? messagesBan => null;
    /// <summary>
    /// Gives the end only while it lies ahead; at the very moment it ends the answer is already
    /// null.
    /// </summary>
    public long? noobProtection => player.ProtectedUntil > world.Now ? player.ProtectedUntil : null;
    public int population => world.PeopleOf(player);
    public object? accessRights => null;
    public VillageOverviewView villageOverview => new(viewer);
    public PreferencesView preferences => new();
    public OwnHeroView hero => new(viewer);
    public ProfileView profile => new(viewer, player);
    public object? banInfo => null;
    public int unreadReportsCount => world.Archive.Of(player).Count(report => report.Status == ReportStatus.Unread);
    /// <summary>
    /// Archived reports are kept out here and have their own list, so a report is in one of the two
    /// and never in both.
    /// </summary>
    public object reports(string? sortOrder, int first, string? after, ReportsFilter? filter) => ReportPage(
        world.Archive.Of(player).Where(report => report.Status != ReportStatus.Archived && filter.Fits(report)), sortOrder, first, after);

    public object archivedReports(string? sortOrder, int first, string? after) =>
        ReportPage(world.Archive.Of(player).Where(report => report.Status == ReportStatus.Archived), sortOrder, first, after);

    public IEnumerable<OwnVillageView> villages => world.VillagesOf(player).Select(village => new OwnVillageView(viewer, village));

    /// <summary>
    /// Only the exact word "ASC" turns the archive's order round; anything else, null included,
    /// keeps it. The turn must come before the paging, since cursors hold places in the finished
    /// order.
    /// </summary>
    private object ReportPage(IEnumerable<Report> reports, string? sortOrder, int first, string? after) => Page.After(
        sortOrder == "ASC" ? reports.Reverse() : reports, first, after, report => report.Id, report => ReportInterfaceView.Of(viewer, report));
}

internal sealed class WalletView(Player player)
{
    public int goldAmount => player.Gold;
    public int silverAmount => player.Silver;
}

internal sealed class PreferencesView
{
    public TimezonePreferencesView timezonePreferences => new();
}

internal sealed class TimezonePreferencesView
{
    public bool showLocalTime => true;
    public string timezone => "+00:00";
    public string dateFormat => "EU";
}

internal sealed class PlayerGoldFeaturesView(Player player, long now)
{
    /// <summary>
    /// The places in BonusUntil stand for lumber, clay, iron and crop, from 0 to 3. The notices
    /// about ending bonuses rely on the same order.
    /// </summary>
    public SubscriptionFeatureView lumberProductionBonus => new(player.BonusUntil[0], now);
    public SubscriptionFeatureView clayProductionBonus => new(player.BonusUntil[1], now);
    public SubscriptionFeatureView ironProductionBonus => new(player.BonusUntil[2], now);
    public SubscriptionFeatureView cropProductionBonus => new(player.BonusUntil[3], now);
    public SubscriptionFeatureView velmoraPlus => new(player.PlusUntil, now);
    public bool goldClub => player.GoldClub;
}

internal sealed class SubscriptionFeatureView(long until, long now)
{
    /// <summary>
    /// No longer active at the very moment of the end, though the end is still given.
    /// </summary>
    public bool isActive => until > now;
    public long expiresAt => until;
}

internal sealed class CulturalPointsOverviewView(Viewer viewer)
{
    private readonly int villages = viewer.World.VillagesOf(viewer.Player).Count();
    /// <summary>
    /// Cuts off the fraction, so 1400.9 points show as 1400. The number of allowed villages below
    /// is worked out from the uncut value.
    /// </summary>
    private readonly int produced = (int)viewer.World.CultureOf(viewer.Player);
    private readonly int allowed = Culture.VillagesFor(viewer.World.CultureOf(viewer.Player));

    public int villagesCount => villages;
    public int maxControllableVillages => allowed;
    public int cpProduced => produced;
    /// <summary>
    /// A number of points, not a time: what one village more than now allowed asks for.
    /// </summary>
    public int nextVillageAvailableAt => Culture.NeededFor(allowed + 1);
    /// <summary>
    /// Points still missing for the next village. If it asks for 2000 and 1400 are produced, 600
    /// are needed.
    /// </summary>
    public int cpNeeded => nextVillageAvailableAt - produced;
    /// <summary>
    /// The threshold already reached, so that progress can be shown between it and the next one.
    /// </summary>
    public int cpForMaxControllableVillages => Culture.NeededFor(allowed);
}
