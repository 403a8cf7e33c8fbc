using System.Globalization;

namespace Velmora.Framework;

/// <summary>What a curve does after its last key.</summary>
public enum CurveEnd
{
    Stays,
    Loops,

    /// <summary>There and back, again and again.</summary>
    Returns,
}

/// <summary>A value over time, straight between its keys and unchanged before the first.</summary>
public sealed class AnimationCurve(params (float Time, float Value)[] keys)
{
    /// <summary>From 0 to 1 in one second.</summary>
    public static AnimationCurve Linear { get; } = new((0, 0), (1, 1));

    public CurveEnd After { get; init; }

    public bool IsEmpty => keys.Length == 0;

    public float End => IsEmpty ? 0 : keys[^1].Time;

    /// <summary>"0 0, 0.5 0.8, 1 1": times with their values. "loop" or "back" at the end make it go on.</summary>
    public static AnimationCurve Parse(string text)
    {
        ArgumentNullException.ThrowIfNull(text);
        var after = text.EndsWith(" loop", StringComparison.Ordinal) ? CurveEnd.Loops : text.EndsWith(" back", StringComparison.Ordinal) ? CurveEnd.Returns : CurveEnd.Stays;
        var listed = after == CurveEnd.Stays ? text : text[..^5];
        return new(Array.ConvertAll(listed.Split(',', StringSplitOptions.TrimEntries), static key =>
        {
            var parts = key.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            return parts.Length == 2
                ? (float.Parse(parts[0], CultureInfo.InvariantCulture), float.Parse(parts[1], CultureInfo.InvariantCulture))
                : throw new FormatException();
        }))
        { After = after };
    }

    public float Evaluate(float time)
    {
        if (IsEmpty)
            return 0;
        if (time > End && End > 0 && After != CurveEnd.Stays)
            time = After == CurveEnd.Returns && (int)(time / End) % 2 == 1 ? End - time % End : time % End;
        var next = Array.FindIndex(keys, key => key.Time > time);
        if (next <= 0)
            return next < 0 ? keys[^1].Value : keys[0].Value;
        var (from, to) = (keys[next - 1], keys[next]);
        return from.Value + (to.Value - from.Value) * (time - from.Time) / (to.Time - from.Time);
    }
}
