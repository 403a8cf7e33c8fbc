using Velmora.Rules;
using Velmora.Screens.Kit;

namespace Velmora.Screens.Main;

/// <summary>One line of what the game has to say: what begins or ends, and when.</summary>
public class GameNoticeController : InjectableViewModel
{
    private (string Kind, int Until, Meaning Meaning, string Icon) told = ("", 0, Meaning.Info, "");

    /// <summary>When there is something else to say; 0 if never.</summary>
    private int changesAt;

    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public InfoboxMessageInterface? notice
    {
        get;
        set
        {
            SetObject(ref field, value);
            Tell();
        }
    }

    /// <summary>The second half of its text's key.</summary>
    [ObservableValue] public string kind => told.Kind;

    [ObservableValue] public int until => told.Until;

    /// <summary>1 wood to 4 crop, where it is about one of them.</summary>
    [ObservableValue] public int resource => (notice as ProductionBoostInfoboxMessage)?.resourceType?.id ?? 0;

    /// <summary>One more number or moment that its text knows: days, a level, a second end, or the reason of a lock.</summary>
    [ObservableValue]
    public int detail => notice switch
    {
        AccountLockedInfoboxMessage it => (int)(it.reason ?? LockStatus.OTHER),
        NoobProtectionExtendingInfoboxMessage it => it.days ?? 0,
        WorldPeaceBeforeInfoboxMessage it => it.endsAt,
        NativesWWInfoboxMessage it => (int)it.reachedLevel,
        _ => 0,
    };

    [ObservableValue] public Meaning meaning => told.Meaning;

    [ObservableValue] public string icon => told.Icon;

    /// <summary>The player has to act on it, or should know at once.</summary>
    public static bool IsGrave(InfoboxMessageInterface? notice) => Read(notice).Meaning == Meaning.Missing;

    /// <summary>The moment from which the player should hear of it once: his protection or his world has a day left, or his protection or something that he bought has ended; 0 if it can wait.</summary>
    public static int NewsSince(InfoboxMessageInterface? notice) => notice switch
    {
        NoobProtectionInfoboxMessage it => IsOver(it) ? it.expiresAt : it.expiresAt - Duration.Day,
        WorldEndNoticeInfoboxMessage it => it.endsAt - Duration.Day,
        WorldEndCountdownInfoboxMessage it => it.endsAt - Duration.Day,
        PlusInfoboxMessage { plusMessageType: PlusInfoboxMessageType.ENDED } it => it.expiresAt,
        ProductionBoostInfoboxMessage { productionBoostMessageType: >= ProductionBoostInfoboxMessageType.ENDED_LUMBER } it => it.expiresAt,
        _ => 0,
    };

    /// <summary>Nothing can be ordered any more.</summary>
    public static bool IsEndOfWorld(InfoboxMessageInterface? notice) => Read(notice).Kind == "WorldEnded";

    /// <summary>When it has nothing more to say; 0 if it doesn't know.</summary>
    public static int EndOf(InfoboxMessageInterface? notice) => Read(notice).Until;

    protected override void OnFrame()
    {
        if (changesAt > 0 && changesAt <= GameHelper.GetTimestamp())
            Tell();
    }

    private void Tell()
    {
        told = Read(notice);
        changesAt = told.Until > GameHelper.GetTimestamp() ? told.Until : 0;
        foreach (var name in (ReadOnlySpan<string>)[nameof(kind), nameof(until), nameof(resource), nameof(detail), nameof(meaning), nameof(icon)])
            NotifyObservers(name);
    }

    private static (string Kind, int Until, Meaning Meaning, string Icon) Read(InfoboxMessageInterface? notice) => notice switch
    {
        AccountDeletionInfoboxMessage it => ("AccountDeletion", it.deleteAt, Meaning.Missing, ""),
        AccountLockedInfoboxMessage => ("AccountLocked", 0, Meaning.Missing, ""),
        DelayedKickInfoboxMessage it => ("DelayedKick", it.kickAt, Meaning.Careful, ""),
        CancelDelayedKickInfoboxMessage => ("CancelDelayedKick", 0, Meaning.Good, ""),
        VacationModeInfoboxMessage it => ("Vacation", it.vacationUntil, Meaning.Info, "symbols/palm-tree"),
        SitterAccessWarningInfoboxMessage => ("SitterAccess", 0, Meaning.Careful, ""),
        NoobProtectionInfoboxMessage it => (IsOver(it) ? "ProtectionEnded" : "Protection", it.expiresAt, Meaning.Careful, "symbols/shield"),
        NoobProtectionExtendingInfoboxMessage it => ("ProtectionExtended", it.expiresAt, Meaning.Good, "symbols/shield"),
        AttackableWhileBannedInfoboxMessage it => ("Attackable", it.attackableAt, Meaning.Missing, ""),
        ReinforcementsWhileBannedInfoboxMessage it => ("ReinforcementsLeave", it.sendBackAt, Meaning.Missing, ""),
        ArtefactsAppearInfoboxMessage it => ("Artefacts", it.appearAt, Meaning.Info, "symbols/chest"),
        BuildingPlansAppearInfoboxMessage it => ("BuildingPlans", it.appearAt, Meaning.Info, "symbols/scroll-unfurled"),
        WorldPeaceBeforeInfoboxMessage it => ("PeaceComes", it.startsAt, Meaning.Info, "symbols/peace-dove"),
        WorldPeaceInfoboxMessage it => ("Peace", it.endsAt, Meaning.Info, "symbols/peace-dove"),
        WorldPeaceAfterInfoboxMessage it => ("PeaceIsOver", it.starvationAt, Meaning.Careful, "symbols/peace-dove"),
        WorldEndNoticeInfoboxMessage it => ReadEnd(it.endsAt, Meaning.Info),
        WorldEndCountdownInfoboxMessage it => ReadEnd(it.endsAt, Meaning.Careful),
        PlusInfoboxMessage it => (it.plusMessageType switch
        {
            PlusInfoboxMessageType.ENDED => "PlusEnded",
            PlusInfoboxMessageType.EXPIRING_WITH_AUTO_PROLONGATION => "PlusProlonged",
            _ => "PlusEnds",
        }, it.expiresAt, Meaning.Gold, ""),
        ProductionBoostInfoboxMessage it => (it.productionBoostMessageType switch
        {
            >= ProductionBoostInfoboxMessageType.ENDED_LUMBER => "BoostEnded",
            >= ProductionBoostInfoboxMessageType.EXPIRING_LUMBER_WITHOUT_AUTO_PROLONGATION => "BoostEnds",
            _ => "BoostProlonged",
        }, it.expiresAt, Meaning.Gold, ""),
        NativesWWInfoboxMessage it => (it.nativesWWType switch
        {
            NativesWWInfoboxMessageType.STARTED => "NativesBegin",
            NativesWWInfoboxMessageType.FINISHED => "NativesFinish",
            _ => "NativesUnharmed",
        }, 0, Meaning.Careful, "symbols/great-pyramid"),
        _ => ("", 0, Meaning.Info, ""),
    };

    private static bool IsOver(NoobProtectionInfoboxMessage protection) => protection.expiresAt <= GameHelper.GetTimestamp();

    private static (string Kind, int Until, Meaning Meaning, string Icon) ReadEnd(int endsAt, Meaning meaning) =>
        endsAt > GameHelper.GetTimestamp() ? ("WorldEnd", endsAt, meaning, "symbols/hourglass") : ("WorldEnded", 0, Meaning.Careful, "symbols/hourglass");
}
