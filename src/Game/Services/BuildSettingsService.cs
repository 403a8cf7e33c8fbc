using System.Text.Json;
using DODezade.Interfaces.Services;
using Velmora.Engine;

namespace DODezade.Services;

/// <summary>Reads how this build was made from a text asset. It must stand before the registry on their node, whose start asks for it.</summary>
public sealed class BuildSettingsService : Component, IBuildSettingsService
{
    private static readonly JsonSerializerOptions Json = new() { AllowTrailingCommas = true, ReadCommentHandling = JsonCommentHandling.Skip };

    /// <summary>The text of the asset; without one the settings are those of a released build.</summary>
    public string? jsonSettingsFile { get; set; }

    public BuildSettings BuildSettings { get; private set; }

    public bool IsTestEnvironment { get; set; }

    public void ImportSettings(string configFileContent)
    {
        ArgumentNullException.ThrowIfNull(configFileContent);
        BuildSettings = JsonSerializer.Deserialize<BuildSettings>(configFileContent, Json);
    }

    protected override void OnCreated()
    {
        if (jsonSettingsFile is not null)
            ImportSettings(jsonSettingsFile);
    }
}
