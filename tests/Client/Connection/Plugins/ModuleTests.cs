/*
 * Checks what the plug-in modules pass on to crash reports and analytics, when they do so, and how
 * settings are merged. One Recorder takes the place of all three outside services and writes each
 * call as a line into Told, while the device list collects what the log writes. The promise Check
 * is settled by the test and so decides when, or whether, the services can be used.
 */
using DODezade.Utilities;
using PluginFramework.Core.Code;
using PluginFramework.Modules.Analytics.Code;
using PluginFramework.Modules.CrashReports.Code;
using Velmora.Game.Plugins;

namespace Velmora.Tests.Client.Plugins;

public sealed class ModuleTests : IDisposable
{
    private readonly Recorder outside = new();
    private readonly List<string> device = [];

    public ModuleTests()
    {
        OutsideServices.Core = outside;
        OutsideServices.CrashReports = outside;
        OutsideServices.Analytics = outside;
        Log.Written += Listen;
    }

    public void Dispose()
    {
        // The event is static, so without this the listener would go on collecting the entries of
        // later tests.
        Log.Written -= Listen;
        Stage.Clear();
    }

    [Fact]
    public void Each_level_of_the_log_reaches_its_places()
    {
        LogsHelper.Log("too early for the reports", "Test");
        CrashReportModuleService.Instance!.Init();
        outside.Check.Resolve(LocalSdkCore.Available);
        // Removes the early line and whatever the start itself logged. The early line must not
        // show up in Told either, as it came before Init.
        device.Clear();

        LogsHelper.DebugLog("a", "Test");
        LogsHelper.Log("b", "Test");
        LogsHelper.LogWarning("c", "Test");
        LogsHelper.LogError("d", "Test");
        LogsHelper.LogUncaughtDebugError("e", "UncaughtError");

        // The levels go separate ways: a debug line reaches only the device, an uncaught error
        // only the reports, and the others both. An exclamation mark in Told marks what was
        // recorded as an exception.
        Assert.Equal(["Info Test: a", "Info Test: b", "Warning Test: c", "Error Test: d"], device);
        Assert.Equal(["Log(Test): b", "Warning(Test): c", "! Error(Test): d", "! Error(UncaughtError): e"], outside.Told);
    }

    [Fact]
    public void What_was_told_before_the_services_can_be_used_follows_in_order()
    {
        var tracking = TrackingService.Instance!;
        var analytics = AnalyticsModuleService.Instance!;
        tracking.PlayerLevelUp(2);
        analytics.SetUserId("me");
        analytics.Init(sandbox: false);
        outside.Check.Resolve(LocalSdkCore.Available);
        tracking.PurchaseProduct("gold", 9.99m, "EUR", "1");
        // The services have agreed, but what was told so far is held back until the next update of
        // the stage.
        Assert.Empty(outside.Told);

        Stage.Update();
        // The user and the properties go ahead of the events, which keep their order. One level-up
        // becomes two events, and the missing character is sent as an empty value.
        Assert.Equal(
            ["user me", "player_level=2", "player_level_up level=2", "level_up character= level=2", "purchase_product id=gold currency=EUR amount=9.99"],
            outside.Told);

        // Whoever agrees only now was a stranger until then.
        outside.Told.Clear();
        // Consent sends the user and the properties again, but not the events from before it.
        analytics.SetUserConsent(true);
        Assert.Equal(["consent True", "user me", "player_level=2"], outside.Told);
    }

    [Fact]
    public void Services_that_cannot_be_used_stop_nothing_and_may_be_tried_again()
    {
        CrashReportModuleService.Instance!.Init();
        AnalyticsModuleService.Instance!.Init(sandbox: false);
        // Both modules wait for the same check, so one rejection reaches both. Crash reports end
        // as Failed, while analytics are back at None after the update and can be started again.
        outside.Check.Reject(new InvalidOperationException("no such service"));
        Assert.Equal(ModuleState.Failed, CrashReportModuleService.Instance!.State);

        LogsHelper.LogError("still in the device log", "Test");
        Stage.Update();

        Assert.Contains("Error Test: still in the device log", device);
        Assert.Empty(outside.Told);
        Assert.Equal(ModuleState.None, AnalyticsModuleService.Instance!.State);
    }

    [Fact]
    public void Local_settings_win_and_nothing_in_them_stops_the_program()
    {
        TextAssets.Add("PlaceSettings_global", """{"Address":"global","Name":"global","Other":1}""");
        // Of two equal keys the last wins, an empty text doesn't replace the global one, and a key
        // without a field is ignored. Kind is in neither asset and keeps its default.
        TextAssets.Add("PlaceSettings_local", """{"Address":"first","Address":"last","Name":""}""");
        var settings = new PlaceSettings();
        settings.LoadGlobalAndLocal();
        Assert.Equal(("last", "global", "default"), (settings.Address, settings.Name, settings.Kind));

        foreach (var broken in new[] { "", "[]", "{", "null" })
        {
            TextAssets.Add("PlaceSettings_local", broken);
            // The same object is loaded again, so Address must go back from "last" to "global":
            // the global values are applied even if the local text is empty, cut off or no object.
            settings.LoadGlobalAndLocal();
            Assert.Equal("global", settings.Address);
        }
    }

    private void Listen(LogEntry entry) => device.Add($"{entry.Level} {entry.Text}");

    private sealed class PlaceSettings : PluginFrameworkSettings
    {
        public string? Address = "default";
        public string? Name = "default";
        public string? Kind = "default";
    }

    private sealed class Recorder : ISdkCore, ICrashReports, IAnalytics
    {
        public Promise<string> Check { get; } = new();

        public List<string> Told { get; } = [];

        public bool IsCollectionEnabled => true;

        public Promise<string> CheckAndFixDependencies() => Check;

        public void Log(string breadcrumb) => Told.Add(breadcrumb);

        public void RecordException(Exception exception) => Told.Add($"! {exception.Message}");

        public void SetUserId(string userId) => Told.Add($"user {userId}");

        /// <summary>
        /// Written in the same form as a user property, so Told doesn't show which of the two was
        /// called.
        /// </summary>
        public void SetCustomKey(string key, string value) => Told.Add($"{key}={value}");

        public void SetUserProperty(string key, string value) => Told.Add($"{key}={value}");

        public void SetCollectionEnabled(bool enabled) => Told.Add($"consent {enabled}");

        public void LogEvent(string name, IReadOnlyList<KeyValuePair<string, string>> parameters) =>
            Told.Add(string.Join(' ', parameters.Select(parameter => $"{parameter.Key}={parameter.Value}").Prepend(name)));
    }
}
