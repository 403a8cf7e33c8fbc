namespace PluginFramework.Core.Code;

/// <summary>A service that knows whether its settings are complete.</summary>
public interface ISettingsAvailable
{
    /// <param name="justNecessary">Ask only for those without which the service cannot work.</param>
    bool AllSettingsAvailable(bool justNecessary);
}
