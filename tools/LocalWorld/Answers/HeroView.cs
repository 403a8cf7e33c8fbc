/*
 * Builds the hero as his owner sees him and, more briefly, as others do. Level, points and
 * progress all follow from the stored experience through Hero, while health, life and status are
 * constants. OwnHeroView finds the level and the home village once, at construction, and fails
 * there if the player has no capital.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>The player's hero. So far he stays at home and keeps his points.</summary>
internal sealed class OwnHeroView(Viewer viewer)
{
    private readonly Village home = viewer.World.VillagesOf(viewer.Player).First(village => village.IsCapital);
    private readonly int reached = Hero.LevelFor(viewer.Player.HeroExperience);

    public string gender => HeroAppearanceView.IsWoman(viewer.Player) ? "female" : "male";
    public int level => reached;
    public int xp => viewer.Player.HeroExperience;
    public OwnVillageView homeVillage => new(viewer, home);
    public int health => 100;
    public bool isAlive => true;
    public int regenerationRate => Hero.Recovery;
    public int xpForNextLevel => Hero.ExperienceFor(reached + 1);
    /// <summary>
    /// Whole percent of the way between two thresholds, rounded down. With thresholds of 50 and
    /// 150, 75 points give 100 * 25 / 100 = 25; dividing first would give 0 in whole numbers.
    /// </summary>
    public int xpPercentAchievedForNextLevel =>
        100 * (xp - Hero.ExperienceFor(reached)) / (xpForNextLevel - Hero.ExperienceFor(reached));

    public int speed => Hero.Speed;
    public HeroStatusView status => new(viewer, home);
    public int availablePoints => Hero.PointsFor(reached);
    public HeroAppearanceSetView appearance => new(viewer.Player);
    public IEnumerable<HeroAttributeView> attributes => HeroAttributeView.All(viewer.Player.Tribe);
}

internal sealed class HeroStatusView(Viewer viewer, Village home)
{
    private const int Idle = 100;

    public int status => Idle;
    public VillageView inVillage => new(viewer, home);
}

/// <param name="valueBonus">What one more point adds.</param>
internal sealed record HeroAttributeView(string code, string name, int value, int valueBonus)
{
    private const int RomanTribe = 1;

    public int maxPoints => 100;

    /// <summary>
    /// The tribe changes only what a point of strength adds: 100 for tribe 1 and 80 for the others.
    /// </summary>
    public static IEnumerable<HeroAttributeView> All(int tribe) =>
    [
        new("power", "Fighting strength", 100, tribe == RomanTribe ? 100 : 80),
        new("offBonus", "Attack bonus", 0, 0),
        new("defBonus", "Defence bonus", 0, 0),
        new("productionPoints", "Resources", 0, 4),
    ];
}

/// <summary>Somebody's hero, as others see him.</summary>
internal sealed class HeroView(Player player)
{
    public string gender => HeroAppearanceView.IsWoman(player) ? "female" : "male";
    public int level => Hero.LevelFor(player.HeroExperience);
    public int xp => player.HeroExperience;
    /// <summary>
    /// Others get the face of the hero's own gender, while the owner gets both.
    /// </summary>
    public HeroAppearanceView appearance => new(player, HeroAppearanceView.IsWoman(player));
}
