/*
 * Hangs a temporary ring on a node as its child, grows it to twice its size while its colour fades
 * out, and destroys it after half a second.
 */
using System.Numerics;

namespace Velmora.Screens.Kit;

/// <summary>A ring of light that grows out of something that was finished or collected.</summary>
public static class Shine
{
    private const float Seconds = 0.5f;

    public static void Over(Node node)
    {
        if (node.Get<Box>() is not { } box)
            return;
        var ring = new Node("light");
        ring.Add<LayoutElement>().Ignore = true;
        var light = ring.Add<Ring>();
        (light.Value, light.Thickness, light.IsTarget) = (1, 6, false);
        // The longer side counts, so a box of 80 by 30 gets a ring of 80 by 80.
        light.Box.Pin(new(0.5f), new(MathF.Max(box.Width, box.Height)));
        ring.SetParent(node);
        Tween.Run(Seconds, share =>
        {
            ring.Scale = new Vector3(1 + share, 1 + share, 1);
            light.Color = Palette.Focus.Fade(1 - share);
        }).For(ring).Then(ring.Destroy);
    }
}
