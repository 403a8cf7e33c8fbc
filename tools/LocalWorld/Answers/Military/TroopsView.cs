/*
 * Lists the troops in and around one village, as sums by tribe or as pages of single groups. The
 * paged methods filter first, then sort where an order can be chosen, and hand the result to
 * Page.After with a key from which the cursors are made. MovingTroopView and StandingTroopView
 * decide the kinds that the filters compare with. Unit numbers end up in UnitsAmountView, which
 * turns a list into one property per unit.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>The troops that stand in a village, come to it or leave it.</summary>
internal sealed class TroopsView(Viewer viewer, Village village)
{
    private readonly GameWorld world = viewer.World;

    public StandingTroopView ownTroopsAtTown => StandingTroopView.AtHome(viewer, village);

    /// <summary>Own troops, caught animals and helpers, by tribe.</summary>
    public IEnumerable<TroopsInVillageView> allTroopsInVillage
    {
        get
        {
            // Animals enter as a force of the nature tribe under the viewer's name, so that they
            // can be summed like the rest. Captives stay out, as they don't belong to the
            // village's strength.
            List<(Player Owner, int Tribe, int[] Units)> all =
            [
                (viewer.Player, village.Tribe, village.Troops), (viewer.Player, Tribes.Nature, village.Animals),
                .. village.Guests.Where(guest => !guest.IsCaptive).Select(world.ForceOf),
            ];
            // Only the nature group is dropped when there are no animals. The village's own tribe
            // stays in the list even with no men at home.
            return all.GroupBy(static troop => troop.Tribe)
                .Select(static tribe => new TroopsInVillageView(tribe.Key, [.. tribe]))
                .Where(troop => troop.tribeId != Tribes.Nature || village.Animals.Sum() > 0);
        }
    }

    public object moving(string? after, int first, MovingTroopsFilter? filter, string? sortOrder)
    {
        // Marches from the village itself come from its own list, so they are skipped among the
        // arriving ones and appear once. A march without a kind is dropped. A missing or empty
        // filter lets every kind through.
        var found = world.Marches.To(village).Where(entry => entry.Home != village).Concat(village.Marches.Select(march => (Home: village, March: march)))
            .Where(entry => MovingTroopView.KindFor(village, entry.Home, entry.March) is { } kind
                && (filter?.types is not { Length: > 0 } types || types.Contains(kind)));
        // The march's id is the key in the cursor, so a page can go on behind the same march after
        // others have come or gone.
        return Page.After(Sort(found, sortOrder), first, after, entry => entry.March.Id, entry => new MovingTroopView(viewer, entry.Home, entry.March));
    }

    public object standingAtTown(string? after, int first, StandingAtTownTroopsFilter? filter)
    {
        // As with marches, no types or an empty list means no restriction.
        var found = StandingTroopView.At(viewer, village).Where(entry => filter?.types is not { Length: > 0 } types || types.Contains(entry.Kind));
        return Page.After(found.Select(entry => entry.View), first, after, view => view.Key, view => view);
    }

    public object standingOutOfTown(string? after, int first) =>
        Page.After(StandingTroopView.Elsewhere(viewer, village), first, after, view => view.Key, view => view);

    /// <summary>
    /// An unknown or missing order falls back to the earliest arrival. Marches with the same mark
    /// are ordered by arrival, also when the marks run downwards.
    /// </summary>
    private static IEnumerable<(Village Home, March March)> Sort(IEnumerable<(Village Home, March March)> found, string? order) => order switch
    {
        "latestArrivingFirst" => found.OrderByDescending(entry => entry.March.ArrivesAt),
        "markerStatusAsc" => found.OrderBy(entry => entry.March.Mark).ThenBy(entry => entry.March.ArrivesAt),
        "markerStatusDesc" => found.OrderByDescending(entry => entry.March.Mark).ThenBy(entry => entry.March.ArrivesAt),
        "earliestSentFirst" => found.OrderBy(entry => entry.March.StartedAt),
        "latestSentFirst" => found.OrderByDescending(entry => entry.March.StartedAt),
        _ => found.OrderBy(entry => entry.March.ArrivesAt),
    };
}

internal sealed record MovingTroopsFilter(string[]? types);

internal sealed record StandingAtTownTroopsFilter(string[]? types);

internal sealed class TroopsInVillageView(int tribe, IReadOnlyList<(Player Owner, int Tribe, int[] Units)> troops)
{
    public int tribeId => tribe;
    /// <summary>
    /// Adds up each unit over the forces by its index from 0; every array must reach up to the
    /// index before Units.Hero.
    /// </summary>
    public UnitsAmountView units => new([.. Enumerable.Range(0, Units.Hero).Select(unit => troops.Sum(troop => troop.Units[unit]))]);
    public int attackPower => troops.Sum(static troop => Strength.Attack(troop.Owner, troop.Tribe, troop.Units));
    public int defencePower => troops.Sum(static troop => Strength.Defence(troop.Owner, troop.Tribe, troop.Units));
}

internal sealed class TroopView(int tribe, IReadOnlyList<int> amounts)
{
    public int tribeId => tribe;
    public UnitsAmountView units => new(amounts);
}

/// <summary>How many of each unit: 1 to 10, and the hero. Without numbers, nobody is to know.</summary>
internal sealed class UnitsAmountView(IReadOnlyList<int>? amounts)
{
    public int? t1 => At(1);
    public int? t2 => At(2);
    public int? t3 => At(3);
    public int? t4 => At(4);
    public int? t5 => At(5);
    public int? t6 => At(6);
    public int? t7 => At(7);
    public int? t8 => At(8);
    public int? t9 => At(9);
    public int? t10 => At(10);
    public int? t11 => At(11);

    /// <summary>
    /// Units count from 1 but the list from 0, so t10 reads amounts[9]. With a list of 10 numbers
    /// t11 gives 0, while a missing list gives null for each unit.
    /// </summary>
    private int? At(int unit) => amounts is null ? null : unit <= amounts.Count ? amounts[unit - 1] : 0;
}
