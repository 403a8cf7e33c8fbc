using System.Globalization;
using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>
/// Shows a value in the text beside it as a filter writes it, and again whenever it would read differently. In a view:
/// <c>&lt;Text TextFilter.filter="Countdown" TextFilter.textToFilter="{endsAt}" /&gt;</c>.
/// </summary>
public sealed class TextFilter : Databinding
{
    private BaseTextFilter? myFilter;
    private int interval;

    /// <summary>The number of the filter.</summary>
    [Stored] public int modificationType { get; set; } = -1;

    /// <summary>The same by its short name.</summary>
    public string filter
    {
        get => myFilterToUse?.ShortName ?? "";
        set => SetModificationType(TextFilterKinds.ByShortName.TryGetValue(value, out var known)
            ? known.Id
            : throw new FormatException($"there is no text filter {value}; there are {string.Join(", ", TextFilterKinds.ByShortName.Keys.Order())}"));
    }

    [Stored] public string? textToFilter { get; set => Change(ref field, value); }

    [Stored] public int optionalValue { get; set => Change(ref field, value); }

    [Stored] public int secondOptionalValue { get; set => Change(ref field, value); }

    [Stored] public bool optionalBinary { get; set => Change(ref field, value); }

    [Stored] public string? optionalStringValue { get; set => Change(ref field, value); }

    [Stored] public string? optionalStringValue2 { get; set => Change(ref field, value); }

    /// <summary>In place of the value, for the filters that begin with a moment.</summary>
    public DateTimeOffset? timestampToUse { get; set => Change(ref field, value); }

    /// <summary>Frames between two looks at the same value; -1 for as many as the filter wants.</summary>
    [Stored] public int overrideUpdateInterval { get; set => Change(ref field, value); } = -1;

    public string filteredValue { get; private set; } = "";

    public static IReadOnlyList<BaseTextFilter> AllAvailableFilters => TextFilterKinds.All;

    /// <summary>This component's own instance; none for a number that no filter has.</summary>
    public BaseTextFilter? myFilterToUse
    {
        get
        {
            if (myFilter is null && TextFilterKinds.All.FirstOrDefault(known => known.Id == modificationType) is { } kind)
            {
                myFilter = TextFilterKinds.New(kind);
                myFilter.component = this;
            }

            return myFilter;
        }
    }

    public void SetModificationType(int id)
    {
        modificationType = id;
        if (myFilter is null || myFilter.Id == id)
            return;
        myFilter.OnDestroy();
        myFilter = null;
    }

    public int GetUpdateInterval() => overrideUpdateInterval != -1 ? overrideUpdateInterval : myFilterToUse?.NeedsUpdateInterval ?? 0;

    public void Filter()
    {
        if (myFilterToUse is not { } used)
            return;
        (used.optionalStringValue, used.optionalStringValue2, used.optionalBoolValue) = (optionalStringValue, optionalStringValue2, optionalBinary);
        Show(used.FilterInput(textToFilter, optionalValue, secondOptionalValue, this) ?? "");
        RefreshEvery(GetUpdateInterval());
    }

    /// <summary>For filters whose text comes later, with an answer.</summary>
    public void UpdateWithNewFilteredValue(string text)
    {
        if (!IsDestroyed && text.Length > 0 && text != filteredValue)
            Show(text);
    }

    public override void Reset()
    {
        base.Reset();
        myFilter?.Reset();
    }

    protected override void UpdateTarget()
    {
        var before = textToFilter;
        if (HasPaths || bindedFieldDefaultValue.Length > 0)
        {
            textToFilter = GetBoundObject(1)?.GetValue() switch
            {
                null => null,
                Enum value => value.ToString(),
                IConvertible value => value.ToString(CultureInfo.InvariantCulture),
                var value => value.ToString(),
            };
        }
        else if (timestampToUse is not null)
            textToFilter ??= "0";
        // A changed value was filtered as it came.
        if (before == textToFilter)
            Filter();
    }

    protected override void OnDestroyed()
    {
        RefreshEvery(0);
        myFilter?.OnDestroy();
        base.OnDestroyed();
    }

    private void RefreshEvery(int frames)
    {
        if (interval == frames)
            return;
        interval = frames;
        LiveTexts.RefreshEvery(frames, Filter, Node);
    }

    private void Show(string text)
    {
        filteredValue = text;
        if (Node.Get<Label>() is not { } label)
            return;
        label.IsMarkup |= myFilterToUse?.MakesMarkup == true;
        label.Text = text;
    }

    // Before the start the values are still being put in.
    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (isInitialized)
            Filter();
    }
}
