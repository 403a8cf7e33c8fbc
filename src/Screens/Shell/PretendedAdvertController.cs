/*
 * Drives the picture shown during a pretended advert: while the view is enabled, Hammer runs at a
 * fixed interval, flips the pose and moves the progress on.
 */
namespace Velmora.Screens.Shell;

/// <summary>A man hammers as long as it lasts.</summary>
public sealed class PretendedAdvertController : ViewModel
{
    /// <summary>
    /// Time between two calls of Hammer, and also the share of the whole time that each one adds.
    /// </summary>
    private const float Blow = 0.3f;

    [ObservableValue] public int tribe { get; private set => Set(ref field, value); }

    [ObservableValue] public bool strikes { get; private set => Set(ref field, value); }

    /// <summary>0 to 1.</summary>
    [ObservableValue] public float done { get; private set => Set(ref field, value); }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        (tribe, done) = (OwnPlayer.Get().tribeId, 0);
        RepeatedCallHelper.RepeatedCalling(Hammer, Blow, Node);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        RepeatedCallHelper.StopRepeatedCalling(Hammer);
    }

    /// <summary>
    /// Each call adds 0.3 / 5 = 0.06, so 16 calls reach 0.96 and the 17th is capped at 1.
    /// </summary>
    private void Hammer() => (strikes, done) = (!strikes, Math.Min(1, done + Blow / PretendedAdverts.Seconds));
}
