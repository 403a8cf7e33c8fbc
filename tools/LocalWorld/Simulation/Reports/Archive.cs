using System.Globalization;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Reports;

/// <summary>All reports that somebody can still read, newest first.</summary>
public sealed class Archive(GameWorld world)
{
    /// <summary>What is read about allies is old news soon.</summary>
    private const int MostOfAllies = 60;

    private const int Most = 900;

    /// <summary>What stands on a player's own pages.</summary>
    public IEnumerable<Report> Of(Player player) => Known(player).Where(static report => report.Status != ReportStatus.Discarded);

    /// <summary>With what he has thrown away.</summary>
    public IEnumerable<Report> Known(Player player) => world.State.Reports.Where(report => report.OwnerId == player.Id);

    /// <summary>Keeps a report, if there is anybody who could ask for it.</summary>
    public void Add(Player owner, ReportKind kind, int icon, string title, Action<Report> tell)
    {
        var isOwn = owner == world.Human;
        if (!isOwn && (owner.AllianceId is not { } alliance || alliance != world.Human.AllianceId))
            return;

        var report = new Report { Id = world.NextId(), OwnerId = owner.Id, Time = world.Now, Kind = kind, Icon = icon, Title = title };
        report.Key = "|" + Chance.Hash(world.Settings.Seed, report.Id, (int)world.Now).ToString("x8", CultureInfo.InvariantCulture);
        tell(report);
        world.State.Reports.Insert(0, report);
        var human = world.Human.Id;
        world.State.Reports.KeepNewest(isOwn ? Most : MostOfAllies, IsCounted, static other => other.Status == ReportStatus.Discarded, GroupOf);

        bool IsCounted(Report other) => other.Status != ReportStatus.Archived && other.OwnerId == human == isOwn;
    }

    /// <summary>Merchants and one's own raids write every few minutes. What is rare stays, as the largest group makes room.</summary>
    private static int GroupOf(Report report) =>
        report.Kind == ReportKind.TraderArrived ? 0 : report.Kind == ReportKind.Raid && report.Battle?.Attacker.PlayerId == report.OwnerId ? 1 : 2;
}
