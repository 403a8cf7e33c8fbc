using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Screens.Kit;

/// <summary>A fact in few words on a ground in the colour of its meaning.</summary>
public sealed class Chip : Graphic
{
    [Stored] private Icon? icon;
    [Stored] private Label? label;
    [Stored] private Meaning meaning;
    [Stored] private bool isOnInk;

    public string Icon
    {
        get => icon?.Source ?? "";
        set
        {
            this.Show(ref icon, value.Length > 0, "icon");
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

    protected override float Overhang => 0;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = 32;
        var row = Node.GetOrAdd<Row>();
        (row.Gap, row.Padding, row.AlignX) = (8, new(11, 0, 12, 0), Align.Centre);
    }

    protected override void Draw(SKCanvas canvas, SKRect area) =>
        new PanelLook { Radius = 9, Fill = isOnInk ? new(0xFF253249) : Bright ? Palette.Focus : meaning.Ground() }.Draw(canvas, area);

    private void Paint()
    {
        Parts.Order(icon, label);
        var color = Bright ? new(0xFF3D2605) : isOnInk ? Palette.TextOnInk : meaning.TextColor();
        icon?.Color = icon?.Source.StartsWith("signs/", StringComparison.Ordinal) == true ? SKColors.White : color;
        label?.Color = color;
        Changed();
    }
}
