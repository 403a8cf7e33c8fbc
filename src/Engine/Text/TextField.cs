using System.Collections;
using SkiaSharp;
using Topten.RichTextKit;

namespace Velmora.Engine;

/// <summary>Where the caret stands when an edit begins with the keyboard or from code.</summary>
public enum CaretStart
{
    End,
    Start,
    SelectAll,

    /// <summary>Where it was.</summary>
    Same,
}

/// <summary>A text that the player edits: one line or several, shown or hidden. Its ground and frame are somebody else's.</summary>
public partial class TextField : Graphic, ISized
{
    private const float BlinkTime = 0.5f;

    private EditState state = new("", 0, 0);
    private string composing = "";
    private EditLayout? layout;
    private (float Width, TextAlignment Side) layoutPlace;
    private SKPoint scroll;
    private Routine? blinking;
    private bool isCaretShown;
    private bool followsCaret;

    [Stored]
    public string Text
    {
        get => state.Text;
        set
        {
            if (state.Text != (value ?? ""))
                Apply(new(value!, state.Anchor, state.Caret), remember: false);
        }
    }

    /// <summary>Text, selection and caret together. Setting it goes through <see cref="Filter"/> and the length limit.</summary>
    public EditState State
    {
        get => state;
        set => Apply(value);
    }

    /// <summary>Gets the state that an edit would lead to and the one before; what it returns is shown.</summary>
    public Func<EditState, EditState, EditState>? Filter { get; set; }

    /// <summary>In characters; 0 for no limit. A longer text set by the program stays as it is.</summary>
    /// <remarks>Each letter lays all of the text out anew, so in a pasted book nobody could type.</remarks>
    [Stored]
    public int MaxLength { get; set; } = 10_000;

    /// <summary>Shows dots, and gives nothing to the clipboard.</summary>
    [Stored]
    public bool IsPassword { get; set { if (Set(ref field, value)) Renew(); } }

    /// <summary>Enter begins a new line instead of submitting.</summary>
    [Stored]
    public bool IsMultiline { get; set { if (Set(ref field, value)) Renew(); } }

    [Stored]
    public bool IsEditable { get; set; } = true;

    /// <summary>Shown while the text is empty.</summary>
    [Stored] public string Placeholder { get; set => Set(ref field, value ?? ""); } = "";

    [Stored]
    public SKColor PlaceholderColor { get; set; } = new(0xFF67584A);

    [Stored]
    public SKColor SelectionColor { get; set; } = new(0x552B70A8);

    /// <summary>That of the text, unless something is said here.</summary>
    [Stored]
    public SKColor? CaretColor { get; set; }

    [Stored]
    public CaretStart CaretStart { get; set; }

    [Stored] public HorizontalAlign Align { get; set => Set(ref field, value); }

    [Stored]
    public TextFormat Format { get; set { if (Set(ref field, value)) Renew(); } } = new() { Size = 19, Weight = 600 };

    /// <summary>It has the keyboard.</summary>
    public bool IsEditing { get; private set; }

    public event Action<string>? TextChanged;

    /// <summary>Enter was pressed; in a field of several lines with Control.</summary>
    public event Action<string>? Submitted;

    /// <summary>Not all of what the player has put in from the clipboard had room.</summary>
    public event Action? PasteCut;

    /// <summary>The focus went elsewhere.</summary>
    public event Action<string>? EditEnded;

    /// <summary>Puts a text in place of the selection, as if it had been typed; also while the focus is elsewhere.</summary>
    public void Insert(string text) => Apply(state.Insert(Clean(text)));

    /// <summary>On the screen, in canvas units; the system shows beside it what a keyboard offers.</summary>
    internal Rect CaretPlace
    {
        get
        {
            var (rect, world) = (Box.Rect, Box.WorldRect);
            var place = Place(new(0, 0, rect.Width, rect.Height));
            var caret = Layout(rect.Width).CaretAt(CaretInShown);
            return new(world.X + place.X + caret.Left, world.Top - place.Y - caret.Bottom, caret.Width, caret.Height);
        }
    }

    public void SelectAll() => Apply(new(state.Text, 0, state.Text.Length));

    public SKSize Measure(float widthLimit)
    {
        var size = Layout(IsMultiline && float.IsFinite(widthLimit) ? MathF.Max(widthLimit, Format.Size) : float.PositiveInfinity).Size;
        return new(MathF.Min(MathF.Ceiling(size.Width) + 2, widthLimit), size.Height);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        canvas.ClipRect(SKRect.Inflate(area, 2, 0));
        if (Shown.Length == 0 && Placeholder.Length > 0)
        {
            var hint = TextLayout.Of(Placeholder, IsMultiline ? Format : Format with { MaxLines = 1 }, area.Width);
            hint.Draw(canvas, area, PlaceholderColor, Align, IsMultiline ? VerticalAlign.Top : VerticalAlign.Middle);
        }
        var place = Place(area);
        var text = Layout(area.Width);
        // In a letter a button may still want what is selected; elsewhere it would look like a second field that has the keyboard.
        var selectionEnd = IsEditing || IsMultiline ? state.End : state.Start;
        if (Shown.Length > 0)
            text.Draw(canvas, place, state.Start, selectionEnd, SelectionColor);
        if (!isCaretShown || state.HasSelection)
            return;
        var caret = text.CaretAt(CaretInShown);
        using var paint = new SKPaint { Color = CaretColor ?? Color };
        canvas.DrawRect(place.X + caret.MidX - 1, place.Y + caret.Top, 2, caret.Height, paint);
    }

    protected internal override void OnDisabled()
    {
        EndEdit();
        base.OnDisabled();
    }

    private string Shown => IsPassword
        ? new('•', state.Text.Length)
        : composing.Length == 0 ? state.Text : state.Text[..state.Start] + composing + state.Text[state.End..];

    private int CaretInShown => IsPassword || composing.Length == 0 ? state.Caret : state.Start + composing.Length;

    private TextAlignment Side => Align == HorizontalAlign.Center
        ? TextAlignment.Center
        : Align == HorizontalAlign.Start != Screen.IsRightToLeft ? TextAlignment.Left : TextAlignment.Right;

    private EditLayout Layout(float width)
    {
        if (!IsMultiline)
            width = float.PositiveInfinity;
        if (layout is not null && layoutPlace == (width, Side))
            return layout;
        layoutPlace = (width, Side);
        var open = IsPassword ? 0..0 : state.Start..(state.Start + composing.Length);
        return layout = new(Shown, open, Format, Color, float.IsFinite(width) ? width : null, Side);
    }

    /// <summary>Where the text begins. After each step of the caret it is moved so that the caret can be seen.</summary>
    private SKPoint Place(SKRect area)
    {
        var text = Layout(area.Width);
        if (followsCaret)
        {
            var caret = text.CaretAt(CaretInShown);
            scroll.X = Math.Clamp(scroll.X, caret.MidX - area.Width + 2, MathF.Max(caret.MidX - 2, 0));
            scroll.Y = Math.Clamp(scroll.Y, caret.Bottom - area.Height, MathF.Max(caret.Top, caret.Bottom - area.Height));
            followsCaret = false;
        }
        scroll.X = IsEditing ? Math.Clamp(scroll.X, 0, MathF.Max(text.Size.Width + 2 - area.Width, 0)) : 0;
        scroll.Y = IsMultiline ? Math.Clamp(scroll.Y, 0, MathF.Max(text.Size.Height - area.Height, 0)) : 0;
        // The lines of a long text have found their places in the whole width.
        var free = IsMultiline ? 0 : MathF.Max(area.Width - text.Size.Width, 0);
        var left = Side switch
        {
            TextAlignment.Center => free / 2,
            TextAlignment.Right => free,
            _ => 0,
        };
        var top = IsMultiline ? 0 : (area.Height - text.Size.Height) / 2;
        return new(area.Left + left - scroll.X, area.Top + top - scroll.Y);
    }

    private void Apply(EditState wanted, bool remember = true)
    {
        var before = state;
        wanted = wanted.Settle();
        if (remember)
        {
            if (MaxLength > 0 && wanted.Text.Length > MaxLength && wanted.Text.Length > before.Text.Length)
                wanted = Shorten(wanted);
            if (Filter is not null && wanted != before)
                wanted = Filter(wanted, before).Settle();
        }
        if (wanted == before)
            return;
        state = wanted;
        typedUntil = -1;
        Remember(before, remember);
        ShowCaret();
        if (wanted.Text == before.Text)
        {
            Changed();
            return;
        }
        Renew();
        if (TextChanged is not null)
            Guard.Run(TextChanged, state.Text, this);
    }

    /// <summary>Takes away the end of what was just put in before the caret.</summary>
    private EditState Shorten(EditState wanted)
    {
        var over = Math.Min(wanted.Text.Length - MaxLength, wanted.Caret);
        // Half a sign would be left of an emoji.
        var caret = wanted.Move(wanted.Caret - over).Settle().Caret;
        return new EditState(wanted.Text[..caret] + wanted.Text[wanted.Caret..], caret, caret).Settle();
    }

    private void Renew()
    {
        layout = null;
        SizeChanged();
    }

    /// <summary>The caret stands still for a moment after each step, so that it can be followed.</summary>
    private void ShowCaret()
    {
        if (!IsEditing)
            return;
        isCaretShown = followsCaret = true;
        blinking?.Stop();
        blinking = StartRoutine(Blink());
        Changed();
    }

    private IEnumerator Blink()
    {
        while (true)
        {
            yield return Wait.Seconds(BlinkTime);
            isCaretShown = !isCaretShown;
            Changed();
        }
    }
}
