/*
 * Checks how a picture is cut into edges and a middle: first the division along one axis, then a
 * sliced image as it appears on the screen. The edges keep their size and the middle takes what is
 * left.
 */
using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Tests.Engine.Pictures;

public sealed class BordersTests
{
    [Theory]
    [InlineData(300, 10, 290)]
    [InlineData(10, 5, 5)]
    public void Edges_keep_their_size_while_there_is_room(float width, float first, float last)
    {
        var parts = Borders.Divide(size: 100, before: 10, after: 10, start: 0, width);
        // `At` is the place in the target, `From` the place in the source. At width 10 the edges
        // of 10 and 10 do not fit, so each is halved to 5 and the middle vanishes, while the cuts
        // in the source stay at 10 and 90.
        Assert.Equal([0, first, last, width], parts.Select(static part => part.At).Append(parts[^1].End));
        Assert.Equal([0, 10, 90, 100], parts.Select(static part => part.From).Append(parts[^1].To));
    }

    [Fact]
    public void A_drawn_sheet_stretches_only_between_its_edges()
    {
        using var program = new Headless();
        using var drawn = SKSurface.Create(new SKImageInfo(30, 30));
        // The lime middle fills exactly what borders of 10 leave of the 30 × 30 sheet, so each
        // colour tells which part a pixel came from.
        drawn.Canvas.Clear(SKColors.Red);
        drawn.Canvas.DrawRect(10, 10, 10, 10, new SKPaint { Color = SKColors.Lime });
        using var bytes = drawn.Snapshot().Encode(SKEncodedImageFormat.Png, 100);
        var canvas = new Node("canvas");
        canvas.Add<Canvas>();
        var image = new Node("sheet", canvas).Add<Image>();
        (image.Picture, image.Fit, image.Borders) = (Picture.FromBytes(bytes.ToArray()), PictureFit.Sliced, Borders.Parse("10"));
        image.Box.Pin(default, new(200, 100));
        canvas.EnterScene(Scenes.Lasting);
        program.Frame();
        using var picture = SKBitmap.FromImage(program.Picture());
        // The lower left corner of the screen.
        Assert.Equal(SKColors.Red, picture.GetPixel(5, 955));
        Assert.Equal(SKColors.Red, picture.GetPixel(5, 910));
        // The box covers 860 to 960 from above, so lime should reach from 10 to 190 across and
        // from 870 to 950 down.
        Assert.Equal(SKColors.Lime, picture.GetPixel(100, 910));
        Assert.Equal(SKColors.Lime, picture.GetPixel(160, 890));
        Assert.Equal(SKColors.Red, picture.GetPixel(195, 865));
    }
}
