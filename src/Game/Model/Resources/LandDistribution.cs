using Velmora.Rules;

namespace DODezade.Scripts.DataManagementHelpers;

/// <summary>How many fields of each kind a village has.</summary>
public class LandDistribution : ObservableModel
{
    public LandDistribution()
    {
    }

    public LandDistribution(int landDistribution) => Set(landDistribution);

    [ObservableValue] public int wood { get; set => Set(ref field, value); }

    [ObservableValue] public int clay { get; set => Set(ref field, value); }

    [ObservableValue] public int iron { get; set => Set(ref field, value); }

    [ObservableValue] public int crop { get; set => Set(ref field, value); }

    /// <param name="landDistribution">The number of a layout; without one there are no fields.</param>
    public void Set(int landDistribution) => (wood, clay, iron, crop) = FieldLayout.Of(landDistribution);
}

public class InjectableLandDistribution : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public LandDistribution? landDistribution { get; set => SetObject(ref field, value); }
}
