using SkiaSharp;

namespace RADadedudev;

/// <summary>Colours by number.</summary>
public sealed class IntColorDictionary : Dictionary<int, SKColor>;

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
