using Velmora.Framework;

namespace Velmora.Game.Plugins;

/// <summary>
/// The services outside of the game that the plug-in modules speak to. Here they are stand-ins that keep
/// everything on the device; whoever has a real one puts it here before the start.
/// </summary>
public static class OutsideServices
{
    static OutsideServices()
    {
        Reset();
        ProcessState.OnReset(Reset);
    }

    /// <summary>Where the stand-ins write; nowhere when null.</summary>
    public static string? Folder { get; set; }

    public static ISdkCore Core { get; set; } = null!;

    public static ICrashReports CrashReports { get; set; } = null!;

    public static IAnalytics Analytics { get; set; } = null!;

    public static IAdverts Adverts { get; set; } = null!;

    public static IStore Store { get; set; } = null!;

    public static IPushMessages PushMessages { get; set; } = null!;

    public static IRemoteConfiguration RemoteConfiguration { get; set; } = null!;

    private static void Reset()
    {
        (CrashReports as IDisposable)?.Dispose();
        (Analytics as IDisposable)?.Dispose();
        Folder = null;
        Core = new LocalSdkCore();
        CrashReports = new LocalCrashReports();
        Analytics = new LocalAnalytics();
        Adverts = new NoAdverts();
        Store = new TestStore();
        PushMessages = new NoPushMessages();
        RemoteConfiguration = new NoRemoteConfiguration();
    }
}
