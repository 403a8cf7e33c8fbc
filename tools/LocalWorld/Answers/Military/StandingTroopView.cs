/*
 * Shows troops that stand still, be it at home, as support, as captives or as the animals in a
 * village. At lists who is in a village and its oases, and Elsewhere lists a village's own troops
 * in other places; the two divide on oases, so that troops in a village's own oasis appear only
 * under At. Both build views from a garrison, its home and its place, and strength and upkeep are
 * computed from these on reading.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>Troops of one village that stand in one place.</summary>
internal sealed class StandingTroopView(Viewer viewer, Village home, Place place, Garrison troop, int kind, int? tribe = null)
{
    /// <summary>
    /// These numbers go out to clients as type and also form the last digit of Key, so they have to
    /// stay below 10.
    /// </summary>
    private const int Home = 1;
    private const int Support = 2;
    private const int Captive = 4;

    /// <summary>Tells it from all others in a list.</summary>
    public int Key => place.Cell.Id * 1000 + home.Id * 10 + kind;

    public PlayerView player => new(viewer, viewer.World.Owner(home));
    public VillageView originVillage => new(viewer, home);
    /// <summary>
    /// The lord of the place feeds its guests; where a place has no lord, the home village is named
    /// instead.
    /// </summary>
    public VillageView supplyVillage => new(viewer, place.Lord ?? home);
    public object currentVillage => place.Village is { } village ? new VillageView(viewer, village) : new OasisAsVillageView(viewer, place.Oasis!);
    /// <summary>
    /// The given tribe overrides that of the home, which lets animals in a village count as nature
    /// and not as the owner's people.
    /// </summary>
    public int tribeId => tribe ?? home.Tribe;
    public int type => kind;
    /// <summary>
    /// Garrisons made up for a view, as in AtHome, set no start, so their time is null.
    /// </summary>
    public long? time => troop.Since > 0 ? troop.Since : null;

    /// <summary>Captives are fed from home.</summary>
    public int consumption => troop.IsCaptive && home.PlayerId != viewer.Player.Id ? 0
        : viewer.World.Eaten(troop.IsCaptive ? home : place.Lord ?? home, Strength.Upkeep(tribeId, troop.Units));

    /// <summary>
    /// Strength takes the owner of the home, not the lord of the place, so support counts with its
    /// sender's strength.
    /// </summary>
    public int attackPower => Strength.Attack(viewer.World.Owner(home), tribeId, troop.Units);
    public int defencePower => Strength.Defence(viewer.World.Owner(home), tribeId, troop.Units);
    public UnitsAmountView units => new(troop.Units);

    /// <summary>
    /// Troops at home are not kept as a garrison, so one is made for the view, with the village as
    /// both home and place.
    /// </summary>
    public static StandingTroopView AtHome(Viewer viewer, Village village) =>
        new(viewer, village, viewer.World.PlaceAt(viewer.World.CellOf(village).Id), new Garrison { HomeId = village.Id, Units = village.Troops }, Home);

    /// <summary>All who stand in a village and in its oases, with the list that they belong to.</summary>
    public static IEnumerable<(string Kind, StandingTroopView View)> At(Viewer viewer, Village village)
    {
        var world = viewer.World;
        yield return ("OWN", AtHome(viewer, village));
        // Animals get an entry of their own, and only if there are some, whereas the village's own
        // troops are listed even when none are there.
        if (village.Animals.Sum() > 0)
            yield return ("NATURE", new StandingTroopView(viewer, village, world.PlaceAt(world.CellOf(village).Id),
                new Garrison { HomeId = village.Id, Units = village.Animals }, Support, Tribes.Nature));
        // The village's own cell comes first, then its oases. A place without guests may have null
        // for them.
        foreach (var place in world.OasesOf(village).Select(oasis => oasis.Cell.Id).Prepend(world.CellOf(village).Id).Select(world.PlaceAt))
        {
            foreach (var guest in place.Guests ?? [])
            {
                // Captivity is tested first, so a captive is listed as such wherever he is held.
                // Other guests in the village are support; in an oasis it depends on whether they
                // come from this village.
                var kind = guest.IsCaptive ? "CAPTURED" : place.Village is not null ? "SUPPORT" : guest.HomeId == village.Id ? "OASIS_OWN" : "OASIS_SUPPORT";
                yield return (kind, Of(viewer, place, guest));
            }
        }
    }

    /// <summary>A village's own troops in other places; those in its oases belong to the village.</summary>
    public static IEnumerable<StandingTroopView> Elsewhere(Viewer viewer, Village home) => viewer.World.GarrisonsOf(home)
        .Where(entry => !viewer.World.IsInOasisOf(home, entry.CellId))
        .Select(entry => Of(viewer, viewer.World.PlaceAt(entry.CellId), entry.Garrison));

    /// <summary>
    /// The guest's home must still exist. The number says just captive or support; the finer split
    /// for oases is left to the text that At returns.
    /// </summary>
    private static StandingTroopView Of(Viewer viewer, Place place, Garrison guest) =>
        new(viewer, viewer.World.FindVillage(guest.HomeId)!, place, guest, guest.IsCaptive ? Captive : Support);
}
