using DODezade.Interfaces;
using DODezade.Scripts.DataManagementHelpers;
using RADadedudev;

namespace DODezade.Generated.GraphQL;

public partial class TrainingBatch : ITimedUpdater
{
    /// <summary>Who is in training, and how many are left; the village sets it.</summary>
    [ObservableValue] public TroopInfo? troopInfo { get; set => Set(ref field, value); }

    /// <summary>Of traps: they are being repaired, not built.</summary>
    [ObservableValue] public bool isRepairing { get; set => Set(ref field, value); }

    public int GetRequiredUpdateTime() => nextUnitReadyAt ?? 0;
}
