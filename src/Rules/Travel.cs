namespace Velmora.Rules;

/// <summary>How long merchants, troops and the hero are on their way.</summary>
public static class Travel
{
    /// <summary>A tournament square shortens only what lies beyond this many cells.</summary>
    public const int TournamentSquareFrom = 20;

    /// <summary>Seconds for which troops and merchants who have set out still hear a call.</summary>
    public const int CallWithin = 60;

    /// <summary>The distance as the troops feel it, with the effect of the tournament square in per cent (100 without one).</summary>
    public static float Shortened(float cells, float square) => cells > TournamentSquareFrom
        ? (cells - TournamentSquareFrom) / ((square - 100) / 100 + 1) + TournamentSquareFrom
        : cells;

    /// <summary>Seconds at a speed in cells an hour. Whoever shows or stores them rounds.</summary>
    public static float Seconds(float cells, float speed) => cells / speed * 3600;
}
