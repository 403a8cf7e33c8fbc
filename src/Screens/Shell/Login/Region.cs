namespace DODezade;

/// <summary>A region with worlds, as the list offers it.</summary>
public sealed class Region(ServerDomain domain, int worlds)
{
    [ObservableValue] public ServerDomain domain { get; } = domain;

    [ObservableValue] public int worlds { get; } = worlds;
}
