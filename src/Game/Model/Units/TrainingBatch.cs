using DODezade.Interfaces;
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.Generated.GraphQL;

public partial class TrainingBatch : ITimedUpdater
{
    private TroopInfo? trained;
    private int tribeId;

    /// <summary>Who is in training, and how many are left; for that the village has to say its tribe.</summary>
    [ObservableValue] public TroopInfo? troopInfo { get => trained ??= Trained(); set => Set(ref trained, value); }

    /// <summary>Of traps: they are being repaired, not built.</summary>
    [ObservableValue] public bool isRepairing { get; set => Set(ref field, value); }

    /// <summary>When the work on the next one began; 0 while that is unknown.</summary>
    [ObservableValue] public int unitStartedAt { get; private set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        unitStartedAt = Math.Max(0, (nextUnitReadyAt ?? 0) - (timePerUnit ?? 0));
    }

    public int GetRequiredUpdateTime() => nextUnitReadyAt ?? 0;

    /// <summary>Of the village in which they are trained or healed.</summary>
    public void TakeTribe(int tribe)
    {
        tribeId = tribe;
        if (unit is not null && IsWanted(trained, nameof(troopInfo)))
            troopInfo = Trained();
    }

    private TroopInfo? Trained() => unit is { } known && tribeId > 0 ? new(tribeId, known.id, unitsLeft ?? 0) : null;
}
