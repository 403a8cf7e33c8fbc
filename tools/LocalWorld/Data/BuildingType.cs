namespace Velmora.LocalWorld.Data;

/// <summary>What the world knows of one type of building.</summary>
public sealed class BuildingType
{
    private readonly Goods firstCost;
    private readonly double costGrowth;
    private readonly int people;
    private readonly int culture;

    /// <summary>By level, because whole worlds are counted with them.</summary>
    private readonly int[] peopleAt;

    private readonly double[] effectAt;

    internal BuildingType(Table.Row row)
    {
        Id = row.Int("id");
        Wording = row.Wording();
        Category = row.Int("category");
        SortIndex = row.Int("sort");
        MaxLevel = row.Int("max_level");
        Levels = row.Int("levels");
        BaseTime = row.Int("time");
        TimeFactor = (float)row.Number("time_factor");
        AdditionalTime = row.Int("time_add");
        Needs = Requirement.ReadGroups(row.Text("needs"));
        Tribes = row.Ints("tribes");
        PerVillage = row.Int("per_village");
        Restriction = row.Text("restriction");
        firstCost = row.Goods();
        costGrowth = row.Number("cost_growth");
        people = row.Int("people");
        culture = row.Int("culture");
        var effect = new EffectRule(row.Number("effect_1"), row.Text("effect_rule"));
        effectAt = [.. Enumerable.Range(0, Levels + 1).Select(effect.At)];
        peopleAt = new int[Levels + 1];
        for (var level = 1; level <= Levels; level++)
            peopleAt[level] = peopleAt[level - 1] + NewPeople(level);
    }

    public int Id { get; }
    public string Name => Wording;

    /// <summary>Its name in all languages, for what is read later.</summary>
    internal Wording Wording { get; }

    public int Category { get; }
    public int SortIndex { get; }

    /// <summary>The highest level outside the capital.</summary>
    public int MaxLevel { get; }

    /// <summary>The highest level of all.</summary>
    public int Levels { get; }

    public int BaseTime { get; }
    public float TimeFactor { get; }
    public int AdditionalTime { get; }
    public IReadOnlyList<IReadOnlyList<Requirement>> Needs { get; }
    public IReadOnlyList<int> Tribes { get; }

    /// <summary>How many may stand in one village; 0 for any number.</summary>
    public int PerVillage { get; }

    public string Restriction { get; }

    public bool IsField => BuildingTypes.IsField(Id);

    public Goods Cost(int level) => firstCost.Each(amount => (int)Rounding.To(amount * Math.Pow(costGrowth, level - 1), 5));

    /// <summary>Seconds that builders need for a level.</summary>
    public int Time(int level, int mainBuilding, int speed) =>
        Construction.Seconds(level, mainBuilding > 0, mainBuilding, BaseTime, AdditionalTime, TimeFactor, speed);

    /// <summary>The people who move in with a level.</summary>
    public int NewPeople(int level) => people == 0 ? 0 : people + (level - 1) / 5;

    public int People(int level) => peopleAt[level];

    /// <summary>Culture points a day.</summary>
    public int Culture(int level) => culture * level;

    public double Effect(int level) => effectAt[level];
}
