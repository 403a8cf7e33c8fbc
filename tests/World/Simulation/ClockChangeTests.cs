/*
 * Checks that trade routes and the day's limits follow local clock time when the clocks change.
 * Worlds are founded at a chosen moment in an explicit time zone, so results do not depend on the
 * zone of the machine. Moments are given in UTC, while departures are compared in Berlin time.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Trade;

namespace Velmora.Tests.World.Simulation;

/// <summary>The days on which summer time begins and ends have 23 and 25 hours.</summary>
public sealed class ClockChangeTests
{
    private static readonly TimeZoneInfo Berlin = TimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin");

    /// <summary>
    /// With a daily route 14:00 stays 14:00 although the UTC offset changes. On the short day the
    /// 8-hour route leaves at 07:00, eight real hours after 22:00, and is back at 14:00 next. On
    /// the long day 02:00 occurs twice but is used once.
    /// </summary>
    [Theory]
    [InlineData("2027-03-27T09:00Z", 24, "27 14:00, 28 14:00, 29 14:00")]
    [InlineData("2027-10-30T09:00Z", 24, "30 14:00, 31 14:00, 01 14:00")]
    [InlineData("2027-10-30T21:00Z", 12, "31 02:00, 31 14:00, 01 02:00")]
    [InlineData("2027-03-27T21:00Z", 8, "28 07:00, 28 14:00, 28 22:00")]
    public void A_trade_route_keeps_to_the_clock(string begin, int everyHours, string departures)
    {
        var world = Begin(begin);
        var (from, to) = (world.VillagesOf(world.Human).First(), world.VillagesOf(world.Human).Last());
        world.Human.GoldClub = true;
        var route = new TradeRoute { ToId = to.Id, Goods = Goods.All(10), Hour = 14, EveryHours = everyHours, IsEnabled = true };
        from.Routes.Clear();
        world.TradeRoutes.Add(from, route);
        List<string> left = [];
        for (var i = 0; i < 3; i++)
        {
            // Must be noted before the clock moves: advancing to NextAt lets the route leave and
            // sets the next departure.
            left.Add(TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeSeconds(route.NextAt), Berlin).ToString("dd HH:mm"));
            world.AdvanceTo(route.NextAt);
        }
        Assert.Equal(departures, string.Join(", ", left));
    }

    /// <summary>
    /// The first pair of midnights lies 23 hours apart, the second 25, so adding 24 hours to a
    /// midnight would miss the next one.
    /// </summary>
    [Theory]
    [InlineData("2027-03-28T10:00Z", "2027-03-27T23:00Z", "2027-03-28T22:00Z")]
    [InlineData("2027-10-31T10:00Z", "2027-10-30T22:00Z", "2027-10-31T23:00Z")]
    public void A_day_begins_and_ends_at_midnight(string now, string midnight, string next)
    {
        var world = Begin(now);
        Assert.Equal((At(midnight), At(next)), (world.Midnight, world.NextMidnight));
    }

    private static GameWorld Begin(string now) => Founding.Found(new WorldSettings { Size = 101, IsQuiet = true }, At(now), zone: Berlin);

    private static long At(string moment) => DateTimeOffset.Parse(moment, System.Globalization.CultureInfo.InvariantCulture).ToUnixTimeSeconds();
}
