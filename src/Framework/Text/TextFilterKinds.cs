using RADadedudev;

namespace Velmora.Framework;

/// <summary>All kinds of text filters, one instance of each. The game adds its own at its start.</summary>
public static class TextFilterKinds
{
    private static readonly List<BaseTextFilter> Known =
    [
        new TextFilterRound(), new TextFilterFloor(), new TextFilterCeil(), new TextFilterDate(), new TextFilterTime(), new TextFilterDateTime(),
        new TextFilterCountdown(), new TextFilterSmartRound(), new TextFilterAdd(), new TextFilterMult(), new TextFilterDiv(), new TextFilterSign(),
        new TextFilterDuration(), new TextFilterToUpperCase(), new TextFilterShortCountdown(), new TextFilterShortenNumber(), new TextFilterAbs(),
        new TextFilterMin(), new TextFilterRelativeTime(), new TextFilterMax(), new TextFilterLongNumber(), new TextFilterSecondsLeft(),
        new TextFilterTranslateSuffixFor(), new TextFilterMinimalRounded(), new TextFilterPercent(), new TextFilterSmartTime(), new TextFilterSmartPercent(),
    ];

    private static readonly Dictionary<string, BaseTextFilter> Names = Known.ToDictionary(static filter => filter.ShortName);

    public static IReadOnlyList<BaseTextFilter> All => Known;

    public static IReadOnlyDictionary<string, BaseTextFilter> ByShortName => Names;

    /// <summary>Kinds that are known already stay as they are.</summary>
    public static void Add(params ReadOnlySpan<BaseTextFilter> filters)
    {
        foreach (var filter in filters)
        {
            if (Names.TryAdd(filter.ShortName, filter))
                Known.Add(filter);
        }
    }

    /// <summary>Another instance of the same kind, for whoever keeps something in it.</summary>
    public static BaseTextFilter New(BaseTextFilter kind) => (BaseTextFilter)Activator.CreateInstance(kind.GetType())!;
}
