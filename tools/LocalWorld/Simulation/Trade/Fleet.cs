namespace Velmora.LocalWorld.Simulation.Trade;

/// <summary>Merchants or trade ships of a village.</summary>
/// <param name="Load">What one of them carries.</param>
/// <param name="Offering">Those who wait beside an offer.</param>
public sealed record Fleet(int Total, int Load, int Speed, int Offering, int Underway)
{
    public int Free => Total - Offering - Underway;

    public int NeededFor(int amount) => Load == 0 ? int.MaxValue : (amount + Load - 1) / Load;
}
