using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation;

/// <summary>What a village brings in within an hour: wood, clay, iron, crop.</summary>
/// <param name="Fields">What the fields yield by themselves.</param>
/// <param name="Amounts">The same with all that helps them.</param>
/// <param name="Boosted">Which of the four grow faster for gold.</param>
public sealed record Production(int[] Fields, int[] Amounts, bool[] Boosted)
{
    /// <summary>What gold adds, in per cent.</summary>
    public const int Boost = 25;

    private const int OnBareGround = 3;

    /// <summary>The buildings that help each field; a mill helps before a bakery does.</summary>
    private static readonly int[][] Helpers =
    [
        [BuildingTypes.Sawmill], [BuildingTypes.Brickyard], [BuildingTypes.IronFoundry], [BuildingTypes.GrainMill, BuildingTypes.Bakery],
    ];

    public static Production Of(Village village, Player owner, IEnumerable<Oasis> oases, int speed, long now)
    {
        var fields = new int[4];
        var amounts = new int[4];
        var boosted = owner.BonusUntil.Select(until => until > now).ToArray();
        var gifts = oases.ToArray();
        for (var i = 0; i < 4; i++)
        {
            var percent = Helpers[i].Sum(type => Catalogue.Building(type).Effect(village.LevelOf(type)))
                + gifts.Sum(oasis => oasis.Bonus[i]) + (boosted[i] ? Boost : 0);
            foreach (var field in village.Buildings.Where(building => building.Type == i + 1))
            {
                var own = field.Level == 0 ? OnBareGround : (int)Catalogue.Building(field.Type).Effect(field.Level);
                fields[i] += own * speed;
                amounts[i] += (own + Rounding.Whole(own * percent / 100)) * speed;
            }
        }
        if (owner.Hero.HomeId == village.Id)
            amounts = [.. amounts.Zip(HeroBook.Production(owner).Amounts, (own, hero) => own + hero * speed)];
        return new Production(fields, amounts, boosted);
    }
}
