namespace Velmora.Engine;

/// <summary>How a movement gains and loses speed; from share of time to share of way.</summary>
public static class Ease
{
    public static readonly Func<float, float> Linear = static x => x;
    public static readonly Func<float, float> OutQuad = static x => 1 - ((1 - x) * (1 - x));
    public static readonly Func<float, float> OutCubic = static x => 1 - MathF.Pow(1 - x, 3);
    public static readonly Func<float, float> InSine = static x => 1 - MathF.Cos(x * MathF.PI / 2);
    public static readonly Func<float, float> OutSine = static x => MathF.Sin(x * MathF.PI / 2);
    public static readonly Func<float, float> InOutSine = static x => (1 - MathF.Cos(x * MathF.PI)) / 2;
}
