using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>Free oases: animals and resources that come back by themselves.</summary>
public sealed class Wilderness(GameWorld world)
{
    private const int GrowthAnHour = 10;
    private const int Most = 500;

    /// <summary>Units 1 to 10 of the wild.</summary>
    public int[] Animals(Oasis oasis)
    {
        if (Find(oasis) is not { } disturbed)
            return oasis.AnimalsAfter(world.Age);

        var days = (int)((world.Now - disturbed.TouchedAt) / Duration.Day);
        return days == 0 ? [.. disturbed.Animals] : [.. oasis.AnimalsAfter(days).Zip(disturbed.Animals, Math.Max)];
    }

    /// <summary>What whoever wins there can carry away.</summary>
    public Goods Stock(Oasis oasis)
    {
        var most = oasis.Richness * Most;
        var amounts = new int[4];
        amounts[oasis.Resource - 1] = Find(oasis) is { } disturbed
            ? (int)Math.Min(most, disturbed.Stock + (world.Now - disturbed.TouchedAt) / 3600.0 * oasis.Richness * GrowthAnHour)
            : most;
        return Goods.Of(amounts);
    }

    /// <summary>Somebody was there: what is left begins to recover.</summary>
    public void Disturb(Oasis oasis, IEnumerable<int> animals, Goods taken = default)
    {
        var stock = Stock(oasis).Sum - taken.Sum;
        world.State.Wild.RemoveAll(disturbed => disturbed.CellId == oasis.Cell.Id);
        world.State.Wild.Add(new WildOasis { CellId = oasis.Cell.Id, TouchedAt = world.Now, Animals = [.. animals.Take(10)], Stock = stock });
    }

    private WildOasis? Find(Oasis oasis) => world.State.Wild.Find(disturbed => disturbed.CellId == oasis.Cell.Id);
}
