/*
 * Lets the player pick his languages from a text asset. Setup builds the entries and selects those
 * that match the given flags. Adding, removing and filtering each run UpdateLanguageLists, which
 * offers what isn't selected yet and fits the filter. Nothing is sent to the server here: Hide
 * hands the selected flags to the callback, in the order of selectedLanguages.
 */
using System.Text.Json;

namespace DODezade.UIComponents.Windows;

/// <summary>Which languages the player speaks; however the window is closed, its choice counts.</summary>
public sealed class PlayerEditLanguagesController : DetailWindowController
{
    private const string Asset = "ProfileLanguages";
    /// <summary>
    /// Holds only for AddLanguage; Setup takes over as many as it is given.
    /// </summary>
    private const int Most = 4;

    private Dictionary<string, ProfileLanguageStruct>? parsedLanguages;
    private Action<ObservableList<CountryFlagEnum>>? onCloseCallback;

    public List<PlayerLanguage> AllLanguages { get; private set; } = [];

    [ObservableValue] public ObservableList<PlayerLanguage> selectedLanguages { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public ObservableList<PlayerLanguage> availableLanguages { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public string languageFilter { get; set { if (Set(ref field, value)) UpdateLanguageLists(); } } = "";

    public void Setup(IEnumerable<CountryFlagEnum>? playerLanguages, Action<ObservableList<CountryFlagEnum>>? onCloseCallback)
    {
        // The asset is parsed once for this controller, while the entries made from it are new at
        // each Setup.
        parsedLanguages ??= JsonSerializer.Deserialize<Dictionary<string, ProfileLanguageStruct>>(
            TextAssets.Find(Asset) ?? throw new InvalidOperationException($"There is no text asset \"{Asset}\"."))!;
        this.onCloseCallback = onCloseCallback;
        AllLanguages = [.. parsedLanguages.Select(static entry => new PlayerLanguage
        {
            code = entry.Key,
            name = entry.Value.langNative,
            country = entry.Value.countryNative,
            inEnglish = $"{entry.Value.langEnglish} {entry.Value.countryEnglish}",
            flag = Enum.TryParse<CountryFlagEnum>(entry.Value.flag, ignoreCase: true, out var flag) ? flag : CountryFlagEnum.Unknown,
        })];
        // Find takes the first entry with a flag, so it stands for the others that share it. A
        // flag without an entry is dropped, and is then missing from what Hide hands back.
        selectedLanguages = [.. (playerLanguages ?? []).Select(flag => AllLanguages.Find(language => language.flag == flag)).OfType<PlayerLanguage>()];
        availableLanguages = [];
        languageFilter = "";
        // Needed although the filter's setter does the same: the setter does so only when the text
        // changes, and the filter may have been empty already.
        UpdateLanguageLists();
    }

    [UICallable]
    public void AddLanguage(PlayerLanguage lang)
    {
        if (selectedLanguages.Count >= Most)
            return;
        selectedLanguages.Add(lang);
        UpdateLanguageLists();
    }

    /// <summary>Everybody speaks something: the last one stays.</summary>
    [UICallable]
    public void RemoveLanguage(PlayerLanguage lang)
    {
        if (selectedLanguages.Count < 2)
            return;
        selectedLanguages.Remove(lang);
        UpdateLanguageLists();
    }

    public void UpdateLanguageLists() => availableLanguages.SyncWith(AllLanguages, language => !selectedLanguages.Contains(language) && Fits(language));

    public override void Hide()
    {
        // The callback gets a new list, so it can keep it without seeing later changes to
        // selectedLanguages.
        onCloseCallback?.Invoke([.. selectedLanguages.Select(static language => language.flag)]);
        base.Hide();
    }

    /// <summary>
    /// One match is enough, and upper or lower case doesn't matter: "germ" finds an entry with the
    /// native name "Deutsch" if its English name is "German". A native name or country that is
    /// missing just doesn't match.
    /// </summary>
    private bool Fits(PlayerLanguage language) => string.IsNullOrEmpty(languageFilter)
        || language.name?.Contains(languageFilter, StringComparison.InvariantCultureIgnoreCase) == true
        || language.country?.Contains(languageFilter, StringComparison.InvariantCultureIgnoreCase) == true
        || language.inEnglish.Contains(languageFilter, StringComparison.InvariantCultureIgnoreCase);

    [WindowSample(DetailWindows.PlayerEditLanguagesPopup)]
    private static void ShowSample() => Opener.ShowPopup<PlayerEditLanguagesController>(
        DetailWindows.PlayerEditLanguagesPopup, static popup => popup.Setup([CountryFlagEnum.UK, CountryFlagEnum.DE], null));
}
