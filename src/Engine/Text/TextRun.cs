using SkiaSharp;

namespace Velmora.Engine;

/// <summary>How a stretch of text differs from the text around it.</summary>
public sealed record TextLook
{
    public static TextLook Plain { get; } = new();

    public bool IsBold { get; init; }

    public bool IsItalic { get; init; }

    public bool IsUnderlined { get; init; }

    public bool IsStruckOut { get; init; }

    public SKColor? Color { get; init; }

    /// <summary>What a press on it means; nothing for text that is no link.</summary>
    public string? Link { get; init; }

    /// <summary>The name of a picture that stands here in place of text.</summary>
    public string? Picture { get; init; }

    /// <summary>Times the size of the whole text.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>Lines from here on begin this far in; below 1 a share of the whole width.</summary>
    public float Indent { get; init; }
}

/// <summary>A stretch of text that looks the same throughout.</summary>
public readonly record struct TextRun(string Text, TextLook Look);
