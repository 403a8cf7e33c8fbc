/*
 * Checks that picture names written in views and in compiled code lead to a picture. InViews reads
 * them from the attributes of the view files, InCode from the string literals of three client
 * assemblies, and both keep the place for the message. The test installs the pictures first, then
 * looks up each distinct pair of place and name.
 */
using System.IO;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Velmora.Framework;
using Velmora.Pictures;

namespace Velmora.Tests.Client.Views;

public sealed partial class PictureNameTests
{
    /// <summary>Attributes that leave out the folder of their symbol.</summary>
    private static readonly string[] SymbolAttributes = ["symbol"];

    [Fact]
    public void Every_picture_that_a_view_or_a_table_names_exists()
    {
        using var program = new Headless();
        GamePictures.Install(areDrawn: false);
        var names = InViews().Concat(InCode()).Distinct().ToArray();
        // An empty list would pass the check below, so this floor catches a search that has
        // stopped finding names.
        Assert.True(names.Length > 200, $"only {names.Length} names were found");
        Assert.Empty(names.Where(static place => Picture.Find(place.Picture) is null).Select(static place => $"{place.Where}: {place.Picture}"));
    }

    private static IEnumerable<(string Where, string Picture)> InViews()
    {
        foreach (var view in ViewLibrary.Names)
        {
            foreach (var attribute in XDocument.Load(Path.Combine(ViewLibrary.Folder, view + ".xml")).Descendants().Attributes())
            {
                // One attribute may hold several names. In {village/name} the match follows an
                // open brace without a quote, so it is skipped as a path.
                foreach (var name in Name().Matches(attribute.Value).Where(name => !IsPath(attribute.Value, name.Index)))
                    yield return (view, name.Value);
                // Only a plain word is completed, so arrow-left becomes symbols/arrow-left, while
                // a binding in braces is passed over.
                if (SymbolAttributes.Contains(attribute.Name.LocalName) && Word().IsMatch(attribute.Value))
                    yield return (view, "symbols/" + attribute.Value);
            }
        }
    }

    /// <summary>In braces stand paths, such as {village/name}; a picture there is in quotes.</summary>
    private static bool IsPath(string text, int at) => text.LastIndexOf('{', at) > text.LastIndexOf('}', at) && text[at - 1] != '\'';

    /// <summary>All texts in the code of the client.</summary>
    private static IEnumerable<(string Where, string Picture)> InCode()
    {
        foreach (var part in new[] { "Velmora.Game", "Velmora.Screens", "Velmora.Desktop" })
        {
            using var file = new PEReader(File.OpenRead(Assembly.Load(part).Location));
            var reader = file.GetMetadataReader();
            // Offset 0 of the heap of string literals is the nil handle, so the walk begins at 1
            // and ends when the next handle is nil.
            for (var text = MetadataTokens.UserStringHandle(1); !text.IsNil; text = reader.GetNextHandle(text))
            {
                // The literal must be a name from end to end; one inside a longer sentence is not
                // taken.
                if (Name().Match(reader.GetUserString(text)) is { Success: true } name && name.Length == reader.GetUserString(text).Length)
                    yield return (part, name.Value);
            }
        }
    }

    /// <summary>
    /// The look-ahead refuses names that are finished at run time: units/unit{id} and
    /// units/unit-{id} give no match, not even a shortened one.
    /// </summary>
    [GeneratedRegex(@"(?<![\w/.])(symbols|glyphs|signs|buildings|village|fields|units|items|things|heroes|effects|medals)/[a-z0-9]([\w-]*\w)?(?![\w/{-])")]
    private static partial Regex Name();

    [GeneratedRegex("^[a-z][a-z0-9-]*$")]
    private static partial Regex Word();
}
