using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

/// <summary>Battles that only happen on paper, by the same rules as real ones.</summary>
internal static class SimulatorCommands
{
    private const int Catapult = 8;

    public static void AddTo(CommandTable table) => table.On("POST combatSimulator", Simulate);

    private static object Simulate(Call call)
    {
        Call attack = call.Part("attack"), defence = call.Part("defence");
        var attackers = attack.List("forces").Select(force => Read(force, attack)).ToList();
        var defenders = defence.List("forces").Select(force => Read(force, defence)).ToList();
        if (attackers.Count != 1 || attackers[0].IsEmpty || defenders.Count == 0)
            throw new RefusedException("A battle needs an attacker and a defender.");

        var tribe = defenders[0].Tribe;
        var wall = Catalogue.Buildings.FirstOrDefault(type => BuildingIds.IsWall(type.Id) && type.Tribes.Contains(tribe));
        var ground = new Ground
        {
            Wall = wall?.Id ?? 0,
            WallLevel = wall is null ? 0 : Math.Clamp(defence.Int("wall"), 0, wall.MaxLevel),
            Hardness = Catalogue.Tribe(tribe).WallHardness,
            Guard = defence.Int("palace") > 0 ? (int)Catalogue.Building(BuildingIds.Palace).Effect(defence.Int("palace")) : Village.LeastGuard,
            FreeTraps = defence.Int("traps"),
            AttackingPeople = attack.Int("population"),
            DefendingPeople = defence.Int("population"),
        };
        var battle = Battle.Fight(attackers[0], defenders, ground, call.Text("type") == "raid");
        return new
        {
            attackers = new[] { Side(battle.Attacker, attackers[0], battle.AttackerLoss, Lines(call, battle, ground, defence), battle.Trapped) },
            defenders = defenders.Select((army, i) => Side(army, army, battle.DefenderLoss, i == 0 ? Lines(call, battle, ground, defence) : [])),
            statistics = new Dictionary<string, object>
            {
                ["1"] = Statistics(battle.Attack, [attackers[0]], battle.AttackerLoss),
                ["2"] = Statistics(battle.Defence, defenders, battle.DefenderLoss),
            },
        };
    }

    private static Army Read(Call force, Call side)
    {
        var (troops, hero) = (force.Part("troops"), force.Part("hero"));
        var amounts = troops.Part("amounts").Units(11).Select(amount => Math.Max(0, amount)).ToArray();
        amounts[^1] = hero.Flag("enabled") ? 1 : 0;
        var tribe = force.Int("tribe");
        if (!Catalogue.Tribes.Any(known => known.Id == tribe))
            throw new RefusedException("Nobody knows this tribe.");
        return new Army(tribe, amounts)
        {
            Levels = troops.Part("levels").Units(8),
            HeroPower = 100 + hero.Int("strength") * (tribe == 1 ? 100 : 80),
            HeroRides = hero.Flag("horse"),
            Bonus = side.Int("allyBonus") + 0.2 * Math.Max(hero.Int("offPoints"), hero.Int("defPoints"))
                + (side.Flag("celebration") ? Catalogue.Building(BuildingIds.Brewery).Effect(Math.Max(1, side.Int("brewery"))) : 0),
        };
    }

    private static object Side(Army fighting, Army all, double loss, IEnumerable<object> lines, int[]? trapped = null) => new
    {
        troops = Describe(all.Units),
        casualties = Describe([.. fighting.Losses(loss).Select(dead => -dead)]),
        troopsCaptured = Describe(trapped ?? new int[11]),
        troopsWounded = Describe(new int[11]),
        reportLines = lines,
    };

    private static List<object> Lines(Call call, Battle battle, Ground ground, Call defence)
    {
        var lines = new List<object>();
        if (battle.WallLevel < ground.WallLevel)
            lines.Add(new { type = "RAMS_RESULT", text = $"The wall fell from level {ground.WallLevel} to {battle.WallLevel}.", buildingID = ground.Wall });
        if (battle.IsWon && call.Text("type") == "attack" && battle.Attacker.Units[Catapult - 1] is > 0 and var catapults)
        {
            var mason = defence.Int("stonemason") is > 0 and var level ? Catalogue.Building(BuildingIds.MasonsYard).Effect(level) / 100 : 1;
            var hits = catapults - battle.Attacker.Losses(battle.AttackerLoss)[Catapult - 1];
            lines.Add(new { type = "CATAPULTS_RESULT", text = $"A building at level 10 would fall to {Battle.AfterCatapults(10, hits, mason)}.", buildingID = 0 });
        }
        return lines;
    }

    private static object Statistics(double strength, IReadOnlyList<Army> armies, double loss) => new
    {
        combat_strength = Rounding.Whole(strength),
        supply_before = armies.Sum(army => army.Upkeep),
        supply_lost = armies.Sum(army => Strength.Upkeep(army.Tribe, army.Losses(loss))),
        resources_lost = armies.Sum(army => army.Losses(loss).Take(10).Select((dead, i) => dead == 0 ? 0 : dead * Catalogue.Unit(army.Tribe, i + 1).Cost.Sum).Sum()),
    };

    private static Dictionary<string, int> Describe(int[] units) => units.Select((amount, i) => (amount, i))
        .ToDictionary(entry => "t" + (entry.i + 1), entry => entry.amount);
}
