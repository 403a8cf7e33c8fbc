using Topten.RichTextKit;

namespace Velmora.Engine;

/// <summary>
/// For each run of one font, a text block makes its buffers larger by just that much, copies them, and keeps the old ones. A long text
/// in two scripts has thousands of runs, and would take minutes and all memory. One run of the same length makes room for them at once.
/// </summary>
internal static class TextRoom
{
    /// <summary>Shorter texts need none.</summary>
    public const int LongText = 500;

    private const char FirstOfOtherFonts = '\u0590';

    /// <param name="block">An empty one. It keeps the room when it is used again.</param>
    /// <param name="text">What will stand in it.</param>
    /// <param name="style">Any.</param>
    public static void Make(TextBlock block, string text, IStyle style)
    {
        if (text.Length <= LongText || !text.AsSpan().ContainsAnyInRange(FirstOfOtherFonts, char.MaxValue))
            return;
        // Some letters have more than one glyph.
        block.AddText(new string('n', text.Length + (text.Length / 4)), style);
        block.Layout();
        block.Clear();
    }
}
