using PluginFramework.Core.Code;

namespace PluginFramework.Config.Settings;

public sealed class StageIAPSettings : PluginFrameworkSettings
{
    /// <summary>What the store is asked for when it is tried by hand, with commas between.</summary>
    public string? ProductIds;
}
