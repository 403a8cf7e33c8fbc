namespace DODezade.UIComponents.Windows;

/// <summary>Whether the loyalty of a village may be lowered, which its owner can forbid.</summary>
public class ResidenceInfoTabController : DetailWindowTabController
{
    [UICallable]
    public async Promise ToggleSwitch()
    {
        var village = OwnVillage.GetCurrent()!;
        try
        {
            await StageServiceProvider.Get<IRestApiService>().BuildingApi.AllowLoyaltyDecrease(new(village.id, village.residence?.isAllowedLoyaltyDecrease != true));
        }
        catch
        {
            // The switch has moved already.
            village.residence?.NotifyObservers(nameof(village.residence.isAllowedLoyaltyDecrease));
            throw;
        }

        OwnVillage.Get(forceRefresh: true, village.id);
    }
}
