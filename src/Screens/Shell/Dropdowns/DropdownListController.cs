namespace DODezade.UIComponents.Popups.DropdownList;

/// <summary>A field that lets the player choose in a popup. The kit's dropdown does for up to six entries.</summary>
public class DropdownListController : InjectableViewModel
{
    private DropdownPopupController? targetPopup;
    private Action<DropdownOption?>? callback;

    /// <summary>The popup also has a part with what was chosen lately.</summary>
    [Stored] public bool includingRecentSelections { get; set; }

    [ObservableValue] public ObservableList<DropdownOption> options { get; set => Set(ref field, value); } = [];

    [ObservableValue] public ObservableList<DropdownOption>? recentOptions { get; set => Set(ref field, value); }

    /// <summary>Set before the list opens, it is marked there; only a choice of the player closes the list and is told.</summary>
    [ObservableValue] public DropdownOption? selectedOption { get; set => Set(ref field, value); }

    [ObservableValue, InjectableValue(acceptsConstant = true, hasToBeSet = false)]
    public string popupTitle
    {
        get;
        set
        {
            if (Set(ref field, value))
                OnInjectedValueChanged();
        }
    } = "";

    public void SetOptions(ObservableList<DropdownOption> dropdownOptions, ObservableList<DropdownOption>? recent = null) =>
        (options, recentOptions) = (dropdownOptions, recent);

    [UICallable]
    public void OpenDropdown()
    {
        var id = includingRecentSelections ? DetailWindows.DropdownWithRecentPopup : DetailWindows.DropdownPopup;
        targetPopup = StageServiceProvider.Get<IWindowsService>().ShowWindow(id, deactivateLastWindow: false) as DropdownPopupController;
        targetPopup?.Setup(this);
    }

    /// <param name="whenClosed">Gets the choice each time the popup closes.</param>
    public void OpenDropdown(Action<DropdownOption?> whenClosed)
    {
        OpenDropdown();
        callback = whenClosed;
    }

    /// <summary>Opens with other options than last time.</summary>
    /// <param name="title">The key of a text.</param>
    /// <param name="chosen">The value of the one that is marked.</param>
    /// <param name="whenChosen">Hears nothing when the player closes the list without a choice.</param>
    public void OpenDropdown(string title, IEnumerable<DropdownOption> among, int? chosen, Action<DropdownOption> whenChosen)
    {
        popupTitle = Translate.DoTranslate(title);
        SetOptions([.. among]);
        selectedOption = options.Find(option => option.value == chosen);
        OpenDropdown(option =>
        {
            if (option is not null)
                whenChosen(option);
        });
    }

    public virtual void CloseDropdown()
    {
        // All fields share one popup.
        if (targetPopup is { Node.Active: true } popup && popup.list == this)
            popup.Hide();
        callback?.Invoke(selectedOption);
    }

    /// <summary>A heading opens or closes; anything else is the choice. Without an option there is none any more.</summary>
    [UICallable]
    public void SelectOption(DropdownOption? option)
    {
        if (option?.subOptions is { Count: > 0 })
        {
            option.expanded = option.expandedNotToggleable || !option.expanded;
            return;
        }

        selectedOption = option;
        if (option is not null)
            CloseDropdown();
    }

    public void SelectOptionWithValue(int value) => Select(value, options);

    private void Select(int value, IEnumerable<DropdownOption> among)
    {
        foreach (var option in among.ToArray())
        {
            if (option.value == value)
            {
                SelectOption(option);
                return;
            }

            Select(value, option.subOptions ?? []);
        }
    }
}
