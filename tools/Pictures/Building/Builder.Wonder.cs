/*
 * Stacks the floors of the wonder and finishes them by step. Wonder passes the height that each
 * Tier returns on to the next, and the last one goes to the dome or to WonderSite, which prepares
 * the following floor. Tier and WonderSite shrink by the same rule, so the ring of blocks marks
 * out the floor that the next step will build.
 */
namespace Velmora.Pictures;

public abstract partial class Builder
{
    /// <summary>
    /// Floors, torches and scaffold are measured from this. The flags, the white blocks and the
    /// masons stand at fixed numbers near 2 and must be moved by hand if it grows.
    /// </summary>
    private const float WonderHalf = 1.75f;

    /// <summary>A pyramid of arcades. Step 0 to 4 are unfinished, step 5 is crowned with gold.</summary>
    public void Wonder(int step)
    {
        var top = 0f;
        // The first floor ends at 0.63 and each later one adds 0.69, so step 5 carries its dome at
        // 4.08.
        for (var i = 0; i <= step; i++)
            top = Tier(i, top);
        if (step < 5)
            WonderSite(step, top);
        else
        {
            Dome(top, 0.40f, Stock.Gold, 1.2f);
            foreach (var (x, y) in Corners(WonderHalf * 1.76f, WonderHalf * 1.76f))
            {
                // Just under the top of the first floor at 0.63, on the ledge that the narrower
                // second floor leaves free.
                using var _ = At(x, y, 0.62f);
                Torch(0.5f);
            }
        }
        foreach (var x in (ReadOnlySpan<float>)[-1.9f, 1.9f])
        {
            using var _ = At(x, -1.9f);
            Flag(1.5f);
        }
    }

    /// <summary>One floor with an arcade on the two walls that are seen. Returns where the next one begins.</summary>
    private float Tier(int number, float from)
    {
        // Each floor loses 15% of the lowest one, not of the one below. Floor 5 is left with
        // 0.4375, enough for the dome of 0.40; from 7 on it would be negative.
        var half = WonderHalf * (1 - number * 0.15f);
        var to = from + (number == 0 ? 0.60f : 0.66f);
        Layer(half * 2, half * 2, from, to, number % 2 == 0 ? DarkWonder : LightWonder, 0.04f);
        foreach (var turn in (ReadOnlySpan<float>)[0, 90])
        {
            using var wall = At(0, 0, 0, turn);
            // Comes after the turn, so that the step to -y leads out of whichever wall is being
            // built.
            using var _ = At(0, -half * 0.985f, from + 0.02f);
            // Rounded down, so each arch has at least 0.62 on these floors and its ring of 0.56
            // fits: 3.5 gives five arches.
            var arches = Math.Max(1, (int)(half * 2 / 0.62f));
            for (var i = 0; i < arches; i++)
                Arch(half * (2 * (i + 0.5f) / arches - 1), 0.32f, 0.44f, Stock.Dark, WonderTrim);
        }
        Layer(half * 2, half * 2, to - 0.08f, to + 0.03f, WonderTrim);
        return to + 0.03f;
    }

    /// <summary>A ring of blocks of uneven height, a crane, a scaffold and masons.</summary>
    private void WonderSite(int step, float top)
    {
        const int blocks = 7;
        var half = WonderHalf * (1 - (step + 1) * 0.15f);
        var size = 2 * half / blocks;
        Layer(half * 2, half * 2, top, top + 0.10f, DarkWonder);
        for (var i = 0; i < blocks; i++)
        {
            for (var j = 0; j < blocks; j++)
            {
                if (i is > 0 and < blocks - 1 && j is > 0 and < blocks - 1)
                    continue;
                // The cut to a whole number makes the heights uneven, and step changes the
                // pattern. The back and left edges get one row more, so they show behind the
                // front.
                var rows = (int)(Chance(i, j, step + 5) * 3.2f) + (j == blocks - 1 || i == 0 ? 1 : 0);
                for (var row = 0; row < rows; row++)
                    Block(V((i + 0.5f) * size - half, (j + 0.5f) * size - half, top + 0.10f + row * 0.17f), size - 0.02f, size - 0.02f, 0.16f, (i + j + row) % 3 == 0 ? DarkWonder : LightWonder);
            }
        }
        using (At(0.05f, 0.05f, top + 0.1f, -28, 0.62f))
            Crane();
        // The outer turn makes the inner place lie along the right wall, 0.06 outside the lowest
        // floor.
        using (At(0, 0, 0, 90))
        using (At(0.35f, -WonderHalf - 0.06f))
            Scaffold(1.5f, top + 0.2f);
        using (At(-1.3f, -2, 0, 10))
            Layer(0.36f, 0.3f, 0, 0.24f, Stock.White);
        using (At(-0.9f, -2.05f, 0, -14))
            Layer(0.34f, 0.3f, 0, 0.24f, Stock.White);
        foreach (var (x, turn) in (ReadOnlySpan<(float, float)>)[(-0.3f, 0), (0.6f, 40)])
        {
            using var _ = At(x, -2.02f, 0, turn);
            Man(hasHammer: true);
        }
    }

    /// <summary>The tribe's own stone, or a warm one where people build with wood.</summary>
    protected virtual Material LightWonder { get; } = new(Masonry.Ashlar, "#eee0c0", "#d8c69e", "#f8eed6") { Size = 1.1f };

    protected virtual Material DarkWonder { get; } = new(Masonry.Ashlar, "#b5a888", "#9c8f70", "#cfc2a0") { Size = 1.1f };

    protected virtual Material WonderTrim => Stock.White;
}
