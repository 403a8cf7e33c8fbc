/*
 * Answers the combat simulator from the numbers in the request, without using villages or armies
 * of the world. Simulate builds a PaperForce for each army and hands over to Scout if the attacker
 * only scouts, otherwise to Fight. Both ask Battle for the losses and bury them in the forces
 * before Answer is called, because Answer reads the losses back from there. For a fight, Read
 * describes the ground beforehand and Shoot works out what the surviving catapults would hit.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

/// <summary>Battles that only happen on paper, by the same rules as real ones.</summary>
internal static class SimulatorCommands
{
    /// <summary>How high a house stands of which nothing is known.</summary>
    private const int UsualLevel = 10;

    public static void AddTo(CommandTable table) => table.On("POST combatSimulator", Simulate);

    private static object Simulate(Call call)
    {
        Call attack = call.Part("attack"), defence = call.Part("defence");
        // The defenders come first, because the attacker's bonus depends on whether they are wild.
        // ToList matters: the forces remember their dead, and a lazy query would create new ones
        // without losses at each reading.
        var defenders = defence.List("forces").Select(force => new PaperForce(force, defence, isAttacker: false)).ToList();
        var attackers = attack.List("forces").Select(force => new PaperForce(force, attack, isAttacker: true, hunts: IsWild(defenders))).ToList();
        // There must be exactly one attacking army with troops in it. A defender may be without
        // troops but has to be named.
        if (attackers.Count != 1 || attackers[0].Army.IsEmpty || defenders.Count == 0)
            throw new RefusedException("A battle needs an attacker and a defender.");
        return attackers[0].Army.IsScouting
            ? Scout(attackers[0], defenders, Factor(attack, "spyArtefact"), Factor(defence, "spyArtefact"))
            : Fight(call, attackers[0], defenders);
    }

    private static object Fight(Call call, PaperForce attacker, List<PaperForce> defenders)
    {
        Call attack = call.Part("attack"), defence = call.Part("defence");
        // Wild ground has nothing but its mark. Elsewhere the tribe of the first defender decides
        // which wall and which buildings count.
        var ground = IsWild(defenders) ? new Ground { IsWild = true } : Read(attack, defence, defenders[0].Army.Tribe);
        var battle = Battle.Fight(attacker.Army, [.. defenders.Select(force => force.Army)], ground, call.Text("type") == "raid");
        attacker.Bury(battle.AttackersDead, battle.AttackerLoss);
        // Each defender has dead of his own, but the same share of loss for his hero's injury.
        defenders.ForEach(force => force.Bury(battle.DeadOf(force.Army), battle.DefenderLoss));

        // The rams get a line only if the wall ends lower than it began.
        var sieged = battle.WallLevel < ground.WallLevel
            ? [Line("RAMS_RESULT", Fall(Catalogue.Building(ground.Wall).Name, ground.WallLevel, battle.WallLevel), ground.Wall)]
            : new List<object>();
        // Unit numbers count from one and the arrays from zero. Of 20 catapults with 5 lost, 15
        // shoot.
        var catapults = battle.Attacker.Units[Units.Catapult - 1] - battle.AttackersDead[Units.Catapult - 1];
        // Buildings are only hit after a won attack of the type "attack" on ground that is not
        // wild, and by catapults that are left.
        if (battle.IsWon && catapults > 0 && call.Text("type") == "attack" && !ground.IsWild)
            sieged.AddRange(Shoot(catapults, attacker.Targets, defenders[0].Army.Tribe, attack.Flag("celebration") && attack.Int("brewery") > 0, defence));
        return Answer(attacker, defenders, sieged, battle.Attack, battle.Defence, battle.Trapped);
    }

    /// <summary>
    /// Only the first defender is looked at. The pattern is false for an empty list, so this may be
    /// asked before the number of defenders is checked.
    /// </summary>
    private static bool IsWild(List<PaperForce> defenders) => defenders is [{ Army.Tribe: Tribes.Nature }, ..];

    /// <summary>Scouts are only met by scouts, and those lose nobody.</summary>
    private static object Scout(PaperForce attacker, List<PaperForce> defenders, double sight, double watchfulness)
    {
        var (scouts, guards) = (attacker.Army.Scouts * sight, defenders.Sum(force => force.Army.Scouts) * watchfulness);
        var loss = Battle.ScoutLoss(scouts, guards);
        // Only the attacker is buried; the defenders keep their zeros, and their heroes gain no
        // experience.
        attacker.Bury(attacker.Army.Losses(loss), loss);
        return Answer(attacker, defenders, [], scouts, guards, new int[11]);
    }

    private static object Answer(PaperForce attacker, List<PaperForce> defenders, List<object> sieged, double attack, double defence, int[] trapped)
    {
        // Without trapped men there is no line about traps.
        IEnumerable<object> caught = trapped.Sum() is > 0 and var men
            ? [Line("TRAPS", new Wording($"Attackers caught in traps: {men}.", $"Angreifer in Fallen: {men}."), BuildingTypes.Trapper)]
            : [];
        // Both sides read about the siege, but of the defenders only the first, who alone reads
        // about the traps. The attacking hero is credited with the fallen of all defenders
        // together, and each defending hero with all fallen attackers, undivided.
        return new
        {
            attackers = new[] { attacker.Describe(sieged, killed: Together(defenders, static force => force.Fallen), trapped) },
            defenders = defenders.Select((force, i) => force.Describe(i == 0 ? [.. sieged, .. caught] : [], attacker.Fallen)),
            statistics = new Dictionary<string, object> { ["1"] = Statistics(attack, [attacker]), ["2"] = Statistics(defence, defenders) },
        };
    }

    private static Ground Read(Call attack, Call defence, int tribe)
    {
        // Null if the tribe has no wall; building and level are then both zero.
        var wall = Catalogue.Buildings.FirstOrDefault(type => BuildingTypes.IsWall(type.Id) && type.Tribes.Contains(tribe));
        // A wall level above the highest is lowered to it. A palace gives its own guard, an
        // inhabited place without one the least guard, and an empty place none. Traps only count
        // for a tribe that can build the trapper. Levels of zero are sorted out before EffectOf,
        // which would treat them as 1.
        return new()
        {
            Wall = wall?.Id ?? 0,
            WallLevel = wall is null ? 0 : Math.Clamp(defence.Int("wall"), 0, wall.MaxLevel),
            Hardness = Catalogue.Tribe(tribe).WallHardness * Factor(defence, "buildingMasterArtefact"),
            Guard = defence.Int("palace") > 0 ? (int)EffectOf(BuildingTypes.Palace, defence.Int("palace")) : IsInhabited(defence) ? Village.LeastGuard : 0,
            FreeTraps = defence.Int("traps") > 0 && Catalogue.Building(BuildingTypes.Trapper).Tribes.Contains(tribe) ? (int)EffectOf(BuildingTypes.Trapper, defence.Int("traps")) : 0,
            AttackingPeople = attack.Int("population"),
            DefendingPeople = defence.Int("population"),
        };
    }

    /// <summary>Where nobody lives, as in an oasis, nobody but the troops defends it.</summary>
    private static bool IsInhabited(Call side) => !side.Says("population") || side.Int("population") > 0;

    /// <summary>
    /// A missing, zero or negative factor becomes 1, which leaves the product unchanged.
    /// </summary>
    private static double Factor(Call side, string artefact) => side.Fraction(artefact) is > 0 and var factor ? factor : 1;

    /// <summary>The simulator offers more levels than some buildings have: then it is that of the highest.</summary>
    internal static double EffectOf(int building, int level)
    {
        var type = Catalogue.Building(building);
        // A level below 1 counts as 1, so callers have to rule out a building that does not stand.
        return type.Effect(Math.Clamp(level, 1, type.MaxLevel));
    }

    /// <summary>One line for each building that the surviving catapults aim at.</summary>
    private static IEnumerable<object> Shoot(int catapults, IEnumerable<int> targets, int tribe, bool isDrunk, Call defence)
    {
        // Capped at the highest level but, unlike in EffectOf, not raised: zero stays zero.
        var lodge = Math.Min(defence.Int("stonemason"), Catalogue.Building(BuildingTypes.StonemasonsLodge).MaxLevel);
        var durability = Battle.Durability(lodge, Factor(defence, "buildingMasterArtefact"));
        // A target that cannot be hit becomes any building, so its share of the catapults still
        // shoots.
        var aims = Battle.Aims(targets.Select(target => CatapultTargets.CanBeHit(target, tribe, false, false, false) ? target : Battle.AnyBuilding), isDrunk);
        // The catapults are divided evenly among the aims, and the cast keeps the fraction: 15 on
        // two aims are 7.5 each.
        return aims.Select(target =>
        {
            // The request only tells the level of the palace, which is used for any seat; for
            // every other target the usual level is assumed.
            var level = BuildingTypes.IsSeat(target) && defence.Int("palace") is > 0 and var known ? known : UsualLevel;
            var name = Catalogue.FindBuilding(target)?.Name ?? new Wording("Some building", "Irgendein Gebäude");
            return Line("CATAPULTS_RESULT", Fall(name, level, Battle.AfterCatapults(level, (double)catapults / aims.Length, durability)), target == Battle.AnyBuilding ? 0 : target);
        });
    }

    /// <summary>
    /// The wording for no damage only serves catapults, since a wall that held gets no line.
    /// </summary>
    private static string Fall(string building, int from, int to) => from == to
        ? new Wording($"{building} would not be damaged.", $"{building}: unbeschädigt.")
        : new Wording(
            $"{building} would fall from level {from} to <strong class=\"negative\">{to}</strong>.",
            $"{building}: von Stufe {from} auf <strong class=\"negative\">{to}</strong>.");

    private static object Line(string type, string text, int building) => new { type, text, buildingID = building };

    /// <summary>
    /// The supply before the battle is that of the whole army, the losses are those noted by Bury.
    /// </summary>
    private static object Statistics(double strength, IReadOnlyList<PaperForce> forces) => new
    {
        combat_strength = Rounding.Whole(strength),
        supply_before = Together(forces, static force => force.Army.Upkeep),
        supply_lost = Together(forces, static force => force.Fallen),
        resources_lost = Together(forces, static force => force.Worth),
    };

    /// <summary>
    /// The counts are widened to long before they are added up, so that large armies do not
    /// overflow on the way.
    /// </summary>
    private static int Together(IEnumerable<PaperForce> forces, Func<PaperForce, int> count) => Amounts.Together(forces.Select(force => (long)count(force)));
}
