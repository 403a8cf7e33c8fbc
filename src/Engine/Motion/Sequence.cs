namespace Velmora.Engine;

/// <summary>Tweens and callbacks, each at its time. A part belongs to the sequence from the moment it is put in.</summary>
public sealed class Sequence : Tween
{
    private readonly List<(float Start, Tween Part)> parts = [];
    private float duration;
    private float shown;

    public Sequence() : base(runs: true) => With(Ease.Linear);

    public override float Duration => duration;

    /// <summary>At a number of seconds after the start.</summary>
    public Sequence Insert(float start, Tween part)
    {
        Tweens.Remove(part);
        // Earlier parts move first, so that a later one that changes the same value starts from where they left it.
        var index = parts.FindLastIndex(other => other.Start <= start) + 1;
        parts.Insert(index, (start, part));
        duration = Math.Max(duration, start + part.WholeDuration);
        return this;
    }

    public Sequence Call(Action action) => Call(duration, action);

    public Sequence Call(float start, Action action) => Insert(start, Run(0, static _ => { }).Then(action));

    public Sequence Wait(float seconds)
    {
        duration += seconds;
        return this;
    }

    protected override void Begin()
    {
    }

    protected override void Show(float share)
    {
        var time = share * duration;
        for (var i = parts.Count - 1; i >= 0 && time < shown; i--)
        {
            if (parts[i].Start + parts[i].Part.WholeDuration > time)
                parts[i].Part.Rewind(time - parts[i].Start);
        }
        shown = time;
        foreach (var (start, part) in parts)
        {
            if (IsEnded)
                return;
            if (share >= 1)
                part.Complete();
            else if (time >= start)
                part.MoveTo(time - start);
        }
    }
}
