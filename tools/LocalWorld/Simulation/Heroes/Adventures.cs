/*
 * Puts adventure spots around a player's home as time passes, and settles what happens when his
 * hero's march reaches one. Appear numbers the places by elapsed time and has Find choose a cell
 * for each. Finish later takes the spot off the player's list, draws the injury and, if the hero
 * lives, experience and a reward, then files a report and sends the march home. Chances are hashed
 * from the world's seed together with numbers such as the march's id, so equal input gives an
 * equal outcome.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Heroes;

/// <summary>Places that wait for heroes, and what they find there.</summary>
public sealed class Adventures(GameWorld world)
{
    /// <summary>How many wait for somebody who has just begun.</summary>
    public const int AtFirst = 3;

    private const int ReachGrows = 3;
    private const int Reach = 15;
    private const int EveryHours = 8;
    private const int HardOne = 4;
    private const int Most = 12;
    private const int Attempts = 50;
    /// <summary>
    /// Silver that a consumable must stay below to be found.
    /// </summary>
    private const int Trinket = 20;

    private readonly Remedies remedies = new(world);

    /// <summary>
    /// Falls back to the player's first village when the hero's home is gone or belongs to somebody
    /// else. He must have at least one village, or First throws.
    /// </summary>
    public Village HomeOf(Player player) => world.FindVillage(player.Hero.HomeId) is { } home && home.PlayerId == player.Id
        ? home
        : world.VillagesOf(player).First();

    public int Seconds(Player player, Cell cell)
    {
        var home = HomeOf(player);
        // The hero travels alone here: of the eleven kinds of units only the last, his own, is
        // one.
        return world.Marches.Seconds(home, world.Terrain[home.X, home.Y], cell, [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1]);
    }

    /// <summary>Every few hours there is news of one more place.</summary>
    public void Appear(Player player)
    {
        // Catches up on each number missed since the last call. A number is used up even if Find
        // adds nothing, so a full list does not bring a flood of places later.
        for (var latest = (int)((world.Now - world.State.FoundedAt) / (EveryHours * Pulse.BeatsAnHour * world.Beat)); player.LastAdventure < latest;)
            Find(player, ++player.LastAdventure);
    }

    /// <summary>Lets somebody have what a hero of his age has found so far.</summary>
    internal void Remember(Player player, int finds)
    {
        // Turns alternate: the first gives 5 of a consumable, the second one piece of equipment,
        // the third 7 of a consumable.
        for (var i = 0; i < finds; i++)
            world.Bag.Give(player, Choose(i % 2 == 0, player, world.Settings.Seed + i), i % 2 == 0 ? 5 + i : 1);
    }

    internal void Finish(Village home, March march)
    {
        var player = world.Owner(home);
        // A spot that is no longer listed is replaced by an easy one, so the march can still be
        // settled; removing that one changes nothing.
        var spot = player.Adventures.Find(spot => spot.CellId == march.ToCell) ?? new AdventureSpot { CellId = march.ToCell };
        player.Adventures.Remove(spot);
        var lived = new ReportedAdventure
        {
            Difficulty = spot.Difficulty,
            Injury = world.Heroes.Hurt(player, Math.Max(0, Draw("injury", spot, march.Id).Amount - HeroBook.Worn(player, "LESS_DAMAGE"))),
        };
        // Hurt, called just above, has already set IsDead.
        lived.IsSuccess = !player.Hero.IsDead;
        if (lived.IsSuccess)
        {
            remedies.Treat(player);
            lived.Experience = Draw("experience", spot, march.Id).Amount;
            HeroBook.Learn(player, lived.Experience);
            // Counted before Reward, which compares this number with AtFirst: the first three
            // successes see 1, 2 and 3.
            player.Deeds.Adventures++;
            world.Quests.Count(player, QuestBook.Adventure);
            Reward(home, march, spot, lived);
        }
        else
        {
            // The last unit is the hero, and a dead one must not march home.
            march.Units[^1] = 0;
        }
        world.Archive.Add(player, ReportKind.Adventure, ReportIcons.Adventure,
            $"{home.Name} explores {AdventureTable.PlaceAt(world.Terrain.ById(march.ToCell)).English}", report =>
            (report.Adventure, report.VillageId, report.CellId) = (lived, home.Id, march.ToCell));
        // Has to follow Reward, since troops that were found have joined march.Units and go home
        // with the hero.
        if (world.Marches.Return(home, march.ToCell, march.Units) is { } back)
            back.IsFromAdventure = true;
    }

    private void Find(Player player, int number)
    {
        if (player.Adventures.Count >= Most)
            return;

        var home = HomeOf(player);
        // Each attempt tries another hashed offset. If none of the 50 fits, this number passes
        // without a place.
        for (var attempt = 0; attempt < Attempts; attempt++)
        {
            var cell = world.Terrain[home.X + Offset(number, attempt, 1), home.Y + Offset(number, attempt, 2)];
            if (cell.Kind == CellKind.Oasis || world.VillageAt(cell.Id) is not null || player.Adventures.Exists(spot => spot.CellId == cell.Id))
                continue;
            // Two that are called alike are no choice, as long as there is another place.
            if (attempt < Attempts / 2 && player.Adventures.Exists(spot => AdventureTable.PlaceAt(world.Terrain.ById(spot.CellId)) == AdventureTable.PlaceAt(cell)))
                continue;
            // Numbers 4, 8, 12 and so on are hard; 0 and below are easy.
            player.Adventures.Add(new AdventureSpot { Id = world.NextId(), CellId = cell.Id, Difficulty = number > 0 && number % HardOne == 0 ? 1 : 0 });
            return;
        }
    }

    private void Reward(Village home, March march, AdventureSpot spot, ReportedAdventure lived)
    {
        var player = world.Owner(home);
        // Grown worlds draw by the march's id from the start, others from the fourth success on.
        var (key, amount) = !world.Settings.IsGrown && player.Deeds.Adventures <= AtFirst ? DrawFirst(player, spot) : Draw("reward", spot, march.Id);
        switch (key)
        {
            case "resources":
                lived.Goods = Goods.All(amount);
                world.Bag.Give(player, Goods.All(amount));
                break;
            case "troops":
                (lived.Unit, lived.Amount) = (1, amount);
                march.Units[0] += amount;
                break;
            case "consumable" or "equipment":
                lived.Item = Choose(key == "consumable", player, march.Id);
                lived.Amount = amount;
                world.Bag.Give(player, lived.Item, amount);
                break;
        }
    }

    /// <summary>Better equipment is only found in older worlds, and never what is of no use yet, like another tribe's weapon.</summary>
    private int Choose(bool isConsumable, Player player, int seed)
    {
        // Quality 1 until day 19, up to 2 from day 20, up to 3 from day 60.
        var quality = world.Age < 20 ? 1 : world.Age < 60 ? 2 : 3;
        var travels = world.VillagesOf(player).Skip(1).Any();
        var possible = ItemType.All.Values.Where(item => isConsumable
            ? item.IsConsumable && item.Silver is > 0 and < Trinket
            : !item.IsConsumable && item.Quality <= quality && (item.Tribe == 0 || item.Tribe == player.Tribe)
                && (travels || item.Effect("MORE_SPEED_BETWEEN_OWN_VILLAGES") == 0)).ToList();
        // The unsigned remainder keeps the index inside the list: a hash of 17 with 5 candidates
        // gives index 2.
        return possible[(int)(Chance.Hash(seed, possible.Count, 7) % (uint)possible.Count)].Id;
    }

    /// <summary>Who begins is to see what adventures are good for.</summary>
    private (string Key, int Amount) DrawFirst(Player player, AdventureSpot spot)
    {
        var outcome = AdventureTable.Next(spot.Difficulty, world.Settings.Seed + player.Deeds.Adventures);
        return (outcome.Key, outcome.Amount(Chance.Of(world.Settings.Seed, spot.Id, 3)));
    }

    private (string Key, int Amount) Draw(string kind, AdventureSpot spot, int seed)
    {
        var luck = (int)Chance.Hash(world.Settings.Seed, seed, kind.Length);
        var outcome = AdventureTable.Draw(kind, spot.Difficulty, luck);
        return (outcome.Key, outcome.Amount(Chance.Of(luck, seed, 3)));
    }

    /// <summary>The first ones lie at a new hero's door: he is to come home from them while his player still looks on.</summary>
    private int Offset(int number, int attempt, int axis)
    {
        // Reach widens with the number: 1 gives 9 cells, 2 gives 12, 3 and later 15, while 0 gives
        // 3 and -1 gives 2.
        var reach = number > 0 ? Math.Min(ReachGrows * (number + 2), Reach) : number + AtFirst;
        // A reach of 9 has 19 steps: a chance of 0 gives -9, and one of 0.5 gives 0.
        return (int)(Chance.Of(world.Settings.Seed + number, attempt, axis) * (2 * reach + 1)) - reach;
    }
}
