/*
 * Lists the units of the village's tribe that the window's building trains or, in a hospital,
 * heals, each with its price and researched level. OnOpen builds the rows anew each time the tab
 * is opened and observes nothing, so they stay as they are until the next opening. ShowUnit opens
 * the details of a row's unit.
 */
using DODezade.Scripts.DataManagementHelpers;
using Velmora.Rules;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.UIComponents.Windows.Barracks;

/// <summary>The units that a building trains or heals, for reading only.</summary>
public class UnitsInfoTabController : DetailWindowTabController
{
    [ObservableValue] public ObservableList<UnitsIntoTabHelperClass> selectableUnits { get; private set => Set(ref field, value); } = [];

    public override void OnOpen(int tabNumber)
    {
        // Without a building or a current village the earlier rows stay.
        if (parentWindowController is not BuildingDetailWindowController { building: { } building } || OwnVillage.GetCurrent() is not { } village)
            return;

        var type = (TypeId)building.buildingTypeId;
        ObservableList<UnitsIntoTabHelperClass> rows = [];
        foreach (var unit in BootstrapData.Get().tribes?.Find(tribe => tribe.id == village.tribeId)?.units ?? [])
        {
            // A hospital goes by whether the unit can be healed, other buildings by the unit's
            // list of places where it is trained; a unit without that list is left out.
            if (type == TypeId.Hospital ? !unit.CanBeHealed() : unit.trainedAt?.Contains((int)type) != true)
                continue;
            ResourceAmounts costs = new(unit.trainCostObject);
            // The great buildings charge a multiple of the normal price, by the same factor the
            // training page uses.
            costs.Multiply(type is TypeId.GreatBarracks or TypeId.GreatStable ? Units.GreatHallPrice : 1);
            // Not researched shows as level 0 here, while the training page uses -1 to lock such a
            // unit.
            var level = village.researchedUnits?.Find(researched => researched.id == unit.id)?.level ?? 0;
            rows.Add(new() { info = new(village.tribeId, unit.id, amount: 0) { unitLevel = level }, costs = costs });
        }

        // Assigned only when complete, so the display is told once and not for each row.
        selectableUnits = rows;
    }

    [UICallable]
    public void ShowUnit(TroopInfo unit) => Opener.ShowUnitInfo(unit);
}

public class UnitsIntoTabHelperClass : ObservableModel
{
    [ObservableValue] public TroopInfo? info { get; set => Set(ref field, value); }

    [ObservableValue] public ResourceAmounts? costs { get; set => Set(ref field, value); }
}

public class InjectableUnitsIntoTabHelperClass : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public UnitsIntoTabHelperClass? unitsIntoTabHelperClass { get; set => SetObject(ref field, value); }
}
