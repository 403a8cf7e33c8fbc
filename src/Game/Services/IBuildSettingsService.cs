namespace DODezade.Interfaces.Services;

public interface IBuildSettingsService : IService
{
    BuildSettings BuildSettings { get; }

    void ImportSettings(string configFileContent);

    /// <summary>The chosen world is one for testing.</summary>
    bool IsTestEnvironment { get; set; }
}
