/*
 * Keeps one stamp per kind of plant for a single tribe, light and scale, so that a wood of many
 * trees renders only a few pictures. Put grows and draws a kind when it is first wanted and reuses
 * it afterwards; Dispose frees those that were made, and nothing may be put after it.
 */
namespace Velmora.Pictures;

/// <summary>The trees, bushes and stones of a tribe's land, each drawn once.</summary>
internal sealed class Plants(Tribe tribe, Lighting light, float unit) : IDisposable
{
    /// <summary>Numbers below are trees; then come a bush and some stones.</summary>
    public const int Bush = 6;
    public const int Count = 8;

    private readonly Stamp?[] stamps = new Stamp?[Count];

    public void Put(SKCanvas canvas, int kind, Vector2 place) => (stamps[kind] ??= Stamp.Of(Grow(kind), light, unit)).Put(canvas, place);

    public void Dispose()
    {
        foreach (var stamp in stamps)
            stamp?.Dispose();
    }

    private Builder Grow(int kind)
    {
        var builder = tribe.MakeBuilder(20 + kind);
        // The order of the cases matters: tribe 6 takes palms for every tree before the others are
        // tried, and the cypress must come before the general fir.
        switch (kind)
        {
            case < Bush when tribe.Number == 6:
                builder.Palm(1.05f + 0.08f * (kind % 3));
                break;
            case < 3:
                builder.Broadleaf(1.15f, kind == 1 ? Stock.DarkLeaves : kind == 2 && tribe.Number != 2 ? Stock.AutumnLeaves : Stock.Leaves);
                break;
            case 5 when tribe.Number is 1 or 8:
                builder.Cypress(1.1f);
                break;
            case < Bush:
                builder.Fir(1.15f);
                break;
            case Bush:
                builder.Bush(1.1f);
                break;
            default:
                builder.Boulders(6, 1.1f);
                using (builder.At(0.4f, -0.3f))
                    builder.Tuft();
                break;
        }
        return builder;
    }
}
