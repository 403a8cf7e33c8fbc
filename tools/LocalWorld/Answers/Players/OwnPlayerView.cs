/*
 * Answers what a player may learn about his own account, as a tree of small views over the
 * viewer's world and player. Most members are worked out anew on each read, so they follow the
 * state of the world; reading `currentVillageId` even changes it. Both report lists split the same
 * archive by status and share `ReportPage` for order and paging. The classes further down cover
 * money, preferences, paid features and culture points.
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

    /// <summary>Whoever asks knows where he is, and can give orders there.</summary>
    public int currentVillageId
    {
        // Not a plain read: it clears `LostVillage` first. Code that needs to know of a lost
        // village has to look before this is asked for.
        get
        {
            player.LostVillage = null;
            return player.CurrentVillageId;
        }
    }

    /// <summary>
    /// Without an alliance the chain gives null, which the comparison with true turns into false.
    /// </summary>
    public bool hasRightToSentInvitation => world.AllianceOf(player)?.MemberOf(player).Rights.HasFlag(AllianceRights.Invite) == true;
    public OwnAllianceView? alliance => world.AllianceOf(player) is { } own ? new OwnAllianceView(viewer, own) : null;
    public WalletView wallet => new(player);
    public PlayerGoldFeaturesView goldFeatures => new(player, world);
    public CulturalPointsOverviewView culturalPointsOverview => new(viewer);
    /// <summary>
    /// This and the next member subtract the same counter, so one accusation lowers both.
    /// </summary>
    public int accusingOthersLeft => Commands.Accusations.Most - player.Accusations;
    public int reportingOthersLeft => Commands.Accusations.Most - player.Accusations;
    public object? messagesBan => null;
    /// <summary>
    /// Null as soon as the end is reached: the comparison is strict, so an end equal to `Now` no
    /// longer counts as protection.
    /// </summary>
    public long? noobProtection => player.ProtectedUntil > world.Now ? player.ProtectedUntil : null;
    public int population => world.PeopleOf(player);
    public object? accessRights => null;
    public VillageOverviewView villageOverview => new(viewer);
    public PreferencesView preferences => new(world);
    public OwnHeroView hero => new(viewer);
    public ProfileView profile => new(viewer, player);
    public object? banInfo => null;
    /// <summary>
    /// A null village asks for the tasks of the account; `notCollectedTasks` must pass the same to
    /// count over the same scope.
    /// </summary>
    public IEnumerable<TaskView> tasks => TaskView.All(viewer, village: null);
    public int notCollectedTasks => world.Tasks.Waiting(player, village: null);
    public DailyQuestsView dailyQuests => new(world, player);
    public bool dailyQuestsHasReward => world.Quests.HasPrize(player);
    public IEnumerable<ArtefactView> storedArtefacts => world.Relics.Of(player).Select(artefact => new ArtefactView(viewer, artefact));
    public AuctionsView auctions => new(viewer);
    public MessagesView messages => new(viewer);
    public IEnumerable<MessageTemplateView> messageTemplates => player.Templates.Select(template => new MessageTemplateView(viewer, template));
    /// <summary>
    /// No filter, a null array and an empty array all let every list through. With [7], just the
    /// lists of village 7 remain.
    /// </summary>
    public IEnumerable<FarmListView> farmLists(FarmListsFilter? filter) => player.RaidLists
        .Where(list => filter?.ownerVillage is not { Length: > 0 } villages || villages.Contains(list.VillageId)).Select(list => new FarmListView(viewer, list));

    /// <summary>
    /// Those who may play for this player, each shown by the sitter's id.
    /// </summary>
    public IEnumerable<SitterView> sitters => player.Profile.Sitters.Select(sitting => new SitterView(viewer, sitting, sitting.PlayerId));
    /// <summary>
    /// The other direction: searches the sitters of all players for this one, and shows the owner
    /// of the account, not the sitter. That is why `SitterView` takes the player id separately.
    /// </summary>
    public IEnumerable<SitterView> sittings => world.State.Players.SelectMany(other =>
        other.Profile.Sitters.Where(sitting => sitting.PlayerId == player.Id).Select(sitting => new SitterView(viewer, sitting, other.Id)));

    public int unreadReportsCount => world.Archive.Of(player).Count(report => report.Status == ReportStatus.Unread);
    /// <summary>
    /// Archived reports are left out here and are found through `archivedReports`; the filter
    /// applies to this list alone.
    /// </summary>
    public object reports(string? sortOrder, int first, string? after, ReportsFilter? filter) => ReportPage(
        world.Archive.Of(player).Where(report => report.Status != ReportStatus.Archived && filter.Fits(report)), sortOrder, first, after);

    public object archivedReports(string? sortOrder, int first, string? after) =>
        ReportPage(world.Archive.Of(player).Where(report => report.Status == ReportStatus.Archived), sortOrder, first, after);

    public IEnumerable<OwnVillageView> villages => world.VillagesOf(player).Select(village => new OwnVillageView(viewer, village));

    /// <summary>
    /// Just the exact text "ASC" turns the order round; null or anything else keeps that of the
    /// archive. Turning comes before paging, so `after`, a report id, is applied to the order the
    /// client sees.
    /// </summary>
    private object ReportPage(IEnumerable<Report> reports, string? sortOrder, int first, string? after) => Page.After(
        sortOrder == "ASC" ? reports.Reverse() : reports, first, after, report => report.Id, report => ReportInterfaceView.Of(viewer, report));
}

internal sealed record FarmListsFilter(int[]? ownerVillage);

internal sealed class WalletView(Player player)
{
    public int goldAmount => player.Gold;
    public int silverAmount => player.Silver;
}

internal sealed class PreferencesView(GameWorld world)
{
    public TimezonePreferencesView timezonePreferences => new(world.UtcOffset);
}

internal sealed class TimezonePreferencesView(string offset)
{
    public bool showLocalTime => true;
    public string timezone => offset;
    public string dateFormat => "EU";
}

internal sealed class PlayerGoldFeaturesView(Player player, GameWorld world)
{
    /// <summary>
    /// The index 0 to 3 stands for lumber, clay, iron and crop, and must be the same for the end
    /// time and for the prolonging.
    /// </summary>
    public SubscriptionFeatureView lumberProductionBonus => new(player.BonusUntil[0], world, Subscriptions.IsProlonged(player, 0));
    public SubscriptionFeatureView clayProductionBonus => new(player.BonusUntil[1], world, Subscriptions.IsProlonged(player, 1));
    public SubscriptionFeatureView ironProductionBonus => new(player.BonusUntil[2], world, Subscriptions.IsProlonged(player, 2));
    public SubscriptionFeatureView cropProductionBonus => new(player.BonusUntil[3], world, Subscriptions.IsProlonged(player, 3));
    public SubscriptionFeatureView velmoraPlus => new(player.PlusUntil, world, player.Prolongs.Contains(Subscriptions.Plus));
    public bool troopEvasion => player.Evades;
    public bool goldClub => player.GoldClub;
}

internal sealed class SubscriptionFeatureView(long until, GameWorld world, bool isProlonged)
{
    public bool isAutoProlonged => isProlonged;
    /// <summary>
    /// A bonus that ends exactly now is no longer active.
    /// </summary>
    public bool isActive => until > world.Now;

    /// <summary>0 if never: clients ask anew when it comes, and time stands still in a world that has ended.</summary>
    public long expiresAt => world.HasEnded ? 0 : until;
}

internal sealed class CulturalPointsOverviewView(Viewer viewer)
{
    /// <summary>
    /// These three are taken once on construction, so the figures below agree with each other
    /// within one answer. The cast drops any fraction of the culture, so 1234.9 would count as
    /// 1234.
    /// </summary>
    private readonly int villages = viewer.World.VillagesOf(viewer.Player).Count();
    private readonly int produced = (int)viewer.World.CultureOf(viewer.Player);
    private readonly int allowed = viewer.World.VillagesAllowed(viewer.Player);

    public int villagesCount => villages;
    public int maxControllableVillages => allowed;
    public int cpProduced => produced;
    /// <summary>
    /// Culture needed for one village more than is allowed now: with 3 allowed, it asks for the
    /// threshold of the 4th.
    /// </summary>
    public int nextVillageAvailableAt => viewer.World.CultureFor(allowed + 1);
    /// <summary>
    /// What is still missing, not the whole threshold: with a threshold of 8000 and 7400 produced,
    /// it is 600.
    /// </summary>
    public int cpNeeded => nextVillageAvailableAt - produced;
    public int cpForMaxControllableVillages => viewer.World.CultureFor(allowed);
    public CpProductionBonusView cpProductionBonus => new(viewer);
}

/// <summary>What the gifts of his allies add to a player's culture.</summary>
internal sealed class CpProductionBonusView(Viewer viewer)
{
    /// <summary>
    /// Worked out from the alliance's donations for this kind of bonus, with the enum value as
    /// index; 0 for a player without an alliance.
    /// </summary>
    public int level => viewer.World.AllianceOf(viewer.Player) is { } alliance ? BonusSteps.Reached(alliance.Donated[(int)BonusKind.CPProduction]) : 0;
    public int percentage => viewer.World.BonusOf(viewer.Player, BonusKind.CPProduction);
    public int value => viewer.World.HasEnded ? 0 : viewer.World.CultureOfAlliesADay(viewer.Player);
}
