/*
 * Shows the glide settings of the main camera's CameraMobileGesturesListener as whole numbers and
 * writes changes back to it. OnCreated copies the listener's values before it observes its own
 * properties, so the first values come from the listener. Without a listener nothing is observed,
 * and the numbers drive nothing.
 */
using DODezade.CameraManagement;

namespace DODezade.UIComponents;

/// <summary>How the village glides on after a push, for whoever looks for better values. Both easings together last 100 per cent at most.</summary>
public sealed class InertiaConfigurator : ViewModel
{
    private CameraMobileGesturesListener? mobileListener;

    [ObservableValue] public int inertiaStrength { get; set => Set(ref field, value); }

    [ObservableValue] public int maxSpeed { get; set => Set(ref field, value); }

    [ObservableValue] public bool isVisible { get; private set => Set(ref field, value); }

    [ObservableValue] public int easingToMax { get; set => Set(ref field, value); }

    [ObservableValue] public int easingToZero { get; set => Set(ref field, value); }

    [UICallable]
    public void ToggleVisibility() => isVisible = !isVisible;

    protected override void OnCreated()
    {
        base.OnCreated();
        mobileListener = Camera.Main?.Node.Get<CameraMobileGesturesListener>();
        if (mobileListener is null)
            return;
        (inertiaStrength, maxSpeed) = ((int)mobileListener.Inertia, (int)mobileListener.MaxSpeed);
        (easingToMax, easingToZero) = ((int)mobileListener.EasingToMax, (int)mobileListener.EasingToZero);
        ObserveProperty(nameof(inertiaStrength), () => mobileListener.Inertia = inertiaStrength);
        ObserveProperty(nameof(maxSpeed), () => mobileListener.MaxSpeed = maxSpeed);
        ObserveProperty(nameof(easingToMax), () =>
        {
            // The easing changed last wins and the other gives way: with 30 and 70, setting this
            // one to 50 lowers easingToZero to 50. The callback of easingToZero then finds that 50
            // still fits, so the two don't chase each other.
            easingToZero = Math.Min(easingToZero, 100 - easingToMax);
            mobileListener.EasingToMax = easingToMax;
        });
        ObserveProperty(nameof(easingToZero), () =>
        {
            easingToMax = Math.Min(easingToMax, 100 - easingToZero);
            mobileListener.EasingToZero = easingToZero;
        });
    }
}
