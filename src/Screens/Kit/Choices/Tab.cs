/*
 * Puts a picture over a name and paints the ground, marks and badge around them. Both parts come
 * into being through the setters of Icon and Text, in whichever order these are called, so each
 * setter ends in Arrange, which orders the parts and styles the label. StateChanged colours them
 * and Draw picks the ground by the same state, so the two have to agree.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>One page of a window: a picture over its name.</summary>
public sealed class Tab : Choice
{
    private static readonly PanelLook Resting = new() { Radius = 12, IsOpenBelow = true, Fill = Palette.InkTab };
    private static readonly PanelLook Hovered = Resting with { Fill = new(0xFF34445E) };
    private static readonly PanelLook Standing = Resting with { Fill = Palette.Page };

    [Stored] private Icon? icon;
    [Stored] private Label? label;

    public string Icon
    {
        get => icon?.Source ?? "";
        set
        {
            // An empty source asks for no picture, so icon can be null afterwards and the next
            // lines set it only if it is there.
            this.Show(ref icon, value.Length > 0, "icon");
            icon?.Source = value;
            icon?.Size = 25;
            Arrange();
        }
    }

    public string Text
    {
        get => label?.Text ?? "";
        set
        {
            this.Need(ref label, "text").Text = value;
            Arrange();
        }
    }

    /// <summary>New things in it, as <see cref="Kit.Badge"/> shows them.</summary>
    [Stored] public int Badge { get; set => Set(ref field, value); }

    /// <summary>It opens only for those who have paid gold: a coin says so.</summary>
    [Stored] public bool CostsGold { get; set => Set(ref field, value); }

    protected override float Overhang => 14;

    protected override void OnAdding()
    {
        base.OnAdding();
        var column = Node.GetOrAdd<Column>();
        (column.AlignX, column.AlignY, column.Padding, column.Gap) = (Align.Centre, Align.Centre, new(3, 5, 3, 4.5f), 2.5f);
        // With no width asked for and an equal share of what is free, tabs in a row come out
        // equally wide, however long their names are.
        var element = Node.GetOrAdd<LayoutElement>();
        (element.MinWidth, element.PreferredWidth, element.FlexibleWidth) = (0, 0, 1);
    }

    protected override void StateChanged()
    {
        base.StateChanged();
        label?.Weight = IsChosen ? 700 : 600;
        // Being chosen goes before being disabled, as in Draw: the chosen tab stands on the colour
        // of the page, where the colours meant for ink would not suit.
        var color = IsChosen ? Palette.Text : Interactable ? Palette.SecondTextOnInk : new(0xFF7D8798);
        icon?.Color = color;
        label?.Color = color;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        (IsChosen ? Standing : IsHovered && Interactable ? Hovered : Resting).Draw(canvas, area);
        if (IsChosen)
        {
            using var paint = new SKPaint { Color = Palette.Clay, IsAntialias = true };
            using var line = new SKRoundRect();
            // Radii go clockwise from the top left, so only the two lower corners of the line are
            // round.
            line.SetRectRadii(new(area.Left + 10, area.Top, area.Right - 10, area.Top + 4), [default, default, new(4, 4), new(4, 4)]);
            canvas.DrawRoundRect(line, paint);
        }

        if (IsFocusShown)
        {
            using var ring = new SKPaint { Color = Palette.Focus, IsStroke = true, StrokeWidth = 3, IsAntialias = true };
            canvas.DrawRoundRect(SKRect.Inflate(area, -4, -4), 9, 9, ring);
        }

        // Badge and coin share this corner at the end of the reading direction, so the coin shows
        // only while Badge is 0.
        var corner = new SKPoint(Screen.IsRightToLeft ? area.Left + 18 : area.Right - 18, area.Top + 10);
        Kit.Badge.Draw(canvas, corner, Badge);
        if (CostsGold && Badge == 0)
            Picture.Get("signs/gold").Draw(canvas, Signs.Around(new(corner.X, corner.Y + 6), 9), SKColors.White);
    }

    private void Arrange()
    {
        Parts.Order(icon, label);
        if (label is not null)
        {
            label.Format = TextRole.Smallest.Format() with { MaxLines = 1 };
            label.MinSize = 13;
        }

        // A part may have been made just now, with no change of state to follow, so it gets its
        // weight and colour here.
        StateChanged();
    }
}
