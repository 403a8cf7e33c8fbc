/*
 * Turns one army of a simulator request into an Army that the battle rules can use, and keeps what
 * the battle does to it. The constructor reads troops, hero, items and bonuses; Bury then stores
 * the dead, the hero's injury and the revived, and Describe writes the outcome. Fallen, Worth and
 * Describe read what Bury stored, so it has to come first for a force that loses anything. Unit
 * arrays have eleven places, the hero being the last.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

/// <summary>One army of a battle on paper, with what its hero carries, and what becomes of both.</summary>
internal sealed class PaperForce
{
    private readonly int health;
    private readonly IReadOnlyList<ItemType> worn;
    private readonly (int Type, int Amount) bag;
    private int[] dead = new int[11];
    private int[] revived = new int[11];
    private int hurt;
    private bool hasFought;

    /// <param name="hunts">It attacks animals in the wild.</param>
    public PaperForce(Call force, Call side, bool isAttacker, bool hunts = false)
    {
        var (troops, hero, tribe) = (force.Part("troops"), force.Part("hero"), force.Int("tribe"));
        if (!Catalogue.Tribes.Any(known => known.Id == tribe))
            throw new RefusedException("Nobody knows this tribe.");

        var things = hero.Part("selectedItems");
        // An empty slot or an unknown item number yields null, which OfType drops, so worn holds
        // known items only.
        worn = [.. new[] { "body", "leftHand", "rightHand" }.Select(slot => ItemType.All.GetValueOrDefault(things.Part(slot).Int("itemTypeId"))).OfType<ItemType>()];
        bag = (things.Part("bag").Int("itemTypeId"), things.Part("bag").Int("amount"));
        health = hero.Int("health");

        // A hero without health stays out: he adds no eleventh unit, no weapon and no points to
        // the bonus.
        var fights = hero.Flag("enabled") && health > 0;
        var weapon = fights ? worn.FirstOrDefault(item => item.Tribe == tribe && item.Unit > 0) : null;
        // Negative amounts count as zero. Bonus is in percent, so an allyBonus of 0.1 adds 10. The
        // brewery's level is tested before EffectOf is asked, because that would raise a level of
        // zero to 1.
        Army = new Army(tribe, [.. troops.Part("amounts").Units(10).Select(amount => Math.Max(0, amount)), fights ? 1 : 0])
        {
            Levels = troops.Part("levels").Units(8),
            HeroPower = hero.Int("power") + Worn("MORE_FIGHTING_STRENGTH"),
            HeroRides = hero.Flag("horse"),
            ArmedUnit = weapon?.Unit ?? 0,
            Armament = weapon?.Effect("MORE_UNIT_ATTACK_DEFENCE") ?? 0,
            Bonus = side.Fraction("allyBonus") * 100
                + (fights ? HeroPower.BonusOfPoint * hero.Int(isAttacker ? "offPoints" : "defPoints") + (hunts ? Worn("MORE_ATTACK_NATIVES") : 0) : 0)
                + (side.Flag("celebration") && side.Int("brewery") > 0 ? SimulatorCommands.EffectOf(BuildingTypes.Brewery, side.Int("brewery")) : 0),
        };
        Targets = [.. force.Numbers("catapultTargets")];
    }

    public Army Army { get; }

    /// <summary>What its catapults aim at.</summary>
    public IReadOnlyList<int> Targets { get; }

    /// <summary>What the dead ate.</summary>
    public int Fallen => Strength.Upkeep(Army.Tribe, dead);

    /// <summary>What the dead have cost.</summary>
    public int Worth => Amounts.Together(dead.Take(10).Select((amount, i) => amount == 0 ? 0 : (long)amount * Catalogue.Unit(Army.Tribe, i + 1).Cost.Sum));

    /// <summary>
    /// Keeps the given array itself and may set its last entry, so the caller's array shows the
    /// hero's death too.
    /// </summary>
    public void Bury(int[] fallen, double loss)
    {
        (dead, hasFought) = (fallen, true);
        if (!Army.HasHero)
            return;
        // The injury cannot exceed the health he had. With 30 health and an injury of 45, hurt is
        // 30, which equals his health, and he dies; with an injury of 20 he lives, and what is in
        // his bag may bring back some of the dead. A dead hero revives nobody.
        hurt = Math.Min(health, HeroBook.Injury(loss, Worn("LESS_DAMAGE")));
        if (hurt == health)
            dead[^1] = 1;
        else
            Remedies.Save(bag.Type, bag.Amount, dead).CopyTo(revived, 0);
    }

    /// <summary>
    /// Casualties are written as negative numbers. The hero gets killed as experience only if Bury
    /// was called, so a force that was never buried reports none.
    /// </summary>
    public object Describe(IEnumerable<object> lines, int killed, int[]? trapped = null) => new
    {
        troops = Write(Army.Units),
        casualties = Write([.. dead.Select(amount => -amount)]),
        revives = Write(revived),
        troopsCaptured = Write(trapped ?? new int[11]),
        troopsWounded = Write(new int[11]),
        reportLines = hurt > 0
            ? [.. lines, new { type = "HERO_LOST_HEALTH", text = Pain, buildingID = 0 }]
            : lines,
        hero = !Army.HasHero ? null : new { healthLoss = hurt, isAlive = dead[^1] == 0, xpPoints = hasFought ? killed : 0 },
    };

    private string Pain => new Wording(
        $"The hero loses <strong class=\"negative\">{hurt}%</strong> health.",
        $"Der Held verliert <strong class=\"negative\">{hurt} %</strong> seiner Gesundheit.");

    /// <summary>
    /// Keys count from one: index 0 becomes t1 and the hero at index 10 becomes t11.
    /// </summary>
    private static Dictionary<string, int> Write(int[] units) => units.Select((amount, i) => (amount, i))
        .ToDictionary(entry => "t" + (entry.i + 1), entry => entry.amount);

    private int Worn(string effect) => worn.Sum(item => item.Effect(effect));
}
