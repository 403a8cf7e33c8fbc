using System.Globalization;
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>A number beside its sign: a resource, gold, people. One that the player doesn't have is red, with a warning after it.</summary>
public sealed class Amount : Graphic, ISized
{
    private const float Sign = 26;
    private const float Gap = 6;
    private const float FlashTime = 0.8f;

    private static readonly TextFormat Format = new() { Size = 18, Weight = 700, MaxLines = 1 };
    private static readonly TextFormat QuietFormat = Format with { Weight = 600, Size = 17 };
    private static readonly PanelLook Missing = new() { Radius = 9, Fill = Meaning.Missing.Ground() };

    private SKColor flash;
    private float light;
    private Tween? flashing;

    /// <summary>The name of a flat sign: "wood", "gold", "upkeep". Empty for the number alone.</summary>
    [Stored] public string Type { get; set => SetSized(ref field, value ?? ""); } = "";

    /// <summary>Grouped as the player's language does it.</summary>
    [Stored]
    public double Value
    {
        get;
        set
        {
            if (Flashes && IsRunning && value != field)
                Flash(value > field);
            SetSized(ref field, value);
        }
    }

    /// <summary>A change lights up green or red: for what the player's own actions cost and bring, not for what grows by itself.</summary>
    [Stored] public bool Flashes { get; set; }

    /// <summary>With # where the number stands: "+#/h".</summary>
    [Stored] public string Pattern { get; set => SetSized(ref field, value ?? "#"); } = "#";

    /// <summary>The player has this much.</summary>
    [Stored] public bool Enough { get; set => SetSized(ref field, value); } = true;

    /// <summary>In the second colour, for what comes along with something else.</summary>
    [Stored] public bool Quiet { get; set => SetSized(ref field, value); }

    [Stored] public bool OnInk { get; set => SetSized(ref field, value); }

    protected override float Overhang => 0;

    private string Written => Write(Pattern, Write(Value));

    private TextLayout Number => TextLayout.Of(Written, Quiet ? QuietFormat : Format);

    /// <summary>With the real minus sign, so that it is as wide as the digits.</summary>
    public static string Write(double value)
    {
        var whole = Math.Floor(Math.Abs(value));
        return (value < 0 && whole > 0 ? "−" : "") + whole.ToString("N0", CultureInfo.CurrentCulture);
    }

    /// <summary>A number in "+#/h". Its sign stays before it, also where the language runs from right to left.</summary>
    public static string Write(string pattern, string number)
    {
        var place = pattern.IndexOf('#');
        if (place < 0 || !Screen.IsRightToLeft)
            return pattern.Replace("#", number, StringComparison.Ordinal);
        var start = place > 0 && pattern[place - 1] is ('+' or '−') ? place - 1 : place;
        return $"{pattern[..start]}\u2066{pattern[start..place]}{number}\u2069{pattern[(place + 1)..]}";
    }

    public SKSize Measure(float widthLimit) =>
        new((Type.Length > 0 ? Sign + Gap : 0) + MathF.Ceiling(Number.Width) + (Enough ? 0 : 33), Enough ? 26 : 28);

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (!Enough)
            Missing.Draw(canvas, area);
        var start = Enough ? 0 : 4;
        if (Type.Length > 0)
        {
            Picture.Get("signs/" + Type).Draw(canvas, At(area, start, Sign, Sign), SKColors.White);
            start += (int)(Sign + Gap);
        }

        var number = Number;
        var color = !Enough ? Meaning.Missing.TextColor() : OnInk ? Palette.TextOnInk : Quiet ? Palette.SecondText : Palette.Text;
        color = color.Mix(flash, light);
        number.Draw(canvas, At(area, start, number.Width + 1, area.Height), color, HorizontalAlign.Start, VerticalAlign.Middle);
        if (!Enough)
        {
            var warning = At(area, start + number.Width + 6, 18, 18);
            Signs.DrawWarning(canvas, new(warning.MidX, warning.MidY), radius: 8.5f);
        }
    }

    private void Flash(bool isMore)
    {
        (flash, light) = (isMore ? Meaning.Good.Fill() : Meaning.Missing.Fill(), 1);
        flashing?.Kill();
        flashing = Tween.To(() => light, value =>
        {
            light = value;
            Changed();
        }, 0, FlashTime).For(this);
    }

    /// <summary>A place counted from the side where reading begins.</summary>
    private static SKRect At(SKRect area, float start, float width, float height) =>
        SKRect.Create(Screen.IsRightToLeft ? area.Right - start - width : area.Left + start, area.MidY - height / 2, width, height);
}
