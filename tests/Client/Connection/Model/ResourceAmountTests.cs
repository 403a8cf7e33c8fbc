/*
 * Checks the arithmetic on the four resources and the decision whether a village can pay for an
 * action. ResourceAmounts keeps named values, an array by type and a sum, which a caller may bring
 * into line at once or later. Resource compares such a cost with stock, storage and free crop and
 * returns one reason for a refusal. The Village helper at the end supplies the stock that these
 * decisions are measured against.
 */
using DODezade.GraphQL.DTO;
using DODezade.Scripts.DataManagementHelpers;

namespace Velmora.Tests.Client.Model;

public sealed class ResourceAmountTests
{
    [Fact]
    public void What_a_view_writes_by_type_arrives_and_single_changes_are_told_once()
    {
        var amounts = new ResourceAmounts();
        // With updateAmountArray false the named value changes, but array, sum and observers wait
        // for UpdateAmountAndSum. Two changes therefore cause one notice.
        amounts.Set(ResourceTypes.Wood, 5, updateAmountArray: false);
        var byType = amounts.amount!;
        var told = 0;
        amounts.ObservePropertyByName(nameof(amounts.amount), () => told++);
        amounts.Set(ResourceTypes.Crop, 2, updateAmountArray: false);
        Assert.Equal((0, 0, 0), (byType[1], amounts.sum, told));
        amounts.UpdateAmountAndSum();
        Assert.Equal((5, 7, 1), (byType[1], amounts.sum, told));

        byType[3] = 7;
        // Writing goes the other way too: index 3 sets iron, and the sum follows at once, 5 + 7 +
        // 2 = 14.
        Assert.Equal((7, 14), (amounts.iron, amounts.sum));
    }

    /// <summary>
    /// The scarcest kind decides: 100 / 30 gives 3 and 100 / 50 gives 2, so the answer is 2. Kinds
    /// that cost 0 set no limit, hence int.MaxValue for a free cost, whereas a null cost gives 0.
    /// </summary>
    [Theory]
    [InlineData(new[] { 30, 0, 50, 0 }, 2)]
    [InlineData(new[] { 0, 0, 0, 0 }, int.MaxValue)]
    [InlineData(new[] { 101, 1, 1, 1 }, 0)]
    public void A_cost_fits_so_many_times_into_a_hundred_of_each(int[] cost, int times)
    {
        var other = new ResourceAmounts();
        for (var type = 1; type <= 4; type++)
            other.Set(type, cost[type - 1], updateAmountArray: true);
        Assert.Equal(times, new ResourceAmounts(100).Divide(other));
        Assert.Equal(0, new ResourceAmounts(100).Divide(null));
        Assert.True(new ResourceAmounts(100).IsMoreOrEqualThan(null));
    }

    [Theory]
    [InlineData(false, new[] { 10, 10, 10, 15 })]
    [InlineData(true, new[] { 0, 0, 0, 5 })]
    public void Entries_of_no_type_count_for_all(bool skipped, int[] sum)
    {
        // Type 0 adds its 10 to each of the four kinds, so crop reaches 10 + 5 = 15; the flag
        // leaves that entry out. Type 9, a missing type and null add nothing.
        ResourceAmount?[] entries =
        [
            Answers.Filled<ResourceAmount, ResourceAmountDTO>("""{"resourceType":{"id":0},"amount":10.9}"""),
            Answers.Filled<ResourceAmount, ResourceAmountDTO>("""{"resourceType":{"id":4},"amount":5}"""),
            Answers.Filled<ResourceAmount, ResourceAmountDTO>("""{"resourceType":{"id":9},"amount":5}"""),
            Answers.Filled<ResourceAmount, ResourceAmountDTO>("""{"amount":5}"""),
            null,
        ];
        Assert.Equal(sum, new ResourceAmounts(entries, skipped).GetAsArray());
        // The cast chooses the constructor for lists, since a bare null would not say which one is
        // meant.
        Assert.Equal([0, 0, 0, 0], new ResourceAmounts((IEnumerable<ResourceAmount>?)null).GetAsArray());
    }

    /// <summary>
    /// Storage is checked first: a cost of 801 is over the limit of 800 and is reported even when
    /// nine eaters exceed the free crop. Exactly 800 still fits, as do three eaters for a free crop
    /// of 3.
    /// </summary>
    [Theory]
    [InlineData(800, 0, 0, 801, 0, GeneralErrorType.ExtendGranary)]
    [InlineData(801, 0, 0, 801, 9, GeneralErrorType.ExtendWarehouseAndGranary)]
    [InlineData(0, 0, 801, 800, 9, GeneralErrorType.ExtendWarehouse)]
    [InlineData(0, 0, 0, 0, 4, GeneralErrorType.FreeCrop)]
    [InlineData(0, 0, 0, 0, 3, GeneralErrorType.None)]
    [InlineData(100, 0, 0, 0, 0, GeneralErrorType.NotEnoughResources)]
    [InlineData(99, 200, 300, 400, 0, GeneralErrorType.None)]
    public void An_action_can_be_paid_for_or_says_why_not(int wood, int clay, int iron, int crop, int eats, GeneralErrorType expected)
    {
        var village = Village(cropBalance: 0);
        var cost = new ResourceAmounts { wood = wood, clay = clay, iron = iron, crop = crop };
        Assert.Equal(expected, village.GetErrorType(cost, eats));
    }

    [Fact]
    public void Where_people_starve_saving_does_not_help()
    {
        // A cost of 500 fits the storage but not the 400 crop in stock. With a negative balance
        // waiting would not fill the gap, so this reason replaces NotEnoughResources.
        Assert.Equal(GeneralErrorType.NegativeCropProduction, Village(cropBalance: -1).GetErrorType(new(500), 0));
        Assert.Equal(GeneralErrorType.None, Village(cropBalance: -1).GetErrorType(null, 0));
        // A Resource that has had no answer yet refuses nothing.
        Assert.Equal(GeneralErrorType.None, new Resource().GetErrorType(new(500), 1));
    }

    /// <summary>
    /// The wood stock of 99.9 pays for 99 but not for 100.
    /// </summary>
    private static Resource Village(int cropBalance) => Answers.Filled<Resource, ResourceDTO>($$"""
        {"lumberStock":99.9,"clayStock":200,"ironStock":300,"cropStock":400,"maxStorageCapacity":800,"maxCropStorageCapacity":800,"freeCrop":3,"cropBalance":{{cropBalance}}}
        """);
}
