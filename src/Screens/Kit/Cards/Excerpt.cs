namespace Velmora.Screens.Kit;

/// <summary>Shows the beginning of what is long, and the rest when the player asks for it. It is folded again when the page is next opened.</summary>
public sealed class Excerpt : Behaviour
{
    private static readonly PanelLook Fading = new() { Fill = Palette.Card.WithAlpha(0), FillBelow = Palette.Card };

    private bool isWhole;

    /// <summary>Of the beginning.</summary>
    [Stored] public float Height { get; set; }

    /// <summary>Where it is seen.</summary>
    [Stored] public LayoutElement? Place { get; set; }

    [Stored] public Box? Content { get; set; }

    /// <summary>Over its last lines, so that nobody takes them for the end.</summary>
    [Stored] public Panel? Edge { get; set; }

    [Stored] public Control? Button { get; set; }

    protected override void OnCreated()
    {
        Edge!.Look = Fading;
        Button!.Clicked += () => isWhole = true;
    }

    protected override void OnEnabled() => isWhole = false;

    // The texts come by themselves, and some bring whole views.
    protected override void OnLateFrame()
    {
        Place!.MaxHeight = isWhole ? -1 : Height;
        var hasMore = !isWhole && Content!.Width > 0 && Content.GetPreferredHeight(Content.Width) > Height;
        Edge!.Node.SetActive(hasMore);
        Button!.Node.SetActive(hasMore);
    }
}
