/*
 * Serves pieces of the map to clients. MapBlockView collects its cells once at construction and
 * derives the villages, the oases, the player's marches and a hash from that list. Each cell
 * becomes a MapCellView, which looks up what stands or grows there and boils it down to one type
 * number.
 */
using Velmora.LocalWorld.Land;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>A rectangle of the map. It may reach over the world's edge; what lies there keeps its own coordinates.</summary>
internal sealed class MapBlockView
{
    private const int Largest = 100;
    private readonly Viewer viewer;
    private readonly List<Cell> area = [];

    public MapBlockView(Viewer viewer, int xMin, int yMin, int xMax, int yMax)
    {
        // Both ends are inclusive, so a difference of 99 makes 100 cells and is the most allowed.
        // The subtraction is done in long because extreme int coordinates would overflow and slip
        // past the limit.
        if (xMax < xMin || yMax < yMin || (long)xMax - xMin >= Largest || (long)yMax - yMin >= Largest)
            throw new RefusedException($"A piece of the map has 1 to {Largest} cells along each side.");

        (this.viewer, this.xMin, this.yMin, this.xMax, this.yMax) = (viewer, xMin, yMin, xMax, yMax);
        // Row by row, x fastest. The hash folds villages and oases in this order, so the same
        // rectangle has to be walked the same way each time.
        for (var y = yMin; y <= yMax; y++)
        {
            for (var x = xMin; x <= xMax; x++)
                area.Add(viewer.World.Terrain[x, y]);
        }
    }

    public int xMin { get; }
    public int yMin { get; }
    public int xMax { get; }
    public int yMax { get; }

    /// <summary>Changes when a village or an oasis does, so that clients fetch those only then.</summary>
    public string hash
    {
        get
        {
            // Villages enter with people, owner, alliance and name, with 0 for no alliance. A
            // value that clients show but that is missing here would not make them fetch again.
            var hash = Villages.Aggregate(17u, (sum, village) =>
                Chance.Hash(Chance.Hash((int)Chance.Hash((int)sum, village.People, village.PlayerId), viewer.World.Owner(village).AllianceId ?? 0, 0), village.Name));
            // A taken oasis enters with its holder and a free one with its animals, so both a
            // conquest and a change among the animals alter the result. It is written as eight hex
            // digits.
            return Oases.Aggregate(hash, (sum, oasis) => Chance.Hash((int)sum, oasis.Id, oasis.VillageId ?? Animals(oasis))).ToString("x8");
        }
    }

    public IEnumerable<MapPlayerDataView> playerData => MapPlayerDataView.In(viewer, area.Select(cell => cell.Id).ToHashSet());
    public IEnumerable<VillageView> villages => Villages.Select(village => new VillageView(viewer, village));
    public IEnumerable<OasisInterfaceView> oases => Oases.Select(oasis => OasisInterfaceView.Of(viewer, oasis));
    public IEnumerable<MapCellView> cells => area.Select(cell => new MapCellView(viewer, cell));

    /// <summary>
    /// Folds the amounts one after the other, so the same number of another kind of animal gives
    /// another value, bar a collision.
    /// </summary>
    private int Animals(Oasis oasis) => viewer.World.Wilderness.Animals(oasis).Aggregate(0, static (sum, amount) => (int)Chance.Hash(sum, amount, 0));

    private IEnumerable<Village> Villages => area.Select(cell => viewer.World.VillageAt(cell.Id)).OfType<Village>();
    private IEnumerable<Oasis> Oases => area.Select(viewer.World.OasisAt).OfType<Oasis>();
}

internal sealed class MapCellView(Viewer viewer, Cell cell)
{
    /// <summary>
    /// The numbers, 1 to 5, go out to clients through type, so the order of the names must not
    /// change.
    /// </summary>
    private enum Kind
    {
        Village = 1,
        Valley,
        FreeOasis,
        OccupiedOasis,
        Wilderness,
    }

    /// <summary>
    /// Village and oasis are looked up once and shared by type, village and oasis.
    /// </summary>
    private readonly Village? standing = viewer.World.VillageAt(cell.Id);
    private readonly Oasis? growing = viewer.World.OasisAt(cell);

    public int id => cell.Id;
    public int x => cell.X;
    public int y => cell.Y;
    public int type => (int)Occupant;

    public int groundType => (int)cell.Ground;
    public int? regionId => cell.Region == 0 ? null : cell.Region;
    public int landDistribution => cell.Layout;
    public VillageView? village => standing is null ? null : new VillageView(viewer, standing);
    public OasisInterfaceView? oasis => growing is null ? null : OasisInterfaceView.Of(viewer, growing);
    /// <summary>
    /// Shapes are numbered from 1, with 0 for none: shape 1 is Shape.All[0].
    /// </summary>
    public IEnumerable<MapShapeView>? shapes => cell.Shape == 0 ? null : [new(Shape.All[cell.Shape - 1])];

    /// <summary>
    /// The first match wins, so the order matters: a village comes before an oasis, and a free
    /// oasis must be tested before the arm that takes any oasis. The kind of ground decides only
    /// when neither is there.
    /// </summary>
    private Kind Occupant => (standing, growing, cell.Kind) switch
    {
        (not null, _, _) => Kind.Village,
        (_, { VillageId: null }, _) => Kind.FreeOasis,
        (_, not null, _) => Kind.OccupiedOasis,
        (_, _, CellKind.Valley) => Kind.Valley,
        _ => Kind.Wilderness,
    };
}

internal sealed class MapShapeView(Shape shape)
{
    public int id => shape.Id;
    public int width => shape.Width;
    public int height => shape.Height;
    public string name => shape.Name;
}
