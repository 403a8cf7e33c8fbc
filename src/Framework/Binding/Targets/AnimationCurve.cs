using System.Globalization;

namespace Velmora.Framework;

/// <summary>A value over time, straight between its keys and unchanged before the first and after the last.</summary>
public sealed class AnimationCurve(params (float Time, float Value)[] keys)
{
    /// <summary>From 0 to 1 in one second.</summary>
    public static AnimationCurve Linear { get; } = new((0, 0), (1, 1));

    public bool IsEmpty => keys.Length == 0;

    public float End => IsEmpty ? 0 : keys[^1].Time;

    /// <summary>"0 0, 0.5 0.8, 1 1": times with their values.</summary>
    public static AnimationCurve Parse(string text) => new(Array.ConvertAll(text.Split(',', StringSplitOptions.TrimEntries), static key =>
    {
        var parts = key.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return parts.Length == 2
            ? (float.Parse(parts[0], CultureInfo.InvariantCulture), float.Parse(parts[1], CultureInfo.InvariantCulture))
            : throw new FormatException();
    }));

    public float Evaluate(float time)
    {
        if (IsEmpty)
            return 0;
        var next = Array.FindIndex(keys, key => key.Time > time);
        if (next <= 0)
            return next < 0 ? keys[^1].Value : keys[0].Value;
        var (from, to) = (keys[next - 1], keys[next]);
        return from.Value + (to.Value - from.Value) * (time - from.Time) / (to.Time - from.Time);
    }
}
