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
        var attackers = attack.List("forces").Select(force => new PaperForce(force, attack, "offPoints")).ToList();
        var defenders = defence.List("forces").Select(force => new PaperForce(force, defence, "defPoints")).ToList();
        if (attackers.Count != 1 || attackers[0].Army.IsEmpty || defenders.Count == 0)
            throw new RefusedException("A battle needs an attacker and a defender.");

        var ground = Read(attack, defence, defenders[0].Army.Tribe);
        var battle = Battle.Fight(attackers[0].Army, [.. defenders.Select(force => force.Army)], ground, call.Text("type") == "raid");
        attackers[0].Bury(battle.Attacker, battle.AttackerLoss);
        defenders.ForEach(force => force.Bury(force.Army, battle.DefenderLoss));

        var sieged = Lines(call, battle, ground, defence);
        return new
        {
            attackers = new[] { attackers[0].Describe(sieged, killed: defenders.Sum(force => force.Fallen), battle.Trapped) },
            defenders = defenders.Select((force, i) => force.Describe(i == 0 ? [.. sieged, .. Caught(battle)] : [], attackers[0].Fallen)),
            statistics = new Dictionary<string, object>
            {
                ["1"] = Statistics(battle.Attack, attackers),
                ["2"] = Statistics(battle.Defence, defenders),
            },
        };
    }

    private static Ground Read(Call attack, Call defence, int tribe)
    {
        var wall = Catalogue.Buildings.FirstOrDefault(type => BuildingTypes.IsWall(type.Id) && type.Tribes.Contains(tribe));
        return new()
        {
            Wall = wall?.Id ?? 0,
            WallLevel = wall is null ? 0 : Math.Clamp(defence.Int("wall"), 0, wall.MaxLevel),
            Hardness = Catalogue.Tribe(tribe).WallHardness * (defence.Fraction("buildingMasterArtefact") is > 0 and var factor ? factor : 1),
            Guard = defence.Int("palace") > 0 ? (int)EffectOf(BuildingTypes.Palace, defence.Int("palace")) : Village.LeastGuard,
            FreeTraps = defence.Int("traps") > 0 ? (int)EffectOf(BuildingTypes.Trapper, defence.Int("traps")) : 0,
            AttackingPeople = attack.Int("population"),
            DefendingPeople = defence.Int("population"),
        };
    }

    private static double EffectOf(int building, int level)
    {
        var type = Catalogue.Building(building);
        return type.Effect(Math.Clamp(level, 1, type.MaxLevel));
    }

    private static List<object> Lines(Call call, Battle battle, Ground ground, Call defence)
    {
        var lines = new List<object>();
        if (battle.WallLevel < ground.WallLevel)
            lines.Add(new { type = "RAMS_RESULT", text = $"The wall fell from level {ground.WallLevel} to <strong class=\"negative\">{battle.WallLevel}</strong>.", buildingID = ground.Wall });
        if (battle.IsWon && call.Text("type") == "attack" && battle.Attacker.Units[Catapult - 1] is > 0 and var catapults)
        {
            var mason = defence.Int("stonemason") is > 0 and var level ? EffectOf(BuildingTypes.StonemasonsLodge, level) / 100 : 1;
            var hits = catapults - battle.Attacker.Losses(battle.AttackerLoss)[Catapult - 1];
            lines.Add(new { type = "CATAPULTS_RESULT", text = $"A building at level 10 would fall to <strong class=\"negative\">{Battle.AfterCatapults(10, hits, mason)}</strong>.", buildingID = 0 });
        }
        return lines;
    }

    private static IEnumerable<object> Caught(Battle battle) =>
        battle.Trapped.Sum() is > 0 and var caught ? [new { type = "TRAPS", text = $"{caught} attackers were caught in traps.", buildingID = BuildingTypes.Trapper }] : [];

    private static object Statistics(double strength, IReadOnlyList<PaperForce> forces) => new
    {
        combat_strength = Rounding.Whole(strength),
        supply_before = forces.Sum(force => force.Army.Upkeep),
        supply_lost = forces.Sum(force => force.Fallen),
        resources_lost = forces.Sum(force => force.Worth),
    };
}
