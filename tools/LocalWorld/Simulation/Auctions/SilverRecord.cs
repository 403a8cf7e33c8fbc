namespace Velmora.LocalWorld.Simulation.Auctions;

/// <summary>Silver that came or went.</summary>
/// <param name="Reason">As the wire names it.</param>
public sealed record SilverRecord(long Time, string Reason, int Change, int Item, int Amount);
