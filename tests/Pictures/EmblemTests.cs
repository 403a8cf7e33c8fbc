/*
 * Makes sure that banners and medals can be told apart at small sizes and that incomplete names
 * find no picture. The banner test starts from one full set of values, changes a single value at a
 * time and compares each picture with all before it. Difference measures how far two pictures are
 * apart, and Visible is the bound it must exceed.
 */
using System.Globalization;
using SkiaSharp;
using Velmora.Engine;
using Velmora.Pictures;

namespace Velmora.Tests.Pictures;

public sealed class EmblemTests
{
    private const int Width = 36;

    /// <summary>So many of a thousand parts of the light must be another one for two pictures to look different.</summary>
    private const int Visible = 6;

    [Fact]
    public void Each_value_of_a_banner_shows()
    {
        using var program = new Headless();
        // Form, pattern, symbols behind and in front, six colours: one with all parts, and others that differ in a single value.
        string[] all = ["1", "5", "2", "1", "#a3242c", "#e8c53a", "#f0e6d0", "#2f5f8a", "#57732b", "#f7f3e6"];
        var names = new List<string> { Name(all) };
        // Each pair is a position in the name and the number of values it can take, counted from
        // 0.
        foreach (var (part, values) in new[] { (0, 6), (1, 10), (2, 24), (3, 24) })
            names.AddRange(Enumerable.Range(0, values).Select(value => Name([.. all[..part], value.ToString(CultureInfo.InvariantCulture), .. all[(part + 1)..]])));
        for (var color = 4; color < all.Length; color++)
            names.Add(Name([.. all[..color], "#101010", .. all[(color + 1)..]]));

        // ToList draws each picture once; a lazy query would draw again on each pass and leave the
        // disposal below without effect.
        var pictures = names.Distinct().Select(static name => (Name: name, Picture: Seen.Draw(name, Width))).ToList();
        // The starting name comes up again in each of the four ranges, so 1 + 64 + 6 names lose 4
        // duplicates, which leaves 67.
        Assert.Equal(6 + 10 + 24 + 24 + 6 - 3, pictures.Count);
        for (var i = 0; i < pictures.Count; i++)
        {
            for (var other = 0; other < i; other++)
                Assert.True(Difference(pictures[i].Picture, pictures[other].Picture) > Visible, $"{pictures[i].Name} looks like {pictures[other].Name}");
        }

        pictures.ForEach(static each => each.Picture.Dispose());

        static string Name(string[] values) => $"banners/{string.Join('-', values[..4])},{string.Join(',', values[4..])}";
    }

    /// <summary>
    /// Byte differences as thousandths of the largest possible sum, rounded down. If 10 of 1000
    /// bytes differ by 255, the result is 10. Both pictures must have the same size, since Zip
    /// stops at the shorter one.
    /// </summary>
    private static int Difference(SKBitmap one, SKBitmap other) =>
        (int)(one.Bytes.Zip(other.Bytes, static (here, there) => (long)Math.Abs(here - there)).Sum() * 1000 / 255 / one.Bytes.Length);

    [Fact]
    public void A_medal_tells_category_and_rank()
    {
        using var program = new Headless();
        var seen = new HashSet<string>();
        foreach (var name in new[] { 101, 102, 103, 104, 105, 201 })
        {
            using var picture = Seen.Draw($"medals/{name}", width: 48);
            Assert.True(seen.Add(Convert.ToBase64String(picture.Bytes)), $"{name} looks like another");
        }
    }

    /// <summary>
    /// In turn: three numbers and no colours, one colour where six are needed, three numbers with
    /// six colours, and a word in place of a number.
    /// </summary>
    [Theory]
    [InlineData("banners/1-2-3")]
    [InlineData("banners/1-2-3-4,#ff0000")]
    [InlineData("banners/1-2-3,#a3242c,#e8c53a,#f0e6d0,#2f5f8a,#e8c53a,#f7f3e6")]
    [InlineData("medals/gold")]
    public void Half_a_name_leads_nowhere(string name) => Assert.Null(Catalogue.Find(name));
}
