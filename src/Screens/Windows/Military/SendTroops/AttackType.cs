namespace DODezade.Enums.UIComponents.Windows.RallyPoint;

/// <summary>What troops are sent for, in the server's numbers.</summary>
public enum AttackType
{
    NoSelection = 1,
    Attack = 3,
    Raid = 4,
    Reinforcement = 5,
    SendHome = 9,
    Settle = 10,
    Forward = 72,
}
