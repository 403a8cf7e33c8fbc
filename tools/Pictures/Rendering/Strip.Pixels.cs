/*
 * Turns the measured samples of a strip into finished pixels, once for each light. DrawPixel sends
 * model samples to LitSurface and the others to LitGround, which adds the cast shadow as alpha,
 * bends each result with Shoulder and hands the mean to the renderer. Glow is averaged once,
 * because it does not depend on the light.
 */
namespace Velmora.Pictures;

internal sealed partial class Strip
{
    private static readonly Vector3 Ink = new(0.30f, 0.22f, 0.26f);

    /// <summary>Lights the samples of a pixel and writes their mean.</summary>
    private void DrawPixel(int x, int y, int row)
    {
        var count = samples * samples;
        for (var light = 0; light < renderer.Lights.Length; light++)
        {
            var (color, alpha) = (Vector3.Zero, 0f);
            for (var i = 0; i < count; i++)
            {
                var at = (row + i / samples) * width + x * samples + i % samples;
                if (!all[at].IsSeen)
                    continue;
                var (seen, cover) = faces[at] >= 0
                    ? (LitSurface(in all[at], renderer.Lights[light]), all[at].Alpha)
                    : LitGround(in all[at], renderer.Lights[light], x, y);
                // Weighted by cover, so that empty samples thin the pixel without darkening it: 6
                // opaque samples of 9 give their own mean colour at alpha 0.67.
                color += Shoulder(seen) * cover;
                alpha += cover;
            }
            if (alpha > 0)
                renderer.Write(light, x, y, color / alpha, alpha / count);
        }

        var glow = Vector3.Zero;
        for (var i = 0; i < count; i++)
            glow += all[(row + i / samples) * width + x * samples + i % samples].Glow;
        if (glow != Vector3.Zero)
            renderer.WriteGlow(x, y, glow / count);
    }

    private Vector3 LitSurface(in Sample sample, Lighting light)
    {
        var facing = MathF.Max(0, Vector3.Dot(sample.Normal, renderer.Sun));
        // Sky and bounce keep a small part even in closed corners. What the ground throws back
        // grows as a surface turns down: 0.1 facing up, 0.55 on a wall, 1 facing down, before
        // openness counts.
        var arriving = light.Sun * (facing * sample.Sun)
            + light.Sky * ((0.12f + 0.88f * sample.Sky) * (0.35f + 0.65f * sample.Openness))
            + light.Bounce * ((0.55f - 0.45f * sample.Normal.Z) * (0.3f + 0.7f * sample.Openness));
        var color = sample.Color * arriving;
        if (sample.Gloss > 0)
        {
            // The direction halfway between sun and eye; the highlight peaks where the normal
            // meets it, and the share of the sun removes it in shadow.
            var mirrored = MathF.Max(0, Vector3.Dot(sample.Normal, Vector3.Normalize(renderer.Sun + view.Eye)));
            color += light.Sun * (sample.Sun * sample.Gloss * 0.55f * MathF.Pow(mirrored, 18 + sample.Gloss * 40));
        }
        if (light.IsNight)
            color += sample.Glow;
        if (sample.Edge > 0)
            color = color * (1 + sample.Edge * 1.5f) + light.Sun * (sample.Edge * 0.05f * (0.2f + sample.Sun));
        else if (sample.Edge < 0)
            color = Mix(color, color * Ink, -sample.Edge);
        return color;
    }

    private (Vector3 Color, float Alpha) LitGround(in Sample sample, Lighting light, int x, int y)
    {
        var color = sample.Alpha > 0 ? LitSurface(in sample, light) : default;
        if (sample.Alpha >= 1 || !quality.CastsShadow)
            return (color, sample.Alpha);

        var sun = renderer.Sun.Z * 0.62f;
        // The part of the light that open ground would have and this place lacks. With sun 0.5, no
        // sun arriving and openness 1 it is 0.57, which makes a shadow of alpha 0.34; losses up to
        // 0.07 leave none.
        var missing = 1 - (sun * sample.Sun + 0.38f * sample.Openness) / (sun + 0.38f);
        var shadow = Clamp((missing - 0.07f) * 1.1f) * 0.62f * (1 - sample.Alpha);
        if (quality.FadesAtFrame)
        {
            var across = MathF.Min(x + 0.5f, view.Width - x - 0.5f) / view.Width;
            var down = MathF.Min(y + 0.5f, view.Height - y - 0.5f) / view.Height;
            shadow *= Step(0, 0.09f, MathF.Min(across, down));
        }
        var alpha = sample.Alpha + shadow;
        return alpha > 0 ? ((color * sample.Alpha + light.Shadow * shadow) / alpha, alpha) : default;
    }

    /// <summary>Bright light bends towards white instead of being cut off.</summary>
    private static Vector3 Shoulder(Vector3 light)
    {
        // The curve joins at 0.6 without a kink and nears 1 without passing it: light 1 becomes
        // 0.85.
        static float Bend(float x) => x < 0.6f ? x : 0.6f + 0.4f * (1 - MathF.Exp((0.6f - x) / 0.4f));
        return new(Bend(light.X), Bend(light.Y), Bend(light.Z));
    }
}
