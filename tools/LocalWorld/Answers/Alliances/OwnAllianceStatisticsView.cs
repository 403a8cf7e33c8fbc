/*
 * Turns the recorded daily history and the members' running totals into statistics. Each series
 * reads a pair of numbers from a day's Allies array, named by the index of the first. The weekly
 * points are present totals less the values kept as Before, summed over the members found at
 * construction.
 */
using System.Globalization;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>How an alliance has done, day by day.</summary>
internal sealed class OwnAllianceStatisticsView(GameWorld world, Alliance alliance)
{
    private readonly List<Player> all = [.. world.MembersOf(alliance)];

    public IEnumerable<OwnAllianceStatisticsStatEntityView> strength => Series(0);
    public IEnumerable<OwnAllianceStatisticsStatEntityView> fightingPoints => Series(2);
    public int attackersOfWeekPoints => all.Sum(member => member.Deeds.Attack - member.DeedsBefore.Attack);
    public int defendersOfWeekPoints => all.Sum(member => member.Deeds.Defence - member.DeedsBefore.Defence);
    public int climbersOfWeekPoints => all.Sum(member => world.PeopleOf(member) - member.PeopleBefore);
    public int robbersOfWeekPoints => all.Sum(member => member.Deeds.Robbed - member.DeedsBefore.Robbed);

    /// <summary>What the dead of both alliances ate, attacking and defending. Of the other one only the present is known.</summary>
    public IEnumerable<OwnAllianceStatisticsStatEntityView> losses(string compareWith)
    {
        // Text that isn't a number becomes 0 instead of failing, since the same argument may also
        // be an alliance's tag.
        var id = int.TryParse(compareWith, CultureInfo.InvariantCulture, out var number) ? number : 0;
        var other = world.State.Alliances.Find(candidate => candidate.Id == id || candidate.Tag.Equals(compareWith, StringComparison.OrdinalIgnoreCase))
            ?? throw new RefusedException("No alliance has this number.");
        var days = Series(4).ToList();
        // The var pattern only names the result. Indices 4 and 5 match the pair that Series(4)
        // reads; earlier days keep null in value3 and value4.
        if (days.Count > 0 && Chronicle.Measure(world, other) is var theirs)
            days[^1] = days[^1] with { value3 = theirs[4], value4 = theirs[5] };
        return days;
    }

    /// <summary>
    /// Series(2) takes Allies[2] and Allies[3]; days without such figures are left out.
    /// </summary>
    private IEnumerable<OwnAllianceStatisticsStatEntityView> Series(int first) => world.State.History.Where(day => day.Allies is not null)
        .Select(day => new OwnAllianceStatisticsStatEntityView(day.Time, day.Allies![first], day.Allies[first + 1]));
}

internal sealed record OwnAllianceStatisticsStatEntityView(long time, int? value1, int? value2, int? value3 = null, int? value4 = null);
