using System.Diagnostics;

namespace Velmora.Engine;

public sealed class MachineTime : ITimeSource
{
    public double Seconds => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

#pragma warning disable RS0030 // The one place that asks the machine.
    public DateTimeOffset Now => DateTimeOffset.Now;
#pragma warning restore RS0030
}

/// <summary>Stands still until it is turned.</summary>
public sealed class ManualTime(DateTimeOffset now) : ITimeSource
{
    private readonly DateTimeOffset begin = now;

    public double Seconds { get; private set; }

    public DateTimeOffset Now => begin.AddSeconds(Seconds);

    public void Advance(double seconds) => Seconds += seconds;
}
