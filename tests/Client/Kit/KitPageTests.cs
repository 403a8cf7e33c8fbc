/*
 * Reads the examples from the kit's documentation page and opens each on a stand of its own,
 * failing on a missing picture or a reported error.
 */
using System.IO;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Kit;

/// <summary>The page about the kit: what it says must work as it stands there.</summary>
public sealed class KitPageTests
{
    [Fact]
    public void Every_example_works_and_has_its_picture()
    {
        var page = Path.Combine(Repository(), "docs", "kit.md");
        var examples = KitPage.Read(page);
        // With no examples read, the loop below would pass without checking anything.
        Assert.NotEmpty(examples);
        foreach (var example in examples)
        {
            Assert.True(File.Exists(Path.Combine(Path.GetDirectoryName(page)!, example.Picture)), $"{example.Picture} is missing: draw it with --page.");
            using var stand = new KitStand();
            KitPage.Open(example, stand.Canvas);
            stand.Client.Run(0.2);
            Assert.Empty(stand.Client.Errors);
        }
    }

    /// <summary>
    /// Climbs from the build folder until a folder holds the solution file, so the tests must run
    /// from somewhere beneath it.
    /// </summary>
    private static string Repository()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(folder.FullName, "Velmora.slnx")))
            folder = folder.Parent!;
        return folder.FullName;
    }
}
