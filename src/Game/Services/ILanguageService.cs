namespace DODezade.Interfaces.Services;

/// <summary>The texts of the game in the player's language.</summary>
public interface ILanguageService : IService
{
    Dictionary<string, string> GetLanguageDictionary();

    string GetVelmoraAnswersUrl(string answerId);

    IReadOnlyList<string> GetAvailableLanguages();

    string GetCurrentLanguage();

    void SetLanguage(string languageToUse);

    event Action RestartedAllTranslateComponents;
}
