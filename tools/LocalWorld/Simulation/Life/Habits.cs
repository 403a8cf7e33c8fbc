using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Life;

/// <summary>How a neighbour plays, and when. It follows from the world's seed and his id, so nobody has to keep it.</summary>
/// <param name="hasTime">In this world some play all day.</param>
internal sealed class Habits(int seed, int playerId, bool hasTime)
{
    private const int DayHours = 24;

    /// <summary>Hours between getting up and going to bed.</summary>
    private const int Waking = 16;

    private const int SleepersComeEvery = 3;

    /// <summary>A few builders have hardly anything else to do, and how many hours of their day that takes.</summary>
    private const int Keen = 4;

    private const int KeenHours = 14;

    public enum Way
    {
        Builder,
        Raider,
        Trader,
        Sleeper,
    }

    private readonly uint morning = Chance.Hash(seed, playerId, 32) % DayHours;
    private readonly int diligence = (int)(Chance.Hash(seed, playerId, 33) % 20);

    public Way Plays { get; } = (Chance.Hash(seed, playerId, 31) % 20) switch { < 5 => Way.Builder, < 10 => Way.Raider, < 14 => Way.Trader, _ => Way.Sleeper };

    /// <summary>Whether he has an eye on his villages in the hour that runs: such hours are spread over his day.</summary>
    public bool IsThere(int moment)
    {
        var hours = moment / Pulse.BeatsAnHour + morning;
        var (day, hour) = (hours / DayHours, (int)(hours % DayHours));
        var wanted = HoursOn(day);
        return hour < Waking && (hour + 1) * wanted / Waking > hour * wanted / Waking;
    }

    private int HoursOn(long day) => Plays switch
    {
        Way.Builder => hasTime && diligence < Keen ? KeenHours : 3 + diligence % 5,
        Way.Sleeper => day % SleepersComeEvery == 0 ? 1 : 0,
        _ => 2 + diligence % 4,
    };
}
