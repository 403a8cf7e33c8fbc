using DODezade.MainUI.BuildingActivities;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace Velmora.Tests.Client.Main;

public sealed class ActivitiesTests
{
    [Fact]
    public void Raids_under_way_are_counted_also_when_nobody_asked_for_the_raid_lists_before()
    {
        using var client = new HeadlessClient();
        var window = (BuildingActivitiesController)client.Open(DetailWindows.BuildingActivitiesPopup);
        var raids = FarmList.CollectionGetFromOwnPlayerFarmLists().Where(static list => list.ownerVillage?.id == OwnVillage.GetCurrent()!.id).Sum(static list => list.runningRaidsAmount);
        Assert.True(raids > 0);
        Assert.Equal(raids, window.activities.Single(static row => row.building!.typeIdEnum == TypeId.RallyPoint).actionsOngoing);
    }
}
