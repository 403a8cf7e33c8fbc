using DODezade.Enums;
using DODezade.Generated.GraphQL;
using RestAPI.Model;
using Velmora.Rules;

namespace DODezade.Scripts.DataManagementHelpers;

/// <summary>
/// Troops by their kind. Two sets with the same units count as equal, so a property that is given an equal one keeps what it has
/// and tells nobody.
/// </summary>
public class TroopAmounts : ObservableModel, IEquatable<TroopAmounts>
{
    public const int Unknown = -1;

    public TroopAmounts()
    {
    }

    public TroopAmounts(int tribeId, bool filterZero, bool includeHero) =>
        (this.tribeId, filterOutZeroTroops, this.includeHero) = (tribeId, filterZero, includeHero);

    /// <param name="unitsAmount">What the server says; without it all amounts are unknown.</param>
    /// <param name="allowUnknown">Unknown amounts are kept as <see cref="Unknown"/> instead of being left out.</param>
    public TroopAmounts(UnitsAmount? unitsAmount, int tribeId, bool filterZero, bool includeHero, bool allowUnknown)
        : this(tribeId, filterZero, includeHero)
    {
        allowUnknownUnits = allowUnknown;
        infos.StopNotifying();
        if (unitsAmount is not null)
            UpdateWithUnitsAmount(unitsAmount);
        else if (allowUnknown)
            EachUnit(tid => AddTroop(new(tribeId, tid, Unknown)));
        infos.ResumeNotifying();
    }

    /// <summary>By <see cref="TroopInfo.uidForTroop"/>, in the order in which they came.</summary>
    [ObservableValue] public ObservableDictionary<int, TroopInfo> infos { get; set => Set(ref field, value); } = [];

    /// <summary>All units of known number.</summary>
    [ObservableValue] public int totalAmount { get; set => Set(ref field, value); }

    public int tribeId { get; set; }

    public bool filterOutZeroTroops { get; set; } = true;

    public bool allowUnknownUnits { get; set; }

    public bool includeHero { get; set; } = true;

    public void UpdateWithUnitsAmount(UnitsAmount? unitsAmount) => EachUnit(tid =>
    {
        if (tid != Units.Hero || tribeId > 0)
            SetUnitAmount(tribeId, tid, AmountOf(unitsAmount, tid) ?? Unknown);
    });

    /// <summary>Sets one kind of unit. A set that leaves out empty ones ignores amounts below 1.</summary>
    public void SetUnitAmount(int tribeId, int number, int amount)
    {
        if (amount < 1 && filterOutZeroTroops)
            return;

        Store(tribeId, number, amount < 0 && !allowUnknownUnits ? 0 : amount);
    }

    /// <param name="force">Count on from an unknown amount too.</param>
    public void AddTroop(TroopInfo info, bool force = false)
    {
        if ((filterOutZeroTroops && info.amount == 0) || (info.amount < 0 && !allowUnknownUnits))
            return;

        if (!infos.TryGetValue(info.uidForTroop, out var held))
            infos.Add(info.uidForTroop, info.Clone());
        else if (force || (held.amount >= 0 && info.amount >= 0))
            held.amount += info.amount;

        totalAmount += Math.Max(0, info.amount);
    }

    public void Add(TroopAmounts? other, bool force = false)
    {
        foreach (var info in other?.infos.Values.ToArray() ?? [])
        {
            if (includeHero || info.tid != Units.Hero)
                AddTroop(info, force);
        }
    }

    /// <param name="tribeId">-1 for the first tribe that has such a unit here.</param>
    public TroopInfo? GetUnit(int number, int tribeId = -1)
    {
        foreach (var info in infos.Values)
        {
            if (info.tid == number && (tribeId == -1 || info.tribeId == tribeId))
                return info;
        }

        return null;
    }

    public int GetUnitAmount(UnitType type) => GetUnitAmount((int)type);

    public int GetUnitAmount(int number) => GetUnit(number)?.amount ?? 0;

    public int GetTotalAmount() => Amounts.Together(infos.Values.Select(static info => (long)Math.Max(0, info.amount)));

    /// <summary>The set as commands want it: without the hero.</summary>
    public UnitsSet GetUnitSet() => new(
        GetUnitAmount(1), GetUnitAmount(2), GetUnitAmount(3), GetUnitAmount(4), GetUnitAmount(5),
        GetUnitAmount(6), GetUnitAmount(7), GetUnitAmount(8), GetUnitAmount(9), GetUnitAmount(10));

    public bool Equals(TroopAmounts? other) => other is not null && infos.Count == other.infos.Count && infos.Values.All(info =>
    {
        var same = other.GetUnit(info.tid, info.tribeId);
        return info.amount == (same?.amount ?? 0) && info.unitLevel == (same?.unitLevel ?? 0);
    });

    /// <summary>Whether the other troops could be taken out of these.</summary>
    public bool ContainsFully(TroopAmounts other)
    {
        ArgumentNullException.ThrowIfNull(other);
        return other.infos.Values.All(info => (GetUnit(info.tid, info.tribeId)?.amount ?? 0) >= info.amount);
    }

    /// <param name="setEverythingToZero">Keep every kind of unit, with nobody in it.</param>
    public void Clear(bool setEverythingToZero = false)
    {
        if (!setEverythingToZero)
            infos.Clear();
        else if (filterOutZeroTroops)
            SetAllTo(0);
        else
            EachUnit(tid => Store(tribeId, tid, 0));
        totalAmount = 0;
    }

    public void ChangeTribe(int tribe)
    {
        tribeId = tribe;
        ObservableDictionary<int, TroopInfo> changed = [];
        foreach (var info in infos.Values)
        {
            info.ChangeTribe(tribe);
            changed.TryAdd(info.uidForTroop, info);
        }

        infos = changed;
    }

    public void SetMinimumTo(int minimum)
    {
        foreach (var info in infos.Values)
        {
            if (info.amount >= minimum)
                continue;

            totalAmount += minimum - Math.Max(0, info.amount);
            info.amount = minimum;
        }
    }

    public static int? AmountOf(UnitsAmount? units, int tid) => tid switch
    {
        1 => units?.t1,
        2 => units?.t2,
        3 => units?.t3,
        4 => units?.t4,
        5 => units?.t5,
        6 => units?.t6,
        7 => units?.t7,
        8 => units?.t8,
        9 => units?.t9,
        10 => units?.t10,
        11 => units?.t11,
        _ => null,
    };

    private void EachUnit(Action<int> action)
    {
        for (var tid = 1; tid <= (includeHero ? Units.Hero : Units.Hero - 1); tid++)
            action(tid);
    }

    private void SetAllTo(int amount)
    {
        foreach (var info in infos.Values)
            info.amount = amount;
    }

    private void Store(int tribeId, int number, int amount)
    {
        if (GetUnit(number, tribeId) is { } held)
        {
            totalAmount -= Math.Max(0, held.amount);
            held.amount = amount;
        }
        else
        {
            var added = new TroopInfo(tribeId, number, amount);
            infos.Add(added.uidForTroop, added);
        }

        totalAmount += Math.Max(0, amount);
    }
}

public class InjectableTroopAmounts : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public TroopAmounts? troopAmounts { get; set => SetObject(ref field, value); }
}
