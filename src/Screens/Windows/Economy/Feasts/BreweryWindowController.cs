/*
 * Shows the brewery's festival, its cost and what stands in the way of starting one.
 * UpdateBuildingData takes the resources and the brewery from the village and observes both, and a
 * change in either runs UpdateError, which sets the cost, the error and the waiting time together.
 * StartCelebration only sends the request and reloads; the display then follows from the new data.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows;
using RestAPI.Model;
using Velmora.Screens.Windows;
using Building = DODezade.Generated.GraphQL.Building;
using Resource = DODezade.Generated.GraphQL.Resource;

namespace DODezade.Scripts.UIComponents.Windows.BreweryWindow;

/// <summary>The festival that gives attackers courage.</summary>
public class BreweryWindowController : BuildingDetailWindowController
{
    [ObservableValue] public float effectValue { get; private set => Set(ref field, value); }

    [ObservableValue] public Brewery? brewery { get; private set => Set(ref field, value); }

    [ObservableValue] public GeneralErrorType errorType { get; private set => Set(ref field, value); }

    [ObservableValue] public long enoughResourcesTime { get; private set => Set(ref field, value); }

    [ObservableValue] public Resource? resources { get; private set => Set(ref field, value); }

    [ObservableValue] public ResourceAmounts? resourceCost { get; private set => Set(ref field, value); }

    /// <summary>
    /// Needs resourceCost, which is null until UpdateError has run once.
    /// </summary>
    [UICallable]
    public void ExchangeResources() =>
        Opener.ShowExchangeResourcesForCelebration(resourceCost!);

    [UICallable]
    public async Promise StartCelebration()
    {
        try
        {
            await StageServiceProvider.Get<IRestApiService>().BreweryApi.BreweryCelebrate(new(BreweryCelebrationRequest.ActionEnum.Celebration));
        }
        finally
        {
            // After a refusal too: the server had less in stock than this window showed, or a festival.
            brewery?.Update((int)Brewery.Query.All);
            // The festival is paid from the stock, so the village's resources are reloaded as well
            // as the brewery.
            OwnVillage.Get(forceRefresh: true, OwnPlayer.Get().currentVillageId, OwnVillage.Query.Resources);
        }
    }

    protected override void UpdateBuildingData(OwnVillage village)
    {
        resources = village.resources;
        if (village.GetBuilding(Building.TypeId.Brewery) is { } own)
        {
            brewery = Brewery.GetFromOwnVillageBrewery(forceRefresh: true, village.id);
            // An effect that is not known is shown as 0.
            effectValue = BuildingEffects.Of(own) ?? 0;
        }

        // Observed only after both properties are assigned, because UpdateError reads the two
        // together.
        ObserveWholeOnly(resources, UpdateError);
        ObserveWholeOnly(brewery, BreweryChanged);
    }

    private void BreweryChanged() => UpdateError();

    private void UpdateError()
    {
        // The cost comes first, as the search for an obstacle uses it. A running festival outranks
        // missing resources: it gives QueueFull with time 0, however full the stock is. If no
        // festival runs and the resources are not there yet, both values fall back to their
        // defaults.
        resourceCost = new(brewery?.celebrationCost);
        (errorType, enoughResourcesTime) = brewery?.ongoingCelebration is not null ? (GeneralErrorType.QueueFull, 0) : resources?.GetObstacle(resourceCost, 0) ?? default;
    }

    [WindowSample(DetailWindows.Brewery)]
    private static void ShowSample() => BuildingWindowSamples.Open(Building.TypeId.Brewery);
}
