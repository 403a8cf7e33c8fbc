using PluginFramework.Core.Code;

namespace PluginFramework.Modules.PushMessaging.Settings;

public sealed class PushMessagingModuleSettings : PluginFrameworkSettings
{
    /// <summary>Exactly "1" or "true" lets links open the app.</summary>
    public string? PnDeepLinkEnabled = "false";

    /// <summary>What such a link must contain.</summary>
    public string? PnDeepLink;
}
