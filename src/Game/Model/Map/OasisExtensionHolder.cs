using DODezade.Generated.GraphQL;
using Velmora.Rules;

namespace DODezade.Scripts.DataManagementHelpers;

/// <summary>An oasis whose bonuses a building raises.</summary>
public class OasisExtensionHolder : ObservableModel
{
    public OasisExtensionHolder()
    {
    }

    /// <param name="effectValue">In per cent of each bonus.</param>
    public OasisExtensionHolder(OasisInterface oasis, float effectValue)
    {
        (oasisInterface, calculatedValues, totalValues) = (oasis, [], []);
        foreach (var entry in oasis.bonus ?? [])
        {
            var extra = CalculateBonusValue(entry.amount, effectValue);
            calculatedValues.Add(extra);
            totalValues.Add(extra + entry.amount);
        }
    }

    [ObservableValue] public OasisInterface? oasisInterface { get; set => Set(ref field, value); }

    /// <summary>What the building adds to each bonus, in the order of the oasis.</summary>
    [ObservableValue] public ObservableList<float>? calculatedValues { get; set => Set(ref field, value); }

    [ObservableValue] public ObservableList<float>? totalValues { get; set => Set(ref field, value); }

    public static float CalculateBonusValue(float resAmount, float effectValue) => Yields.ForWaterworks(resAmount, effectValue);
}

/// <summary>Lets a view be pointed at one.</summary>
public class InjectableOasisExtensionHolder : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public OasisExtensionHolder? oasisExtensionHolder { get; set => SetObject(ref field, value); }
}
