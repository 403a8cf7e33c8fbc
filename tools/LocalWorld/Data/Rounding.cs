namespace Velmora.LocalWorld.Data;

internal static class Rounding
{
    /// <summary>The nearest multiple of a step, halves up: how every number of this world is rounded.</summary>
    public static double To(double value, double step) => Math.Floor(value / step + 0.5 + 1e-9) * step;

    public static int Whole(double value) => (int)To(value, 1);
}
