using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation;

/// <summary>What a village brings in within an hour: wood, clay, iron, crop.</summary>
/// <param name="Fields">What the fields yield by themselves.</param>
/// <param name="Hero">What the hero adds, if he lives here.</param>
/// <param name="Gold">What gold adds.</param>
/// <param name="Amounts">All together.</param>
public sealed record Production(int[] Fields, int[] Hero, int[] Gold, int[] Amounts)
{
    /// <summary>The buildings that help each field; a mill helps before a bakery does.</summary>
    private static readonly int[][] Helpers =
    [
        [BuildingTypes.Sawmill], [BuildingTypes.Brickyard], [BuildingTypes.IronFoundry], [BuildingTypes.GrainMill, BuildingTypes.Bakery],
    ];

    public static Production Of(Village village, Player owner, IEnumerable<Oasis> oases, int speed, long now)
    {
        int[] fields = new int[4], gold = new int[4], amounts = new int[4];
        var gifts = oases.ToArray();
        var waterworks = gifts.Length > 0 && village.LevelOf(BuildingTypes.Waterworks) is > 0 and var level ? Catalogue.Building(BuildingTypes.Waterworks).Effect(level) : 0;
        var hero = owner.Hero.HomeId == village.Id ? HeroBook.Production(owner).Amounts : new int[4];
        double[] fromHelpers = new double[4], fromOases = new double[4];
        for (var i = 0; i < 4; i++)
        {
            foreach (var type in Helpers[i])
                fromHelpers[i] += Catalogue.Building(type).Effect(village.LevelOf(type));
            foreach (var oasis in gifts)
                fromOases[i] += oasis.Bonus[i] + Yields.ForWaterworks(oasis.Bonus[i], (float)waterworks);
        }

        foreach (var field in village.Buildings)
        {
            if (!BuildingTypes.IsField(field.Type))
                continue;
            var i = field.Type - 1;
            var own = (field.Level == 0 ? Yields.OnBareGround : (int)Catalogue.Building(field.Type).Effect(field.Level)) * speed;
            fields[i] += own;
            amounts[i] += own + Yields.Part(own, fromHelpers[i]) + Yields.Part(own, fromOases[i]);
        }

        for (var i = 0; i < 4; i++)
        {
            amounts[i] += hero[i] *= speed;
            if (owner.BonusUntil[i] > now)
                amounts[i] += gold[i] = Yields.ForGold(amounts[i]);
        }
        return new Production(fields, hero, gold, amounts);
    }
}
