/*
 * Turns signs into sprite markup inside the words, so a text stays in one piece. The hero and unit
 * codes build the markup from a regex match. The others derive from BBCodePictures, whose Replace
 * takes pairs of sign and picture from Signs and hands them to Put one by one. SignsOf looks up
 * the tag names anew at each Replace, so its signs begin to work once IBBCodesService has loaded
 * them.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Velmora.Screens.Texts;

namespace DODezade.BBCodes;

public sealed class BBCodeHeroIcon() : AbstractBBCodeInlineRegex("troop_tag_hero", @"\[#\]")
{
    protected override string GetNewValue(Match match) => $"<sprite=\"{TextPictures.Troops}\" name=\"{TextPictures.Hero}\">";
}

/// <summary>A unit by its number, right behind the name.</summary>
public sealed class BBCodeTroopsIcon() : AbstractBBCodeInlineRegex("troop_tag", @"\[#([0-9]+)\]")
{
    /// <summary>
    /// Group 1 is the name of the tag, group 2 the number. A number outside 1 to LastUnit, or too
    /// long for an int, gives empty text, so no markup asks for a unit beyond the known ones.
    /// </summary>
    protected override string GetNewValue(Match match) =>
        int.TryParse(match.Groups[2].Value, NumberStyles.Integer, CultureInfo.InvariantCulture, out var unit) && unit is > 0 and <= TextPictures.LastUnit
            ? string.Create(CultureInfo.InvariantCulture, $"<sprite=\"{TextPictures.Troops}\" name=\"{unit}\">")
            : "";
}

/// <summary>Fixed signs that become pictures.</summary>
public abstract class BBCodePictures : IBBCode
{
    public bool BreaksText => false;

    public virtual string Wrap(string text) => $"[{text}]";

    /// <summary>
    /// Each sign is applied to the result of the one before. Where one sign contains another, the
    /// earlier in Signs takes the characters.
    /// </summary>
    public TextPart Replace(string text) => new(Signs().Aggregate(text, (text, sign) => Put(text, sign.Text, sign.Picture)));

    public void ReplaceTextWithLineBreak(List<TextPart> parts) => throw new NotImplementedException();

    protected abstract IEnumerable<(string Text, string Picture)> Signs();

    protected virtual string Put(string text, string sign, string picture) => text.Replace(sign, picture, StringComparison.Ordinal);

    /// <summary>Every name of a tag in brackets.</summary>
    protected static IEnumerable<(string Text, string Picture)> SignsOf(IEnumerable<(string Picture, string TagId)> tags) =>
        from tag in tags
        from name in StageServiceProvider.Get<IBBCodesService>().GetAllCodesForKey(tag.TagId) ?? []
        select ($"[{name}]", $"<sprite=\"{tag.Picture}\" index=0>");
}

public sealed class BBCodeEmoji : BBCodePictures
{
    /// <summary>
    /// The index is the place in TextPictures.Emojis, so reordering that list changes which smiley
    /// each sign shows. Put uses this markup as a regex replacement, where a $ would have a special
    /// meaning.
    /// </summary>
    private static readonly (string Text, string Picture)[] possibleEmojis =
        [.. TextPictures.Emojis.Select(static (emoji, index) => (emoji.Text, string.Create(CultureInfo.InvariantCulture, $"<sprite=\"{TextPictures.Smileys}\" index={index}>")))];

    public override string Wrap(string text) => text;

    protected override IEnumerable<(string Text, string Picture)> Signs() => possibleEmojis;

    // "Role:Defence" is no face.
    protected override string Put(string text, string sign, string picture) => text.Contains(sign, StringComparison.Ordinal)
        ? Regex.Replace(text, Regex.Escape(sign) + @"(?![\p{L}\d])", picture)
        : text;
}

public sealed class BBCodeResourceIcon : BBCodePictures
{
    /// <summary>
    /// The name "lumber" of resource_tag_lumber makes [lumber] into the sprite Resources/Lumber.
    /// The tag ids must match those in BBCodesService letter for letter, including
    /// resource_tag_claim for clay.
    /// </summary>
    protected override IEnumerable<(string Text, string Picture)> Signs() => SignsOf(
    [
        ("Resources/Lumber", "resource_tag_lumber"), ("Resources/Clay", "resource_tag_claim"),
        ("Resources/Iron", "resource_tag_iron"), ("Resources/Crop", "resource_tag_grain"),
    ]);
}

/// <summary>For texts about messages; in player's texts these signs mean nothing.</summary>
public sealed class BBCodeMessageTopicIcon : BBCodePictures
{
    /// <summary>
    /// BBCodesService has no built-in names for these tags, so a topic without a line in the
    /// "BBCodes" asset gets no sign.
    /// </summary>
    protected override IEnumerable<(string Text, string Picture)> Signs() => SignsOf(
    [
        ("MessageTopics/Alliance", "messageTopic_tag_alliance"), ("MessageTopics/Attack", "messageTopic_tag_attack"),
        ("MessageTopics/Important", "messageTopic_tag_important"), ("MessageTopics/Information", "messageTopic_tag_information"),
        ("MessageTopics/Resources", "messageTopic_tag_resources"), ("MessageTopics/Strategy", "messageTopic_tag_strategy"),
    ]);
}
