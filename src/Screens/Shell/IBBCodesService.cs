namespace DODezade.Interfaces.Services;

/// <summary>The names that players may write for each tag in their texts.</summary>
public interface IBBCodesService : IService
{
    IReadOnlyList<string>? GetAllCodesForKey(string tagId);

    /// <summary>The tag name that the game itself writes, in the player's language.</summary>
    string GetTranslationForTag(string tagId);
}
