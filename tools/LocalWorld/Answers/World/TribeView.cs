using System.Globalization;
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Answers;

internal sealed class TribeView(TribeType tribe, int speed)
{
    public int id => tribe.Id;

    /// <summary>The hero is every tribe's last unit.</summary>
    public IEnumerable<UnitView> units => Enumerable.Range(1, Rules.Units.Hero).Select(number => new UnitView(Catalogue.Unit(tribe.Id, number), speed));

    public int merchantSpeed => tribe.MerchantSpeed * speed;
    public int merchantBaseCarryCapacity => tribe.MerchantLoad;
    public UnitView? trap => Catalogue.FindUnit(tribe.Id, UnitType.Trap) is { } unit ? new UnitView(unit, speed) : null;
}

/// <summary>A unit as it is in a world where time runs at some speed.</summary>
internal sealed class UnitView(UnitType unit, int speed)
{
    public string id => "t" + unit.Number.ToString(CultureInfo.InvariantCulture);
    public int baseTrainingDuration => unit.TimeAt(speed);
    public int attackPower => unit.Attack;
    public int defencePowerAgainstInfantry => unit.DefenceFoot;
    public int defencePowerAgainstCavalry => unit.DefenceRiders;
    public int velocity => unit.Speed * speed;
    public int carry => unit.Carry;
    public int upkeepCost => unit.Upkeep;
    public IEnumerable<int> trainedAt => unit.TrainedAt;

    /// <summary>A list of alternatives, each with all that it needs; there is only ever one.</summary>
    public IEnumerable<IEnumerable<RequiredBuildingView>> requiredBuildings =>
        unit.Needs.Count == 0 ? [] : [unit.Needs.Select(need => new RequiredBuildingView(need))];

    public ResourcesAmountView researchingCost => new(unit.ResearchCost);
    public int researchDuration => unit.ResearchTime / speed;
    public ResourcesAmountView trainingCost => new(unit.Cost);

    /// <summary>The first level; further ones follow from it.</summary>
    public ResourcesAmountView upgradingCost => new(unit.UpgradeCost(1));
}

internal sealed class RequiredBuildingView(Requirement need)
{
    public int buildingTypeId => need.Type;
    public int level => need.Level;
}
