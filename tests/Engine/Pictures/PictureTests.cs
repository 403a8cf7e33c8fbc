/*
 * Checks how pictures are found by name and what they draw, from text, SVG and PNG files, and how
 * a panel is painted. Most tests let Drawn.On run a drawing into a bitmap and then look at its
 * pixels. Picture.Find answers null for a name it does not know, while Picture.Get gives something
 * that can be drawn and logs the name.
 */
using System.IO;
using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Tests.Engine.Pictures;

public sealed class PictureTests
{
    [Fact]
    public void A_missing_picture_can_be_seen_and_is_logged_once()
    {
        var lines = new List<LogEntry>();
        Log.Written += lines.Add;

        // Three requests for two different names, so two log entries: the repeated name must not
        // be logged again, and the one that climbs out of the folder counts as missing too.
        var pictures = new[] { Picture.Get("buildings/nowhere"), Picture.Get("buildings/nowhere"), Picture.Get("../../secret") };

        Log.Written -= lines.Add;
        Assert.Equal(2, lines.Count);
        Assert.Contains("buildings/nowhere", lines[0].Text);
        Assert.All(pictures, picture => Assert.False(Drawn.On(32, 32, canvas => picture.Draw(canvas, new(0, 0, 32, 32), SKColors.White)).IsEmpty()));
    }

    [Fact]
    public void Every_picture_written_as_text_draws_something()
    {
        var count = 0;
        foreach (var file in Directory.GetFiles(Path.Combine(Assets.Folder, "pictures"), "*.txt"))
        {
            foreach (var line in File.ReadLines(file).Skip(1))
            {
                // The first line of a file is skipped, and each other one begins with a name and a
                // colon. A line beginning `wheat:` in `symbols.txt` gives `symbols/wheat`.
                var name = $"{Path.GetFileNameWithoutExtension(file)}/{line[..line.IndexOf(':')]}";
                var picture = Picture.Find(name);
                Assert.True(picture is not null, name);
                Assert.False(Drawn.On(32, 32, canvas => picture.Draw(canvas, new(0, 0, 32, 32), SKColors.Black)).IsEmpty(), name);
                count++;
            }
        }
        // Without this the test would also pass if no file or no line were found.
        Assert.True(count > 40);
    }

    [Fact]
    public void A_symbol_takes_the_colour_and_a_sign_keeps_its_own()
    {
        Assert.True(Picture.Get("symbols/wheat").IsTinted);
        Assert.False(Picture.Get("signs/wood").IsTinted);
        // A name cut short must not find the picture whose name it begins.
        Assert.Null(Picture.Find("symbols/whea"));

        var red = Drawn.On(32, 32, canvas => Picture.Get("symbols/wheat").Draw(canvas, new(0, 0, 32, 32), SKColors.Red));
        // Soft edges are partly transparent but must still be pure red. The colour of a wholly
        // transparent pixel cannot be seen and does not count.
        Assert.All(red.Pixels, pixel => Assert.True(pixel.Alpha == 0 || pixel is { Green: 0, Blue: 0 }));
    }

    [Fact]
    public void A_panel_has_the_same_ends_at_every_width_and_an_even_middle()
    {
        var look = new PanelLook
        {
            Radius = 10,
            Fill = SKColors.White,
            FillBelow = SKColors.Blue,
            Border = SKColors.Black,
            BorderWidth = 2,
            Light = SKColors.Yellow,
            LightWidth = 2,
            LipHeight = 3,
            Lip = SKColors.Gray,
            Shadow = new(0, 4, 6, SKColors.Black.Fade(0.3f)),
        };
        // SKRect takes left, top, right and bottom, so the panels reach from 20 to 80 and from 20
        // to 180, with room around them for the shadow.
        var narrow = Drawn.On(200, 70, canvas => look.Draw(canvas, new(20, 15, 80, 45)));
        var wide = Drawn.On(200, 70, canvas => look.Draw(canvas, new(20, 15, 180, 45)));

        // The 40 columns on either side hold 20 outside the panel and 20 inside, more than the
        // radius of 10. Mirrored, column 20 is 79 in the narrow panel and 179 in the wide one.
        for (var y = 0; y < 70; y++)
        {
            for (var x = 0; x < 40; x++)
            {
                Assert.Equal(narrow.GetPixel(x, y), wide.GetPixel(x, y));
                Assert.Equal(narrow.GetPixel(99 - x, y), wide.GetPixel(199 - x, y));
            }
            Assert.Equal(wide.GetPixel(60, y), wide.GetPixel(140, y));
        }
        Assert.Equal(SKColors.Black, wide.GetPixel(100, 15));
        Assert.Equal(SKColors.Yellow, wide.GetPixel(100, 18));
        Assert.Equal(SKColors.Gray, wide.GetPixel(100, 46));
        Assert.NotEqual(wide.GetPixel(100, 22), wide.GetPixel(100, 38));
    }

    [Fact]
    public void Files_are_found_by_name_and_a_damaged_one_counts_as_missing()
    {
        // The folder belongs to the program, which may run twice at once.
        var name = FormattableString.Invariant($"test-{Environment.ProcessId}");
        var folder = Directory.CreateDirectory(Path.Combine(Assets.Folder, "pictures", name));
        try
        {
            File.WriteAllText(Path.Combine(folder.FullName, "red.svg"), "<svg xmlns='http://www.w3.org/2000/svg' width='20' height='10'><rect width='20' height='10' fill='#f00'/></svg>");
            File.WriteAllText(Path.Combine(folder.FullName, "bad.svg"), "<svg");
            // Only 3 × 3 pixels, drawn below at 9 × 9, so the middle pixel also shows that it is
            // scaled.
            File.WriteAllBytes(Path.Combine(folder.FullName, "dot.png"), Drawn.On(3, 3, canvas => canvas.Clear(SKColors.Blue)).Encode(SKEncodedImageFormat.Png, 100).ToArray());

            Assert.Equal(new SKSize(20, 10), Picture.Get($"{name}/red").Size);
            Assert.Equal(SKColors.Red, Drawn.On(20, 10, canvas => Picture.Get($"{name}/red").Draw(canvas, new(0, 0, 20, 10), SKColors.White)).GetPixel(10, 5));
            Assert.Equal(SKColors.Blue, Drawn.On(9, 9, canvas => Picture.Get($"{name}/dot").Draw(canvas, new(0, 0, 9, 9), SKColors.White)).GetPixel(4, 4));
            Assert.Null(Picture.Find($"{name}/bad"));
            Assert.Null(Picture.FromBytes([1, 2, 3]));
        }
        finally
        {
            // Also runs when an assertion fails, so the test files never stay among the program's
            // own pictures.
            folder.Delete(recursive: true);
        }
    }
}
