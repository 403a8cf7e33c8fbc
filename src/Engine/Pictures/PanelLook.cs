using SkiaSharp;

namespace Velmora.Engine;

/// <summary>A soft shadow: moved by x and y, blurred over this distance.</summary>
public readonly record struct Shadow(float X, float Y, float Blur, SKColor Color);

/// <summary>
/// How a panel is made, from back to front: soft shadow, lip, ground, inner shadow, light line, border.
/// Two looks with the same values are the same look and share their pixels.
/// </summary>
public sealed record PanelLook
{
    /// <summary>Of the corners; half the height or more makes round ends.</summary>
    public float Radius { get; init; }

    /// <summary>The lower corners are square: tabs stand on their page.</summary>
    public bool IsOpenBelow { get; init; }

    public SKColor Fill { get; init; }

    /// <summary>The colour at the lower edge; none for one colour all over.</summary>
    public SKColor? FillBelow { get; init; }

    /// <summary>The gradient spreads from a point near the upper left instead of running down.</summary>
    public bool IsRadial { get; init; }

    public SKColor Border { get; init; }

    public float BorderWidth { get; init; }

    /// <summary>The hard edge on which the panel stands: the same shape, this much lower.</summary>
    public float LipHeight { get; init; }

    public SKColor Lip { get; init; }

    /// <summary>A line of light along the inner upper edge; in radial looks all round.</summary>
    public SKColor Light { get; init; }

    public float LightWidth { get; init; }

    public Shadow Shadow { get; init; }

    /// <summary>Falls from the upper edge into the panel: recesses, inputs, pressed buttons.</summary>
    public Shadow InnerShadow { get; init; }

    /// <summary>A ring round the panel: keyboard focus, the halo of an input.</summary>
    public SKColor Ring { get; init; }

    public float RingWidth { get; init; }

    /// <summary>Between the panel and its ring.</summary>
    public float RingDistance { get; init; }

    /// <summary>How far it reaches beyond its box.</summary>
    public float Overhang => MathF.Ceiling(MathF.Max(
        Shadow.Color.Alpha > 0 ? MathF.Max(MathF.Abs(Shadow.X), MathF.Abs(Shadow.Y)) + Shadow.Blur : 0,
        MathF.Max(LipHeight, Ring.Alpha > 0 ? RingWidth + RingDistance : 0)));
}
