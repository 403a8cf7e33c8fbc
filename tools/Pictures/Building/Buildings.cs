using System.Globalization;

namespace Velmora.Pictures;

/// <summary>The table of buildings, and their pictures.</summary>
public static class Buildings
{
    /// <summary>A place that is being built on; also shown for whatever has no line in the table.</summary>
    public const int Site = -1;

    /// <summary>The side of a picture at full size, and how many of its pixels a unit takes.</summary>
    public const int PictureSize = 256;
    private const float UnitSize = 40;

    private static readonly Dictionary<int, (string Name, List<PartLine> Parts)> Table = Read();

    /// <summary>Fields look alike for all tribes, so they lie on the ground that they work.</summary>
    private static readonly Dictionary<int, Material> FieldGround = new()
    {
        [1] = new(Nature.Grass, "#4f6f2e", "#67803a", "#7d8a48"),
        [2] = new(Nature.Dirt, "#cc8a56", "#b56f44"),
        [3] = new(Nature.Dirt, "#8d8458", "#75704a"),
        [4] = new(Nature.Dirt, "#b48c48", "#9c7640"),
    };

    public static IEnumerable<int> Types => Table.Keys;

    public static string Name(int type) => Table[type].Name;

    /// <summary>What stands on the plot. <paramref name="type"/> is the number of the building or, for a wonder, of its picture.</summary>
    public static PartLine[] PartsOf(int type, int stage) => [.. Table.GetValueOrDefault(type, Table[Site]).Parts.Where(part => part.IsIn(stage))];

    public static SKBitmap Draw(Tribe tribe, int type, IEnumerable<PartLine> parts, int stage, int size, Lighting light)
    {
        var builder = tribe.MakeBuilder(7 + type, stage);
        foreach (var part in parts)
            part.Build(builder);
        var scale = size / (float)PictureSize;
        var view = Viewpoint.Village(size, size, UnitSize * scale, size / 2f, size * 0.755f);
        return new Shot(builder, view) { Ground = Plot(FieldGround.GetValueOrDefault(type, builder.Look.Plot), type), Quality = Shot.Standard.For(size) }.Draw(light);
    }

    /// <summary>The tribe's ground, with a ragged edge about the plot.</summary>
    public static Material Plot(Material ground, int seed, float radius = 2.05f) => new((Material _, ref Surface point) =>
    {
        var (x, y) = (point.Place.X, point.Place.Y);
        var away = MathF.Max(MathF.Abs(x), MathF.Abs(y)) * 0.55f + MathF.Sqrt(x * x + y * y) * 0.45f;
        away += (Clouds(x * 1.4f, y * 1.4f, seed, 3) - 0.5f) * 0.8f + (Spots(x * 11, y * 11, seed + 9) - 0.5f) * 0.2f;
        point.Alpha = Numbers.Step(radius + 0.10f, radius - 0.10f, away);
        if (point.Alpha > 0)
            ground.Pattern(ground, ref point);
    })
    {
        Grain = 0.02f,
    };

    private static Dictionary<int, (string Name, List<PartLine> Parts)> Read()
    {
        var table = new Dictionary<int, (string Name, List<PartLine> Parts)>();
        List<PartLine> parts = [];
        var number = 0;
        foreach (var line in Texts.Lines("buildings"))
        {
            number++;
            try
            {
                if (line.Length == 0 || line.StartsWith('#'))
                    continue;
                if (line.StartsWith(' '))
                {
                    parts.Add(new(line));
                    continue;
                }
                var (type, name) = line.Split(' ', 2) is [var first, var rest] ? (first, rest) : throw new FormatException($"\"{line}\" needs a number and a name.");
                table.Add(int.Parse(type, CultureInfo.InvariantCulture), (name, parts = []));
            }
            catch (FormatException exception)
            {
                throw new FormatException($"buildings.txt, line {number}: {exception.Message}");
            }
        }
        return table;
    }
}
