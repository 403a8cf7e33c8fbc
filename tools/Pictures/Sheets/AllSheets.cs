using System.IO;

namespace Velmora.Pictures;

/// <summary>The sheets that show everything there is.</summary>
public static class AllSheets
{
    private const string Meadow = "#768f47";
    private const string Linen = "#e7d5ab";
    private const string Dusk = "#1e2a44";

    private static readonly int[] Tribes = [1, 2, 3, 6, 7, 8];

    /// <summary>Writes them into a folder, one after the other, and tells of each.</summary>
    /// <param name="beginning">Only those whose names begin like this.</param>
    public static void Save(string folder, Action<string> tell, string beginning = "")
    {
        Directory.CreateDirectory(folder);
        foreach (var (name, draw) in All())
        {
            if (!name.StartsWith(beginning, StringComparison.Ordinal))
                continue;
            var path = Path.Combine(folder, name + ".png");
            using var sheet = draw();
            using var file = File.Create(path);
            sheet.Encode(file, SKEncodedImageFormat.Png, 100);
            tell(path);
        }
    }

    /// <summary>In the order of the docs: what is seen most comes first.</summary>
    private static IEnumerable<(string Name, Func<SKBitmap> Draw)> All()
    {
        foreach (var tribe in Tribes)
            yield return ($"buildings-{tribe}", new Sheet(200, 8, Meadow, [.. Buildings.Types.Where(static type => type > 0).Select(type => $"buildings/{tribe * 1000 + type}")]).Draw);
        yield return ("buildings-stages", new Sheet(200, 8, Meadow, [.. from type in new[] { 15, 19, 22, 11 } from tribe in new[] { 2, 6 } from stage in Enumerable.Range(0, 4) select $"buildings/{tribe * 1000 + type}-{stage}"]).Draw);
        yield return ("buildings-night", new Sheet(200, 8, Dusk, [.. from tribe in Tribes from type in new[] { 15, 16, 9, 13, 6, 26, 27, 37 } select $"buildings/{tribe * 1000 + type}-2-night"]).Draw);
        foreach (var tribe in Tribes)
            yield return ($"village-{tribe}", () => VillageSheet.Draw(tribe, Lighting.Day));
        yield return ("fields", static () => FieldsSheet.Draw(1, 3, Lighting.Day));
        yield return ("fields-night", static () => FieldsSheet.Draw(3, 6, Lighting.Night));
        yield return ("units", new Sheet(150, 10, Linen, [.. Enumerable.Range(1, 80).Select(static unit => $"units/{unit}"), "units/hero", "units/trap"]).Draw);
        yield return ("things", new Sheet(96, 15, Linen, [.. Thing.Names.Select(static name => $"things/{name}"), .. Enumerable.Range(1, 163).Select(static item => $"items/{item}")]).Draw);
        yield return ("map", static () => MapSheet.Draw(Lighting.Day));
        yield return ("village-night", static () => VillageSheet.Draw(3, Lighting.Night));
    }
}
