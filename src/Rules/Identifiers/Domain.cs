namespace UUIDLibrary;

/// <summary>A country or region site that runs game worlds. Without a row in the table all texts are absent.</summary>
public readonly record struct Domain(
    int Id, string? DomainAbbreviation, string? Shortcut, string? LangIso, string? Region, string? Name);
