using DODezade.Scripts.DataManagementHelpers;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.UIComponents.Windows;

/// <summary>The places for new villages that a residence, palace or command centre opens, and who went out from here.</summary>
public class ResidenceExpansionPopupController : DetailWindowController
{
    private const int Senator = 9;
    private const int Settler = 10;

    [ObservableValue] public Building? currentBuilding { get; private set => Set(ref field, value); }

    [ObservableValue] public Expansion? expansionInfo { get; private set => Set(ref field, value); }

    [ObservableValue] public int settlerUnitId { get; private set => Set(ref field, value); }

    [ObservableValue] public int senatorUnitId { get; private set => Set(ref field, value); }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Instance?.GetService<IVillageChangeService>()?.CallWithNewVillageData(CurrentVillageChanged);
    }

    private void CurrentVillageChanged(OwnVillage village)
    {
        currentBuilding = village.buildings?.Find(static building => building.typeIdEnum is TypeId.Residence or TypeId.Palace or TypeId.CommandCenter);
        if (currentBuilding is null)
        {
            Hide();
            return;
        }

        settlerUnitId = TroopInfo.GetUniqueIdForTroops(village.tribeId, Settler);
        senatorUnitId = TroopInfo.GetUniqueIdForTroops(village.tribeId, Senator);
        expansionInfo = Expansion.GetFromOwnVillageExpansion(village.id);
    }
}
