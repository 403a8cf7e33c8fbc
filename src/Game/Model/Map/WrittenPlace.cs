namespace Velmora.Game.Model;

/// <summary>Coordinates as a reader sees them, such as "(−12|48)".</summary>
public static class WrittenPlace
{
    // They read from left to right, whatever stands around them.
    private const char IsolateStart = '\u2066';
    private const char IsolateEnd = '\u2069';

    // A line could break after the bar.
    private const char WordJoiner = '\u2060';

    public static string Write(int x, int y) => FormattableString.Invariant($"{IsolateStart}({x}|{WordJoiner}{y}){IsolateEnd}").Replace('-', '−');

    public static string Write(int cellId)
    {
        var (x, y) = MapIdUtility.IdToCoordinates(cellId);
        return Write(x, y);
    }
}
