namespace DODezade.UIComponents.Popups.DropdownList;

/// <summary>Something to choose, or a heading that opens and closes what belongs to it.</summary>
public class DropdownOption : ObservableModel
{
    public DropdownOption()
    {
    }

    /// <param name="icon">The name of a picture.</param>
    /// <param name="ignoreTranslate">The title is no key but the text itself.</param>
    public DropdownOption(
        int value, string titleTranslateKey, string? icon = null, bool ignoreTranslate = false, bool isCategoryTitle = false, string? rightSideIcon = null, string? rightSideText = null)
        : this(value, titleTranslateKey, ignoreTranslate, isCategoryTitle, rightSideText) =>
        (this.icon, this.rightSideIcon) = (icon, rightSideIcon);

    /// <param name="iconIndex">The number of an icon in a table of the popup.</param>
    public DropdownOption(
        int value, string titleTranslateKey, int iconIndex, bool ignoreTranslate = false, bool isCategoryTitle = false, int rightSideIconIndex = 0, string? rightSideText = null)
        : this(value, titleTranslateKey, ignoreTranslate, isCategoryTitle, rightSideText) =>
        (this.iconIndex, this.rightSideIconIndex) = (iconIndex, rightSideIconIndex);

    private DropdownOption(int value, string titleTranslateKey, bool ignoreTranslate, bool isCategoryTitle, string? rightSideText)
    {
        if (string.IsNullOrEmpty(titleTranslateKey))
            throw new ArgumentNullException(nameof(titleTranslateKey));
        (this.value, this.titleTranslateKey, this.ignoreTranslate, this.isCategoryTitle, this.rightSideText) =
            (value, titleTranslateKey, ignoreTranslate, isCategoryTitle, rightSideText);
    }

    [ObservableValue] public string? icon { get; set => Set(ref field, value); }

    [ObservableValue] public int iconIndex { get; set => Set(ref field, value); }

    [ObservableValue] public int value { get; set => Set(ref field, value); }

    [ObservableValue] public string titleTranslateKey { get; set => Set(ref field, value); } = "";

    /// <summary>None for a plain entry.</summary>
    [ObservableValue] public ObservableList<DropdownOption>? subOptions { get; set => Set(ref field, value); }

    /// <summary>What belongs to it is shown; in lists of several choices: it is chosen.</summary>
    [ObservableValue] public bool expanded { get; set => Set(ref field, value); }

    /// <summary>Always open.</summary>
    [ObservableValue] public bool expandedNotToggleable { get; set => Set(ref field, value); }

    [ObservableValue] public bool ignoreTranslate { get; set => Set(ref field, value); }

    [ObservableValue] public bool isCategoryTitle { get; set => Set(ref field, value); }

    [ObservableValue] public string? rightSideIcon { get; set => Set(ref field, value); }

    [ObservableValue] public int rightSideIconIndex { get; set => Set(ref field, value); }

    [ObservableValue] public string? rightSideText { get; set => Set(ref field, value); }

    /// <summary>What the player reads.</summary>
    [ObservableValue] public string title => ignoreTranslate ? titleTranslateKey : Translate.DoTranslate(titleTranslateKey);

    public DropdownOption AddSubOption(DropdownOption option)
    {
        (subOptions ??= []).Add(option);
        return option;
    }
}

public class InjectableDropdownOption : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public DropdownOption? dropdownOption { get; set => SetObject(ref field, value); }
}
