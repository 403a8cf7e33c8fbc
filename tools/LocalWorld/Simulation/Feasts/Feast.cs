namespace Velmora.LocalWorld.Simulation.Feasts;

/// <summary>A celebration that goes on in a village.</summary>
public sealed record Feast(FeastKind Kind, int Culture, long EndsAt);

/// <summary>The numbers that commands use.</summary>
public enum FeastKind
{
    Small = 1,
    Great,
}
