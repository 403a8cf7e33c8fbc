namespace DODezade.Interfaces.Services;

/// <summary>How this build was made; the names are those of the settings file.</summary>
public readonly record struct BuildSettings(bool isDevelopBuild, string? buildVersion, bool deviceLogsDisabled, bool isUsabilityTestBuild);
