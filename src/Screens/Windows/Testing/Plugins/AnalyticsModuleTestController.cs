/*
 * A test page that starts the analytics module, reports whether it has started and writes its
 * state on request.
 */
using PluginFramework.Core.Code;

namespace PluginFramework.Modules.Analytics.Code;

public sealed class AnalyticsModuleTestController : PluginTestController
{
    public AnalyticsModuleTestController() => buttons =
    [
        new("Init", Init),
        new("State", static () => WriteState(AnalyticsModuleService.Instance?.State)),
    ];

    protected override void RemoveEventListeners()
    {
        if (AnalyticsModuleService.Current is { } service)
            service.Available -= ShowStart;
    }

    private static void ShowStart(bool hasStarted) => WriteStart("The analytics module", hasStarted);

    private void Init()
    {
        if (AnalyticsModuleService.Instance is not { } service)
            return;
        // Init can be pressed repeatedly; taking the listener off first keeps each start from
        // being reported twice. It is added before Init, so that an early answer is heard too.
        RemoveEventListeners();
        service.Available += ShowStart;
        service.Init(sandbox: false);
    }
}
