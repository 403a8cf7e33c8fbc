/*
 * A heading that shows or hides its Target node with each click. IsOpen holds the state, and its
 * setter passes a change on to the target, the chevron and then the listeners. Title and second
 * text are made by their setters, the chevron in OnCreated; Arrange puts them in order again after
 * each of these steps.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>Opens and closes what stands below it: a title with a line, or whatever is put into it.</summary>
public sealed class Fold : Control
{
    [Stored] private Text? title;
    [Stored] private Text? second;
    [Stored] private Icon? chevron;

    public string Title
    {
        get => title?.Text ?? "";
        set
        {
            this.Need(ref title, "title");
            (title.Role, title.Text) = (TextRole.Section, value);
            title.Node.GetOrAdd<LayoutElement>().FlexibleWidth = 1;
            Arrange();
        }
    }

    /// <summary>At the end: how many there are, what it is about.</summary>
    public string Second
    {
        get => second?.Text ?? "";
        set
        {
            // The part can still be null after this when the value is empty, hence the check that
            // follows.
            this.Show(ref second, value.Length > 0, "second");
            if (second is not null)
                (second.Role, second.Text) = (TextRole.Second, value);
            Arrange();
        }
    }

    /// <summary>What is shown and hidden.</summary>
    [Stored] public Node? Target { get; set; }

    [Stored]
    public bool IsOpen
    {
        get;
        set
        {
            // Setting the same value again does nothing, so listeners hear only of real changes.
            if (field == value)
                return;
            field = value;
            // Comes before the event, so that listeners find the target already shown or hidden.
            ShowTarget();
            if (IsOpenChanged is not null)
                Guard.Run(IsOpenChanged, value, this);
        }
    } = true;

    public event Action<bool>? IsOpenChanged;

    /// <summary>
    /// A click has work to do here even if nobody listens, so Interactable alone decides.
    /// </summary>
    protected override bool CanClick => Interactable;

    protected override float Overhang => 8;

    protected override void OnAdding()
    {
        base.OnAdding();
        Node.GetOrAdd<LayoutElement>().MinHeight = 46;
        Node.GetOrAdd<Row>().Gap = 10;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        this.Need(ref chevron, "chevron");
        (chevron.Color, chevron.Size) = (Palette.SecondText, 24);
        Arrange();
        // Assigning Target doesn't show or hide it, and IsOpen skips its setter's work when it
        // stays at the initial true. This applies the state once to both target and chevron.
        ShowTarget();
    }

    protected override void OnClick()
    {
        // Switched before the base call, so whatever that sets off already sees the new state.
        IsOpen = !IsOpen;
        base.OnClick();
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (IsFocusShown)
            new PanelLook { Radius = 10, Ring = Palette.Focus, RingWidth = 3, RingDistance = 1 }.Draw(canvas, area);
        // The line belongs to an open fold with a title; a fold with other content in it gets
        // none.
        if (title is null || !IsOpen)
            return;
        using var line = new SKPaint { Color = IsHovered ? Palette.StrongLine : Palette.Line };
        canvas.DrawRect(area.Left, area.Bottom - 2, area.Width, 2, line);
    }

    private void Arrange()
    {
        Parts.Order(title, second);
        // After whatever else stands in it.
        chevron?.Node.SiblingIndex = int.MaxValue;
    }

    private void ShowTarget()
    {
        chevron?.Source = IsOpen ? "glyphs/up" : "glyphs/down";
        Target?.SetActive(IsOpen);
    }
}
