using System.Globalization;
using System.IO;
using Velmora.Framework;

namespace DODezade.Services;

/// <summary>
/// Chooses the language and reads its texts. What only this client says is there in English too, so that a language with gaps
/// still says something everywhere.
/// </summary>
public sealed class LanguageService : Component, ILanguageService
{
    private const string LanguageKey = "lang";
    private const string BuiltInLanguage = "en-US";

    /// <summary>For translators; it has no texts of its own for this client.</summary>
    private const string devLanguage = "com";

    private static readonly Dictionary<string, string> systemLanguages = new() { ["en"] = "en-US", ["de"] = "de-DE" };

    private static readonly CultureInfo deviceCulture = CultureInfo.CurrentCulture;

    private static LanguageService? instance;
    private static string currentlyUsedLanguage = BuiltInLanguage;

    static LanguageService() => ProcessState.OnReset(static () =>
    {
        Txt.Clear();
        (instance, currentlyUsedLanguage) = (null, BuiltInLanguage);
        CultureInfo.CurrentCulture = deviceCulture;
    });

    public event Action? RestartedAllTranslateComponents;

    /// <summary>The code of the language, for any thread.</summary>
    public static string Current => currentlyUsedLanguage;

    /// <summary>All texts by key; whoever holds it sees the new ones after a switch.</summary>
    public static Dictionary<string, string> Txt { get; } = [];

    /// <summary>Offered to the player.</summary>
    public List<string> supportedLanguages { get; set; } = [BuiltInLanguage, "de-DE"];

    public Dictionary<string, string> GetLanguageDictionary() => Txt;

    public IReadOnlyList<string> GetAvailableLanguages() => supportedLanguages;

    public string GetCurrentLanguage() => currentlyUsedLanguage;

    public void SetLanguage(string languageToUse) => SwitchLanguage(languageToUse);

    public string GetVelmoraAnswersUrl(string answerId)
    {
        ArgumentNullException.ThrowIfNull(answerId);
        return $"{WebPages.Answers}?aid={Uri.EscapeDataString(answerId)}#answer";
    }

    /// <summary>Without a language it is the stored one, or at the first start that of the device.</summary>
    public static void SwitchLanguage(string? languageToUse)
    {
        var code = Preferences.Plain.Has(LanguageKey)
            ? languageToUse ?? Preferences.Plain.GetText(LanguageKey)
            : systemLanguages.GetValueOrDefault(CultureInfo.CurrentUICulture.TwoLetterISOLanguageName, currentlyUsedLanguage);
        // What is asked for from now on is answered in it, though its texts are still on their way.
        currentlyUsedLanguage = Http.Language = code;
        Preferences.Plain.SetText(LanguageKey, code);
        TextAssets.Load($"language.{code}").Then(text => TakeGameTexts(code, text)).Done();
        Config.language = Config.fallbackLanguage = Txt;
    }

    /// <summary>A line that makes no sense is logged, and the others count.</summary>
    public static void AddTranslationFileToDictionary(string fileContent)
    {
        foreach (var line in fileContent.Split(["\r\n", "\r", "\n"], StringSplitOptions.RemoveEmptyEntries))
        {
            try
            {
                AddKeyValuePairToDictionary(line);
            }
            catch (InvalidOperationException exception)
            {
                LogsHelper.LogError(exception.Message, nameof(LanguageService));
            }
        }
    }

    public static void AddKeyValuePairToDictionary(string languageFileLine)
    {
        if (string.IsNullOrEmpty(languageFileLine))
            throw new ArgumentNullException(nameof(languageFileLine), "languageFileLine can't be null or empty.");
        var (key, text) = Read(languageFileLine);
        Txt[key] = text;
    }

    public static void AddMobileTranslationStrings()
    {
        foreach (var (key, text) in GetMobileTranslationValues())
            Txt[key] = text;
    }

    /// <summary>The English texts of this client.</summary>
    public static Dictionary<string, string> GetMobileTranslationValues()
    {
        var texts = new Dictionary<string, string>();
        if (Assets.Find($"texts/{MobileFile(BuiltInLanguage)}.txt") is not { } path)
            return texts;
        foreach (var line in File.ReadLines(path).Where(static line => line.Contains(';', StringComparison.Ordinal)))
        {
            var (key, text) = Read(line);
            texts[key] = text;
        }

        return texts;
    }

    /// <summary>Whatever shows a text looks it up again.</summary>
    public static void RestartAllTranslateComponents()
    {
        foreach (var root in Scenes.Loaded.Append(Scenes.Lasting).SelectMany(static scene => scene.Roots).ToArray())
            Databinding.ReInitializeAllUnder(root);
        if (instance?.RestartedAllTranslateComponents is { } listeners)
            Guard.Run(listeners);
    }

    protected override void OnCreated()
    {
        instance = this;
        SwitchLanguage(null);
    }

    private static void TakeGameTexts(string code, string? text)
    {
        if (text is null)
        {
            LogsHelper.LogError($"Browser translation not existing for {code}", "");
            // At the first start there is nothing yet that could stay.
            if (Txt.Count == 0 && code != BuiltInLanguage)
                SwitchLanguage(BuiltInLanguage);
            return;
        }

        Txt.Clear();
        AddTranslationFileToDictionary(text);
        AddMobileTranslationStrings();
        TakeHabits(code);
        if (code == devLanguage)
            RestartAllTranslateComponents();
        else
            TextAssets.Load(MobileFile(code)).Then(mobileText => TakeMobileTexts(code, mobileText)).Done();
    }

    private static void TakeMobileTexts(string code, string? text)
    {
        if (text is null)
            LogsHelper.LogError($"Mobile translation not existing for {code}", "");
        else
            AddTranslationFileToDictionary(text);
        RestartAllTranslateComponents();
    }

    private static void TakeHabits(string code)
    {
        CultureInfo.CurrentCulture = code == devLanguage ? deviceCulture : PlayerCulture.Of(code, deviceCulture);
        Screen.IsRightToLeft = CultureInfo.CurrentCulture.TextInfo.IsRightToLeft;
        Fonts.Language = code;
        Screen.Renew();
    }

    private static string MobileFile(string code) => $"language.mobile.{code.Replace('-', '_')}";

    private static (string Key, string Text) Read(string line)
    {
        var end = line.IndexOf(';', StringComparison.Ordinal);
        return end < 0
            ? throw new InvalidOperationException($"languageFileLine should contain only a key and value separated by ';'. Have: {line}")
            : (line[..end], line[(end + 1)..].Replace("\\n", "\n", StringComparison.Ordinal).ReplaceLineEndings());
    }
}
