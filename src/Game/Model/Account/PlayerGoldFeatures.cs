/*
 * Offers the four production bonuses by resource and has the player fetched again through Update,
 * since they come only with him. Each answer registers this object with the updating service,
 * together with the list of bonuses.
 */
using DODezade.Enums;
using DODezade.Interfaces;
using DODezade.Services;

namespace DODezade.Generated.GraphQL;

public partial class PlayerGoldFeatures : IBackendUpdateable
{
    /// <summary>The production bonuses by <see cref="ResourceTypes"/>; nothing stands at 0.</summary>
    [ObservableValue] public ObservableList<SubscriptionFeature?>? features { get; set => Set(ref field, value); }

    /// <summary>
    /// Any other type, such as one without a bonus, gives null.
    /// </summary>
    public SubscriptionFeature? GetFeatureForResource(ResourceTypes type) => type switch
    {
        ResourceTypes.Wood => lumberProductionBonus,
        ResourceTypes.Clay => clayProductionBonus,
        ResourceTypes.Iron => ironProductionBonus,
        ResourceTypes.Crop => cropProductionBonus,
        _ => null,
    };

    /// <summary>These belong to the player and are only fetched with him.</summary>
    public void Update(int queryType) => OwnPlayer.Get(forceRefresh: true, OwnPlayer.Query.GoldFeatures);

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        // Built once and then kept; the leading null shifts the bonuses so that lumber stands at 1
        // and crop at 4.
        features ??= [null, lumberProductionBonus, clayProductionBonus, ironProductionBonus, cropProductionBonus];
        StageServiceProvider.Instance?.GetService<IServerObjectUpdatingService>()?.RegisterEarliest(this, features, queryType: 0, overrideCurrentTimer: true);
    }
}
