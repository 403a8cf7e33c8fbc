/*
 * Builds a small label from up to three parts, an icon, a text and a cross, made only once their
 * properties ask for them. The setters that change its look end in Paint, which puts the parts in
 * order, colours them alike and asks for a new drawing; Draw then paints the ground behind them.
 * State that affects the colours has to go through Paint, or the parts keep their old colour.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>A fact in few words on a ground in the colour of its meaning; one that can be removed has a cross and calls its onClick.</summary>
public sealed class Chip : Control
{
    [Stored] private Icon? icon;
    [Stored] private Label? label;
    [Stored] private Icon? cross;
    [Stored] private Meaning meaning;
    [Stored] private bool isOnInk;

    public string Icon
    {
        get => icon?.Source ?? "";
        set
        {
            this.Show(ref icon, value.Length > 0, "icon");
            // An empty name may leave no icon at all, hence the null checks.
            icon?.Source = value;
            icon?.Size = 18;
            Paint();
        }
    }

    public string Text
    {
        get => label?.Text ?? "";
        set
        {
            this.Need(ref label, "text").Text = value;
            label.Format = new() { Size = 16, Weight = 600, MaxLines = 1 };
            Paint();
        }
    }

    public Meaning Meaning
    {
        get => meaning;
        set
        {
            meaning = value;
            Paint();
        }
    }

    public bool Removable
    {
        // A cross that was made once can be there but switched off, so being there isn't enough.
        get => cross is { Node.Active: true };
        set
        {
            this.Show(ref cross, value, "cross");
            cross?.Source = "glyphs/close";
            cross?.Size = 18;
            Paint();
        }
    }

    /// <summary>Bright, for what is being built right now.</summary>
    [Stored]
    public bool Bright
    {
        get;
        set
        {
            field = value;
            Paint();
        }
    }

    /// <summary>Dark, for what is chosen or where it stands out from linen.</summary>
    public bool Ink
    {
        get => isOnInk;
        set
        {
            isOnInk = value;
            Paint();
        }
    }

    protected override float Overhang => 8;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = 32;
        HitMargin = 8;
        var row = Node.GetOrAdd<Row>();
        (row.Gap, row.Padding, row.AlignX) = (8, new(11, 0, 12, 0), Align.Centre);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        var ground = isOnInk ? new(0xFF253249) : Bright ? Palette.Focus : meaning.Ground();
        new PanelLook
        {
            // Hovering mixes 15% of the meaning's Fill into the ground, but only where a click
            // does something.
            Radius = 9,
            Fill = IsHovered && CanClick ? ground.Mix(meaning.Fill(), 0.15f) : ground,
            Ring = IsFocusShown ? Palette.Focus : default,
            RingWidth = 3,
            RingDistance = 2,
        }.Draw(canvas, area);
    }

    private void Paint()
    {
        // Parts are made in the order in which the properties are set. If Text comes before Icon,
        // the icon is made last and has to be moved to the front.
        Parts.Order(icon, label, cross);
        var color = Bright ? new(0xFF3D2605) : isOnInk ? Palette.TextOnInk : meaning.TextColor();
        icon?.Color = color;
        cross?.Color = color;
        label?.Color = color;
        Changed();
    }
}
