/*
 * Turns runs of text into measured lines and drawable pieces, all within the constructor. Runs are
 * split at line breaks into paragraphs, and those at changes of indent into blocks, which the
 * shared text block wraps one by one. TakeLine then copies glyphs and positions out, before the
 * next block clears that machine, so two layouts must not be built at the same time. Lines are
 * stacked by AddLine at one fixed pitch, not at the heights the text block measured.
 */
using System.Globalization;
using SkiaSharp;
using Topten.RichTextKit;

namespace Velmora.Engine;

/// <summary>
/// A text, wrapped and measured for one width. It never changes and can be drawn any number of times, in any colour.
/// All its lines are equally far apart, whatever scripts and fonts they need.
/// </summary>
public sealed partial class TextLayout
{
    /// <summary>How far below the middle of a line its baseline is, in heights of capital letters: so every face looks centred.</summary>
    internal const float OpticalMiddle = 0.54f;

    private const float PictureShare = 1.3f;
    private const float SmallCapital = 0.8f;

    // Texts are laid out one after the other, so they share one machine and its memory.
    private static readonly TextBlock Shared = new() { FontMapper = Fonts.Mapper, Alignment = TextAlignment.Left, BaseDirection = TextDirection.Auto };

    /// <summary>
    /// The greatest number of letters for which room was asked so far, starting at the length below
    /// which none is needed. It only grows, as the shared block keeps its buffers.
    /// </summary>
    private static int sharedRoom = TextRoom.LongText;

    private readonly List<Line> lines = [];
    private readonly List<Piece> pieces = [];
    private readonly TextFormat format;
    /// <summary>
    /// Infinity means that lines end only at line breaks.
    /// </summary>
    private readonly float widthLimit;
    private readonly SKFontMetrics metrics;
    private readonly float pitch;

    public TextLayout(IReadOnlyList<TextRun> runs, TextFormat format, float widthLimit = float.PositiveInfinity)
    {
        this.widthLimit = widthLimit;
        var all = runs.Count == 1 ? runs[0].Text : string.Concat(runs.Select(static run => run.Text));
        // When FaceFor names another face for this text, the whole text changes to the Text face
        // at weight 700, not just some letters. Format then returns this changed format, not the
        // one passed in.
        if (Fonts.FaceFor(all, format.Face) != format.Face)
            format = format with { Face = TextFace.Text, Weight = 700 };
        this.format = format;
        Fonts.Prepare(all);
        using var font = new SKFont(Fonts.Get(format.Face, format.Weight, format.IsItalic), format.Size);
        metrics = font.Metrics;
        // Ascent is negative, as it points up from the baseline, so subtracting it adds the two
        // distances. The pitch must be known before AddParagraphs, which places lines with it.
        pitch = format.LineHeight > 0 ? format.LineHeight : metrics.Descent - metrics.Ascent;
        AddParagraphs(format.Case == LetterCase.AsWritten ? runs : SetCase(runs, format.Case));
    }

    public TextLayout(string text, TextFormat format, float widthLimit = float.PositiveInfinity) : this(Markup.Plain(text), format, widthLimit)
    {
    }

    public TextFormat Format => format;

    public float Width { get; private set; }

    public float Height { get; private set; }

    public int LineCount => lines.Count;

    /// <summary>Not all of the text found room in the lines allowed.</summary>
    public bool IsCut { get; private set; }

    private readonly record struct Line(float Top, float Baseline, float Width, float Indent);

    /// <summary>
    /// Line is an index into lines, Glyphs is null for a picture, and X leaves out the indent,
    /// which is kept with the line.
    /// </summary>
    private readonly record struct Piece(int Line, SKTextBlob? Glyphs, TextLook Look, float X, float Width, float Shift);

    private static List<TextRun> SetCase(IReadOnlyList<TextRun> runs, LetterCase letterCase)
    {
        var culture = CultureInfo.CurrentCulture;
        var changed = new List<TextRun>();
        foreach (var run in runs)
        {
            if (letterCase != LetterCase.SmallCapitals)
            {
                changed.Add(run with { Text = letterCase == LetterCase.Upper ? run.Text.ToUpper(culture) : run.Text.ToLower(culture) });
                continue;
            }
            for (var (start, end) = (0, 0); start < run.Text.Length; start = end)
            {
                // Each turn takes the longest stretch that is all small letters or has none: "Abc"
                // becomes "A" at full scale and "BC" at 0.8 of it. The letter at start matches
                // itself, so end moves on at least once.
                var isSmall = char.IsLower(run.Text[start]);
                while (end < run.Text.Length && char.IsLower(run.Text[end]) == isSmall)
                    end++;
                var part = run.Text[start..end];
                changed.Add(isSmall ? new(part.ToUpper(culture), run.Look with { Scale = run.Look.Scale * SmallCapital }) : run with { Text = part });
            }
        }
        return changed;
    }

    private void AddParagraphs(IReadOnlyList<TextRun> runs)
    {
        var paragraph = new List<TextRun>();
        foreach (var run in runs)
        {
            // The pair goes first; replacing a lone '\r' before it would turn one Windows line
            // break into two.
            var text = run.Text.Contains('\r') ? run.Text.Replace("\r\n", "\n").Replace('\r', '\n') : run.Text;
            if (format.MaxLines == 1)
                text = text.Replace('\n', ' ');
            var start = 0;
            for (var end = text.IndexOf('\n'); end >= 0; end = text.IndexOf('\n', start))
            {
                paragraph.Add(run with { Text = text[start..end] });
                AddParagraph(paragraph, isLast: false);
                paragraph.Clear();
                start = end + 1;
            }
            // What follows the last break stays in the list, so a paragraph can go on through
            // several runs. A text that ends in a break thus gets an empty last line.
            paragraph.Add(start == 0 ? run with { Text = text } : run with { Text = text[start..] });
        }
        AddParagraph(paragraph, isLast: true);
    }

    private void AddParagraph(List<TextRun> runs, bool isLast)
    {
        if (format.MaxLines > 0 && lines.Count >= format.MaxLines)
        {
            IsCut = true;
            return;
        }
        // A change of the indent goes on in the same line, further in.
        var first = 0;
        for (var i = 1; i <= runs.Count; i++)
        {
            // A group ends where the indent changes, unless it holds no letters yet. An empty run
            // at indent 0 before "Item" at indent 20 therefore makes one block, not an empty one
            // and a second.
            if (i < runs.Count && (runs[i].Look.Indent == runs[first].Look.Indent || IsEmpty(runs, first, i)))
                continue;
            AddBlock(runs[first..i], goesOn: first > 0, isLast: isLast && i == runs.Count);
            first = i;
        }
    }

    private static bool IsEmpty(List<TextRun> runs, int from, int to)
    {
        for (var i = from; i < to; i++)
        {
            if (runs[i].Text.Length > 0)
                return false;
        }
        return true;
    }

    private void AddBlock(List<TextRun> runs, bool goesOn, bool isLast)
    {
        // The last run decides, since empty runs with another indent may stand at the front. A
        // share such as 0.1 gives 30 at a width limit of 300; without a limit it becomes two text
        // sizes.
        var indent = runs[^1].Look.Indent;
        if (indent is > 0 and < 1)
            indent = float.IsFinite(widthLimit) ? indent * widthLimit : format.Size * 2;
        var block = Shared;
        block.Clear();
        // Width and line limits left from the block before are lifted first, so that they neither
        // wrap nor cut the filler text that makes the room.
        if (runs.Sum(static run => run.Text.Length) is var letters && letters > sharedRoom)
        {
            (block.MaxWidth, block.MaxLines, sharedRoom) = (null, null, letters);
            TextRoom.Make(block, string.Concat(runs.Select(static run => run.Text)), StyleOf(runs[0].Look));
        }

        block.MaxWidth = float.IsFinite(widthLimit) ? MathF.Max(widthLimit - indent, 1) : null;
        // A block that goes on begins in a line already counted, so it gets one more: with a limit
        // of 3 and one line taken, 3 instead of 2. AddParagraph turns away new paragraphs at the
        // limit, so this is at least 1.
        block.MaxLines = format.MaxLines > 0 ? format.MaxLines - lines.Count + (goesOn ? 1 : 0) : null;
        block.EllipsisEnabled = format.HasEllipsis;
        foreach (var run in runs)
        {
            for (int start = 0, end; start < run.Text.Length; start = end)
            {
                end = TextRoom.EndOfPart(run.Text, start);
                block.AddText(start == 0 && end == run.Text.Length ? run.Text : run.Text[start..end], StyleOf(run.Look));
            }
        }
        // An empty paragraph still takes up a line; a block that goes on has one already.
        if (block.Length == 0)
        {
            if (!goesOn)
                AddLine(0, indent, goesOn);
            return;
        }
        block.Layout();
        // The flag of a block that is used again may be an old one; its length is not.
        var isCut = block.MeasuredLength < block.Length;
        IsCut |= isCut;
        // The block fits, but more text follows and no line is left for it, so the sign must be
        // added by hand. With a limit of 2, one line taken and a block of one line, 1 + 1 reaches
        // 2. This comes before the lines are taken, or they would lack it.
        if (!isLast && !isCut && format.HasEllipsis && format.MaxLines > 0 && lines.Count + block.LineCount >= format.MaxLines + (goesOn ? 1 : 0))
            block.AddEllipsis();
        for (var i = 0; i < block.Lines.Count; i++)
            TakeLine(block.Lines[i], indent, goesOn && i == 0);
    }

    private RunStyle StyleOf(TextLook look)
    {
        var typeface = Fonts.Get(format.Face, look.IsBold ? 700 : format.Weight, look.IsItalic || format.IsItalic);
        if (look.Picture is null)
            return new(typeface, format.Size * look.Scale, look);
        using var font = new SKFont(typeface, format.Size);
        var sign = font.GetGlyph('\uFFFC');
        var size = PictureSize(look.Picture);
        // The spacing widens the sign to the picture's width, so wrapping leaves the right gap: a
        // sign 10 wide and a picture 26 wide give 16.
        return new(typeface, format.Size, look) { LetterSpacing = size.Width - font.MeasureText([sign]) };
    }

    private SKSize PictureSize(string name)
    {
        var natural = Picture.Get(name).Size;
        var height = format.Size * PictureShare;
        // At text size 20 a picture is 26 high, and one of 40 by 20 becomes 52 wide. Without a
        // natural height it is taken as square, which avoids dividing by zero.
        return new(natural.Height > 0 ? natural.Width * height / natural.Height : height, height);
    }

    private void TakeLine(TextLine source, float indent, bool goesOn)
    {
        var number = AddLine(source.Width, indent, goesOn);
        foreach (var run in source.Runs)
        {
            var look = ((RunStyle)run.Style).Look;
            // Blanks at the end of a line get no piece, so no underline or link reaches past the
            // last word. The negative shift cancels the height at which the text block put the
            // run, leaving the baseline to AddLine.
            if (look.Picture is null && run.RunKind != FontRunKind.TrailingWhitespace)
                pieces.Add(new(number, MakeGlyphs(run), look, run.XCoord, run.Width, -(source.YCoord + source.BaseLine)));
            else if (look.Picture is not null)
                pieces.Add(new(number, null, look, run.XCoord, run.Width, 0));
        }
    }

    private int AddLine(float width, float indent, bool goesOn)
    {
        // A line that goes on gets its own entry, with its own indent, but shares the top of the
        // one before, so Height stays as it was.
        var top = goesOn && lines.Count > 0 ? lines[^1].Top : Height;
        // With a pitch of 30 and capitals 14 high, the baseline lies 15 + 7.56 = 22.56 below the
        // top.
        var baseline = top + pitch / 2 + metrics.CapHeight * OpticalMiddle;
        lines.Add(new(top, baseline, width, indent));
        Height = top + pitch;
        Width = MathF.Max(Width, width + indent);
        return lines.Count - 1;
    }

    private static SKTextBlob? MakeGlyphs(FontRun run)
    {
        using var font = new SKFont(run.Typeface, run.Style.FontSize) { Subpixel = true, Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None, Embolden = Fonts.LacksBold(run.Typeface, run.Style.FontWeight) };
        using var builder = new SKTextBlobBuilder();
        builder.AddPositionedRun(run.Glyphs.AsSpan(), font, run.GlyphPositions.AsSpan());
        return builder.Build();
    }
}
