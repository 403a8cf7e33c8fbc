/*
 * Answers what a village can celebrate, what it is celebrating and how its player's brewery
 * festival stands. TownHallView makes a CelebrationView for each FeastKind and lists running
 * feasts by their end; BreweryView reads its festival from the player, not from a village. Prices
 * come from Celebrations and lengths from world.Feasts, asked anew at each read.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

internal sealed class TownHallView(GameWorld world, Village village)
{
    public IEnumerable<CelebrationView> celebrations => Enum.GetValues<FeastKind>().Select(kind => new CelebrationView(world, village, kind));
    public IEnumerable<OngoingCelebrationView> ongoingCelebrations =>
        village.Feasts.OrderBy(feast => feast.EndsAt).Select(feast => new OngoingCelebrationView(CelebrationView.Name(feast.Kind), feast.EndsAt));

    public int smallCelebrationMaxCP => Celebrations.MostCulture(village, FeastKind.Small);
    public int greatCelebrationMaxCP => Celebrations.MostCulture(village, FeastKind.Great);
}

/// <summary>A celebration on offer.</summary>
internal sealed class CelebrationView(GameWorld world, Village village, FeastKind kind)
{
    public string type => Name(kind);
    public IEnumerable<ResourceAmountView> cost => ResourceAmountView.All(Celebrations.Price(kind).Amounts);
    public ResourcesAmountView celebrationCost => new(Celebrations.Price(kind));
    public int cp => world.Feasts.CultureOf(village, kind);
    public int duration => world.Feasts.Seconds(village, kind);

    public bool canBeStarted
    {
        get
        {
            // Settle must run before the two checks, because both read the state of the village.
            // No obstacle is not enough: the price must also be in stock.
            world.Settle(village);
            return world.Feasts.Obstacle(village, kind) is null && village.Has(Celebrations.Price(kind));
        }
    }

    public static string Name(FeastKind kind) => kind == FeastKind.Great ? "GREAT" : "SMALL";
}

internal sealed record OngoingCelebrationView(string type, long finishedAt);

internal sealed class BreweryView(GameWorld world, Player owner)
{
    public int duration => world.Feasts.FestivalSeconds;
    public IEnumerable<ResourceAmountView> cost => ResourceAmountView.All(Celebrations.FestivalPrice.Amounts);
    public ResourcesAmountView celebrationCost => new(Celebrations.FestivalPrice);
    /// <summary>
    /// Null from the very second the festival ends, since FestivalUntil equal to Now no longer
    /// counts.
    /// </summary>
    public OngoingCelebrationView? ongoingCelebration => owner.FestivalUntil > world.Now ? new OngoingCelebrationView("BREWERY", owner.FestivalUntil) : null;
}
