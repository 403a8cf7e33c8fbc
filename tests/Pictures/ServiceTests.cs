/*
 * Follows a picture from its name to the screen and to the file kept for the next time. Hang
 * installs the picture service on a folder and puts an image into a scene, Look sizes it and
 * copies what the screen shows, and Show does both in a fresh program. Showing a name twice
 * therefore tests the file, since the second program has to find what the first one left.
 */
using System.IO;
using SkiaSharp;
using Velmora.Engine;
using Velmora.Pictures;

namespace Velmora.Tests.Pictures;

public sealed class ServiceTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance for each test, so each has an empty folder of its
    /// own and Dispose removes it.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("pictures").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_picture_comes_by_itself_and_is_kept_as_a_file()
    {
        using (var first = Show("buildings/1010"))
            Assert.True(Seen.Colours(first) > 200, "nothing was drawn");

        var file = Assert.Single(Directory.GetFiles(folder, "*.png", SearchOption.AllDirectories));
        // The kept file is replaced by plain red. If red shows afterwards, the picture was read
        // and not drawn again. The block closes the file before it is needed.
        using (var red = new SKBitmap(64, 64))
        {
            red.Erase(SKColors.Red);
            using var stream = File.Create(file);
            red.Encode(stream, SKEncodedImageFormat.Png, 100);
        }
        using var second = Show("buildings/1010");
        Assert.Equal(SKColors.Red, second.GetPixel(32, 32));
    }

    [Theory]
    [InlineData("buildings/1010", 0)]
    [InlineData("buildings/1010", 0.4)]
    [InlineData("fields/ground-3", 0.4)]
    public void A_damaged_file_is_drawn_anew(string name, double left)
    {
        using var before = Show(name);
        Assert.True(Seen.Colours(before) > 200, "nothing was drawn");
        var file = Assert.Single(Directory.GetFiles(folder));
        var whole = File.ReadAllBytes(file);
        // Either a text that is no picture at all, or the first part of the real file: of 1000
        // bytes, 400 remain, so it begins well and then breaks off.
        File.WriteAllBytes(file, left == 0 ? [.. "no picture"u8] : whole[..(int)(whole.Length * left)]);

        using var again = Show(name);
        Assert.Equal(before.Bytes, again.Bytes);
        // The file itself must be mended too, byte for byte, not just the picture on the screen.
        Assert.Equal(whole, File.ReadAllBytes(file));
    }

    /// <summary>The build copies only what is newer than its last copy.</summary>
    [Fact]
    public void A_picture_that_is_taken_over_is_new()
    {
        Show("buildings/1010").Dispose();
        var drawn = Assert.Single(Directory.GetFiles(folder));
        // An old date on the source makes the comparison below certain: a copy that took over the
        // date would not be newer.
        File.SetLastWriteTimeUtc(drawn, new(2020, 1, 1, 0, 0, 0, DateTimeKind.Utc));
        var shipped = new PictureFolder(Path.Combine(folder, "shipped"));
        shipped.Keep("mill", 64, drawn);
        Assert.True(File.GetLastWriteTimeUtc(shipped.FileOf("mill", 64)!) > File.GetLastWriteTimeUtc(drawn));
    }

    [Theory]
    [InlineData("buildings/1015-4")]
    [InlineData("buildings/1015-1-1")]
    [InlineData("buildings/../secret")]
    [InlineData("buildings/")]
    public void Names_that_mean_nothing_lead_nowhere(string name) => Assert.Null(Catalogue.Find(name));

    [Fact]
    public void A_size_that_was_forgotten_after_a_zoom_comes_back()
    {
        // One program serves all three looks, so what it holds in memory lives on between the
        // sizes.
        using var program = new Headless();
        var image = Hang("buildings/1010");
        using var before = Look(program, image, 64);
        using var larger = Look(program, image, 300);
        // Both stores are emptied while the image still hangs in the scene, so the return to 64
        // has to fetch that size once more.
        Findings.Forget();
        Baked.Clear();
        using var after = Look(program, image, 64);
        Assert.Equal(before.Bytes, after.Bytes);
    }

    /// <summary>What a player sees of a picture in a corner of the screen, once it is there.</summary>
    private SKBitmap Show(string name)
    {
        using var program = new Headless();
        return Look(program, Hang(name), 64);
    }

    private Image Hang(string name)
    {
        // The service must know its folder before the image gets its source and enters the scene.
        GamePictures.Install(folder: folder);
        var canvas = new Node("canvas");
        canvas.Add<Canvas>();
        var image = new Node("picture", canvas).Add<Image>();
        image.Source = name;
        canvas.EnterScene(Scenes.Lasting);
        return image;
    }

    private static SKBitmap Look(Headless program, Image image, int size)
    {
        // Pinned to the upper left corner, the image covers exactly the pixels that are copied
        // from 0, 0 below.
        image.Box.Pin(new(0, 1), new(size, size));
        using var picture = program.Picture();
        Assert.Empty(program.Errors);

        using var screen = SKBitmap.FromImage(picture);
        // This bitmap has no using because it is returned; the caller disposes of it.
        var corner = new SKBitmap(size, size);
        using var copy = new SKCanvas(corner);
        copy.DrawBitmap(screen, 0, 0, SKSamplingOptions.Default);
        return corner;
    }
}
