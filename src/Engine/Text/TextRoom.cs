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

    /// <summary>With each line a text block copies all that is left of the run, so a run without an end would take hours.</summary>
    private const int LongestRun = 1000;

    private const char FirstOfOtherFonts = '\u0590';

    /// <summary>Where a run that begins at this letter should end: behind a blank, so that nobody sees it.</summary>
    public static int EndOfPart(string text, int start)
    {
        if (text.Length - start <= LongestRun)
            return text.Length;
        var end = start + LongestRun;
        var blank = text.LastIndexOf(' ', end - 1, LongestRun / 2);
        return blank >= 0 ? blank + 1 : char.IsLowSurrogate(text[end]) ? end - 1 : end;
    }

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
