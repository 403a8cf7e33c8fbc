/*
 * Starts the SDK core by hand and shows its state: Init hands ShowStart to the service, which
 * reports the result in the log.
 */
using PluginFramework.Core.Code;

namespace PluginFramework.Modules.SdkCore.Code;

public sealed class SdkCoreModuleTestController : PluginTestController
{
    public SdkCoreModuleTestController() => buttons =
    [
        new("Init", static () => SdkCoreModuleService.Instance?.WhenChecked(ShowStart)),
        new("State", static () => WriteState(SdkCoreModuleService.Instance?.State)),
    ];

    protected override void AddEventListeners() => Write("Crash reports, analytics and push messages all need the SDK core.");

    /// <summary>
    /// The method group is the same static method each time, so the removal matches it; if it isn't
    /// attached, nothing happens.
    /// </summary>
    protected override void RemoveEventListeners()
    {
        if (SdkCoreModuleService.Current is { } service)
            service.InitCallback -= ShowStart;
    }

    private static void ShowStart(bool hasStarted) => WriteStart("The SDK core", hasStarted);
}
