using SkiaSharp;

namespace Velmora.Screens.Kit;

public enum TextRole
{
    Body,
    Display,

    /// <summary>Of a window.</summary>
    Title,

    /// <summary>Of a group or a card.</summary>
    Section,

    /// <summary>The one number of a card.</summary>
    Number,

    /// <summary>A name or amount in a row.</summary>
    Name,
    Second,
    Smallest,
}

/// <summary>A text of the interface: its role gives it size, weight and colour. What is set after the role goes before it.</summary>
public class Text : Label
{
    private static readonly TextFormat[] Formats =
    [
        new() { Size = 18, LineHeight = 25 },
        new() { Face = TextFace.Title, Weight = 700, Size = 38, LineHeight = 44 },
        new() { Face = TextFace.Title, Weight = 700, Size = 29, LineHeight = 34, MaxLines = 1 },
        new() { Face = TextFace.Title, Weight = 700, Size = 23, LineHeight = 28 },
        new() { Weight = 700, Size = 26, LineHeight = 30 },
        new() { Weight = 700, Size = 19, LineHeight = 24, MaxLines = 1 },
        new() { Size = 16, LineHeight = 21 },
        new() { Weight = 600, Size = 15, LineHeight = 18, MaxLines = 1 },
    ];

    private TextRole role;
    private SKColor colorBefore;
    private Tip? wholeText;
    private Meaning meaning;
    [Stored] private bool isOnInk;

    public Text() => Role = TextRole.Body;

    public TextRole Role
    {
        get => role;
        set
        {
            role = value;
            Format = FormatOf(value);
            MinSize = value switch { TextRole.Title => 23, TextRole.Name => 16, TextRole.Smallest => 13, _ => 0 };
            ShowColor();
        }
    }

    public bool OnInk
    {
        get => isOnInk;
        set
        {
            isOnInk = value;
            ShowColor();
        }
    }

    /// <summary>Gives it the colour of its meaning.</summary>
    public Meaning Meaning
    {
        get => meaning;
        set
        {
            meaning = value;
            ShowColor();
        }
    }

    /// <summary>It belongs to something that isn't possible now.</summary>
    internal bool IsOff
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value)
                (colorBefore, Color) = (Color, Palette.SecondText);
            else
                Color = colorBefore;
        }
    }

    internal static TextFormat FormatOf(TextRole role) => Formats[(int)role];

    protected override void OnCreated()
    {
        base.OnCreated();
        if (Format is { MaxLines: > 0, HasEllipsis: true })
            LookChanged += OfferWhole;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        // The letters of the title face stand low in their line.
        if (Format.Face == TextFace.Title)
            canvas.Translate(0, -0.1f * Format.Size);
        base.Draw(canvas, area);
    }

    /// <summary>What had to be cut can be read in a tooltip.</summary>
    private void OfferWhole()
    {
        if (!IsRunning || (wholeText is null && !IsCut))
            return;
        wholeText ??= Node.Add<Tip>();
        (wholeText.Text, wholeText.Enabled) = (Text, IsCut);
    }

    private void ShowColor()
    {
        var isSecond = role == TextRole.Second;
        Color = isOnInk && meaning == Meaning.Missing ? Palette.WarningOnInk : meaning != Meaning.None ? meaning.TextColor() : isOnInk ? isSecond ? Palette.SecondTextOnInk : Palette.TextOnInk : isSecond ? Palette.SecondText : Palette.Text;
        // Titles on ink stand out from it like letters pressed into clay.
        ShadowColor = isOnInk && Format.Face == TextFace.Title ? new(0x73000000) : SKColors.Empty;
    }
}

public static class TextRoles
{
    public static TextFormat Format(this TextRole role) => Text.FormatOf(role);
}
