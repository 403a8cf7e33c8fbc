/*
 * Draws a dark panel with an optional title over a text, and a small turned square at its top or
 * bottom edge as the tip. TooltipLayer fills in the texts, measures the box and only then sets
 * TipAt and IsBelow, which Draw reads.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>A short explanation with a tip that points at what it explains.</summary>
public sealed class Tooltip : Graphic
{
    /// <summary>
    /// TooltipLayer leaves this much between the panel and its target, so the tip has to fit into
    /// it.
    /// </summary>
    public const float TipHeight = 10;

    private static readonly PanelLook Look = new()
    {
        Radius = 14,
        Fill = new(0xFF253249),
        Shadow = new(0, 6, 12, new(0x52000000)),
    };

    [Stored] private Text? title;
    [Stored] private Text? text;

    public Tooltip() => IsTarget = false;

    public string Title
    {
        get => title?.Text ?? "";
        set
        {
            // An empty title needs no part, so the field can stay null and is tested before it is
            // styled.
            this.Show(ref title, value.Length > 0, "title");
            if (title is not null)
                (title.Format, title.Color, title.Text) = (new() { Size = 16, LineHeight = 22, Weight = 700 }, new(0xFFFFD98A), value);
            // Either setter may be the one that makes its part last, so both put the title before
            // the text.
            Parts.Order(title, text);
        }
    }

    public string Text
    {
        get => text?.Text ?? "";
        set
        {
            this.Need(ref text, "text");
            (text.Format, text.Color, text.Text) = (new() { Size = 16, LineHeight = 22 }, Palette.TextOnInk, value);
            Parts.Order(title, text);
        }
    }

    /// <summary>Where the tip stands, from the left edge.</summary>
    [Stored] public float TipAt { get; set; } = 50;

    /// <summary>The tip points up, at something above.</summary>
    [Stored] public bool IsBelow { get; set; }

    protected override float Overhang => 20;

    protected override void OnAdding()
    {
        base.OnAdding();
        Node.GetOrAdd<Column>().Padding = new(14, 11, 14, 11);
        // TooltipLayer fetches this element right after adding the tooltip and relies on finding
        // it.
        Node.GetOrAdd<LayoutElement>().MaxWidth = 330;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        Look.Draw(canvas, area);
        using var paint = new SKPaint { Color = Look.Fill, IsAntialias = true };
        // The tip keeps 22 from both sides: at a width of 330, a TipAt of 400 becomes 308. The
        // inner Max keeps the upper bound from falling below 22 on a narrow panel, where Clamp
        // would throw. The 1 sinks the tip's centre into the panel, so no seam shows.
        canvas.Translate(Math.Clamp(TipAt, 22, MathF.Max(22, area.Width - 22)), IsBelow ? area.Top + 1 : area.Bottom - 1);
        canvas.RotateDegrees(45);
        canvas.DrawRoundRect(SKRect.Create(-7.5f, -7.5f, 15, 15), 2, 2, paint);
    }
}
