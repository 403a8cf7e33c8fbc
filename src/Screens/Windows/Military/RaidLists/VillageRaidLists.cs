/*
 * Holds what one village contributes to the overview of raid lists, with its fold state, and wraps
 * it in a view model for injection; the number of targets is summed at each read and not stored.
 */
namespace DODezade.UIComponents.Windows.RallyPoint.RaidListWindow;

/// <summary>The raid lists of one of the player's villages.</summary>
public class VillageRaidLists : ObservableModel
{
    [ObservableValue] public OwnVillage? village { get; set => Set(ref field, value); }

    [ObservableValue] public ObservableList<FarmList> raidLists { get; set => Set(ref field, value); } = [];

    /// <summary>
    /// Closed unless set, as for a current village that has no lists yet.
    /// </summary>
    [ObservableValue] public bool expanded { get; set => Set(ref field, value); }

    /// <summary>In all lists of the village.</summary>
    [ObservableValue] public int targetsAmount => raidLists.Sum(static list => list.targetsAmount);
}

public class InjectableVillageRaidLists : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public VillageRaidLists? villageRaidLists { get; set => SetObject(ref field, value); }
}
