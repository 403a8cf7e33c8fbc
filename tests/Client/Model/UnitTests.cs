/*
 * Fills unit records from JSON answers and checks the values that the client derives from them.
 */
using DODezade.Generated.GraphQL;
using DODezade.GraphQL.DTO;

namespace Velmora.Tests.Client.Model;

public sealed class UnitTests
{
    /// <summary>
    /// Without digits or without an identifier the number is 0. A building 19 or 20 in the list is
    /// enough for healing; null counts as none.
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

    /// <summary>
    /// 5 + 2 + 1 makes 8; the null adds nothing.
    /// </summary>
    [Fact]
    public void Units_are_counted_with_the_hero()
    {
        var units = Answers.Filled<UnitsAmount, UnitsAmountDTO>("""{"t1":5,"t4":2,"t11":1,"t2":null}""");
        Assert.Equal(8, units.totalAmount);
    }

    /// <summary>
    /// The level still moves to 3, while the number stays 4.
    /// </summary>
    [Fact]
    public void An_identifier_that_makes_no_sense_costs_only_the_number()
    {
        var unit = Answers.Filled<ResearchedUnit, ResearchedUnitDTO>("""{"id":"t4","level":2}""");
        Assert.True(unit.Fill<ResearchedUnitDTO>("""{"id":"tx","level":3}"""));
        Assert.Equal((4, 3), (unit.id, unit.level));
    }
}
