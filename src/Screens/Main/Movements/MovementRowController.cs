using DODezade.MainUI;
using RADadedudev;
using Velmora.Screens.Kit;
using static DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.RallyPointTroopsOverviewItem;

namespace Velmora.Screens.Main;

/// <summary>One line of the box of movements: its seal tells the kind.</summary>
public class MovementRowController : InjectableMovementInfo
{
    [ObservableValue]
    public string symbol => movementInfo?.type switch
    {
        Category.IncomingAttacksAndRaids or Category.OutgoingAttacksAndRaids => "crossed-swords",
        Category.ReturningTroops => "return-arrow",
        _ => "shield",
    };

    [ObservableValue]
    public SealKind kind => movementInfo?.type switch
    {
        Category.IncomingAttacksAndRaids => SealKind.Blood,
        Category.OutgoingAttacksAndRaids => SealKind.Clay,
        Category.ReturningTroops => SealKind.Sand,
        Category.OutgoingReinforcements => SealKind.Leaf,
        _ => SealKind.Sea,
    };

    [ObservableValue] public bool isAttackOnUs => movementInfo?.type == Category.IncomingAttacksAndRaids;
}
