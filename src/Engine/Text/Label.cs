using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>A text on a canvas. It is laid out only when the text, its format or the room for it changes.</summary>
public class Label : Graphic, ISized
{
    private const int BalanceSteps = 5;

    // In letter sizes: about thirty letters. An address or a row of letters that is longer breaks, and pushes nothing aside.
    private const float LongestWholeWord = 18;
    private const float ShadowDistance = 1.5f;

    private TextFormat format = new();
    private IReadOnlyList<TextRun>? runs;
    private TextLayout? natural;
    private TextLayout? measured;
    private float measuredWidth;

    /// <summary>Shown as it stands, unless <see cref="IsMarkup"/> says otherwise.</summary>
    [Stored]
    public string Text
    {
        get;
        set
        {
            value ??= "";
            if (field == value)
                return;
            field = value;
            Forget();
            if (TextChanged is not null)
                Guard.Run(TextChanged, value, this);
        }
    } = "";

    /// <summary>The text was written by the client and its tags are live. Texts from outside go into it through <see cref="Markup.Escape"/>.</summary>
    [Stored]
    public bool IsMarkup { get; set { if (Set(ref field, value)) Forget(); } }

    /// <summary>All settings at once; the single ones below read and write it.</summary>
    [Stored]
    public TextFormat Format
    {
        get => format;
        set
        {
            if (format == value)
                return;
            format = value;
            Forget();
        }
    }

    public float Size { get => format.Size; set => Format = format with { Size = value }; }

    public int Weight { get => format.Weight; set => Format = format with { Weight = value }; }

    public bool IsItalic { get => format.IsItalic; set => Format = format with { IsItalic = value }; }

    public float LineHeight { get => format.LineHeight; set => Format = format with { LineHeight = value }; }

    public int MaxLines { get => format.MaxLines; set => Format = format with { MaxLines = value }; }

    /// <summary>A text that finds no room shrinks down to this size before it is cut; 0 for texts that never shrink.</summary>
    [Stored]
    public float MinSize { get; set { if (Set(ref field, value)) Forget(); } }

    /// <summary>In the middle, all lines are about equally long: no last word stands alone.</summary>
    [Stored]
    public HorizontalAlign Align { get; set { if (Set(ref field, value)) Forget(); } }

    [Stored] public VerticalAlign VerticalAlign { get; set => Set(ref field, value); } = VerticalAlign.Middle;

    /// <summary>Without a text it still takes the room of a line, so that nothing moves when one comes.</summary>
    [Stored]
    public bool KeepsLine
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            SizeChanged();
        }
    } = true;

    /// <summary>A hard shadow below the letters; transparent for none.</summary>
    [Stored] public SKColor ShadowColor { get; set => Set(ref field, value); }

    /// <summary>Some of the text didn't fit, so a tooltip should show all of it.</summary>
    public bool IsCut => Fit(Box.Size) is { IsCut: true };

    public event Action<string>? TextChanged;

    /// <summary>Its text, format, colour or size was another in the last picture; told at the start of the frame after it.</summary>
    public event Action? LookChanged;

    /// <summary>
    /// For texts that must never be cut: how they are set, and down to which size, where a single line finds no room.
    /// </summary>
    protected virtual (TextFormat Format, float MinSize)? Crowded => null;

    private IReadOnlyList<TextRun> Runs => runs ??= IsMarkup ? Markup.Parse(Text) : Markup.Plain(Text);

    private TextLayout Natural => natural ??= TextLayout.Of(Runs, format);

    public SKSize Measure(float widthLimit)
    {
        if (Text.Length == 0)
            return new(0, KeepsLine ? Natural.Height : 0);
        if (Natural.Width <= widthLimit)
            return new(MathF.Ceiling(natural!.Width), natural.Height);
        // A word that is too long breaks, so the height is that of the width that there is.
        var layout = Fit(new(widthLimit, float.PositiveInfinity));
        // A row stays as high as it is when its name shrinks.
        return new(MathF.Max(MathF.Min(MathF.Ceiling(layout.Width), widthLimit), MathF.Min(LeastWidth, natural!.Width)), format.MaxLines == 1 && layout.LineCount == 1 ? natural!.Height : layout.Height);
    }

    /// <summary>The id of the link at a point in world coordinates, as <see cref="Box.ToLocal"/> takes them.</summary>
    public string? FindLink(Vector2 world)
    {
        var rect = Box.Rect;
        var local = Box.ToLocal(world);
        var area = new SKRect(0, 0, rect.Width, rect.Height);
        return Fit(rect.Size).LinkAt(new(local.X - rect.X, rect.Top - local.Y), area, Align, VerticalAlign);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (LookChanged is not null)
            Later.NextFrame(LookChanged);
        if (Text.Length == 0 || area.Width <= 0)
            return;
        var layout = Fit(new(area.Width, area.Height));
        if (ShadowColor.Alpha > 0)
        {
            var below = area;
            below.Offset(0, ShadowDistance);
            layout.Draw(canvas, below, ShadowColor, Align, VerticalAlign);
        }
        layout.Draw(canvas, area, Color, Align, VerticalAlign);
    }

    /// <summary>What a text can still be read in: one line that may shrink or be cut, or its longest word.</summary>
    private float LeastWidth
    {
        get
        {
            var wrapped = Crowded?.Format ?? format;
            if (wrapped.MaxLines == 1)
                return format.HasEllipsis ? 2 * format.Size : Natural.Width * (MinSize > 0 ? MathF.Min(MinSize / format.Size, 1) : 1);
            return MathF.Min(LongestWord(wrapped), LongestWholeWord * wrapped.Size);
        }
    }

    private float LongestWord(TextFormat wrapped)
    {
        var longest = string.Concat(Runs.Select(run => run.Text)).Split([' ', '\n', '\u200B']).MaxBy(word => word.Length) ?? "";
        return MathF.Min(MathF.Ceiling(TextLayout.Of(longest, wrapped with { MaxLines = 1 }).Width), Natural.Width);
    }

    internal override void ForgetLook()
    {
        base.ForgetLook();
        natural = measured = null;
    }

    private void Forget()
    {
        runs = null;
        natural = measured = null;
        SizeChanged();
    }

    /// <summary>The layout for this much room, at the greatest size that fits.</summary>
    private TextLayout Fit(Vector2 room)
    {
        // Only a text that may shrink cares for the height, and a single line never does.
        var height = MinSize <= 0 || format.MaxLines == 1 ? float.PositiveInfinity : room.Y;
        // A box is often as wide as the text asked for, give or take a rounding.
        if (Natural.Width <= room.X + 0.5f && natural!.Height <= height + 0.5f)
            return natural;
        if (measured is not null && measuredWidth == room.X && measured.Height <= height + 0.5f)
            return measured;
        measuredWidth = room.X;
        measured = Shrink(format, MinSize, room with { Y = height });
        if (measured.IsCut && Crowded is { } crowded)
            measured = Shrink(crowded.Format, crowded.MinSize, room);
        return measured;
    }

    private TextLayout Shrink(TextFormat wanted, float least, Vector2 room)
    {
        var layout = TextLayout.Of(Runs, wanted, room.X);
        for (var size = wanted.Size; size > least && least > 0 && !Fits(layout, room);)
        {
            size = wanted.MaxLines == 1 ? MathF.Floor(MathF.Min(size - 0.5f, wanted.Size * room.X / Natural.Width) * 2) / 2 : size - 1;
            size = MathF.Max(size, least);
            layout = TextLayout.Of(Runs, wanted.At(size), room.X);
        }
        return Align == HorizontalAlign.Center && layout is { IsCut: false, LineCount: > 1 } ? Balance(layout, room.X) : layout;
    }

    /// <summary>The narrowest layout with as many lines.</summary>
    private TextLayout Balance(TextLayout layout, float width)
    {
        for (var (least, i) = (LongestWord(format), 0); i < BalanceSteps && least < width; i++)
        {
            var middle = (least + width) / 2;
            var narrower = new TextLayout(Runs, layout.Format, middle);
            if (narrower.IsCut || narrower.LineCount > layout.LineCount)
                least = middle;
            else
                (layout, width) = (narrower, middle);
        }
        return layout;
    }

    private static bool Fits(TextLayout layout, Vector2 room) =>
        !layout.IsCut && layout.Width <= room.X + 0.5f && layout.Height <= room.Y + 0.5f;
}
