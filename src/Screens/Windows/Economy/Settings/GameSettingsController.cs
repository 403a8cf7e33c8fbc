/*
 * Lets the player choose the language and reopen the data consent popup. OnEnabled fills the
 * options and selects the current language; a changed choice runs SwitchLanguage, which hands the
 * code to the language service. Once the service reports that the translated components have
 * restarted, TellNewLanguage shows a toast in the new language.
 */
using DODezade.Interfaces;
using DODezade.Utilities;
using Velmora.Game.Session;

namespace DODezade.Scripts.UIComponents.Windows.Settings;

/// <summary>The language of the game, and what may be done with the player's data.</summary>
public class GameSettingsController : VDMViewModel
{
    /// <summary>
    /// Real options are numbered by their index in the service's list, so this number has to stay
    /// above those indexes.
    /// </summary>
    private const int DevelopmentLanguage = 99;
    private const string ForTranslators = "com";

    private string chosenLanguage = "";

    [ObservableValue] public ObservableList<LanguageOption> languages { get; } = [];

    /// <summary>The number of the chosen option.</summary>
    [ObservableValue]
    public int language
    {
        get;
        set
        {
            if (Set(ref field, value))
                SwitchLanguage();
        }
    }

    [UICallable]
    public void ShowConsentDialog() =>
        Opener.ShowPopup<DataConsentPopup>(DetailWindows.DataConsentPopup, static popup => popup.onClose = null);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (StageServiceProvider.Instance?.GetService<ILanguageService>() is not { } service)
            return;
        var known = service.GetAvailableLanguages();
        List<LanguageOption> options = [.. known.Select(static (code, i) => new LanguageOption { value = i, titleTranslateKey = $"language_{code}" })];
        if (StageServiceProvider.Instance.GetService<IBuildSettingsService>()?.BuildSettings.isDevelopBuild == true)
            options.Insert(0, new() { value = DevelopmentLanguage, titleTranslateKey = $"language_{ForTranslators}" });
        // Options count as the same when number and key both match.
        languages.SyncWith(options, static (shown, option) => shown.value == option.value && shown.titleTranslateKey == option.titleTranslateKey, static option => option);
        // Must come before language is set, because that setter calls SwitchLanguage. If "de" is
        // current at index 2, the setter looks up known[2], finds it equal to chosenLanguage and
        // returns without a restart or toast.
        chosenLanguage = service.GetCurrentLanguage();
        language = options.Find(option => option.titleTranslateKey.Contains(chosenLanguage, StringComparison.Ordinal))?.value ?? 0;
    }

    private void SwitchLanguage()
    {
        var service = StageServiceProvider.Get<ILanguageService>();
        var known = service.GetAvailableLanguages();
        // An index below the count picks that code; 99 with 25 known languages falls through to
        // "com".
        var next = language < known.Count ? known[language] : ForTranslators;
        if (next == chosenLanguage)
            return;
        // Stored before the switch, since TellNewLanguage names the language from this field.
        chosenLanguage = next;
        // Removing first leaves one subscription when a second choice comes before the restart is
        // reported; otherwise the toast would appear twice.
        service.RestartedAllTranslateComponents -= TellNewLanguage;
        service.RestartedAllTranslateComponents += TellNewLanguage;
        service.SetLanguage(next);
    }

    private void TellNewLanguage()
    {
        StageServiceProvider.Get<ILanguageService>().RestartedAllTranslateComponents -= TellNewLanguage;
        // What a world elsewhere writes, such as the names of tasks, stays in the language of the login.
        Toasts.Show(
            Translate.DoTranslate(OwnWorlds.IsPlayed ? "settings_game_newLanguage" : "settings_game_newLanguage_elsewhere", new Dictionary<string, string?> { ["language"] = Translate.DoTranslate($"language_{chosenLanguage}") }),
            ToastMessageType.Success);
    }
}

public class LanguageOption : ObservableModel
{
    [ObservableValue] public int value { get; set => Set(ref field, value); }

    [ObservableValue] public string titleTranslateKey { get; set => Set(ref field, value); } = "";
}
