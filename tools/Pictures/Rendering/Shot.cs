namespace Velmora.Pictures;

/// <summary>A model and how it is to be drawn.</summary>
public sealed record Shot(Model Model, Viewpoint View)
{
    public Quality Quality { get; init; } = Standard;

    /// <summary>What the ground around the model is made of; where its alpha is 0, nothing but shadow is drawn.</summary>
    public Material? Ground { get; init; }

    public static readonly Quality Standard = new();

    public SKBitmap Draw(Lighting light) => Draw([light])[0];

    /// <summary>The same picture in several lights, which costs little more than one.</summary>
    public SKBitmap[] Draw(params Lighting[] lights)
    {
        using var renderer = new Renderer(this, lights);
        return renderer.Draw();
    }
}
