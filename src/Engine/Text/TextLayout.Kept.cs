namespace Velmora.Engine;

// The same names, numbers and labels stand in many places and come back with every window. Finding out where their letters go
// takes hundreds of times as long as looking them up.
public sealed partial class TextLayout
{
    private const int Room = 2000;

    // What was asked for since the last change of guard, and what was only asked for before it.
    private static Dictionary<Key, TextLayout> recent = [];
    private static Dictionary<Key, TextLayout> older = [];

    private readonly record struct Key(string Text, TextFormat Format, float WidthLimit);

    /// <summary>The layout of a text without markup, made when nobody has asked for it lately.</summary>
    public static TextLayout Of(string text, TextFormat format, float widthLimit = float.PositiveInfinity)
    {
        var key = new Key(text, format, widthLimit);
        if (recent.TryGetValue(key, out var layout))
            return layout;
        if (!older.TryGetValue(key, out layout))
            layout = new(text, format, widthLimit);
        if (recent.Count >= Room)
            ForgetOlder();
        return recent[key] = layout;
    }

    /// <summary>The same for a text that may consist of several runs; those with looks of their own are not kept.</summary>
    internal static TextLayout Of(IReadOnlyList<TextRun> runs, TextFormat format, float widthLimit = float.PositiveInfinity) =>
        runs.Count == 1 && ReferenceEquals(runs[0].Look, TextLook.Plain) ? Of(runs[0].Text, format, widthLimit) : new(runs, format, widthLimit);

    internal static void ForgetOlder() => (recent, older) = ([], recent);

    internal static void ForgetAll()
    {
        recent = [];
        older = [];
    }
}
