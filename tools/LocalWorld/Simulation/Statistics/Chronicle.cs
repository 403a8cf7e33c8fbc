namespace Velmora.LocalWorld.Simulation.Statistics;

/// <summary>Writes down how things stood: each day for the player, each week for everybody.</summary>
internal sealed class Chronicle(GameWorld world)
{
    private const int Week = 7;

    /// <summary>In the order of <see cref="DayRecord.Allies"/>.</summary>
    public static int[] Measure(GameWorld world, Alliance alliance)
    {
        var members = world.MembersOf(alliance).ToList();
        var villages = members.SelectMany(world.VillagesOf).ToList();
        return
        [
            villages.Sum(village => Strength.Attack(village.Tribe, village.Troops)),
            villages.Sum(village => Strength.Defence(village.Tribe, village.Troops)),
            members.Sum(member => member.Deeds.Attack),
            members.Sum(member => member.Deeds.Defence),
            members.Sum(member => member.Deeds.Robbed),
            members.Sum(member => member.Deeds.RobbedFrom),
        ];
    }

    public void Write()
    {
        var day = world.Age;
        if (world.State.History.LastOrDefault()?.Day == day)
            return;

        var (rankings, human) = (new Rankings(world), world.Human);
        world.State.History.Add(new DayRecord(
            day, world.Now, rankings.PlaceOf(human), world.AllianceOf(human) is { } alliance ? rankings.PlaceOf(alliance) : null,
            (int)world.CultureOf(human), world.CultureADay(human))
        {
            Allies = world.AllianceOf(human) is { } own ? Measure(world, own) : null,
        });
        if (day / Week == world.State.Week)
            return;

        world.State.Week = day / Week;
        foreach (var player in world.State.Players)
            (player.DeedsBefore, player.PeopleBefore) = (player.Deeds.Copy(), rankings.PeopleOf(player));
        foreach (var member in world.State.Alliances.SelectMany(alliance => alliance.Members))
            member.GivenThisWeek = new int[4];
    }
}
