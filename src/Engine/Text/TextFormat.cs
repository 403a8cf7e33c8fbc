namespace Velmora.Engine;

/// <summary>How a whole text is set, apart from its colour.</summary>
public sealed record TextFormat
{
    public TextFace Face { get; init; }

    /// <summary>In canvas units.</summary>
    public float Size { get; init; } = 18;

    /// <summary>500, 600 or 700.</summary>
    public int Weight { get; init; } = 500;

    public bool IsItalic { get; init; }

    public bool IsUnderlined { get; init; }

    public bool IsStruckOut { get; init; }

    public LetterCase Case { get; init; }

    /// <summary>From one line to the next, in canvas units; 0 for the font's own distance.</summary>
    public float LineHeight { get; init; }

    /// <summary>Lines after this one are cut; 0 for no limit. With 1, line breaks in the text become spaces.</summary>
    public int MaxLines { get; init; }

    /// <summary>A text that was cut ends in "…".</summary>
    public bool HasEllipsis { get; init; } = true;

    /// <summary>The same at another size, line distance included.</summary>
    public TextFormat At(float size) => size == Size ? this : this with { Size = size, LineHeight = LineHeight * size / Size };
}

public enum LetterCase
{
    AsWritten,
    Lower,
    Upper,

    /// <summary>Capitals, those for small letters a fifth smaller.</summary>
    SmallCapitals,
}

public enum HorizontalAlign
{
    /// <summary>Left, or right where the language runs from right to left.</summary>
    Start,
    Center,
    End,
}

public enum VerticalAlign
{
    Top,
    Middle,
    Bottom,
}
