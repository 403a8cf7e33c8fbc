/*
 * Produces a fixed run of infobox notices, one after another, from a single clock reading. `Of` is
 * a lazy iterator: it takes ids from one counter and builds its moments from `now` and a point
 * 20,000 clock units later. Notices that come in variants are made in loops, over the lock
 * reasons, the wonder stages and the states of a subscription. The records below just carry the
 * values they are given.
 */
namespace Velmora.LocalWorld.Answers;

/// <summary>One notice of each kind, to look at: most of what they tell of doesn't happen in this world.</summary>
internal static class NoticeSamples
{
    private const int FirstId = 1000;
    private static readonly string[] Locks =
        ["MULTI_ACCOUNT", "PASSWORD_SHARING", "BUG_ABUSE", "SCRIPTS_AND_BOTS", "INSULTS", "OTHER", "PAYMENT", "ACP_DELETION", "SILVER_FRAUD", "PRIVATE_FARM"];

    private static readonly string[] Wonders = ["STARTED", "NO_ATTACK", "FINISHED"];

    public static IEnumerable<object> Of(long now)
    {
        // The order of the yields fixes the ids: the deletion notice gets 1000, the ten locks 1001
        // to 1010, the delayed kick 1011. A notice put in between moves all later ids up. Each
        // enumeration starts again at `FirstId`, so the same notice keeps its id from one call to
        // the next.
        var (id, soon) = (FirstId, now + 20_000);
        yield return new AccountDeletionInfoboxMessageView(id++, soon);
        foreach (var reason in Locks)
            yield return new AccountLockedInfoboxMessageView(id++, reason);
        yield return new DelayedKickInfoboxMessageView(id++, soon);
        yield return new CancelDelayedKickInfoboxMessageView(id++);
        yield return new SitterAccessWarningInfoboxMessageView(id++);
        yield return new VacationModeInfoboxMessageView(id++, soon);
        yield return new NoobProtectionInfoboxMessageView(id++, soon);
        yield return new NoobProtectionExtendingInfoboxMessageView(id++, soon, days: 3);
        yield return new AttackableWhileBannedInfoboxMessageView(id++, soon);
        yield return new ReinforcementsWhileBannedInfoboxMessageView(id++, soon);
        yield return new ArtefactsAppearInfoboxMessageView(id++, soon);
        yield return new BuildingPlansAppearInfoboxMessageView(id++, soon);
        // Peace starts at `soon` and lasts another 20,000 units, so it ends at `now` + 40,000.
        yield return new WorldPeaceBeforeInfoboxMessageView(id++, soon, soon + 20_000);
        yield return new WorldPeaceInfoboxMessageView(id++, soon);
        yield return new WorldPeaceAfterInfoboxMessageView(id++, now, soon);
        yield return new WorldEndNoticeInfoboxMessageView(id++, soon);
        yield return new WorldEndCountdownInfoboxMessageView(id++, soon);
        foreach (var what in Wonders)
            yield return new NativesWWInfoboxMessageView(id++, what, what);
        // Three states: run out at this moment, running, and running with prolonging. Each yields
        // one Plus notice and four for resources 0 to 3, so 15 in all, with ids 1029 to 1043.
        foreach (var (until, isProlonged) in new[] { (now, false), (soon, false), (soon, true) })
        {
            yield return new PlusInfoboxMessageView(id++, until, now, isProlonged);
            for (var resource = 0; resource < 4; resource++)
                yield return new ProductionBoostInfoboxMessageView(id++, until, now, resource, isProlonged);
        }
    }
}

internal sealed record AccountDeletionInfoboxMessageView(int id, long deleteAt);

internal sealed record AccountLockedInfoboxMessageView(int id, string reason);

internal sealed record DelayedKickInfoboxMessageView(int id, long kickAt);

internal sealed record CancelDelayedKickInfoboxMessageView(int id);

internal sealed record VacationModeInfoboxMessageView(int id, long vacationUntil);

internal sealed record NoobProtectionExtendingInfoboxMessageView(int id, long expiresAt, int days);

internal sealed record AttackableWhileBannedInfoboxMessageView(int id, long attackableAt);

internal sealed record ReinforcementsWhileBannedInfoboxMessageView(int id, long sendBackAt);

internal sealed record WorldPeaceBeforeInfoboxMessageView(int id, long startsAt, long endsAt);

internal sealed record WorldPeaceInfoboxMessageView(int id, long endsAt);

internal sealed record WorldPeaceAfterInfoboxMessageView(int id, long endedAt, long starvationAt);

internal sealed record WorldEndCountdownInfoboxMessageView(int id, long endsAt);

internal sealed record NativesWWInfoboxMessageView(int id, string nativesWWType, string reachedLevel);
