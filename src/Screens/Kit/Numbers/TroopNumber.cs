using System.Globalization;
using SkiaSharp;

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

/// <summary>How many of one unit.</summary>
public sealed class TroopNumber : Graphic
{
    /// <summary>Between the numbers of two columns, so that they are not read as one.</summary>
    private const float Gap = 6;

    [Stored] public int Value { get; set => Set(ref field, value); }

    [Stored] public TroopNumberKind Kind { get; set => Set(ref field, value); }

    protected override float Overhang => 0;

    /// <summary>From six digits on in thousands, from seven on in millions.</summary>
    public static string Write(int value) => Math.Abs((long)value) switch
    {
        < 100_000 => value.ToString(CultureInfo.CurrentCulture),
        < 999_950 => (value / 1000.0).ToString("0.#", CultureInfo.CurrentCulture) + "k",
        _ => (value / 1_000_000.0).ToString("0.#", CultureInfo.CurrentCulture) + "m",
    };

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = 30;
        var element = Node.GetOrAdd<LayoutElement>();
        (element.PreferredWidth, element.FlexibleWidth) = (0, 1);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        var color = this switch
        {
            { Kind: TroopNumberKind.Unknown } or { Value: 0 } => Palette.OffText,
            { Kind: TroopNumberKind.Lost } => Meaning.Missing.TextColor(),
            { Kind: TroopNumberKind.Wounded } => Meaning.Gold.TextColor(),
            _ => Palette.Text,
        };
        var text = Kind == TroopNumberKind.Unknown ? "?" : Write(Value);
        var format = new TextFormat { Size = text.Length >= 5 ? 15 : 17, Weight = 700, MaxLines = 1 };
        var layout = TextLayout.Of(text, format);
        if (layout.Width > area.Width - Gap)
            layout = new(text, format.At(format.Size * (area.Width - Gap) / layout.Width));
        layout.Draw(canvas, area, color, HorizontalAlign.Center, VerticalAlign.Middle);
        // The outermost one has the frame there.
        var row = Node.Parent!.Children.Where(static child => child.ActiveSelf);
        if (Node == (Screen.IsRightToLeft ? row.Last() : row.First()))
            return;
        using var line = new SKPaint { Color = Palette.Line.WithAlpha(110) };
        canvas.DrawRect(area.Left, area.Top, 1, area.Height, line);
    }
}
