namespace Velmora.Game.Plugins;

/// <summary>Settings that whoever runs the game can change without a new client.</summary>
public interface IRemoteConfiguration
{
    /// <summary>Settled when the attempt is over. What an earlier one brought stays when it fails.</summary>
    Promise Fetch();

    /// <summary>Empty when it isn't set.</summary>
    string GetText(string key);
}

/// <summary>Without such a service everything is as the client brings it.</summary>
public sealed class NoRemoteConfiguration : IRemoteConfiguration
{
    public Promise Fetch() => Promise.Resolved();

    public string GetText(string key) => "";
}
