/*
 * Keeps the choice as bits of one number. OnCreated loads it, ToggleFilter changes and stores it
 * at once, and Hide hands it to the callback from Setup, through which
 * RaidListDetailViewController takes it over.
 */
namespace DODezade.UIComponents.Windows.RallyPoint.RaidListWindow;

/// <summary>What the lines of a raid list tell of each target. The choice is remembered on the device.</summary>
public class RaidsFiltersController : DetailWindowController
{
    public const string PrefStoreFilterKey = "filtersOptionKey";

    private Action<FilterOption>? filtersUpdatedCallback;

    /// <summary>
    /// Each option is a bit of its own, and All is their sum: 1 + 2 + 4 + 8 + 16 = 31. The numbers
    /// are stored, so changing them would alter the meaning of saved choices.
    /// </summary>
    [Flags]
    public enum FilterOption
    {
        None = 0,
        Troops = 1,
        Population = 2,
        Distance = 4,
        LastRaid = 8,
        BountyAndResources = 16,
        All = 31,
    }

    [ObservableValue] public FilterOption filtersFlags { get; private set => Set(ref field, value); }

    public static FilterOption GetCurrentlySavedFilters() => (FilterOption)Preferences.Plain.GetInt(PrefStoreFilterKey, (int)FilterOption.All);

    /// <param name="whenClosed">Gets the choice.</param>
    public virtual void Setup(Action<FilterOption>? whenClosed) => filtersUpdatedCallback = whenClosed;

    [UICallable]
    public void ToggleFilter(FilterOption filterOption)
    {
        // From 31, toggling Population (2) gives 29; toggling it again gives 31.
        filtersFlags = (filtersFlags & filterOption) != 0 ? filtersFlags & ~filterOption : filtersFlags | filterOption;
        SetFiltersFlags();
    }

    public void SetFiltersFlags() => Preferences.Plain.SetInt(PrefStoreFilterKey, (int)filtersFlags);

    [UICallable]
    public override void Hide()
    {
        filtersUpdatedCallback?.Invoke(filtersFlags);
        base.Hide();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        filtersFlags = GetCurrentlySavedFilters();
    }

    [WindowSample(DetailWindows.RaidsFiltersPopup)]
    private static void ShowSample() =>
        Opener.ShowPopup<RaidsFiltersController>(DetailWindows.RaidsFiltersPopup, static popup => popup.Setup(whenClosed: null));
}
