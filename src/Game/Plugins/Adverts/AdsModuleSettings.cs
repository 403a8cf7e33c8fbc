using PluginFramework.Core.Code;

namespace PluginFramework.Modules.Module.Settings;

public sealed class AdsModuleSettings : PluginFrameworkSettings
{
    public string? ApplicationKeyIOS;

    /// <summary>The key that adverts are started with; without one there are none.</summary>
    public string? ApplicationKeyAndroid;

    public string? EnableUniversalSKANReporting = "True";
}
