using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>A number on its way to its new value.</summary>
public sealed class Interpolation
{
    private double startValue;
    private double destinationValue;
    private double startTime;
    private double timePassedBeforePaused;

    /// <summary>Progress from 0 to 1 over seconds, or over fractions of <see cref="Duration"/> where that is given.</summary>
    public required AnimationCurve Curve { get; init; }

    public float Duration { get; init; }

    public int RoundDigits { get; init; }

    public bool IsActive { get; private set; }

    public bool IsPaused { get; private set; }

    public double CurrentValue { get; private set; }

    /// <summary>False when there is no way to go.</summary>
    public bool Begin(double from, double to)
    {
        (startValue, destinationValue, startTime, CurrentValue) = (from, to, Clock.GameTime, from);
        return IsActive = from != to && !Curve.IsEmpty;
    }

    /// <summary>The value for now; the last one ends the way.</summary>
    public double Step()
    {
        if (IsPaused)
            return CurrentValue;

        var elapsed = Clock.GameTime - startTime;
        var end = Duration > 0 ? Duration : Curve.End;
        var progress = Curve.Evaluate((float)(Duration > 0 ? elapsed / Duration : elapsed));
        IsActive = elapsed < end;
        return CurrentValue = Math.Round(startValue + (destinationValue - startValue) * progress, RoundDigits);
    }

    public void SetPaused(bool newPaused, bool resetStartTime = false)
    {
        if (newPaused == IsPaused)
            return;
        IsPaused = newPaused;
        if (newPaused)
            timePassedBeforePaused = Clock.GameTime - startTime;
        else
            startTime = resetStartTime ? Clock.GameTime : Clock.GameTime - timePassedBeforePaused;
    }
}
