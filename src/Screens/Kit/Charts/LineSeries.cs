namespace Velmora.Screens.Kit;

/// <summary>What a <see cref="LineChart"/> shows.</summary>
/// <param name="Points">In their order from start to end.</param>
public sealed record LineSeries(IReadOnlyList<ChartPoint> Points)
{
    /// <summary>The part that is shown; without one, all of it.</summary>
    public ChartView? Upwards { get; init; }

    public ChartView? Across { get; init; }

    /// <summary>How the numbers at the lines are written.</summary>
    public Func<double, string> NumberUpwards { get; init; } = static number => number.ToString("n0", System.Globalization.CultureInfo.CurrentCulture);

    public Func<double, string> NumberAcross { get; init; } = static number => number.ToString("n0", System.Globalization.CultureInfo.CurrentCulture);

    /// <summary>On the plate at the last point.</summary>
    public string Last { get; init; } = "";
}

public readonly record struct ChartPoint(float X, float Y);

public readonly record struct ChartView(float Origin, float Size)
{
    public float End => Origin + Size;

    /// <summary>
    /// Where values hardly differ, a view of their range would make mountains of them: then it is two wide and ends at the largest.
    /// </summary>
    public static ChartView? ForFlat(float smallest, float largest) =>
        largest - smallest < 2 ? new(largest - 2, 2) : null;
}
