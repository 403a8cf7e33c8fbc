/*
 * Resolves a scouting march on arrival: it gathers the defenders, weighs scouts against scouts,
 * has the result reported and sends the survivors home. Only the attacker's losses are worked out
 * here.
 */
namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>Scouts only fight scouts. Where there are none, nobody notices them.</summary>
internal sealed class Scouting(GameWorld world)
{
    public void Look(Village home, March march)
    {
        var place = world.PlaceAt(march.ToCell);
        if (place.Village is { } village)
        {
            // Recruits that are due join the village before the muster, so that they count as
            // defenders.
            world.Training.Collect(village);
            world.Settle(village);
        }
        var defenders = new Muster(world).Defenders(place);
        // Each defender's scouts count with the relics of their own home; those without a home
        // count with factor 1.
        var share = Battle.ScoutLoss(
            new Army(home.Tribe, march.Units) { Levels = home.UnitLevels }.Scouts * world.Relics.FactorIn(home, Relics.Power.Scouting),
            defenders.Sum(defender => defender.Army.Scouts * (defender.Home is { } origin ? world.Relics.FactorIn(origin, Relics.Power.Scouting) : 1)));
        var dead = new Army(home.Tribe, march.Units).Losses(share);
        world.Heralds.Scouting(home, march, place, defenders, dead);
        // Per unit: of 10 sent with 3 dead, 7 return.
        world.Marches.Return(home, march.ToCell, [.. march.Units.Zip(dead, (units, lost) => units - lost)]);
    }
}
