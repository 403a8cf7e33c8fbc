/*
 * Runs a tween of 0.22 seconds on each enabling, in which Show takes the opacity from 0 to 1 and
 * the box's offset from -40 to 0.
 */
namespace Velmora.Screens.Shell;

/// <summary>A window rises a little and fades in whenever it is shown.</summary>
public sealed class Rising : Behaviour
{
    private const float Way = 40;
    private const float Seconds = 0.22f;

    private Tween? rising;

    protected override void OnAdding() => Node.GetOrAdd<OpacityGroup>();

    protected override void OnEnabled() => rising = Tween.Run(Seconds, Show).With(Ease.OutCubic).For(this);

    protected override void OnDisabled()
    {
        rising?.Kill();
        // A window hidden halfway would otherwise stay half faded and out of place.
        Show(1);
    }

    private void Show(float share)
    {
        Sibling<OpacityGroup>().Alpha = share;
        Sibling<Box>().Offset = new(0, (share - 1) * Way);
    }
}
