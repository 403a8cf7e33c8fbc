namespace Velmora.LocalWorld.Simulation.Statistics;

/// <summary>Writes down how things stood: each day for the player, each week for everybody.</summary>
internal sealed class Chronicle(GameWorld world)
{
    private const int Week = 7;
    private const int DaysBefore = 20;

    /// <summary>In the order of <see cref="DayRecord.Allies"/>.</summary>
    public static int[] Measure(GameWorld world, Alliance alliance)
    {
        var members = world.MembersOf(alliance).ToList();
        var villages = members.SelectMany(world.VillagesOf).ToList();
        return
        [
            villages.Sum(village => Strength.Attack(world.Owner(village), village.Tribe, village.Troops)),
            villages.Sum(village => Strength.Defence(world.Owner(village), village.Tribe, village.Troops)),
            members.Sum(member => member.Deeds.Attack),
            members.Sum(member => member.Deeds.Defence),
            members.Sum(member => member.Deeds.LostAttacking),
            members.Sum(member => member.Deeds.LostDefending),
        ];
    }

    public void Write()
    {
        var day = world.Age;
        if (world.State.History.LastOrDefault()?.Day == day)
            return;

        var (rankings, human) = (new Rankings(world), world.Human);
        if (world.State.History.Count == 0)
            Recall(day, rankings.PlaceOf(human), rankings.PlaceAmongAllies(human));
        world.State.History.Add(new DayRecord(
            day, BeginOf(day), rankings.PlaceOf(human), rankings.PlaceAmongAllies(human),
            (int)world.CultureOf(human), world.CultureADay(human))
        {
            Allies = world.AllianceOf(human) is { } own ? Measure(world, own) : null,
        });
        if (day / Week <= world.State.Week)
            return;

        // Players count weeks from 1.
        if (world.State.Week >= 0)
            Medals.Award(world, world.State.Week + 1);
        BeginWeek(world, day);
    }

    /// <summary>From here on it counts what everybody does.</summary>
    public static void BeginWeek(GameWorld world, int day)
    {
        world.State.Week = day / Week;
        foreach (var player in world.State.Players)
            (player.DeedsBefore, player.PeopleBefore) = (player.Deeds.Copy(), world.PeopleOf(player));
        foreach (var member in world.State.Alliances.SelectMany(alliance => alliance.Members))
            member.GivenThisWeek = new int[4];
    }

    // However late it is written down, each day keeps a date of its own.
    private long BeginOf(int day) => world.State.FoundedAt + (long)day * Duration.Day;

    /// <summary>
    /// Nobody wrote anything down before the first day that is played: he came up slowly, with some steps back. His culture a day grew
    /// evenly, so each day fits what there was in all.
    /// </summary>
    private void Recall(int today, int place, int? placeAmongAllies)
    {
        var (culture, aDay) = ((int)world.CultureOf(world.Human), world.CultureADay(world.Human));
        var begun = aDay > 0 ? 2.0 * culture / aDay : 0;
        for (var back = Math.Min(DaysBefore, today); back > 0; back--)
        {
            var share = begun > 0 ? Math.Max(0, 1 - back / begun) : 0;
            world.State.History.Add(new DayRecord(
                today - back, BeginOf(today - back), Math.Min(world.State.Players.Count, place + back * 2 / 3 + back % 3), placeAmongAllies,
                (int)(culture * share * share), (int)(aDay * share)));
        }
    }
}
