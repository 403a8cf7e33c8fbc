namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>Units of one kind that get ready one after another in one building: recruits, wounded, or traps.</summary>
public sealed class TrainingBatch
{
    public int Slot { get; set; }

    /// <summary>1 to 10 of the village's tribe, or the trap.</summary>
    public int Unit { get; set; }

    public bool IsHealing { get; set; }
    public int Amount { get; set; }
    public int Done { get; set; }
    public long StartsAt { get; set; }
    public double SecondsEach { get; set; }

    public int Left => Amount - Done;
    public long NextAt => ReadyAt(Done + 1);
    public long EndsAt => ReadyAt(Amount);

    /// <summary>Takes out what has got ready since the last time.</summary>
    public int Collect(long now)
    {
        var before = Done;
        while (Done < Amount && NextAt <= now)
            Done++;
        return Done - before;
    }

    private long ReadyAt(int place) => StartsAt + (long)Math.Ceiling(place * SecondsEach - 1e-6);
}
