using DODezade.Interfaces;
using DODezade.Scripts.DataManagementHelpers;
using Velmora.Rules;

namespace DODezade.Generated.GraphQL;

public partial class UnitInDevelopment : ITimedUpdater
{
    /// <summary>The unit's number within its tribe. It is not announced: another unit is another entry.</summary>
    [ObservableValue] public int id { get; private set; }

    /// <summary>The level that this upgrade leads to; 0 while nobody knows, and for a research.</summary>
    [ObservableValue] public int upgradeToLevel { get; set => Set(ref field, value); }

    /// <summary>The unit as its tribe knows it; the building that holds the order sets it.</summary>
    [ObservableValue] public TroopInfo? troopInfo { get; set => Set(ref field, value); }

    public int GetRequiredUpdateTime() => finishedAt;

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        id = Units.Number(unitId, id);
    }

    internal void DescribeUnit(int tribe)
    {
        if (troopInfo is not { } known || known.tribeId != tribe || known.tid != id)
            troopInfo = new(tribe, id, amount: 1, includeResearchInfo: false);
    }
}
