using System.IO;
using System.Threading;
using System.Threading.Tasks;
using Velmora.Engine;

namespace Velmora.Pictures;

/// <summary>
/// What a new player sees in the first minutes: the village, its fields and the map around it. These pictures are drawn when the
/// program is built and lie beside it, so they are there at once.
/// </summary>
public static class FirstPictures
{
    /// <summary>Whose village it is. Others see its pictures in place of their own until those are drawn.</summary>
    public const int Tribe = 3;

    /// <summary>The stages of its wall and its fields.</summary>
    internal const int WallStage = 2;
    internal const int FieldStage = 1;

    /// <summary>The kind of land on which players begin, with fields that nobody has worked on.</summary>
    private const int EvenLand = 3;

    /// <summary>Who looks out of the corner of the screen: the hero of the local world's player.</summary>
    private const string FirstHero =
        "heroes/female,base-light,jaw4-light,eyes1-green,nose3-light,mouth1-light,ears0-light,brows2-red,front-hair6-red,basic-clothing-green";

    /// <summary>Its name tells the whole face, which is too long for a file deep inside a player's folders on Windows.</summary>
    private const string FirstHeroFile = "heroes/first";

    /// <summary>Pixels for a canvas unit and for a cell of the map. Where a device has fewer, the pictures are shrunk.</summary>
    private const float Scale = 2;
    private const float CellScale = 114;

    /// <summary>The village in the middle of its fields is larger than on the map.</summary>
    private const float FieldsCellScale = 256;

    /// <summary>Marks what was shrunk from a larger picture.</summary>
    private const string Half = "-half";

    /// <summary>Small pictures leave workers idle, so some are drawn side by side.</summary>
    private const int AtOnce = 4;

    /// <summary>After so many new ones the reader of the build hears of it.</summary>
    private const int Step = 50;

    /// <summary>The village's buildings with their stages.</summary>
    private static readonly (int Type, int Stage)[] Stages =
        [(5, 0), (8, 0), (10, 2), (11, 2), (13, 1), (15, 3), (16, 1), (17, 2), (18, 0), (19, 1), (20, 1), (21, 0), (22, 1), (23, 1), (24, 0), (25, 2), (37, 1), (46, 0)];

    private static readonly Lazy<Dictionary<string, int>> Widths = new(static () => All().ToDictionary(
        static entry => entry.Name, static entry => Sizes.For(Catalogue.Find(entry.Name)!.Size.Width * entry.Scale)));

    /// <summary>Where they lie beside the program.</summary>
    internal static PictureFolder Shipped { get; } = new(Path.Combine(Assets.Folder, "drawn"));

    public static IEnumerable<string> Names => Widths.Value.Keys;

    /// <summary>It lies beside the program.</summary>
    public static bool Has(string name) => Widths.Value.TryGetValue(name, out var width) && Shipped.FileOf(FileNameOf(name), width) is not null;

    /// <summary>What a picture is called in <see cref="Shipped"/>.</summary>
    internal static string FileNameOf(string name) => name == FirstHero ? FirstHeroFile : name;

    /// <summary>The stage in which this type of building comes with the program.</summary>
    internal static int StageOf(int type) => Array.Find(Stages, building => building.Type == type).Stage;

    /// <summary>Writes them into a folder. What was drawn before, by whatever copy of the program, is only copied.</summary>
    public static void Save(string folder, Action<string> tell)
    {
        var (kept, shipped) = (new PictureFolder(GamePictures.UserFolder), new PictureFolder(folder));
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
        var drawn = 0;
        Parallel.ForEach(Widths.Value, new() { MaxDegreeOfParallelism = AtOnce }, entry =>
        {
            var (name, width) = entry;
            var recipe = Catalogue.Find(name)!;
            var file = FileNameOf(name);
            var key = Fingerprint.Of(recipe);
            Save(file, width, key, () =>
            {
                if (Interlocked.Increment(ref drawn) % Step == 1)
                    tell($"Drawing pictures: {drawn} ...");
                return recipe.Draw(width / recipe.Size.Width);
            });
            // On most displays a canvas unit is one pixel, and shrinking a picture takes longer than opening it.
            Save(file, width / 2, key + Half, () =>
            {
                using var shrunk = shipped.Find(file, width / 2)!;
                return SKBitmap.FromImage(shrunk);
            });
        });
        tell($"{Widths.Value.Count} pictures for the first minutes, {drawn} of them new.");

        void Save(string file, int width, string key, Func<SKBitmap> draw)
        {
            if (kept.FileOf(key, width) is { } finished)
            {
                shipped.Keep(file, width, finished);
                return;
            }
            using var picture = draw();
            kept.Keep(key, width, picture);
            shipped.Keep(file, width, picture);
        }
    }

    private static IEnumerable<(string Name, float Scale)> All() =>
        Village().Concat(Beginnings()).SelectMany(static name => new[] { name, name + Name.Night }).Append(FirstHero).Concat(WithLights(Fields())).Select(static name => (name, Scale))
            .Concat(WithLights(Map()).Select(static name => (name, name.StartsWith($"vid{Tribe}", StringComparison.Ordinal) ? FieldsCellScale : CellScale)));

    private static IEnumerable<string> WithLights(IEnumerable<string> names) =>
        names.SelectMany(static name => new[] { name, name + Name.Lights }).Where(static name => Catalogue.Find(name) is not null);

    private static IEnumerable<string> Village() =>
    [
        $"village/ground-{Tribe}", $"village/above-{Tribe}", $"village/below-{Tribe}", $"village/wall-{Tribe}-{WallStage}-back", $"village/wall-{Tribe}-{WallStage}-front", $"buildings/{Tribe * 1000}-0", "buildings/site",
        .. Stages.Select(static building => $"buildings/{Tribe * 1000 + building.Type}-{building.Stage}"),
    ];

    /// <summary>What a new village begins with and what else can be built.</summary>
    private static IEnumerable<string> Beginnings() =>
        Buildings.Types.Where(static type => type is >= 5 and < 50 && !Stages.Contains((type, 0))).Select(static type => $"buildings/{Tribe * 1000 + type}-0");

    private static IEnumerable<string> Fields() =>
        (from land in Enumerable.Range(1, FieldPlan.Lands) from slot in Enumerable.Range(1, FieldPlan.Count) select $"fields/{Tribe}-{FieldPlan.TypeOf(land, slot)}-{slot}-{FieldStage}")
        .Distinct().Concat(Enumerable.Range(1, FieldPlan.Count).Select(static slot => $"fields/{Tribe}-{FieldPlan.TypeOf(EvenLand, slot)}-{slot}-0"))
        .Concat([$"fields/ground-{Tribe}", $"fields/above-{Tribe}", $"fields/below-{Tribe}"]);

    private static IEnumerable<string> Map() => MapPictures.Names.Concat(MapSigns.Names);
}
