using PluginFramework.Core.Code;

namespace PluginFramework.Modules.Module.Settings;

public sealed class AdsModuleSettings : PluginFrameworkSettings
{
    [Secret] public string? ApplicationKeyIOS;

    /// <summary>The key that adverts are started with; without one there are none.</summary>
    [Secret] public string? ApplicationKeyAndroid;

    /// <summary>
    /// What the game server shares with this client to prove that a video was watched. It comes with the settings of a build and is
    /// never logged; without it no work can be shortened by a video.
    /// </summary>
    [Secret] public string? ProofSalt;

    public string? EnableUniversalSKANReporting = "True";
}
