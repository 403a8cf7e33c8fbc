/*
 * Compares a few pixels of a window while it is open, just hidden, fading and gone. Hide takes the
 * window out of screen.Seen at once, but its picture must stay as it was until time runs. During
 * the fade a hit test at its place already finds nothing.
 */
using SkiaSharp;

namespace Velmora.Tests.Client.Shell;

public sealed class ClosingTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_closed_window_is_seen_fading_and_cannot_be_pressed(int scale)
    {
        using var screen = new WindowScreen(scale);
        var window = screen.Opener.ShowWindow(DetailWindows.HeroWindow)!;
        screen.Run(1);
        var open = Look();
        window.Hide();
        Assert.Equal("", screen.Seen);
        var closing = Look();
        screen.Run(0.08);
        var half = Look();
        Assert.Null(Hits.Top(new(300, 400)));
        screen.Run(0.2);
        var closed = Look();

        Assert.Equal(open, closing);
        Assert.NotEqual(closed, half);
        Assert.NotEqual(open, half);
        Assert.Equal(Screen.Background, closed[0]);

        SKColor[] Look()
        {
            using var picture = screen.Program.Picture();
            using var pixels = SKBitmap.FromImage(picture);
            // Places are multiplied by the scale, so (300, 500) is read at (600, 1000) when the
            // scale is 2.
            return [.. from place in new[] { (300, 500), (20, 30), (560, 40), (300, 200), (300, 117) } select pixels.GetPixel(place.Item1 * scale, place.Item2 * scale)];
        }
    }
}
