using Velmora.Screens.Texts;

namespace DODezade.RADadedudevExtensions.TextFilters;

/// <summary>A page outside the game. Address and text come percent-encoded, since braces hold few signs; the player is asked before it opens.</summary>
public sealed class TextFilterExternalLink() : TextFilterClickableBase(97, "ExternalLink", "Game/External link")
{
    private string address = "";

    protected override bool CanOpen => Uri.TryCreate(address, UriKind.Absolute, out var page) && page.Scheme is "http" or "https";

    /// <summary>As it stands between braces; the text is markup already.</summary>
    public static string Write(string address, string text) => $"{{{{ExternalLink|{Uri.EscapeDataString(address)}|{Uri.EscapeDataString(text)}}}}}";

    protected override string GetOutputString(string value)
    {
        address = Uri.UnescapeDataString(value);
        return Uri.UnescapeDataString(optionalStringValue ?? value);
    }

    protected override void ClickBehaviour() => LinkTargets.Open(DetailWindows.ExternalLink, address);
}
