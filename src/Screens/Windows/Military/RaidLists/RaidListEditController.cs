using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.UIComponents.Windows.RallyPoint.RaidListWindow;

/// <summary>Offers all ten units of the player's tribe for a raid list, however many there are at the moment.</summary>
public sealed class RaidListEditController : ViewModel
{
    [Stored] public GenericUnitsSelection? UnitsSelection { get; set; }

    protected override void OnEnabled()
    {
        if (OwnVillage.GetCurrent() is not { } village)
            return;
        var troops = new TroopAmounts(unitsAmount: null, village.tribeId, filterZero: false, includeHero: false, allowUnknown: true);
        UnitsSelection?.Setup(new(troops), village);
    }
}
