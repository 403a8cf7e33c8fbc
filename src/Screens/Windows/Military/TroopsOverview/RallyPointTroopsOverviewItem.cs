using RADadedudev;

namespace DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;

/// <summary>One kind of troops in the overview of the rally point.</summary>
public partial class RallyPointTroopsOverviewItem : ObservableModel
{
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
}
