using PluginFramework.Core.Code;

namespace PluginFramework.Core.Settings;

public sealed class FrameworkSettings : PluginFrameworkSettings
{
    public string? Path = "Assets/Plugins/MobilePlugins/";

    /// <summary>Where diagnostic records are sent; nowhere when empty.</summary>
    public string? TestingEndPoint;
}
