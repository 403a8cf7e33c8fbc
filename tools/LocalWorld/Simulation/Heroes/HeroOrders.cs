/*
 * Carries out a player's orders to his hero: spending points, choosing what to produce, reviving,
 * and moving or using things. Each order checks its conditions and throws RefusedException if one
 * fails, then settles the villages where production is affected, and only then changes the hero.
 * Revive merely pays and sets RevivedAt; NextEvent turns that into an event for the world's clock,
 * which calls Rise when it is due. Move leads to PutOn or TakeOff for places on the body, and
 * these share Wear and the bag's piles.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Heroes;

/// <summary>What a player can ask of his hero.</summary>
public sealed class HeroOrders(GameWorld world)
{
    private const int MostPoints = 100;
    private const int RevivalCost = 90;
    private const int RevivalSeconds = 1200;
    private const int LongestRevival = 12 * 3600;
    /// <summary>
    /// Must match PlaceOf for the slot "bag": index 5 gives -1 - 5 = -6.
    /// </summary>
    private const int BagPlace = -6;

    /// <summary>Between two uses of what helps once a day.</summary>
    public const int Rest = Duration.Day;

    /// <summary>Where things are worn, by their places from -1 down.</summary>
    private static readonly string[] Slots = ["helmet", "leftHand", "rightHand", "body", "shoes", "bag", "horse"];

    /// <summary>
    /// A helmet gives -1 and a horse -7. A slot that is not listed gives 0, which PutOn never
    /// accepts because its targets are negative.
    /// </summary>
    public static int PlaceOf(ItemType type) => -1 - Array.IndexOf(Slots, type.Slot);

    /// <summary>
    /// At level 2 there are 4 + 3 * 2 = 10 points in all; with 5 used, 5 are free.
    /// </summary>
    public static int FreePoints(Player player) => Hero.PointsFor(Hero.LevelFor(player.HeroExperience)) - player.Hero.Points.Sum();

    /// <summary>
    /// Level 0 costs 90 of each resource, level 2 costs 270.
    /// </summary>
    public Goods RevivalPrice(Player player) => Goods.All(RevivalCost * (Hero.LevelFor(player.HeroExperience) + 1));

    /// <summary>
    /// The limit applies before the world's speed: level 35 just reaches 12 hours, which at speed 3
    /// become 4. At least one second remains, so the moment always lies ahead.
    /// </summary>
    public int RevivalTime(Player player) =>
        Math.Max(1, Math.Min(LongestRevival, RevivalSeconds * (Hero.LevelFor(player.HeroExperience) + 1)) / world.Speed);

    public static bool NeedsRest(int type) => (Consumable)type is Consumable.Water or Consumable.Jar;

    /// <summary>One of them does all that several could do.</summary>
    public static bool IsSingle(int type) => NeedsRest(type) || (Consumable)type is Consumable.Book;

    /// <summary>From when on this kind of thing helps again.</summary>
    public static long ReadyAt(Player player, int type) => player.Hero.UsedAt.TryGetValue(type, out var usedAt) ? usedAt + Rest : 0;

    /// <param name="added">Points on top of those that are used already.</param>
    public void Spend(Player player, int[] added)
    {
        // Negative points are refused, or somebody could move used points from one attribute to
        // another.
        if (added.Any(points => points < 0) || added.Sum() > FreePoints(player))
            throw new RefusedException("Your hero does not have so many free points.");
        if (added.Zip(player.Hero.Points, (more, used) => more + used).Any(points => points > MostPoints))
            throw new RefusedException($"An attribute takes {MostPoints} points.");

        // Settled while the old points still count, since Points[3] decides what the hero
        // produces.
        world.SettleAll(player);
        for (var i = 0; i < added.Length; i++)
            player.Hero.Points[i] += added[i];
    }

    public void Produce(Player player, int resource)
    {
        if (resource is < 0 or > 4)
            throw new RefusedException("Heroes make wood, clay, iron and crop.");
        // What was made until now still belongs to the old choice.
        world.SettleAll(player);
        player.Hero.Resource = resource;
    }

    /// <param name="player">Whose hero it is.</param>
    /// <param name="payer">The village that the player is in, wherever the hero will live.</param>
    public void Revive(Player player, Village payer)
    {
        if (!player.Hero.IsDead)
            throw new RefusedException("Your hero is alive.");
        if (player.Hero.RevivedAt > 0)
            throw new RefusedException("Your hero is coming back already.");

        world.Pay(payer, RevivalPrice(player));
        // A value above 0 marks a revival under way; Revive refuses a second one by it, and
        // NextEvent reads it.
        player.Hero.RevivedAt = world.Now + RevivalTime(player);
    }

    /// <summary>
    /// If Rise fails, giving up clears RevivedAt. Otherwise GameWorld.AdvanceTo would meet the same
    /// due event again and never get past it.
    /// </summary>
    internal WorldEvent? NextEvent(Player player) => player.Hero.RevivedAt > 0 ? new WorldEvent(player.Hero.RevivedAt, () => Rise(player), () => player.Hero.RevivedAt = 0) : null;

    /// <summary>
    /// A target above 0 is a place in the bag, 0 means taking off, and below 0 is a place on the
    /// body. The amount matters only for the last two; within the bag a pile moves whole.
    /// </summary>
    public void Move(Player player, HeroItem item, int amount, int target)
    {
        var type = ItemType.All[item.Type];
        // Equipment goes on or off only at home, but sorting the bag and handling consumables is
        // possible anywhere.
        if ((item.IsWorn || target < 0) && !type.IsConsumable && Whereabouts.Of(world, player).Status != Whereabouts.Idle)
            throw new RefusedException("Your hero is not at home.");

        // Worn things can change production and culture, so both are settled before the change.
        if (item.IsWorn || target <= 0)
        {
            world.SettleAll(player);
            world.SettleCulture(player);
        }
        if (target > 0)
        {
            if (player.Hero.Items.Find(other => other.Place == target && other != item && other.Type == item.Type && type.IsConsumable) is { } pile)
            {
                pile.Amount += item.Amount;
                player.Hero.Items.Remove(item);
                return;
            }
            // The two swap places: moving from 2 to 5 sends the other thing to 2. If the moved one
            // was worn, its old place is no bag place, so the other gets a free one.
            if (player.Hero.Items.Find(other => other.Place == target) is { } there)
                there.Place = item.Place > 0 ? item.Place : Bag.FreePlace(player);
            item.Place = target;
            return;
        }
        if (target == 0)
            TakeOff(player, item, amount);
        else
            PutOn(player, item, amount, target);
    }

    private void PutOn(Player player, HeroItem item, int amount, int target)
    {
        var type = ItemType.All[item.Type];
        // Of the consumables only those marked "equip" can be worn.
        if (target != PlaceOf(type) || (type.IsConsumable && type.Use != "equip"))
            throw new RefusedException($"{type.Name} does not fit there.");
        if (player.Hero.IsDead)
            throw new RefusedException("A dead hero wears nothing new.");
        if (type.Tribe > 0 && type.Tribe != player.Tribe)
            throw new RefusedException($"{type.Name}: a weapon of another tribe.");

        // Stores the health reached so far, because Health applies the present recovery to all the
        // time since HealthAt. Half a day after 50 at 12 a day, 56 is stored; new equipment then
        // counts from now on only.
        world.Heroes.SetHealth(player, world.Heroes.Health(player));
        if (player.Hero.Items.Find(other => other.Place == target) is { } worn && worn != item)
        {
            // More of the same kind joins the pile that is worn already, instead of replacing it.
            if (target == BagPlace && worn.Type == item.Type)
            {
                amount = Math.Clamp(amount, 1, item.Amount);
                worn.Amount += amount;
                Bag.Take(player, item, amount);
                return;
            }
            TakeOff(player, worn, worn.Amount);
        }
        // Only the bag's slot can take part of a pile; anywhere else the whole entry is worn.
        Wear(player, item, target == BagPlace ? Math.Clamp(amount, 1, item.Amount) : item.Amount, target);
    }

    /// <summary>Uses things up, as many as are useful.</summary>
    public void Use(Player player, HeroItem item, int amount, Village village)
    {
        var type = ItemType.All[item.Type];
        amount = Math.Clamp(amount, 1, item.Amount);
        // Resources, whose types start at Bag.Wood, can be unloaded even while the hero is dead.
        if (player.Hero.IsDead && type.Use != "use when dead" && item.Type < Bag.Wood)
            throw new RefusedException("Your hero has to come back to life first.");

        if (ReadyAt(player, item.Type) > world.Now)
            throw new RefusedException($"{type.Name}: once a day.");

        switch ((Consumable)item.Type)
        {
            case Consumable.Ointment:
                // Rounded up, so that the last fraction can be healed too: at 97.5 health up to 3
                // pieces are used, and SetHealth stops at 100.
                var missing = (int)Math.Ceiling(100 - world.Heroes.Health(player));
                amount = Useful(amount, missing, "Your hero is in perfect health.");
                world.Heroes.SetHealth(player, world.Heroes.Health(player) + amount * type.Value);
                break;
            case Consumable.Scroll:
                HeroBook.Learn(player, amount * type.Value);
                break;
            // For a living hero this case does not match, and the default refuses.
            case Consumable.Water when player.Hero.IsDead:
                amount = 1;
                Rise(player);
                break;
            case Consumable.Tablet:
                amount = Useful(amount, (int)Math.Ceiling(100 - village.Loyalty), $"The people of {village.Name} are perfectly loyal.");
                village.Loyalty = Math.Min(100, village.Loyalty + amount * type.Value);
                break;
            case Consumable.Book:
                amount = 1;
                // Settled before the points go, as they decide production. FreePoints then gives
                // all of them back for spending.
                world.SettleAll(player);
                player.Hero.Points = new int[4];
                break;
            case Consumable.Jar:
                amount = 1;
                // Worth no more than a day of the player's own culture.
                var culture = Math.Min(world.CultureADay(player), type.Value);
                player.Culture += culture;
                player.Deeds.CultureOfItems += culture;
                break;
            case Consumable.Wood or Consumable.Clay or Consumable.Iron or Consumable.Crop:
                amount = Unload(item, amount, village);
                break;
            default:
                throw new RefusedException($"{type.Name} cannot be used now.");
        }
        if (NeedsRest(item.Type))
            player.Hero.UsedAt[item.Type] = world.Now;
        // Reached only if nothing was refused, with the amount cut down to what was really used.
        Bag.Take(player, item, amount);
    }

    private static int Useful(int amount, int missing, string refusal) => missing > 0 ? Math.Min(amount, missing) : throw new RefusedException(refusal);

    private int Unload(HeroItem item, int amount, Village village)
    {
        // Brings the stock up to now, or the room would be measured against an old one.
        world.Settle(village);
        var resource = item.Type - Bag.Wood;
        // Rounded down so that nothing overflows: a capacity of 800 and a stock of 790.4 leave
        // room for 9.
        var room = (int)((resource < 3 ? village.StorageCapacity : village.CropCapacity) - village.Stock[resource]);
        amount = Useful(amount, room, "The stores are full.");
        village.Stock[resource] += amount;
        return amount;
    }

    /// <summary>Brings a dead hero back to life, at home and in full health.</summary>
    internal void Rise(Player player)
    {
        // Comes first, while the hero still counts as dead and produces nothing, so his time in
        // the grave earns no resources.
        world.SettleAll(player);
        (player.Hero.IsDead, player.Hero.RevivedAt) = (false, 0);
        world.Heroes.SetHealth(player, 100);
        // The last kind of troops is the hero, who stands in his home village again.
        world.Adventures.HomeOf(player).Troops[^1] = 1;
    }

    private void Wear(Player player, HeroItem item, int amount, int place)
    {
        if (amount == item.Amount)
        {
            item.Place = place;
            return;
        }
        item.Amount -= amount;
        // Part of a pile becomes an entry with its own id; the rest keeps its place.
        player.Hero.Items.Add(new HeroItem { Id = world.NextId(), Type = item.Type, Amount = amount, Place = place });
    }

    private void TakeOff(Player player, HeroItem worn, int amount)
    {
        // Only a true part of a pile is split off. An amount of 0, or one that covers the pile,
        // takes off everything.
        if (ItemType.All[worn.Type].IsConsumable && amount > 0 && amount < worn.Amount)
        {
            worn.Amount -= amount;
            world.Bag.Give(player, worn.Type, amount);
            return;
        }
        // Consumables join a pile of their kind in the bag if there is one; equipment always needs
        // a free place.
        var pile = ItemType.All[worn.Type].IsConsumable ? player.Hero.Items.Find(other => other.Type == worn.Type && other.Place > 0) : null;
        if (pile is null)
        {
            worn.Place = Bag.FreePlace(player);
            return;
        }
        pile.Amount += worn.Amount;
        player.Hero.Items.Remove(worn);
    }

    /// <summary>The kinds of things that can be used up.</summary>
    private enum Consumable
    {
        /// <summary>
        /// The numbers are item types, since Use casts them directly. Wood has to equal Bag.Wood,
        /// and the order after it has to follow the village's stock, because Unload subtracts one
        /// to index the other.
        /// </summary>
        Ointment = 106,
        Scroll,
        Water,
        Tablet,
        Book,
        Jar,
        Wood = 145,
        Clay,
        Iron,
        Crop,
    }
}
