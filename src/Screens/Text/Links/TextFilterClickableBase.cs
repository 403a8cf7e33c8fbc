/*
 * Writes names as links, and holds the path from a missing name to its answer. FilterInput notes
 * the input, gets the text from GetOutputString and registers ClickBehaviour with the node's
 * TextLinks under the id that the markup carries. A subclass calls Ask inside GetOutputString; the
 * answer leads through WriteAgain back to FilterInput, which now finds the name. Answers are
 * dropped when the input has changed meanwhile.
 */
using System.Globalization;
using RADadedudev.GraphQL;
using Velmora.Framework;

namespace DODezade.RADadedudevExtensions.TextFilters;

/// <summary>
/// The name of something that opens its window when it is tapped. A name that the client doesn't know yet is asked for, and the
/// text is written again when it comes.
/// </summary>
public abstract class TextFilterClickableBase(int id, string shortName, string name, string invalidLinkTranslationKey = "")
    : InlineTextFilter(id, shortName, name, "Clickable? (0 yes)", "Color (0 = Lime, 1 = Matcha)"), IHostedTextFilter
{
    private const double FirstPause = 5;
    private const double LongestPause = 300;

    private static int nextLinkId = 1;

    private InlineFiltersInterpreter? inlineFiltersInterpreter;
    private TextFilter? currentTextFilter;
    /// <summary>
    /// Given once per filter from a shared counter, so that several links on one node don't replace
    /// each other.
    /// </summary>
    private string? myLinkId;
    private string? originalInputString;
    private int selectedColor;
    private bool linkIsInvalid;
    /// <summary>
    /// Stays true after an answer, so that writing again doesn't ask again. Only a new input or
    /// AskAgain clears it.
    /// </summary>
    private bool isWaiting;
    private double pause = FirstPause;

    public override bool InlineableButNeedsOwnObject => true;

    public override bool MakesMarkup => true;

    public virtual string OutputWhenNull => "";

    public void InjectInlineFiltersInterpreter(InlineFiltersInterpreter interpreter) => inlineFiltersInterpreter = interpreter;

    public override string FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component)
    {
        currentTextFilter = component;
        if (textToFilter is null || (component?.Node ?? inlineFiltersInterpreter?.Node) is not { } node)
            return OutputWhenNull;
        // A host may show something else by now.
        if (textToFilter != originalInputString)
            linkIsInvalid = isWaiting = false;
        (originalInputString, selectedColor) = (textToFilter, secondParameter);

        var text = linkIsInvalid ? Translate.DoTranslate(invalidLinkTranslationKey) : GetOutputString(textToFilter);
        if (text is null)
            return OutputWhenNull;
        myLinkId ??= (nextLinkId++).ToString(CultureInfo.InvariantCulture);
        // CanOpen is read after GetOutputString, because subclasses set there what it depends on,
        // such as inputId.
        var isClickable = parameter == 0 && !linkIsInvalid && CanOpen;
        if (isClickable)
            node.GetOrAdd<TextLinks>().Set(myLinkId, ClickBehaviour);
        else
            node.Get<TextLinks>()?.Remove(myLinkId);
        return GetClickableString(text);
    }

    /// <summary>False for what can be named, but has no window.</summary>
    protected virtual bool CanOpen => true;

    /// <summary>Markup; none for a value that means nothing.</summary>
    protected abstract string? GetOutputString(string value);

    protected abstract void ClickBehaviour();

    /// <summary>Asks the server once, and writes the text again with the answer.</summary>
    protected void Ask<T>(GraphQLFetchable known, int query, Func<Promise<T>> ask, Action<T>? take = null)
    {
        if (!known.GraphQlObjectInfos.IsKnown(query))
            Ask(ask, take);
    }

    /// <inheritdoc cref="Ask{T}(GraphQLFetchable, int, Func{Promise{T}}, Action{T})"/>
    protected void Ask<T>(Func<Promise<T>> ask, Action<T>? take = null)
    {
        if (isWaiting)
            return;
        isWaiting = true;
        // Kept to recognize a late answer; FilterInput has to set originalInputString before
        // GetOutputString runs.
        var asked = originalInputString;
        ask().Then(answer =>
        {
            if (asked != originalInputString)
                return;
            take?.Invoke(answer);
            WriteAgain();
        }).Catch(failure =>
        {
            // An answer that is an error is final and marks the link as invalid. Other failures
            // are tried again after 5, 10, 20, 40, 80, 160 and then 300 seconds.
            if (failure is GraphQLException { IsAnswer: true })
                SetLinkAsInvalid(asked);
            else
            {
                RepeatedCallHelper.CallDelayed(() => AskAgain(asked), pause, currentTextFilter?.Node ?? inlineFiltersInterpreter?.Node);
                pause = Math.Min(pause * 2, LongestPause);
            }
        });
    }

    private void AskAgain(string? asked)
    {
        if (asked != originalInputString)
            return;
        // Must come before WriteAgain, or Ask would return at once.
        isWaiting = false;
        WriteAgain();
    }

    private string GetClickableString(string text)
    {
        var color = !CanOpen || linkIsInvalid ? TextColor.HyperlinkInactive : selectedColor == 0 ? TextColor.HyperlinkLime : TextColor.HyperlinkMatcha;
        return $"<link=\"{myLinkId}\"><color={color.GetColorCode()}>{text}</color></link>";
    }

    private void SetLinkAsInvalid(string? asked)
    {
        // Without a text for invalid links the name stays as it is, and isWaiting keeps it from
        // being asked for again.
        if (asked != originalInputString || invalidLinkTranslationKey.Length == 0)
            return;
        linkIsInvalid = true;
        WriteAgain();
    }

    private void WriteAgain()
    {
        // The component goes first; a filter inside a longer text has none and lets its
        // interpreter write the whole again.
        if (!EngineObject.IsMissing(currentTextFilter))
            currentTextFilter.Filter();
        else if (!EngineObject.IsMissing(inlineFiltersInterpreter))
            inlineFiltersInterpreter.UpdateState();
    }
}

/// <summary>One whose value is a number.</summary>
public abstract class TextFilterIdLink(int id, string shortName, string name, string invalidLinkTranslationKey = "")
    : TextFilterClickableBase(id, shortName, name, invalidLinkTranslationKey)
{
    protected int inputId { get; private set; }

    /// <summary>
    /// The number is stored before the subclass sees it, so CanOpen and ClickBehaviour work with
    /// the id that is shown.
    /// </summary>
    protected sealed override string? GetOutputString(string value) => GetOutputString(inputId = GetIntValue(value));

    protected abstract string? GetOutputString(int id);
}
