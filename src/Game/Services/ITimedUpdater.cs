namespace DODezade.Interfaces;

/// <summary>Knows when its state changes next.</summary>
public interface ITimedUpdater
{
    /// <summary>Server time in seconds; 0 for never.</summary>
    int GetRequiredUpdateTime();
}

/// <summary>One moment, for an object that knows several.</summary>
internal sealed record Moment(int Time) : ITimedUpdater
{
    public int GetRequiredUpdateTime() => Time;
}
