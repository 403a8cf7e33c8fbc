using System.Numerics;
using Velmora.Screens.Kit;

namespace Velmora.Screens.Shell;

/// <summary>Lies over everything while a scene is made. It is the first thing that players see, so it doesn't wait for the views to be read.</summary>
internal static class LoadingPicture
{
    /// <summary>In seconds. What is over sooner shows no village.</summary>
    private const float BackdropDelay = 2;
    private const float RingSize = 132;

    private static readonly Vector2 TitleSize = new(148, 44);

    public static Node Make(Node parent)
    {
        var canvas = new Node("loading picture");
        canvas.Add<Canvas>().Order = 100;
        var ground = new Node("ground", canvas).Add<Surface>();
        ground.Kind = SurfaceKind.Head;
        new Node("village", ground.Node).Add<Backdrop>().Delay = BackdropDelay;

        var middle = new Node("middle", ground.Node).Add<Column>();
        (middle.Gap, middle.AlignX, middle.AlignY) = (18, Align.Centre, Align.Centre);
        var sign = new Node("sign", middle.Node);
        sign.Add<Box>().Size = new(RingSize);
        var seal = new Node("seal", sign).Add<Seal>();
        (seal.Symbol, seal.Size) = ("village", 104);
        var ring = new Node("ring", sign).Add<Spinner>();
        (ring.Thickness, ring.Color, ring.TrackColor) = (5, new(0xFFF0875C), new(0xFF43546F));
        ring.Box.Size = new(RingSize);

        // Fonts aren't there yet: to find its first letter, the system goes through all that are installed.
        var line = new Node("title", middle.Node);
        line.Add<Box>().Size = new(TitleSize.X, TitleSize.Y);
        var title = new Node("word", line).Add<Icon>();
        (title.Source, title.Size, title.Color) = ("titles/velmora", TitleSize.X, Palette.TextOnInk);
        middle.Node.Add<Excuse>();
        // Only now does it wake, with all that was set.
        canvas.SetParent(parent);
        return canvas;
    }

    /// <summary>A server that doesn't answer is waited for nearly two minutes, and nobody should wonder why.</summary>
    private sealed class Excuse : Behaviour
    {
        private Label? words;

        protected override void OnFrame()
        {
            if (StageServiceProvider.Instance?.GetService<IServerResponseService>()?.HasFailedRequests(FailureType.NetworkIssue) != true)
                return;
            words ??= new Node("excuse", Node).Add<Label>();
            (words.Text, words.Color, words.Align) = (Failures.Waiting, Palette.TextOnInk, HorizontalAlign.Center);
        }

        protected override void OnDisabled()
        {
            words?.Node.Destroy();
            words = null;
        }
    }
}
