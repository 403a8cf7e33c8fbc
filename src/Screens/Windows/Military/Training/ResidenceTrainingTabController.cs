using System.Globalization;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows.Barracks;
using Velmora.Game.Backend;
using Velmora.Rules;
using Velmora.Screens.Windows;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.UIComponents.Windows.Residence;

/// <summary>Trains those who found and take villages: no more than the building has room for.</summary>
public class ResidenceTrainingTabController : UnitsTrainingTabController
{
    private const int MostMarches = 50;

    /// <summary>The villages that were founded or taken from here.</summary>
    private Expansion? expansion;

    /// <summary>Of each unit, those on their way from here or back: their places are kept for them.</summary>
    private (int Chiefs, int Settlers) away;

    /// <summary>Why there is nobody to train at the moment.</summary>
    [ObservableValue] public string whyNobody { get; private set => Set(ref field, value); } = "";

    protected override int CropUsage => freeCropCost;

    public override int CalculateAvailableToBuild(Resource currentResources, Unit unit, ResourceAmounts blockedResources, float costMultiplicator)
    {
        var affordable = base.CalculateAvailableToBuild(currentResources, unit, blockedResources, costMultiplicator);
        return Math.Min(Math.Max(FreePlaces(unit.id), 0), affordable);
    }

    protected override void SetupCurrentVillage()
    {
        StopObserving(expansion);
        expansion = Expansion.GetFromOwnVillageExpansion(currentVillage!.id);
        base.SetupCurrentVillage();
        ObserveWhole(expansion, SetupTrainableUnits, instantlyCallWhenFilled: false);
        away = default;
        CountAway(currentVillage).Catch(Forgiven.Failure);
    }

    protected override void SetupTrainableUnits()
    {
        base.SetupTrainableUnits();
        noMorePossible = expansion is { isFilled: true } && selectedUnitInfo?.unitInfo is { } unit && FreePlaces(unit.id) < 1;
        var first = Settling.Levels((int)buildingType)[0];
        whyNobody = !noMorePossible ? Translate.DoTranslate("training_chooseAmount")
            : building!.level < first ? Translate.DoTranslate("residence_possibleFrom", "level", first.ToString(CultureInfo.InvariantCulture))
            : Translate.DoTranslate("residence_noMorePossible", "way", NextPlace.Say(currentVillage!));
    }

    // Whoever is in training has his place.
    protected override void UpdateTrainingList()
    {
        base.UpdateTrainingList();
        SetupTrainableUnits();
    }

    /// <summary>How many villages a building of this level may found or take.</summary>
    public static int Slots(TypeId type, int level) => Settling.Levels((int)type).Count(needed => needed <= level);

    private async Promise CountAway(OwnVillage village)
    {
        var marches = await MovingTroopConnection.PromiseGetFromOwnVillageTroopsMoving(
            village.id, movingFirst: MostMarches, movingFilter: new() { types = [MovingTroopsType.OUTGOING_ATTACK, MovingTroopsType.OUTGOING_REINFORCEMENT, MovingTroopsType.INCOMING_RETURNING] });
        if (!ReferenceEquals(village, currentVillage))
            return;
        var units = (marches.edges ?? []).Select(static edge => edge?.node?.units).ToList();
        away = (units.Sum(static unit => unit?.t9 ?? 0), units.Sum(static unit => unit?.t10 ?? 0));
        SetupTrainableUnits();
    }

    // Three settlers need the place of one senator, and whoever is still in training has his place already.
    private int FreePlaces(int unit)
    {
        if (expansion is not { isFilled: true })
            return 0;
        var inPlace = unit == Units.Settler ? Settling.Settlers : 1;
        var atHome = currentVillage!.troops?.ownTroopsAtTown?.units;
        var free = (inPlace * (Slots(buildingType, building!.level) - (expansion?.slots?.Count ?? 0) - Math.Max(0, atHome?.t9 ?? 0) - away.Chiefs)) - PlacesOfSettlers(Math.Max(0, atHome?.t10 ?? 0) + away.Settlers);
        foreach (var batch in currentVillage.trainingTroops ?? [])
        {
            if (batch.unit?.id == Units.Settler)
                free -= PlacesOfSettlers(batch.unitsLeft);
            else if (batch.unit?.id == Units.Chief)
                free -= inPlace * (batch.unitsLeft ?? 0);
        }

        return free;

        int PlacesOfSettlers(int? settlers) => (int)Math.Ceiling(Math.Max(0, settlers ?? 0) * inPlace / (double)Settling.Settlers);
    }
}
