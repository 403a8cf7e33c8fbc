using static DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.RallyPointTroopsOverviewItem;

namespace DODezade.MainUI;

/// <summary>One kind of movement: how many troops, and when the first of them arrive.</summary>
public class MovementInfo : ObservableModel
{
    private const int CloseSeconds = 5 * 60;

    public MovementInfo()
    {
    }

    public MovementInfo(int? arrivalTime, Category category, Generated.GraphQL.TroopsOverview troopsOverview) => Setup(arrivalTime, category, troopsOverview);

    [ObservableValue] public Category type { get; set => Set(ref field, value); }

    /// <summary>Server time; none when nothing moves.</summary>
    [ObservableValue] public int? firstArriving { get; set => Set(ref field, value); }

    [ObservableValue] public int amount { get; set => Set(ref field, value); }

    /// <summary>An attack on the player that comes soon, as of the last refresh.</summary>
    [ObservableValue] public bool isCloseAttack { get; private set => Set(ref field, value); }

    /// <summary>When an attack that is still far away will be a close one, in server time.</summary>
    public int? closeFrom => type == Category.IncomingAttacksAndRaids && !isCloseAttack ? firstArriving - CloseSeconds + 1 : null;

    public void Setup(int? arrivalTime, Category category, Generated.GraphQL.TroopsOverview troopsOverview)
    {
        type = category;
        firstArriving = arrivalTime;
        isCloseAttack = category == Category.IncomingAttacksAndRaids && arrivalTime - GameHelper.GetTimestamp() < CloseSeconds;
        amount = category switch
        {
            Category.IncomingAttacksAndRaids => AmountOf(troopsOverview.incomingAttacksRaidsPower),
            Category.OutgoingAttacksAndRaids => AmountOf(troopsOverview.outgoingAttacksRaidsPower),
            Category.ReturningTroops => AmountOf(troopsOverview.returningPower),
            Category.IncomingReinforcement => AmountOf(troopsOverview.incomingReinforcementsPower),
            Category.OutgoingReinforcements => AmountOf(troopsOverview.outgoingReinforcementsPower) + AmountOf(troopsOverview.forwardedTroopsPower),
            _ => throw new InvalidOperationException($"Unknown troops type for {category}"),
        };
    }

    private static int AmountOf(TroopsPower? power) => power?.amount ?? 0;
}

public class InjectableMovementInfo : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public MovementInfo? movementInfo
    {
        get;
        set
        {
            if (SetObject(ref field, value))
                OnInjectedValueChanged();
        }
    }
}
