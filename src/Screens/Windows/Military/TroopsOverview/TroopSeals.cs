using Velmora.Screens.Kit;
using static DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.RallyPointTroopsOverviewItem;

namespace DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;

/// <summary>The seal of each kind of troops, the same wherever they are shown.</summary>
public static class TroopSeals
{
    public static string SymbolOf(Category? category) => category switch
    {
        Category.IncomingAttacksAndRaids or Category.OutgoingAttacksAndRaids => "crossed-swords",
        Category.ReturningTroops => "return-arrow",
        Category.OwnTroopsInVillage => "barracks-tent",
        _ => "shield",
    };

    public static SealKind KindOf(Category? category) => category switch
    {
        Category.IncomingAttacksAndRaids => SealKind.Blood,
        // Red enough to be taken for an attack on oneself, clay is not for those who leave.
        Category.OutgoingAttacksAndRaids => SealKind.Gold,
        Category.OwnTroopsInVillage => SealKind.Clay,
        Category.ReturningTroops => SealKind.Sand,
        Category.OutgoingReinforcements or Category.TroopsInOtherVillagesOrOases => SealKind.Leaf,
        _ => SealKind.Sea,
    };
}
