using System.Globalization;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Colours as texts, view files and picture data write them: #RGB, #RRGGBB or #RRGGBBAA.</summary>
public static class Colors
{
    public static SKColor? Parse(string text)
    {
        var digits = text.AsSpan().TrimStart('#');
        if (!uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value))
            return null;
        return digits.Length switch
        {
            3 => new((byte)((value >> 8) * 17), (byte)((value >> 4 & 15) * 17), (byte)((value & 15) * 17)),
            6 => new(value | 0xFF000000),
            8 => new(value >> 8 | value << 24),
            _ => null,
        };
    }

    /// <summary>The same colour, this opaque: 0 to 1.</summary>
    public static SKColor Fade(this SKColor color, float opacity) =>
        color.WithAlpha((byte)MathF.Round(color.Alpha * Math.Clamp(opacity, 0, 1)));

    /// <summary>From this colour (0) to another (1).</summary>
    public static SKColor Mix(this SKColor color, SKColor other, float share)
    {
        share = Math.Clamp(share, 0, 1);
        return new(Between(color.Red, other.Red), Between(color.Green, other.Green), Between(color.Blue, other.Blue), Between(color.Alpha, other.Alpha));

        byte Between(byte from, byte to) => (byte)MathF.Round(from + (to - from) * share);
    }
}
