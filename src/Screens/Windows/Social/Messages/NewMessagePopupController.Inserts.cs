/*
 * Puts links, icons and signs for bold or italic into the active input field. The links start with
 * a popup, whose callback brings back what was chosen; Insert wraps it in a pair of tags and
 * InsertLink writes it. Every way ends by selecting the field again, after the text has gone in.
 * The names of the tags come from IBBCodesService, not from the ids used here.
 */
using System.Globalization;
using DODezade.BBCodes;
using DODezade.UIComponents.Popups.Search;
using DODezade.UIComponents.Windows.Reports;

namespace DODezade.UIComponents.Windows.Messages;

/// <summary>What can be put into a text: links to people, places and reports, pictures, and signs for letters of another kind.</summary>
public partial class NewMessagePopupController
{
    [UICallable]
    public void InsertPlayerLink() => Opener.ShowPopup<PlayerSearchPopupController>(
        DetailWindows.PlayerSearchPopup, popup => popup.Setup(player => Insert("player_tag", WireNumber(player.id)), "_link"));

    [UICallable]
    public void InsertAllianceLink() => Opener.ShowPopup<AllianceSearchPopupController>(
        DetailWindows.AllianceSearchPopup, popup => popup.Setup(alliance => Insert("alliance_tag", WireNumber(alliance.id)), "_link"));

    [UICallable]
    public void InsertReportLink() => Opener.ShowPopup<LinkReportsController>(DetailWindows.LinkReportsPopup, popup => popup.Setup(report =>
    {
        // A report without a key leaves the text as it is. Wrap builds the finished link, so this
        // goes to InsertLink directly and not through Insert, which would put tags around it.
        if (report is { AuthKey: { } key })
            InsertLink(new BBCodeReport().Wrap(report.Id, key));
    }));

    /// <summary>
    /// A place is written as x and y with a bar between: -12 and 34 become "-12|34" inside the
    /// tags.
    /// </summary>
    [UICallable]
    public void InsertVillageLink() => Opener.ShowPopup<VillageTargetSearchPopupController>(
        DetailWindows.VillageTargetSearchPopup, popup => popup.Setup(place => Insert("coordinate_tag", $"{WireNumber(place.x)}|{WireNumber(place.y)}")));

    [UICallable]
    public void InsertIcons() => Opener.ShowPopup<IconSelectionPopupController>(DetailWindows.IconSelectionPopup, popup => popup.Setup(Insert));

    [UICallable]
    public void InsertBold() => Surround("bold_tag");

    [UICallable]
    public void InsertItalic() => Surround("italic_tag");

    /// <summary>
    /// Independent of the player's language, since some cultures write the minus sign with another
    /// character, and coordinates can be negative.
    /// </summary>
    private static string WireNumber(int number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// If the service names the tag "player", the id 7 becomes "[player]7[/player]". The overload
    /// with one parameter adds no tags.
    /// </summary>
    private void Insert(string tagId, string content)
    {
        var name = StageServiceProvider.Get<IBBCodesService>().GetTranslationForTag(tagId);
        InsertLink($"[{name}]{content}[/{name}]");
    }

    private void InsertLink(string link)
    {
        InsertWordInActiveInputField(link);
        ReselectInputField();
    }

    /// <summary>
    /// The two signs are handed over apart, because what stands between them is up to the field and
    /// isn't known here.
    /// </summary>
    private void Surround(string tagId)
    {
        var name = StageServiceProvider.Get<IBBCodesService>().GetTranslationForTag(tagId);
        SurroundInActiveInputField($"[{name}]", $"[/{name}]");
        ReselectInputField();
    }

    private void Insert(string text)
    {
        InsertInActiveInputField(text);
        ReselectInputField();
    }
}
