/*
 * Lists the celebrations that the current village's town hall offers, each row with the reason why
 * it can't begin now, and orders one on request. UpdateBuildingData takes the resources and the
 * hall from the village and observes both: a change in the resources recomputes the errors of the
 * rows, a change in the hall syncs the rows first. StartCelebration edits no row itself; it
 * refreshes hall and resources, and the observers bring the result into the list.
 * CelebrationInfoPopupController reads the same hall data for a popup.
 */
using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using RestAPI.Model;
using Velmora.Rules;
using Velmora.Screens.Windows;
using Building = DODezade.Generated.GraphQL.Building;
using Resource = DODezade.Generated.GraphQL.Resource;

namespace DODezade.Scripts.UIComponents.Windows.TownHall;

/// <summary>The feasts that a village can hold for culture.</summary>
public class TownHallWindowController : BuildingDetailWindowController
{
    [ObservableValue] public Generated.GraphQL.TownHall? townHall { get; private set => Set(ref field, value); }

    [ObservableValue] public ObservableList<CelebrationWithError> celebrationWithErrors { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public Resource? resources { get; private set => Set(ref field, value); }

    [ObservableValue] public int hallForGreatFeasts { get; } = Limits.TownHallForGreatFeasts;

    [UICallable]
    public void ExchangeResources(Celebration celebration) =>
        Opener.ShowExchangeResourcesForCelebration(celebration.costAmounts!);

    [UICallable]
    public async Promise StartCelebration(Celebration celebration)
    {
        ArgumentNullException.ThrowIfNull(celebration);
        // Kept before the wait, so the refresh afterwards concerns the village in which the feast
        // was ordered, even if the current one has changed meanwhile.
        var village = currentVillage!.id;
        try
        {
            // The request numbers its types one above those of the celebration, so a type of 1
            // goes out as 2.
            await StageServiceProvider.Get<IRestApiService>().VillageApi.VillageStartCelebration(
                village, new((StartCelebrationRequestBody.TypeEnum)((int)celebration.type + 1), StartCelebrationRequestBody.ActionEnum.Celebration));
        }
        finally
        {
            // After a refusal too: the server had less in stock than this window showed, or another feast.
            townHall?.Update((int)Generated.GraphQL.TownHall.Query.All);
            OwnVillage.Get(forceRefresh: true, village, OwnVillage.Query.Resources);
        }
    }

    protected override void UpdateBuildingData(OwnVillage village)
    {
        resources = village.resources;
        // The resources come before the hall, because ShowCelebrations returns without building
        // rows while they are null.
        ObserveWholeOnly(resources, UpdateErrors);
        UpdateTownHall(village);
        ObserveWholeOnly(townHall, ShowCelebrations);
    }

    private void UpdateTownHall(OwnVillage village)
    {
        if (village.GetBuilding(Building.TypeId.TownHall) is null)
        {
            LogsHelper.LogWarning("No Town hall in the village!", nameof(TownHallWindowController));
            return;
        }

        townHall = Generated.GraphQL.TownHall.GetFromOwnVillageTownHall(forceRefresh: true, village.id);
    }

    private void ShowCelebrations()
    {
        if (resources is null)
            return;
        var ongoing = townHall?.ongoingCelebrations?.Count ?? 0;
        // A row that stays keeps the press that is under way.
        celebrationWithErrors.SyncWith(townHall?.celebrations ?? [], static (row, offered) => ReferenceEquals(row.celebration, offered), offered => new(offered, resources, ongoing));
        // Only new rows computed their error in the constructor; those that SyncWith kept still
        // carry the one from before.
        UpdateErrors();
    }

    private void UpdateErrors()
    {
        // Without rows nothing is read here, so the resources may still be null then.
        foreach (var row in celebrationWithErrors)
            row.UpdateError(resources!, townHall?.ongoingCelebrations?.Count ?? 0);
    }

    [WindowSample(DetailWindows.TownHall)]
    private static void ShowSample() => BuildingWindowSamples.Open(Building.TypeId.TownHall);
}

/// <summary>What a feast is good for.</summary>
public class CelebrationInfoPopupController : DetailWindowController
{
    [ObservableValue] public Generated.GraphQL.TownHall? townHall { get; private set => Set(ref field, value); }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Setup();
    }

    public void Setup()
    {
        if (StageServiceProvider.Instance is not null && OwnPlayer.Get().currentVillageId is > 0 and var village)
            townHall = Generated.GraphQL.TownHall.GetFromOwnVillageTownHall(village);
    }
}
