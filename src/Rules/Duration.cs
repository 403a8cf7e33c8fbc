namespace Velmora.Rules;

/// <summary>Lengths of time in seconds, as the server counts them.</summary>
public static class Duration
{
    public const int Hour = 3_600;
    public const int Day = 24 * Hour;
}
