using DODezade.Interfaces;
using RADadedudev;

namespace DODezade.Generated.GraphQL;

public partial class TrainingBatch : ITimedUpdater
{
    /// <summary>Of traps: they are being repaired, not built.</summary>
    [ObservableValue] public bool isRepairing { get; set => Set(ref field, value); }

    public int GetRequiredUpdateTime() => nextUnitReadyAt ?? 0;
}
