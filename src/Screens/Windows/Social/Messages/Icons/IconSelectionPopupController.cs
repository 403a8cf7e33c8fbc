/*
 * Lets the player pick several icons and returns them as one string of bracketed tags. OnCreated
 * builds the categories once; OnEnabled clears the selection and sorts them each time the popup is
 * enabled. ToggleIcon changes the flag on the icon itself, and both the count and the result are
 * read from those flags.
 */
namespace DODezade.UIComponents.Windows.Messages;

/// <summary>Any number of pictures for a text.</summary>
public sealed class IconSelectionPopupController : DetailWindowController
{
    private static readonly (IconTypeSpriteCfg Type, string Key)[] All =
    [
        (IconTypeSpriteCfg.ResourceAndHero, "messages_icons_common"),
        (IconTypeSpriteCfg.Teuton, "allgemein.v2"),
        (IconTypeSpriteCfg.Roman, "allgemein.v1"),
        (IconTypeSpriteCfg.Gauls, "allgemein.v3"),
        (IconTypeSpriteCfg.Egyptians, "allgemein.v6"),
        (IconTypeSpriteCfg.Huns, "allgemein.v7"),
        (IconTypeSpriteCfg.Spartans, "allgemein.v8"),
        (IconTypeSpriteCfg.Nature, "allgemein.v4"),
    ];

    private Action<string>? callback;

    [ObservableValue] public ObservableList<IconSelectionCategory> iconCfgCategories { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public int selectedCount { get; private set => Set(ref field, value); }

    private IEnumerable<IconSelectionDataObject> Icons => iconCfgCategories.SelectMany(static category => category.iconObjects);

    public void Setup(Action<string>? whenChosen) => callback = whenChosen;

    [UICallable]
    public void ToggleIcon(IconSelectionDataObject icon)
    {
        icon.selected = !icon.selected;
        UpdateSelectedCount();
    }

    /// <summary>
    /// Counts afresh from the flags, so it stays right however they were changed.
    /// </summary>
    public void UpdateSelectedCount() => selectedCount = Icons.Count(static icon => icon.selected);

    [UICallable]
    public void SelectIcon()
    {
        // The tags follow the displayed order, not the order of tapping: icons a and b give
        // "[a][b]" even if b was tapped first. With nothing selected the callback still runs, with
        // an empty string.
        callback?.Invoke(string.Concat(Icons.Where(static icon => icon.selected).Select(static icon => $"[{icon.iconID}]")));
        Hide();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // The tribes of this world only.
        var tribes = BootstrapData.Get().tribes?.Select(static tribe => tribe.id).ToHashSet() ?? [];
        foreach (var (type, key) in All)
        {
            // The common icons and Nature are kept whatever the world's tribes are; if the tribe
            // list is null, only these two remain.
            if (type is not (IconTypeSpriteCfg.ResourceAndHero or IconTypeSpriteCfg.Nature) && !tribes.Contains(type.GetPlayerTribeType()))
                continue;
            var category = new IconSelectionCategory { spriteCfgType = type, translationKey = key };
            category.CreateIcons();
            iconCfgCategories.Add(category);
        }
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // The icon objects outlive a closing of the popup, so their old flags must be cleared
        // here.
        foreach (var icon in Icons)
            icon.selected = false;
        // Sorted again at each enabling, since CompareTo depends on the current village, which may
        // have changed.
        iconCfgCategories = [.. iconCfgCategories.Order()];
        selectedCount = 0;
    }
}
