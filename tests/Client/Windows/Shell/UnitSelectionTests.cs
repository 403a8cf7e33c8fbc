/*
 * Tests the choice of troops, both through the selection page and on the amounts behind it. The
 * constructor builds one set of amounts that the tests hand to the page or change directly, and
 * Setup ties the page to such a set. The tests cover limits, totals, copies and the letting go of
 * an earlier set.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows;

namespace Velmora.Tests.Client.Shell;

public sealed class UnitSelectionTests : IDisposable
{
    private readonly WindowScreen screen = new();
    private readonly GenericUnitsSelection page;
    private readonly SelectableAmounts amounts;

    public UnitSelectionTests()
    {
        page = new Node("page", screen.Canvas).Add<GenericUnitsSelection>();
        var troops = new TroopAmounts(tribeId: 3, filterZero: false, includeHero: true);
        // The available units add up to 0 + 10 + 7 + 1 = 18. Kind 1 has none, so Setup picks kind
        // 2 as the first selected one.
        foreach (var (tid, amount) in new[] { (1, 0), (2, 10), (3, 7), (11, 1) })
            troops.AddTroop(new(3, tid, amount), force: true);
        amounts = new(troops);
    }

    public void Dispose() => screen.Dispose();

    [Theory]
    [InlineData(25, 10)]
    [InlineData(-3, 0)]
    [InlineData(4, 4)]
    public void Nobody_chooses_more_than_there_are(int asked, int chosen)
    {
        page.Setup(amounts, originVillage: null);
        Assert.Equal(2, page.selectedUnitInfo!.tid);

        page.selectedAmount = asked;
        var unit = amounts.GetUnit(2)!;
        // Asking for 25 of 10 gives 10 chosen and 0 remaining, while -3 gives 0 chosen and 10
        // remaining. The page reads back the limited number, not the one asked for.
        Assert.Equal((chosen, 10 - chosen, chosen, chosen), (unit.selectedAmount, unit.remainingAmount, page.selectedAmount, amounts.totalSelectedAmount));
        Assert.Equal(chosen > 0, page.confirmButtonEnabled);
    }

    [Fact]
    public void All_of_a_kind_are_taken_without_a_change_to_the_one_at_hand()
    {
        page.Setup(amounts, originVillage: null);
        page.ChangeAmount(2);
        page.FillTroops(amounts.GetUnit(3)!);
        Assert.Equal((2, 7, 9), (amounts.GetUnitSelectedAmount(2), amounts.GetUnitSelectedAmount(3), amounts.totalSelectedAmount));

        page.FillTroops(amounts.GetUnit(11)!);
        Assert.Equal(1, amounts.GetUnitSelectedAmount(11));
        // A second call for a kind that is already taken in full gives it back, so 1 becomes 0.
        page.FillTroops(amounts.GetUnit(11)!);
        Assert.Equal(0, amounts.GetUnitSelectedAmount(11));
    }

    [Fact]
    public void A_copy_shares_nothing_and_too_many_are_refused()
    {
        amounts.SetAvailableAsSelectedForAllUnits();
        Assert.Equal(18, amounts.totalSelectedAmount);
        var copy = new SelectableAmounts(amounts);
        copy.SetAvailableAmount(2, 3);
        copy.SetUnitSelectedAmount(3, -4);
        Assert.Equal((10, 7, 11), (amounts.GetUnitAvailableAmount(2), amounts.GetUnitSelectedAmount(3), copy.totalSelectedAmount));

        // The copy has only 3 of kind 2 left, so 5 throws here, whereas the page's own setter cuts
        // a number that is too large.
        Assert.Throws<InvalidOperationException>(() => copy.SetUnitSelectedAmount(2, 5));
        Assert.Equal((0, 10, 7), (amounts.GetUnitSet().T1, amounts.GetUnitSet().T2, amounts.GetUnitSet().T3));
    }

    [Fact]
    public void An_earlier_choice_of_troops_no_longer_moves_the_page()
    {
        page.Setup(amounts, originVillage: null);
        page.Setup(new(), originVillage: null);
        // Five chosen units would enable the button if the page still followed the first set.
        amounts.GetUnit(2)!.selectedAmount = 5;
        Assert.False(page.confirmButtonEnabled);
    }
}
