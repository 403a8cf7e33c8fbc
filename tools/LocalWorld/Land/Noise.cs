namespace Velmora.LocalWorld.Land;

/// <summary>Smooth hills between 0 and 1 that meet at the edges of the world, so that nobody sees where it begins.</summary>
internal sealed class Noise
{
    private readonly int seed;
    private readonly int size;
    private readonly int hills;
    private readonly int octaves;
    private readonly float scale;

    /// <param name="size">Cells along one side of the world.</param>
    /// <param name="width">Cells from one hill to the next.</param>
    public Noise(int seed, int size, int width, int octaves)
    {
        this.seed = seed;
        this.size = size;
        this.octaves = octaves;
        hills = Math.Max(1, size / width);
        scale = (float)hills / size;
    }

    public float At(float x, float y)
    {
        x = (x + size) % size;
        y = (y + size) % size;
        float sum = 0, weight = 1, total = 0;
        for (var octave = 0; octave < octaves; octave++)
        {
            sum += weight * Layer(octave, x * scale * (1 << octave), y * scale * (1 << octave), hills << octave);
            total += weight;
            weight *= 0.5f;
        }
        return sum / total;
    }

    private float Layer(int octave, float x, float y, int period)
    {
        int left = (int)x, below = (int)y;
        float across = Smooth(x - left), up = Smooth(y - below);
        var lower = Mix(Height(octave, left, below, period), Height(octave, left + 1, below, period), across);
        var upper = Mix(Height(octave, left, below + 1, period), Height(octave, left + 1, below + 1, period), across);
        return Mix(lower, upper, up);
    }

    private float Height(int octave, int x, int y, int period) =>
        Chance.Of(seed + octave, x % period, y % period);

    private static float Mix(float a, float b, float share) => a + (b - a) * share;

    private static float Smooth(float t) => t * t * (3 - 2 * t);
}
