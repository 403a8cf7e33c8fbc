/*
 * Draws a message as a dark panel whose border and sign follow from the message type. The words
 * stand in a child label that is made when the text is first set, and OnAdding gives the node the
 * padding that keeps this label clear of the sign.
 */
using DODezade.Interfaces;
using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Screens.Kit;

/// <summary>A short message over the screen. Colour, shape and sign all tell its kind.</summary>
public sealed class Toast : Graphic
{
    [Stored] private Text? text;

    public Toast() => IsTarget = false;

    [Stored]
    public ToastMessageType Type
    {
        get;
        set
        {
            field = value;
            Changed();
        }
    }

    public string Text
    {
        get => text?.Text ?? "";
        set
        {
            // Format and colour are set directly, replacing what the Body role gave the label in
            // its constructor.
            this.Need(ref text, "text");
            (text.Format, text.Color, text.Text) = (new() { Size = 18, Weight = 600, LineHeight = 24 }, Palette.TextOnInk, value);
        }
    }

    protected override float Overhang => 22;

    private SKColor Accent => Type switch
    {
        ToastMessageType.Success => new(0xFF6DBB5E),
        ToastMessageType.Warning => new(0xFFF0A727),
        _ => new(0xFFE4604F),
    };

    protected override void OnAdding()
    {
        base.OnAdding();
        // The sign is centred 32 from the edge and its disk reaches to 46, so a text that starts
        // at 58 keeps 12 clear.
        Node.GetOrAdd<Row>().Padding = new(58, 13, 20, 13);
        var element = Node.GetOrAdd<LayoutElement>();
        (element.MinHeight, element.MaxWidth) = (56, 540);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        var color = Accent;
        new PanelLook
        {
            Radius = 17,
            Fill = Palette.InkTop,
            FillBelow = new(0xFF1A2435),
            Border = color,
            BorderWidth = 2,
            LipHeight = 3,
            Lip = new(0x8C0A0F18),
            Shadow = new(0, 6, 14, new(0x52000000)),
        }.Draw(canvas, area);
        var centre = new SKPoint(Screen.IsRightToLeft ? area.Right - 32 : area.Left + 32, area.MidY);
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.Save();
        canvas.Translate(centre.X, centre.Y);
        if (Type == ToastMessageType.Success)
            canvas.DrawCircle(0, 0, 14, paint);
        else
        {
            if (Type == ToastMessageType.Error)
                canvas.RotateDegrees(45);
            // The turned square is smaller because its corners point outwards: 11.5 reaches about
            // 16 before rounding.
            var half = Type == ToastMessageType.Error ? 11.5f : 13;
            canvas.DrawRoundRect(new(-half, -half, half, half), 5, 5, paint);
        }

        // Ends the shift and the turn. What follows is placed by centre itself, and the cross of
        // an error would otherwise be turned into a plus.
        canvas.Restore();
        if (Type == ToastMessageType.Warning)
            Signs.DrawWarning(canvas, centre, Meaning.Careful, radius: 12);
        else
            Picture.Get(Type == ToastMessageType.Success ? "glyphs/check" : "glyphs/close").Draw(canvas, Signs.Around(centre, 9), SKColors.White);
    }
}
