/*
 * Draws a table of unit counts out of a column of rows. TroopTable paints only the frame and holds
 * the width of the labels; each TroopRow reads that width from its parent, to pad its cells and to
 * divide its own area into label and ground. TroopPicture and TroopNumber are the cells, and both
 * take an equal share of the row, so columns line up when the rows have the same number of cells.
 * A row needs a parent node when it is drawn, since it looks for its place among its siblings.
 */
using System.Globalization;
using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Screens.Kit;

/// <summary>What a number in a table of troops tells.</summary>
public enum TroopNumberKind
{
    Plain,
    Lost,
    Wounded,

    /// <summary>Nobody saw how many: a question mark.</summary>
    Unknown,
}

/// <summary>The frame round the rows of a table of troops; their labels stand before it.</summary>
public sealed class TroopTable : Graphic
{
    /// <summary>For the labels.</summary>
    [Stored]
    public float LabelWidth
    {
        get;
        set
        {
            field = value;
            Changed();
        }
    } = 70;

    protected override float Overhang => 2;

    protected override void OnAdding()
    {
        base.OnAdding();
        Node.GetOrAdd<Column>();
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        // The frame leaves out the strip of the labels, which lies on the right when reading from
        // right to left. It is then inflated by the width of its border, so that the border runs
        // outside the cells.
        var start = Screen.IsRightToLeft ? area with { Right = area.Right - LabelWidth } : area with { Left = area.Left + LabelWidth };
        new PanelLook { Radius = 10, Fill = Palette.CardTop, Border = Palette.Line, BorderWidth = 1.5f }.Draw(canvas, SKRect.Inflate(start, 1.5f, 1.5f));
    }
}

/// <summary>One line of a table of troops: a label, then a column for each unit.</summary>
public sealed class TroopRow : Graphic
{
    /// <summary>
    /// The radius of the frame, 10, less the 1.5 by which it is inflated, so that both curves run
    /// parallel.
    /// </summary>
    private const float Corner = 8.5f;
    private static readonly TextFormat Format = new() { Size = 16, Weight = 500, MaxLines = 1 };

    [Stored] public string Label { get; set => Set(ref field, value ?? ""); } = "";

    /// <summary>Every second line is a little darker.</summary>
    [Stored] public bool Shaded { get; set => Set(ref field, value); }

    protected override float Overhang => 0;

    /// <summary>
    /// A row outside a table falls back to 70, the same width that a table starts with.
    /// </summary>
    private float LabelWidth => Node.Parent?.Get<TroopTable>()?.LabelWidth ?? 70;

    protected override void OnAdding()
    {
        base.OnAdding();
        Node.GetOrAdd<Row>().AlignY = Align.Stretch;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // The padding is taken over only when the row is enabled, while Draw reads the width each
        // time. Set the table's LabelWidth before its rows are enabled, so that cells and ground
        // agree.
        Sibling<Row>().Padding = new(LabelWidth, 0, 0, 0);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        // The label ends 8 before the cells: a width of 70 leaves it 62.
        var (label, cells) = Screen.IsRightToLeft
            ? (area with { Left = area.Right - LabelWidth + 8 }, area with { Right = area.Right - LabelWidth })
            : (area with { Right = area.Left + LabelWidth - 8 }, area with { Left = area.Left + LabelWidth });
        DrawGround(canvas, cells);
        var layout = new TextLayout(Label, Format);
        // A label that is too wide shrinks in proportion, but not below 13. At 80 wide with room
        // for 62 it would get 12.4 and so stays at 13; the width is passed on as well for what
        // still doesn't fit.
        if (layout.Width > label.Width)
            layout = new(Label, Format.At(MathF.Max(13, Format.Size * label.Width / layout.Width)), label.Width);
        layout.Draw(canvas, label, Palette.SecondText, HorizontalAlign.Start, VerticalAlign.Middle);
    }

    /// <summary>The first and the last row follow the round corners of the frame.</summary>
    private void DrawGround(SKCanvas canvas, SKRect cells)
    {
        // A row with an active picture in it is the head, and its ground goes before the shading.
        var isHead = Node.Children.Any(static child => child.ActiveSelf && child.Get<TroopPicture>() is not null);
        // Hidden rows are left out, so the corners stay round when the first or last row is
        // switched off. A single row is both first and last and gets all four.
        var rows = Node.Parent!.Children.Where(static row => row.ActiveSelf && row.Get<TroopRow>() is not null).ToList();
        var top = ReferenceEquals(rows[0], Node) ? new SKPoint(Corner, Corner) : default;
        var bottom = ReferenceEquals(rows[^1], Node) ? new SKPoint(Corner, Corner) : default;
        using var shape = new SKRoundRect();
        // The radii go clockwise from the top left, hence top twice and then bottom twice.
        shape.SetRectRadii(cells, [top, top, bottom, bottom]);
        using var paint = new SKPaint { Color = isHead ? Palette.Recess : Shaded ? new(0xFFFAF1DF) : Palette.CardTop, IsAntialias = true };
        canvas.DrawRoundRect(shape, paint);
    }

    private void Set<T>(ref T member, T value)
    {
        member = value;
        Changed();
    }
}

/// <summary>The picture of a unit at the head of its column.</summary>
public sealed class TroopPicture : Graphic
{
    [Stored]
    public string Picture
    {
        get;
        set
        {
            field = value ?? "";
            Changed();
        }
    } = "";

    protected override float Overhang => 0;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = 42;
        // With no preferred width, the content of a cell can't make its column wider than the
        // others.
        var element = Node.GetOrAdd<LayoutElement>();
        (element.PreferredWidth, element.FlexibleWidth) = (0, 1);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (Picture.Length == 0)
            return;
        // An untinted picture is 46 high and starts at the top of a box of 42, so its lowest 4 are
        // cut off here.
        canvas.ClipRect(area);
        // Written with its namespace because Picture alone means the property here.
        var picture = Engine.Picture.Get(Picture);
        var size = picture.IsTinted ? 30 : 46;
        var top = picture.IsTinted ? area.MidY - size / 2 : area.Top;
        picture.Draw(canvas, SKRect.Create(area.MidX - size / 2, top, size, size), picture.IsTinted ? Palette.SecondText : SKColors.White);
    }
}

/// <summary>How many of one unit.</summary>
public sealed class TroopNumber : Graphic
{
    [Stored]
    public int Value
    {
        get;
        set
        {
            field = value;
            Changed();
        }
    }

    [Stored]
    public TroopNumberKind Kind
    {
        get;
        set
        {
            field = value;
            Changed();
        }
    }

    protected override float Overhang => 0;

    /// <summary>From six digits on in thousands.</summary>
    public static string Write(int value) => Math.Abs(value) < 100_000
        ? value.ToString(CultureInfo.CurrentCulture)
        : (value / 1000f).ToString("0.#", CultureInfo.CurrentCulture) + "k";

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = 30;
        var element = Node.GetOrAdd<LayoutElement>();
        (element.PreferredWidth, element.FlexibleWidth) = (0, 1);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        // The order decides: an unknown number is pale whatever its kind of value, and a zero is
        // pale even among the lost or wounded.
        var color = this switch
        {
            { Kind: TroopNumberKind.Unknown } or { Value: 0 } => Palette.OffText,
            { Kind: TroopNumberKind.Lost } => Meaning.Missing.TextColor(),
            { Kind: TroopNumberKind.Wounded } => Meaning.Gold.TextColor(),
            _ => Palette.Text,
        };
        var text = Kind == TroopNumberKind.Unknown ? "?" : Write(Value);
        // Longer texts start smaller: 9999 at 17, but 99999 and 123456, written as 123.5k, at 15.
        var format = new TextFormat { Size = text.Length >= 5 ? 15 : 17, Weight = 700, MaxLines = 1 };
        var layout = new TextLayout(text, format);
        // Keeps 1 free on each side. A text 50 wide at size 15 in a cell of 42 is drawn at 12;
        // there is no smallest size as for the labels.
        if (layout.Width > area.Width - 2)
            layout = new(text, format.At(format.Size * (area.Width - 2) / layout.Width));
        layout.Draw(canvas, area, color, HorizontalAlign.Center, VerticalAlign.Middle);
        using var line = new SKPaint { Color = Palette.Line.WithAlpha(110) };
        canvas.DrawRect(area.Left, area.Top, 1, area.Height, line);
    }
}
