/*
 * Shows the troops of villages: how many of each unit, how strong they are and what they eat.
 * Views pass on a tribe with a list of counts, because a position in the list means a unit only
 * together with its tribe. UnitsAmountView turns such a list into named fields, and Strength works
 * out power and upkeep from it. VillageOverviewView leads down to the viewer's own villages,
 * grouped by tribe, with totals for each group.
 */
using System.Globalization;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>The troops that stand in a village.</summary>
internal sealed class TroopsView(Viewer viewer, Village village)
{
    public StandingTroopView ownTroopsAtTown => new(viewer, village);
    /// <summary>
    /// There is just one entry, the village's own troops, since no others are kept here.
    /// </summary>
    public IEnumerable<TroopsInVillageView> allTroopsInVillage => [new(village)];
}

internal sealed class StandingTroopView(Viewer viewer, Village village)
{
    private const int AtHome = 1;

    public PlayerView player => new(viewer, viewer.World.Owner(village));
    /// <summary>
    /// Origin, supply and current village are the same one, because these troops stand in their own
    /// village.
    /// </summary>
    public VillageView originVillage => new(viewer, village);
    public VillageView supplyVillage => new(viewer, village);
    public VillageView currentVillage => new(viewer, village);
    public int tribeId => village.Tribe;
    public int type => AtHome;
    public int consumption => village.TroopUpkeep;
    /// <summary>
    /// This form of Attack takes no player, unlike the one MilitaryRankView uses, so the two views
    /// need not show the same strength.
    /// </summary>
    public int attackPower => Strength.Attack(village.Tribe, village.Troops);
    public int defencePower => Strength.Defence(village.Tribe, village.Troops);
    public UnitsAmountView units => new(village.Troops);
}

internal sealed class TroopsInVillageView(Village village)
{
    public int tribeId => village.Tribe;
    public UnitsAmountView units => new(village.Troops);
    public int attackPower => Strength.Attack(village.Tribe, village.Troops);
    public int defencePower => Strength.Defence(village.Tribe, village.Troops);
}

internal sealed class TroopView(int tribe, IReadOnlyList<int> amounts)
{
    public int tribeId => tribe;
    public UnitsAmountView units => new(amounts);
}

/// <summary>How many of each unit: 1 to 10, and the hero.</summary>
internal sealed class UnitsAmountView(IReadOnlyList<int> amounts)
{
    /// <summary>
    /// Units count from 1 and the list from 0, so unit n is at n - 1. The list must have at least
    /// ten entries.
    /// </summary>
    public int t1 => amounts[0];
    public int t2 => amounts[1];
    public int t3 => amounts[2];
    public int t4 => amounts[3];
    public int t5 => amounts[4];
    public int t6 => amounts[5];
    public int t7 => amounts[6];
    public int t8 => amounts[7];
    public int t9 => amounts[8];
    public int t10 => amounts[9];
    /// <summary>
    /// The hero is the eleventh entry. A list that ends after ten units is allowed and counts as no
    /// hero.
    /// </summary>
    public int t11 => amounts.Count > 10 ? amounts[10] : 0;
}

internal sealed class ResearchedUnitView(int number, int smithyLevel)
{
    public string id => "t" + number.ToString(CultureInfo.InvariantCulture);
    public int level => smithyLevel;
}

/// <summary>How strong the troops are, here and on all ways. So far they only stand at home.</summary>
internal sealed class TroopsOverviewView(Village village)
{
    /// <summary>
    /// One shared object stands for all movements that don't happen. Its eleven zeros fill the same
    /// places as a real list, so its amount is 0.
    /// </summary>
    private static readonly TroopsPowerView Nobody = new(3, new int[11]);

    public TroopsPowerView ownTroopsPower => new(village.Tribe, village.Troops);
    public TroopsPowerView incomingAttacksRaidsPower => Nobody;
    public TroopsPowerView outgoingAttacksRaidsPower => Nobody;
    public TroopsPowerView returningPower => Nobody;
    public TroopsPowerView foreignTroopsPower => Nobody;
    public TroopsPowerView standingOutOfTownPower => Nobody;
    public TroopsPowerView incomingReinforcementsPower => Nobody;
    public TroopsPowerView outgoingReinforcementsPower => Nobody;
    public TroopsPowerView forwardedTroopsPower => Nobody;
}

internal sealed class TroopsPowerView(int tribe, IReadOnlyList<int> amounts)
{
    public int attack => Strength.Attack(tribe, amounts);
    public int defence => Strength.Defence(tribe, amounts);
    /// <summary>
    /// The hero counts as one head like any other unit.
    /// </summary>
    public int amount => amounts.Sum();
    public int cropConsumption => Strength.Upkeep(tribe, amounts);
}

/// <summary>All own troops, by tribe and then by village.</summary>
internal sealed class VillageOverviewView(Viewer viewer)
{
    public VillageTroopsView troops => new(viewer);
}

internal sealed class VillageTroopsView(Viewer viewer)
{
    public VillageOwnTroopsView ownTroops => new(viewer);
}

internal sealed class VillageOwnTroopsView(Viewer viewer)
{
    /// <summary>
    /// Villages are grouped by tribe first because counts may only be added within one tribe. A
    /// player without villages gets an empty list.
    /// </summary>
    public IEnumerable<TribeTroopsView> troopsByTribe => viewer.World.VillagesOf(viewer.Player)
        .GroupBy(village => village.Tribe)
        .Select(group => new TribeTroopsView(viewer, group.Key, [.. group]));
}

internal sealed class TribeTroopsView(Viewer viewer, int tribe, IReadOnlyList<Village> villages)
{
    public int tribeId => tribe;
    /// <summary>
    /// Adds up each place in the lists across the villages: 5 and 7 of the first unit give 12. Here
    /// each village must have all eleven entries, as the hero's place is read without a check.
    /// </summary>
    public TroopView totalTroops => new(tribe, [.. Enumerable.Range(0, 11).Select(unit => villages.Sum(village => village.Troops[unit]))]);
    public IEnumerable<TroopsByVillageView> troopsByVillage => villages.Select(village => new TroopsByVillageView(viewer, village));
}

internal sealed class TroopsByVillageView(Viewer viewer, Village home)
{
    public OwnVillageView village => new(viewer, home);
    public TroopView troops => new(home.Tribe, home.Troops);
}
