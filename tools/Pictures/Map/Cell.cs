namespace Velmora.Pictures;

/// <summary>One flat cell of the map with what grows on it.</summary>
internal sealed record Cell(Land Land)
{
    private static readonly Quality Quality = new() { SkyRays = 24, SunRays = 6, Ink = 0.45f, Edge = 0.25f };

    public MapFrame Frame { get; init; } = new();

    public float Relief { get; init; } = 0.5f;

    /// <summary>Builds what stands on it; y runs north there, as in all models.</summary>
    public Action<Builder> Grow { get; init; } = static _ => { };

    public SKBitmap Draw(Lighting light, float scale)
    {
        var builder = Tribe.Greencloaks.MakeBuilder(1);
        Grow(builder);
        var ground = new Material((Material _, ref Surface point) =>
        {
            (point.Color, point.Alpha, var height) = Land(point.Place.X, -point.Place.Y);
            point.Height = height * 0.1f;
        })
        {
            Relief = Relief,
            Grain = 0.012f,
        };
        return Frame.Draw(light, scale, builder, ground, Quality.For((int)(Frame.Size.Width * scale)));
    }
}
