/*
 * Members pay resources from a village into one of their alliance's bonuses, up to a daily limit.
 * Give checks the gift, takes the goods, notes what the player has given today and leaves the
 * alliance's totals to Count. Those totals decide the steps reached, and with them the limit.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Alliances;

/// <summary>Members give resources, and all have something of it.</summary>
public sealed class Gifts(GameWorld world)
{
    public const int Tripled = 3;
    /// <summary>
    /// Multiplied by one more than the best step reached: at step 2 a member may give 10,000 * (1 +
    /// 2) = 30,000.
    /// </summary>
    private const int LeastLimit = 10_000;

    /// <summary>When everybody can give again; 0 if never.</summary>
    public long ResetsAt => world.HasEnded ? 0 : world.NextMidnight;

    /// <summary>What one member may give in a day.</summary>
    public static int Limit(Alliance alliance) => LeastLimit * (1 + alliance.Donated.Max(BonusSteps.Reached));

    public static bool IsFull(Alliance alliance, BonusKind kind) => BonusSteps.Reached(alliance.Donated[(int)kind]) == BonusSteps.Highest;

    /// <summary>
    /// Nothing clears the count at midnight; one noted on another day reads as 0.
    /// </summary>
    public int GivenToday(Player player) => player.GiftsDay == world.Today ? player.GiftsToday : 0;

    public void Give(Player player, Village village, BonusKind kind, Goods goods, int factor)
    {
        var alliance = world.AllianceOf(player) ?? throw new RefusedException("You have no alliance.");
        if (goods.Sum < 1 || goods.Amounts.Any(amount => amount < 0))
            throw new RefusedException("Choose what to give.");
        if (IsFull(alliance, kind))
            throw new RefusedException("This bonus cannot grow any further.");
        // The factor counts too: 1,500 tripled is 4,500, refused when 7,000 of 10,000 are given
        // already.
        if (GivenToday(player) + goods.Sum * factor > Limit(alliance))
            throw new RefusedException($"You can give {Limit(alliance) - GivenToday(player)} more today.");

        world.Pay(village, goods);
        if (factor > 1)
            GoldPrices.Take(player, GoldPrices.AnythingElse);
        (player.GiftsToday, player.GiftsDay) = (GivenToday(player) + goods.Sum * factor, world.Today);
        Count(alliance, player, kind, goods.Sum * factor);
        world.Quests.Count(player, QuestBook.Gift);
    }

    internal void Count(Alliance alliance, Player giver, BonusKind kind, int amount)
    {
        // Settled before the totals grow, so that the time until now is reckoned with the old
        // bonus.
        foreach (var member in world.MembersOf(alliance))
            world.SettleCulture(member);
        alliance.Donated[(int)kind] += amount;
        alliance.MemberOf(giver).Given[(int)kind] += amount;
        alliance.MemberOf(giver).GivenThisWeek[(int)kind] += amount;
    }
}
