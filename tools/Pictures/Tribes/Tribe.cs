namespace Velmora.Pictures;

/// <summary>A tribe by the number that the game gives it, and who builds for it.</summary>
public sealed record Tribe(int Number, Func<int, int, Builder> Builders)
{
    public static readonly Tribe Roadwrights = new(1, static (seed, stage) => new Roadwrights(seed, stage));
    public static readonly Tribe ForestKin = new(2, static (seed, stage) => new ForestKin(seed, stage));
    public static readonly Tribe Greencloaks = new(3, static (seed, stage) => new Greencloaks(seed, stage));
    public static readonly Tribe RiverPeople = new(6, static (seed, stage) => new RiverPeople(seed, stage));
    public static readonly Tribe TentRiders = new(7, static (seed, stage) => new TentRiders(seed, stage));
    public static readonly Tribe ShieldKin = new(8, static (seed, stage) => new ShieldKin(seed, stage));

    /// <summary>The natives build like the forest kin, and what has no tribe like the first.</summary>
    public static Tribe Of(int number) => number switch
    {
        2 => ForestKin,
        3 => Greencloaks,
        5 => ForestKin with { Number = 5 },
        6 => RiverPeople,
        7 => TentRiders,
        8 => ShieldKin,
        _ => Roadwrights,
    };

    /// <param name="seed">For everything that looks like chance.</param>
    /// <param name="stage">0 for levels 1 to 4, then one more at the levels 5, 10 and 15.</param>
    public Builder MakeBuilder(int seed, int stage = 0) => Builders(seed, stage);
}
