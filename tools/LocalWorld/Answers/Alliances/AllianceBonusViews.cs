/*
 * Answers what an alliance's members have donated for its bonuses and how far that has brought
 * each bonus. The overview opens one view per BonusKind, and that kind is handed down to the
 * progress, its levels and the donation statistics, where it also serves as the index into the
 * donated amounts. Everything is computed on reading from the viewer's world, so nothing here has
 * to be refreshed after a gift.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>What members have given, and what all have of it.</summary>
internal sealed class OwnAllianceBonusesView(Viewer viewer, Alliance alliance)
{
    public DailyContributionLimitView dailyContributionLimit => new(viewer, alliance);
    public OwnAllianceBonusesOverviewView overview => new(viewer, alliance);
}

internal sealed class DailyContributionLimitView(Viewer viewer, Alliance alliance)
{
    /// <summary>
    /// What was given is counted for the viewing player, while the limit comes from the alliance.
    /// </summary>
    public int donated => viewer.World.Gifts.GivenToday(viewer.Player);
    public int max => Gifts.Limit(alliance);
    public long resetTime => viewer.World.Gifts.ResetsAt;
}

internal sealed class OwnAllianceBonusesOverviewView(Viewer viewer, Alliance alliance)
{
    public OwnAllianceBonusView recruitment => new(viewer, alliance, BonusKind.TroopProductionSpeed);
    public OwnAllianceBonusView philosophy => new(viewer, alliance, BonusKind.CPProduction);
    public OwnAllianceBonusView metallurgy => new(viewer, alliance, BonusKind.SmithyPower);
    public OwnAllianceBonusView commerce => new(viewer, alliance, BonusKind.MerchantCapacity);
}

internal sealed class OwnAllianceBonusView(Viewer viewer, Alliance alliance, BonusKind kind)
{
    /// <summary>
    /// The number of the kind is the index, so Donated needs an entry for each BonusKind used
    /// above.
    /// </summary>
    public OwnAllianceBonusProgressView progress => new(alliance.Donated[(int)kind], kind);
    public DonationStatisticsView donationStatistics => new(viewer, alliance, kind);

    /// <summary>New members have it at once.</summary>
    public int newMemberCurrentCooldown => 0;
}

internal sealed class OwnAllianceBonusProgressView(long given, BonusKind kind)
{
    /// <summary>
    /// The sum is a long but the answer an int, so 3,000,000,000 is shown as 2,147,483,647.
    /// currentLevel uses the full sum.
    /// </summary>
    public int donated => (int)Math.Min(int.MaxValue, given);
    public int currentLevel => BonusSteps.Reached(given);
    /// <summary>
    /// Step 0 is part of the list, hence the one more: a highest step of 5 would give six entries.
    /// </summary>
    public IEnumerable<OwnAllianceBonusProgressLevelView> levels =>
        Enumerable.Range(0, BonusSteps.Highest + 1).Select(step => new OwnAllianceBonusProgressLevelView(kind, step));
}

internal sealed class OwnAllianceBonusProgressLevelView(BonusKind kind, int step)
{
    public int level => step;
    public int effectValue => BonusSteps.Effect(kind, step);
    public int neededResourcesAmount => BonusSteps.NeededFor(step);
}

internal sealed class DonationStatisticsView(Viewer viewer, Alliance alliance, BonusKind kind)
{
    private const int Best = 10;

    public IEnumerable<DonationStatisticsEntryView> week => Rank(member => member.GivenThisWeek[(int)kind]).Take(Best);
    public IEnumerable<DonationStatisticsEntryView> allTime => Rank(member => member.Given[(int)kind]).Take(Best);
    /// <summary>
    /// Searches the whole ranking and not just the best ten, so the place may be 11 or more. It is
    /// null if the player isn't among the members.
    /// </summary>
    public DonationStatisticsEntryView? myWeekPosition => Rank(member => member.GivenThisWeek[(int)kind]).FirstOrDefault(entry => entry.player.id == viewer.Player.Id);
    public DonationStatisticsEntryView? myAllTimePosition => Rank(member => member.Given[(int)kind]).FirstOrDefault(entry => entry.player.id == viewer.Player.Id);

    /// <summary>
    /// Members who gave nothing are ranked too. The sort is stable and places are counted through,
    /// so 50, 50 and 30 get 1, 2 and 3, with equals in the order of MembersOf.
    /// </summary>
    private IEnumerable<DonationStatisticsEntryView> Rank(Func<AllianceMember, int> given) => viewer.World.MembersOf(alliance)
        .Select(player => (player, amount: given(alliance.MemberOf(player)))).OrderByDescending(entry => entry.amount)
        .Select((entry, i) => new DonationStatisticsEntryView(i + 1, entry.amount, new PlayerView(viewer, entry.player)));
}

internal sealed record DonationStatisticsEntryView(int place, int resourcesAmount, PlayerView player);
