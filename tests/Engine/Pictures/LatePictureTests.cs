/*
 * Checks a picture whose image arrives after it was first asked for. Slow stands for such a
 * picture: it has nothing to show until Arrive sets the image and calls Came. One test looks at a
 * canvas image and a world sprite on a Stand, the other draws the picture directly into a small
 * bitmap.
 */
using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Tests.Engine.Pictures;

public sealed class LatePictureTests : IDisposable
{
    private readonly Stand stand = new();
    private readonly Slow slow = new();

    public void Dispose()
    {
        // Destroying a root changes the list, so the loop goes over a copy of it.
        foreach (var root in stand.Scene.Roots.ToArray())
            root.DestroyNow();
        stand.Dispose();
    }

    private sealed class Slow : LatePicture
    {
        public override SKSize Size => new(1, 1);

        public SKImage? Image { get; set; }

        public void Arrive()
        {
            using var red = new SKBitmap(64, 64);
            red.Erase(SKColors.Red);
            Image = SKImage.FromBitmap(red);
            // Comes after the image is set, as whoever draws again on this call asks Find for it.
            Came();
        }

        protected override SKImage? Find(int width, int height, out bool isRight)
        {
            // Any image counts as right here, whatever width and height are asked for.
            isRight = Image is not null;
            return Image;
        }
    }

    [Fact]
    public void Whoever_shows_it_is_drawn_again_when_it_is_there()
    {
        var image = new Node("image", stand.Root).Add<Image>();
        image.Picture = slow;
        image.Box.Pin(new(0, 1), new(64, 64));
        var camera = new Node("camera");
        camera.Add<Camera>().Size = 10;
        camera.EnterScene(stand.Scene);
        var sprite = new Node("sprite");
        sprite.Add<Sprite>().Picture = slow;
        sprite.EnterScene(stand.Scene);
        stand.Frame();
        Assert.Equal((false, false), Seen());

        slow.Arrive();
        // Half a second of frames. Stand.Frame does not move the tweens, so they are updated here,
        // and Seen is called for the sake of drawing; its answer counts only after the loop.
        for (var frame = 0; frame < 30; frame++)
        {
            stand.Frame();
            Tweens.Update();
            Seen();
        }
        Assert.Equal((true, true), Seen());
    }

    [Fact]
    public void Once_drawn_it_needs_its_large_image_no_more()
    {
        slow.Arrive();
        Assert.Equal(SKColors.Red, Drawn());
        // With the source gone, the second drawing at the same size can only come from what the
        // picture has kept.
        slow.Image = null;
        Assert.Equal(SKColors.Red, Drawn());
    }

    private (bool OnCanvas, bool InWorld) Seen()
    {
        using var picture = stand.Draw();
        // The first pixel is the middle of the 64 × 64 image in the upper left corner, the second
        // the middle of the 600 × 960 screen, where the sprite is.
        return (picture.GetPixel(32, 32) == SKColors.Red, picture.GetPixel(300, 480) == SKColors.Red);
    }

    private SKColor Drawn()
    {
        using var bitmap = new SKBitmap(40, 40);
        using var canvas = new SKCanvas(bitmap);
        slow.Draw(canvas, SKRect.Create(40, 40), SKColors.White);
        return bitmap.GetPixel(20, 20);
    }
}
