using System.Numerics;
using SkiaSharp;

namespace RADadedudev;

/// <summary>Colours by number.</summary>
public sealed class IntColorDictionary : Dictionary<int, SKColor>;

/// <summary>Places by number: x, y and the scale.</summary>
public sealed class IntV3Dictionary : Dictionary<int, Vector3>;

/// <summary>A named set of colours that bindings choose from.</summary>
public sealed class ColorCfg
{
    public enum Type
    {
        ButtonColorNeutral = 0,
        ButtonColorNegative = 1,
        ButtonColorNothing = 2,
        ButtonColorPositive = 3,
        ButtonColorPremium = 4,
        ButtonColorPremiumFree = 5,
        ButtonColorPurple = 6,
    }

    public Type type { get; init; }

    public IntColorDictionary colorsDict { get; init; } = [];
}

/// <summary>
/// A table of pictures that bindings choose from. It holds their names: a picture is loaded when it is first shown, so a large
/// table costs nothing.
/// </summary>
public abstract class BaseSpriteConfig
{
    public string name { get; init; } = "";

    /// <summary>The name of the picture for a value; none when there is none.</summary>
    internal abstract string? Find(object value);
}

/// <summary>Pictures by number.</summary>
public sealed class SpriteCfg : BaseSpriteConfig
{
    public Dictionary<int, string> sprites { get; init; } = [];

    /// <summary>A number beyond the end of the table begins again at its start.</summary>
    internal override string? Find(object value) =>
        value is int index && (sprites.TryGetValue(index, out var found) || (sprites.Count > 0 && sprites.TryGetValue(index % sprites.Count, out found)))
            ? found
            : null;
}

/// <summary>Pictures by text.</summary>
public sealed class SpriteByStringCfg : BaseSpriteConfig
{
    public Dictionary<string, string> sprites { get; init; } = [];

    internal override string? Find(object value) => value is string key ? sprites.GetValueOrDefault(key) : null;
}

/// <summary>Where each picture of a table belongs.</summary>
public sealed class SpritePositioningCfg
{
    public IntV3Dictionary spritePositions { get; init; } = [];
}
