using SkiaSharp;

namespace Velmora.Engine;

/// <summary>What can be drawn by a material.</summary>
public interface IHasMaterial
{
    Material? Material { get; set; }
}

/// <summary>
/// A named way to draw a picture: a colour filter, set by a colour and up to two numbers. Equal settings share one. "grey" takes how
/// much of the colour goes and how much of the picture stays to be seen; "tinted" is multiplied with its colour.
/// </summary>
public sealed class Material
{
    private static readonly Dictionary<string, (float First, float Second, Func<Material, SKColorFilter> Make)> Kinds = new(StringComparer.OrdinalIgnoreCase)
    {
        ["grey"] = (1, 1, static material => SKColorFilter.CreateColorMatrix(Grey(material.First, material.Second))),
        ["tinted"] = (1, 1, static material => SKColorFilter.CreateBlendMode(material.Color, SKBlendMode.Modulate)),
    };

    private static readonly Dictionary<(string, SKColor, float, float), Material> Known = [];

    private SKPaint? layer;

    private Material(string name, SKColor color, float first, float second) => (Name, Color, First, Second) = (name, color, first, second);

    public string Name { get; }

    public SKColor Color { get; }

    public float First { get; }

    public float Second { get; }

    /// <summary>Whatever is drawn on this layer looks as the material says.</summary>
    public SKPaint Layer => layer ??= new() { ColorFilter = Kinds[Name].Make(this) };

    /// <summary>The material of this name as it is without settings.</summary>
    public static Material Parse(string text) => Kinds.TryGetValue(text, out var kind)
        ? Get(text, SKColors.White, kind.First, kind.Second)
        : throw new FormatException($"There is no material \"{text}\". There are: {string.Join(", ", Kinds.Keys)}.");

    public Material With(SKColor color, float first, float second) => Get(Name, color, first, second);

    public override string ToString() => Name;

    private static Material Get(string name, SKColor color, float first, float second)
    {
        var key = (name.ToLowerInvariant(), color, first, second);
        return Known.TryGetValue(key, out var known) ? known : Known[key] = new(name, color, first, second);
    }

    private static float[] Grey(float gone, float seen)
    {
        var (red, green, blue, kept) = (0.30f * gone, 0.59f * gone, 0.11f * gone, 1 - gone);
        return
        [
            red + kept, green, blue, 0, 0,
            red, green + kept, blue, 0, 0,
            red, green, blue + kept, 0, 0,
            0, 0, 0, seen, 0,
        ];
    }
}
