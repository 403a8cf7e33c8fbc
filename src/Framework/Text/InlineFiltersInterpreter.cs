using System.Text.RegularExpressions;
using RADadedudev;
using Velmora.Engine;
using Velmora.Framework;

namespace DODezade.RADadedudevExtensions.TextFilters;

/// <summary>
/// Puts the names, links and numbers into the text beside it that stand there as <c>{{PlayerLink|5}}</c>: the short name of a
/// filter, its value, and a text for it. The text is markup of the client's own; what players typed goes into it through
/// <see cref="PlayerMadeText.Literal"/>.
/// </summary>
public sealed partial class InlineFiltersInterpreter : Behaviour
{
    private readonly Dictionary<string, BaseTextFilter> inlineTextFilters = [];
    private string previousValue = "";
    private string lastResult = "";
    private Action<string>? updateCallback;
    private bool wasAsleep;

    /// <summary>Shows a text of the client's own in a label, with whatever is live in it.</summary>
    public static void Show(Label label, string text)
    {
        if (text.Contains("{{", StringComparison.Ordinal))
            label.Node.GetOrAdd<InlineFiltersInterpreter>().RenderInlinedFilters(text);
        else
        {
            // Nothing of an earlier text may come back.
            label.Node.Get<InlineFiltersInterpreter>()?.previousValue = "";
            label.IsMarkup |= text.Contains('<');
            label.Text = text;
        }
    }

    /// <summary>The same text is only worked out again when forced.</summary>
    public string RenderInlinedFilters(string? text, bool forceRefresh = false)
    {
        if (text is null)
            return lastResult;
        if (text != previousValue || forceRefresh)
        {
            previousValue = text;
            lastResult = InlineFilter().Replace(text, match => Render(match.Groups[1].Value) ?? match.Value);
        }

        if (Node.Get<Label>() is { } label)
            (label.IsMarkup, label.Text) = (true, lastResult);
        return lastResult;
    }

    /// <summary>Hears of each text that came out later, when a name had arrived.</summary>
    public void RegisterUpdateCallback(Action<string> callback) => updateCallback = callback;

    public void UpdateState()
    {
        var text = RenderInlinedFilters(previousValue, forceRefresh: true);
        updateCallback?.Invoke(text);
    }

    protected override void OnEnabled()
    {
        // What changed while it slept was not told.
        if (wasAsleep && previousValue.Length > 0)
            UpdateState();
    }

    protected override void OnDisabled() => wasAsleep = true;

    protected override void OnDestroyed() => inlineTextFilters.Clear();

    private string? Render(string inner)
    {
        var pieces = inner.Split('|');
        if (pieces.Length < 2 || !TextFilterKinds.ByShortName.TryGetValue(pieces[0], out var filter) || !filter.Inlineable)
            return null;
        if (filter.InlineableButNeedsOwnObject)
            filter = GetFilterForReplacement(inner, filter);
        filter.optionalStringValue = pieces.ElementAtOrDefault(2);
        try
        {
            return filter.FilterInput(pieces[1], 0, 0, null);
        }
        catch (Exception exception)
        {
            // One that cannot read its value must not take the other names away.
            Log.Exception(exception, $"Inline filter {pieces[0]}");
            return null;
        }
    }

    private BaseTextFilter GetFilterForReplacement(string inner, BaseTextFilter kind)
    {
        if (!inlineTextFilters.TryGetValue(inner, out var own))
        {
            inlineTextFilters.Add(inner, own = TextFilterKinds.New(kind));
            (own as IHostedTextFilter)?.InjectInlineFiltersInterpreter(this);
        }

        return own;
    }

    [GeneratedRegex(@"\{\{([A-Za-z0-9\-,|._;:/%~]+)\}\}")]
    private static partial Regex InlineFilter();
}

/// <summary>A filter that goes on working after its text is shown, and asks the text to be written again.</summary>
public interface IHostedTextFilter
{
    void InjectInlineFiltersInterpreter(InlineFiltersInterpreter interpreter);
}
