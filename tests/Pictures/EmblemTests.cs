using Velmora.Engine;
using Velmora.Pictures;

namespace Velmora.Tests.Pictures;

public sealed class EmblemTests
{
    private const string Colors = ",#a3242c,#e8c53a,#f0e6d0,#2f5f8a,#e8c53a,#f7f3e6";

    [Fact]
    public void Each_part_of_a_banner_shows()
    {
        using var program = new Headless();
        var seen = new HashSet<string>();
        foreach (var name in new[] { "0-0-0-0", "1-0-0-0", "0-1-0-0", "0-0-1-0", "0-0-0-1", "0-0-2-1" })
        {
            using var picture = Seen.Draw($"banners/{name}{Colors}", width: 48);
            Assert.True(seen.Add(Convert.ToBase64String(picture.Bytes)), $"{name} looks like another");
        }
    }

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

    [Theory]
    [InlineData("banners/1-2-3")]
    [InlineData("banners/1-2-3-4,#ff0000")]
    [InlineData("banners/1-2-3,#a3242c,#e8c53a,#f0e6d0,#2f5f8a,#e8c53a,#f7f3e6")]
    [InlineData("medals/gold")]
    public void Half_a_name_leads_nowhere(string name) => Assert.Null(Catalogue.Find(name));
}
