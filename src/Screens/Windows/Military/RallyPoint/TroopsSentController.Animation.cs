/*
 * Plays the opening of the window as one sequence. OnEnabled calls Animate, which puts the nodes
 * into their starting state and then inserts tweens at fixed times. These are reckoned from
 * elementsEmergeDuration, when the swords meet, and whiteOverlayFadeOutDuration, in which the
 * flash fades. Group and Place fetch the component that a tween changes, and Fade, Move and Grow
 * build the tweens. OnDisabled completes a running sequence, so that nothing is left halfway.
 */
using System.Numerics;
using SkiaSharp;

namespace DODezade.UIComponents.Windows.RallyPoint;

// Two swords fly in and meet; in the flash of it the troops and the buttons are in their places.
public partial class TroopsSentController
{
    /// <summary>
    /// Troops and buttons swell to this scale and return to 1; the title begins at it and shrinks
    /// to 1.
    /// </summary>
    private const float Pulse = 1.1f;
    /// <summary>
    /// Serves as the final scale of the glare and as the divisor of its fading times: with a fade
    /// of 0.5 seconds it brightens for 0.2 and dims for 0.2.
    /// </summary>
    private const float GlareSize = 2.5f;

    private static readonly PanelLook White = new() { Fill = SKColors.White, Radius = 16 };

    /// <summary>
    /// Null before the first run, after closing, and when Animate gave up because a node is
    /// missing.
    /// </summary>
    private Sequence? mainSequence;

    /// <summary>Seconds until the swords meet.</summary>
    [Stored] public float elementsEmergeDuration { get; set; } = 1;

    /// <summary>
    /// Seconds from the meeting of the swords to the end. With the defaults everything is over
    /// after 1 + 0.5 = 1.5 seconds.
    /// </summary>
    [Stored] public float whiteOverlayFadeOutDuration { get; set; } = 0.5f;

    /// <summary>How far below their places troops and buttons begin.</summary>
    [Stored] public float initialDistance { get; set; } = 100;

    /// <summary>
    /// How far to the side each sword begins: by default at -1000 and at 1000.
    /// </summary>
    [Stored] public float swordsInitialDistance { get; set; } = 1000;

    [Stored] public Node? swordBlurredLeftRect { get; set; }

    [Stored] public Node? swordBlurredRightRect { get; set; }

    [Stored] public Node? swordsNormalCanvas { get; set; }

    [Stored] public Node? swordsWhiteOverlayCanvas { get; set; }

    [Stored] public Node? glareImage { get; set; }

    [Stored] public Node? troopsListCanvas { get; set; }

    [Stored] public Node? actionButtonsCanvas { get; set; }

    [Stored] public Panel? troopsListContentWhiteOverlay { get; set; }

    [Stored] public Panel? actionButtonsWhiteOverlay { get; set; }

    /// <summary>
    /// Searched for by name at the first read and then kept; while nothing is found, each read
    /// searches again.
    /// </summary>
    private Node? titleText => field ??= Node.Find("title");

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Animate();
    }

    protected override void OnDisabled()
    {
        // Whatever still moves is in its place when the window opens next.
        mainSequence?.Complete();
        mainSequence = null;
        base.OnDisabled();
    }

    private void Animate()
    {
        // Checked before anything is hidden: if one of these nodes is missing, the window simply
        // appears without animation. The two white panels may be missing.
        if (swordBlurredLeftRect is not { } left || swordBlurredRightRect is not { } right || swordsNormalCanvas is not { } swords
            || swordsWhiteOverlayCanvas is not { } flash || glareImage is not { } glare || troopsListCanvas is not { } troops || actionButtonsCanvas is not { } buttons
            || titleText is not { } title)
            return;
        Node[] flashes = [flash, .. CoverWithWhite()];
        var (emerge, fade) = (elementsEmergeDuration, whiteOverlayFadeOutDuration);
        (Group(swords).Alpha, Group(title).Alpha, Group(glare).Alpha, Group(left).Alpha, Group(right).Alpha) = (0, 0, 0, 1, 1);
        (glare.Scale, title.Scale) = (Vector3.Zero, new(Pulse, Pulse, 1));

        var sequence = new Sequence();
        foreach (var part in new[] { troops, buttons })
        {
            Group(part).Alpha = 0;
            Place(part).Offset = new(0, -initialDistance);
            sequence.Insert(0, Move(part, emerge).With(Ease.OutSine)).Insert(0, Fade(part, 1, emerge).With(Ease.OutSine));
            // The swelling starts when the move has ended. With the defaults it grows from 1 to
            // 1.125 seconds and shrinks back until 1.25.
            sequence.Insert(emerge, Grow(part, Pulse, fade / 4).With(Ease.OutSine)).Insert(emerge + (fade / 4), Grow(part, 1, fade / 4).With(Ease.OutSine));
        }

        foreach (var (sword, side) in new[] { (left, -1), (right, 1) })
        {
            Place(sword).Offset = new(side * swordsInitialDistance, 0);
            // The swords wait for half the time and fly in the other half, by default from 0.5 to
            // 1 second, so that they arrive together with troops and buttons.
            sequence.Insert(emerge / 2, Move(sword, emerge / 2).With(Ease.InSine));
            // Two whole turns of 360 degrees, so the sword ends at the same angle as at 0.
            sequence.Insert(emerge / 2, Tween.Run(emerge / 2, share => sword.Angles = new(0, 0, -720 * share)).With(Ease.Linear));
        }

        // In the moment of meeting the two flying swords vanish and the crossed pair takes their
        // place.
        sequence.Call(emerge, () => (Group(left).Alpha, Group(right).Alpha, Group(swords).Alpha) = (0, 0, 1));
        foreach (var white in flashes)
        {
            // Invisible until the swords meet, then white at one stroke and faded out by the end.
            Group(white).Alpha = 0;
            sequence.Call(emerge, () => Group(white).Alpha = 1);
            sequence.Insert(emerge, Fade(white, 0, fade).With(Ease.InSine));
        }

        sequence.Insert(emerge, Fade(title, 1, fade)).Insert(emerge, Grow(title, 1, fade));
        sequence.Insert(emerge, Grow(glare, GlareSize, fade)).Insert(emerge, Fade(glare, 1, fade / GlareSize));
        sequence.Insert(emerge + (fade / GlareSize), Fade(glare, 0, fade / GlareSize));
        sequence.For(this);
        mainSequence = sequence;
    }

    private IEnumerable<Node> CoverWithWhite()
    {
        // OfType leaves out panels that aren't set, so only existing ones are covered and flash.
        foreach (var overlay in new[] { troopsListContentWhiteOverlay, actionButtonsWhiteOverlay }.OfType<Panel>())
        {
            overlay.Look = White;
            yield return overlay.Node;
        }
    }

    /// <summary>
    /// Adds the group where a node has none, so the scene needn't provide it.
    /// </summary>
    private static OpacityGroup Group(Node node) => node.GetOrAdd<OpacityGroup>();

    private static Box Place(Node node) => node.GetOrAdd<Box>();

    private static Tween Fade(Node node, float to, float seconds) => Tween.To(() => Group(node).Alpha, alpha => Group(node).Alpha = alpha, to, seconds);

    private static Tween Move(Node node, float seconds) => Tween.To(() => Place(node).Offset, offset => Place(node).Offset = offset, Vector2.Zero, seconds);

    /// <summary>
    /// Depth always aims at 1, also for the glare, which begins at zero in all three directions.
    /// </summary>
    private static Tween Grow(Node node, float to, float seconds) => Tween.To(() => node.Scale, scale => node.Scale = scale, new Vector3(to, to, 1), seconds);
}
