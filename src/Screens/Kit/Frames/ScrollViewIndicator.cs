using SkiaSharp;

namespace DODezade.UIComponents;

/// <summary>Shows a sign at the end of a scroll view behind which something is hidden.</summary>
public sealed class ScrollViewIndicator : Behaviour
{
    private const float Noticeable = 0.01f;

    [Stored] public Node? topIndicator { get; set; }

    [Stored] public Node? bottomIndicator { get; set; }

    [Stored] public ScrollView? scrollView { get; set; }

    protected override void OnCreated() => scrollView ??= Sibling<ScrollView>();

    // The content also grows by itself.
    protected override void OnLateFrame()
    {
        topIndicator?.SetActive(scrollView!.Scrolled > Noticeable);
        bottomIndicator?.SetActive(scrollView!.Below > Noticeable);
    }
}

/// <summary>A soft shade over the edge of a list that goes on.</summary>
public sealed class ScrollShade : Graphic
{
    private const float Depth = 26;
    private static readonly SKColor Dark = new(0x38503719);

    /// <summary>At the end of the list, not at its beginning.</summary>
    [Stored] public bool IsBelow { get; set => Set(ref field, value); }

    protected override float Overhang => 0;

    protected override void OnAdding()
    {
        base.OnAdding();
        IsTarget = false;
        Box.Height = Depth;
    }

    protected override void Draw(SKCanvas canvas, SKRect area) =>
        new PanelLook { Fill = IsBelow ? Dark.WithAlpha(0) : Dark, FillBelow = IsBelow ? Dark : Dark.WithAlpha(0) }.Draw(canvas, area);
}
