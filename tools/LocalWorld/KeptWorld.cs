namespace Velmora.LocalWorld;

/// <summary>A world that could not go on as its player left it. Its file is kept.</summary>
public sealed record KeptWorld(string File, WhyKept Why);

public enum WhyKept
{
    /// <summary>It could not be read; a new one begins in its place.</summary>
    Damaged,

    /// <summary>It could not be read, and goes on from where the last start found it.</summary>
    DamagedAndRestored,

    /// <summary>Another program holds its file, or one may not open it. It is back as soon as it can be read.</summary>
    Held,

    /// <summary>By the clock, it has ended while nobody was there. If the clock is put right, the next start takes the kept file.</summary>
    Ended,

    /// <summary>The same, and its player has won.</summary>
    Won,
}
