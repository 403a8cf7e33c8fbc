/*
 * A one-line label that works as a control and shows its state by colour and underline alone. The
 * setters of Text and Meaning both end in StateChanged, which writes these two onto the label.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>A small action in a page that is only a text.</summary>
public sealed class TextButton : Control
{
    [Stored] private Text? text;

    public string Text
    {
        get => text?.Text ?? "";
        set
        {
            this.Need(ref text, "text");
            (text.Format, text.Text) = (new() { Size = 17, Weight = 700, MaxLines = 1 }, value);
            // The format above is built anew without an underline, so the state has to be applied
            // again after it.
            StateChanged();
        }
    }

    /// <summary>What it does: red for what is lost by it.</summary>
    [Stored]
    public Meaning Meaning
    {
        get;
        set
        {
            field = value;
            StateChanged();
        }
    } = Meaning.Info;

    protected override float Overhang => 8;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = 32;
        HitMargin = 8;
        Node.GetOrAdd<Row>();
    }

    protected override void StateChanged()
    {
        base.StateChanged();
        // Meaning can be set before there is a label; setting Text later comes back here and
        // applies it.
        if (text is null)
            return;
        text.Color = Interactable ? Meaning.TextColor() : Palette.OffText;
        text.Format = text.Format with { IsUnderlined = IsHovered && Interactable };
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (IsFocusShown)
            new PanelLook { Radius = 8, Ring = Palette.Focus, RingWidth = 3, RingDistance = 2 }.Draw(canvas, area);
    }
}
