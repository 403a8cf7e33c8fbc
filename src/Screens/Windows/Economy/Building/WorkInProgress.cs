/*
 * Holds observable records for four kinds of running work, and beside each a view model that
 * carries one such record into a view. The records work nothing out: whoever fills them sets every
 * property, and each setter goes through Set, which takes care of the observers. The four view
 * models share one shape, a single nullable property that may stay unset.
 */
namespace DODezade.UIComponents.Popups.ConstructImmediately;

// What the player's gold would finish, one class for each kind of work.

public class BuildingInProgress : ObservableModel
{
    [ObservableValue] public int buildingTypeId { get; set => Set(ref field, value); }

    [ObservableValue] public int buildingSpriteIndex { get; set => Set(ref field, value); }

    [ObservableValue] public int level { get; set => Set(ref field, value); }

    /// <summary>
    /// Set from outside like the rest; it is not derived from endTimestamp, so both have to be kept
    /// in step by whoever fills the record.
    /// </summary>
    [ObservableValue] public bool canBeCompleted { get; set => Set(ref field, value); }

    [ObservableValue] public int endTimestamp { get; set => Set(ref field, value); }
}

/// <summary>
/// Carries a name where BuildingInProgress has a type id, and no flag for whether it can be
/// completed.
/// </summary>
public class BuildingExtensions : ObservableModel
{
    [ObservableValue] public string? name { get; set => Set(ref field, value); }

    [ObservableValue] public int level { get; set => Set(ref field, value); }

    [ObservableValue] public int endTimestamp { get; set => Set(ref field, value); }
}

public class AcademyResearchInProgress : ObservableModel
{
    [ObservableValue] public string? troopTranslateKey { get; set => Set(ref field, value); }

    [ObservableValue] public int troopId { get; set => Set(ref field, value); }

    [ObservableValue] public int endTimestamp { get; set => Set(ref field, value); }
}

/// <summary>
/// The same fields as AcademyResearchInProgress, plus a level.
/// </summary>
public class UpgradeResearchInProgress : ObservableModel
{
    [ObservableValue] public string? troopTranslateKey { get; set => Set(ref field, value); }

    [ObservableValue] public int troopId { get; set => Set(ref field, value); }

    [ObservableValue] public int level { get; set => Set(ref field, value); }

    [ObservableValue] public int endTimestamp { get; set => Set(ref field, value); }
}

public class InjectableBuildingInProgress : InjectableViewModel
{
    /// <summary>
    /// Because hasToBeSet is false, null is a regular state here, and a view bound to it must cope
    /// with that.
    /// </summary>
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public BuildingInProgress? buildingInProgress { get; set => SetObject(ref field, value); }
}

public class InjectableBuildingExtensions : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public BuildingExtensions? buildingExtensions { get; set => SetObject(ref field, value); }
}

public class InjectableAcademyResearchInProgress : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public AcademyResearchInProgress? academyResearchInProgress { get; set => SetObject(ref field, value); }
}

public class InjectableUpgradeResearchInProgress : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public UpgradeResearchInProgress? upgradeResearchInProgress { get; set => SetObject(ref field, value); }
}
