using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Heroes;

/// <summary>What a hero carries ready in his pouch helps by itself: salve, bandages, cages.</summary>
internal sealed class Remedies(GameWorld world)
{
    private const int Salve = 106;
    private const int Linen = 112;
    private const int Bandage = 113;
    private const int Cages = 114;

    /// <summary>Salve closes wounds after a battle or an adventure, one part in a hundred each.</summary>
    /// <returns>How much was used.</returns>
    public int Treat(Player player)
    {
        var missing = (int)(100 - world.Heroes.Health(player));
        if (player.Hero.IsDead || missing < 1 || Ready(player, Salve) is not { } salve)
            return 0;

        var used = Math.Min(missing, salve.Amount);
        world.Heroes.SetHealth(player, world.Heroes.Health(player) + used);
        Bag.Take(player, salve, used);
        return used;
    }

    /// <summary>Some of the dead were only wounded, as long as the bandages last.</summary>
    public static void Revive(Player player, int[] dead, int[] survivors)
    {
        if ((Ready(player, Bandage) ?? Ready(player, Linen)) is not { } bandages)
            return;

        var saved = Save(bandages.Type, bandages.Amount, dead);
        for (var i = 0; i < saved.Length; i++)
            survivors[i] += saved[i];
        Bag.Take(player, bandages, saved.Sum());
    }

    /// <summary>Takes those whom so many bandages save out of the dead.</summary>
    /// <returns>How many of each kind; nobody when the things are no bandages.</returns>
    public static int[] Save(int type, int amount, int[] dead)
    {
        if (type is not (Linen or Bandage))
            return [];
        var share = ItemType.All[type].Value / 100.0;
        var saved = Share.Evenly(amount, [.. dead.Take(6).Select(fallen => (int)(fallen * share))]);
        for (var i = 0; i < saved.Length; i++)
            dead[i] -= saved[i];
        return saved;
    }

    /// <summary>A hero with cages takes animals along: as many as he has cages, before the others are fought.</summary>
    /// <returns>How many of each kind; nobody when he has none.</returns>
    public int[] Cage(Player player, March march, Place place)
    {
        if (!place.IsWild || march.Units[^1] == 0 || Ready(player, Cages) is not { } cages)
            return [];

        var animals = world.Wilderness.Animals(place.Oasis!);
        var caught = Share.Evenly(cages.Amount, animals);
        Bag.Take(player, cages, caught.Sum());
        world.Wilderness.Disturb(place.Oasis!, animals.Zip(caught, (there, gone) => there - gone));
        return caught;
    }

    private static HeroItem? Ready(Player player, int type) => player.Hero.Items.Find(item => item.IsWorn && item.Type == type);
}
