/*
 * Holds the entries from which a player picks troops, and keeps the total of what is picked.
 * Select adjusts that total by the difference for one entry, while UpdateTotal sums all entries
 * again when selectableUnits notifies. Bulk edits go through Change, which silences the list
 * meanwhile. Code that alters entries directly can call NotifySelectableUnitsObservers to have the
 * total summed again. At the end, GetUnitSet reads the chosen amounts for a command.
 */
using DODezade.UIComponents.Windows;
using RestAPI.Model;
using Velmora.Rules;

namespace DODezade.Scripts.DataManagementHelpers;

/// <summary>Troops to choose from, and how many of each the player has chosen.</summary>
public class SelectableAmounts : ObservableModel
{
    /// <summary>
    /// The other constructors chain to this one, so their totals are observed as well.
    /// </summary>
    public SelectableAmounts() => ObservePropertyByName(nameof(selectableUnits), UpdateTotal);

    /// <summary>The troops stay those of the given ones: whoever changes an available amount here changes it there.</summary>
    public SelectableAmounts(TroopAmounts troopAmounts) : this()
    {
        ArgumentNullException.ThrowIfNull(troopAmounts);
        Change(() => selectableUnits.AddRange(troopAmounts.infos.Values.Select(static info => new SelectedTroopInfo { info = info })));
    }

    /// <summary>A copy that shares nothing.</summary>
    public SelectableAmounts(SelectableAmounts original) : this()
    {
        ArgumentNullException.ThrowIfNull(original);
        // Each entry of the original must have its info. In the new entry info is set before
        // selectedAmount, because a changed selection is clamped to the amount in info and would
        // fall to 0 without it.
        Change(() => selectableUnits.AddRange(original.selectableUnits.Select(static unit => new SelectedTroopInfo
        {
            info = new(unit.info!.tribeId, unit.info.tid, unit.info.amount) { unitLevel = unit.info.unitLevel },
            selectedAmount = unit.selectedAmount,
            remainingAmount = unit.remainingAmount,
        })));
        (totalSelectedAmount, individualTravelTime) = (original.totalSelectedAmount, original.individualTravelTime);
    }

    [ObservableValue] public ObservableList<SelectedTroopInfo> selectableUnits { get; set => Set(ref field, value); } = [];

    [ObservableValue] public int totalSelectedAmount { get; set => Set(ref field, value); }

    /// <summary>In seconds.</summary>
    [ObservableValue] public int individualTravelTime { get; set => Set(ref field, value); }

    /// <summary>
    /// Puts these in place of all there were, with nothing chosen. A unit that stays keeps its entry, so no press on its row is lost.
    /// Whoever does so keeps the amounts right.
    /// </summary>
    public void Replace(IEnumerable<TroopInfo> units) => Change(() =>
    {
        // ToArray runs the search for existing entries now. Left lazy, it would run after Clear
        // and find none of them.
        var entries = units.Select(info =>
        {
            // An entry made here does not observe itself, so it neither clamps its selection nor
            // works out what remains; the caller fills in both.
            var entry = TryGetUnit(info.uidForTroop) ?? new(startObserve: false);
            (entry.info, entry.selectedAmount, entry.remainingAmount) = (info, 0, 0);
            return entry;
        }).ToArray();
        // The same entries in the same order need no change of the list, though their info and
        // amounts have just been set anew.
        if (entries.SequenceEqual(selectableUnits))
            return;
        selectableUnits.Clear();
        selectableUnits.AddRange(entries);
    });

    /// <summary>
    /// Searches by the number within a tribe, so with several tribes in the list the first match
    /// wins; TryGetUnit goes by uidForTroop instead.
    /// </summary>
    public SelectedTroopInfo? GetUnit(int tid) => selectableUnits.Find(unit => unit.info?.tid == tid);

    public SelectedTroopInfo? TryGetUnit(int uidForTroop) => selectableUnits.Find(unit => unit.info?.uidForTroop == uidForTroop);

    public int GetUnitAvailableAmount(int tid) => GetUnit(tid)?.info?.amount ?? 0;

    public int GetUnitSelectedAmount(int tid) => GetUnit(tid)?.selectedAmount ?? 0;

    public void SetAvailableAmount(int tid, int amount)
    {
        if (GetUnit(tid)?.info is { } info)
            info.amount = amount;
    }

    public void SetAvailableAmountForAllUnits(int amount) => Change(() =>
    {
        for (var tid = 1; tid <= selectableUnits.Count; tid++)
            SetAvailableAmount(tid, amount);
    });

    public void SetUnitSelectedAmount(int tid, int amount)
    {
        if (GetUnit(tid) is not { } unit)
            return;
        // Too large an amount throws instead of being cut down, while a negative one passes and
        // becomes 0 in Select. An unknown tid has already been ignored.
        if (amount > (unit.info?.amount ?? 0))
            throw new InvalidOperationException("The amount to be selected exceeds the available amount for the unit!");
        Select(unit, amount);
    }

    public void SetAvailableAsSelectedAmounts(int tid)
    {
        if (GetUnit(tid) is { } unit)
            Select(unit, unit.info?.amount ?? 0);
    }

    public void SetAvailableAsSelectedForAllUnits() => Change(() =>
    {
        selectableUnits.ForEach(unit => Select(unit, unit.info?.amount ?? 0));
        // Select changes the entries and not the list itself, so the list has to be told to report
        // an update.
        selectableUnits.TriggerUpdate();
    });

    public SelectedTroopInfo? GetFirstAvailableUnit() => GetFirstUnitWithCondition(static unit => unit.info?.amount > 0);

    public SelectedTroopInfo? GetFirstUnitWithCondition(Predicate<SelectedTroopInfo> condition) => selectableUnits.Find(condition);

    /// <summary>
    /// Each amount is widened to long before the sum, so adding them up does not start in int.
    /// </summary>
    public int GetTotalSelectedUnits() => Amounts.Together(selectableUnits.Select(static unit => (long)unit.selectedAmount));

    public int GetSelectableUnitsCount() => selectableUnits.Count;

    /// <summary>Tells that entries of the list have changed inside.</summary>
    public void NotifySelectableUnitsObservers() => NotifyObservers(nameof(selectableUnits));

    /// <summary>For a command; a hero is never part of it.</summary>
    public UnitsSet GetUnitSet() => new(
        GetUnitSelectedAmount(1), GetUnitSelectedAmount(2), GetUnitSelectedAmount(3), GetUnitSelectedAmount(4), GetUnitSelectedAmount(5),
        GetUnitSelectedAmount(6), GetUnitSelectedAmount(7), GetUnitSelectedAmount(8), GetUnitSelectedAmount(9), GetUnitSelectedAmount(10));

    /// <summary>
    /// A missing unit is added with an amount of 0, so nothing of it can be chosen until its amount
    /// is raised.
    /// </summary>
    public void EnsureTroopTypeIsSelectable(int tribeId, int type)
    {
        if (GetUnit(type) is null)
            selectableUnits.Add(new() { info = new(tribeId, type, 0) });
    }

    public void AddUnitInfo(TroopInfo info)
    {
        EnsureTroopTypeIsSelectable(info.tribeId, info.tid);
        // The call before guarantees an entry with this tid. One that was there already keeps its
        // place and only gets the new info.
        GetUnit(info.tid)!.info = info;
    }

    private void Select(SelectedTroopInfo unit, int amount)
    {
        // The old amount has to be read before it is overwritten, as the total is corrected by it.
        // With a total of 50, going from 20 to 5 gives 50 - 20 + 5 = 35. The new amount is read
        // back from the entry, which may have clamped it to what is available.
        var before = unit.selectedAmount;
        unit.selectedAmount = Math.Max(0, amount);
        totalSelectedAmount = Math.Max(0, totalSelectedAmount - before) + unit.selectedAmount;
    }

    private void UpdateTotal() => totalSelectedAmount = GetTotalSelectedUnits();

    /// <summary>
    /// Keeps the list silent during a change of several steps, so that observers are not told of a
    /// state in between, such as the empty list between Clear and AddRange in Replace.
    /// </summary>
    private void Change(Action change)
    {
        selectableUnits.StopNotifying();
        change();
        selectableUnits.ResumeNotifying();
    }
}

public class InjectableSelectableAmounts : InjectableViewModel
{
    /// <summary>
    /// Injection is optional here, so users of this property have to expect null.
    /// </summary>
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public SelectableAmounts? selectableAmounts { get; set => SetObject(ref field, value); }
}
