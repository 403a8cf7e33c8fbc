/*
 * Holds the names of the game's own events and of their parameters, and hands events to
 * AnalyticsModuleService, which keeps them until its service is ready. An exception on the way is
 * caught and logged here, so callers need no guard of their own.
 */
using PluginFramework.Modules.Analytics.Code;

namespace DODezade.Utilities;

/// <summary>The game's own events. A failing service is logged and never felt by whoever reports something.</summary>
public static class AnalyticsHelper
{
    public const string DetailWindowOpen = "DetailWindowOpen";
    public const string DetailWindowTabOpen = "DetailWindowTabOpen";
    public const string DetailWindowClose = "DetailWindowClose";
    public const string SidePanelChanged = "SidePanelChanged";
    /// <summary>
    /// The value is what gets sent, not the member's name; here the two differ, as they do for
    /// LoggedToGameWorld.
    /// </summary>
    public const string MainUIViewChanged = "MainUIViewChange";
    public const string LoggedToGameWorld = "LoggedIn";
    public const string ChangedVillage = "ChangedVillage";
    public const string SendTroopsStateChanged = "SendTroopsStateChanged";
    public const string TargetSelectionMapClick = "TargetSelectionMapClick";

    public const string WindowId = "WindowId";
    public const string TabIndex = "TabIndex";
    public const string SidePanel = "SidePanel";
    public const string ActiveUIView = "ActiveUIView";
    public const string PreviousUIView = "PreviousUIView";
    public const string SendTroopsState = "SendTroopsState";

    public static void Log(string eventName, IReadOnlyDictionary<string, object?>? parameters = null)
    {
        try
        {
            // While there is no instance, the event is dropped and not kept for later.
            AnalyticsModuleService.Instance?.LogCustomEvent(eventName, parameters);
        }
        catch (Exception exception)
        {
            LogsHelper.LogError(exception.ToString(), nameof(AnalyticsHelper));
        }
    }
}
