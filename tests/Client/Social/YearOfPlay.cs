/*
 * Builds a quiet world in which the human player has many villages, neighbours, long raid lists
 * and thousands of reports. MakeWorld starts the world and has Fill run inside World.With. Fill
 * settles the villages of the player first, then the neighbours, and only then writes the raid
 * lists, because their targets are picked from the villages that exist by then. SendReport can
 * afterwards put single unread reports on top.
 */
using Velmora.LocalWorld;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.RaidLists;
using Velmora.LocalWorld.Simulation.Reports;
using Player = Velmora.LocalWorld.Simulation.Player;
using Village = Velmora.LocalWorld.Simulation.Village;

namespace Velmora.Tests.Client.Social;

/// <summary>The account of somebody who has played for a year: everything that grows with time is long.</summary>
internal static class YearOfPlay
{
    public const int Reports = 3000;

    private const int Villages = 60;
    private const int Neighbours = 800;
    private const int RaidLists = 3;
    private const int TargetsOfAList = 100;
    /// <summary>
    /// Three hours apart, 3000 reports reach back 9000 hours, which is 375 days.
    /// </summary>
    private const int SecondsBetweenReports = 3 * 3600;

    /// <summary>Nobody in it does anything by himself, so that only what is ordered happens.</summary>
    public static WorldServer MakeWorld()
    {
        var world = HeadlessGame.MakeWorld(new() { IsQuiet = true });
        world.With(Fill);
        return world;
    }

    /// <summary>One more report comes; each minute it is of another kind.</summary>
    public static void SendReport(GameWorld world)
    {
        const int Minute = 60;
        // At Now = 1230 the minute is 20, and 20 % 20 picks the first report of the archive.
        // ElementAt throws if the archive holds fewer than 20 for the human.
        const int Kinds = 20;
        // Beside the archive, which keeps fewer.
        world.State.Reports.Insert(0, Copy(world, world.Archive.Of(world.Human).ElementAt((int)(world.Now / Minute % Kinds)), world.Now, ReportStatus.Unread));
    }

    private static void Fill(GameWorld world)
    {
        var player = world.Human;
        var home = world.VillagesOf(player).First();
        // Nearest to the home village first, so the player's own villages lie closest around it
        // and the neighbours beyond. Each cell is handed out once by Dequeue, which throws when no
        // valley is left.
        var free = new Queue<Cell>(Enumerable.Range(1, world.Settings.Size * world.Settings.Size).Select(world.Terrain.ById)
            .Where(cell => cell.Kind == CellKind.Valley && world.VillageAt(cell.Id) is null)
            .OrderBy(cell => world.Distance(world.CellOf(home), cell)));
        var taken = world.State.Villages.Select(static village => village.Name).ToHashSet();

        while (world.VillagesOf(player).Count() < Villages)
            Settle(player);
        // Counts on from the players already there: with 10 of them, the numbers 10 to 800 add
        // 791, which makes 801 in all.
        for (var number = world.State.Players.Count; number <= Neighbours; number++)
        {
            // The number behind the name grows each time the list of names is used up: with 50
            // names, number 120 takes the name at 20 and the suffix 3.
            var neighbour = new Player
            {
                Id = world.NextId(),
                Name = $"{Names.Players[number % Names.Players.Count]} {1 + (number / Names.Players.Count)}",
                CultureAt = world.Now,
                Tribe = Velmora.Rules.Tribes.Playable[number % Velmora.Rules.Tribes.Playable.Count],
            };
            world.Add(neighbour);
            neighbour.CurrentVillageId = Settle(neighbour);
        }

        foreach (var village in world.VillagesOf(player).Take(RaidLists))
            player.RaidLists.Add(new() { Id = world.NextId(), Name = $"From {village.Name}", VillageId = village.Id, Units = [4, 0, 0, 0, 0, 0, 0, 0, 0, 0], Targets = Targets(world, village) });
        WriteReports(world, home);

        int Settle(Player owner)
        {
            var name = Names.FreshVillage(owner.Tribe, owner.Id, taken.Contains);
            taken.Add(name);
            var village = Settlement.Build(world.NextId(), owner, free.Dequeue(), name, strength: 5, world.Now);
            // Counted before the village is added, hence the + 1. The first village of an owner
            // gets 1 and so becomes the capital.
            village.SortIndex = world.VillagesOf(owner).Count() + 1;
            village.IsCapital = village.SortIndex == 1;
            world.Add(village);
            return village.Id;
        }
    }

    /// <summary>
    /// The nearest villages of other players, each raided with four units of the first kind.
    /// </summary>
    private static List<RaidTarget> Targets(GameWorld world, Village from) =>
        [.. world.State.Villages.Where(village => village.PlayerId != from.PlayerId).OrderBy(village => world.Distance(from, village)).Take(TargetsOfAList)
            .Select(village => new RaidTarget { Id = world.NextId(), CellId = world.CellOf(village).Id, Units = [4, 0, 0, 0, 0, 0, 0, 0, 0, 0] })];

    private static void WriteReports(GameWorld world, Village home)
    {
        ReportSamples.Make(world, home);
        // Copied into a list first, because the samples are then removed from the reports and
        // replaced by their copies, newest first.
        var samples = world.Archive.Of(world.Human).ToList();
        world.State.Reports.RemoveAll(samples.Contains);
        world.State.Reports.InsertRange(0, Enumerable.Range(0, Reports)
            .Select(number => Copy(world, samples[number % samples.Count], world.Now - (number * SecondsBetweenReports), ReportStatus.Read)));
    }

    /// <summary>
    /// Only the id, time and status are new; everything else is taken over from the sample.
    /// </summary>
    private static Report Copy(GameWorld world, Report report, long time, ReportStatus status) => new()
    {
        Id = world.NextId(),
        OwnerId = report.OwnerId,
        Time = time,
        Kind = report.Kind,
        Icon = report.Icon,
        Status = status,
        Title = report.Title,
        Key = report.Key,
        Battle = report.Battle,
        Delivery = report.Delivery,
        Adventure = report.Adventure,
        VillageId = report.VillageId,
        CellId = report.CellId,
    };
}
