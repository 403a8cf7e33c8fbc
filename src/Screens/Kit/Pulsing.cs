namespace Velmora.Screens.Kit;

/// <summary>Its node comes and goes a little, for an attack on oneself that is close. Nothing else moves by itself.</summary>
public sealed class Pulsing : Behaviour
{
    private const float HalfTime = 0.6f;
    private const float Depth = 0.35f;

    private Tween? pulse;

    [Stored]
    public bool IsOn
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Renew();
        }
    }

    protected override void OnAdding() => Node.GetOrAdd<OpacityGroup>();

    protected override void OnEnabled() => Renew();

    protected override void OnDisabled() => pulse?.Kill();

    private void Renew()
    {
        pulse?.Kill();
        var group = Sibling<OpacityGroup>();
        group.Alpha = 1;
        if (IsOn && IsRunning)
            pulse = Tween.Run(HalfTime, share => group.Alpha = 1 - Depth * share).With(Ease.InOutSine).Repeat(back: true).For(this);
    }
}
