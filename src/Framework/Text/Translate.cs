using System.Globalization;
using DODezade.RADadedudevExtensions.TextFilters;
using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>
/// Keeps the label beside it at the text of a key. The slots hold the key, what it is compared with if the key is an answer,
/// a value for each name, and the two sides of the condition. View files write <c>{t:key, name=value}</c> instead.
/// </summary>
public sealed partial class Translate : Databinding
{
    private string originalKey = "dummy";
    private int needsUpdateInterval;

    [Stored] public string prefix { get; set; } = "";

    [Stored] public string suffix { get; set; } = "";

    /// <summary>The names in the text that have values here.</summary>
    [Stored] public string[] replacementKeys { get; set; } = [];

    /// <summary>For each name a filter, if it stands in the text without one.</summary>
    [Stored] public string?[] replacementFilters { get; set; } = [];

    /// <summary>The key is "True" or "False", the answer of the comparison.</summary>
    [Stored] public bool useBooleanComparison { get; set; }

    [Stored] public Operation booleanOperation { get; set; }

    /// <summary>The text changes only while this comparison holds.</summary>
    [Stored] public bool hasActivationCondition { get; set; }

    /// <summary>The key last shown, without prefix and suffix.</summary>
    public string currentKey => originalKey;

    public string?[] replacementContent { get; private set; } = [];

    /// <summary>Makes the key a fixed one.</summary>
    public void SetNewKey(string newKey)
    {
        SetDefaultValue(0, newKey);
        Init(forceInit: true);
        CallUpdateTarget();
    }

    public override void Reset()
    {
        base.Reset();
        originalKey = "dummy";
        RefreshEvery(0);
    }

    /// <summary>Shows the text from the values as they are.</summary>
    public void UpdateTranslation()
    {
        var result = InnerUpdateTranslation(prefix + originalKey + suffix, replacementKeys, replacementContent, replacementFilters);
        if (Node.Get<TextFilter>() is { } filter)
            filter.textToFilter = result.translatedText;
        else if (Node.Get<Label>() is { } label)
            InlineFiltersInterpreter.Show(label, result.translatedText);
        RefreshEvery(result.needsUpdateInterval);
    }

    protected override void UpdateTarget()
    {
        ResetNextBoundObjectIndexTo(-1);
        var key = ReadKey();
        var contents = replacementKeys.Select(_ => TextOf(GetNextBoundObject()?.GetValue())).ToArray();
        if (hasActivationCondition && !DatabindingHelper.CompareValues(GetNextBoundObject()?.GetValue(), booleanOperation, GetNextBoundObject()?.GetValue()))
            return;
        if (key == originalKey && contents.SequenceEqual(replacementContent))
            return;
        (originalKey, replacementContent) = (key, contents);
        UpdateTranslation();
    }

    protected override void OnDestroyed()
    {
        RefreshEvery(0);
        base.OnDestroyed();
    }

    private string ReadKey()
    {
        if (bindedFieldNames.IsEmpty && bindedFieldDefaultValue.IsEmpty)
            return "";
        var value = GetNextBoundObject()?.GetValue();
        if (value is null)
            return prefix.Length == 0 || Config.language.ContainsKey(prefix) ? "" : "1";
        if (useBooleanComparison)
            return DatabindingHelper.CompareValues(value, booleanOperation, GetNextBoundObject()?.GetValue()) ? "True" : "False";
        return value is Enum name ? name.ToString("D") : Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
    }

    private static string TextOf(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

    private void RefreshEvery(int frames)
    {
        if (needsUpdateInterval == frames)
            return;
        needsUpdateInterval = frames;
        LiveTexts.RefreshEvery(frames, UpdateTranslation, Node);
    }
}
