namespace DODezade;

/// <summary>Opens the web pages that a text links to. It stands on the text or on what holds it: <c>with="OpenHyperlink"</c>.</summary>
public sealed class OpenHyperlink : ViewModel, IPointerClick
{
    public void OnPointerClick(PointerEvent pointer) => OnTextClick(pointer);

    public void OnTextClick(PointerEvent pointer)
    {
        if (Node.GetInChildren<Label>().Select(label => label.FindLink(pointer.Position)).FirstOrDefault(static page => page is not null) is { } page)
            Opener.ShowWebViewPage(page);
    }
}
