using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>One of the four stocks: how much there is, how full the store is, and, when open, what comes in an hour.</summary>
public sealed class StockCell : Graphic
{
    private const float Sign = 26;
    private const int HoursBeforeHunger = 6;
    private static readonly TextFormat Number = new() { Size = 18, Weight = 700, MaxLines = 1 };
    private static readonly TextFormat Hourly = new() { Size = 15, Weight = 600, MaxLines = 1 };

    private static readonly PanelLook Linen = CardKind.Plain.Look(11);
    private static readonly PanelLook Ink = new() { Radius = 11, Fill = Palette.InkRecess, InnerShadow = new(0, 2, 3, new(0x80000000)) };
    private static readonly PanelLook Track = new() { Radius = 3.5f, Fill = Palette.Track, InnerShadow = new(0, 1, 1.5f, new(0x59503719)) };
    private static readonly PanelLook InkTrack = new() { Radius = 3.5f, Fill = new(0xFF0B111B) };

    /// <summary>"wood", "clay", "iron" or "crop".</summary>
    [Stored] public string Type { get; set => Set(ref field, value ?? ""); } = "wood";

    [Stored] public double Value { get; set => SetNumber(ref field, value); }

    [Stored] public double Capacity { get; set => SetNumber(ref field, value); }

    /// <summary>An hour; shown when open.</summary>
    [Stored] public double Production { get; set => SetNumber(ref field, value); }

    [Stored] public bool OnInk { get; set => Set(ref field, value); }

    [Stored]
    public bool Open
    {
        get;
        set
        {
            Set(ref field, value);
            Box.Height = value ? 66 : 46;
        }
    }

    /// <summary>Full soon, or eaten up within hours: then troops starve.</summary>
    private bool NeedsCare => Share >= 0.95 || (Production < 0 && Value < -Production * HoursBeforeHunger);

    private double Share => Capacity > 0 ? Math.Clamp(Value / Capacity, 0, 1) : 0;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = 46;
        var element = Node.GetOrAdd<LayoutElement>();
        (element.PreferredWidth, element.FlexibleWidth) = (0, 1);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        (OnInk ? Ink : Linen).Draw(canvas, area);
        var isRightToLeft = Screen.IsRightToLeft;
        var sign = SKRect.Create(isRightToLeft ? area.Right - 8 - Sign : area.Left + 8, area.Top + 5, Sign, Sign);
        Picture.Get("signs/" + Type).Draw(canvas, sign, SKColors.White);
        if (NeedsCare)
            Signs.DrawWarning(canvas, new(isRightToLeft ? sign.Left - 3 : sign.Right + 5, sign.Top + 6), isOnInk: OnInk, radius: 9);
        var text = isRightToLeft ? new SKRect(area.Left + 10, area.Top + 5, sign.Left - 4, area.Top + 30) : new SKRect(sign.Right + 4, area.Top + 5, area.Right - 9, area.Top + 30);
        var color = Value < 0 ? OnInk ? Palette.WarningOnInk : Meaning.Missing.TextColor() : OnInk ? Palette.TextOnInk : Palette.Text;
        Write(canvas, Amount.Write(Value), Number, text, color);
        if (Open)
        {
            text.Offset(0, 21);
            var second = Production < 0 ? OnInk ? Palette.WarningOnInk : Meaning.Missing.TextColor() : OnInk ? Palette.SecondTextOnInk : Palette.SecondText;
            var hourly = Amount.Write(Translate.DoTranslate("kit_perHour"), (Production > 0 ? "+" : "") + Amount.Write(Production));
            Write(canvas, hourly, Hourly, text, second);
        }

        DrawBar(canvas, new(area.Left + 7, area.Bottom - 13, area.Right - 8, area.Bottom - 6));
    }

    private void DrawBar(SKCanvas canvas, SKRect area)
    {
        (OnInk ? InkTrack : Track).Draw(canvas, area);
        if (Share <= 0)
            return;
        var kind = Share >= 0.95 ? ProgressKind.Life : Share >= 0.8 ? ProgressKind.Reward : ProgressKind.Good;
        var width = MathF.Max(7, (float)Share * area.Width);
        var fill = Progress.FillOf(kind) with { Radius = 3.5f };
        fill.Draw(canvas, Screen.IsRightToLeft ? area with { Left = area.Right - width } : area with { Right = area.Left + width });
    }

    // Great stocks must fit too: they shrink rather than lose a digit.
    private static void Write(SKCanvas canvas, string text, TextFormat format, SKRect room, SKColor color)
    {
        var layout = TextLayout.Of(text, format);
        if (layout.Width > room.Width)
            layout = new(text, format.At(format.Size * room.Width / layout.Width));
        layout.Draw(canvas, room, color, HorizontalAlign.End, VerticalAlign.Middle);
    }

    private void SetNumber(ref double member, double value)
    {
        // It grows all the time, but only whole numbers can be seen.
        if (Math.Floor(member) != Math.Floor(value))
            Changed();
        member = value;
    }
}
