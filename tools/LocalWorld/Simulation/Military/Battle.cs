using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>How a battle goes. Knows no villages: armies and ground in, losses out.</summary>
internal sealed class Battle
{
    /// <summary>A raid ends when the weaker side has lost this share.</summary>
    private const double RaidLoss = 0.3;

    /// <summary>A target for catapults that don't care.</summary>
    public const int AnyBuilding = 99;

    private Battle(Army attacker, int[] trapped, Ground ground) => (Attacker, Trapped, WallLevel) = (attacker, trapped, ground.WallLevel);

    /// <summary>Those who fight: all but the trapped ones.</summary>
    public Army Attacker { get; }

    public int[] Trapped { get; }
    public double Attack { get; private set; }
    public double Defence { get; private set; }
    public int WallLevel { get; private set; }
    public bool IsWon => Attack > Defence;

    /// <summary>The weaker side's strength against the stronger one's.</summary>
    public double Ratio => Math.Max(Attack, Defence) is > 0 and var most ? Math.Min(Attack, Defence) / most : 0;

    public double AttackerLoss { get; private set; }
    public double DefenderLoss { get; private set; }

    public int[] AttackersDead => IsWon ? Attacker.Losses(AttackerLoss) : Attacker.LossesOfBeaten(AttackerLoss);

    public int[] DeadOf(Army defender) => IsWon ? defender.LossesOfBeaten(DefenderLoss) : defender.Losses(DefenderLoss);

    public static Battle Fight(Army attacker, IReadOnlyList<Army> defenders, Ground ground, bool isRaid)
    {
        var trapped = Share.Evenly(ground.FreeTraps, [.. attacker.Units[..10], 0]);
        var battle = new Battle(attacker with { Units = [.. attacker.Units.Select((amount, i) => amount - trapped[i])] }, trapped, ground);
        if (battle.Attacker.IsEmpty)
            return battle;

        isRaid &= !ground.IsWild;
        battle.Measure(defenders, ground);
        if (!isRaid && ground.WallLevel > 0 && battle.Attacker.Units[Velmora.Rules.Units.Ram - 1] is > 0 and var rams)
        {
            battle.WallLevel = AfterRams(ground.WallLevel, rams * battle.Attack / (battle.Attack + battle.Defence), ground.Hardness);
            battle.Measure(defenders, ground);
        }
        battle.Count(isRaid);
        return battle;
    }

    /// <summary>Rams take the wall down level by level, as long as their strength pays for the next one.</summary>
    public static int AfterRams(int level, double points, double hardness)
    {
        while (level > 0 && points >= hardness * level / 2)
            points -= hardness * level-- / 2;
        return level;
    }

    /// <summary>The same for catapults and any other building.</summary>
    /// <param name="durability">1, or more where masons have been at work.</param>
    public static int AfterCatapults(int level, double points, double durability)
    {
        while (level > 0 && points >= (1 + level / 2.0) * durability)
            points -= (1 + level-- / 2.0) * durability;
        return level;
    }

    /// <summary>How well houses stand up to catapults.</summary>
    /// <param name="lodge">The level of the stonemason's lodge.</param>
    /// <param name="artefact">A factor.</param>
    public static double Durability(int lodge, double artefact) =>
        artefact * (lodge > 0 ? Catalogue.Building(BuildingTypes.StonemasonsLodge).Effect(lodge) / 100 : 1);

    /// <summary>The types of building that catapults really fire at; each gets the same share of the shots.</summary>
    /// <param name="chosen">0 for none.</param>
    /// <param name="isBlind">Nobody aims: his drink or an artefact keeps him from it.</param>
    public static int[] Aims(IEnumerable<int> chosen, bool isBlind)
    {
        int[] aims = [.. chosen.Where(target => target > 0).Select(target => isBlind ? AnyBuilding : target)];
        return aims.Length > 0 ? aims : [AnyBuilding];
    }

    /// <summary>Scouts only fight scouts: the share of the attacking ones that is caught.</summary>
    public static double ScoutLoss(double attacking, double defending) =>
        defending <= 0 ? 0 : defending >= attacking ? 1 : StrongerLoss(defending / attacking);

    private static double StrongerLoss(double ratio) => 1 - Math.Sqrt(1 - ratio * ratio);

    private void Measure(IReadOnlyList<Army> defenders, Ground ground)
    {
        var (foot, riders) = Attacker.Attack();
        Attack = foot + riders;
        var wall = WallLevel > 0 ? Catalogue.Building(ground.Wall).Effect(WallLevel) : 0;
        double againstFoot = 0, againstRiders = 0;
        foreach (var army in defenders)
        {
            var (one, other) = army.Defence(wall);
            againstFoot += one;
            againstRiders += other;
        }
        var met = Attack > 0 ? (foot * againstFoot + riders * againstRiders) / Attack : (againstFoot + againstRiders) / 2;
        Defence = (met + ground.Guard) * Courage(ground);
    }

    private static double Courage(Ground ground) => ground.DefendingPeople <= 0
        ? 1
        : 1 + Math.Clamp(5 * ((double)ground.AttackingPeople / ground.DefendingPeople - 2), 0, 25) / 100;

    private void Count(bool isRaid)
    {
        var weaker = isRaid ? RaidLoss : 1;
        var stronger = isRaid ? 1 - Math.Sqrt(1 - (1 - (1 - RaidLoss) * (1 - RaidLoss)) * Ratio * Ratio) : StrongerLoss(Ratio);
        (AttackerLoss, DefenderLoss) = IsWon ? (stronger, weaker) : (weaker, stronger);
    }
}
