using System.Text.RegularExpressions;
using Velmora.Screens.Texts;

namespace DODezade.BBCodes;

/// <summary>A sign that becomes markup, or a link for the interpreter of inline filters; what it holds may have several lines.</summary>
public abstract class AbstractBBCodeInlineRegex(string tagId, string pattern = AbstractBBCodeInlineRegex.Pair) : IBBCode
{
    /// <summary>Something between a beginning and an end; group 2 is what.</summary>
    protected const string Pair = @"\[#\](.+?)\[/\1\]";

    /// <summary>The same around an id. A name there stays as it was typed.</summary>
    protected const string Number = @"\[#\]\s*(\d+)\s*\[/\1\]";

    public string TagId => tagId;

    public bool BreaksText => false;

    public virtual string Wrap(string text) => TagPatterns.Wrap(tagId, text);

    public virtual TextPart Replace(string text)
    {
        foreach (var sign in TagPatterns.Find(tagId, pattern, RegexOptions.Singleline))
        {
            if (sign.Reach(text) is > 0 and var end)
                text = sign.Regex.Replace(text[..end], GetNewValue) + text[end..];
        }

        return new(text);
    }

    public void ReplaceTextWithLineBreak(List<TextPart> parts) => throw new NotImplementedException();

    protected abstract string GetNewValue(Match match);
}
