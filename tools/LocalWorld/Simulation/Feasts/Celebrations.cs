/*
 * Starts feasts and festivals and pays out what feasts earn. Begin checks the hall, takes the
 * price and queues a Feast on the village; NextEvent offers the earliest ending as an event, which
 * removes that feast and credits its culture to the owner. A festival has no queue or event:
 * BeginFestival writes an end time and a bonus on the owner, and GameWorld.FestivalBonus compares
 * that time with the clock.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Feasts;

/// <summary>Celebrations in town halls bring culture, festivals in breweries courage.</summary>
public sealed class Celebrations(GameWorld world)
{
    private const int Hour = 3600;
    private const int GreatPrice = 5;
    private const int GreatCulture = 4;

    public static readonly Goods FestivalPrice = new(900, 700, 500, 1900);

    /// <summary>
    /// Whole-number division: at speed 3, 129600 / 3 gives 43200 seconds. Very high speeds still
    /// leave one second.
    /// </summary>
    public int FestivalSeconds => Math.Max(1, 36 * Hour / world.Speed);

    public static Goods Price(FeastKind kind) => new Goods(640, 820, 540, 600) * (kind == FeastKind.Great ? GreatPrice : 1);

    public int Seconds(Village village, FeastKind kind) => Math.Max(1, (int)Math.Round(
        (kind == FeastKind.Great ? 44 : 20) * Hour * Construction.LevelBonus(village.LevelOf(BuildingTypes.TownHall)) / world.Speed));

    /// <summary>The most that a celebration can bring.</summary>
    public static int MostCulture(Village village, FeastKind kind) =>
        (int)Catalogue.Building(BuildingTypes.TownHall).Effect(village.LevelOf(BuildingTypes.TownHall)) * (kind == FeastKind.Great ? GreatCulture : 1);

    /// <summary>
    /// A small feast is capped against this village's daily culture, a great one against that of
    /// all the owner's villages together.
    /// </summary>
    public int CultureOf(Village village, FeastKind kind) =>
        Math.Min(MostCulture(village, kind), kind == FeastKind.Great ? world.CultureOfVillagesADay(world.Owner(village)) : village.Culture);

    /// <summary>Why a celebration cannot begin; none when it can, as far as the hall is concerned.</summary>
    public string? Obstacle(Village village, FeastKind kind)
    {
        var hall = village.LevelOf(BuildingTypes.TownHall);
        if (hall == 0)
            return "This village has no town hall.";
        if (kind == FeastKind.Great && hall < Limits.TownHallForGreatFeasts)
            return $"Great feasts take a town hall at level {Limits.TownHallForGreatFeasts}.";
        return village.Feasts.Count >= GoldLimits.MostOrders(world.Owner(village).PlusUntil > world.Now) ? "Your people are celebrating already." : null;
    }

    public void Begin(Village village, FeastKind kind)
    {
        // Other methods treat whatever is not Great as small, so an unknown number must stop here.
        if (!Enum.IsDefined(kind))
            throw new RefusedException("Nobody here knows this feast.");
        if (Obstacle(village, kind) is { } obstacle)
            throw new RefusedException(obstacle);

        // Pay throws when stores fall short, so it comes before anything is recorded.
        world.Pay(village, Price(kind));
        // Feasts run one after another: with one ending at 5000 and now at 1000, a feast of 3000
        // seconds ends at 8000. Appending now also covers an empty queue.
        var begins = village.Feasts.Select(feast => feast.EndsAt).Append(world.Now).Max();
        // The culture is fixed at the start; later changes to the village do not alter it.
        village.Feasts.Add(new Feast(kind, CultureOf(village, kind), begins + Seconds(village, kind)));
        world.Owner(village).Deeds.Celebrations++;
        world.Quests.Count(world.Owner(village), QuestBook.Feast);
    }

    public void BeginFestival(Village village)
    {
        var brewery = village.LevelOf(BuildingTypes.Brewery);
        if (brewery == 0)
            throw new RefusedException("This village has no brewery.");
        // The end time belongs to the owner, so a festival begun in one village blocks his others
        // too.
        if (world.Owner(village).FestivalUntil > world.Now)
            throw new RefusedException("Your people are celebrating already.");

        world.Pay(village, FestivalPrice);
        var owner = world.Owner(village);
        owner.FestivalUntil = world.Now + FestivalSeconds;
        owner.FestivalBonus = Catalogue.Building(BuildingTypes.Brewery).Effect(brewery);
    }

    internal WorldEvent? NextEvent(Village village) => village.Feasts.MinBy(feast => feast.EndsAt) is { } next
        ? new WorldEvent(next.EndsAt, () => End(village, next))
        : null;

    private void End(Village village, Feast feast)
    {
        village.Feasts.Remove(feast);
        var owner = world.Owner(village);
        // A lump sum needs no SettleCulture first, because daily culture is counted separately
        // from CultureAt.
        owner.Culture += feast.Culture;
        owner.Deeds.CultureOfFeasts += feast.Culture;
    }
}
