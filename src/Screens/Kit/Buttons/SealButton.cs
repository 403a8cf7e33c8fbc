/*
 * A seal over a centred caption that acts as one control. Its two parts are made when they are
 * first needed: the disk properties reach the seal through Disk, and setting Text makes the
 * caption. StateChanged is where the look comes together: it derives the seal's kind, light and
 * offset and the caption's colour from the stored kind, the ink flag and the control's own state,
 * so a setter that touches one of these must end by calling it.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>An idea as a button: a seal over its name.</summary>
public sealed class SealButton : Control
{
    [Stored] private Seal? seal;
    [Stored] private Text? text;
    [Stored] private SealKind kind;
    [Stored] private bool isOnInk;

    public string Seal
    {
        get => seal?.Symbol ?? "";
        set => Disk.Symbol = value;
    }

    public SealKind Kind
    {
        get => kind;
        set
        {
            kind = value;
            StateChanged();
        }
    }

    public float Size
    {
        // Goes through Disk, so even reading it makes the seal if there is none yet; the getters
        // of Seal, Level and IsOff don't.
        get => Disk.Size;
        set => Disk.Size = value;
    }

    public string Text
    {
        get => text?.Text ?? "";
        set
        {
            this.Need(ref text, "text");
            (text.Role, text.Align, text.Text) = (TextRole.Smallest, HorizontalAlign.Center, value);
            text.MaxLines = 2;
            Parts.Order(seal, text);
            StateChanged();
        }
    }

    public bool OnInk
    {
        get => isOnInk;
        set
        {
            isOnInk = value;
            StateChanged();
        }
    }

    /// <summary>New things behind it, as <see cref="Kit.Badge"/> shows them.</summary>
    [Stored]
    public int Badge
    {
        get;
        set
        {
            // An unchanged value stops here, so writing 0 to a new button doesn't make a seal just
            // for that.
            if (field == value)
                return;
            field = value;
            Disk.Badge = value;
        }
    }

    /// <summary>At the lower right of the disk; 0 for none.</summary>
    public int Level
    {
        get => seal?.Level ?? 0;
        set => Disk.Level = value;
    }

    /// <summary>Its picture is shown as one that isn't available now; it can be clicked all the same.</summary>
    public bool IsOff
    {
        get => seal?.IsOff ?? false;
        set => Disk.IsOff = value;
    }

    protected override float Overhang => 8;

    private Seal Disk
    {
        get
        {
            // 62 is given only at the moment the seal is made, so a Size set later survives
            // further calls.
            if (seal is null)
                this.Need(ref seal, "seal").Size = 62;
            return seal;
        }
    }

    protected override void OnAdding()
    {
        base.OnAdding();
        var column = Node.GetOrAdd<Column>();
        (column.AlignX, column.Gap) = (Align.Centre, 5);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        StateChanged();
    }

    protected override void StateChanged()
    {
        base.StateChanged();
        if (seal is not null)
        {
            // Only the shown kind turns grey; the field keeps the chosen one, which returns as
            // soon as the button is interactable again.
            seal.Kind = Interactable ? kind : SealKind.Grey;
            seal.IsLit = IsHovered && Interactable;
            // Needs the pointer still over the button: when it is dragged off during a press, the
            // offset goes back to 0.
            seal.Box.Offset = new(0, IsPressed && IsHovered && Interactable ? -2 : 0);
        }

        // Ink comes first, so a caption on ink keeps its colour even while the button is not
        // interactable.
        text?.Color = isOnInk ? Palette.TextOnInk : Interactable ? Palette.Text : Palette.OffText;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (IsFocusShown)
            new PanelLook { Radius = 12, Ring = Palette.Focus, RingWidth = 3, RingDistance = 3 }.Draw(canvas, area);
    }
}
