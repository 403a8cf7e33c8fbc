/*
 * Adds things to a hero's bag and removes them: consumables of one kind join a pile there, while
 * equipment gets a new entry and place with each Give.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Heroes;

/// <summary>Puts things into a hero's bag and takes them out.</summary>
public sealed class Bag(GameWorld world)
{
    /// <summary>The kind of thing that carries wood; clay, iron and crop follow.</summary>
    public const int Wood = 145;

    public HeroItem Give(Player player, int type, int amount)
    {
        var item = ItemType.All[type].IsConsumable ? player.Hero.Items.Find(other => other.Type == type && !other.IsWorn) : null;
        if (item is null)
            player.Hero.Items.Add(item = new HeroItem { Id = world.NextId(), Type = type, Place = FreePlace(player) });
        item.Amount += amount;
        return item;
    }

    public void Give(Player player, Goods goods)
    {
        for (var i = 0; i < 4; i++)
        {
            if (goods.Amounts[i] > 0)
                Give(player, Wood + i, goods.Amounts[i]);
        }
    }

    /// <summary>
    /// Using up the whole pile removes the entry and so frees its place.
    /// </summary>
    public static void Take(Player player, HeroItem item, int amount)
    {
        item.Amount -= amount;
        if (item.Amount <= 0)
            player.Hero.Items.Remove(item);
    }

    /// <summary>
    /// The lowest place from 1 that nothing holds: with 1, 2 and 4 taken it is 3. Worn things sit
    /// below 0 and never block one.
    /// </summary>
    public static int FreePlace(Player player) =>
        Enumerable.Range(1, int.MaxValue - 1).First(place => !player.Hero.Items.Exists(item => item.Place == place));
}
