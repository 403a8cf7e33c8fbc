using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>One line of a table of troops: a label, then a column for each unit.</summary>
public sealed class TroopRow : Graphic
{
    private const float Corner = 8.5f;
    private static readonly TextFormat Format = new() { Size = 16, Weight = 500, MaxLines = 1 };

    [Stored] public string Label { get; set => Set(ref field, value ?? ""); } = "";

    /// <summary>Every second line is a little darker.</summary>
    [Stored] public bool Shaded { get; set => Set(ref field, value); }

    protected override float Overhang => 0;

    private float LabelWidth => Node.Parent?.Get<TroopTable>()?.LabelWidth ?? 70;

    protected override void OnAdding()
    {
        base.OnAdding();
        Node.GetOrAdd<Row>().AlignY = Align.Stretch;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Sibling<Row>().Padding = new(LabelWidth, 0, 0, 0);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        var (label, cells) = Screen.IsRightToLeft
            ? (area with { Left = area.Right - LabelWidth + 8 }, area with { Right = area.Right - LabelWidth })
            : (area with { Right = area.Left + LabelWidth - 8 }, area with { Left = area.Left + LabelWidth });
        var rows = Node.Parent!.Children.Where(static row => row.ActiveSelf).Select(static row => row.Get<TroopRow>()).OfType<TroopRow>().ToList();
        DrawGround(canvas, cells, rows);
        // All labels of a table are as large as its longest can be.
        var widest = rows.Max(static row => TextLayout.Of(row.Label, Format).Width);
        var layout = widest > label.Width ? new(Label, Format.At(MathF.Max(13, Format.Size * label.Width / widest)), label.Width) : TextLayout.Of(Label, Format);
        layout.Draw(canvas, label, Palette.SecondText, HorizontalAlign.Start, VerticalAlign.Middle);
    }

    /// <summary>The first and the last row follow the round corners of the frame.</summary>
    private void DrawGround(SKCanvas canvas, SKRect cells, List<TroopRow> rows)
    {
        var isHead = Node.Children.Any(static child => child.ActiveSelf && child.Get<TroopPicture>() is not null);
        var top = rows[0] == this ? new SKPoint(Corner, Corner) : default;
        var bottom = rows[^1] == this ? new SKPoint(Corner, Corner) : default;
        using var shape = new SKRoundRect();
        shape.SetRectRadii(cells, [top, top, bottom, bottom]);
        using var paint = new SKPaint { Color = isHead ? Palette.Recess : Shaded ? new(0xFFFAF1DF) : Palette.CardTop, IsAntialias = true };
        canvas.DrawRoundRect(shape, paint);
    }
}
