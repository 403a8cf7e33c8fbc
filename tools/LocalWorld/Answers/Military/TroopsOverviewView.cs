/*
 * Sums up attack, defence, number and crop use for troops at home, guests, garrisons and marches
 * of one village. TroopsOverviewView sorts the marches into kinds once, and each property then
 * picks its kind from that list and hands the forces to TroopsPowerView, which does the sums. The
 * further views go from the player's villages to tribes and then to single villages, and end in
 * TroopView.
 */
using System.Globalization;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>How strong the troops are, here and on all ways. Of those who march, it counts the groups.</summary>
internal sealed class TroopsOverviewView(GameWorld world, Village village)
{
    /// <summary>
    /// The village's own marches are added from its own list, so those that also lead to it are
    /// left out of the first part; otherwise they would count twice. The kind is worked out as seen
    /// from this village.
    /// </summary>
    private readonly List<(string? Kind, Village Home, March March)> marches =
    [
        .. world.Marches.To(village).Where(entry => entry.Home != village).Concat(village.Marches.Select(march => (Home: village, March: march)))
            .Select(entry => (MovingTroopView.KindFor(village, entry.Home, entry.March), entry.Home, entry.March)),
    ];

    /// <summary>With those in the village's own oases, as the list behind it has them.</summary>
    public TroopsPowerView ownTroopsPower => new([(world.Owner(village), village.Tribe, village.Troops), .. Garrisons(inOwnOases: true)]);

    /// <summary>Captives only count among the men: whoever has nobody else there must find the way to them, but they fight for nobody.</summary>
    public TroopsPowerView foreignTroopsPower
    {
        get
        {
            // Guests whose home is this village are its own men and are left out. With 30 men
            // among the helpers and 5 captives the amount is 35, while attack, defence and crop
            // use come from the 30 alone.
            var helpers = world.GuestsOf(village).Where(guest => guest.HomeId != village.Id).Select(world.ForceOf).ToList();
            return new(helpers, helpers.Sum(helper => helper.Units.Sum()) + village.Captives);
        }
    }

    public TroopsPowerView standingOutOfTownPower => new([.. Garrisons(inOwnOases: false)]);
    /// <summary>
    /// Tells only how many attacks come. The empty list keeps attack, defence and crop use at 0, so
    /// nothing about their strength gets out.
    /// </summary>
    public TroopsPowerView incomingAttacksRaidsPower => new([], marches.Count(entry => entry.Kind == "INCOMING_ATTACK"));
    public TroopsPowerView outgoingAttacksRaidsPower => Of("OUTGOING_ATTACK");
    public TroopsPowerView returningPower => Of("INCOMING_RETURNING");
    public TroopsPowerView incomingReinforcementsPower => Of("INCOMING_REINFORCEMENT");
    public TroopsPowerView outgoingReinforcementsPower => Of("OUTGOING_REINFORCEMENT");
    public TroopsPowerView forwardedTroopsPower => Of("FORWARDED");

    /// <summary>
    /// Splits the garrisons by whether their cell is an oasis of this village; the two calls with
    /// true and false together cover each garrison once.
    /// </summary>
    private IEnumerable<(Player Owner, int Tribe, int[] Units)> Garrisons(bool inOwnOases) => world.GarrisonsOf(village)
        .Where(entry => world.IsInOasisOf(village, entry.CellId) == inOwnOases)
        .Select(entry => world.ForceOf(entry.Garrison));

    private TroopsPowerView Of(string kind)
    {
        // Each march is valued with the owner and tribe of its home village, which may be a
        // foreign one. Three marches of 50 men give an amount of 3, not 150.
        var found = marches.Where(entry => entry.Kind == kind).Select(entry => (world.Owner(entry.Home), entry.Home.Tribe, entry.March.Units)).ToList();
        return new TroopsPowerView(found, found.Count);
    }
}

/// <param name="number">What counts in place of all men.</param>
internal sealed class TroopsPowerView(IReadOnlyList<(Player Owner, int Tribe, int[] Units)> troops, int? number = null)
{
    public int attack => troops.Sum(troop => Strength.Attack(troop.Owner, troop.Tribe, troop.Units));
    public int defence => troops.Sum(troop => Strength.Defence(troop.Owner, troop.Tribe, troop.Units));
    /// <summary>
    /// A given number wins even when it is 0; only null leads to counting the men.
    /// </summary>
    public int amount => number ?? troops.Sum(troop => troop.Units.Sum());
    public int cropConsumption => troops.Sum(troop => Strength.Upkeep(troop.Tribe, troop.Units));
}

internal sealed class ResearchedUnitView(int number, int smithyLevel)
{
    public string id => "t" + number.ToString(CultureInfo.InvariantCulture);
    public int level => smithyLevel;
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
    /// The tribe of the village decides the group, not that of the player, so one player can have
    /// several entries.
    /// </summary>
    public IEnumerable<TribeTroopsView> troopsByTribe => viewer.World.VillagesOf(viewer.Player)
        .GroupBy(village => village.Tribe)
        .Select(group => new TribeTroopsView(viewer, group.Key, [.. group]));
}

internal sealed class TribeTroopsView(Viewer viewer, int tribe, IReadOnlyList<Village> villages)
{
    public int tribeId => tribe;
    /// <summary>
    /// Adds up the places 0 to 10 over the villages, so each troop array needs at least 11 entries.
    /// </summary>
    public TroopView totalTroops => new(tribe, [.. Enumerable.Range(0, 11).Select(unit => villages.Sum(village => village.Troops[unit]))]);
    public IEnumerable<TroopsByVillageView> troopsByVillage => villages.Select(village => new TroopsByVillageView(viewer, village));
}

internal sealed class TroopsByVillageView(Viewer viewer, Village home)
{
    public OwnVillageView village => new(viewer, home);
    public TroopView troops => new(home.Tribe, home.Troops);
}
