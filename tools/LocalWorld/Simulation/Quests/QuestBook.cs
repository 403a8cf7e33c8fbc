/*
 * Counts what the human player does in a day and turns it into points and prizes. Count adds to
 * the tally in the player's QuestDay; Done, Begun and Points are worked out from that tally
 * whenever they are asked for, so there is no stored total to keep in step. Take compares the
 * points with the prizes, notes those that are due and pays them. The day is always reached
 * through Today, which starts an empty one when the date has changed.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Quests;

/// <summary>Daily quests: whatever happens in the world counts by itself.</summary>
public sealed class QuestBook(GameWorld world)
{
    /// <summary>
    /// These have to match the ids in QuestType.All: they are keys of the day's counts and cases in
    /// Open.
    /// </summary>
    public const string Raid = "Q1";
    public const string House = "Q2";
    public const string Adventure = "Q3";
    public const string Trade = "Q4";
    public const string Gift = "Q5";
    public const string Training = "Q6";
    public const string Field = "Q7";
    public const string ClearOasis = "Q8";
    public const string Feast = "Q9";

    /// <summary>When there are new ones; 0 if never.</summary>
    public long EndsAt => world.HasEnded ? 0 : world.NextMidnight;

    public QuestDay Today(Player player)
    {
        // Nothing runs at midnight. The first look on a new day, even one that only reads, drops
        // the old counts and any prizes not yet taken.
        if (player.Today.Number != world.Today)
            player.Today = new QuestDay { Number = world.Today };
        return player.Today;
    }

    public void Count(Player player, string quest, int amount = 1)
    {
        if (player == world.Human && amount > 0)
            Today(player).Counts[quest] = Today(player).Counts.GetValueOrDefault(quest) + amount;
    }

    /// <summary>Those that somebody could do today.</summary>
    internal IEnumerable<QuestType> Open(Player player)
    {
        // A quest done at least once today stays open, even if its condition has ceased to hold
        // since.
        return QuestType.All.Where(quest => Done(player, quest) > 0 || quest.Id switch
        {
            Raid => player.ProtectedUntil <= world.Now && Has(BuildingTypes.Barracks),
            Trade => Has(BuildingTypes.Marketplace),
            Gift => player.AllianceId is not null,
            Training or ClearOasis => Has(BuildingTypes.Barracks),
            Feast => Has(BuildingTypes.TownHall),
            _ => true,
        });

        bool Has(int building) => world.VillagesOf(player).Any(village => village.LevelOf(building) > 0);
    }

    /// <summary>
    /// With Amount 5 and Times 3, a count of 12 gives 2 done and 2 begun; 17 gives 3 done and none
    /// begun.
    /// </summary>
    internal int Done(Player player, QuestType quest) => Math.Min(quest.Times, Today(player).Counts.GetValueOrDefault(quest.Id) / quest.Amount);

    /// <summary>What counts for the next time, where one takes several.</summary>
    internal int Begun(Player player, QuestType quest) => Done(player, quest) < quest.Times ? Today(player).Counts.GetValueOrDefault(quest.Id) % quest.Amount : 0;

    public int Points(Player player) => QuestType.All.Sum(quest => Done(player, quest) * quest.Points);

    public bool HasPrize(Player player) => QuestType.Prizes.Any(prize => CanTake(player, prize));

    internal bool CanTake(Player player, QuestPrize prize) => prize.Points <= Points(player) && !Today(player).Prizes.Contains(prize.Id);

    /// <param name="id">None takes all that are due.</param>
    public void Take(Player player, string? id = null)
    {
        var due = QuestType.Prizes.Where(prize => (id is null || prize.Id == id) && CanTake(player, prize)).ToList();
        if (due.Count == 0)
            throw new RefusedException("There is nothing to collect here yet.");

        foreach (var prize in due)
        {
            Today(player).Prizes.Add(prize.Id);
            Pay(player, prize.Rewards);
        }
    }

    private void Pay(Player player, IReadOnlyDictionary<string, int> rewards)
    {
        foreach (var (kind, value) in rewards)
        {
            // A kind without a case pays nothing. "amount" passes through here that way, as it is
            // read together with "itemId".
            switch (kind)
            {
                case "allResources":
                    world.Bag.Give(player, Goods.All(value));
                    break;
                case "randomResource":
                    // Hashed from the day and the value, so prizes of equal value on one day give
                    // the same resource.
                    world.Bag.Give(player, Bag.Wood + (int)(Chance.Hash(world.Settings.Seed, Today(player).Number, value) % 4), value);
                    break;
                case "xp":
                    HeroBook.Learn(player, value);
                    break;
                case "itemId":
                    world.Bag.Give(player, value, rewards.GetValueOrDefault("amount", 1));
                    break;
            }
        }
    }
}
