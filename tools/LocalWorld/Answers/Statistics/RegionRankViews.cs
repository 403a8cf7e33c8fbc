/*
 * Works out which alliance holds each region of the map and what that earns it.
 * RankedRegionView.All sorts the villages by region and makes one view for each region number, and
 * each view finds its leading alliance when it is built. VictoryPointsRankView counts the regions
 * of each holder from those views and ranks the holders.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>A region belongs to the alliance that most of its people follow.</summary>
internal sealed class RankedRegionView(Viewer viewer, int number, IReadOnlyList<Village> villages)
{
    /// <summary>
    /// Villages without an alliance can't lead but still count in population: with 300 people in
    /// one alliance, 200 in another and 500 in none, the first leads with a control of 0.3. A
    /// region with no allied village has no lead.
    /// </summary>
    private readonly IGrouping<int?, Village>? lead = villages.GroupBy(village => viewer.World.Owner(village).AllianceId).Where(static group => group.Key is not null)
        .MaxBy(static group => group.Sum(static village => village.People));

    public RegionView region => new(number);
    public AllianceView? alliance => Holder is { } holder ? new AllianceView(viewer, holder) : null;
    public int population => villages.Sum(static village => village.People);
    /// <summary>
    /// The lower bound of 1 avoids dividing by zero when the villages have no people.
    /// </summary>
    public double? control => lead is null ? null : (double)lead.Sum(static village => village.People) / Math.Max(1, population);
    public string? artefactName => viewer.World.State.Artefacts.Find(artefact => villages.Any(village => village.Id == artefact.VillageId)) is { } found
        ? Relics.TypeOf(found).Name
        : null;

    public Alliance? Holder => viewer.World.State.Alliances.Find(alliance => alliance.Id == lead?.Key);

    public static IEnumerable<RankedRegionView> All(Viewer viewer)
    {
        // A lookup gives an empty sequence for a missing key, so a region without villages still
        // gets its view.
        var villages = viewer.World.State.Villages.ToLookup(village => viewer.World.CellOf(village).Region);
        return Enumerable.Range(1, Names.Regions.Count).Select(number => new RankedRegionView(viewer, number, [.. villages[number]]));
    }
}

/// <summary>Each region brings its holder a victory point a day. Nobody knows who held it before, so today's holders count from the beginning.</summary>
internal sealed class VictoryPointsRankView(Viewer viewer)
{
    public object overview
    {
        get
        {
            // OfType drops regions without a holder. Equal counts are ordered by alliance id, and
            // the place is the position in this list, so equal holders get different ranks.
            var held = RankedRegionView.All(viewer).Select(static region => region.Holder).OfType<Alliance>().CountBy(static alliance => alliance)
                .OrderByDescending(static entry => entry.Value).ThenBy(static entry => entry.Key.Id).ToList();
            return Page.After(held, held.Count, null, static entry => entry.Key.Id, entry => new VPRankedAllianceView(viewer, held.IndexOf(entry) + 1, entry.Key, entry.Value));
        }
    }
}

internal sealed class VPRankedAllianceView(Viewer viewer, int place, Alliance holder, int held)
{
    public int rank => place;
    public AllianceView alliance => new(viewer, holder);
    public int points => held * viewer.World.Age;
    public int vpPerDay => held;
    public int regions => held;
}
