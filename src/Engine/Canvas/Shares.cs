using System.Buffers;

namespace Velmora.Engine;

/// <summary>Lengths of things that stand in one line, worked out in borrowed memory.</summary>
internal readonly struct Shares(int count) : IDisposable
{
    private readonly float[] numbers = ArrayPool<float>.Shared.Rent(Math.Max(1, count * 3));

    /// <summary>First what each prefers, after <see cref="Fit"/> what each gets.</summary>
    public Span<float> Lengths => numbers.AsSpan(0, count);

    public Span<float> Least => numbers.AsSpan(count, count);

    public Span<float> Flexible => numbers.AsSpan(count * 2, count);

    public float Sum
    {
        get
        {
            var sum = 0f;
            foreach (var length in Lengths)
                sum += length;
            return sum;
        }
    }

    /// <summary>Room that is left goes to the flexible ones, or to all if they stretch; missing room is taken where it hurts least.</summary>
    public void Fit(float room, bool stretch)
    {
        var lengths = Lengths;
        var spare = room - Sum;
        if (spare < 0)
        {
            var canGive = 0f;
            for (var i = 0; i < lengths.Length; i++)
                canGive += MathF.Max(0, lengths[i] - Least[i]);
            var share = canGive > 0 ? MathF.Min(1, -spare / canGive) : 0;
            for (var i = 0; i < lengths.Length; i++)
                lengths[i] -= MathF.Max(0, lengths[i] - Least[i]) * share;
            return;
        }
        var weights = 0f;
        foreach (var weight in Flexible)
            weights += weight;
        for (var i = 0; i < lengths.Length; i++)
        {
            if (weights > 0)
                lengths[i] += spare * Flexible[i] / weights;
            else if (stretch)
                lengths[i] += spare / lengths.Length;
        }
    }

    public void Dispose() => ArrayPool<float>.Shared.Return(numbers);
}
