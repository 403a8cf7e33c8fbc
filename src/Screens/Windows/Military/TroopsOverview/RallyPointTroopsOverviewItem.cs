/*
 * Carries what the first page shows of one category: its power, first arrival and seal, and
 * whether it is visible and clickable. TroopsOverviewCategoriesController creates and fills the
 * items, setting the category first and then calling UpdateIsStandingTroop, as isStandingTroop
 * does not follow the category by itself.
 */
using Velmora.Screens.Kit;

namespace DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;

/// <summary>One kind of troops in the overview of the rally point.</summary>
public class RallyPointTroopsOverviewItem : ObservableModel
{
    /// <summary>
    /// The numbers 1 to 8 must stay equal to those of TroopsEntityType, because the details line
    /// casts one to the other.
    /// </summary>
    public enum Category
    {
        None = 0,
        IncomingAttacksAndRaids = 1,
        OutgoingAttacksAndRaids = 2,
        ReturningTroops = 3,
        OwnTroopsInVillage = 4,
        ForeignTroopsInVillage = 5,
        TroopsInOtherVillagesOrOases = 6,
        IncomingReinforcement = 7,
        OutgoingReinforcements = 8,
        AdvancedCustomDetails = 10,
    }

    [ObservableValue]
    public Category overviewItemCategory
    {
        get;
        set
        {
            // The seal is computed from the category and has no setter to announce it, so a real
            // change has to notify for symbol and kind too.
            if (!Set(ref field, value))
                return;
            NotifyObservers(nameof(symbol));
            NotifyObservers(nameof(kind));
        }
    }

    [ObservableValue] public bool visible { get; set => Set(ref field, value); }

    [ObservableValue] public bool clickable { get; set => Set(ref field, value); }

    [ObservableValue] public TroopsPower? power { get; set => Set(ref field, value); }

    /// <summary>Server time; -1 when nobody arrives.</summary>
    [ObservableValue] public int firstArrivalTime { get; set => Set(ref field, value); } = -1;

    [ObservableValue] public bool isStandingTroop { get; private set => Set(ref field, value); }

    [ObservableValue] public string symbol => TroopSeals.SymbolOf(overviewItemCategory);

    [ObservableValue] public SealKind kind => TroopSeals.KindOf(overviewItemCategory);

    public void UpdateIsStandingTroop() =>
        isStandingTroop = overviewItemCategory is Category.OwnTroopsInVillage or Category.ForeignTroopsInVillage or Category.TroopsInOtherVillagesOrOases;
}

public class InjectableRallyPointTroopsOverviewItem : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public RallyPointTroopsOverviewItem? rallyPointTroopsOverviewItem { get; set => SetObject(ref field, value); }
}
