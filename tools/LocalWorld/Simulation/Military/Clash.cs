using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>One battle with all who were there and what became of them.</summary>
internal sealed class Clash(Village home, March march, Place place, Battle battle, List<Defender> defenders)
{
    public Village Home => home;
    public March March => march;
    public Place Place => place;

    /// <summary>Whose place it was when they came: it is he who is attacked and hears of it, even if it belongs to the winner now.</summary>
    public Player? Owner { get; } = place.Owner;

    public Battle Battle => battle;
    public List<Defender> Defenders => defenders;

    /// <summary>The attacker's dead, wounded, and those who go home.</summary>
    public int[] Dead { get; } = battle.AttackersDead;

    public int[] Wounded { get; set; } = new int[11];
    public int[] Survivors { get; } = [.. battle.Attacker.Units];

    /// <summary>The same for each of the defenders.</summary>
    public List<int[]> DefendersDead { get; } = [.. defenders.Select(defender => battle.DeadOf(defender.Army))];

    public int[] DefendersWounded { get; set; } = new int[11];

    public Goods Loot { get; set; }
    public int CarryMax { get; set; }

    /// <summary>What both sides read about walls, houses and loyalty.</summary>
    public List<string> Notes { get; } = [];

    public List<string> NotesForAttacker { get; } = [];

    /// <summary>What the defenders ate who fell, dead or wounded.</summary>
    public int Killed => defenders.Zip(DefendersDead, (defender, dead) => Strength.Upkeep(defender.Army.Tribe, dead)).Sum()
        + Strength.Upkeep(place.Village?.Tribe ?? home.Tribe, DefendersWounded);

    public int Fallen => Strength.Upkeep(home.Tribe, Dead) + Strength.Upkeep(home.Tribe, Wounded);
    public bool IsPlaceEmpty => defenders.TrueForAll(defender => defender.Standing.All(amount => amount == 0));
}
