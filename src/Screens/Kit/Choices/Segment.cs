/*
 * The look of one choice in a row: an optional picture, a text and a badge. Which one is chosen is
 * settled by the base class and the Choices on the parent node; this class reacts in StateChanged
 * with colours and in Draw with a ground.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>One of the choices inside a page; a picture only where it is a resource or a kind of item.</summary>
public sealed class Segment : Choice
{
    private static readonly PanelLook Standing = new()
    {
        Radius = 10,
        Fill = new(0xFF3C4D69),
        FillBelow = new(0xFF243146),
        LipHeight = 2,
        Lip = Palette.InkOutline,
        Light = SKColors.White.WithAlpha(46),
        LightWidth = 1.5f,
    };

    [Stored] private Icon? icon;
    [Stored] private ButtonLabel? label;

    public string Icon
    {
        get => icon?.Source ?? "";
        set
        {
            this.Show(ref icon, value.Length > 0, "icon");
            icon?.Source = value;
            // Picture and text may be set in either order, so both setters put the picture first
            // again.
            Parts.Order(icon, label);
            // A part that was just made still needs the colour of the present state.
            StateChanged();
        }
    }

    public string Text
    {
        get => label?.Text ?? "";
        set
        {
            this.Need(ref label, "text").Text = value;
            label.Set(17, weight: 600);
            Parts.Order(icon, label);
            StateChanged();
        }
    }

    /// <summary>What waits behind it, as <see cref="Kit.Badge"/> shows it.</summary>
    [Stored] public int Badge { get; set => Set(ref field, value); }

    protected override float Overhang => 8;

    protected override void OnAdding()
    {
        base.OnAdding();
        var row = Node.GetOrAdd<Row>();
        (row.AlignX, row.Gap, row.Padding) = (Align.Centre, 6, new(6, 0, 6, 0));
        // With no width of their own and equal shares, segments come out equally wide whatever
        // their text: three in 300 get 100 each, less the gaps.
        var element = Node.GetOrAdd<LayoutElement>();
        (element.MinWidth, element.PreferredWidth, element.FlexibleWidth) = (0, 0, 1);
    }

    protected override void StateChanged()
    {
        base.StateChanged();
        // Being chosen goes before being switched off, as the text then stands on the dark ground.
        var color = IsChosen ? Palette.TextOnInk : Interactable ? Palette.SecondText : Palette.OffText;
        label?.Color = color;
        icon?.Color = color;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        // The first ground that fits wins, so a chosen segment shows no hover. The focus ring and
        // badge come later and lie on top.
        if (IsChosen)
            Standing.Draw(canvas, area);
        else if (Node.Parent?.Get<Segments>() is { Apart: true })
            CardKind.Field.Look(10).Draw(canvas, area);
        else if (IsHovered && Interactable)
            new PanelLook { Radius = 10, Fill = new(0x40FFFFFF) }.Draw(canvas, area);
        if (IsFocusShown)
            new PanelLook { Radius = 10, Ring = Palette.Focus, RingWidth = 3, RingDistance = 1 }.Draw(canvas, area);
        // Here the bare name Badge is the number, so the class needs its namespace in front.
        Kit.Badge.Draw(canvas, new(Screen.IsRightToLeft ? area.Left + 18 : area.Right - 18, area.Top + 10), Badge);
    }
}
