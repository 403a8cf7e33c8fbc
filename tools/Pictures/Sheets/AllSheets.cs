/*
 * Names the sheets, draws the wanted ones and saves them as PNG files. All hands out each name
 * with a function that draws it, and Save calls that function only after the name has passed the
 * filter, so a sheet left out costs no drawing. Sheets are drawn, written and disposed of one at a
 * time. An unknown picture name throws while its sheet is drawn and ends the run, but what was
 * written before stays.
 */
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
            // The empty beginning fits every name, and "fields" also takes "fields-night".
            if (!name.StartsWith(beginning, StringComparison.Ordinal))
                continue;
            var path = Path.Combine(folder, name + ".png");
            // Drawn before the file is created, so that a sheet that fails doesn't leave an
            // emptied file behind.
            using var sheet = draw();
            using var file = File.Create(path);
            sheet.Encode(file, SKEncodedImageFormat.Png, 100);
            tell(path);
        }
    }

    /// <summary>In the order of the docs: what is seen most comes first.</summary>
    private static IEnumerable<(string Name, Func<SKBitmap> Draw)> All()
    {
        // A building is named by tribe * 1000 + type: type 15 of tribe 2 is buildings/2015.
        foreach (var tribe in Tribes)
            yield return ($"buildings-{tribe}", new Sheet(200, 8, Meadow, [.. Buildings.Types.Where(static type => type > 0).Select(type => $"buildings/{tribe * 1000 + type}")]).Draw);
        // Two tribes with four stages fill the eight columns, so each row shows one type, tribe 2
        // on the left and tribe 6 on the right. Another number of either would break the rows.
        yield return ("buildings-stages", new Sheet(200, 8, Meadow, [.. from type in new[] { 15, 19, 22, 11 } from tribe in new[] { 2, 6 } from stage in Enumerable.Range(0, 4) select $"buildings/{tribe * 1000 + type}-{stage}"]).Draw);
        // Eight types for eight columns: one row for each tribe.
        yield return ("buildings-night", new Sheet(200, 8, Dusk, [.. from tribe in Tribes from type in new[] { 15, 16, 9, 13, 6, 26, 27, 37 } select $"buildings/{tribe * 1000 + type}-2-night"]).Draw);
        foreach (var tribe in Tribes)
            yield return ($"village-{tribe}", () => VillageSheet.Draw(Tribe.Of(tribe), Lighting.Day));
        yield return ("fields", static () => FieldsSheet.Draw(Tribe.Roadwrights, 3, Lighting.Day));
        yield return ("fields-night", static () => FieldsSheet.Draw(Tribe.Greencloaks, 6, Lighting.Night));
        yield return ("units", new Sheet(150, 10, Linen, [.. Enumerable.Range(1, 80).Select(static unit => $"units/{unit}"), "units/hero", "units/trap"]).Draw);
        yield return ("things", new Sheet(96, 15, Linen, [.. Thing.Names.Select(static name => $"things/{name}"), .. Enumerable.Range(1, 163).Select(static item => $"items/{item}")]).Draw);
        // The second list puts "standing," behind the folder: "heroes/base-light,…" becomes
        // "heroes/standing,base-light,…".
        yield return ("heroes", new Sheet(200, 8, Linen, [.. Enumerable.Range(0, 16).Select(Face), .. Enumerable.Range(0, 8).Select(static i => "heroes/standing," + Face(i)["heroes/".Length..])]).Draw);
        // With 17 columns the free and the occupied sign of a type stand in the same column.
        yield return ("signs", new Sheet(80, 17, Meadow, [.. Enumerable.Range(0, 17).Select(static type => $"fullOasisType{type}Free"), .. Enumerable.Range(0, 17).Select(static type => $"fullOasisType{type}Occupied"),
            "attack1", "attack2", "raid1", "return1", "spy1", "support1", "reinforcement1", "difficulty-0", "difficulty-1", "mark0_60", "mark4_256_LessDetailed", "effects/puff", "effects/star", "effects/worker-1-0", "effects/worker-3-1",
            .. Enumerable.Range(0, 60).Select(static flag => $"flag-{flag}")]).Draw);
        // As 5 and 24 share no factor, i * 5 % 24 runs through all numbers from 0 to 23, but in
        // another order than i. A medal is category * 100 + rank: rank 10 of category 3 is 310.
        yield return ("emblems", new Sheet(120, 12, Linen, [.. Enumerable.Range(0, 24).Select(static i => $"banners/{i % 6}-{i % 10}-{i * 5 % 24}-{i},#a3242c,#e8c53a,#f0e6d0,#2f5f8a,#e8c53a,#f7f3e6"),
            .. from category in Enumerable.Range(0, 16) from rank in new[] { 1, 2, 10 } select $"medals/{category * 100 + rank}"]).Draw);
        yield return ("map", MapSheet.Draw);
        yield return ("village-night", static () => VillageSheet.Draw(Tribe.Greencloaks, Lighting.Night));
    }

    /// <summary>Faces that have each variant of each part at least once.</summary>
    private static string Face(int i)
    {
        // Everything follows from i by remainders, so a number gives the same face each time. 7 is
        // a woman with black hair (7 % 5 = 2), dark skin (14 % 3 = 2) and eyes4 (14 % 5).
        var isWoman = i % 2 == 1;
        var (hair, skin) = (new[] { "brown", "red", "black", "blond", "grey" }[i % 5], new[] { "light", "tanned", "dark" }[i * 2 % 3]);
        // Men have even numbers, so those that 4 divides go without a beard and the others get
        // one.
        var beard = isWoman || i % 4 == 0 ? "" : $"front-beard{i / 2 % 6}-{hair},";
        // Each third face wears armor, the others plain clothes: 9 gets armor-91, helmet10 and
        // itm43.
        return $"heroes/{(isWoman ? "female," : "")}base-{skin},jaw{i % 5},eyes{i * 2 % 5}-{new[] { "blue", "green", "brown", "grey" }[i % 4]},nose{i * 3 % 5},mouth{i * 4 % 5},ears{i % 5},brows{(isWoman ? 2 : i % 5)},"
            + $"front-hair{(isWoman ? new[] { 3, 4, 6, 7 }[i / 2 % 4] : i / 2 % 8)}-{hair},{beard}"
            + (i % 3 == 0 ? $"armor-{82 + i % 12},helmet{1 + i},itm{16 + i * 3},itm{76 + i % 3}" : $"basic-clothing-{new[] { "red", "green", "blue", "white" }[i % 4]}");
    }
}
