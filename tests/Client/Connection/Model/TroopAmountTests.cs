/*
 * Checks the sets of units that hold amounts, totals and losses by tribe and unit number. A
 * TroopAmounts is built empty or from a UnitsAmount, and flags settle whether zeros, the hero and
 * unknown amounts get an entry. The tests change a set and then compare its entries with its
 * total, which have to agree. TroopAmountsInBattle adds casualties, from which the survivors are
 * worked out.
 */
using DODezade.GraphQL.DTO;
using DODezade.Scripts.DataManagementHelpers;

namespace Velmora.Tests.Client.Model;

public sealed class TroopAmountTests
{
    [Theory]
    [InlineData(true, 0, 5, 5)] // an empty entry says nothing to a set without empty ones
    [InlineData(false, 0, 0, 0)]
    [InlineData(false, -1, 0, 0)]
    [InlineData(true, 8, 8, 8)]
    public void Setting_a_unit_keeps_the_total(bool leavesOutEmpty, int amount, int unit, int total)
    {
        var troops = new TroopAmounts(tribeId: 3, leavesOutEmpty, includeHero: true);
        troops.SetUnitAmount(3, 4, 5);
        troops.SetUnitAmount(3, 4, amount);
        // A negative amount is kept as 0, so it cannot pull the total down.
        Assert.Equal((unit, total), (troops.GetUnitAmount(4), troops.totalAmount));
        // The key joins tribe and unit, (3 - 1) * 10 + 4 = 24, and the second call changes the
        // same entry.
        Assert.Equal(24, Assert.Single(troops.infos).Key);
    }

    [Fact]
    public void Secret_troops_are_unknown_or_left_out()
    {
        Assert.Empty(new TroopAmounts(null, 1, filterZero: false, includeHero: true, allowUnknown: false).infos);

        var secret = new TroopAmounts(null, 1, filterZero: true, includeHero: true, allowUnknown: true);
        // Unknown units keep their entries, hero included, although zeros are filtered: -1 is not
        // zero. The totals leave them out.
        Assert.Equal(11, secret.infos.Count);
        Assert.Equal((-1, 0, 0), (secret.GetUnitAmount(1), secret.totalAmount, secret.GetTotalAmount()));

        secret.SetMinimumTo(0);
        Assert.Equal((0, 0), (secret.GetUnitAmount(1), secret.totalAmount));
    }

    [Fact]
    public void A_cleared_set_has_nobody_left()
    {
        var troops = new TroopAmounts(Units("""{"t1":5,"t2":1}"""), 1, filterZero: true, includeHero: true, allowUnknown: false);
        troops.Clear(setEverythingToZero: true);
        Assert.Equal((0, 0, 0), (troops.GetUnitAmount(1), troops.GetTotalAmount(), troops.totalAmount));
    }

    [Fact]
    public void Troops_are_compared_and_added_by_kind()
    {
        var few = new TroopAmounts(Units("""{"t1":5,"t11":1}"""), 1, true, true, false);
        var many = new TroopAmounts(1, true, includeHero: false);
        many.Add(few);
        many.Add(few);
        many.Add(null);
        // The receiving set takes no hero, so the hero of the other one is dropped, and adding
        // null changes nothing.
        Assert.Equal((10, 0, 10), (many.GetUnitAmount(1), many.GetUnitAmount(11), many.totalAmount));
        Assert.Equal(5, few.GetUnitAmount(1));
        // Ten of t1 cover the five, but the hero is missing.
        Assert.False(many.ContainsFully(few));

        var same = new TroopAmounts(Units("""{"t1":5,"t11":1}"""), 1, true, true, false);
        Assert.True(few.Equals(same));
        same.GetUnit(1)!.unitLevel = 2;
        // Equality takes in the unit level as well as the amounts.
        Assert.False(few.Equals(same));

        many.ChangeTribe(2);
        // Changing the tribe also changes the keys: unit 1 of tribe 2 is now found under 11.
        Assert.Equal("truppen.tid11p", many.infos[11].translateKey);
    }

    [Fact]
    public void Survivors_are_those_who_came_without_the_dead()
    {
        var side = new TroopAmountsInBattle(Units("""{"t1":10,"t2":10,"t3":10}"""), 1, false, true, true);
        side.SetSurvived();
        // Without casualties there is nothing to work out, so survived stays null. SetCasualties
        // has to come first.
        Assert.Null(side.survived);

        side.SetCasualties(Units("""{"t1":-12,"t2":-4}"""));
        side.SetSurvived();
        // Losses count by size, whatever their sign: 10 - 4 leaves 6, 10 - 12 stops at 0, and a
        // unit without losses stays at 10.
        Assert.Equal([0, 6, 10], new[] { 1, 2, 3 }.Select(unit => side.survived![unit]));
    }

    private static UnitsAmount Units(string answer) => Answers.Filled<UnitsAmount, UnitsAmountDTO>(answer);
}
