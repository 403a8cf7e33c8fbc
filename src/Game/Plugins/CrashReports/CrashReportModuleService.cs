/*
 * Forwards messages, exceptions and user data to the crash reports. Init waits for the shared SDK
 * check, and Begin takes its answer. User data set earlier is kept and sent then, while earlier
 * messages and exceptions are dropped.
 */
using PluginFramework.Core.Code;
using PluginFramework.Modules.SdkCore.Code;
using Velmora.Game.Plugins;

namespace PluginFramework.Modules.CrashReports.Code;

/// <summary>Passes log lines and errors on to the crash reports once these can be used; what comes before is lost to them.</summary>
public sealed class CrashReportModuleService : Singleton<CrashReportModuleService>
{
    /// <summary>
    /// A key set twice while waiting is sent twice, in order, so the later value comes last.
    /// </summary>
    private readonly List<(string Key, string Value)> properties = [];
    private string? userId;

    public ModuleState State { get; private set; }

    public void Init()
    {
        // A failed start stays Failed, so Init cannot be repeated after it.
        if (State != ModuleState.None)
            return;
        State = ModuleState.Init;
        SdkCoreModuleService.Instance?.WhenChecked(Begin);
    }

    public void LogMessage(string message)
    {
        if (State == ModuleState.Ready)
            OutsideServices.CrashReports.Log(message);
    }

    public void LogException(Exception exception)
    {
        if (State == ModuleState.Ready)
            OutsideServices.CrashReports.RecordException(exception);
    }

    public void SetUserId(string newUserId)
    {
        // Kept in every state, since Begin sends it once the reports can be used.
        userId = newUserId;
        if (State == ModuleState.Ready)
            OutsideServices.CrashReports.SetUserId(newUserId);
    }

    public void SetUserProperty(string key, string value)
    {
        if (State == ModuleState.Ready)
            DoSetUserProperty(key, value);
        else
            properties.Add((key, value));
    }

    public void DoSetUserProperty(string key, string value) => OutsideServices.CrashReports.SetCustomKey(key, value);

    public void SetUserConsent(bool consentGiven) => OutsideServices.CrashReports.SetCollectionEnabled(consentGiven);

    private void Begin(bool available)
    {
        // The state has to change first, because SetUserId below passes the id on only when Ready.
        State = available ? ModuleState.Ready : ModuleState.Failed;
        if (!available)
            return;
        if (!string.IsNullOrEmpty(userId))
            SetUserId(userId);
        foreach (var (key, value) in properties)
            DoSetUserProperty(key, value);
        properties.Clear();
    }
}
