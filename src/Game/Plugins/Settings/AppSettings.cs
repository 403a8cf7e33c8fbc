/*
 * Holds the app's name, company, main scene and store entries as texts, which AppSettings_global
 * and then AppSettings_local can replace.
 */
using PluginFramework.Core.Code;

namespace PluginFramework.Core.Settings;

/// <summary>What the app is called in the stores.</summary>
public sealed class AppSettings : PluginFrameworkSettings
{
    public string? Name;
    public string? Company = "Velmora";
    public string? MainScene;
    public string? AndroidId;
    public string? AndroidAppStoreUrl;
    public string? IosId;
    public string? AppleId;
    public string? IosAppStoreUrl;
    public string? IosTestflightUrl;
}
