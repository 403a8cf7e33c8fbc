using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>A small sign in one colour, or one of the flat coloured signs. Arrows turn round where the language runs from right to left.</summary>
public sealed class Icon : Image
{
    private static readonly HashSet<string> Directed =
        ["glyphs/right", "glyphs/left", "glyphs/arrow", "glyphs/send", "glyphs/reply", "symbols/return-arrow"];

    public Icon() => Color = Palette.Text;

    /// <summary>Width and height.</summary>
    public float Size
    {
        get => Box.Width;
        set => Box.Size = new(value);
    }

    public static bool IsDirected(string source) => Directed.Contains(source);

    protected override void OnAdding()
    {
        base.OnAdding();
        Size = 26;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (Screen.IsRightToLeft && IsDirected(Source))
            canvas.Scale(-1, 1, area.MidX, 0);
        // What has colours of its own keeps them.
        if (Picture is { IsTinted: false } coloured)
            coloured.Draw(canvas, area, SKColors.White.WithAlpha(Color.Alpha));
        else
            base.Draw(canvas, area);
    }
}
