namespace Velmora.Game.Plugins;

/// <summary>The common ground of crash reports, analytics and push messages.</summary>
public interface ISdkCore
{
    /// <summary>Looks whether all that the services need is there, and repairs what it can. The promise is "Available", or why not.</summary>
    Promise<string> CheckAndFixDependencies();
}

public sealed class LocalSdkCore : ISdkCore
{
    public const string Available = "Available";

    public Promise<string> CheckAndFixDependencies() => Promise<string>.Resolved(Available);
}
