using System.Text.Json;

namespace DODezade.Services;

/// <summary>Reads how this build was made from a text asset. It must stand before the registry on their node, whose start asks for it.</summary>
public sealed class BuildSettingsService : Component, IBuildSettingsService
{
    private static readonly JsonDocumentOptions Json = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    /// <summary>The text of the asset; without one the settings are those of a released build.</summary>
    public string? jsonSettingsFile { get; set; }

    public BuildSettings BuildSettings { get; private set; }

    public bool IsTestEnvironment { get; set; }

    public void ImportSettings(string configFileContent)
    {
        ArgumentNullException.ThrowIfNull(configFileContent);
        // Member by member: the first picture waits for this, and a general reader takes its time to get ready.
        using var json = JsonDocument.Parse(configFileContent, Json);
        BuildSettings = new(
            IsSet(json, nameof(BuildSettings.isDevelopBuild)),
            json.RootElement.TryGetProperty(nameof(BuildSettings.buildVersion), out var version) ? version.GetString() : null,
            IsSet(json, nameof(BuildSettings.deviceLogsDisabled)),
            IsSet(json, nameof(BuildSettings.isUsabilityTestBuild)));
    }

    protected override void OnCreated()
    {
        if (jsonSettingsFile is not null)
            ImportSettings(jsonSettingsFile);
    }

    private static bool IsSet(JsonDocument json, string name) => json.RootElement.TryGetProperty(name, out var value) && value.GetBoolean();
}
