/*
 * Compares, by reflection, the constants of the rule classes with the enums of the contract. As
 * dictionaries they are equal whatever their order, but a missing, additional or differently
 * numbered name on either side fails. Constants have to be ints.
 */
using System.Reflection;
using DODezade.Generated.GraphQL;
using Velmora.Rules;

namespace Velmora.Tests.Contract;

/// <summary>The rules count buildings and tribes as the server does.</summary>
public sealed class RuleNumberTests
{
    [Theory]
    [InlineData(typeof(BuildingTypes), typeof(Building.TypeId))]
    [InlineData(typeof(Tribes), typeof(OwnPlayer.TribeId))]
    public void Names_and_numbers_are_those_of_the_contract(Type rules, Type contract) => Assert.Equal(
        Enum.GetValues(contract).Cast<object>().ToDictionary(value => value.ToString()!, Convert.ToInt32),
        rules.GetFields(BindingFlags.Public | BindingFlags.Static).Where(field => field.IsLiteral).ToDictionary(field => field.Name, field => (int)field.GetRawConstantValue()!));
}
