/*
 * Keeps the amount on screen, the unit at hand and the totals of all chosen units in step.
 * OnCreated runs Init, which makes SetAmount follow selectedAmount; Setup then brings in the units
 * of a village and has to come before the totals are asked for. Buttons change selectedAmount,
 * SetAmount hands it to the selected unit, and the observers that Setup placed on the units lead
 * to SetConfirmButtonEnabledValue. FillTroops writes to a unit directly and takes the same way
 * from there.
 */
using DODezade.Scripts.DataManagementHelpers;
using Velmora.Rules;

namespace DODezade.UIComponents.Windows;

/// <summary>The base of every page on which the player chooses units: one of them is at hand, and buttons change its amount.</summary>
public class GenericUnitsSelection : DetailWindowTabController
{
    [ObservableValue] public SelectableAmounts? selectableAmounts { get; set => Set(ref field, value); }

    /// <summary>The one whose amount is changed.</summary>
    [ObservableValue] public SelectedTroopInfo? selectedUnit { get; set => Set(ref field, value); }

    [ObservableValue] public TroopInfo? selectedUnitInfo { get; set => Set(ref field, value); }

    /// <summary>Something is chosen.</summary>
    [ObservableValue] public bool confirmButtonEnabled { get; set => Set(ref field, value); }

    [ObservableValue] public int chosenAmount { get; private set => Set(ref field, value); }

    /// <summary>What the chosen ones can bring home.</summary>
    [ObservableValue] public int chosenCarry { get; private set => Set(ref field, value); }

    [ObservableValue] public int heroUid { get; set => Set(ref field, value); }

    [ObservableValue] public int selectedAmount { get; set => Set(ref field, value); }

    public virtual void Init()
    {
        heroUid = TroopInfo.HeroUid;
        // From here on, setting selectedAmount also writes to selectedUnit, whoever sets it.
        ObserveProperty(nameof(selectedAmount), SetAmount);
    }

    /// <param name="overrideNonResearchedUnitLevel">A unit that is not researched shows level 0.</param>
    /// <param name="overrideSelectUnit">Nothing is taken at hand by itself.</param>
    public virtual void Setup(SelectableAmounts amounts, OwnVillage? originVillage, bool overrideNonResearchedUnitLevel = false, bool overrideSelectUnit = false)
    {
        ArgumentNullException.ThrowIfNull(amounts, "selectableAmounts");
        // The units of the last call must be let go before the list is replaced, or their changes
        // would go on triggering the totals. On the first call there are none.
        foreach (var unit in selectableAmounts?.selectableUnits ?? [])
            StopObserveProperty(unit, nameof(SelectedTroopInfo.selectedAmount));

        selectableAmounts = amounts;
        if (!overrideSelectUnit)
        {
            // Where nobody is at home, nobody of the village before may stay at hand.
            (selectedUnit, selectedUnitInfo, selectedAmount) = (null, null, 0);
            if (amounts.GetFirstAvailableUnit() is { } first)
                SelectTroop(first);
        }

        foreach (var unit in amounts.selectableUnits)
            ObserveProperty(unit, nameof(SelectedTroopInfo.selectedAmount), SetConfirmButtonEnabledValue);

        foreach (var researched in originVillage?.researchedUnits ?? [])
        {
            // With the override a level of -1 becomes 0; without it, -1 stays. Researched units
            // that are not among the selectable ones are passed over.
            if (amounts.GetUnit(researched.id)?.info is { } info)
                info.unitLevel = overrideNonResearchedUnitLevel ? Math.Max(researched.level, 0) : researched.level;
        }

        // The hero's level comes from the player's hero and not from the village, so it is set
        // even without one. Init must have filled heroUid by now.
        if (amounts.TryGetUnit(heroUid)?.info is { } hero)
            hero.unitLevel = OwnHero.GetFromOwnPlayerHero().level;
        // The observers only report later changes, so the totals for the new units are counted
        // once here.
        SetConfirmButtonEnabledValue();
    }

    [UICallable]
    public virtual void SelectTroop(SelectedTroopInfo troopInfo)
    {
        ArgumentNullException.ThrowIfNull(troopInfo);
        // The unit goes before its amount, because SetAmount writes selectedAmount into
        // selectedUnit; the other way round, the amount could land on the unit chosen before.
        selectedUnit = troopInfo;
        selectedAmount = troopInfo.selectedAmount;
        selectedUnitInfo = troopInfo.info;
    }

    /// <summary>
    /// Stops at 0: 3 with a change of -5 gives 0. The upper end is left to SetAmount, which reads
    /// back what the unit accepted.
    /// </summary>
    [UICallable]
    public void ChangeAmount(int change) => selectedAmount = Math.Max(0, selectedAmount + change);

    public virtual void SetAmount()
    {
        if (selectedUnit is null)
            return;
        selectedUnit.selectedAmount = selectedAmount;
        // Of 10 there are, nobody can see 25 chosen.
        selectedAmount = selectedUnit.selectedAmount;
        selectableAmounts?.NotifySelectableUnitsObservers();
    }

    /// <summary>Takes all there are; pressed again, a hero stays at home.</summary>
    [UICallable]
    public void FillTroops(SelectedTroopInfo troopInfo)
    {
        if (troopInfo?.info is not { } info)
            throw new ArgumentNullException(nameof(troopInfo), "Please make sure that the method of the fill button is configured correctly.");
        // Only the hero toggles, from 1 to 0 and back; other units pressed again are set to their
        // full amount once more.
        var isHeroAtHand = info.uidForTroop == TroopInfo.HeroUid && troopInfo.selectedAmount > 0;
        troopInfo.selectedAmount = isHeroAtHand ? 0 : info.amount;
        // The number on screen follows only if this unit is at hand; otherwise it belongs to
        // another one.
        if (troopInfo == selectedUnit)
            selectedAmount = troopInfo.selectedAmount;
        selectableAmounts?.NotifySelectableUnitsObservers();
    }

    public void SetConfirmButtonEnabledValue()
    {
        if (selectableAmounts is null)
            throw new ArgumentNullException(nameof(selectableAmounts), "Please call the Setup() method before calling any other method.");
        chosenAmount = selectableAmounts.GetTotalSelectedUnits();
        // Multiplied as long, since 30,000 units carrying 100,000 each make 3,000,000,000, more
        // than an int holds. A unit without info counts as carrying 0.
        chosenCarry = Amounts.Together(selectableAmounts.selectableUnits.Select(static unit => (long)unit.selectedAmount * (unit.info?.unitInfo?.carry ?? 0)));
        confirmButtonEnabled = chosenAmount > 0;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Init();
    }
}
