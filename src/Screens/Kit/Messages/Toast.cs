/*
 * Draws a message on a dark panel whose outline, sign and shape behind the sign follow from Type.
 * The text part comes into being when Text is first set, while OnAdding prepares the row and its
 * limits of size. Draw paints the panel first, then DrawShape, then the sign, since each covers
 * what came before.
 */
using DODezade.Interfaces;
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>A short message over the screen. Colour, shape and sign all tell its kind.</summary>
public sealed class Toast : Graphic
{
    [Stored] private Text? text;

    public Toast() => IsTarget = false;

    [Stored] public ToastMessageType Type { get; set => Set(ref field, value); }

    public string Text
    {
        get => text?.Text ?? "";
        set
        {
            // Makes sure that the part is there before it is styled; until then the getter gives
            // an empty text.
            this.Need(ref text, "text");
            (text.Format, text.Color, text.Text) = (new() { Size = 18, Weight = 600, LineHeight = 24 }, Palette.TextOnInk, value);
        }
    }

    protected override float Overhang => 22;

    /// <summary>
    /// Success and Warning are named and the rest takes the error's colour. A new kind needs a look
    /// here, at the meaning and sign in Draw, and in DrawShape.
    /// </summary>
    private SKColor Outline => Type switch
    {
        ToastMessageType.Success => new(0xFF4DA147),
        ToastMessageType.Warning => new(0xFFF0A727),
        _ => new(0xFFE4604F),
    };

    protected override void OnAdding()
    {
        base.OnAdding();
        // The shape behind the sign has its centre 31 from the edge and a circle reaches 19
        // further, to 50, so 62 leaves 12 before the text.
        Node.GetOrAdd<Row>().Padding = new(62, 13, 20, 13);
        var element = Node.GetOrAdd<LayoutElement>();
        (element.MinHeight, element.MaxWidth) = (60, 540);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        new PanelLook
        {
            Radius = 17,
            Fill = Palette.InkTop,
            FillBelow = new(0xFF1A2435),
            Border = Outline,
            BorderWidth = 2,
            Light = SKColors.White.WithAlpha(46),
            LightWidth = 1.5f,
            LipHeight = 3,
            Lip = new(0x8C0A0F18),
            Shadow = new(0, 6, 14, new(0x52000000)),
        }.Draw(canvas, area);
        var centre = new SKPoint(Screen.IsRightToLeft ? area.Right - 31 : area.Left + 31, area.MidY);
        var meaning = Type switch { ToastMessageType.Success => Meaning.Good, ToastMessageType.Warning => Meaning.Careful, _ => Meaning.Missing };
        DrawShape(canvas, centre, meaning.Fill());
        if (Type == ToastMessageType.Warning)
            Signs.DrawWarning(canvas, centre, meaning, radius: 15);
        else
            Picture.Get(Type == ToastMessageType.Success ? "glyphs/check" : "glyphs/close").Draw(canvas, Signs.Around(centre, 13), SKColors.White);
    }

    private void DrawShape(SKCanvas canvas, SKPoint centre, SKColor color)
    {
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        if (Type == ToastMessageType.Success)
        {
            canvas.DrawCircle(centre, 19, paint);
            return;
        }

        // Moving the origin to the centre lets the square turn about its own middle. Restore has
        // to follow, because Draw places the sign in the coordinates of the whole panel.
        canvas.Save();
        canvas.Translate(centre.X, centre.Y);
        if (Type == ToastMessageType.Error)
            canvas.RotateDegrees(45);
        // Turned by 45 degrees, a sharp square of half 15.5 would reach 21.9 from the centre;
        // corners of 5 bring that to about 19.8, close to the 19 of the other two shapes.
        var half = Type == ToastMessageType.Error ? 15.5f : 19;
        canvas.DrawRoundRect(new(-half, -half, half, half), Type == ToastMessageType.Error ? 5 : 9, Type == ToastMessageType.Error ? 5 : 9, paint);
        canvas.Restore();
    }
}
