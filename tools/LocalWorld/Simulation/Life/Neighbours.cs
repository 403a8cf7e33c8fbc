using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Life;

/// <summary>The neighbours build, train, raid and settle by the same rules as everybody, each in his own hours.</summary>
internal sealed class Neighbours
{
    private const int RaidOnHumanEvery = 9 * Pulse.BeatsAnHour;

    /// <summary>Of his hours, a raider uses one of so many while the world hurries. No divisor of a day, or some would never have their turn.</summary>
    private const int RareRaids = 5;

    /// <summary>Up to this level of the fields a village has new work three times an hour.</summary>
    private const int QuickFields = 4;

    /// <summary>The part of a village's stores that soldiers may cost at a time, and of the crop beyond what the people eat that all may eat.</summary>
    private const double RaidersShare = 0.4;

    private const double OthersShare = 0.15;

    /// <summary>The same where the stores are nearly full, and how full that is: whoever cannot build so much spends it on his guard.</summary>
    private const double FullShare = 0.85;

    private const double Plenty = 0.75;

    /// <summary>How full the granary has to be, or nobody builds any more.</summary>
    private const double Scarce = 0.05;

    private readonly GameWorld world;
    private readonly Mayor mayor;
    private readonly Colonists colonists;
    private readonly Conquerors conquerors;
    private readonly Dictionary<int, Habits> habits;

    /// <summary>Who is ahead of whom, as of this morning.</summary>
    private (int Day, IReadOnlyList<Player> Players) ranking = (-1, []);

    public Neighbours(GameWorld world)
    {
        this.world = world;
        mayor = new Mayor(world);
        conquerors = new Conquerors(world, new Assaults(world));
        colonists = new Colonists(world, mayor);
        Raiders = new Raiders(world);
        habits = world.State.Players.ToDictionary(static player => player.Id, player => new Habits(world.Settings.Seed, player.Id, hasTime: !world.Settings.IsGrown));
    }

    public Raiders Raiders { get; }

    public void Act()
    {
        var moment = world.Moment;
        var beginsHour = moment % Pulse.BeatsAnHour == 0;
        var today = moment / Pulse.BeatsADay;
        if (ranking.Day != today)
            ranking = (today, new Rankings(world).Players);
        foreach (var player in world.State.Players.Skip(1).Where(player => habits[player.Id].IsThere(moment)))
        {
            Play(player, beginsHour);
            if (beginsHour && habits[player.Id].Plays == Habits.Way.Raider && (!world.IsHurrying || (moment / Pulse.BeatsAnHour + player.Id) % RareRaids == 0))
            {
                foreach (var village in world.VillagesOf(player))
                    Raiders.RaidFrom(village, ranking.Players);
            }
        }

        if (moment % RaidOnHumanEvery == 0)
            Raiders.RaidHuman(moment, world.VillagesOf(world.Human).ElementAt((int)(Chance.Hash(world.Settings.Seed, moment, 4) % (uint)world.VillagesOf(world.Human).Count())));
    }

    /// <summary>On their first evening all but the sleepers build without a pause; traders want a marketplace before anything else.</summary>
    public void Begin()
    {
        foreach (var player in world.State.Players.Skip(1).Where(player => habits[player.Id].Plays != Habits.Way.Sleeper))
        {
            foreach (var village in world.VillagesOf(player))
            {
                world.CatchUp(village);
                if (village.Orders.Count == 0 && !(habits[player.Id].Plays == Habits.Way.Trader && mayor.OpenMarket(village)))
                    mayor.Build(village);
            }
        }
    }

    /// <summary>Once a day somebody may take a village.</summary>
    public void Conquer()
    {
        conquerors.Conquer(ranking.Players.Where(player => player != world.Human && habits[player.Id].Plays == Habits.Way.Raider));
    }

    /// <summary>What somebody does who has an eye on his villages.</summary>
    public void Play(Player player, bool beginsHour)
    {
        if (beginsHour && !world.IsPast)
        {
            foreach (var village in world.VillagesOf(player))
                Dismiss(village);
        }
        // In between only young villages have new work, and nobody founds another one before all of his have grown.
        var saving = beginsHour || world.IsPast ? colonists.Settle(player, home => habits[player.Id].Plays == Habits.Way.Raider && conquerors.IsWaiting(player, home)) : null;
        foreach (var village in world.VillagesOf(player).Where(village => village != saving).ToList())
        {
            var hasPlenty = HasPlenty(world, village);
            if (village.Orders.Count == 0 && (beginsHour || Mayor.LowestField(village).Level < QuickFields) && !(hasPlenty && mayor.Hide(village)))
                mayor.Build(village);
            if (beginsHour)
                Train(village, hasPlenty ? FullShare : habits[player.Id].Plays == Habits.Way.Raider ? RaidersShare : OthersShare);
        }
    }

    /// <summary>As of the last time that somebody did something there: a look must cost nothing.</summary>
    public static bool HasPlenty(GameWorld world, Village village) => !world.IsPast && village.Stock[0] + village.Stock[1] + village.Stock[2] > 3 * Plenty * village.StorageCapacity;

    /// <summary>As many as the stores and the fields feed.</summary>
    private void Train(Village village, double share)
    {
        if (village.Batches.Count > 0 || village.Buildings.Find(static building => building is { Type: BuildingTypes.Barracks, Level: > 0 }) is not { } barracks)
            return;

        world.Settle(village);
        var cost = Catalogue.Unit(village.Tribe, 1).Cost;
        var recruits = (int)(share * Math.Min(Math.Min(village.Stock[0] / cost.Wood, village.Stock[1] / cost.Clay), Math.Min(village.Stock[2] / cost.Iron, village.Stock[3] / cost.Crop)));
        recruits = Math.Min(recruits, Fed(village, share));
        if (recruits > 0)
            Try(() => world.Training.Train(village, barracks, [recruits, 0, 0, 0, 0, 0, 0, 0, 0, 0]));
    }

    /// <summary>Where the army eats what builders would need, some of the foot soldiers go.</summary>
    private void Dismiss(Village village)
    {
        world.Settle(village);
        if (village.Stock[3] < Scarce * village.CropCapacity && Fed(village, FullShare) is < 0 and var missing)
            village.Troops[0] -= Math.Min(village.Troops[0], -missing);
    }

    /// <summary>How many more men the fields feed; less than 0 if there are too many.</summary>
    private int Fed(Village village, double share) => (int)((world.Production(village).Amounts[3] - village.People) * share) - world.TroopUpkeepOf(village);

    /// <summary>What the rules refuse, a neighbour does not do.</summary>
    public static bool Try(Action act)
    {
        try
        {
            act();
            return true;
        }
        catch (RefusedException)
        {
            // Another time.
            return false;
        }
    }
}
