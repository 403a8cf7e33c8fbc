namespace RADadedudev;

/// <summary>The texts of the game by their keys.</summary>
public static class Translate
{
    /// <summary>In the player's language, else in the fallback language; a key that neither has is shown between exclamation marks.</summary>
    public static string DoTranslate(string key) =>
        Config.language.TryGetValue(key, out var text) || Config.fallbackLanguage.TryGetValue(key, out text) ? text : $"!!{key}!!";
}
