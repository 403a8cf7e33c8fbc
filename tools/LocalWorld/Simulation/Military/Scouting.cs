using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>Scouts only fight scouts. Where there are none, nobody notices them.</summary>
internal sealed class Scouting(GameWorld world)
{
    private const double Sharpened = 0.015;

    public void Look(Village home, March march)
    {
        var place = world.PlaceAt(march.ToCell);
        if (place.Village is { } village)
        {
            world.Training.Collect(village);
            world.Settle(village);
        }
        var defenders = new Muster(world).Defenders(place);
        var share = Battle.ScoutLoss(
            Scouts(home.Tribe, march.Units, home.UnitLevels) * world.Relics.FactorIn(home, Relics.Power.Scouting),
            defenders.Sum(defender => Scouts(defender.Army.Tribe, defender.Army.Units,
                defender.Army.Levels) * (defender.Home is { } origin ? world.Relics.FactorIn(origin, Relics.Power.Scouting) : 1)));
        var dead = new Army(home.Tribe, march.Units).Losses(share);
        world.Heralds.Scouting(home, march, place, defenders, dead, share);
        world.Marches.Return(home, march.ToCell, [.. march.Units.Zip(dead, (units, lost) => units - lost)]);
    }

    private static double Scouts(int tribe, int[] units, IReadOnlyList<int> levels) => units.Take(10)
        .Select((amount, i) => amount > 0 && Catalogue.Unit(tribe, i + 1).Scouts ? amount * (1 + Sharpened * Math.Max(0, i < levels.Count ? levels[i] : 0)) : 0).Sum();
}
