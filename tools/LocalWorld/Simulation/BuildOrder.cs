namespace Velmora.LocalWorld.Simulation;

/// <summary>One level that somebody has asked for.</summary>
public sealed class BuildOrder : IQueued
{
    public int Id { get; set; }
    public int Slot { get; set; }
    public int Type { get; set; }
    public int Level { get; set; }

    /// <summary>The master builder keeps it until the builders are free and the stock suffices. Nothing is paid before.</summary>
    public bool IsWaiting { get; set; }

    /// <summary>An order behind another one starts when that one ends.</summary>
    public long StartsAt { get; set; }

    public long EndsAt { get; set; }

    public bool IsField => BuildingTypes.IsField(Type);
}
