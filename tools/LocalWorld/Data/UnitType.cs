namespace Velmora.LocalWorld.Data;

/// <summary>What the world knows of one unit of a tribe.</summary>
public sealed class UnitType
{
    /// <summary>The number of the trap, which only one tribe builds.</summary>
    public const int Trap = 99;

    private readonly Wording name;

    internal UnitType(Table.Row row)
    {
        Tribe = row.Int("tribe");
        Number = row.Int("number");
        name = row.Wording();
        Attack = row.Int("attack");
        Scouts = row.Text("role") == "scout";
        DefenceFoot = row.Int("defence_foot");
        DefenceRiders = row.Int("defence_riders");
        Speed = row.Int("speed");
        Carry = row.Int("carry");
        Upkeep = row.Int("upkeep");
        Cost = row.Goods();
        Time = row.Int("time");
        ResearchCost = row.Goods("research_");
        ResearchTime = row.Int("research_time");
        TrainedAt = row.Ints("trained_at", ';');
        Needs = [.. Requirement.ReadGroups(row.Text("needs")).Select(group => group[0])];
    }

    public int Tribe { get; }
    public int Number { get; }
    public string Name => name;
    public int Attack { get; }
    public bool Scouts { get; }

    /// <summary>Trained in a stable.</summary>
    public bool Rides => TrainedAt.Contains(BuildingTypes.Stable);

    public int DefenceFoot { get; }
    public int DefenceRiders { get; }

    /// <summary>Cells an hour.</summary>
    public int Speed { get; }

    public int Carry { get; }
    public int Upkeep { get; }
    public Goods Cost { get; }
    public int Time { get; }
    public Goods ResearchCost { get; }
    public int ResearchTime { get; }

    /// <summary>The types of building that train it.</summary>
    public IReadOnlyList<int> TrainedAt { get; }

    /// <summary>All that research needs.</summary>
    public IReadOnlyList<Requirement> Needs { get; }

    /// <summary>Seconds that training takes where time runs faster.</summary>
    public int TimeAt(int speed) => Time == 0 ? 0 : Math.Max(1, Time / speed);

    /// <summary>What a smithy asks for a level.</summary>
    public Goods UpgradeCost(int level) => Upkeep == 0 ? default : Goods.Of(Units.UpgradeCost(level, Cost.Amounts, Upkeep));
}
