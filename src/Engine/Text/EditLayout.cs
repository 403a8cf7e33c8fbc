using SkiaSharp;
using Topten.RichTextKit;

namespace Velmora.Engine;

/// <summary>A text under edit, laid out so that places on the screen and places in the text can be told from each other.</summary>
internal sealed class EditLayout
{
    private static readonly SKColor Colorless = SKColors.Empty;

    private readonly TextBlock block;
    private readonly float shift;
    private readonly int length;
    private readonly bool isMultiline;

    /// <param name="composing">The part that the keyboard may still change; it is underlined.</param>
    /// <param name="alignment">Where each line stands in the width, if there is one.</param>
    public EditLayout(string text, Range composing, TextFormat format, SKColor color, float? width, TextAlignment alignment)
    {
        (length, isMultiline) = (text.Length, width is not null);
        Fonts.Prepare(text);
        var typeface = Fonts.Get(format.Face, format.Weight, format.IsItalic);
        var style = new RunStyle(typeface, format.Size, TextLook.Plain) { TextColor = color };
        var open = new RunStyle(typeface, format.Size, TextLook.Plain) { TextColor = color, Underline = UnderlineStyle.Solid };
        block = new() { FontMapper = Fonts.Mapper, Alignment = width is null ? TextAlignment.Left : alignment, BaseDirection = TextDirection.Auto };
        TextRoom.Make(block, text, style);
        block.MaxWidth = width;
        Add(text[..composing.Start], style);
        Add(text[composing], open);
        Add(text[composing.End..], style);
        // An empty line has a height and a place for the caret too.
        if (text.Length == 0 || text[^1] == '\n')
            Add("\u200B", style);
        block.Layout();
        using var font = new SKFont(typeface, format.Size);
        // A single line stands as a label of the same format would.
        shift = width is null ? block.MeasuredHeight / 2 + font.Metrics.CapHeight * TextLayout.OpticalMiddle - block.Lines[0].BaseLine : 0;
    }

    public SKSize Size => new(block.MeasuredWidth, block.MeasuredHeight);

    public SKRect CaretAt(int index)
    {
        var rect = block.GetCaretInfo(new CaretPosition(block.CharacterToCodePointIndex(index))).CaretRectangle;
        rect.Offset(0, shift);
        return rect;
    }

    /// <summary>Below the last line of a letter it goes on at its end.</summary>
    public int IndexAt(float x, float y)
    {
        if (isMultiline && y > block.MeasuredHeight)
            return length;
        var hit = block.HitTest(x, y - shift);
        return hit.IsNone ? 0 : block.CodePointToCharacterIndex(hit.ClosestCodePointIndex);
    }

    public int LineStart(int index) => block.CodePointToCharacterIndex(block.LineIndicies[LineOf(index)]);

    public int LineEnd(int index, int textLength)
    {
        var next = LineOf(index) + 1;
        return next < block.LineIndicies.Count ? block.CodePointToCharacterIndex(block.LineIndicies[next]) - 1 : textLength;
    }

    public void Draw(SKCanvas canvas, SKPoint place, int selectionStart, int selectionEnd, SKColor selection)
    {
        var options = new TextPaintOptions
        {
            Edging = SKFontEdging.Antialias,
            SubpixelPositioning = true,
            Hinting = SKFontHinting.None,
            SelectionColor = selectionStart == selectionEnd ? Colorless : selection,
            Selection = selectionStart == selectionEnd ? null : new(block.CharacterToCodePointIndex(selectionStart), block.CharacterToCodePointIndex(selectionEnd)),
        };
        block.Paint(canvas, new(place.X, place.Y + shift), options);
    }

    private int LineOf(int index) => block.GetCaretInfo(new CaretPosition(block.CharacterToCodePointIndex(index))).LineIndex;

    private void Add(string text, RunStyle style)
    {
        if (text.Length > 0)
            block.AddText(text, style);
    }
}
