namespace Velmora.Screens.Texts;

/// <summary>Coordinates, as they stand in every text.</summary>
public static class MapPlace
{
    // They read from left to right, whatever stands around them.
    private const char IsolateStart = '\u2066';
    private const char IsolateEnd = '\u2069';

    public static string Write(int x, int y) => FormattableString.Invariant($"{IsolateStart}({x}|{y}){IsolateEnd}").Replace('-', '−');
}
