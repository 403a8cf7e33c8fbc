using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation;

/// <summary>What a village brings in within an hour: wood, clay, iron, crop.</summary>
/// <param name="Fields">What the fields yield by themselves.</param>
/// <param name="Gold">What gold adds.</param>
/// <param name="Amounts">All together.</param>
public sealed record Production(int[] Fields, int[] Gold, int[] Amounts)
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
        for (var i = 0; i < 4; i++)
        {
            var fromHelpers = Helpers[i].Sum(type => Catalogue.Building(type).Effect(village.LevelOf(type)));
            var fromOases = gifts.Sum(oasis => oasis.Bonus[i] + Yields.ForWaterworks(oasis.Bonus[i], (float)waterworks));
            foreach (var field in village.Buildings.Where(building => building.Type == i + 1))
            {
                var own = (field.Level == 0 ? Yields.OnBareGround : (int)Catalogue.Building(field.Type).Effect(field.Level)) * speed;
                fields[i] += own;
                amounts[i] += own + Yields.Part(own, fromHelpers) + Yields.Part(own, fromOases);
            }
            amounts[i] += hero[i] * speed;
            if (owner.BonusUntil[i] > now)
                amounts[i] += gold[i] = Yields.ForGold(amounts[i]);
        }
        return new Production(fields, gold, amounts);
    }
}
