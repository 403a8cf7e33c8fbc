/*
 * The closed field of a choice, and the options that stand as nodes inside it. Options hold only
 * text and number; the field finds the chosen one among them and writes its text on the label.
 * Opening builds a DropdownList elsewhere on the canvas, which sets Chosen and closes through
 * IsOpen. When an option changes, appears or goes, it tells the field, which renews its label and
 * any open list.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>One choice out of many; its options stand inside it and are seen in the list that hangs below while it is open.</summary>
public sealed class Dropdown : Control
{
    private const int MostRows = 6;

    private static readonly PanelLook Closed = new()
    {
        Radius = 12,
        Fill = SKColors.White,
        Border = Palette.StrongLine,
        BorderWidth = 1.5f,
        InnerShadow = new(0, 2, 4, new(0x1F503719)),
    };

    private static readonly PanelLook Opened = Closed with
    {
        IsOpenBelow = true,
        Border = new(0xFF2B70A8),
        BorderWidth = 2.5f,
        Ring = new(0x332B70A8),
        RingWidth = 4,
    };

    [Stored] private Text? label;
    [Stored] private Icon? chevron;
    [Stored] private int chosen;
    /// <summary>
    /// The node that covers the screen while the list is open. Whether it still exists is the open
    /// state, so there is no second flag to keep in step.
    /// </summary>
    private Node? list;

    /// <summary>The number of the chosen option: its own, or its place, counted from 0.</summary>
    public int Chosen
    {
        get => chosen;
        set
        {
            if (chosen == value)
                return;
            // The label is renewed before the event, so handlers find the field up to date. The
            // event also comes when code sets the value, but not for the same value again.
            chosen = value;
            Renew();
            if (ChosenChanged is not null)
                Guard.Run(ChosenChanged, value, this);
        }
    }

    /// <summary>Shown while nothing of the list is chosen.</summary>
    [Stored] public string Placeholder { get; set; } = "";

    public event Action<int>? ChosenChanged;

    public bool IsOpen
    {
        get => !Node.IsMissing(list);
        set
        {
            if (IsOpen == value)
                return;
            if (value)
                list = DropdownList.Open(this, MostRows);
            else
                Close();
            chevron?.Source = value ? "glyphs/up" : "glyphs/down";
            Changed();
        }
    }

    /// <summary>There was no room below, so field and list are joined the other way round.</summary>
    internal bool IsListAbove { get; set => Set(ref field, value); }

    /// <summary>
    /// Read anew from the children each time, without the inactive ones. Places count what is left:
    /// if the second of three is hidden, the third has place 1. A number of its own doesn't shift
    /// like that.
    /// </summary>
    internal IReadOnlyList<Option> Options => [.. Node.Children.Where(static child => child.ActiveSelf).Select(static child => child.Get<Option>()).OfType<Option>()];

    protected override bool CanClick => Interactable;

    protected override float Overhang => 8;

    internal int NumberOf(Option option) => option.Number >= 0 ? option.Number : Options.ToList().IndexOf(option);

    /// <summary>Options may come from lists and translations, which change at any time.</summary>
    internal void OptionsChanged()
    {
        Renew();
        if (!IsOpen)
            return;
        // The rows were made from the former options, so the list is built again. This goes past
        // IsOpen because the field stays open: the chevron stays and the focus goes to a new row,
        // not back to the field.
        list!.DestroyNow();
        list = DropdownList.Open(this, MostRows);
    }

    private void Close()
    {
        // Destroyed first, because only then does it show whether the focus went with the list. If
        // a handler has already moved it elsewhere, it stays there.
        list!.DestroyNow();
        if (IsRunning && Focus.Current is null or { IsDestroyed: true })
            Focus.Set(Node, Focus.IsByKeyboard);
    }

    /// <summary>
    /// A number that no option has, such as 7 among three places, shows the placeholder.
    /// </summary>
    private void Renew() => label?.Text = Options.FirstOrDefault(option => NumberOf(option) == chosen)?.Text ?? Placeholder;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = 56;
        var row = Node.GetOrAdd<Row>();
        (row.Padding, row.Gap) = (new(16, 0, 16, 0), 8);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        this.Need(ref label, "text");
        label.Format = new() { Size = 19, Weight = 600, MaxLines = 1 };
        label.MinSize = 16;
        // The label takes the spare width, which pushes the chevron to the end.
        label.Node.GetOrAdd<LayoutElement>().FlexibleWidth = 1;
        this.Need(ref chevron, "chevron");
        (chevron.Source, chevron.Color, chevron.Size) = ("glyphs/down", Palette.SecondText, 24);
        Parts.Order(label, chevron);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Options don't report to a field that isn't running, so it catches up here.
        Renew();
    }

    protected override void OnDisabled()
    {
        // The list hangs on the root of the canvas, not under this node, and wouldn't go away with
        // it.
        IsOpen = false;
        base.OnDisabled();
    }

    protected override void OnClick()
    {
        IsOpen = !IsOpen;
        base.OnClick();
    }

    protected override void StateChanged()
    {
        base.StateChanged();
        label?.Color = Interactable ? Palette.Text : Palette.OffText;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        var look = IsOpen ? Opened : Interactable ? Closed : Closed with { Fill = new(0xFFF1E8D5), InnerShadow = default };
        // An open field has a ring of its own, which this one would replace.
        if (IsFocusShown && !IsOpen)
            look = look with { Ring = Palette.Focus, RingWidth = 3, RingDistance = 3 };
        // The look is open at its lower side; mirrored about its middle, that side faces a list
        // above.
        if (IsOpen && IsListAbove)
            canvas.Scale(1, -1, 0, area.MidY);
        look.Draw(canvas, area);
    }
}

/// <summary>One entry of a <see cref="Dropdown"/>.</summary>
public sealed class Option : Behaviour
{
    [Stored]
    public string Text
    {
        get;
        set
        {
            field = value;
            Tell();
        }
    } = "";

    /// <summary>What <see cref="Dropdown.Chosen"/> is when this one is chosen; negative for its place.</summary>
    [Stored] public int Number { get; set; } = -1;

    /// <summary>
    /// Keeps options out of the row that lays out label and chevron.
    /// </summary>
    protected override void OnAdding() => Node.GetOrAdd<LayoutElement>().Ignore = true;

    protected override void OnEnabled() => Tell();

    protected override void OnDisabled() => Tell();

    private void Tell()
    {
        // Text may be set before the option has a parent or the field runs; then there is nobody
        // to tell yet.
        if (Node.Parent?.Get<Dropdown>() is { IsRunning: true } dropdown)
            dropdown.OptionsChanged();
    }
}
