using DODezade.MainUI;
using DODezade.UIComponents.Windows.RallyPoint;
using DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;
using Velmora.Screens.Kit;
using static DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.RallyPointTroopsOverviewItem;

namespace Velmora.Screens.Main;

/// <summary>One line of the box of movements: its seal tells the kind.</summary>
public class MovementRowController : InjectableMovementInfo
{
    [ObservableValue] public string symbol => TroopSeals.SymbolOf(movementInfo?.type);

    [ObservableValue] public SealKind kind => TroopSeals.KindOf(movementInfo?.type);

    [ObservableValue] public bool isAttackOnUs => movementInfo?.type == Category.IncomingAttacksAndRaids;

    public override void OnInjectedValueChanged()
    {
        NotifyObservers(nameof(symbol));
        NotifyObservers(nameof(kind));
        NotifyObservers(nameof(isAttackOnUs));
    }

    /// <summary>Who they are, where they come from or go, and when they arrive.</summary>
    [UICallable]
    public void ShowInRallyPoint()
    {
        if (movementInfo is { } movement)
            Opener.ShowRallyPointTroopsOverviewCategory(movement.type);
    }
}
