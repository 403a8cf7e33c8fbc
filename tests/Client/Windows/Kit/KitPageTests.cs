/*
 * Holds docs/kit.md to its word: one test builds each example of the page on a KitStand, and the
 * other looks in the text for the name of each part of the kit. Both read the page from the source
 * tree, which Repository finds by climbing up from the folder of the test binaries.
 */
using System.IO;
using System.Text.RegularExpressions;
using Velmora.Framework;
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

    [Fact]
    public void Every_part_stands_on_the_page()
    {
        var page = File.ReadAllText(Path.Combine(Repository(), "docs", "kit.md"));
        // Names with a second slash are left out. A name such as kit/amount-input becomes
        // AmountInput, which has to follow a < or a backtick on the page and end at a word
        // boundary.
        var missing = ViewLibrary.Names.Where(static name => name.StartsWith("kit/", StringComparison.Ordinal) && name.Count(letter => letter == '/') == 1)
            .Select(static name => string.Concat(name["kit/".Length..].Split('-').Select(static word => char.ToUpperInvariant(word[0]) + word[1..])))
            .Where(part => !Regex.IsMatch(page, $"[<`]{part}\\b"));
        Assert.Empty(missing);
    }

    private static string Repository()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        // The climb ends only at a folder with Velmora.slnx, so the tests have to run from
        // somewhere below it.
        while (!File.Exists(Path.Combine(folder.FullName, "Velmora.slnx")))
            folder = folder.Parent!;
        return folder.FullName;
    }
}
