using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>What rams, catapults and chiefs do to a village after a won attack.</summary>
internal sealed class Siege(GameWorld world)
{
    private const int Catapult = 8;
    private const int Chief = 9;
    private const int AnyBuilding = 99;
    private const int Persuasion = 25;

    public void Lay(Clash clash, Village village)
    {
        if (village.OnSlot(Village.WallSlot) is { Level: > 0 } wall && clash.Battle.WallLevel < wall.Level)
            Lower(clash, village, wall, clash.Battle.WallLevel);
        if (clash.Survivors[Catapult - 1] > 0)
            Shoot(clash, village);
        world.Relics.Take(clash, village);
        if (clash.Survivors[Chief - 1] > 0)
            Persuade(clash, village);
    }

    private void Shoot(Clash clash, Village village)
    {
        int[] targets = clash.March.Targets[1] == 0 ? [clash.March.Targets[0]] : clash.March.Targets;
        var durability = village.LevelOf(BuildingTypes.StonemasonsLodge) is > 0 and var level ? Catalogue.Building(BuildingTypes.StonemasonsLodge).Effect(level) / 100 : 1;
        durability *= world.Relics.FactorIn(village, Relics.Power.Durability);
        var isConfusing = world.Relics.StrengthIn(village, Relics.Power.Confusion) > 0;
        for (var i = 0; i < targets.Length; i++)
        {
            var standing = village.Buildings.Where(building => building.Level > 0 && building.Slot != Village.WallSlot).ToList();
            if (standing.Count == 0)
                return;

            var target = isConfusing || targets[i] == AnyBuilding ? null : standing.Find(building => building.Type == targets[i]);
            target ??= standing[(int)(Chance.Hash(clash.March.Id, i, standing.Count) % (uint)standing.Count)];
            Lower(clash, village, target, Battle.AfterCatapults(target.Level, (double)clash.Survivors[Catapult - 1] / targets.Length, durability));
        }
    }

    private void Lower(Clash clash, Village village, Building building, int level)
    {
        var name = Catalogue.Building(building.Type).Name;
        if (level == building.Level)
        {
            clash.Notes.Add($"{name} was not damaged.");
            return;
        }

        clash.Notes.Add(level == 0 ? $"{name} was destroyed." : $"{name} fell from level {building.Level} to {level}.");
        world.SettleCulture(world.Owner(village));
        village.Orders.ForEach(order => order.Level -= order.Slot == building.Slot ? building.Level - level : 0);
        (building.Level, building.ChangedAt) = (level, world.Now);
        if (level == 0 && building.Slot > Village.LastFieldSlot && !village.Orders.Exists(order => order.Slot == building.Slot))
            building.Type = 0;
    }

    /// <summary>Each chief takes loyalty away; a village without any follows whoever can rule it.</summary>
    private void Persuade(Clash clash, Village village)
    {
        if (village.IsCapital)
        {
            clash.Notes.Add("Nobody in a capital listens to foreign chiefs.");
            return;
        }

        village.Loyalty = Math.Max(0, village.Loyalty - clash.Survivors[Chief - 1] * Persuasion / (village.HasLordsHouse ? 2.0 : 1));
        clash.Notes.Add($"The loyalty of {village.Name} fell to {(int)village.Loyalty}%.");
        var winner = world.Owner(clash.Home);
        if (village.Loyalty > 0 || clash.Home.FreeExpansions < 1 || !world.Settlers.HasCultureFor(winner) || world.VillagesOf(world.Owner(village)).Count() == 1)
            return;

        world.Gossip.Tell(HappeningKind.Conquered, clash.Place.Cell.Id, winner,
            happening => (happening.PassiveId, happening.VillageId) = (village.PlayerId, village.Id));
        clash.Notes.Add($"{village.Name} now belongs to {winner.Name}.");
        clash.Survivors[Chief - 1]--;
        world.HandOver(village, winner, clash.Home);
    }
}
