using DODezade.UIComponents.Windows;
using RestAPI.Model;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace Velmora.Screens.Windows;

/// <summary>Opens the windows of buildings as a tap on one of them does.</summary>
public static class BuildingWindowSamples
{
    /// <summary>The window of the first building of this type in the current village; none when there is no such building.</summary>
    public static BuildingDetailWindowController? Show(TypeId type) =>
        OwnVillage.GetCurrent()?.GetBuilding(type) is { } building ? BuildingDetailWindowController.Show(building) : null;

    /// <summary>The same on one of its pages; where no such building stands, one is put there first.</summary>
    public static void Open(TypeId type, int tab = 1)
    {
        if (Show(type) is { } shown)
            shown.SetWindowTab(tab);
        else
            Raise(type).Then(() => Show(type)?.SetWindowTab(tab)).Done();
    }

    /// <summary>Opens what shows the builders' orders, once there are some: the own builders' and one for the master builder.</summary>
    public static async Promise WithOrders(Action open)
    {
        var village = OwnVillage.GetCurrent()!;
        var builders = StageServiceProvider.Get<IRestApiService>().BuildingApi;
        foreach (var (type, byMasterBuilder) in new[] { (TypeId.Cropland, false), (TypeId.Barracks, true) })
        {
            if (village.buildEvents is not { Count: > 1 } && village.GetBuilding(type) is { } building)
                await builders.BuildingBuild(building.slotId, new(BuildingBuildRequestBody.ActionEnum.Build, building.buildingTypeId, byMasterBuilder));
        }

        await OwnVillage.PromiseGet(village.id, OwnVillage.Query.BuildingUpgrade, forceFetch: true);
        open();
    }

    // What few villages have shares one place, so that others stay free.
    private static async Promise Raise(TypeId type)
    {
        var village = OwnVillage.GetCurrent()!;
        var place = village.buildings!.First(static slot => slot.buildingTypeId == 0
            || slot.typeIdEnum is TypeId.Treasury or TypeId.Brewery or TypeId.Waterworks or TypeId.WonderOfTheWorld);
        await StageServiceProvider.Get<IRestApiService>().DebugApi.BaseDebugCommand(new(
            $$"""village -i [{"aid":{{place.slotId}},"gid":{{(int)type}},"stufe":10}]"""));
        await OwnVillage.PromiseGet(village.id, forceFetch: true);
    }

    [WindowSample(DetailWindows.Default)]
    private static void ShowDefault() => Show(TypeId.MainBuilding);

    [WindowSample(DetailWindows.MultiBuilding)]
    private static void ShowMultiBuilding() => Show(TypeId.Warehouse);

    [WindowSample(DetailWindows.Resources)]
    private static void ShowField() => Show(TypeId.Woodcutter);

    [WindowSample(DetailWindows.Residence)]
    private static void ShowResidence() => Open(TypeId.Residence);
}
