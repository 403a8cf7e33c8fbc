namespace Velmora.LocalWorld.Simulation;

/// <summary>Somebody has finished a wonder, and with it the world.</summary>
public sealed record Victory(int PlayerId, int VillageId, long Time)
{
    public const int WonderLevel = 100;
}
