namespace UUIDLibrary;

/// <summary>What the identifier of a world, player, village, troop or event tells.</summary>
public readonly record struct ParsedUuid(
    string? Domain,
    string? Region,
    string Shortcut,
    long Start,
    int WorldId,
    string WorldType,
    int Type,
    string? Typ,
    long Id,
    string? LangIso,
    bool Valid);
