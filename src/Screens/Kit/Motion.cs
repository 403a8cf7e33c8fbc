using System.Numerics;
using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Screens.Kit;

/// <summary>How things come and go. Each returns the tween that ends last, for <c>Then</c>.</summary>
public static class Motion
{
    private const float CloseTime = 0.16f;

    /// <summary>A window rises a little and fades in.</summary>
    public static Tween ShowWindow(Node window)
    {
        var group = window.GetOrAdd<OpacityGroup>();
        return Run(window, 0.22f, Ease.OutCubic, share =>
        {
            group.Alpha = share;
            window.Get<Box>()!.Offset = new(0, -40 * (1 - share));
        });
    }

    /// <summary>A popup grows out of its middle while what is behind it goes dark.</summary>
    public static Tween ShowPopup(Node popup, Graphic? scrim = null)
    {
        var group = popup.GetOrAdd<OpacityGroup>();
        return Run(popup, 0.3f, Ease.OutCubic, share =>
        {
            group.Alpha = share;
            popup.Scale = new Vector3(share, share, 1);
            scrim?.Color = SKColors.Black.Fade(0.85f * share);
        });
    }

    /// <summary>For both of them.</summary>
    public static Tween Hide(Node node, Graphic? scrim = null)
    {
        var group = node.GetOrAdd<OpacityGroup>();
        var start = group.Alpha;
        // Nobody can press anything on the way out.
        group.Interactable = false;
        return Run(node, CloseTime, Ease.OutQuad, share =>
        {
            group.Alpha = start * (1 - share);
            scrim?.Color = SKColors.Black.Fade(0.85f * (1 - share));
        }).Then(() => group.Interactable = true);
    }

    /// <summary>A message jumps out, settles, can be read, and fades.</summary>
    public static Tween ShowToast(Node toast)
    {
        const float wholeTime = 2.8f;
        var group = toast.GetOrAdd<OpacityGroup>();
        return Run(toast, wholeTime, Ease.Linear, share =>
        {
            var time = share * wholeTime;
            var size = time < 0.13f ? time / 0.13f * 1.2f : time < 0.37f ? 1.2f - (time - 0.13f) / 0.24f * 0.2f : 1;
            toast.Scale = new Vector3(size, size, 1);
            group.Alpha = time < 1.33f ? 1 : 1 - (time - 1.33f) / (wholeTime - 1.33f);
        });
    }

    /// <summary>An attack on oneself that is close: it goes on until the tween is killed.</summary>
    public static Tween Pulse(Node node)
    {
        var group = node.GetOrAdd<OpacityGroup>();
        return Run(node, 0.6f, Ease.InOutSine, share => group.Alpha = 1 - 0.35f * share).Repeat(back: true);
    }

    /// <summary>A ring of light grows out of something that is done.</summary>
    public static Tween Shine(Node node)
    {
        var ring = new Node("light");
        ring.Add<LayoutElement>().Ignore = true;
        var light = ring.Add<Ring>();
        (light.Value, light.Thickness, light.IsTarget) = (1, 6, false);
        ring.SetParent(node);
        var size = MathF.Max(node.Get<Box>()!.Width, node.Get<Box>()!.Height);
        light.Box.Pin(new(0.5f), new(size));
        return Run(ring, 0.5f, Ease.OutQuad, share =>
        {
            ring.Scale = new Vector3(1 + share, 1 + share, 1);
            light.Color = Palette.Focus.Fade(1 - share);
        }).Then(ring.Destroy);
    }

    private static Tween Run(Node owner, float seconds, Func<float, float> ease, Action<float> step)
    {
        // The first picture must show the start already.
        step(0);
        return Tween.Run(seconds, step).With(ease).For(owner);
    }
}
