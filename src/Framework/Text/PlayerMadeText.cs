using System.Diagnostics.CodeAnalysis;
using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>Names and texts that players chose, on their way into a text with markup and links.</summary>
public static class PlayerMadeText
{
    // Between two braces nobody sees it, and then they no longer begin a link.
    private const char InvisibleJoiner = '\u2060';

    /// <summary>Shows as it was typed, whatever it looks like.</summary>
    [return: NotNullIfNotNull(nameof(text))]
    public static string? Literal(string? text) => text is null ? null : Markup.Escape(text).Replace("{", "{" + InvisibleJoiner, StringComparison.Ordinal);
}
