using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// Something that changes over time by itself, starting with the next frame.
/// Set it up in one chain: <c>Tween.To(...).With(Ease.Linear).For(this).Then(Hide)</c>.
/// </summary>
public abstract class Tween
{
    private EngineObject? owner;
    private Action? completed;
    private Func<float, float> ease = Ease.OutQuad;
    private int rounds = 1;
    private bool turnsBack;
    private double time;
    private float waited;
    private bool isBegun;
    private bool isKilled;
    private int shownRound;

    protected Tween(bool runs)
    {
        if (runs)
            Tweens.Add(this);
    }

    /// <summary>Seconds of one round.</summary>
    public abstract float Duration { get; }

    /// <summary>Ended by itself, completed or killed.</summary>
    public bool IsEnded { get; private set; }

    internal bool IsEndless => rounds == 0;

    /// <summary>With all rounds; endless ones count as one round.</summary>
    internal float WholeDuration => Duration * Math.Max(1, rounds);

    internal int StartFrame { get; } = Clock.FrameCount;

    public static Tween To(Func<float> get, Action<float> set, float end, float seconds) =>
        new ValueTween<float>(get, set, end, seconds, static (from, to, share) => from + ((to - from) * share));

    public static Tween To(Func<Vector2> get, Action<Vector2> set, Vector2 end, float seconds) =>
        new ValueTween<Vector2>(get, set, end, seconds, Vector2.Lerp);

    /// <summary>For angles too: a way of 720 degrees is two whole turns.</summary>
    public static Tween To(Func<Vector3> get, Action<Vector3> set, Vector3 end, float seconds) =>
        new ValueTween<Vector3>(get, set, end, seconds, Vector3.Lerp);

    public static Tween To(Func<SKColor> get, Action<SKColor> set, SKColor end, float seconds) =>
        new ValueTween<SKColor>(get, set, end, seconds, Colors.Mix);

    /// <summary>Only time passes, and the step is told its share of it.</summary>
    public static Tween Run(float seconds, Action<float> step) =>
        new ValueTween<float>(static () => 0, step, 1, seconds, static (from, to, share) => share);

    /// <summary>Out-quad unless said otherwise; a sequence as a whole is linear.</summary>
    public Tween With(Func<float, float> easing)
    {
        ease = easing;
        return this;
    }

    /// <summary>0 rounds never end. With <paramref name="back"/> every second round runs backwards.</summary>
    public Tween Repeat(int rounds = 0, bool back = false)
    {
        this.rounds = rounds;
        turnsBack = back;
        return this;
    }

    /// <summary>Ends, without completing, when the node or component is destroyed.</summary>
    public Tween For(EngineObject owner)
    {
        this.owner = owner;
        return this;
    }

    /// <summary>Runs once at the end, also after <see cref="Complete"/>, but not after <see cref="Kill"/>.</summary>
    public Tween Then(Action action)
    {
        completed += action;
        return this;
    }

    /// <summary>Jumps to the end.</summary>
    public void Complete()
    {
        if (!IsEnded)
            MoveTo(double.PositiveInfinity);
    }

    /// <summary>Stops where it is, without a word.</summary>
    public void Kill() => IsEnded = isKilled = true;

    internal void Advance(float seconds)
    {
        if (owner is { IsDestroyed: true })
            Kill();
        else if (!IsEndless)
            MoveTo(time + seconds);
        else if (owner is not Behaviour { IsRunning: false })
            Drift(seconds);
    }

    /// <summary>Moves on in few steps.</summary>
    private void Drift(float seconds)
    {
        waited += seconds;
        if (isBegun && waited < 1 / Tweens.CalmSteps - 0.001)
            return;
        (seconds, waited) = (waited, 0);
        MoveTo(time + seconds);
    }

    /// <summary>Shows what stands there at a time since the start; beyond the end it completes.</summary>
    internal void MoveTo(double moment)
    {
        if (IsEnded)
            return;
        time = moment;
        if (!isBegun)
        {
            isBegun = true;
            Begin();
        }
        var isOver = Locate(out var round, out var share);
        // A frame may jump over the end of a round, where parts and callbacks wait.
        if (round > shownRound)
            Show(ease(Turn(shownRound, 1)));
        shownRound = round;
        Show(ease(Turn(round, share)));
        if (!isOver || IsEnded)
            return;
        IsEnded = true;
        if (completed is not null)
            Guard.Run(completed);
    }

    /// <summary>Goes back to an earlier moment, so that a sequence can play its parts once more.</summary>
    internal void Rewind(double moment)
    {
        if (!isBegun || isKilled)
            return;
        IsEnded = false;
        time = Math.Max(moment, 0);
        Locate(out shownRound, out var share);
        Show(ease(Turn(shownRound, share)));
    }

    /// <summary>Once, with the first step: the moment to look where things stand.</summary>
    protected abstract void Begin();

    protected abstract void Show(float share);

    private float Turn(int round, float share) => turnsBack && round % 2 == 1 ? 1 - share : share;

    /// <summary>The round that is running and its share; true at the end of the last one.</summary>
    private bool Locate(out int round, out float share)
    {
        var played = Duration > 0 ? time / Duration : double.PositiveInfinity;
        var isOver = rounds > 0 ? played >= rounds : double.IsPositiveInfinity(played);
        round = isOver ? Math.Max(1, rounds) - 1 : (int)played;
        share = isOver ? 1 : (float)(played - round);
        return isOver;
    }
}

/// <summary>Leads one value from where it stands to where it should be.</summary>
internal sealed class ValueTween<T>(Func<T> get, Action<T> set, T end, float seconds, Func<T, T, float, T> mix) : Tween(runs: true)
{
    private T start = default!;

    public override float Duration => seconds;

    protected override void Begin() => start = get();

    protected override void Show(float share) => set(share == 1 ? end : mix(start, end, share));
}
