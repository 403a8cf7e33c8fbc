using Velmora.Screens.Kit;
using Velmora.Screens.Social.Reports;

namespace Velmora.Screens.Military.RaidLists;

/// <summary>How the last raid on a target ended, with the sign of its report: whoever brought nothing home may have lost his troops.</summary>
public sealed class LastRaidOutcome : InjectableViewModel
{
    [InjectableValue(hasToBeSet = false)]
    public LastRaid? lastRaid
    {
        get;
        set
        {
            field = value;
            // The same object tells of the next raid.
            ObserveWholeOnly(value, Show);
            Show();
        }
    }

    [ObservableValue] public string symbol { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public SealKind kind { get; private set => Set(ref field, value); }

    [ObservableValue] public Result result { get; private set => Set(ref field, value); }

    [ObservableValue] public string outcome { get; private set => Set(ref field, value); } = "";

    private void Show()
    {
        if (lastRaid is null)
            return;
        (symbol, kind, result) = ReportLook.Of(lastRaid.icon);
        outcome = ReportLook.NameOf(lastRaid.icon);
    }
}
