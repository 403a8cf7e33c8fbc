using System.IO;

namespace Velmora.Pictures;

/// <summary>The sheets that show everything there is.</summary>
public static class AllSheets
{
    private const string Meadow = "#768f47";
    private const string Dusk = "#1e2a44";

    private static readonly int[] Tribes = [1, 2, 3, 6, 7, 8];

    /// <summary>Writes them into a folder, one after the other, and tells of each.</summary>
    public static void Save(string folder, Action<string> tell)
    {
        foreach (var sheet in All())
        {
            var path = Path.Combine(folder, sheet.Name + ".png");
            sheet.Save(path);
            tell(path);
        }
    }

    private static IEnumerable<Sheet> All()
    {
        foreach (var tribe in Tribes)
            yield return new($"buildings-{tribe}", 200, 8, Meadow, [.. Buildings.Types.Where(static type => type > 0).Select(type => $"buildings/{tribe * 1000 + type}")]);
        yield return new("buildings-stages", 200, 8, Meadow, [.. from type in new[] { 15, 19, 22, 11 } from tribe in new[] { 2, 6 } from stage in Enumerable.Range(0, 4) select $"buildings/{tribe * 1000 + type}-{stage}"]);
        yield return new("buildings-night", 200, 8, Dusk, [.. from tribe in Tribes from type in new[] { 15, 16, 9, 13, 6, 26, 27, 37 } select $"buildings/{tribe * 1000 + type}-2-night"]);
    }
}
