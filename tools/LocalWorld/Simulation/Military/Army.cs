using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>Troops of one tribe on one side of a battle, with all that makes them stronger.</summary>
/// <param name="Units">1 to 10, then the hero.</param>
internal sealed record Army(int Tribe, int[] Units)
{
    /// <summary>Smithy levels of units 1 to 10; none for plain ones.</summary>
    public IReadOnlyList<int> Levels { get; init; } = [];

    public double HeroPower { get; init; } = 100;
    public bool HeroRides { get; init; }

    /// <summary>The unit that the hero's weapon makes stronger, and by how much; 0 for none.</summary>
    public int ArmedUnit { get; init; }

    public int Armament { get; init; }

    /// <summary>What the hero and all others add to the whole army, in per cent.</summary>
    public double Bonus { get; init; }

    public int Upkeep => Strength.Upkeep(Tribe, Units);

    public bool HasHero => Units[^1] > 0;

    public bool IsEmpty => Units.All(amount => amount == 0);

    /// <summary>The strength of those on foot and of the riders.</summary>
    public (double Foot, double Riders) Attack()
    {
        double foot = 0, riders = 0;
        foreach (var (unit, amount, factor, weapon) in Kinds())
        {
            if (unit.Rides)
                riders += amount * (unit.Attack * factor + weapon);
            else
                foot += amount * (unit.Attack * factor + weapon);
        }
        if (Units[^1] > 0)
            (foot, riders) = HeroRides ? (foot, riders + HeroPower) : (foot + HeroPower, riders);
        return (foot * (1 + Bonus / 100), riders * (1 + Bonus / 100));
    }

    /// <param name="wall">What the wall adds for each crop that a defender eats.</param>
    public (double AgainstFoot, double AgainstRiders) Defence(double wall)
    {
        double foot = 0, riders = 0;
        foreach (var (unit, amount, factor, weapon) in Kinds())
        {
            foot += amount * (unit.DefenceFoot * factor + weapon + wall * unit.Upkeep);
            riders += amount * (unit.DefenceRiders * factor + weapon + wall * unit.Upkeep);
        }
        var hero = Units[^1] > 0 ? HeroPower : 0;
        return ((foot + hero) * (1 + Bonus / 100), (riders + hero) * (1 + Bonus / 100));
    }

    /// <summary>What its scouts count for against those of others.</summary>
    public double Scouts => Kinds().Where(kind => kind.Unit.Scouts).Sum(kind => kind.Amount * kind.Factor);

    /// <summary>Whether nobody fights, because all have only come to look.</summary>
    public bool IsScouting => !IsEmpty && Units[^1] == 0 && Kinds().All(kind => kind.Unit.Scouts);

    /// <summary>How many of each kind a loss takes, each rounded by itself. A hero loses health instead.</summary>
    public int[] Losses(double share) => [.. Units.Select((amount, i) => i < 10 ? Math.Min(amount, Rounding.Whole(amount * share)) : 0)];

    /// <summary>The same for the beaten: their whole number is rounded up, so that not even one man alone can lose without a loss.</summary>
    public int[] LossesOfBeaten(double share)
    {
        int[] dead = [.. Units.Select((amount, i) => i < 10 ? (int)(amount * share) : 0)];
        // On paper there may be more of them than an int can count.
        var more = (int)(Math.Ceiling(Math.Round(Units.Take(10).Sum(static amount => (double)amount) * share, 6)) - dead.Sum(static amount => (double)amount));
        foreach (var i in Enumerable.Range(0, 10).Where(i => dead[i] < Units[i]).OrderByDescending(i => Units[i] * share - dead[i]).Take(more))
            dead[i]++;
        return dead;
    }

    public int Carry() => Units.Select((amount, i) => amount * (amount == 0 ? 0 : Catalogue.Unit(Tribe, i + 1).Carry)).Sum();

    private IEnumerable<(UnitType Unit, int Amount, double Factor, int Weapon)> Kinds()
    {
        for (var i = 0; i < 10; i++)
        {
            if (Units[i] > 0)
                yield return (Catalogue.Unit(Tribe, i + 1), Units[i], Rules.Units.Sharpened(1, i < Levels.Count ? Levels[i] : 0), ArmedUnit == i + 1 ? Armament : 0);
        }
    }
}
