using System.Globalization;
using DODezade.RADadedudevExtensions.TextFilters;
using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>
/// Puts a text together and writes it into a property beside it: a pattern with values in it, or the text of a key with values
/// for its placeholders. The slots hold the conditions, if there is a second pattern, then the pattern's values, then the others.
/// </summary>
public sealed class TextBinding : DatabindingWithLogic
{
    private static readonly string[] Marks = [.. Enumerable.Range(0, 10).Select(static number => $"{{{number}}}")];

    private BoundProperty? target;
    private int interval;

    /// <summary>"Type/property".</summary>
    [Stored] public string selectedComponentValue { get; set; } = "";

    [Stored] public Component? selectedComponent { get; set; }

    /// <summary>{0}, {1} stand for the first values.</summary>
    [Stored] public string pattern { get; set; } = "";

    /// <summary>In place of the first pattern while the conditions fail.</summary>
    [Stored] public string? otherwise { get; set; }

    /// <summary>What comes out is a key, and its text is wanted.</summary>
    [Stored] public bool isKey { get; set; }

    [Stored] public int patternValues { get; set; }

    /// <summary>Which of the pattern's values are keys themselves.</summary>
    [Stored] public int[] keyValues { get; set; } = [];

    [Stored] public string[] placeholders { get; set; } = [];

    protected override void UpdateTarget()
    {
        target ??= BoundProperty.Find(Node, selectedComponent, selectedComponentValue, this)
            ?? throw new InvalidOperationException($"There is no {selectedComponentValue} on {Node.Path}.");
        ResetNextBoundObjectIndexTo(-1);
        var before = interval;
        interval = 0;
        var text = otherwise is null || EvaluateLogics() ? pattern : otherwise;
        // What a value says is never taken for a mark: players may have written it.
        for (int i = 0, from = 0; i < patternValues; i++)
        {
            var value = keyValues.Contains(i) ? TextOf(NextText()) : keyValues.Length > 0 ? PlayerMadeText.Literal(NextText()) : NextText();
            var at = text.IndexOf(Marks[i], from, StringComparison.Ordinal);
            text = string.Concat(text.AsSpan(0, at), value, text.AsSpan(at + Marks[i].Length));
            from = at + value.Length;
        }

        if (isKey)
            text = TextOf(text, [.. placeholders.Select(_ => NextText())]);
        Show(text);
        if (interval != before)
            LiveTexts.RefreshEvery(interval, CallUpdateTarget, Node);
    }

    protected override void OnDestroyed()
    {
        if (interval > 0)
            LiveTexts.RefreshEvery(0, CallUpdateTarget, Node);
        base.OnDestroyed();
    }

    private string TextOf(string key, params string[] values)
    {
        var result = Translate.InnerUpdateTranslation(key, values.Length > 0 ? placeholders : [], values);
        interval = Math.Max(interval, result.needsUpdateInterval);
        return result.translatedText;
    }

    // Only texts of keys have live tags in them.
    private void Show(string text)
    {
        if ((!isKey && keyValues.Length == 0) || target!.selectedComponent is IMarkupText { IsMarkup: true })
            target!.Write(text);
        else if (target!.selectedComponent is Label label && target.selectedProperty.name == nameof(Label.Text))
            InlineFiltersInterpreter.Show(label, text);
        else
            target.Write(Markup.ToPlain(text));
    }

    private string NextText() => Convert.ToString(GetNextBoundObject()?.GetValue(), CultureInfo.InvariantCulture) ?? "";
}
