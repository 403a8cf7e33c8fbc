using DODezade.Interfaces;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.Services;
using Velmora.Game.Model;
using Velmora.Rules;

namespace DODezade.Generated.GraphQL;

public partial class OwnVillage : IBackendUpdateable
{
    private const int NormalLoyalty = 100;

    private TroopAmounts? training;
    private TroopAmounts? own;

    /// <summary>The id by which the village was asked for, also before an answer has come.</summary>
    public int ownVillageId => HomeVillage.IdOf(this) ?? id;

    [ObservableValue] public Type typeEnum { get; set => Set(ref field, value); }

    [ObservableValue] public string nameDecoded { get; set => Set(ref field, value); } = "";

    /// <summary>How large it is drawn from afar, 0 to 3.</summary>
    [ObservableValue] public int size { get; private set => Set(ref field, value); }

    [ObservableValue] public LoyaltyStatus loyaltyStatus { get; set => Set(ref field, value); }

    /// <summary>Who is still in training, in all buildings together.</summary>
    [ObservableValue] public TroopAmounts? trainingTroopsAsAmounts { get => training ??= CountTraining(); set => Set(ref training, value); }

    [ObservableValue] public TroopAmounts? ownTroopsAsAmounts { get => own ??= CountOwn(); set => Set(ref own, value); }

    /// <summary>The village that the player looks at; none before the player is known.</summary>
    public static OwnVillage? GetCurrent(Query query = Query.All) =>
        OwnPlayer.Get().currentVillageId is > 0 and var id ? Get(id, query) : null;

    /// <summary>The name, where the player has to know which of his villages is meant; empty while there is only one.</summary>
    public string GetNameAmongOthers() => CollectionGetNoFetchFromOwnPlayerVillages().Count > 1 ? nameDecoded : "";

    /// <summary>The first building of this kind; none before the list has come.</summary>
    public Building? GetBuilding(Building.TypeId type) => buildings?.Find(building => building.typeIdEnum == type);

    /// <summary>The residence, palace or command centre: a village has one of them, or none yet.</summary>
    public Building? GetSeat() => buildings?.Find(static building => BuildingTypes.IsSeat(building.buildingTypeId));

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        typeEnum = (Type)type;
        nameDecoded = name.DecodeBrowserName();
        size = Village.SizeOf(population);
        loyaltyStatus = loyalty switch
        {
            < NormalLoyalty => LoyaltyStatus.Negative,
            NormalLoyalty => LoyaltyStatus.Normal,
            _ => LoyaltyStatus.Positive,
        };
        resources?.village = this;
        RegisterForNextChange();
        if (tribeId < 1)
            return;

        foreach (var batch in trainingTroops ?? [])
            batch.TakeTribe(tribeId);
        if (IsWanted(training, nameof(trainingTroopsAsAmounts)))
            trainingTroopsAsAmounts = CountTraining();
        if (IsWanted(own, nameof(ownTroopsAsAmounts)))
            ownTroopsAsAmounts = CountOwn();
    }

    private void RegisterForNextChange()
    {
        if (GetServerId().Length == 0 || StageServiceProvider.Instance?.GetService<IServerObjectUpdatingService>() is not { } timers)
            return;

        timers.RegisterEarliest(this, buildEvents, (int)Query.BuildingUpgrade, overrideCurrentTimer: true);
        timers.RegisterEarliest(this, trainingTroops, (int)Query.TroopsTraining);
    }

    // Both are brought up to date where they are, since others hold them. Without a tribe there is nothing to count yet.
    private TroopAmounts? CountTraining()
    {
        if (tribeId < 1)
            return training;

        var amounts = training ?? new(tribeId, filterZero: false, includeHero: false);
        amounts.infos.StopNotifying();
        amounts.Clear(setEverythingToZero: true);
        foreach (var batch in trainingTroops ?? [])
        {
            if (batch.troopInfo is { } info)
                amounts.AddTroop(info);
        }

        amounts.infos.ResumeNotifying();
        return amounts;
    }

    private TroopAmounts? CountOwn()
    {
        if (tribeId < 1)
            return own;

        var amounts = own ?? new(ownTroops?.tribeId ?? tribeId, filterZero: false, includeHero: false);
        amounts.UpdateWithUnitsAmount(ownTroops?.units);
        return amounts;
    }
}
