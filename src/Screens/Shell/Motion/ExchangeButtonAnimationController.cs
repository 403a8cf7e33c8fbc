/*
 * Loops a turning, fading highlight when the stock could cover the costs only after an exchange.
 * New costs, the injection callback and enabling lead to TryPlayAnimation, which kills the old
 * sequence, resets the colour and starts a new one if WouldHelp agrees. The stock is read at that
 * moment, so a change of resources alone neither starts nor stops the loop.
 */
using System.Numerics;
using DODezade.Scripts.DataManagementHelpers;
using SkiaSharp;

namespace DODezade.UIComponents;

/// <summary>
/// Draws attention to the exchange of resources when it would help: the stock as a whole is enough, but not of each kind.
/// </summary>
public sealed class ExchangeButtonAnimationController : InjectableViewModel
{
    private Sequence? parentSequence;

    [ObservableValue, InjectableValue]
    public ResourceAmounts? costs
    {
        get;
        set
        {
            if (Set(ref field, value))
                OnInjectedValueChanged();
        }
    }

    /// <summary>The glow that turns and fades.</summary>
    [Stored] public Graphic? highlightObject { get; set; }

    /// <summary>In degrees.</summary>
    [Stored] public float rotationValue { get; set; } = 270;

    [Stored] public float animationDuration { get; set; } = 1;

    [Stored] public float delayBetweenLoops { get; set; } = 2;

    [Stored] public float maxAlpha { get; set; } = 0.5f;

    [Stored] public SKColor initColor { get; set; } = SKColors.White.WithAlpha(0);

    public override void OnInjectedValueChanged()
    {
        // Costs that arrive while this isn't running aren't lost: OnEnabled tries again with them.
        if (IsRunning)
            TryPlayAnimation();
    }

    protected override void OnEnabled() => TryPlayAnimation();

    protected override void OnDisabled() => parentSequence?.Kill();

    private void TryPlayAnimation()
    {
        var highlight = highlightObject ?? throw new NullReferenceException("The highlightObject of the ExchangeButtonAnimationController is missing!");
        if (costs is null)
            return;
        parentSequence?.Kill();
        highlight.Color = initColor;
        if (OwnVillage.GetCurrent()?.resources is not { } resources || !WouldHelp(resources, costs))
            return;

        // With the default values a round is one second of turning through 270 degrees, in which
        // alpha climbs to 0.5 and falls back to 0, and then two seconds of rest. The call at 0
        // resets angle and colour, so that each round starts alike.
        parentSequence = new Sequence()
            .Call(0, () => (highlight.Node.Angles, highlight.Color) = (Vector3.Zero, initColor))
            .Insert(0, Tween.To(() => highlight.Node.Angles, angles => highlight.Node.Angles = angles, new Vector3(0, 0, rotationValue), animationDuration))
            .Insert(0, Fade(maxAlpha, animationDuration / 2))
            .Insert(animationDuration / 2, Fade(0, animationDuration / 2))
            .Wait(delayBetweenLoops);
        parentSequence.For(this).Repeat();

        Tween Fade(float alpha, float seconds) => Tween.To(
            () => highlight.Color.Alpha / 255f, value => highlight.Color = initColor.WithAlpha((byte)(value * 255)), alpha, seconds);
    }

    private static bool WouldHelp(Resource resources, ResourceAmounts costs)
    {
        var stock = new ResourceAmounts(resources, takeProductionInsteadOfStock: false);
        // A stock of 100, 20, 80 and 50 against costs of 60 each passes: clay is short, but 250
        // covers 240. The capacity checks rule out costs that a store couldn't hold even after an
        // exchange.
        return !stock.IsMoreOrEqualThan(costs)
            && stock.GetAsArray().Sum() >= costs.GetAsArray().Sum()
            && Math.Max(costs.wood, Math.Max(costs.clay, costs.iron)) <= resources.maxStorageCapacity
            && costs.crop <= resources.maxCropStorageCapacity;
    }
}
