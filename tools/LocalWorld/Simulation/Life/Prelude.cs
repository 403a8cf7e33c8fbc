using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Life;

/// <summary>
/// The last day and a half before the player comes for the first time: he has scouted, raided and sent his hero out,
/// and others have not been idle either. All of it happens by the rules, so there is something to read everywhere.
/// </summary>
internal sealed class Prelude(GameWorld world)
{
    public const int Seconds = 36 * Hour;
    private const int Hour = 3600;

    public void Play(long now)
    {
        var home = world.VillagesOf(world.Human).First();
        var prey = world.State.Villages.Where(village => !world.AreFriends(world.Human, world.Owner(village)))
            .OrderBy(village => world.Distance(home, village)).Take(12).OrderBy(village => village.Troops.Sum()).Take(3).ToList();

        Send(home, prey[0], MarchKind.Raid, unit => unit.Scouts ? 1 : 0);
        Send(home, world.VillagesOf(world.Human).Last(), MarchKind.Reinforcement, unit => unit.Number == 1 ? 0.2 : 0);
        for (var hours = 30; hours > 1; hours -= 7)
        {
            world.AdvanceTo(now - hours * Hour);
            Send(home, prey[hours % prey.Count], MarchKind.Raid, unit => unit.Scouts ? 0 : 0.5);
            Explore(home);
        }
        world.AdvanceTo(now - Hour / 4);
        Send(home, prey[0], MarchKind.Raid, unit => unit.Scouts ? 0 : 0.3);
        world.Pulse.Threaten();
        world.AdvanceTo(now);
    }

    private void Send(Village home, Village target, MarchKind kind, Func<UnitType, double> share)
    {
        var units = new int[11];
        for (var i = 0; i < 6; i++)
            units[i] = (int)(home.Troops[i] * share(Catalogue.Unit(home.Tribe, i + 1)));
        if (units.Sum() > 0)
            world.Marches.Start(home, home.Troops, world.TroopOrders.Plan(home, kind, world.PlaceAt(world.CellOf(target).Id), units));
    }

    private void Explore(Village home)
    {
        if (world.Human.Adventures.FirstOrDefault() is not { } spot || home.Troops[^1] == 0)
            return;

        var march = world.TroopOrders.Plan(home, MarchKind.Adventure, world.PlaceAt(spot.CellId), [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1]);
        world.Marches.Start(home, home.Troops, march);
    }
}
