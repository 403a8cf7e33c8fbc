using DODezade.Interfaces;
using DODezade.Interfaces.Services;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.Services;
using DODezade.Utilities;
using RADadedudev;
using Velmora.Game.Model;

namespace DODezade.Generated.GraphQL;

public partial class OwnVillage : IBackendUpdateable
{
    private const int NormalLoyalty = 100;

    /// <summary>The id by which the village was asked for, also before an answer has come.</summary>
    public int ownVillageId => HomeVillage.IdOf(this) ?? id;

    [ObservableValue] public Type typeEnum { get; set => Set(ref field, value); }

    [ObservableValue] public string nameDecoded { get; set => Set(ref field, value); } = "";

    [ObservableValue] public LoyaltyStatus loyaltyStatus { get; set => Set(ref field, value); }

    /// <summary>Who is still in training, in all buildings together.</summary>
    [ObservableValue] public TroopAmounts? trainingTroopsAsAmounts { get; set => Set(ref field, value); }

    [ObservableValue] public TroopAmounts? ownTroopsAsAmounts { get; set => Set(ref field, value); }

    /// <summary>The village that the player looks at; none before the player is known.</summary>
    public static OwnVillage? GetCurrent(Query query = Query.All) =>
        OwnPlayer.Get().currentVillageId is > 0 and var id ? Get(id, query) : null;

    /// <summary>The first building of this kind; none before the list has come.</summary>
    public Building? GetBuilding(Building.TypeId type) => buildings?.Find(building => building.typeIdEnum == type);

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        typeEnum = (Type)type;
        nameDecoded = name.DecodeBrowserHtmlString();
        loyaltyStatus = loyalty switch
        {
            < NormalLoyalty => LoyaltyStatus.Negative,
            NormalLoyalty => LoyaltyStatus.Normal,
            _ => LoyaltyStatus.Positive,
        };
        RegisterForNextChange();
        if (tribeId < 1)
            return;

        CountTraining();
        CountOwnTroops();
    }

    private void RegisterForNextChange()
    {
        if (GetServerId().Length == 0 || StageServiceProvider.Instance?.GetService<IServerObjectUpdatingService>() is not { } timers)
            return;

        timers.RegisterEarliest(this, buildEvents, (int)Query.BuildingUpgrade, overrideCurrentTimer: true);
        timers.RegisterEarliest(this, trainingTroops, (int)Query.TroopsTraining);
    }

    private void CountTraining()
    {
        var training = trainingTroopsAsAmounts ??= new(tribeId, filterZero: false, includeHero: false);
        training.infos.StopNotifying();
        training.Clear(setEverythingToZero: true);
        foreach (var batch in trainingTroops ?? [])
        {
            if (batch.unit is { } unit)
                batch.troopInfo = new(tribeId, unit.id, batch.unitsLeft ?? 0);
            if (batch.troopInfo is { } info)
                training.AddTroop(info);
        }

        training.infos.ResumeNotifying();
    }

    private void CountOwnTroops()
    {
        ownTroopsAsAmounts ??= new(ownTroops?.tribeId ?? tribeId, filterZero: false, includeHero: false);
        ownTroopsAsAmounts.UpdateWithUnitsAmount(ownTroops?.units);
    }
}
