/*
 * Turns the server's counts for one side of a battle into observable figures by unit number. The
 * setters for casualties, trapped, wounded and revived create their dictionary on first use and
 * let Fill replace its content. SetSurvived works from the amounts in infos and from the raw
 * losses that SetCasualties keeps, so it has to be called after SetCasualties and again when
 * either changes.
 */
using DODezade.Generated.GraphQL;
using Velmora.Rules;

namespace DODezade.Scripts.DataManagementHelpers;

/// <summary>One side of a battle: who came, and what became of them. All figures are by the number of the unit.</summary>
public class TroopAmountsInBattle(UnitsAmount? unitsAmount, int tribeId, bool filterZero, bool includeHero, bool allowUnknown)
    : TroopAmounts(unitsAmount, tribeId, filterZero, includeHero, allowUnknown)
{
    /// <summary>
    /// The answer as it came, with null for an unknown count. The casualties dictionary holds
    /// Unknown there, which would spoil the sum in SetSurvived.
    /// </summary>
    private UnitsAmount? lost;

    [ObservableValue] public ObservableDictionary<int, int>? casualties { get; set => Set(ref field, value); }

    [ObservableValue] public ObservableDictionary<int, int>? trapped { get; set => Set(ref field, value); }

    [ObservableValue] public ObservableDictionary<int, int>? wounded { get; set => Set(ref field, value); }

    [ObservableValue] public ObservableDictionary<int, int>? revived { get; set => Set(ref field, value); }

    [ObservableValue] public ObservableDictionary<int, int>? survived { get; set => Set(ref field, value); }

    [ObservableValue] public int totalRevived { get; set => Set(ref field, value); }

    public void SetCasualties(UnitsAmount? amount)
    {
        lost = amount ?? lost;
        Fill(casualties ??= [], amount);
    }

    public void SetTrapped(UnitsAmount? amount) => Fill(trapped ??= [], amount);

    public void SetWounded(UnitsAmount? amount) => Fill(wounded ??= [], amount);

    public void SetRevived(UnitsAmount? amount)
    {
        Fill(revived ??= [], amount);
        // Summed from the answer and not from revived, so that an unknown count adds 0: 3, unknown
        // and 2 make 5.
        totalRevived = Enumerable.Range(1, Units.Hero).Sum(tid => AmountOf(amount, tid) ?? 0);
    }

    /// <summary>Needs the casualties. They are negative numbers, so an unknown one must not be taken for one dead.</summary>
    public void SetSurvived()
    {
        if (casualties is null)
            return;

        var left = survived ??= [];
        left.StopNotifying();
        left.Clear();
        // If 10 came and the loss is -4, 6 are left. An unknown loss counts as 0, and the result
        // never drops below 0.
        foreach (var info in infos.Values)
            left.TryAdd(info.tid, Math.Max(0, info.amount + (AmountOf(lost, info.tid) ?? 0)));
        left.ResumeNotifying();
    }

    private static void Fill(ObservableDictionary<int, int> figures, UnitsAmount? amount)
    {
        // No answer leaves the earlier figures standing instead of emptying them.
        if (amount is null)
            return;

        figures.StopNotifying();
        figures.Clear();
        // Each number up to and including the hero gets an entry, with Unknown where the answer
        // has no count.
        for (var tid = 1; tid <= Units.Hero; tid++)
            figures.Add(tid, AmountOf(amount, tid) ?? Unknown);
        figures.ResumeNotifying();
    }
}

public class InjectableTroopAmountsInBattle : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public TroopAmountsInBattle? troopAmountsInBattle { get; set => SetObject(ref field, value); }
}
