/*
 * Checks what unit models derive from an answer: the number inside an id, who can be healed,
 * totals, costs and the marks on required buildings.
 */
using DODezade.GraphQL.DTO;

namespace Velmora.Tests.Client.Model;

public sealed class UnitTests
{
    /// <summary>
    /// The number is what follows the "t", or 0 if nothing does. One fitting entry in trainedAt is
    /// enough for healing: 19 or 20 qualifies, 21 does not.
    /// </summary>
    [Theory]
    [InlineData("""{"id":"t10","trainedAt":[21]}""", 10, false)]
    [InlineData("""{"id":"t3","trainedAt":[29,19]}""", 3, true)]
    [InlineData("""{"id":"t","trainedAt":null}""", 0, false)]
    [InlineData("""{"trainedAt":[20]}""", 0, true)]
    public void A_unit_knows_its_number_and_who_heals_it(string answer, int number, bool canBeHealed)
    {
        var unit = Answers.Filled<Unit, UnitDTO>(answer);
        Assert.Equal((number, canBeHealed), (unit.id, unit.CanBeHealed()));
    }

    [Fact]
    public void Units_are_counted_with_the_hero()
    {
        var units = Answers.Filled<UnitsAmount, UnitsAmountDTO>("""{"t1":5,"t4":2,"t11":1,"t2":null}""");
        // The hero counts as one unit, 5 + 2 + 1 = 8, and null adds nothing.
        Assert.Equal(8, units.totalAmount);
    }

    [Fact]
    public void An_identifier_that_makes_no_sense_costs_only_the_number()
    {
        var unit = Answers.Filled<ResearchedUnit, ResearchedUnitDTO>("""{"id":"t4","level":2}""");
        // An unreadable id must not make the whole fill fail: the old number stays, and the level
        // is still taken over.
        Assert.True(unit.Fill<ResearchedUnitDTO>("""{"id":"tx","level":3}"""));
        Assert.Equal((4, 3), (unit.id, unit.level));
    }

    [Fact]
    public void Costs_are_whole_numbers_and_the_last_building_of_each_way_to_research_is_marked()
    {
        const string Answer = """{"id":"t3","trainingCost":{"lumber":12.9,"crop":7},"requiredBuildings":[[{"buildingTypeId":19,"level":3},{"buildingTypeId":22,"level":1}],[{"buildingTypeId":25,"level":10}]]}""";
        var unit = Answers.Filled<Unit, UnitDTO>(Answer);
        Assert.Equal([12, 0, 0, 7], unit.trainCostObject.GetAsArray());
        // A cost missing from the answer is an object of zeros, not null.
        Assert.Equal([0, 0, 0, 0], unit.researchCostObject.GetAsArray());
        // Each inner list is one way to research, so the mark is set per list: the second of two,
        // and the single one.
        Assert.Equal([false, true, true], unit.requiredBuildings!.SelectMany(way => way).Select(building => building.isLastInList));

        var told = 0;
        unit.ObservePropertyByName(nameof(unit.trainCostObject), () => told++);
        unit.Fill<UnitDTO>(Answer);
        // The same costs again must not notify observers.
        Assert.Equal(0, told);
    }
}
