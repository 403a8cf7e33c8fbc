using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.UIComponents.Windows;

/// <summary>A kind of unit of which the player chooses some. What he chooses stays between nothing and all there are.</summary>
public class SelectedTroopInfo : ObservableModel, IComparable
{
    public SelectedTroopInfo() : this(startObserve: true)
    {
    }

    /// <param name="startObserve">Off: whoever made it keeps the amounts right.</param>
    public SelectedTroopInfo(bool startObserve)
    {
        if (!startObserve)
            return;
        ObservePropertyByName(nameof(selectedAmount), SelectedAmountChanged);
        ObservePropertyByName(nameof(info), CalculateRemainingAmount);
    }

    /// <summary>Its amount is how many there are.</summary>
    [ObservableValue] public TroopInfo? info { get; set => Set(ref field, value); }

    [ObservableValue] public int selectedAmount { get; set => Set(ref field, value); }

    [ObservableValue] public int remainingAmount { get; set => Set(ref field, value); }

    public void SelectedAmountChanged()
    {
        selectedAmount = Math.Clamp(selectedAmount, 0, Math.Max(info?.amount ?? 0, 0));
        CalculateRemainingAmount();
    }

    public void CalculateRemainingAmount() => remainingAmount = (info?.amount ?? 0) - selectedAmount;

    /// <summary>By how many there are.</summary>
    public int CompareTo(object? other) =>
        other is SelectedTroopInfo { info: { } otherInfo } ? (info?.amount ?? 0).CompareTo(otherInfo.amount) : -1;
}

public class InjectableSelectedTroopInfo : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public SelectedTroopInfo? selectedTroopInfo { get; set => SetObject(ref field, value); }
}
