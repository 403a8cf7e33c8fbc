namespace Velmora.Engine;

public static class Letters
{
    /// <summary>Whether one reads on to the left after it, as in Hebrew and Arabic.</summary>
    public static bool RunsLeft(char sign) => char.IsLetter(sign) && sign is (>= '\u0590' and <= '\u08FF') or (>= '\uFB1D' and <= '\uFDFF') or (>= '\uFE70' and <= '\uFEFF');
}
