namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>Puts armies together, with all that their owners do for them.</summary>
internal sealed class Muster(GameWorld world)
{
    public Army Attackers(Village home, int[] units, Place target)
    {
        var owner = world.Owner(home);
        var hero = units[^1] > 0 ? HeroBook.AttackBonus(owner) + (target.IsWild ? HeroBook.Worn(owner, "MORE_ATTACK_NATIVES") : 0) : 0;
        return Plain(home, units) with { Bonus = world.SmithyBonus(owner) + world.FestivalBonus(owner) + hero };
    }

    /// <summary>All who defend a place: the units are those that stand there, and lose their dead.</summary>
    public List<Defender> Defenders(Place place)
    {
        var all = new List<Defender>();
        if (place.Village is { } village)
        {
            // A hero who hides leaves the fight to the others.
            var hides = village.Troops[^1] > 0 && world.Owner(village).Hero.Hides;
            all.Add(Defend(village, village.Troops, hides ? [.. village.Troops[..10], 0] : village.Troops));
            if (village.Animals.Sum() > 0)
                all.Add(new Defender(null, village.Animals, new Army(Tribes.Nature, [.. village.Animals])));
        }
        foreach (var guest in place.Guests?.Where(guest => !guest.IsCaptive) ?? [])
            all.Add(Defend(world.FindVillage(guest.HomeId)!, guest.Units, guest.Units));
        if (place.IsWild)
        {
            int[] animals = [.. world.Wilderness.Animals(place.Oasis!), 0];
            all.Add(new Defender(null, animals, new Army(Tribes.Nature, (int[])animals.Clone())));
        }
        return all;
    }

    private Defender Defend(Village home, int[] standing, int[] fighting) => new(home, standing, Plain(home, (int[])fighting.Clone()) with
    {
        Bonus = world.SmithyBonus(world.Owner(home)) + (fighting[^1] > 0 ? HeroBook.DefenceBonus(world.Owner(home)) : 0),
    });

    private Army Plain(Village home, int[] units)
    {
        var owner = world.Owner(home);
        var army = new Army(home.Tribe, units) { Levels = home.UnitLevels };
        if (units[^1] == 0)
            return army;

        var weapon = HeroBook.Weapon(owner);
        return army with
        {
            HeroPower = HeroBook.Power(owner),
            HeroRides = HeroBook.Rides(owner),
            ArmedUnit = weapon?.Tribe == home.Tribe ? weapon.Unit : 0,
            Armament = weapon?.Effect("MORE_UNIT_ATTACK_DEFENCE") ?? 0,
        };
    }
}

/// <param name="Home">None for animals.</param>
/// <param name="Standing">The troops as they are kept, which a battle changes.</param>
internal sealed record Defender(Village? Home, int[] Standing, Army Army);
