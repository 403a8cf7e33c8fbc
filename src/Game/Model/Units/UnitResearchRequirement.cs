using DODezade.Generated.GraphQL;

namespace DODezade.UIComponents.Windows.Barracks;

/// <summary>Buildings that together allow a unit to be researched. A unit can have several such sets, of which one is enough.</summary>
public class UnitResearchRequirement : ObservableModel
{
    [ObservableValue] public ObservableList<RequiredBuilding>? requiredBuildings { get; set => Set(ref field, value); }

    [ObservableValue] public bool isLastElement { get; set => Set(ref field, value); }
}

public class InjectableUnitResearchRequirement : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public UnitResearchRequirement? unitResearchRequirement { get; set => SetObject(ref field, value); }
}
