namespace DODezade.Interfaces;

/// <summary>Knows when its state changes next.</summary>
public interface ITimedUpdater
{
    /// <summary>Server time in seconds; 0 for never.</summary>
    int GetRequiredUpdateTime();
}
