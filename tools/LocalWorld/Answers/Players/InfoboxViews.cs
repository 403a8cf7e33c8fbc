/*
 * Collects the notices that a player gets about protection, subscriptions, bonuses and the great
 * days of the world. Of checks each cause in a fixed order and yields a record or view for it. For
 * things that run out it relies on IsEnding and EndedInAbsence, which compare the end with the
 * world's clock and with recorded absences. Each kind has its fixed id: 1 protection, 2 Plus, 3 to
 * 6 bonuses, 7 to 9 the world's events and 10 sitters.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>Short notices about what begins or ends soon.</summary>
internal static class InfoboxViews
{
    /// <summary>
    /// A length of time, compared with moments; the two numbers below are days and are compared
    /// with the world's age.
    /// </summary>
    private const int Soon = 2 * Duration.Day;
    private const int Announced = 20;

    /// <summary>The wonder plans are the next thing that everybody waits for.</summary>
    private const int PlansAnnounced = 60;

    public static IEnumerable<object> Of(Viewer viewer)
    {
        var (world, player) = (viewer.World, viewer.Player);
        // Once the world has ended, nothing else matters and this notice stands alone.
        if (world.HasEnded)
        {
            yield return new WorldEndNoticeInfoboxMessageView(9, world.EndsAt);
            yield break;
        }

        // Protection is announced for its whole length and one day beyond, not just near its end.
        // If it ran out on day 3 of an absence from day 1 to day 10, it is shown until day 11.
        if (player.ProtectedUntil > world.Now - Duration.Day || EndedInAbsence(world, player.ProtectedUntil))
            yield return new NoobProtectionInfoboxMessageView(1, player.ProtectedUntil);
        // Warns for one day after a sitter has been entered.
        if (player.Profile.Sitters.Exists(sitting => sitting.Since > world.Now - Duration.Day))
            yield return new SitterAccessWarningInfoboxMessageView(10);
        if (IsEnding(world, player.PlusUntil))
            yield return new PlusInfoboxMessageView(2, player.PlusUntil, world.Now, Subscriptions.GoesOn(player, Subscriptions.Plus));
        // The index picks the bonus and sets the id: lumber at 0 gets 3, crop at 3 gets 6.
        for (var i = 0; i < 4; i++)
        {
            if (IsEnding(world, player.BonusUntil[i]))
                yield return new ProductionBoostInfoboxMessageView(3 + i, player.BonusUntil[i], world.Now, i, Subscriptions.GoesOn(player, Subscriptions.BonusFor(i)));
        }
        // Shown on the last 20 days before the event and gone on the day itself. The cast makes
        // the product a long, as the days times the length of a day could overflow an int.
        if (world.Age is >= Calendar.Artefacts - Announced and < Calendar.Artefacts)
            yield return new ArtefactsAppearInfoboxMessageView(7, world.State.FoundedAt + (long)Calendar.Artefacts * Duration.Day);
        if (world.Age is >= Calendar.Plans - PlansAnnounced and < Calendar.Plans)
            yield return new BuildingPlansAppearInfoboxMessageView(8, world.State.FoundedAt + (long)Calendar.Plans * Duration.Day);
        // Has no upper limit, because the end of the world is caught above. The id 9 is the same
        // there, so the notice keeps its identity.
        if (world.Age >= Calendar.End - Announced)
            yield return new WorldEndNoticeInfoboxMessageView(9, world.EndsAt);
        foreach (var sample in player.NoticeSamplesUntil > world.Now ? NoticeSamples.Of(world.Now) : [])
            yield return sample;
    }

    /// <summary>Something bought for some days ends soon, or has ended since yesterday.</summary>
    private static bool IsEnding(GameWorld world, long until) => (until > world.Now - Duration.Day && until < world.Now + Soon) || EndedInAbsence(world, until);

    /// <summary>The player wasn't there when it ended, and hears of it on the day of his return.</summary>
    private static bool EndedInAbsence(GameWorld world, long until) =>
        world.State.Absences.Exists(absence => until > absence.From && until <= absence.Until && world.Now < absence.Until + Duration.Day);
}

internal sealed record SitterAccessWarningInfoboxMessageView(int id);

internal sealed record NoobProtectionInfoboxMessageView(int id, long expiresAt);

internal sealed record ArtefactsAppearInfoboxMessageView(int id, long appearAt);

internal sealed record BuildingPlansAppearInfoboxMessageView(int id, long appearAt);

internal sealed record WorldEndNoticeInfoboxMessageView(int id, long endsAt);

internal sealed class PlusInfoboxMessageView(int number, long until, long now, bool isProlonged)
{
    public int id => number;
    /// <summary>
    /// The end is checked first; whether it is prolonged only matters while it still runs.
    /// </summary>
    public string plusMessageType => until <= now ? "ENDED" : isProlonged ? "EXPIRING_WITH_AUTO_PROLONGATION" : "EXPIRING_WITHOUT_AUTO_PROLONGATION";
    public long expiresAt => until;
}

internal sealed class ProductionBoostInfoboxMessageView(int number, long until, long now, int resource, bool isProlonged)
{
    /// <summary>
    /// Must keep the order of BonusUntil, since the same index is used for both.
    /// </summary>
    private static readonly string[] Names = ["LUMBER", "CLAY", "IRON", "CROP"];

    public int id => number;
    public string productionBoostMessageType => until <= now
        ? $"ENDED_{Names[resource]}"
        : $"EXPIRING_{Names[resource]}_{(isProlonged ? "WITH" : "WITHOUT")}_AUTO_PROLONGATION";
    public long expiresAt => until;
    /// <summary>
    /// Resource types count from 1 here, the index from 0, so lumber is 1 and crop is 4.
    /// </summary>
    public ResourceTypeView resourceType => new(resource + 1);
}
