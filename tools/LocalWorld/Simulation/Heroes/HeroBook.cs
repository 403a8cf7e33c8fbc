using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Heroes;

/// <summary>What heroes can do, and what battles do to them.</summary>
public sealed class HeroBook(GameWorld world)
{
    private const int WornOut = 90;

    /// <summary>What a point makes in an hour: of each resource, or of one alone.</summary>
    public static readonly int[] PointWorth = [4, 14];

    public static int Power(Player player) =>
        HeroPower.Bare + HeroPower.OfPoint(player.Tribe) * player.Hero.Points[0] + Worn(player, "MORE_FIGHTING_STRENGTH");

    public static double AttackBonus(Player player) => HeroPower.BonusOfPoint * player.Hero.Points[1];

    public static double DefenceBonus(Player player) => HeroPower.BonusOfPoint * player.Hero.Points[2];

    /// <summary>What all that he wears adds together.</summary>
    public static int Worn(Player player, string effect) =>
        player.Hero.Items.Where(item => item.IsWorn).Sum(item => ItemType.All[item.Type].Effect(effect));

    public static bool Rides(Player player) => player.Hero.Items.Exists(item => item.IsWorn && ItemType.All[item.Type].Slot == "horse");

    /// <summary>What he makes in an hour, if he makes one resource (1 to 4) or some of each (0).</summary>
    public static int ProductionIf(Player player, int resource) => player.Hero.Points[3] * PointWorth[resource == 0 ? 0 : 1];

    public static Goods Production(Player player)
    {
        if (player.Hero.IsDead)
            return default;
        var amount = ProductionIf(player, player.Hero.Resource);
        return player.Hero.Resource == 0 ? Goods.All(amount) : Offers.Single(player.Hero.Resource - 1, amount);
    }

    public static ItemType? Weapon(Player player) =>
        player.Hero.Items.Where(item => item.IsWorn).Select(item => ItemType.All[item.Type]).FirstOrDefault(item => item.Unit > 0);

    /// <summary>Cells an hour.</summary>
    public int Speed(Player player) => (Hero.Speed + (Rides(player) ? Worn(player, "MORE_MOUNTED_HERO_SPEED") : 0)) * world.Speed;

    /// <summary>Health in per cent that comes back in a day.</summary>
    public static int Recovery(Player player) => Hero.Recovery + Worn(player, "MORE_HEALTH_POINTS");

    public double Health(Player player) => player.Hero.IsDead
        ? 0
        : Math.Min(100, player.Hero.Health + Recovery(player) * (double)(world.Now - player.Hero.HealthAt) / Duration.Day);

    public void SetHealth(Player player, double health) => (player.Hero.Health, player.Hero.HealthAt) = (Math.Clamp(health, 0, 100), world.Now);

    public static void Learn(Player player, int experience) =>
        player.HeroExperience += experience + Rounding.Whole(experience * Worn(player, "MORE_EXPERIENCE") / 100.0);

    /// <summary>A battle costs health by the share that his side lost.</summary>
    /// <returns>The health that he lost.</returns>
    public int Fight(Player player, double loss) => Hurt(player, Injury(loss, Worn(player, "LESS_DAMAGE")));

    /// <summary>The health that a battle costs.</summary>
    public static int Injury(double loss, int protection) => Math.Max(0, Rounding.Whole(WornOut * loss) - protection);

    public int Hurt(Player player, int damage)
    {
        SetHealth(player, Health(player) - damage);
        player.Hero.IsDead = player.Hero.Health <= 0;
        return damage;
    }
}
